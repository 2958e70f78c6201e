/*
 * Plays the activities window and the invite window the way a player would, against the local
 * server. A role at stage 90 is prepared before the game starts. Open, or the invite theory
 * itself, then puts the running game into the inherited field playing, and clicks and waits
 * follow. The helpers below find pages, rows and badges anew by widget name at each call, so they
 * show the present state and not that of an earlier look. The invite theory also swaps the static
 * platform factory, which has to be put back afterwards.
 */
using GameFramework.Kestrav;
using LocalServer;
using LocalServer.Player;

namespace GameTests.Progress;

/// <summary>The window of events, played on a Wednesday with a new role that got far.</summary>
public sealed class ActivityWindowTests : PlayedTest
{
    /// <summary>
    /// Each value is the name of a child of "tabs"; with "red" appended it is also the name of that
    /// tab's badge widget, so ClickTab and Badge share them.
    /// </summary>
    private const string RollCall = "0", Mischief = "1", Pockets = "3", Fund = "4";

    private static ActivitiesModel Model => HotFixMode.GameModel.GetModel<ActivitiesModel>();

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        // Stage 90 lies between the goals used below: 50 and 80 are reached, 120 is not.
        server.Prepare(static role => (role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (90, 90));
    }

    public override async Task DisposeAsync()
    {
        await base.DisposeAsync();
        // The factory is static and outlives the test, so a counting platform left here would
        // reach whatever test runs next.
        Platform.CreateSdk = static () => new NoPlatformSdk();
    }

    [Fact]
    public void Claimed_rewards_go_to_the_end_and_the_last_one_takes_the_badge_along()
    {
        var window = Open();
        Assert.True(Badge(window, Mischief));
        ClickTab(window, Mischief);
        // Two rewards can be claimed, those for 50 and 80, and the third row is still out of
        // reach.
        Assert.Equal(["Reach stage 50", "Reach stage 80", "Reach stage 120"], Titles(window).Take(3));

        // The answer finds its row although the list is sorted anew.
        var first = Row(window, 0).Widget("get");
        Game.Hand.Click(first.GetChild(1));
        // This request follows the click at once, before the reward window is closed, so the list
        // may be rebuilt while an answer is being handled.
        Model.SendActData((uint)EActinvtyID.EAI_SPRINT_STAGE, 106);
        playing.CloseReward();
        Assert.Equal(["Reach stage 80", "Reach stage 120"], Titles(window).Take(2));
        // The reward for 80 is still waiting, so one claim must not put the badge out.
        Assert.True(Badge(window, Mischief));
        Game.Hand.Click(Row(window, 0).Widget("get").GetChild(1));
        playing.CloseReward();
        // Both claimed rows have sunk below 120, which now leads although it cannot be claimed.
        Assert.Equal("Reach stage 120", Titles(window)[0]);
        Assert.False(Badge(window, Mischief));
        // The other tab keeps its badge, which shows that badges go out one by one.
        Assert.True(Badge(window, RollCall));
    }

    [Fact]
    public void Badges_and_pages_follow_what_the_player_does()
    {
        var window = Open();
        ClickTab(window, Pockets);
        Assert.Equal("Spent so far: 0", Page(window).Widget("progressText").ReadText());
        int price = server.Tables.Find<MallGoods>(101)!.price;
        // Buys until at least 50 are spent. The text awaited below names exactly 50, so the price
        // has to divide 50: at a price of 10 this makes five purchases.
        for (int spent = 0; spent < 50; spent += price)
        {
            HotFixMode.GameModel.GetModel<MallModel>().SendMallItemBuy(new Msg_ShopBuyReq { store_id = 1, id = 101, num = 1 }, false);
            playing.CloseReward();
        }
        // The total comes back from the server, hence a wait and not a plain assertion.
        Game.WaitUntil(() => Page(window).Widget("progressText").ReadText() == "Spent so far: 50", "the diamonds are counted");
        Assert.True(Badge(window, Pockets));
        Assert.True(Row(window, 0).Widget("get").ActiveSelf);
    }

