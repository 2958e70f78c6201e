namespace HotFix.Kestrav;

/// <summary>A castle of the castle mode.</summary>
[Table("a_type_instance_castle.txt", Key = "id")]
[Numbered("id", 1)]
public sealed class ChaosCastleConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";

    /// <summary>The enemy levels that the player is told.</summary>
    [Column("level_min")] public int level_min;

    [Column("level_max")] public int level_max;

    /// <summary>The time for a room, in hundredths of a second.</summary>
    [Column("time")] public long time;

    /// <summary>Chaos coins for the whole castle.</summary>
    [Column("reward_10")] public int reward_10;

    /// <summary>The skeleton of the castle's lord.</summary>
    [Column("icon")] public string icon = "";

    [Column("max_apartment")] public int max_apartment;
    [Column("name_call")] public string name_call = "";
    [Column("map"), References(typeof(MapConfig))] public int map;
    [Column("best_stage")] public int best_stage;
}
