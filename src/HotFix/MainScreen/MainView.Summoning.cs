/*
 * Keeps the summon controls in step with the compound model and lines the figures up on the board.
 * The count method stores its result in capCurNum, and the click on the summon button later
 * compares that stored number with the limit, so it has to be refreshed whenever units come, go or
 * move into battle. The energy bar, its texts and the summon button all read the same
 * compoundController. Tidying first drops figures that the model no longer knows, then sorts the
 * remaining ones into two groups and lets each walk to its new place.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The whistle and its breath, how full the board is, and tidying up.</summary>
public sealed partial class MainView
{
    private readonly Every countdown = new(0.5f);
    private readonly ClickPause clearPause = new(1);

    /// <summary>Counts the merge units on the board; devils take no room.</summary>
    private void UpdateHeroSizeView()
    {
        // Units that stand in battle are left out as well, so moving one there frees a place: with
        // 10 units, 2 of them in battle and 1 devil, the count is 7.
        capCurNum = compoundModel.heroes.Values.Count(item => !compoundModel.battleHero.ContainsKey(item.guid) && !characterModel.CheckIsDevil(item.heroid));
        compoundModel.capCurNum = capCurNum;
        SetText("CapacityCurNum", FormattableString.Invariant($"{capCurNum}"));
        SetText("CapacityMaxNum", FormattableString.Invariant($"/{compoundModel.heroMaxSize}"));
    }

    private void ShowCompoundEnergyBarCurCount()
    {
        var energy = compoundModel.compoundController;
        SetText("compoundTime", FormattableString.Invariant($"{energy.curCount}/{energy.compoundMax}"));
        // The button shows at exact equality only, so 4/5 hides it and 5/5 brings it out.
        Show("button_zhaohuan2 1", energy.curCount == energy.compoundMax);
    }

    private void CompoundEnergyBarUpdate()
    {
        var energy = compoundModel.compoundController;
        // A compoundTime of zero gives an empty bar instead of a division by zero; 3 of 12 seconds
        // fill a quarter.
        if (Find("compoundImage")?.GetComponent<IFilled>() is { } bar)
            bar.FillAmount = energy.compoundTime > 0 ? energy.currentTime / energy.compoundTime : 0;
        // The bar above moves on each call, while the two time texts wait for the half-second
        // timer.
        if (!countdown.HasPassed())
            return;
        TimeShow(energy.accelerateTime, EXTool.GetReferceKey<Text>(Find("accelerateBtn"), "timeText"));
        TimeShow(energy.remainingTime, EXTool.GetReferceKey<Text>(Find("compoundBtn"), "timeText"));
    }

    /// <summary>Shows whether a helper of the board is on.</summary>
    private void Switch(uint functype)
    {
        if (functype == TimedFunction.FasterSummons)
            ChangeText(Find("accelerateBtn"), compoundModel.compoundController.isAccelerate);
        else if (functype == TimedFunction.Automatic)
            ChangeText(Find("compoundBtn"), compoundModel.compoundController.isAuto);
    }

    private void OnClickCompound()
    {
        // Room is checked before energy, so a full board without energy reports the full board.
        if (capCurNum >= compoundModel.heroMaxSize)
            EXTool.TextTips("Msg_RecCode_400");
        else if (compoundModel.compoundController.curCount <= 0)
            EXTool.TextTips("MainView_4");
        else
        {
            // Switching on an effect that is still active would change nothing; going off first
            // makes it start again on quick clicks.
            compoundEffect.SetActive(false);
            compoundEffect.SetActive(true);
            compoundModel.compoundController.Compound();
        }
        // Sent after a refusal too: the open panels leave the board whichever branch ran.
        SendViewEvent(UINotifyEventArg.UINotifyEvent.CloseAllSubUI);
    }

    private void OnClickClear()
    {
        if (clearPause.IsOver())
            Tidy();
    }

    /// <summary>Lines everybody up: devils above, merge units below, and the ones that merge next in front.</summary>
    private void Tidy()
    {
        isCleared = true;
        // Figures whose unit has left the model go first, so that they take no place in the line.
        // Their keys are gathered in full before the call.
        DevilDestroy([.. heroes.Where(entry => entry.Value is not null && !compoundModel.heroes.ContainsKey(entry.Key)).Select(static entry => entry.Key)]);
        // Hidden, dragged and still sliding figures keep out of the line-up, since something else
        // decides where they are. A lookup gives an empty group for a missing key, so either group
        // may be empty below.
        var shown = heroes.Values.OfType<CompoundHero>()
            .Where(figure => figure is { devilData: not null, obj.ActiveSelf: true } && figure.obj != dragCompoundHero && !IsSliding(figure.obj))
            .ToLookup(static figure => figure.devilData!.isFinialDevil);
        var size = new Vector2(hero.Transform.Width, hero.Transform.Height);
        var board = winRect.Size;
        LineUp(BoardLayout.DevilSort(shown[true], static figure => figure.devilData!), BoardLayout.DevilPlaces(size, board));
        LineUp(BoardLayout.DevilSort(shown[false], static figure => figure.devilData!).Reverse(), BoardLayout.UnitPlaces(size, board));
    }

    private void LineUp(IEnumerable<CompoundHero> figures, IEnumerable<Vector2> places)
    {
        // Zip ends with the shorter side: 12 figures for 10 places leave the last 2 where they
        // stand.
        foreach (var (figure, place) in figures.Zip(places))
        {
            // The old place must be read before the position is overwritten, as the walk starts
            // from it.
            var from = Place(figure.obj);
            figure.obj.Transform.LocalPosition = new Vector3(place, 0);
            figure.Motion.WalkFrom(from, longest: 0.45f);
            DevilLayer(figure.obj);
        }
    }
}
