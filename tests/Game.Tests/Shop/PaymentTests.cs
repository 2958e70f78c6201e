/*
 * Puts the test in the place of both the game server and the payment platform. The constructor
 * lets a real game connect to a local socket and sends it two prices. Order then makes the game
 * ask for a payment and reads the request from that socket, and Answer sends a reply back. What
 * the platform is asked to charge arrives in Dispatch and is collected, so the tests can compare
 * charges with orders. Without a platform, the local web server receives the order instead.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using GameFramework.Kestrav;
using GameTests.Net;
using GameTests.Updates;

namespace GameTests.Shop;

using GlobalVariable = GameFramework.Kestrav.GlobalVariable;

/// <summary>A server that takes money, played by the test: nobody is charged twice, or for what another ordered.</summary>
public sealed class PaymentTests : IDisposable, IPlatformSdk
{
    /// <summary>
    /// Port 0 lets the system choose a free port, which is read back once the listener has started.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly FileServer web = new();
    private readonly List<JsonElement> charges = [];
    private readonly GameDriver game;
    private readonly Socket server;

    public PaymentTests()
    {
        listener.Start();
        game = new GameDriver(change: settings => settings.HttpPort = web.Port);
        game.WaitForView("LoginView");
        HotFixMode.Network.ConnectServer("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port, null);
        server = listener.AcceptSocket();
        // A request that never comes fails the test after five seconds instead of blocking it for
        // good.
        server.ReceiveTimeout = 5000;
        game.WaitUntil(static () => HotFixMode.Network.IsConnected, "the line stands");
        Answer(MessageID.MSG_PAYMENT_LIST_ACK, new Msg_PaymentDataListAck
        {
            lists = [new PaymentData { product_id = 1, rmb = 6, sdk_pid = "six" }, new PaymentData { product_id = 2, rmb = 0.99f, sdk_pid = "less" }],
        });
        game.WaitUntil(static () => Mall.paymentDic.Count == 2, "the prices are known");
    }

    private static MallModel Mall => HotFixMode.GameModel.GetModel<MallModel>();

    public string? Dispatch(string function, string[] arguments)
    {
        // Other calls are let through without a trace, so the list holds charges alone.
        if (function == "Charge")
            charges.Add(JsonDocument.Parse(arguments[0]).RootElement);
        return null;
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
        listener.Dispose();
        web.Dispose();
        // The platform is shared by the whole process. Without this, later tests would still reach
        // this instance.
        Platform.Reset();
        Platform.CreateSdk = static () => new NoPlatformSdk();
    }

    [Fact]
    public void Each_order_is_charged_as_it_was_made_and_once()
    {
        UsePlatform();
        string first = Order(10, 1, "Cake"), second = Order(11, 2, "Crumbs");
        // Repeats the first order while it is still open. Nothing may be sent for it, which the
        // empty socket proves at the end.
        Mall.SendCreatePayment(10, 1, "Cake", "");
        // The later order is answered first, and twice: the charge must follow the number in the
        // answer, not the sequence, and happen once.
        Answer(MessageID.MSG_CREATE_PAYMENT_ACK, new CreatePaymentAck { OrderID = second });
        Answer(MessageID.MSG_CREATE_PAYMENT_ACK, new CreatePaymentAck { OrderID = second });
        game.WaitUntil(() => charges.Count >= 1, "the second is charged");
        game.Hand.Seconds(0.2);
        Assert.Single(charges);
        // Some servers number orders by themselves.
        Answer(MessageID.MSG_CREATE_PAYMENT_ACK, new CreatePaymentAck { OrderID = "7" });
        game.WaitUntil(() => charges.Count >= 2, "both are charged");
        game.Hand.Seconds(0.2);
        Assert.Equal(
            [(second, "Crumbs", "less", "0.99"), (first, "Cake", "six", "6")],
            charges.Select(static charge => (Read(charge, "OrderId"), Read(charge, "ProductName"), Read(charge, "ProductId"), Read(charge, "Amount"))));
        Assert.Equal(0, server.Available);
    }

    [Fact]
    public void Without_a_platform_the_servers_own_page_takes_the_order()
    {
        string order = Order(10, 2, "Crumbs");
        Answer(MessageID.MSG_CREATE_PAYMENT_ACK, new CreatePaymentAck { OrderID = order });
        game.WaitUntil(() => !web.Posts.IsEmpty, "the order is posted");
        Assert.Equal([("/gameconsole/main/payment/pcchannel/android", $"cp_order={order}&money=0.99")], web.Posts);
        Assert.Empty(charges);
    }

    [Theory]
    [InlineData(1201, 0, "Players under 8 can't pay.")]
    [InlineData(1200, 6, "From 6 to 8 years: 50 at once and 200 a month at most.")]
    [InlineData(443, 0, "You can't buy any more of these")]
    public void Who_is_refused_reads_why_and_pays_nothing(uint code, int minage, string expected)
    {
        UsePlatform();
        string order = Order(10, 1, "Cake");
        Answer(MessageID.MSG_CREATE_PAYMENT_ACK, new CreatePaymentAck { RetCode = code, OrderID = order, minage = minage, maxage = 8, single = 50, monthly = 200 });
        Assert.Equal(expected, game.WaitForView("AutoTipView").Widget("TipText").ReadText());
        Assert.Empty(charges);
        // A refusal closes the order, so the same goods can be asked for again and get a new
        // number.
        Assert.NotEqual(order, Order(10, 1, "Cake"));
    }

    private void UsePlatform()
    {
        Platform.Reset();
        // The factory has to be in place before Init, so that the game gets this test as its
        // platform.
        Platform.CreateSdk = () => this;
        Platform.Init();
        GlobalVariable.useSDK = true;
    }

    private static string? Read(JsonElement charge, string member) => charge.GetProperty(member).GetString();

    /// <summary>Orders something and returns the number that reaches the server.</summary>
    private string Order(int buy, int product, string name)
    {
        Mall.SendCreatePayment(buy, product, name, "");
        // Gives the game a chance to send the request before the socket is read.
        game.Hand.Frames();
        var frame = NetworkManagerTests.Receive(server);
        Assert.Equal(MessageID.MSG_CREATE_PAYMENT_REQ, frame.Header.Id);
        return MessageCodec.Deserialize<CreatePaymentReq>(frame.Body).OrderID;
    }

    private void Answer(MessageID id, object message) => server.Send(FrameCodec.Pack(id, message, 0, 0, 1));
}
