/*
 * Writes the names, figures and cards of both sides in the arena's lobby, from arenaOpenData and
 * the player's own models. Own and Enemy index both Sides and rows, and Write joins the side's
 * name with an ending to find the text field. ShowEnemyInfo also builds enemyList, so it has to
 * run before ShowDevil(Enemy) when a new answer arrives; the battle later gets the same list.
 */
namespace HotFix.Kestrav;

/// <summary>The two sides: who they are, who fights for them, and what they have done.</summary>
public sealed partial class ArenaView
{
    private const int Own = 0;
    private const int Enemy = 1;
    private const int Robot = 1;
    private static readonly string[] Sides = ["owner", "enemy"];

    /// <summary>The qualities that are counted: red, golden, and pieces of sets.</summary>
    private static readonly int[] CountedQualities = [4, 5, 1];

    private readonly RowCopies[] rows;

    private RowCopies MakeRows(string side) => new(EXTool.GetReferceKey(EXTool.GetReferceKey(middleBottom, "devil"), side)!);

    private void ShowOwnerInfo()
    {
        var data = arenaOpenData;
        Write(Own, "name", mPlayerModel.roleName);
        Write(Own, "ranking", ArenaWidgets.GetRank(data.rank, ArenaWidgets.CountPeople(data)));
        ShowFigures(Own, data.score, data.total, data.win, data.soul);
        ShowArtifacts(Own, [.. mArtifactModel.equipList.Select(static artifact => artifact.config.quality)], mArtifactModel.equipList.Count);
    }

    private void ShowEnemyInfo()
    {
        var data = arenaOpenData;
        enemyList = ArenaModel.MakeTeam(data);
        Write(Enemy, "ranking", ArenaWidgets.GetRank(data.ranktarget, ArenaWidgets.CountPeople(data)));
        if (data is { robot: Robot, robotdata: { } robot })
        {
            // A robot's soul figure is summed from the team just made: the growth cost from 0 to
            // the soulLv of each devil.
            robot.soul = enemyList.Sum(static devil => HotFixMode.GameModel.GetModel<DevilModel>().GetGrowthCost(0, devil.soulLv, GrowthFormulas.Soul));
            Write(Enemy, "name", robot.name);
            ShowFigures(Enemy, 0, 0, 0, robot.soul);
            // A robot's equips are already counts: the total first, then one for each of the
            // CountedQualities in their order. A missing entry reads as 0.
            Write(Enemy, "artifact", EXTool.Format("Arena_Desc32", robot.equips.ElementAtOrDefault(0)));
            Write(Enemy, "artifact", EXTool.Format("Arena_Desc24", robot.equips.ElementAtOrDefault(1), robot.equips.ElementAtOrDefault(2), robot.equips.ElementAtOrDefault(3)), "Detail");
        }
        else if (data.playerdata is { } player)
        {
            Write(Enemy, "name", player.name);
            ShowFigures(Enemy, player.score, player.total, player.win, player.soul);
            // An artifact without a config gets -1, which matches no counted quality, but it still
            // counts in the total.
            ShowArtifacts(Enemy, [.. player.equips.Select(equip => mArtifactModel.artifactDic.GetValueOrDefault((int)equip.equipid)?.quality ?? -1)], player.equips.Count);
        }
    }

    private void ShowFigures(int side, uint score, uint total, uint win, double soul)
    {
        Write(side, "score", EXTool.Format("Arena_Desc31", score));
        // The subtraction is done in long, because in uint 3 - 5 would wrap to a huge number; here
        // it gives -2, which is shown as 0.
        Write(side, "record", EXTool.Format("Arena_Desc33", total, win, Math.Max(0, (long)total - win), ArenaWidgets.ToPercent(win, total)));
        Write(side, "soul", EXTool.Format("Arena_Desc34", EXTool.GetBigLongNumber(soul)));
    }

    private void ShowArtifacts(int side, int[] qualities, int count)
    {
        Write(side, "artifact", EXTool.Format("Arena_Desc32", count));
        // Qualities 4, 4, 1 and -1 give the arguments 2, 0 and 1.
        Write(side, "artifact", EXTool.Format("Arena_Desc24", [.. CountedQualities.Select(quality => (object)qualities.Count(other => other == quality))]), "Detail");
    }

    /// <summary>Shows a side's team as cards.</summary>
    private void ShowDevil(int side)
    {
        // Hiding first clears the cards left over from a longer team.
        rows[side].HideAll();
        if (side == Enemy)
        {
            for (int i = 0; i < enemyList.Count; i++)
                EXTool.ShowDevilItem(rows[side].Show(i), enemyList[i]);
            return;
        }
        var team = mCompoundModel.GetBattleHeros().OrderBy(static hero => hero.pos).ToArray();
        for (int i = 0; i < team.Length; i++)
            EXTool.ShowDevilItem(rows[side].Show(i), team[i]);
    }

    private void Write(int side, string line, string text, string ending = "") =>
        EXTool.SetText(EXTool.GetReferceKey(EXTool.GetReferceKey(middleBottom, "infoBg"), line), Sides[side] + ending, text);
}
