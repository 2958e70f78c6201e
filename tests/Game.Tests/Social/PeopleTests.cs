/*
 * Plays the windows for notices, profiles, ratings, letters to the makers and test commands, with
 * a real server behind the game. Each test starts its own PlayingGame, opens a window through the
 * main screen, a model or the Open helper, and then works it with the hand. Links are caught in a
 * list instead of being opened. Several tests set a value on the client or the server alone, to
 * see how the window copes when the two disagree.
 */
using LocalServer.Player;
using LocalServer.Social;
using Web = GameFramework.Kestrav.GlobalVariable;

namespace GameTests.Social;

/// <summary>Windows about other people, and those in which the player is heard by the makers.</summary>
public sealed class PeopleTests : PlayedTest
{
    private static SettingsStore Settings => GameEngine.Current.Settings;

    /// <summary>A long notice scrolls, and the board leads back to the screen before.</summary>
    [Fact]
    public void Notices_hang_on_a_board_before_the_game()
    {
        playing = new PlayingGame(server);
        // The logout isn't awaited here; the wait for the login window takes its place.
        HotFixMode.GameModel.GetModel<AccountModel>().LoginOutAccount().Forget();
        var login = Game.WaitForView("LoginView");
        Game.WaitUntil(() => login.Widget("noticebtn").ActiveInHierarchy, "there are notices");
        Game.WaitForLight();
        var board = playing.Open(login, "noticebtn", "NoticeView");
        var sheet = board.Widget("Content");
        Assert.Equal("Small mischief grows", sheet.Widget("title").ReadText());
        Game.Hand.Click(board.Widget("btns").Find("2")!);
        Assert.Equal("How we live here", sheet.Widget("title").ReadText());
        // The text is taller than the frame around it, which is what makes it scroll.
        Assert.True(sheet.Transform.Height > sheet.Parent!.Transform.Height);
        Game.Hand.Click(board.Widget("confrim"));
        Assert.Null(Game.FindView("NoticeView"));
        Assert.NotNull(Game.FindView("LoginView"));
    }

    [Fact]
    public void A_player_looks_at_a_neighbour_and_compares()
    {
        // Prepared at stage 50 with 2 rebirths. The game learns these values on coming in, and
        // they are outdated on purpose further down.
        ulong id = server.Prepare(static role => (role.Get<Profile>().BestStage, role.Get<Profile>().Rebirths) = (50, 2));
        playing = new PlayingGame(server);
        var chat = playing.Open(Game.WaitForView("MainView"), "chat", "ChatView");
        // He has got further since he came in.
        Game.Meanwhile(() => server.Change(id, static role => (role.Get<Profile>().BestStage, role.Get<Profile>().Rebirths) = (60, 900)));
        HotFixMode.GameModel.GetModel<ChatModel>().SendChatViewRole(new ChatViewRoleReq { TargetID = Neighbours.At(1) });
        var profile = Game.WaitForView("RoleInfoView");
        Assert.NotNull(chat);
        Game.Hand.Seconds(1);
        Assert.Equal("1", profile.Widget("RoleInfo").Widget("value").Children[2].ReadText());

        Game.Hand.Click(profile.Widget("fightcompare"));
        var comparison = profile.Widget("Compare");
        // 60 is the stage set on the server after the game had started, so the comparison can't
        // have been drawn from the 50 known at login.
        Assert.Equal("60", comparison.Widget("left").Children[1].ReadText());
        // Only in rebirths is he ahead: a smaller rank is the better one, and none at all the worst.
        Assert.Equal(
            [false, false, false, true, false, false, false], comparison.Widget("right").Children.Select(static row => row.Widget("high").ActiveSelf));
        Assert.Equal("–", comparison.Widget("left").Children[6].ReadText());
        Game.Hand.Seconds(0.5);
        // The same window holds both pages, and this button leads back from the comparison to the
        // profile.
        Game.Hand.Click(profile.Widget("vs"));
        Assert.True(profile.Widget("RoleInfo").ActiveSelf);
    }

