using System.Diagnostics;
using System.Threading.Channels;

namespace HotFix.Kestrav;

/// <summary>
/// The game's line to its servers: one connection at a time. Features listen for message ids and send messages; everything
/// runs on the main thread, handlers once a frame and in the order of arrival. How the connection stands arrives as the local
/// message MSG_NETWORK_STATUS_NTY. A message sent while the line is down is lost, and a status 2 says so.
/// </summary>
public sealed class NetworkManager : GameFrameworkModule, IUpdate
{
    private const double SecondsBetweenHeartbeats = 10;

    /// <summary>A server that sends faster than frames are drawn has to wait for us, not fill the memory.</summary>
    private const int LongestInbox = 1000;

    /// <summary>What handlers cause in a frame is handled in it too, up to this many messages, so that none can hold the frame.</summary>
    private const int MostFollowUps = 100;

    /// <summary>After so long the next frame goes on: right after a login dozens of messages come at once.</summary>
    private static readonly TimeSpan LongestWork = TimeSpan.FromMilliseconds(10);

    private static readonly Dictionary<EConnectStatus, string> StatusTexts = new()
    {
        [EConnectStatus.ECS_SUCCESSED] = "连接成功", [EConnectStatus.ECS_FAILURE] = "连接失败",
        [EConnectStatus.ESC_DISCONNECT] = "连接断开", [EConnectStatus.ECS_RECON_FAIL] = "重连失败",
        [EConnectStatus.ECS_WEAKLY_CONNECTED] = "弱联网环境", [EConnectStatus.ECS_STRONGLY_CONNECTED] = "强联网环境",
    };

    private static readonly Dictionary<MessageID, Action<MessageRecvData>> Handlers = [];

    private readonly Channel<MessageRecvData> inbox = Channel.CreateBounded<MessageRecvData>(LongestInbox);
    private readonly Msg_HeartBeatReq heartbeat = new() { RoleID = 1 };
    private readonly CoveringRequests covering = new();
    private NetworkClient? client;
    private ulong roleId;
    private uint packetIndex;
    private double lastHeartbeat;
    private double lastAnswer;

    /// <summary>The line stands again, but not for the role yet.</summary>
    private bool isResuming;

    public NetworkManager() => AddListener(MessageID.MSG_HEART_BEAT_ACK, _ => lastAnswer = Now);

    private static double Now => GameEngine.Current.Clock.RealTime;

    public static void AddListener(MessageID id, Action<MessageRecvData> handle) =>
        Handlers[id] = Handlers.GetValueOrDefault(id) + handle;

    /// <summary>
    /// Listens for an answer that the server may refuse: the player is told why, and then <paramref name="refused"/> is called in
    /// place of the handler, to free what waited for the answer.
    /// </summary>
    public static void Answer<T>(MessageID id, Action<T> handle, Action<T>? refused = null) where T : class, new() =>
        AddListener(id, data => (data.TryRead(out T answer) ? handle : refused)?.Invoke(answer));

    /// <summary>Listens for what the server tells unasked, or for an answer whose refusal the player needn't hear of.</summary>
    public static void Notice<T>(MessageID id, Action<T> handle) where T : class, new() => AddListener(id, data =>
    {
        var message = data.Read<T>();
        if (ResultCode.Of(message) == 0)
            handle(message);
    });

    /// <summary>Removes the last registration of the handler, if there is one.</summary>
    public static void RemoveListener(MessageID id, Action<MessageRecvData> handle)
    {
        if (Handlers.GetValueOrDefault(id) - handle is { } rest)
            Handlers[id] = rest;
        else
            Handlers.Remove(id);
    }

    public bool IsConnected => client?.IsConnectOK() == true;

    /// <summary>False for the client of a connection that another has replaced: what still arrives from it is out of date.</summary>
    public bool IsCurrent(NetworkClient other) => client == other;

    /// <summary>The role that every message is sent for; 0 before the first login.</summary>
    public void SetRoleID(ulong uGuid) => roleId = uGuid;

    public void Send<T>(MessageID messageID, T obj) where T : class
    {
        if (client is null || isResuming)
            return;
        if (client.IsConnectOK())
        {
            client.AddPacket(FrameCodec.Pack(messageID, obj, roleId, 0, ++packetIndex));
            return;
        }
        EXDebug.Log("m_Client IsConnect False");
        Notify(EConnectStatus.ESC_DISCONNECT);
    }

