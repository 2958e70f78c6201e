namespace HotFix.Kestrav;

/// <summary>A reward that the ad egg can offer. The server picks it by the player's level and best stage.</summary>
[Table("a_type_adv_reward.txt", Key = "id")]
public sealed class AdsConfig : IdentifiedRow
{
    [Column("type")] public int type;
    [Column("level")] public int level;
    [Column("best_stage")] public int best_stage;
    [Column("weight")] public int weight;
    [Column("group_id")] public int group_id;
    [Column("quality")] public int quality;

    /// <summary>A sprite of the atlas "Common".</summary>
    [Column("icon")] public string icon = "";

    [Column("object_id", Optional = true), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("number", Optional = true)] public int number;
}
