using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>What a figure of the board tells about its unit.</summary>
public sealed partial class MainView
{
    private const int DevilKind = 1;

    /// <summary>The places where somebody stands, from the front to the back.</summary>
    private readonly HashSet<Vector2> taken = [];

    /// <summary>The figure that wears the mark of the strongest who waits.</summary>
    private SceneObject? supremeHero;

    /// <summary>Shows who the figure is.</summary>
    private void HeroInformation(SceneObject obj, int id, int position)
    {
        if (characterModel.GetCharcterConfig(id) is not { } row)
            return;
        var body = EXTool.GetReferceKey(obj, "heroBody");
        EXTool.TrySetActive(EXTool.GetReferceKey(obj, "high"), false);
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(body, "figure"), row.path);
        bool isDevil = row.kind == DevilKind;
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(body, "type"), row.type);
        ShowMarks(body, isDevil, position == 0);
        if (EXTool.GetReferceKey(body, "Shadow") is { } shadow)
            shadow.Transform.SetSize(isDevil ? 130 : 104, isDevil ? 32 : 26);
        if (!isDevil)
            Grade(row.grade, EXTool.GetReferceKey<Text>(body, "gradeText"));
    }

    private static void ShowMarks(SceneObject? body, bool isDevil, bool isOnBoard)
    {
        EXTool.TrySetActive(EXTool.GetReferceKey(body, "grade"), isOnBoard && !isDevil);
        EXTool.TrySetActive(EXTool.GetReferceKey(body, "type"), isOnBoard && isDevil);
        EXTool.TrySetActive(EXTool.GetReferceKey(body, "Shadow"), isOnBoard);
    }

    /// <summary>Gives a unit that comes back from battle the marks that it wears on the board.</summary>
    private void ShowKind(ulong guid)
    {
        if (FindFigure(guid) is { } figure)
            ShowMarks(EXTool.GetReferceKey(figure, "heroBody"), characterModel.CheckIsDevil(heroes[guid]!.heroId), isOnBoard: true);
    }

    private static void Grade(int grade, Text? text)
    {
        if (text is not null)
            text.Value = EXTool.GetRomanNumber(grade);
    }

    /// <summary>Lets what a merge has paid rise above the new unit for a second.</summary>
    private static void ShowReward(SceneObject figure, int amount)
    {
        if (amount <= 0 || EXTool.GetReferceKey(figure, "compoundReward") is not { } reward)
            return;
        EXTool.SetText(reward, "rewardNum", FormattableString.Invariant($"+{amount}"));
        reward.SetActive(true);
        float y = reward.Transform.LocalPosition.Y;
        reward.Transform.LocalPosition -= new Vector3(0, 10, 0);
        reward.Transform.LocalScale = new Vector3(0.4f);
        reward.Sequence().Append(reward.Transform.MoveLocalY(y + 10, 0.6f)).Join(reward.Transform.ScaleTo(1, 0.3f).With(Ease.Overshoot))
            .CallAt(1, () =>
            {
                reward.SetActive(false);
                reward.Transform.LocalPosition = reward.Transform.LocalPosition with { Y = y };
            });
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

    /// <summary>In a tidied crowd devils stand behind each other. Only the first of them is drawn, until he leaves his place.</summary>
    private void HideCovered()
    {
        taken.Clear();
        for (int i = allHero.ChildCount - 1; i >= 0; i--)
        {
            var figure = allHero.GetChild(i);
            if (!figure.ActiveSelf)
                continue;
            var motion = figure.GetOrAddComponent<FigureMotion>();
            motion.IsCovered = motion.IsAtHome && !taken.Add(Place(figure));
        }
    }
}
