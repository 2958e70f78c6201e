namespace HotFix.Kestrav;

/// <summary>The arena.</summary>
[GameModel]
public sealed class ArenaModel : GameModel
{
    /// <summary>What makes a long fight shorter, in the table's order.</summary>
    public List<ArenaBuffConfig> arenaBuffList = [];

    /// <summary>Seconds of battle that the fight has lasted.</summary>
    public float arenaBattleTime;

    public override void OnInit()
    {
        arenaBuffList = [.. HotFixMode.DataTable.LoadRows<ArenaBuffConfig>()];
        base.OnInit();
    }
}
