namespace HotFix.Kestrav;

using static UINotifyEventArg;
using Framework = global::GameFramework.Kestrav.GlobalVariable;

/// <summary>
/// Asks for one to five stars, and thanks for them. It holds the player for three seconds; while there is a gift to take, only
/// taking it closes the window.
/// </summary>
[UIView("PopupAds")]
public sealed class AppGradeView : UIView, IUpdate
{
    /// <summary>Whoever gives so many is led to the store's page.</summary>
    private const int StarsForStore = 4;

    private const int Unrated = 0;
    private const int Unthanked = 1;
    private const int Thanked = 2;
    private const int AwardForStars = 2;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject[] star;

    /// <summary>The chosen star, counted from 0; -1 before the choice.</summary>
    private int lastStar = -1;

    private float sec = 3;
    private bool isGiftWaiting;

    public AppGradeView(SceneObject sceneObject) : base(sceneObject)
    {
        star = [.. Enumerable.Range(0, 5).Select(index => Find(FormattableString.Invariant($"{index}"))!)];
        foreach (var (index, button) in star.Index())
            OnClick(button, () => Choose(index));
        OnClick("BlackMask", () => OnClickClose(sceneObject));
        OnClick("markBtn", OnClickMark);
        OnClick("getBtn", () => playerModel.SendAppCommentAwardReq(AwardForStars));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        isGiftWaiting = playerModel.commentAward == Unthanked;
        Show("grade", playerModel.commentAward == Unrated);
        Show("getBtn", isGiftWaiting);
        Show("gift", isGiftWaiting);
        SetText("desc", HotFixMode.Localization.Get(isGiftWaiting ? "InviteView_Text_5" : "InviteView_Text_4"));
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.GradeSucceed:
                HotFixMode.UI.RemoveUI(this, isDestroy: true);
                break;
            case UINotifyEvent.GradeRefused:
                isGiftWaiting = false;
                break;
        }
    }

    public void OnUpdate()
    {
        // The answer with the thanks may have been lost, but not the thanks.
        if (playerModel.commentAward == Thanked)
        {
            HotFixMode.UI.RemoveUI(this, isDestroy: true);
            return;
        }
        if (sec >= 0)
            sec -= GameEngine.Current.Clock.DeltaTime;
        Show("plate", !isGiftWaiting);
        SetText("time", sec >= 0 ? EXTool.Format("InviteView_Text_7", (int)sec) : HotFixMode.Localization.Get("InviteView_Text_8"));
    }

    protected override void OnClickClose(SceneObject go)
    {
        if (sec < 0 && !isGiftWaiting)
            base.OnClickClose(go);
    }

    private void Choose(int index)
    {
        for (int i = 0; i < star.Length; i++)
            EXTool.TrySetActive(EXTool.GetReferceKey(star[i], "star"), i <= index);
        lastStar = index;
    }

    private void OnClickMark()
    {
        if (lastStar < 0)
        {
            EXTool.TextTips("InviteView_Tips_2");
            return;
        }
        playerModel.SendAppCommentAwardReq(AwardForStars);
        if (lastStar + 1 >= StarsForStore)
            Framework.OpenLink(Framework.storeUrl);
    }
}
