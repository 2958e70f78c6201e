namespace HotFix.Kestrav;

/// <summary>What a player level brings.</summary>
[Table("a_type_player_level_reward.txt", Key = "level")]
[Numbered("level", 1)]
public sealed class PlayerLevelAwardConfig : DataTableRow
{
    [Column("level")] public int level;
    [Column("video_magicka")] public double magicka;

    /// <summary>What magina from the mall gains, in ten-thousandths.</summary>
    [Column("magicka_ratio")] public double ratio;

    [Column("gift_id"), References(typeof(TypeObjectConfig))] public int gift_id;
    [Column("gift_number")] public double gift_number;

    /// <summary>The frame around the portrait.</summary>
    [Column("frame")] public int frame;

    /// <summary>Levels beyond the table bring what its last one does.</summary>
    /// <param name="rows">How many levels the table has.</param>
    public static int RowOf(int level, int rows) => Math.Min(level, rows);
}
