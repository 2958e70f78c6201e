namespace HotFix.Kestrav;

/// <summary>A talent that a hero gains with an evolution.</summary>
[Table("a_type_hero_talent.txt")]
public sealed class DevilTalentConfig : DataTableRow
{
    [Column("hero_id"), References(typeof(CharacterConfig))] public int heroid;
    [Column("evolution")] public int evolv;

    /// <summary>A slot of CharacterAttributeEnum; -1 in a row that only holds the words.</summary>
    [Column("activation_type")] public int type;

    [Column("description"), TextKey] public string desc = "";
    [Column("description_call")] public string Call = "";
    [Column("target")] public int target;
    [Column("activation_value")] public int value;
}
