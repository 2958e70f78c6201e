/*
 * Plays the chat window and the block list of a running game against a local server. Each test
 * begins with Open, which prepares a role, starts the game and hands back the window. Words then
 * go out through Say, or from a second client straight to the server, and the tests wait until the
 * window lists them before they look closer. What must outlive a window, a broken line or a login
 * is checked in the model or in a window opened afresh.
 */
using GameFramework.Kestrav;
using LocalServer.Player;
using EXTool = HotFix.Kestrav.EXTool;

namespace GameTests.Social;

/// <summary>Talking, listening and not listening, played in the window.</summary>
public sealed class ChatTests : PlayedTest
{
    /// <summary>
    /// Looked up at each use, so checks made after a new login ask the model that is registered by
    /// then.
    /// </summary>
    private static ChatModel Model => HotFixMode.GameModel.GetModel<ChatModel>();

    [Fact]
    public void What_was_said_is_listed_once_confirmed_and_is_there_again_the_next_day()
    {
        // A closed window keeps what was begun.
        Field(Open(), "World").Value = "hi";
        Game.Hand.Frames();
        // The old window is destroyed here, so the draft found below has to have been kept outside
        // it.
        HotFixMode.UI.RemoveUI<ChatView>(isDestroy: true);
        HotFixMode.UI.Open<ChatView>();
        var window = Game.WaitForView("ChatView");
        Game.Hand.Seconds(0.5);
        Assert.Equal("hi", Field(window, "World").Value);
        // The bar in the text matters because lines of the game use it to separate their values.
        // In a player's words it has to stay a plain character.
        Say(window, "World", "hi | there");
        Game.WaitUntil(() => Lines(window, "World").Any(static line => line.Contains("hi | there")), "it is confirmed");
        // No time passes after the first line, so this one is held back: it is not listed and its
        // text stays in the field.
        Say(window, "World", "too soon");
        Assert.Single(Lines(window, "World"));
        Assert.Equal("too soon", Field(window, "World").Value);

        Game.Hand.Seconds(4);
        // Blanks are not listed, and they don't start the pause either, or the line right after
        // them would be held back.
        Say(window, "World", "   ");
        Say(window, "World", "<size=300>LOOK");
        Game.WaitUntil(() => Lines(window, "World").Count == 2, "the second one stands");
        // The tag has to be readable as text instead of enlarging the line. U+2060, an invisible
        // joiner, is taken out before comparing.
        Assert.EndsWith("<size=300>LOOK", Content(window, "World").Children[1].GetComponent<Text>()!.PlainText.Replace("\u2060", ""));

        // A line that broke swallows words and their confirmation. They can be said again, and the next confirmation is theirs.
        Game.Hand.Seconds(4);
        Game.Meanwhile(server.StopAsync);
        Say(window, "World", "still here");
        // Lines are listed by the server's time, which goes on.
        server.Clock.Now += TimeSpan.FromMinutes(1);
        Game.WaitForView("ReconnectView");
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitUntil(() => Game.FindView("ReconnectView") is null, "the line is back");
        Game.Hand.Seconds(4);
        Assert.Equal("still here", Field(window, "World").Value);
        // Said twice but listed once: the count goes from 2 to 3, since the first attempt never
        // reached the server.
        Say(window, "World", "still here");
        Game.WaitUntil(() => Lines(window, "World").Count == 3, "the third one stands");

        Field(window, "World").Value = "not for the next role";
        HotFixMode.GameModel.GetModel<AccountModel>().LoginOutAccount().Forget();
        playing.LogIn("Nan");
        // Drafts belong to whoever typed them and are emptied by the change of login, while the
        // lines that were confirmed come back in their order.
        Assert.Equal(["", ""], Model.Drafts);
        Assert.Equal(["hi | there", "<size=300>LOOK", "still here"], Model.GetChannel(1)!.Lines.Select(static line => line.Content));
    }

    [Fact]
    public void Words_that_went_down_with_the_line_wait_in_the_closed_window()
    {
        var window = Open();
        server.StopNow();
        Say(window, "World", "Good night!");
        // The window goes before the game has come back to the server, so the unsent words can't
        // simply be left in its field.
        HotFixMode.UI.RemoveUI<ChatView>(isDestroy: true);
        Game.WaitForView("ReconnectView");
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitUntil(() => Game.FindView("ReconnectView") is null, "the line is back");
        HotFixMode.UI.Open<ChatView>();
        Assert.Equal("Good night!", Field(Game.WaitForView("ChatView"), "World").Value);
    }

    [Fact]
    public void Whoever_is_blocked_is_not_heard_until_he_is_forgiven()
    {
        var window = Open();
        var (bob, role) = server.Play("Bob");
        server.Change(role.RoleID, static role => role.Get<Profile>().BestStage = 50);
        void Shout(string text) => bob.Ask<ChatMessageAck>(MessageID.MSG_CHAT_MESSAGE_REQ, new ChatMessageReq { ChatChl = 1, Content = text });
        Shout("moo");
        Game.WaitUntil(() => Lines(window, "World").Count == 1, "Bob is heard");

        // More lines come while the player makes up his mind, and push the clicked one away.
        Game.Hand.Click(Content(window, "World").Children[0]);
        var dialog = window.Widget("clickdialog");
        Assert.True(dialog.ActiveSelf);
        // These lines go straight into the model. The dialog must still mean Bob, whose line was
        // clicked, and not Crowd, whose lines have taken its place.
        for (int i = 0; i < 21; i++)
            Model.GetChannel(1)!.Add(new ChatMessageNty { ChatChl = 1, SrcName = "Crowd", SrcID = 5, Content = "boo" });
        Game.Hand.Click(EXTool.GetReferceKey(dialog, "0")!);
        Assert.Equal(["Bob"], Model.blackList);
        Shout("moo again");
        // Nothing can be waited for when a line should not come, so it gets a second in which it
        // could.
        Game.Hand.Seconds(1);
        Assert.DoesNotContain(Model.GetChannel(1)!.Lines, static line => line.Content == "moo again");

        HotFixMode.GameModel.GetModel<AccountModel>().LoginOutAccount().Forget();
        playing.LogIn("Nan");
        Assert.Equal(["Bob"], Model.blackList);
        HotFixMode.UI.Open<BlackListView>();
        var list = Game.WaitForView("BlackListView");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(list.GetComponentsInChildren<Text>().First(static text => text.Value == "Bob").Owner.Parent!.Widget("delete"));
        Assert.Empty(Model.blackList);
        bob.Dispose();
    }

