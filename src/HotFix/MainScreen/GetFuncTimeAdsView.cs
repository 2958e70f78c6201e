/*
 * Keeps the helper's number from OnEnter until WatchAdsSuccess, the callback given to the video,
 * which closes the view and asks CompoundModel for the time.
 */
namespace HotFix.Kestrav;

/// <summary>Offers a video for more time of a helper whose time is used up. Parameter: the helper's number.</summary>
[UIView("Ads")]
public sealed class GetFuncTimeAdsView : UIView, IVideoOffer
{
    private uint index;

    public GetFuncTimeAdsView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("ConfirmBtn", () => HotFixMode.Ads.ShowRewardVideioAd(WatchAdsSuccess));
        Show("hint", HotFixMode.Ads.HasVideos);
        ButtonFace.ShowVideo(Find("ConfirmBtn"), "Ads_EggFirst");
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Only a uint in first place matches; an int or an empty list gives 0.
        index = parameters is [uint type, ..] ? type : 0;
        // Without a config row for the helper's item the title stays as it is.
        if (HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(TimedFunction.VideoItems + (int)index) is { } item)
            SetText("title", EXTool.GetObjectName(item));
    }

    private void WatchAdsSuccess()
    {
        OnClickClose(sceneObject);
        HotFixMode.GameModel.GetModel<CompoundModel>().SendFuncTime(index);
    }
}