    [Fact]
    public void Stars_are_thanked_for_and_good_ones_lead_to_the_store()
    {
        playing = new PlayingGame(server, change: static settings => settings.StoreUrl = "https://store.example/kestrav");
        var visited = new List<string>();
        GameEngine.Current.OpenLink = visited.Add;
        var window = Open<AppGradeView>();
        // Without a star chosen, the button gives a tip and sends nothing.
        Game.Hand.Click(window.Widget("markBtn"));
        Game.WaitForTip("InviteView_Tips_2");
        Game.Hand.Click(window.Widget("4"));
        Game.Hand.Click(window.Widget("3"));
        // Stars count from 0 and the last click wins: after 4 and then 3, the stars 0 to 3 are lit
        // and the fifth goes dark again.
        Assert.Equal([true, true, true, true, false], Enumerable.Range(0, 5).Select(star => window.Widget($"{star}").Widget("star").ActiveSelf));
        Game.Hand.Click(window.Widget("markBtn"));
        playing.CloseReward();
        Assert.Null(Game.FindView("AppGradeView"));
        Assert.Equal(["https://store.example/kestrav"], visited);
        Assert.Equal(2, playing.Player.commentAward);

        // A gift that waits holds the window, but not when it is refused.
        playing.Player.commentAward = 1;
        // Only the client believes that a gift waits. The server has paid it above, so it will
        // refuse the second request with MRC_REWARD_GETED.
        window = Open<AppGradeView>();
        Game.Hand.Seconds(4);
        // Escape must not close the window as long as the gift is open.
        Game.Hand.PressKey(EditKey.Escape);
        Assert.NotNull(Game.FindView("AppGradeView"));
        Game.Hand.Click(window.Widget("getBtn"));
        Game.WaitForTip($"Msg_RecCode_{(int)MessageRetCode.MRC_REWARD_GETED}");
        Game.WaitUntil(() => window.Widget("plate").ActiveSelf, "the window lets go");
        Game.Hand.Click(window.Widget("plate"));
        Assert.Null(Game.FindView("AppGradeView"));
    }

    [Fact]
    public void Who_was_thanked_while_the_line_broke_is_not_asked_again()
    {
        ulong id = server.Prepare(static _ => { });
        playing = new PlayingGame(server);
        Open<AppGradeView>();
        // The flag is set before the server starts again, so the state the client meets after the
        // break already says that the role was thanked.
        server.Change(id, static role => role.Get<Comment>().IsThanked = true);
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitUntil(() => Game.FindView("AppGradeView") is null, "the window is closed");
    }

    [Fact]
    public void After_a_letter_the_postman_is_out_for_half_an_hour()
    {
        playing = new PlayingGame(server);
        var page = OpenLetters();
        Game.Fill(page.Widget("InputField"), "More socks!");
        // Shifting the port by one makes the letter miss the server. It has to be set back below
        // before the second try.
        Web.httpPort++;
        Game.Hand.Click(page.Widget("sendBtn"));
        Game.WaitForTip("FollowView_Lost");
        // A lost letter must leave no entry in the settings, or it would pass for one that was
        // sent.
        Assert.False(Settings.Has(GlobalVariable.roleId + "FeedbackDesc"));
        Web.httpPort--;
        Game.Hand.Seconds(3);

        Game.Hand.Click(page.Widget("sendBtn"));
        Game.WaitUntil(() => page.Widget("sendBtnDim").ActiveSelf, "it is on its way");
        HotFixMode.UI.RemoveUI<FollowView>(isDestroy: true);
        // The time is set back while the window is closed, so the new window has to work out the
        // rest from the settings: 30 minutes less 20 leaves 10.
        SendAt(minutesAgo: 20);
        page = OpenLetters();
        Assert.Equal("Write again in 10 min", page.Widget("sendCd").ReadText());
        // This time the window stays open and has to notice by itself that the half hour is over.
        SendAt(minutesAgo: 30);
        Game.WaitUntil(() => page.Widget("sendBtn").ActiveSelf, "he is back");
        Game.Fill(page.Widget("InputField"), "More socks!");
        Game.Hand.Click(page.Widget("sendBtn"));
        Game.WaitForTip("FollowView_Text_2");

        // Writes the moment of sending in seconds of the server's time, under a key that starts
        // with the role's number. 20 minutes ago is the present less 1200. The invariant form
        // keeps the text free of the machine's culture.
        void SendAt(int minutesAgo) =>
            Settings.SetString(GlobalVariable.roleId + "FeedbackCD", FormattableString.Invariant($"{playing.Player.ServerNowTime - (minutesAgo * 60)}"));
    }

