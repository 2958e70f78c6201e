namespace HotFix.Kestrav;

/// <summary>Offers a video for more time of a helper whose time is used up. Parameter: the helper's number.</summary>
[UIView("Ads")]
public sealed class GetFuncTimeAdsView : UIView
{
    private uint index;

    public GetFuncTimeAdsView(SceneObject sceneObject) : base(sceneObject) => OnClick("ConfirmBtn", () => HotFixMode.Ads.ShowRewardVideioAd(WatchAdsSuccess));

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        index = parameters is [uint type, ..] ? type : 0;
        if (index is TimedFunction.Automatic or TimedFunction.FasterSummons or TimedFunction.FasterBattles)
            SetText("title", HotFixMode.Localization.Get(FormattableString.Invariant($"Ads_{index + 6}")));
    }

    private void WatchAdsSuccess()
    {
        OnClickClose(sceneObject);
        HotFixMode.GameModel.GetModel<CompoundModel>().SendFuncTime(index);
    }
}
