/*
 * Repairs what anima can pay for, strengthens worn artifacts up to five times, and then washes
 * one. The last two share the magina, and each step may take only a part of what is left. Each
 * answer is heard before the next choice, which reads purse and lists again.
 */
using LocalServer;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Repairs, strengthens and washes artifacts while that is cheap.</summary>
internal sealed class Workshop : Pastime
{
    private const int MostStrength = 6;
    private const int MostAtOnce = 5;
    private const int ByAnima = 2;
    private const int ByMagina = 2;

    public override int Function => GameFunction.Artifacts;

    public override int EveryForNewcomer => 300;

    public override TaskCondition Fulfils => TaskCondition.StrengthenArtifact;

    public override void Do(Player me)
    {
        // A copy, because a repair may change the list.
        foreach (var broken in Artifacts.recycleList.ToArray())
        {
            if (Has(CoinEnum.ArtifactAnima) < Artifacts.ArtifactRepairCost(broken, 1))
                continue;
            Artifacts.SendArtifacRepair(new Msg_EquipRecoverReq { guid = broken.Guid, type = ByAnima });
            me.HearServer();
        }
        for (int i = 0; i < MostAtOnce; i++)
        {
            // The lowest strength goes first, so what is worn rises evenly: of 2, 3 and 5 it is
            // the 2.
            if (Artifacts.equipList.Where(CanStrengthen).MinBy(static artifact => artifact.item.StrengthLvl) is not { } next)
                break;
            Artifacts.SendArtifactStren(new Msg_EquipStrengthReq { guid = next.Guid });
            me.HearServer();
        }
        var washed = Artifacts.equipList.Find(static artifact => artifact.item.randattrids.Length > 0);
        // With 10000 magina, washing may cost at most 500.
        if (washed is null || Artifacts.ArtifactWashCost(washed, 0, 1) > Has(CoinEnum.Magina) * 0.05)
            return;
        // Lines count from 1: three attributes give 1, 2 and 3, so all are washed.
        uint[] lines = [.. Enumerable.Range(1, washed.item.randattrids.Length).Select(static line => (uint)line)];
        Artifacts.SendArtifactWash(new Msg_EquipWashReq { guid = washed.Guid, type = ByMagina, indexs = lines });
        me.HearServer();
    }

    /// <summary>
    /// One step may cost at most 30 percent of the magina held, 300 of 1000, and the stones have to
    /// cover their part too.
    /// </summary>
    private static bool CanStrengthen(ArtifactData artifact) =>
        artifact.item.StrengthLvl < MostStrength && Has(CoinEnum.Magina) * 0.3 >= Artifacts.ArtifactStrenCost(artifact, 0)
        && Has(CoinEnum.ArtifactStrenStone) >= Artifacts.ArtifactStrenCost(artifact, 1);
}