    [Fact]
    public void A_letter_that_arrives_after_its_window_was_closed_is_no_draft()
    {
        playing = new PlayingGame(server);
        var page = OpenLetters();
        Game.Fill(page.Widget("InputField"), "More socks!");
        Game.Hand.Click(page.Widget("sendBtn"));
        HotFixMode.UI.RemoveUI<FollowView>(isDestroy: true);
        // Read right after the window is gone and before the game runs on, while the answer is
        // still out: until then the words are kept as a draft.
        Assert.Equal("More socks!", playing.Player.letterDraft);
        Game.WaitUntil(() => playing.Player.letterDraft.Length == 0, "it has arrived");
        // The new window must know that a letter was sent, though the old one never saw the
        // answer.
        Assert.True(OpenLetters().Widget("sendBtnDim").ActiveSelf);
    }

    [Fact]
    public void Only_the_offered_doors_are_there()
    {
        playing = new PlayingGame(server, change: static settings => settings.GroupChatUrl = "https://chat.example");
        var visited = new List<string>();
        GameEngine.Current.OpenLink = visited.Add;
        // The offer counts doors from 1 while the widgets are named from 0, so 1 and 5 switch on
        // "0" and "4".
        playing.Player.followViewJumpBtns = [1, 5];
        var doors = Open<FollowView>().Widget("Center").Widget("0");
        Assert.Equal(["0", "4"], doors.Children.Where(static door => door.ActiveSelf).Select(static door => door.Name));
        Game.Hand.Click(doors.Widget("4"));
        Game.Hand.Click(doors.Widget("0"));
        // Door "0" has no link to open and answers with a tip, so the list of visited links holds
        // the group chat alone.
        Game.WaitForTip("FollowView_Tips_1");
        Assert.Equal(["https://chat.example"], visited);
    }

    [Fact]
    public void The_test_panel_sends_ready_commands_and_written_ones()
    {
        playing = new PlayingGame(server, change: static settings => settings.UseGM = true);
        JumpFunction.ToTarget(JumpFunction.JumpTarget.GMView, 0).Forget();
        var panel = Game.WaitForView("GMCommandView");
        Game.Hand.Seconds(0.5);
        double diamonds = playing.Player.diamond;
        Game.Fill(panel.Widget("InputField"), "@@additem 4 7");
        Game.Hand.Engine.TextInput.Press(EditKey.Enter);
        Game.WaitUntil(() => playing.Player.diamond == diamonds + 7, "the written one is obeyed");
        // The command's word and the space after it stay in the field, ready for other numbers.
        Assert.Equal("@@additem ", panel.Widget("InputField").GetComponent<InputField>()!.Value);
        Game.Hand.Click(panel.GetComponentsInChildren<Text>().First(static text => text.Value == "Diamonds x 10k").Owner.Parent!);
        // 7 from the written command and 10,000 from the button.
        Game.WaitUntil(() => playing.Player.diamond == diamonds + 10_007, "the ready one, too");
        // Commands must not turn up as lines in the chat.
        Assert.Empty(HotFixMode.GameModel.GetModel<ChatModel>().GetChannel(1)!.Lines);
    }

    /// <summary>
    /// Waits for a view under the name of its class, so this works only for views where the two
    /// agree. The half second lets the window settle before a test clicks in it.
    /// </summary>
    private SceneObject Open<T>() where T : UIView
    {
        HotFixMode.UI.Open<T>();
        var window = Game.WaitForView(typeof(T).Name);
        Game.Hand.Seconds(0.5);
        return window;
    }

    private SceneObject OpenLetters() => Open<FollowView>().Widget("Center").Widget("1");
}