    [Fact]
    public void The_way_to_a_sign_in_that_is_done_is_grey()
    {
        var window = Open();
        Assert.Equal("btn_blue", Face());
        HotFixMode.GameModel.GetModel<SigninModel>().SendSigninReward(SigninModel.Today, 1);
        Game.HearServer();
        Model.SendActData((uint)EActinvtyID.EAI_LOGIN_SUM, 101);
        Game.HearServer();
        Assert.Equal("btn_grey", Face());

        // The row is looked up at each call, so after the claim this reads whichever cell stands
        // at index 1 by then.
        string Face() => Row(window, 1).Widget("go").GetComponent<Image>()!.Sprite!.Name;
    }

    [Fact]
    public void A_fund_that_nobody_can_buy_says_so()
    {
        var window = Open();
        ClickTab(window, Fund);
        var offer = Page(window).Widget("activate");
        Assert.Equal("¥30", offer.Widget("btn").ReadText());
        Game.Hand.Click(offer.Widget("btn"));
        Assert.StartsWith("Nobody takes money here.", Game.WaitForView("SpecialTipView").Widget("Till", "TipText").ReadText(), StringComparison.Ordinal);
        // The refused purchase must not leave anything to claim behind.
        Assert.False(Badge(window, Fund));
    }

    [Fact]
    public void The_open_window_counts_the_hours_that_are_left()
    {
        // The fifth midnight ends the week. With 9.5 hours left the text says 9 h, and three hours
        // later, with 6.5 left, 6 h; the spare half hour keeps the minute played below from
        // tipping the number.
        server.Clock.Now = Midnight(days: 5).AddHours(-9.5);
        var window = Open();
        var time = window.Widget("tabs").Children.First(static tab => tab.ActiveSelf).Widget("time");
        Assert.StartsWith("9 h", time.ReadText(), StringComparison.Ordinal);
        server.Clock.Now += TimeSpan.FromHours(3);
        Game.Hand.Seconds(61);
        Assert.StartsWith("6 h", time.ReadText(), StringComparison.Ordinal);
    }

    [Fact]
    public void Midnight_at_the_end_of_the_week_finds_the_open_window()
    {
        server.Clock.Now = Midnight(days: 5).AddSeconds(-60);
        var window = Open();
        Assert.Contains("Mojo Spree", TabNames(window));
        // The reward is claimed in the old week, so that an active button on the same row later
        // proves that the new week starts afresh.
        Game.Hand.Click(Row(window, 0).Widget("get").GetChild(1));
        playing.CloseReward();

        server.Clock.Now = Midnight(days: 5).AddSeconds(5);
        // The window is replaced and not refilled, so from here on the new object must be used.
        var monday = WaitForOther(window, "2030/5/6 0:00 to 2030/5/13 0:00");
        Assert.Contains("Diamond Spree", TabNames(monday));
        Game.WaitUntil(static () => Model.FindRecord(EActinvtyID.EAI_EXPEND_SUM, 104) is not null, "badges know of the new week, too");
        Game.WaitUntil(() => Row(monday, 0).Widget("get").ActiveSelf, "the new week pays anew");

        // Somebody corrects the machine's clock.
        server.Clock.Now = Midnight(days: 2).AddHours(-3);
        // The clock now stands on Thursday at 21:00, in the first week again, and a step backwards
        // has to reopen the window just as midnight did.
        WaitForOther(monday, "2030/4/29 0:00 to 2030/5/6 0:00");
    }

