/*
 * Plays through the profile screen, from clicks in the views to the server's answers and back to
 * the widgets and models. Where a test needs a role that has come further, it creates Nan with
 * server.Play and alters the role with server.Change before PlayingGame is built, so that the
 * login already brings the new numbers. Answers arrive some frames after a click, so the tests
 * wait for a visible sign of them before they compare.
 */
using LocalServer.Player;

namespace GameTests.Player;

/// <summary>A player looks at the profile, takes a gift and finds a new name.</summary>
public sealed class ProfileTests : PlayedTest
{
    [Fact]
    public void The_gift_of_a_level_is_paid_once_and_the_next_one_waits_for_the_level()
    {
        playing = new PlayingGame(server);
        double before = playing.Player.GetCoinNumber(CoinEnum.Diamond);
        var profile = playing.Open(playing.Game.FindView("MainView")!, "information", "PersonalInformationView");
        playing.Game.WaitUntil(() => playing.Player.stageRankAck?.lists.Count > 0, "the ranking is told");
        Assert.Equal("Level 1 gift", profile.Widget("grade").ReadText());

        playing.Game.Hand.Click(profile.Widget("getBtn"));
        // The other button shows that the answer has come and that level 1 is too low for the next
        // gift. Reading the title or the diamonds earlier could still meet the old values.
        playing.Game.WaitUntil(() => profile.Widget("unGetBtn").ActiveInHierarchy, "the gift is taken");
        Assert.Equal("Level 2 gift", profile.Widget("grade").ReadText());
        Assert.Equal(before + 10, playing.Player.GetCoinNumber(CoinEnum.Diamond));
        Assert.False(playing.Game.FindView("MainView")!.Widget("redInformation").ActiveSelf);
    }

    [Fact]
    public void A_devil_that_a_level_brings_is_there_at_once_and_the_own_place_stands_in_the_ranking()
    {
        ulong id = server.Play("Nan").Role.RoleID;
        // Level 3 with level 2 already rewarded leaves exactly one gift open, the one that brings
        // the devil.
        server.Change(id, static role => (role.Get<Profile>().Level, role.Get<Profile>().RewardedLevel) = (3, 2));
        playing = new PlayingGame(server);
        var profile = playing.Open(playing.Game.FindView("MainView")!, "information", "PersonalInformationView");
        playing.Game.WaitUntil(() => playing.Player.stageRankAck?.lists.Count > 0, "the ranking is told");
        Assert.False(profile.Widget("num").ActiveSelf, "no number over a single devil's face");
        // The player's own row stands at the end of the list, and its rank must match myrank.
        var last = playing.Player.stageRankAck!.lists[^1];
        Assert.Equal((playing.Player.stageRankAck.myrank, "Nan"), (last.rank, last.name));

        playing.Game.Hand.Click(profile.Widget("getBtn"));
        // There is no new login in between, so taking the gift has to put the devil into the
        // client's list by itself.
        playing.Game.WaitUntil(static () => HotFixMode.GameModel.GetModel<DevilModel>().devilList.Count == 1, "the devil has come");
    }

    [Fact]
    public void Who_has_outgrown_all_tables_keeps_every_coin_and_waits_for_no_gift()
    {
        ulong id = server.Play("Nan").Role.RoleID;
        server.Change(id, static role =>
        {
            (role.Get<Profile>().Level, role.Get<Profile>().RewardedLevel) = (250, 200);
            role.Get<Wallet>().Amounts[(int)EItemType.EIT_MONEY_GOLD] = 4.5e30;
            // 9.3e18 is just above the largest signed 64-bit number, about 9.22e18, and the gold
            // is far above it. The exact comparison below holds only if both amounts stay doubles
            // all the way to the client.
            role.Get<Wallet>().Amounts[(int)EItemType.EIT_MONEY_SOUL] = 9.3e18;
        });
        playing = new PlayingGame(server);
        Assert.Equal((4.5e30, 9.3e18), (playing.Player.GetCoinNumber(CoinEnum.Gold), playing.Player.GetCoinNumber(CoinEnum.Soul)));
        playing.Game.WaitUntil(() => playing.Player.stageRankAck is not null, "the ranking is told");
        // The level is 50 above the last rewarded one, yet no red mark may show, as the tables
        // have no further gift.
        Assert.False(playing.Game.FindView("MainView")!.Widget("redInformation").ActiveSelf);
    }

    [Fact]
    public void The_strength_in_front_counts_every_devil_that_the_roster_knows()
    {
        playing = new PlayingGame(server);
        // Nobody fights who isn't in the roster.
        HotFixMode.Battle.DestroyCurrentBattle();
        HeroItem[] placed = [new() { guid = 1, heroid = 102002, soullv = 9 }, new() { guid = 2, heroid = 101001 }, new() { guid = 3, heroid = 103005 }];
        HotFixMode.GameModel.GetModel<CompoundModel>().battleHero = placed.ToDictionary(static hero => hero.guid);
        var devils = HotFixMode.GameModel.GetModel<DevilModel>();
        devils.devilList.Clear();
        devils.AddDevil(placed[0]);
        // The devil with guid 2 is placed for battle but left out of the roster, so the profile
        // must add up two devils and pass over the third without failing.
        devils.AddDevil(placed[2]);
        var profile = playing.Open(playing.Game.FindView("MainView")!, "information", "PersonalInformationView");
        Assert.Equal(EXTool.GetBigLongNumber(devils.devilList.Sum(static devil => devil.GetPower(isServer: false))), profile.Widget("fightValueText").ReadText());
    }

    [Fact]
    public void A_new_name_shows_everywhere_and_the_next_one_has_its_price()
    {
        playing = new PlayingGame(server);
        var main = playing.Game.FindView("MainView")!;
        var profile = playing.Open(main, "information", "PersonalInformationView");
        var rename = playing.Open(profile, "changeBtn", "ChangeNameView");
        Assert.False(rename.Widget("changeBtn", "cost").ActiveSelf);
        // The field still holds the old name, so this click must change nothing and leave the view
        // open.
        playing.Game.Hand.Click(rename.Widget("changeBtn"));
        playing.Game.Hand.Seconds(0.3);
        Assert.NotNull(playing.Game.FindView("ChangeNameView"));

        playing.Game.Hand.Click(rename.Widget("InputField"));
        playing.Game.Hand.PressKey(EditKey.End);
        // The whole text would be "Nan the Unwashed One" with 20 letters. Typing stops counting at
        // 14, which leaves "Nan the Unwash".
        playing.Game.Hand.Type(" the Unwashed One");
        // While the server is silent the request stays unanswered, so the state between click and
        // answer can be looked at. The name can change only after the block has ended.
        using (server.FallSilent())
        {
            playing.Game.Hand.Click(rename.Widget("changeBtn"));
            Assert.True(EXTool.IsMasked, "another click would pay for another name");
        }
        playing.Game.WaitUntil(() => playing.Game.FindView("ChangeNameView") is null, "the name is changed");
        Assert.Equal("Nan the Unwash", profile.Widget("nameText").ReadText());
        Assert.Equal("Nan the Unwash", main.Widget("information", "nameText").ReadText());

        // The first change was free and is now used up, so the view opened anew must show a price.
        rename = playing.Open(profile, "changeBtn", "ChangeNameView");
        Assert.Equal("300", rename.Widget("changeBtn", "costNum").ReadText());
    }
}