    /// <summary>
    /// Sends what pays or moves something: nothing can be touched until the answer has been handled. When none comes within some
    /// seconds, the line is renewed, which tells every feature how things stand and frees the screen.
    /// </summary>
    /// <param name="answer">What ends the wait, when it isn't the request's own answer.</param>
    public void SendCovered<T>(MessageID messageID, T obj, MessageID? answer = null) where T : class
    {
        // A closed line never answers.
        if (isResuming || client?.IsClosed == true)
            return;
        covering.Cover(answer ?? messageID + 1, Now);
        Send(messageID, obj);
    }

    /// <summary>
    /// Asks for the role on a line that has just been repaired. Until <see cref="EndResuming"/> everything else is lost as it was on the
    /// broken one: its answers would cross with what every feature is told then.
    /// </summary>
    public void Resume<T>(MessageID messageID, T obj) where T : class
    {
        SendCovered(messageID, obj);
        isResuming = IsConnected;
    }

    /// <summary>The role is back, or isn't there any more.</summary>
    public void EndResuming() => isResuming = false;

    /// <summary>Leaves the present server, if there is one, without a word and connects to another.</summary>
    /// <param name="onConnect">Called once when the connection stands, before its status 0 is told.</param>
    public void ConnectServer(string ip, int port, Action? onConnect)
    {
        if (IsConnected)
            EXDebug.Log("ConnectServer: Connect To Sever , Close Old TcpClient Frist!");
        client?.Close();
        covering.Forget();
        isResuming = false;
        client = new NetworkClient(ip, port, inbox.Writer) { OnConnectSuccess = onConnect };
        lastHeartbeat = lastAnswer = Now;
        client.Connect();
    }

    /// <summary>Connects to the last server again; does nothing while that connection stands.</summary>
    public void ReConnect(Action? onConnect)
    {
        if (client is { } last && !last.IsConnectOK())
            ConnectServer(last.Ip, last.Port, onConnect);
    }

    /// <summary>Ends the connection; no status tells of it, and what is sent afterwards is dropped.</summary>
    public void Close() => client?.Close();

    public void OnUpdate()
    {
        long start = Stopwatch.GetTimestamp();
        for (int left = inbox.Reader.Count + MostFollowUps; left > 0 && Stopwatch.GetElapsedTime(start) < LongestWork && inbox.Reader.TryRead(out var message); left--)
        {
            // Touches count from the next frame on; whoever handles the answer may cover the screen again.
            covering.Answered(message.MsgID);
            Dispatch(message);
        }
        if (covering.IsOverdue(Now))
        {
            EXDebug.Log("An answer was lost; the line is renewed");
            covering.Forget();
            client?.Break();
        }
        SendHeartBeat();
    }

    public override void OnClose()
    {
        EXDebug.Log("杀掉进程，调用NetWorkManager.OnClose");
        Close();
        Handlers.Clear();
    }

    private static void Dispatch(MessageRecvData message)
    {
        if (message.MsgID == MessageID.MSG_NETWORK_STATUS_NTY)
        {
            if (message.Client.IsClosed)
                return;
            EXDebug.Log(StatusTexts[message.Status]);
            if (message.Status == EConnectStatus.ECS_SUCCESSED && message.Client.OnConnectSuccess is { } onConnect)
                Guard.Run(message, _ => onConnect());
        }

        foreach (var handle in Delegate.EnumerateInvocationList(Handlers.GetValueOrDefault(message.MsgID)))
            Guard.Run(message, handle);
    }

    private void SendHeartBeat()
    {
        if (client?.IsConnectOK() != true || isResuming || Now - lastHeartbeat < SecondsBetweenHeartbeats)
            return;
        Notify(lastAnswer < lastHeartbeat ? EConnectStatus.ECS_WEAKLY_CONNECTED : EConnectStatus.ECS_STRONGLY_CONNECTED);
        Send(MessageID.MSG_HEART_BEAT_REQ, heartbeat);
        lastHeartbeat = Now;
    }

    private void Notify(EConnectStatus status)
    {
        if (client is { IsClosed: false })
            inbox.Writer.TryWrite(MessageRecvData.OfStatus(client, status));
    }
}
