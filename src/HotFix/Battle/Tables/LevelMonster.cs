namespace HotFix.Kestrav;

/// <summary>A monster that may stand in a wave of a made stage.</summary>
[Table("a_type_stage_monster.txt")]
public sealed class LevelMonster : DataTableRow
{
    [Column("wave")] public int wave;
    [Column("location")] public int location;
    [Column("monster"), References(typeof(CharacterConfig))] public int monster;
    [Column("weight")] public int weight;
}
