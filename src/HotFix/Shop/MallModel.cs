namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>
/// The mall: what its stores offer, what things cost that are paid with money, and the privileges of the role. The other parts of
/// this class buy, create payment orders and draw from the exchange's boxes.
/// </summary>
[GameModel]
public sealed partial class MallModel : GameModel, IUpdate
{
    /// <summary>The store whose first goods are the first-purchase offer.</summary>
    public const uint FirstPurchase = 999;

    private static readonly uint[] Stores = [1, 2, 3, 4, 5, 6, FirstPurchase];

    /// <summary>The goods of each store that has any. A new answer brings a new list, so nobody keeps one.</summary>
    public readonly Dictionary<uint, List<ShopItem>> mallDic = [];

    /// <summary>What is paid with money, by the number of the product.</summary>
    public readonly Dictionary<int, PaymentData> paymentDic = [];

    public List<Msg_PrivilegeData> privilegeDataList { get; private set; } = [];

    /// <summary>The first-purchase offer still stands.</summary>
    public bool FirstPay => GetGoods(FirstPurchase) is [{ havebuy: 0 }, ..];

    private static PlayerModel playerModel => HotFixMode.GameModel.GetModel<PlayerModel>();

    private static AccountModel accountModel => HotFixMode.GameModel.GetModel<AccountModel>();

    public override void OnInit()
    {
        isLoadCompleted = false;
        base.OnInit();
        LoadExchangeOfficeConfig();
        isLoadCompleted = true;
        Destinations.RegisterPanels(
            JumpTarget.DiamondMallView, JumpTarget.DiamondMallPropsView, JumpTarget.DiamondMallMagicView,
            JumpTarget.GiftMallView, JumpTarget.GiftMallDiamView, JumpTarget.GiftMallConvView, JumpTarget.GiftMalMonthView,
            JumpTarget.ExchangeMallView, JumpTarget.ExchangeMallArtifactView, JumpTarget.ExchangeMallCallView, JumpTarget.ExchangeMallDevilView,
            JumpTarget.HaloView);
        FunctionLock.Register(GameFunction.Mall, static button => new MallLock(button));
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Notice<Msg_ShopListAck>(MessageID.MSG_SHOP_LIST_ACK, RecvMallList);
        NetworkManager.Answer<Msg_ShopBuyAck>(MessageID.MSG_SHOP_BUY_ACK, RecvMallItemBuy, _ => buys.TryDequeue(out var _));
        NetworkManager.Notice<Msg_ShopBuyNtf>(MessageID.MSG_SHOP_BUY_NTF, RecvMallBuySDKNotify);
        NetworkManager.Notice<Msg_PrivilegeListAck>(MessageID.MSG_PRIVILEGE_LIST_ACK, RecvPrivilegeList);
        NetworkManager.Notice<Msg_PaymentDataListAck>(MessageID.MSG_PAYMENT_LIST_ACK, RecvPaymentList);
        NetworkManager.AddListener(MessageID.MSG_CREATE_PAYMENT_ACK, RecvCreatePayment);
        NetworkManager.Answer<Msg_LuckBoxAck>(MessageID.MSG_LUCK_BOX_ACK, RecvExchangeOfficeBox, _ => draws.TryDequeue(out int _));
        NetworkManager.Notice<Msg_BoxDataAck>(MessageID.MSG_BOX_DATA_ACK, RecvExchangeOfficeBoxTime);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        mallRed.CountAll();
        InitServerData();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        mallDic.Clear();
        paymentDic.Clear();
        privilegeDataList = [];
        ForgetRequests();
        ForgetDraws();
        mallRed.Forget();
    }

    /// <summary>What was asked for on the broken line is never answered; the lists tell what came of it.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        ForgetRequests();
        InitServerData();
    }

    /// <summary>The server writes the names of the goods.</summary>
    public override void OnLanguageChanged() => InitServerData();

    /// <summary>Asks for everything that the server knows of the mall: after the login, at midnight, and in another language.</summary>
    public void InitServerData()
    {
        foreach (uint store in Stores)
            SendMallList(store);
        SendPaymentList();
        SendPrivilegeList();
        SendExchangeOfficeBoxTime();
    }

    public void SendMallList(uint id) => HotFixMode.Network.Send(MessageID.MSG_SHOP_LIST_REQ, new Msg_ShopListReq { store_id = id });

    public void SendPaymentList() => HotFixMode.Network.Send(MessageID.MSG_PAYMENT_LIST_REQ, new Msg_Request { data = 1 });

    public void SendPrivilegeList() => HotFixMode.Network.Send(MessageID.MSG_PRIVILEGE_LIST_REQ, new Msg_Request { data = 1 });

    /// <summary>What a store offers now; nothing while its list hasn't come, or when it has no goods.</summary>
    public IReadOnlyList<ShopItem> GetGoods(uint store) => mallDic.GetValueOrDefault(store) ?? [];

    /// <summary>The name that a platform's SDK gives to a product, or nothing.</summary>
    public string GetProductSdkPid(int productID) => paymentDic.GetValueOrDefault(productID)?.sdk_pid ?? "";

    /// <summary>The name of goods as players read it. It may have places for words that every language has of its own.</summary>
    public static string GetName(ShopItem goods) => EXTool.Format(goods.name, [.. EXTool.GetCallText(goods.name_call)]);

    private ShopItem? FindGoods(uint store, uint id) => mallDic.GetValueOrDefault(store)?.Find(goods => goods.id == id);

    /// <summary>A store without goods has no list of its own, so an empty answer changes nothing.</summary>
    private void RecvMallList(Msg_ShopListAck answer)
    {
        if (answer.lists is not [var first, ..])
            return;
        mallDic[first.store_id] = answer.lists;
        ViewNews.MallGoodsChanged.Raise(this, first.store_id);
    }

    private void RecvPaymentList(Msg_PaymentDataListAck answer)
    {
        foreach (var product in answer.lists)
            paymentDic[(int)product.product_id] = product;
    }

    private void RecvPrivilegeList(Msg_PrivilegeListAck answer)
    {
        playerModel.ServerNowTime = (long)answer.current;
        privilegeDataList = answer.lists;
    }
}
