using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace HotFix.Kestrav;

using static UINotifyEventArg;
using Framework = global::GameFramework.Kestrav.GlobalVariable;

/// <summary>
/// Purchases. What costs a currency of the game is paid and delivered with the answer to the buy. What costs money goes on: the page
/// that sold it creates an order, the platform charges it, and the server tells when it has delivered.
/// </summary>
public sealed partial class MallModel
{
    private static readonly JsonSerializerOptions ChargeFormat = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>The buys that wait for their answers. These come in the same order and don't say which goods they are about.</summary>
    private readonly Queue<Buy> buys = [];

    /// <summary>The orders that wait for their answers. Not every server names them as we do: its answers come in this order.</summary>
    private readonly List<Order> orders = [];

    /// <summary>The numbers of all orders there were: an answer that comes again is none to the next order.</summary>
    private readonly HashSet<string> orderIds = [];

    /// <summary>The goods that were charged last, for servers that don't say what they deliver.</summary>
    private int charged;

    private readonly record struct Buy(uint Store, uint Goods, bool IsForMoney);

    private sealed record Order(string Id, int BuyId, int ProductId, string Name, string Description, float Price);

    /// <summary>Asks to buy. Goods that are being bought can't be asked for again before the answer: an impatient click must not pay twice.</summary>
    /// <param name="isSDK">They cost money.</param>
    public void SendMallItemBuy(Msg_ShopBuyReq req, bool isSDK)
    {
        var buy = new Buy(req.store_id, req.id, isSDK);
        if (buys.Contains(buy))
            return;
        buys.Enqueue(buy);
        HotFixMode.Network.Send(MessageID.MSG_SHOP_BUY_REQ, req);
    }

    /// <summary>Creates an order for something that costs money; when the server takes it, the player is charged.</summary>
    /// <param name="_buyId">The goods, or the row of an activity.</param>
    public void SendCreatePayment(int _buyId, int _productId, string _productName, string _productDesc)
    {
        if (orders.Exists(order => (order.BuyId, order.ProductId) == (_buyId, _productId)))
            return;
        string id = Guid.NewGuid().ToString("N");
        orderIds.Add(id);
        orders.Add(new Order(id, _buyId, _productId, _productName, _productDesc, paymentDic.GetValueOrDefault(_productId)?.rmb ?? 0));
        HotFixMode.Network.Send(MessageID.MSG_CREATE_PAYMENT_REQ, new CreatePaymentReq
        {
            BuyID = _buyId, AccountID = accountModel.accountID, Channel = accountModel.channel, OrderID = id, Platform = 1, ProductID = _productId,
            RoleID = playerModel.roleId, ServerID = accountModel.serverId, age = accountModel.age,
        });
    }

    /// <summary>Lets the player confirm a purchase for diamonds, unless he asked not to be asked again today.</summary>
    /// <param name="desc">What the goods are, for whoever has confirmed something today already.</param>
    public void HandleMallDiamondBuy(string name, string desc, Action del)
    {
        var settings = GameEngine.Current.Settings;
        string today = GlobalVariable.mallDiamondBuy;
        if (settings.GetInt(today) != 0)
            del();
        else
            HotFixMode.UI.Open<MallDiamondBuyView>(name, settings.Has(today) ? desc : "", del);
    }

    /// <summary>What the player's level adds to magina from the mall, in units of 1/10000.</summary>
    public static double GetMaginaRatio() => playerModel.LevelAward?.ratio ?? 0;

    private void ForgetRequests()
    {
        buys.Clear();
        orders.Clear();
        draws.Clear();
    }

    private void RecvMallItemBuy(Msg_ShopBuyAck answer)
    {
        buys.TryDequeue(out var buy);
        if (buy.IsForMoney)
        {
            ViewNews.MallItemBuyBySDK.Raise(this, (answer.store_id, buy.Goods));
            return;
        }
        CountPurchase(buy.Store, buy.Goods);
        foreach (var item in answer.items)
            if (item.ItemID == (int)CoinEnum.Magina)
                item.ItemNum = (int)(((GetMaginaRatio() / 10_000) + 1) * item.ItemNum);
        EXTool.PopRewardView(answer.items);
        ViewNews.MallItemBuy.Raise(this, (answer.store_id, buy.Goods));
    }

