using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Who wears which mark on the board, and who can't be seen behind others.</summary>
public sealed partial class MergeBoard
{
    /// <summary>The places where somebody stands, from the front to the back.</summary>
    private readonly HashSet<Vector2> taken = [];

    /// <summary>The figure that wears the mark of the strongest who waits.</summary>
    private SceneObject? supremeHero;

    /// <summary>Gives a unit that comes back from battle the marks that it wears on the board.</summary>
    internal void ShowKind(ulong guid)
    {
        if (FindFigure(guid) is { } figure)
            BoardLabels.ShowMarks(EXTool.GetReferceKey(figure, "heroBody"), characterModel.CheckIsDevil(heroes[guid]!.heroId), isOnBoard: true);
    }

    /// <summary>Marks the strongest who waits on the board, when nobody in battle is stronger.</summary>
    private void HeroMostBetter()
    {
        if (supremeHero.Exists())
            EXTool.TrySetActive(EXTool.GetReferceKey(supremeHero, "high"), false);
        var best = compoundModel.heroes.Values
            .Where(static item => item.pos <= 0 && (item.soullv > 0 || item.goldlv > 0))
            .Select(item => devilModel.GetDevil(item.guid)).OfType<DevilData>()
            .OrderByDescending(static devil => devil.fightvalue).ThenByDescending(static devil => devil.soulLv).FirstOrDefault();
        if (best is null || compoundModel.battleHero.Keys.Any(guid => devilModel.GetDevil(guid)?.fightvalue > best.fightvalue))
            return;
        if (FindFigure(best.guid) is not { } figure)
            return;
        supremeHero = figure;
        EXTool.TrySetActive(EXTool.GetReferceKey(figure, "high"), true);
    }

    /// <summary>
    /// In a tidied crowd devils stand behind each other. Only the first of them is drawn, until he leaves his place; whoever wears the
    /// mark goes before him.
    /// </summary>
    private void HideCovered()
    {
        taken.Clear();
        if (supremeHero.Exists() && supremeHero.ActiveSelf && supremeHero.GetOrAddComponent<FigureMotion>().IsAtHome)
            taken.Add(Place(supremeHero));
        for (int i = allHero.ChildCount - 1; i >= 0; i--)
        {
            var figure = allHero.GetChild(i);
            if (!figure.ActiveSelf)
                continue;
            var motion = figure.GetOrAddComponent<FigureMotion>();
            motion.IsCovered = figure != supremeHero && motion.IsAtHome && !taken.Add(Place(figure));
        }
    }
}
