namespace GameTests.Social;

/// <summary>What players say to each other, and what the test panel says to the server.</summary>
public sealed class SpeechTests : ProtocolTest
{
    [Fact]
    public void Everybody_of_the_same_world_hears_what_is_said()
    {
        using var other = server.Play("Inkblot").Client;
        Assert.Equal((uint)MessageRetCode.MRC_CHAT_ERROR_CONDITION, Say("Hello?"));
        Command("@@stage 30");
        Assert.Equal(0u, Say("Who took my <b>pillow</b>?"));
        Assert.Equal((uint)MessageRetCode.MRC_CHAT_ILLEGAL_TEXT, Say("a\nb"));
        var heard = other.Told<ChatMessageNty>(MessageID.MSG_CHAT_MESSAGE_NTY)!;
        Assert.Equal(("Crumpet", "Who took my <b>pillow</b>?", 1), (heard.SrcName, heard.Content, heard.ChatChl));
        Assert.Null(client.Told<ChatMessageNty>(MessageID.MSG_CHAT_MESSAGE_NTY));

        // A program that floods the chat is cut short, and can speak again soon.
        Assert.Equal(19, Enumerable.Range(0, 100).Count(_ => Say("Pillow!") == 0));
        server.Clock.Now += TimeSpan.FromSeconds(1);
        Assert.Equal(0u, Say("Sorry."));
    }

    /// <summary>Every command of the panel does something, and none breaks the role.</summary>
    [Fact]
    public void The_test_panel_can_be_pressed_from_top_to_bottom()
    {
        foreach (var row in server.Tables.Rows<GMCommandConfig>())
        {
            client.Notices.Clear();
            Command(row.gmcommand);
            client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        }
        client.Dispose();
        (client, var role) = server.Play("Crumpet");
        Assert.Equal((11, 1, 499ul), (role.Level, role.VipLvl, role.curstageid));
        Assert.Contains(role.herolists, unit => unit.heroid == 103010);
        Assert.Empty(role.gids);
    }
}
