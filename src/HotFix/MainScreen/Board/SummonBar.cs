using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The whistle and its breath, how full the board is, and the helpers that summon and merge.</summary>
internal sealed class SummonBar : UIPart
{
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly CharacterModel characterModel = HotFixMode.GameModel.GetModel<CharacterModel>();
    private readonly SceneObject compoundEffect;
    private readonly Every countdown = new(0.5f);

    public SummonBar(MergeBoard board)
    {
        sceneObject = board.sceneObject;
        compoundEffect = Find("summonGlow")!;
        compoundEffect.SetActive(false);
    }

    /// <summary>Shows everything that the bar tells.</summary>
    public void Refresh()
    {
        UpdateHeroSizeView();
        ShowCompoundEnergyBarCurCount();
        Switch(TimedFunction.Automatic);
        Switch(TimedFunction.FasterSummons);
    }

    /// <summary>Counts the merge units on the board; devils take no room.</summary>
    public void UpdateHeroSizeView()
    {
        compoundModel.capCurNum =
            compoundModel.heroes.Values.Count(item => !compoundModel.battleHero.ContainsKey(item.guid) && !characterModel.CheckIsDevil(item.heroid));
        SetText("CapacityCurNum", FormattableString.Invariant($"{compoundModel.capCurNum}"));
        // The server tells how many have room a moment after the login.
        SetText("CapacityMaxNum", compoundModel.heroMaxSize > 0 ? FormattableString.Invariant($"/{compoundModel.heroMaxSize}") : "");
    }

    public void ShowCompoundEnergyBarCurCount()
    {
        var energy = compoundModel.compoundController;
        SetText("compoundTime", FormattableString.Invariant($"{energy.curCount}/{energy.compoundMax}"));
        Show("button_zhaohuan2 1", energy.curCount == energy.compoundMax);
    }

    /// <summary>Shows whether a helper of the board is on.</summary>
    public void Switch(uint functype)
    {
        if (functype == TimedFunction.FasterSummons)
            ShowState(Find("accelerateBtn"), compoundModel.compoundController.isAccelerate);
        else if (functype == TimedFunction.Automatic)
            ShowState(Find("compoundBtn"), compoundModel.compoundController.isAuto);
    }

    public void OnUpdate()
    {
        var energy = compoundModel.compoundController;
        if (Find("compoundImage")?.GetComponent<IFilled>() is { } bar)
            bar.FillAmount = energy.compoundTime > 0 ? energy.currentTime / energy.compoundTime : 0;
        if (!countdown.HasPassed())
            return;
        MainView.TimeShow(energy.accelerateTime, EXTool.GetReferceKey<Text>(Find("accelerateBtn"), "timeText"));
        MainView.TimeShow(energy.remainingTime, EXTool.GetReferceKey<Text>(Find("compoundBtn"), "timeText"));
    }

    /// <summary>Summons somebody, or says why that isn't possible now.</summary>
    public void OnClickCompound()
    {
        if (compoundModel.capCurNum >= compoundModel.heroMaxSize)
            EXTool.TextTips("Msg_RecCode_400");
        else if (compoundModel.compoundController.curCount <= 0)
            EXTool.TextTips("MainView_4");
        else
        {
            Whistle(isAgain: true);
            compoundModel.compoundController.Compound();
        }
        SendViewEvent(UINotifyEventArg.UINotifyEvent.CloseAllSubUI);
    }

    /// <summary>Lets the whistle sound and shine.</summary>
    /// <param name="isAgain">Also when it does already.</param>
    /// <returns>Where it lies on the board.</returns>
    public Vector2 Whistle(bool isAgain)
    {
        if (isAgain)
            compoundEffect.SetActive(false);
        compoundEffect.SetActive(true);
        return MergeBoard.Place(compoundEffect);
    }

    public void EndWhistle() => EXTool.TrySetActive(compoundEffect, false);

    private static void ShowState(SceneObject? button, bool isOn) => EXTool.TrySetActive(EXTool.GetReferceKey(button, "botton_zidonghecheng"), isOn);
}
