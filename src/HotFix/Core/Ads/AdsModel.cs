namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The egg on the merge board: a surprise for watching a video.</summary>
[GameModel]
public sealed class AdsModel : GameModel, IUpdate
{
    /// <summary>Who wants to know what the next egg holds: the main screen, which shows an egg, or the egg's popup.</summary>
    public const int MainScreen = 1, EggPopup = 2;

    private const float eggCreateTotalTime = 300;

    private int num = MainScreen;
    private float eggCreateJishi;
    private bool eggCreateBegin;

    /// <summary>What eggs can hold, by id.</summary>
    public Dictionary<int, AdsConfig> adsDic { get; private set; } = [];

    /// <summary>The last offer; null until there was one.</summary>
    public Msg_HeroAdsDataAck? adsDataAck { get; private set; }

    /// <summary>Lets the next egg be asked for in five minutes.</summary>
    public bool EggCreateBegin { set => eggCreateBegin = value; }

    public override void OnInit()
    {
        base.OnInit();
        adsDic = HotFixMode.DataTable.LoadRowsById<AdsConfig>();
        HotFixMode.Ads.RegisterClaim(GlobalVariable.WatchAdsView_AdsCacheKey, _ => SendCompoundAdsGet());
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.AddListener(MessageID.MSG_HERO_ADS_DATA_ACK, RecieveCompoundAds);
        NetworkManager.AddListener(MessageID.MSG_HERO_ADS_GET_ACK, RecieveCompoundAdsGet);
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        adsDataAck = null;
        eggCreateBegin = false;
        eggCreateJishi = 0;
    }

    /// <summary>Asks what the next egg holds.</summary>
    /// <param name="index"><see cref="MainScreen"/> or <see cref="EggPopup"/>.</param>
    public void SendCompoundAds(int index)
    {
        HotFixMode.Network.Send(MessageID.MSG_HERO_ADS_DATA_REQ, new Msg_Request());
        num = index;
    }

    /// <summary>Claims what the egg holds; it is asked for again until the server has paid.</summary>
    public void SendCompoundAdsGet()
    {
        HotFixMode.Ads.KeepClaim(GlobalVariable.WatchAdsView_AdsCacheKey);
        HotFixMode.Network.Send(MessageID.MSG_HERO_ADS_GET_REQ, new Msg_Request());
    }

    public AdsConfig? GetTypeObjectConfigByID(int id) => adsDic.GetValueOrDefault(id);

    public void OnUpdate()
    {
        if (!eggCreateBegin)
            return;
        eggCreateJishi += GameEngine.Current.Clock.DeltaTime;
        if (eggCreateJishi < eggCreateTotalTime)
            return;
        SendCompoundAds(MainScreen);
        eggCreateJishi = 0;
        eggCreateBegin = false;
    }

    private void RecieveCompoundAds(MessageRecvData data)
    {
        adsDataAck = data.Read<Msg_HeroAdsDataAck>();
        if (num == MainScreen && adsDataAck.id != 0)
            SendViewEvent(UINotifyEvent.AdsEgg);
        if (num == EggPopup)
            ViewNews.PopupAds.Raise(this, adsDataAck);
    }

    private void RecieveCompoundAdsGet(MessageRecvData data)
    {
        // A refusal keeps the marker and stays unsaid: the player may have asked for nothing just now.
        var answer = data.Read<Msg_HeroAdsGetAck>();
        if (answer.result != 0)
            return;
        HotFixMode.Ads.DropClaim(GlobalVariable.WatchAdsView_AdsCacheKey);
        // Nothing comes for a reward that was paid before.
        if (answer.rewards.Count > 0)
            EXTool.PopRewardView(answer.rewards);
    }
}
