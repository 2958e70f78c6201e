using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The main screen: the devils' camp, what the player is and has, and the ways to everything else.</summary>
[UIView("Main")]
public sealed class MainView : UIView
{
    private const string Music = "tongyong.mp3";
    private const int InformationFunction = 46;
    private const int SettingFunction = 50;

    private static readonly (CoinEnum Kind, string Key)[] Currencies =
        [(CoinEnum.Gold, "GoldBar"), (CoinEnum.Soul, "SoulBar"), (CoinEnum.Magina, "MaginaBar"), (CoinEnum.Diamond, "DiamondBar")];

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject information;
    private readonly Camp camp;

    public MainView(SceneObject sceneObject) : base(sceneObject)
    {
        information = Find("information")!;
        camp = new Camp(sceneObject);
        OnClick("information", () => Open<PersonalInformationView>(InformationFunction));
        OnClick("me", () => Open<PersonalInformationView>(InformationFunction));
        OnClick("ranking", () => Open<PersonalInformationView>(InformationFunction));
        OnClick("changeName", () => Open<ChangeNameView>(InformationFunction));
        OnClick("language", () => Open<LanguageSelectView>(SettingFunction));
        OnClick("setting", () => Open<MainSetView>(SettingFunction));
        foreach (var (_, key) in Currencies)
            OnClick(key, static () => HotFixMode.UI.Open<CurrencyShowView>());
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        HotFixMode.Audio.PlayBackgroundMusic(Music);
        ShowPlayer();
        HotFixMode.UI.RedPoint.UpdateUIRedPoint(RedPointConst.Information);
        foreach (var (kind, key) in Currencies)
            WriteAmount(Find(key), kind);
        EXTool.SetText(sceneObject, "CurrentStageNumber", HotFixMode.Localization.Get("Main_Stage")
            .Replace("{0}", playerModel.currentLevel.ToString(CultureInfo.InvariantCulture)));
        camp.Gather();
        playerModel.SendLevelRanking();
        HotFixMode.Ads.CheckAdsCachePack();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.CoinChangeNotify when news.param is [CoinEnum kind, ..]:
                ShowCurrency(kind);
                break;
            case UINotifyEvent.PlayerLevelChangeNotify or UINotifyEvent.ChangeRoleName:
                ShowPlayer();
                break;
        }
    }

    private static void Open<T>(int function) where T : UIView
    {
        if (!EXTool.FunctionLockTips(function, null))
            HotFixMode.UI.Open<T>();
    }

    private void ShowPlayer()
    {
        if (playerModel.serverRoleLoginAck is not { } role)
            return;
        EXTool.SetText(information, "nameText", role.Name);
        EXTool.SetText(information, "levelText", FormattableString.Invariant($"Lv.{playerModel.playerLevel}"));
        PlayerWidgets.ShowHead(EXTool.GetReferceKey<Image>(information, "icon"), role.headid);
        PlayerWidgets.ShowFrame(EXTool.GetReferceKey<Image>(information, "iconBG"), playerModel);
        PlayerWidgets.ShowProgress(EXTool.GetReferceKey<UISlicedFilledImage>(information, "progressImage"), playerModel);
    }

    /// <summary>Writes an amount that has changed; its bar jumps a little, so that the player sees which one.</summary>
    private void ShowCurrency(CoinEnum kind)
    {
        string? key = Array.Find(Currencies, currency => currency.Kind == kind).Key;
        if (key is null || Find(key) is not { } bar)
            return;
        WriteAmount(bar, kind);
        bar.Sequence().Append(bar.Transform.ScaleTo(1.08f, 0.1f)).Append(bar.Transform.ScaleTo(1, 0.15f));
    }

    private void WriteAmount(SceneObject? bar, CoinEnum kind) =>
        EXTool.SetText(bar, "num", EXTool.GetBigLongNumber(playerModel.GetCoinNumber(kind)));
}