    [Fact]
    public void A_double_click_forgives_one()
    {
        Open();
        Game.Hand.Frames();
        foreach (string name in (string[])["Ann", "Bob", "Cid"])
            Model.HandleBlackList(name);
        HotFixMode.UI.Open<BlackListView>();
        var list = Game.WaitForView("BlackListView");
        Game.Hand.Seconds(0.5);
        // The button is looked up once and clicked twice. Were its row handed to Bob after Ann has
        // gone, the second click would forgive him too.
        var first = list.GetComponentsInChildren<Text>().First(static text => text.Value == "Ann").Owner.Parent!.Widget("delete");
        Game.Hand.Click(first);
        Game.Hand.Click(first);
        Assert.Equal(["Bob", "Cid"], Model.blackList);
    }

    /// <summary>
    /// Values are split at the bars: "Toast" is used as it stands, while "x#101009" is turned into
    /// the name Duke Cindertail. The key ending in 0 yields an empty line.
    /// </summary>
    [Theory]
    [InlineData("chat_system_key1", "Toast|x#101009", "Toast hatched Duke Cindertail. The neighbours have complained.")]
    [InlineData("chat_system_key3", "a@b|12|<b>", "a@b has beaten stage 12 and left footprints on the carpet.")]
    [InlineData("chat_system_key0", "1|2|3|4|5", "")]
    public void Lines_of_the_game_name_things_in_the_players_language(string format, string content, string text)
    {
        Open();
        // In channel 4 the sender's name carries the key of the sentence and the content carries
        // its values.
        string line = ChatLine.Write(new ChatMessageNty { ChatChl = 4, SrcName = format, Content = content }, ownRole: 1, isChosen: false);
        Assert.Equal(text, System.Text.RegularExpressions.Regex.Replace(line, "<[^\u2060][^>]*>", ""));
    }

    [Fact]
    public void The_newest_line_is_in_sight_at_once_and_whenever_another_comes()
    {
        var window = Open();
        var (bob, role) = server.Play("Bob");
        // Gives the client an owner that disposes it even when an assertion fails, which the
        // deconstruction above can't do.
        using var line = bob;
        server.Change(role.RoleID, static role => role.Get<Profile>().BestStage = 50);
        // Long lines make the content taller than the viewport, without which there would be
        // nothing to scroll. All twelve are listed though no time passes between them, so the
        // server doesn't hold Bob to the pause that the window keeps.
        for (int i = 1; i <= 12; i++)
            bob.Ask<ChatMessageAck>(MessageID.MSG_CHAT_MESSAGE_REQ, new ChatMessageReq { ChatChl = 1, Content = new string('W', 120) });
        Game.WaitUntil(() => Lines(window, "World").Count == 12, "all is heard");
        Game.Hand.Seconds(1);
        AssertAtBottom();

        HotFixMode.UI.RemoveUI<ChatView>(isDestroy: true);
        HotFixMode.UI.Open<ChatView>();
        window = Game.WaitForView("ChatView");
        Game.Hand.Seconds(0.5);
        AssertAtBottom();

        void AssertAtBottom()
        {
            var list = EXTool.GetReferceKey<ScrollView>(window.Widget("World"), "Scroll View")!;
            // The furthest scroll position is what the viewport can't hold: content of 900 in a
            // viewport of 300 ends at 600. One unit of difference is allowed.
            Assert.Equal(list.Content.Transform.Height - list.Viewport.Height, list.ContentPosition.Y, 1f);
        }
    }

    /// <summary>
    /// Calls the button's handler directly, so no frame passes between typing and sending, and a
    /// check right after it sees the immediate effect.
    /// </summary>
    private static void Say(SceneObject window, string page, string text)
    {
        Field(window, page).Value = text;
        UIEventListener.Get(EXTool.GetReferceKey(window.Widget(page), "sendbtn")!, "").onClick!(window);
    }

    private static InputField Field(SceneObject window, string page) => EXTool.GetReferceKey<InputField>(window.Widget(page), "InputField")!;

    /// <summary>
    /// These are raw values with their markup and whatever precedes the words, hence the callers'
    /// search for a part of the line.
    /// </summary>
    private static List<string> Lines(SceneObject window, string page) =>
        [.. Content(window, page).Children.Select(static line => line.GetComponent<Text>()!.Value)];

    private static SceneObject Content(SceneObject window, string page) => EXTool.GetReferceKey<ScrollView>(window.Widget(page), "Scroll View")!.Content;

    /// <summary>
    /// The role is prepared before the game starts, so that the login already finds its stage.
    /// </summary>
    private SceneObject Open()
    {
        server.Prepare(static role => role.Get<Profile>().BestStage = 50);
        playing = new PlayingGame(server);
        HotFixMode.UI.Open<ChatView>();
        var window = Game.WaitForView("ChatView");
        Game.Hand.Seconds(0.5);
        return window;
    }
}