    private void CountPurchase(uint store, uint id)
    {
        if (FindGoods(store, id) is { } goods)
            goods.havebuy++;
    }

    private void RecvCreatePayment(MessageRecvData data)
    {
        var answer = data.Read<CreatePaymentAck>();
        var order = orderIds.Contains(answer.OrderID) ? orders.Find(order => order.Id == answer.OrderID) : orders.FirstOrDefault();
        if (order is not null)
            orders.Remove(order);
        if (answer.RetCode != 0)
            ViewNews.MallOrderRefused.Raise(this, order?.BuyId ?? 0);
        switch ((MessageRetCode)answer.RetCode)
        {
            case 0 when order is null:
                break;
            case 0:
                charged = order.BuyId;
                if (GlobalVariable.useSDK)
                    Charge(order);
                else
                    IpostData(order.Id, order.Price).Forget();
                break;
            case MessageRetCode.MRC_ORDER_CHARGE_SINGLE or MessageRetCode.MRC_ORDER_CHARGE_MONTHLY:
                EXTool.TextTips(answer.minage != 0
                    ? EXTool.Format("attestation_2", answer.minage, answer.maxage, answer.single, answer.monthly)
                    : EXTool.Format("attestation_1", answer.maxage));
                break;
            case MessageRetCode.MRC_ORDER_NO_MONEY_TAKEN:
                HotFixMode.UI.PushDialog(UIManager.DialogType.Till, null, HotFixMode.Localization.Get(FormattableString.Invariant($"Msg_RecCode_{answer.RetCode}"))).Forget();
                break;
            default:
                EXTool.ErrorCodeTips(answer.RetCode);
                break;
        }
    }

    /// <summary>The server has delivered something that was paid with money. The first-purchase window shows its gifts itself, after a show.</summary>
    private void RecvMallBuySDKNotify(Msg_ShopBuyNtf notice)
    {
        CountPurchase(notice.store_id, notice.id == 0 ? (uint)charged : notice.id);
        bool isFirstPurchase = notice.store_id == FirstPurchase;
        if (isFirstPurchase && HotFixMode.UI.GetUIView<FirstPayView>() is not null)
        {
            ViewNews.MallItemBuyBySDKSuccess.Raise(this, (notice.store_id, notice.items));
            return;
        }
        EXTool.PopRewardView(notice.items);
        if (isFirstPurchase)
            SendViewEvent(UINotifyEvent.FirstPayFinish);
        else
            ViewNews.MallItemBuyBySDKSuccess.Raise(this, (notice.store_id, notice.items));
    }

    /// <summary>Without a platform, the server's own payment page takes the order.</summary>
    private static async Task IpostData(string order, float price)
    {
        var answer = await GameEngine.Current.Web.PostForm(
            Framework.GetServerUrl("/gameconsole/main/payment/pcchannel/android"),
            [KeyValuePair.Create("cp_order", order), KeyValuePair.Create("money", price.ToString(CultureInfo.InvariantCulture))]);
        if (!answer.Succeeded)
            EXDebug.Log("IpostData Error:" + answer.Error);
    }

    private void Charge(Order order)
    {
        var role = playerModel.serverRoleLoginAck;
        Platform.Dispatch(Platform.SdkFuncID.Charge, JsonSerializer.Serialize(
            new
            {
                ProductId = GetProductSdkPid(order.ProductId),
                OrderId = order.Id,
                ProductName = order.Name,
                ServerName = role?.servername ?? "",
                Amount = order.Price.ToString(CultureInfo.InvariantCulture),
                CoinNum = playerModel.diamond.ToString(CultureInfo.InvariantCulture),
                ProductDes = order.Description,
                RoleId = GlobalVariable.roleId,
                ServerId = (role?.serverid ?? 0).ToString(CultureInfo.InvariantCulture),
            },
            ChargeFormat));
    }
}
