/*
 * Announces a newly opened function with its name, description and gift. OnEnter keeps the row and
 * fills the window from it, and OnExit reads the same row to decide which guide trigger to send.
 * The guide is told of the opening only after the texts and gift are set.
 */
namespace HotFix.Kestrav;

/// <summary>A function of the game has opened, and brings a gift. Parameter: its row.</summary>
[UIView("Unlock")]
public sealed class UnlockView(SceneObject sceneObject) : UIView(sceneObject)
{
    /// <summary>
    /// Starts as an empty row, so OnExit can read its ID without a null check even before OnEnter
    /// has run.
    /// </summary>
    private UnlockConfig currentUnlockConfig = new();

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        currentUnlockConfig = (UnlockConfig)parameters[0]!;
        Show(currentUnlockConfig);
        GuideManager.SendGuideStepEvent(GuideStepConst.OPEN_UNLOCK_REWARD_POP_WIN);
    }

    public override void OnExit()
    {
        base.OnExit();
        GuideManager.SendGuideStepEvent(GuideStepConst.CLOSE_UNLOCK_REWARD_POP_WIN);
        if (currentUnlockConfig.ID == GameFunction.Research)
            GuideManager.SendTirggerEvent(GuideTriggerConst.CLOSE_REWARD_POP2);
        if (currentUnlockConfig.ID == GameFunction.DevilGrowth)
            GuideManager.SendTirggerEvent(GuideTriggerConst.CLOSE_REWARD_POP1);
    }

    protected override void OnClickClose(SceneObject go)
    {
        HotFixMode.UI.RemoveUI<UnlockView>(isDestroy: true);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.RewardPopClose);
        GuideManager.SendGuideStepEvent(GuideStepConst.CLOSE_REWARD_POP_WIN);
    }

    private void Show(UnlockConfig row)
    {
        var texts = HotFixMode.Localization;
        string name = texts.Get(FormattableString.Invariant($"unlock_name{row.ID}"));
        EXTool.SetText(sceneObject, "titleText", EXTool.Format("UnlockTip_Desc8", name));
        EXTool.SetText(sceneObject, "Descrition", texts.Get(FormattableString.Invariant($"unlock_descrition{row.ID}")));
        // Reward 0 means there is no gift: the texts above are already set, and the icon, amount
        // and frame are left alone.
        if (row.reward == 0)
        {
            HideGift();
            return;
        }
        // An id without a row only leaves the icon as it was; amount and frame are still set. The
        // icon load isn't awaited.
        if (HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(row.reward) is { } gift)
            EXTool.SetObjectIconTexture(Find("icon")?.GetComponent<Image>(), gift.icon).Forget();
        EXTool.SetObjectNum(Find("num")?.GetComponent<Text>(), row.reward_amount);
        EXTool.SetQualityBG(row.reward, Find("item")?.GetComponent<Image>(), isSetNative: true);
    }

    private void HideGift()
    {
        // Both pieces are looked up before either is changed, so the gift is never hidden while
        // the window keeps its full height.
        if (Find("gift") is not { } gift || Find("Win")?.Transform is not { } window)
            return;
        gift.SetActive(false);
        // Takes the gift's height off the current height, so 600 with a gift of 200 becomes 400; a
        // second call on the same window would shrink it again.
        window.SetSize(window.Width, window.Height - gift.Transform.Height);
    }
}
