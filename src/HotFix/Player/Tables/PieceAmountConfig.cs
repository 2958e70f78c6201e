namespace HotFix.Kestrav;

/// <summary>The diamond price of the n-th purchase of a day in each mode.</summary>
[Table("a_type_piece_amount.txt", Key = "id")]
[Numbered("id", 1)]
public sealed class PieceAmountConfig : IdentifiedRow
{
    /// <summary>A price of <see cref="ModeRules.NotForSale"/> means that no more can be bought.</summary>
    [Column("arena_diamond")] public double arena_diamond;

    [Column("artifact_diamond")] public double artifact_diamond;
    [Column("magicka_diamond")] public double magicka_diamond;
    [Column("castle_diamond")] public double castle_diamond;
}
