namespace HotFix.Kestrav;

/// <summary>The merge anima that a merge pays, by what came out of it.</summary>
[Table("a_type_compound.txt")]
public sealed class CompoundConfig : IdentifiedRow
{
    [Column("hero"), References(typeof(CharacterConfig))] public int hero;
    [Column("reward_5")] public int reward;

    // Filled by no column.
    public int randcall;
    public int randcom;
    public int variation;
    public int is_special;
    public int compound_hero;
}