    /// <summary>
    /// A missing or unreadable count is taken as 0. With 4 friends the goals 1 and 3 are met, which
    /// makes two rows ready, and the shown count stops at the goal: 3/3, but 4/5.
    /// </summary>
    [Theory]
    [InlineData(null, "0 friends invited", "0/1,0/3,0/5,0/10", 0)]
    [InlineData("nobody knows", "0 friends invited", "0/1,0/3,0/5,0/10", 0)]
    [InlineData("4", "4 friends invited", "1/1,3/3,4/5,4/10", 2)]
    public void The_platform_counts_friends_and_the_server_believes_nobody(string? count, string invited, string counts, int ready)
    {
        playing = new PlayingGame(server);
        Platform.CreateSdk = () => new CountingPlatform(count);
        // Comes after the assignment, so that the new factory is in place when the platform is set
        // up.
        Platform.Init();
        var main = Game.WaitForView("MainView");
        Game.Hand.Click(main.Widget("skrinkClick"));
        Game.Hand.Seconds(0.5);
        var window = playing.Open(main, "InviteBtn", "InviteView");
        Assert.Equal(invited, window.Widget("inviteNum").ReadText());
        var list = window.Widget("CommonActivities").Widget("Scroll View").GetComponent<UICircularScrollView>()!;
        // The cells appear with a delay, and GetCell gives null until then; index 3 is the last of
        // the four rows.
        Game.WaitUntil(() => list.GetCell(3) is not null, "the rewards are listed");
        SceneObject[] rows = [.. Enumerable.Range(0, 4).Select(index => list.GetCell(index)!)];
        Assert.Equal(counts, string.Join(',', rows.Select(static row => row.Widget("count").ReadText())));
        Assert.Equal(ready, rows.Count(static row => row.Widget("get").ActiveSelf));
        // With a ready row its claim is tried, otherwise the invite button; both must end in the
        // same tip.
        Game.Hand.Click(ready > 0 ? rows[0].Widget("get").GetChild(1) : window.Widget("invitebtn"));
        Game.WaitUntil(() => Game.FindView("AutoTipView") is not null, "the player is told that it can't be done here");
        // A refused claim leaves its row claimable, so the number stays as it was.
        Assert.Equal(ready, rows.Count(static row => row.Widget("get").ActiveSelf));
    }

    private static bool Badge(SceneObject window, string tab) => window.Widget(tab + "red").ActiveSelf;

    /// <summary>
    /// Single also checks that exactly one page is shown; a second active page makes the test fail
    /// here.
    /// </summary>
    private static SceneObject Page(SceneObject window) => window.Widget("activitiesMain").Children.Single(static page => page.ActiveSelf);

    private static SceneObject Row(SceneObject window, int index) => Page(window).Widget("Scroll View").GetComponent<UICircularScrollView>()!.GetCell(index)!;

    private static string[] Titles(SceneObject window) => [.. Enumerable.Range(0, 5).Select(index => Row(window, index).Widget("title").ReadText())];

    private static string[] TabNames(SceneObject window) => [.. window.Widget("tabs").Children.Where(static tab => tab.ActiveSelf).Select(static tab => tab.Widget("name").ReadText())];

    /// <summary>The midnight with which so many days end, the first day of the test among them.</summary>
    private static DateTimeOffset Midnight(int days) => DateTimeOffset.FromUnixTimeSeconds(HotFix.Kestrav.EXTool.GetTimeStamp(new DateTime(2030, 5, 1).AddDays(days)));

    private SceneObject Open()
    {
        playing = new PlayingGame(server);
        var window = playing.Open(Game.WaitForView("MainView"), "activities", "ActivitiesView");
        // The main view is there before the server's records are, and badges and rows depend on
        // those.
        Game.WaitUntil(() => Model.FindRecord(EActinvtyID.EAI_LOGIN_SUM, 101) is not null, "the server has told all");
        return window;
    }

    private void ClickTab(SceneObject window, string tab)
    {
        Game.Hand.Click(window.Widget("tabs").Find(tab)!);
        Game.Hand.Seconds(0.6);
    }

    /// <summary>Waits until the window has opened anew and names these days.</summary>
    private SceneObject WaitForOther(SceneObject before, string days)
    {
        // The title alone would not do, nor would a new object that still names the old days: the
        // view must exist, differ from the one before and show the expected span.
        Game.WaitUntil(() => Game.FindView("ActivitiesView") is { } next && next != before && next.Widget("timedesc").ReadText() == days, $"the window shows {days}");
        return Game.FindView("ActivitiesView")!;
    }

    private sealed class CountingPlatform(string? count) : IPlatformSdk
    {
        /// <summary>
        /// Answers the one question about invited friends and gives null to anything else.
        /// </summary>
        public string? Dispatch(string function, string[] arguments) => function == "GetInvitedCount" ? count : null;
    }
}
