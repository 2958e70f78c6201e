/*
 * Shows an offline reward in four parts that slide in one after another, and closes at a touch
 * once they have. OnEnter parks the parts at Outside, fills them from the notice and starts
 * SlideIn without waiting for it. OnUpdate watches for presses meanwhile. Both sides meet in
 * isEnd, which SlideIn sets at its end: before that a press hurries the parts into place, after it
 * a press closes the view.
 */
namespace HotFix.Kestrav;

/// <summary>Tells what the devils brought home while the player was away. The server has paid it already. Parameter: its notice.</summary>
[UIView("Main")]
public sealed class OfflineView(SceneObject sceneObject) : UIView(sceneObject), IUpdate
{
    private const float Outside = -1080;
    private const float SlideTime = 0.2f;
    /// <summary>
    /// One second short of 24 hours. Anything above it is shown as 24, so longer absences don't
    /// count on.
    /// </summary>
    private const int MostSeconds = 86399;

    private static readonly string[] Parts = ["top", "gold", "soul", "stage"];

    /// <summary>Who cheers: the first stands on the bag.</summary>
    private static readonly string[] Finders = ["first", "second", "third"];

    /// <summary>Everything is in place: the next touch closes the view.</summary>
    private bool isEnd;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        isEnd = false;
        OnClick("shade", () =>
        {
            if (isEnd)
                OnClickClose(sceneObject);
        });
        foreach (string part in Parts)
            Place(part, Outside);
        if (parameters is not [Msg_OfflineRewardNtf notice, ..])
            return;
        ShowNumbers(notice);
        ShowTeam();
        SlideIn().Forget();
    }

    public void OnUpdate()
    {
        if (!GameEngine.Current.Pointer.WasPressed)
            return;
        if (isEnd)
        {
            OnClickClose(sceneObject);
            return;
        }
        // The first part, "top", is left to its own slide. An early press doesn't set isEnd, so
        // closing still waits for SlideIn to run out.
        foreach (string part in Parts.Skip(1))
            Place(part, 0);
    }

    /// <summary>
    /// Whole hours from 3600 seconds on, whole minutes below: 3599 gives 59 minutes, 7300 gives 2
    /// hours, 90000 gives 24.
    /// </summary>
    public static string OfflineTime(uint time) => time >= 3600
        ? EXTool.Format("Offline_11", time > MostSeconds ? 24 : time / 3600)
        : EXTool.Format("Offline_10", time / 60);

    private void ShowNumbers(Msg_OfflineRewardNtf notice)
    {
        EXTool.SetText(Find("time"), "offlineTime", OfflineTime(notice.time));
        EXTool.SetText(Find("time"), "totalTime", EXTool.Format("Offline_6", notice.maxofftime / 3600));
        EXTool.SetText(Find("gold"), "num", EXTool.GetBigLongNumber(notice.gold));
        EXTool.SetText(Find("soul"), "num", EXTool.GetBigLongNumber(notice.soul));
        EXTool.SetText(Find("stage"), "stageNum", FormattableString.Invariant($"{HotFixMode.Localization.Get("Offline_Stage")}\t{notice.stagebegin}\t→\t{notice.stageend}"));
        EXTool.SetText(Find("stage"), "speed", EXTool.Format("Offline_8", notice.mutil / 100));
    }

    /// <summary>Those in front brought it. Where one is missing, somebody of the template helps out.</summary>
    private void ShowTeam()
    {
        var team = HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros().OrderBy(static hero => hero.pos);
        // Zip stops at the shorter side, so a fourth hero gets no place.
        foreach (var (hero, place) in team.Zip(Finders))
            if (HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig(hero.heroid) is { } row)
                EXTool.LoadSkeletonIcon(Find(place), row.path, "win");
    }

    private async Task SlideIn()
    {
        if (!await Wait(600))
            return;
        foreach (string part in Parts)
        {
            if (Find(part) is not { } widget)
                return;
            _ = widget.Transform.MoveLocalX(0, SlideTime).With(Ease.Overshoot);
            if (part != Parts[^1] && !await Wait(200))
                return;
        }
        // Set when the last slide starts, not when it ends, since the slides aren't awaited and
        // the last part has no wait after it.
        isEnd = true;
    }

    private void Place(string part, float x)
    {
        if (Find(part)?.Transform is not { } place)
            return;
        // A slide still running would go on moving the part away from the position set here.
        GameEngine.Current.Tweens.Stop(place.Owner);
        place.LocalPosition = place.LocalPosition with { X = x };
    }
}
