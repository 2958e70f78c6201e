namespace GameTests;

/// <summary>The base of tests that speak to a server of their own as one player, without a game.</summary>
public abstract class ProtocolTest : IAsyncLifetime
{
    private protected TestServer server = null!;
    private protected TestClient client = null!;

    private protected RoleLoginAck role = null!;

    private protected ulong RoleId => role.RoleID;

    public virtual async Task InitializeAsync()
    {
        server = await TestServer.StartAsync();
        (client, role) = server.Play("Crumpet");
    }

    public virtual async Task DisposeAsync()
    {
        client.Dispose();
        await server.DisposeAsync();
    }

    private protected uint Say(string text) =>
        client.Ask<ChatMessageAck>(MessageID.MSG_CHAT_MESSAGE_REQ, new ChatMessageReq { ChatChl = 1, Content = text }).RetCode;

    /// <summary>Gives a command of the test panel.</summary>
    private protected void Command(string text) => Assert.Equal(0u, Say(text));
}
