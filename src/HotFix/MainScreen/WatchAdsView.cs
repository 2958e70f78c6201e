/*
 * Offers the prize of a touched egg for a video or, the first time, for nothing. OnEnter uses an
 * answer already kept in CompoundModel, or asks for one through AdsModel, which then arrives in
 * HandleEventNotify. Both ways end in Init, which fills the window and shows it; until then it
 * stays hidden. Claiming and cancelling alike pass through GiveUp, which destroys the egg and
 * removes the view.
 */
namespace HotFix.Kestrav;

/// <summary>What an egg on the board holds: for a video, or the first time for nothing. Parameter: the egg that was touched.</summary>
[UIView("Ads")]
public sealed class WatchAdsView : UIView, IVideoOffer
{
    private readonly AdsModel adsModel = HotFixMode.GameModel.GetModel<AdsModel>();
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private SceneObject? egg;

    public WatchAdsView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("CancelBtn", GiveUp);
        OnClick("ConfirmBtn", () => HotFixMode.Ads.ShowRewardVideioAd(Claim));
        OnClick("firstGetBtn", ClaimFirst);
        Show("hint", HotFixMode.Ads.HasVideos);
        ButtonFace.ShowVideo(Find("ConfirmBtn"), "Ads_EggFirst");
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        egg = parameters is [SceneObject touched, ..] ? touched : null;
        Show("Win", false);
        Show("firstGetBtn", false);
        if (compoundModel.heroComAck is { } found)
        {
            // Used up here; if it stayed, the next egg would show this same answer instead of
            // asking for its own.
            compoundModel.heroComAck = null;
            Init((int)found.ads);
            if (found.ads != 0 && found.first2)
            {
                // Of the three buttons only firstGetBtn is left, so the prize goes through
                // ClaimFirst and no video is asked for.
                Show("hint", false);
                Show("CancelBtn", false);
                Show("ConfirmBtn", false);
                Show("firstGetBtn", true);
            }
        }
        else
            adsModel.SendCompoundAds(AdsModel.EggPopup);
        GuideManager.SendGuideStepEvent(GuideStepConst.OPEN_EGG_REWARD_POP_WIN);
    }

    public override void OnExit()
    {
        base.OnExit();
        GuideManager.SendGuideStepEvent(GuideStepConst.CLOSE_EGG_REWARD_POP_WIN);
    }

    /// <summary>
    /// As long as Win is hidden no answer has been shown, so only then does a new connection repeat
    /// the request.
    /// </summary>
    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // The answer was lost with the line.
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.ConnectRoleSuccess } && !Find("Win")!.ActiveSelf)
            adsModel.SendCompoundAds(AdsModel.EggPopup);
        if (!ViewNews.PopupAds.TryRead(arg, out var offer))
            return;
        // An egg that holds nothing can be touched again later.
        if (offer.id == 0)
            HotFixMode.UI.RemoveUI<WatchAdsView>(isDestroy: true);
        else
            Init((int)offer.id);
    }

    /// <summary>
    /// An id without a row leaves picture and text as they were, but the window is shown all the
    /// same.
    /// </summary>
    private void Init(int id)
    {
        if (adsModel.GetTypeObjectConfigByID(id) is { } row)
        {
            EXTool.SetQualityBG2(row.quality, EXTool.GetReferceKey<Image>(sceneObject, "reward"));
            Find<Image>("icon").Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, row.icon);
            SetText("prize", HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(row.object_id) is { } item
                ? FormattableString.Invariant($"{EXTool.GetObjectName(item)} ×{EXTool.GetBigLongNumber(row.number)}")
                : "");
        }
        Show("Win", true);
    }

    private void ClaimFirst()
    {
        HotFixMode.GameModel.GetModel<PlayerModel>().isEgg = true;
        Claim();
    }

    /// <summary>
    /// GiveUp comes first, so egg and view are already gone when the request for the prize is sent.
    /// </summary>
    private void Claim()
    {
        GiveUp();
        adsModel.SendCompoundAdsGet();
    }

    private void GiveUp()
    {
        if (egg.Exists())
            egg.Destroy();
        HotFixMode.UI.RemoveUI<WatchAdsView>(isDestroy: true);
    }
}
