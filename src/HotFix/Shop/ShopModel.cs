namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The small shops, whose goods the server draws for each player.</summary>
[GameModel]
public sealed class ShopModel : GameModel
{
    public Dictionary<int, ShopConfig> shopConfigDic { get; private set; } = [];

    public override void OnInit()
    {
        base.OnInit();
        shopConfigDic = HotFixMode.DataTable.LoadRowsById<ShopConfig>();
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Answer<Msg_StoreDataAck>(MessageID.MSG_STORE_DATA_ACK, answer => ViewNews.ShopData.Raise(this, answer));
        NetworkManager.Answer<Msg_StoreBuyAck>(MessageID.MSG_STORE_BUY_ACK, answer => ViewNews.ShopBuy.Raise(this, answer));
        NetworkManager.Answer<Msg_StoreFreshAck>(MessageID.MSG_STORE_FRESH_ACK, answer => SendViewEvent(UINotifyEvent.ShopRefresh));
    }

    public ShopConfig? GetShopDataByID(int id) => shopConfigDic.GetValueOrDefault(id);

    public void SendStoreData(int id) => HotFixMode.Network.Send(MessageID.MSG_STORE_DATA_REQ, new Msg_StoreDataReq { shopid = (uint)id });

    /// <summary>Buys. Nothing can be pressed until the answer: a second press would pay a second time.</summary>
    public void SendStoreBuy(Msg_StoreBuyReq req) => HotFixMode.Network.SendCovered(MessageID.MSG_STORE_BUY_REQ, req);

    /// <summary>Asks for other goods. They come as store data, right behind the answer.</summary>
    public void SendStoreRefresh(int shopid) =>
        HotFixMode.Network.SendCovered(MessageID.MSG_STORE_FRESH_REQ, new Msg_StoreFreshReq { shopid = (uint)shopid });

    /// <summary>The sprite behind a price that can be paid: the same for every currency.</summary>
    public static string GetCurrencyBtnBg(int currency_type) => "btn0";

    /// <summary>The name (0) or the description of goods.</summary>
    public string GetShopCallText(int objId, int type) => HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(objId) is not { } item ? ""
        : type == 0 ? EXTool.GetObjectName(item) : EXTool.GetObjectDescription(item);
}
