namespace HotFix.Kestrav;

/// <summary>The chances of everything that is drawn by lot, as the game shows them openly.</summary>
[GameModel]
public sealed class ProbabilityModel : GameModel
{
    /// <summary>All rows, in file order.</summary>
    public List<ProbabilityConfig> dic = [];

    public override void OnInit()
    {
        base.OnInit();
        dic = [.. HotFixMode.DataTable.LoadRows<ProbabilityConfig>()];
    }

    /// <summary>The rows of one way of drawing, numbered from 1.</summary>
    public List<ProbabilityConfig> GetProbabilityConfigs(int way) => dic.FindAll(row => row.way == way);
}
