/*
 * Improves what is worn one artifact at a time, then takes apart the unused ones beyond the six
 * best in a single request. Both steps go by Worth. Mall reads HasRoom before it pays for another
 * artifact.
 */
namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Wears the best artifacts and takes apart what is left over.</summary>
internal sealed class Wardrobe : Pastime
{
    private const int MostAtOnce = 6;
    private const int Kept = 6;

    public override int Function => GameFunction.Artifacts;

    /// <summary>Whether another artifact could be worn.</summary>
    public static bool HasRoom => IsOpen(GameFunction.Artifacts) && Artifacts.equipList.Count < Artifacts.artifactPosMaxNumber;

    public override void Do(Player me)
    {
        // Each change alters what is worn, so Change starts again from the best artifact.
        for (int i = 0; i < MostAtOnce && Change(me); i++)
        {
        }
        var unused = Artifacts.saveList.Where(static artifact => artifact.item.IsUsing == 0).OrderByDescending(Worth);
        ulong[] spare = [.. unused.Skip(Kept).Select(static artifact => artifact.Guid)];
        if (spare.Length == 0)
            return;
        Artifacts.SendArtifactDecompose(new Msg_EquipResolveReq { guids = spare });
        me.HearServer();
    }

    /// <summary>
    /// Quality 3, grade 2 and strength 4 give 300 + 60 + 40 = 400, so one quality weighs as much as
    /// ten strength levels.
    /// </summary>
    private static int Worth(ArtifactData artifact) => (artifact.config.quality * 100) + (artifact.config.grade * 30) + (artifact.item.StrengthLvl * 10);

    private static bool Change(Player me)
    {
        foreach (var artifact in Artifacts.saveList.OrderByDescending(Worth))
        {
            const int Fits = 0, HasTwin = 1;
            int obstacle = Artifacts.HandleArtifactUse(artifact);
            // A twin with the same installID has to give way itself; for other obstacles it is the
            // least worthy one worn.
            var worn = obstacle == HasTwin ? Artifacts.equipList.Find(other => other.installID == artifact.installID) : Artifacts.equipList.MinBy(Worth);
            // Only a strictly better artifact replaces another, so two equal ones don't swap for
            // ever.
            if (obstacle != Fits && (worn is null || Worth(worn) >= Worth(artifact)))
                continue;
            if (obstacle != Fits)
                Artifacts.SendArtifactUnUse(new Msg_EquipUnUseReq { guid = worn!.Guid });
            // The old one has to be off before the new one asks for its place.
            me.HearServer();
            Artifacts.SendArtifactUse(new Msg_EquipUseReq { guid = artifact.Guid });
            me.HearServer();
            return true;
        }
        return false;
    }
}
