/*
 * Describes a passive skill by its texts, its target and the one attribute slot that it changes;
 * HeroPassiveConfig.passive_skill refers to rows of this kind.
 */
namespace HotFix.Kestrav;

/// <summary>A passive skill.</summary>
[Table("a_type_skill_passive.txt", Key = "id")]
public sealed class SkillPassiveConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";
    [Column("description"), TextKey] public string description = "";
    [Column("target")] public int target;

    /// <summary>A slot of CharacterAttributeEnum.</summary>
    [Column("activation_type")] public int activation_type;

    [Column("activation_value")] public double activation_value;
}
