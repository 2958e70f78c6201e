namespace HotFix.Kestrav;

/// <summary>The experience that a level of intimacy takes.</summary>
public sealed class IntimateLevelConfig : DataTableRow
{
    [Column("level")] public int Level;
    [Column("exp")] public int exp;
}
