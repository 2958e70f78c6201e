/*
 * Plays the exchange windows from end to end: each test changes the role on the server, starts a
 * game, clicks through a window and compares what it promised with what the devils are afterwards.
 * InitializeAsync prepares the roster, Give and server.Change adapt it, Play starts the client,
 * and Open, Choose and Confirm work the window. Changes before Play are there from the start.
 * Changes after it stand for answers that the client never got, and it learns of them when the
 * server starts again.
 */
using GameFramework.Kestrav;
using LocalServer.Devils;
using LocalServer.Player;
using EXTool = HotFix.Kestrav.EXTool;

namespace GameTests.Devils;

/// <summary>The windows in which devils are used up, or hand something over, for the good of another.</summary>
public sealed class ExchangeTests : PlayedTest
{
    private const int Guardian = 101001;
    private const int Fighter = 102001;

    /// <summary>
    /// Set anew for each test; later changes on the server find the role by it.
    /// </summary>
    private ulong roleId;

    private static DevilModel Devils => HotFixMode.GameModel.GetModel<DevilModel>();

    /// <summary>Eight devils of one kind and one of another. The first two fight, the eighth is locked.</summary>
    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        roleId = server.Prepare(static role =>
        {
            var roster = role.Get<Roster>();
            // A second place is opened, so that the second devil can fight there.
            roster.Positions.Add(2);
            // The guids run from 1 in the order of adding: Units[0] is devil 1 on the client, and
            // the only Fighter is devil 2.
            for (int i = 0; i < 8; i++)
                roster.Add(i == 1 ? Fighter : Guardian).goldlv = i;
            (roster.Units[0].pos, roster.Units[1].pos, roster.Units[7].islock) = (1, 2, 1);
            role.Get<Profile>().BestStage = 64;
        });
    }

    [Fact]
    public void A_devil_wakes_up_by_a_bath_of_others()
    {
        Give(350, CoinEnum.Magina, CoinEnum.AwakeningStone);
        Play();
        var (window, cells) = Open<DevilAwakeView>(playing, "awakebottom");
        var right = window.Widget("awakeright");
        Assert.False(window.Widget("inheritbtn").ActiveSelf);
        // With nobody chosen there is nothing to promise. A price shows what is needed first and
        // what is owned second.
        Assert.Equal((false, true, "0/350"), (right.Widget("shown").ActiveSelf, right.Widget("notips").ActiveSelf, Price(window, "awakebottom", 1)));
        playing.Game.Hand.Click(window.Widget("btn"));
        playing.Game.WaitForTip("Devil_Skill_Select_material_devil");

        // Those who fight or are locked stand last, and stay.
        int count = Enumerable.Range(0, 9).Count(i => cells.GetCell(i) is not null);
        // Both refuse the click, each with its own tip, and the choice stays empty.
        foreach (var (index, tip) in new[] { (count - 2, "Devil_Tips_1"), (count - 1, "Devil_Tips_2") })
        {
            playing.Game.Hand.Click(cells.GetCell(index)!);
            playing.Game.WaitForTip(tip);
        }

        // One level for each devil, so three promise +3. Their price is above the 350 that were
        // given and turns red.
        Choose(playing, cells, 0, 1, 2);
        Assert.Equal("Stovebelly+3", right.Widget("name").ReadText());
        Assert.StartsWith("<color=#DE2C2C>", Price(window, "awakebottom", 1));
        // A second click on the same cell takes the devil out again, which brings the price to
        // exactly 350. Having just enough is enough.
        Choose(playing, cells, 2);
        Assert.Equal("<color=#52D470>350</color>/350", Price(window, "awakebottom", 1));
        // Kept to compare with the power that the closing show names.
        string promised = right.Widget("fight").Widget("value").ReadText();

        Confirm(playing, window);
        var show = playing.Game.WaitForView("DevilAwakeSuccessView");
        Assert.Null(playing.Game.FindView("DevilAwakeView"));
        // Two were used up, so eight devils become six.
        Assert.Equal((2, 6), (Devils.GetDevil(1)!.awakeLv, Devils.devilList.Count));
        // The result stays hidden while the show plays, and can be read only after some three
        // seconds.
        Assert.False(show.Widget("successroot").ActiveSelf);
        playing.Game.Hand.Seconds(3.2);
        string power = show.Widget("attr").Widget("fight").Widget("value").ReadText();
        Assert.StartsWith(promised + " (+", power);
        playing.Game.Hand.Click(show.Widget("confrimbtn"));
        playing.Game.WaitUntil(() => playing.Game.FindView("DevilAwakeSuccessView") is null, "the show is over");
    }

    [Fact]
    public void A_skill_rises_and_tells_before_what_it_will_do()
    {
        Give(1000, CoinEnum.Magina);
        server.Change(roleId, static role => role.Get<Roster>().Units[0].awakelv = 4);
        Play();
        var (window, cells) = Open<DevilSkillUpgradView>(playing, "skillbottom");
        var right = window.Widget("skillright");
        // The right side names the level to come, so it already says Lv.1 with nobody chosen.
        Assert.Equal(("A Warm Welcome Lv.1", "0/1000"), (right.Widget("skillname").ReadText(), Price(window, "skillbottom", 1)));
        Choose(playing, cells, 0, 1);
        Assert.Equal("A Warm Welcome Lv.2", right.Widget("skillname").ReadText());

        Confirm(playing, window);
        var show = playing.Game.WaitForView("DevilSkillUpgradSuccessView");
        Assert.Equal(2, Devils.GetDevil(1)!.skillLevel);
        playing.Game.Hand.Seconds(3.2);
        // The skill has gone from 0 to 2, one level for each of the two devils.
        Assert.EndsWith("(+2)", show.Widget("levelval").ReadText());
    }

    /// <summary>From level 5 on a skill asks for other devils, so at level 4 one is all that it takes, whatever the awakening allows.</summary>
    [Theory]
    [InlineData(6, "Devil_Skill_Select_material_full_tips")]
    [InlineData(10, "Devil_Heti_title8")]
    public void Only_the_last_level_of_a_skill_is_called_the_highest(int awakening, string tip)
    {
        server.Change(roleId, role => (role.Get<Roster>().Units[0].awakelv, role.Get<Roster>().Units[0].skilllv) = (awakening, 4));
        Play();
        var (_, cells) = Open<DevilSkillUpgradView>(playing, "skillbottom");
        // The first choice is all that can be used; the second click brings the tip.
        Choose(playing, cells, 0, 1);
        playing.Game.WaitForTip(tip);
    }

    [Fact]
    public void What_a_skill_has_gained_stands_behind_its_numbers()
    {
        Play();
        // The two rows are made by hand, so the texts do not depend on the tables. The window is
        // opened directly, without an exchange.
        var before = new SkillGrowAttributeConfig { mpCost = 100, cdTime = 900, coefficient = 20000, buffCoefficient = [-2400, 500] };
        var now = new SkillGrowAttributeConfig { mpCost = 100, cdTime = 850, coefficient = 21000, buffCoefficient = [-2400, 650] };
        HotFixMode.UI.Open<DevilSkillUpgradSuccessView>(Devils.GetDevil(1), before, now);
        var show = playing.Game.WaitForView("DevilSkillUpgradSuccessView");
        playing.Game.Hand.Seconds(3.2);
        // Only changes are put in brackets for magic and cooldown, but shares show theirs even at
        // zero. Cooldowns are in hundredths of a second: 850 is 8.5 s, 50 less than before. Shares
        // are in ten-thousandths: 650 is 6.5%, 150 more. The minus of -2400 is dropped.
        Assert.Equal(
            ["Magic cost 100", "Cooldown 8.5 s (-0.5 s)", "Strength 210.0% (+10.0%)", "Effect 24.0% (+0.0%)", "2nd effect 6.5% (+1.5%)"],
            Enumerable.Range(0, 5).Select(i => show.Widget("attr").GetChild(i).Widget("value").ReadText()));
    }

    [Theory]
    [InlineData(0, "Stovebelly", "zoarium1")]
    [InlineData(1, "Blast-Furnace Belly", "devilskill")]
    [InlineData(2, "Blast-Furnace Belly", "zoarium3")]
    public void Devils_become_one(int evolution, string becomes, string gain)
    {
        // More than enough of each coin, so that no price stands in the way at any evolution.
        Give(1e5, CoinEnum.Magina, CoinEnum.AwakeningStone, CoinEnum.HighLevelAwakeningStone, CoinEnum.EnergyStone);
        server.Change(roleId, role => (role.Get<Roster>().Units[0].awakelv, role.Get<Roster>().Units[0].evolv) = (10, evolution));
        Play();
        var (window, cells) = Open<DevilHetiView>(playing, "hetibottom");
        // How many devils each evolution uses up, from 0 to 2. Choosing just as many makes the
        // button work.
        int needed = new[] { 2, 3, 1 }[evolution];
        Choose(playing, cells, [.. Enumerable.Range(0, needed)]);
        Assert.Equal(becomes, window.Widget("hetiright").Widget("name").ReadText());

        // Another devil's new form is no success of this one.
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = UINotifyEventArg.UINotifyEvent.DevilItemUpdate });
        Confirm(playing, window);
        var show = playing.Game.WaitForView("DevilHetiSuccessView");
        // The devil is one evolution further, and those who were chosen are gone from the roster.
        Assert.Equal((evolution + 1, 8 - needed), (Devils.GetDevil(1)!.item.evolv, Devils.devilList.Count));
        Assert.False(show.Widget("outcome").ActiveSelf);
        playing.Game.Hand.Seconds(6);
        var win = show.Widget("Win");
        // Of the three parts just one may show, the one that belongs to this evolution.
        Assert.Equal([gain], new[] { "zoarium1", "devilskill", "zoarium3" }.Where(key => win.Widget(key).ActiveSelf));
        // The middle evolution brings a skill and has no highest level to show; the others raise
        // it to 7 and 17.
        if (gain != "devilskill")
            Assert.Equal(evolution == 0 ? "Skill up to 7" : "Skill up to 17", win.Widget(gain).Widget("attr").Widget("skillmax").Widget("value").ReadText());
        playing.Game.Hand.Click(show.Widget("tips"));
        playing.Game.WaitUntil(() => playing.Game.FindView("DevilHetiSuccessView") is null, "the show is over");
    }

    [Theory]
    [InlineData(0, "Warriors wanted. Merge a few first")]
    [InlineData(1, "N devils wanted. Merge a few first")]
    [InlineData(2, "Toastling wanted, and none to spare")]
    public void Who_finds_nobody_to_become_one_with_says_whom_he_wants(int evolution, string note)
    {
        // Devil 2 is the only one of his kind, and the rest are neither awake nor evolved, so
        // nobody fits at any evolution.
        server.Change(roleId, role => (role.Get<Roster>().Units[1].awakelv, role.Get<Roster>().Units[1].evolv) = (10, evolution));
        Play();
        // Opened by hand, because Open takes the first devil.
        HotFixMode.UI.Open<DevilHetiView>(Devils.GetDevil(2));
        Assert.Equal(note, playing.Game.WaitForView("DevilHetiView").Widget("hetibottom").Widget("tips").Widget("text").ReadText());
    }

    [Fact]
    public void The_tub_shows_who_waits_for_company()
    {
        Play();
        // Changed in the client's own table, so it can only be done once the game runs. From here
        // each awakening takes two devils.
        Devils.cardCostConfigDic[GetRule()].hero_number = 2;
        var (window, cells) = Open<DevilAwakeView>(playing, "awakebottom");
        var tub = window.Widget("awakearrow").GetChild(1);
        // There is one tub for each number of seats, and only the one for two may show.
        Assert.Equal([false, true, false], Enumerable.Range(0, 3).Select(i => window.Widget("awakearrow").GetChild(i).ActiveSelf));
        // The steps build on each other: one of two is in, then both. A third begins the next
        // pair, whose free seat is dimmed. Clicking him again goes back to the full tub.
        foreach (var (clicked, state, seats) in new[]
        {
            (0, "redtips1", "here empty"), (1, "normaltips", "here here"), (2, "redtips1", "here dimmed"), (2, "normaltips", "here here"),
        })
        {
            Choose(playing, cells, clicked);
            Assert.Equal([state], new[] { "redtips", "redtips1", "normaltips" }.Where(key => tub.Widget(key).ActiveSelf));
            Assert.Equal(state == "redtips1" ? "Devils missing: 1" : "Everybody is in", tub.Widget(state).ReadText());
            Assert.Equal(seats, string.Join(' ', Enumerable.Range(0, 2).Select(i => Describe(tub.Widget("items").GetChild(i).Widget("ItemFrameRoot")))));
        }

        // Being switched off goes before the mask: the mask counts only on a seat that shows.
        static string Describe(SceneObject seat) => !seat.ActiveSelf ? "empty" : seat.Widget("mask").ActiveSelf ? "dimmed" : "here";
    }

    [Fact]
    public void When_one_is_enough_the_next_choice_takes_his_place()
    {
        server.Change(roleId, static role => role.Get<Roster>().Units[0].awakelv = 10);
        Play();
        // The rule depends on the devil's evolution and awakening, so it is looked up after both
        // are in place.
        Devils.cardCostConfigDic[GetRule()].hero_number = 1;
        var (_, cells) = Open<DevilHetiView>(playing, "hetibottom");
        // Nothing is refused here: the click on 2 lets go of 0 by itself.
        Choose(playing, cells, 0, 2);
        Assert.Equal([false, false, true], Enumerable.Range(0, 3).Select(i => cells.GetCell(i)!.Widget("select").ActiveSelf));
    }

    [Fact]
    public void An_awakening_is_handed_over_to_somebody_who_fights()
    {
        Give(400, CoinEnum.Diamond, CoinEnum.AwakeningStone);
        server.Change(roleId, static role => role.Get<Roster>().Units[0].awakelv = 4);
        Play();
        var (window, cells) = Open<DevilInheritView>(playing, "inheritbottom");
        // Only one can inherit, so the second click replaces the first and the first cell is the
        // heir.
        Choose(playing, cells, 1, 0);
        Assert.Equal((false, true), (cells.GetCell(1)!.Widget("select").ActiveSelf, cells.GetCell(0)!.Widget("select").ActiveSelf));
        // 400 are needed and 450 owned: the 400 that were given and 50 that the role had before.
        // That is enough, so the price is green.
        Assert.Equal("<color=#52D470>400</color>/450", Price(window, "inheritbottom", 1));
        Confirm(playing, window);
        playing.Game.WaitUntil(() => playing.Game.FindView("DevilInheritView") is null, "it is done");
        // The awakening moves as a whole: the giver falls to 0 and the heir has his 4.
        Assert.Equal((0, 4), (Devils.GetDevil(1)!.awakeLv, Devils.GetDevil(2)!.awakeLv));
        // The heir fights, so the change in fighting power is announced as well.
        playing.Game.WaitForView("FightValChangeView");
    }

    /// <summary>He woke up by one of those who are chosen, and the answer was lost.</summary>
    [Fact]
    public void An_awakening_that_the_broken_line_has_swallowed_is_seen()
    {
        Play();
        // The detail view stays open underneath, to check that it is brought up to date too.
        HotFixMode.UI.Open<DevilDetailBaseView>(Devils.GetDevil(1));
        var detail = playing.Game.WaitForView("DevilDetailBaseView");
        var (window, cells) = Open<DevilAwakeView>(playing, "awakebottom");
        Choose(playing, cells, 0, 1);
        // Done on the server alone: the client still shows no awakening and both chosen devils.
        server.Change(roleId, static role =>
        {
            role.Get<Roster>().Units[0].awakelv = 1;
            role.Get<Roster>().Units.RemoveAt(2);
        });
        playing.Game.Meanwhile(server.StartAgainAsync);
        playing.Game.WaitUntil(() => window.Widget("awakeleft").Widget("name").ReadText() == "Stovebelly+1", "it is shown");
        // One of the two chosen devils is gone, so one remains and promises a single level above
        // the new +1.
        Assert.Equal("Stovebelly+2", window.Widget("awakeright").Widget("name").ReadText());
        Assert.EndsWith($" {Devils.GetDevil(1)!.goldGrowthLevelLimit}", detail.Widget("leveltips").ReadText());
    }

    [Fact]
    public void Who_woke_up_for_the_last_time_while_the_line_broke_is_offered_no_further_awakening()
    {
        // One below the last awakening, so that the window still opens.
        server.Change(roleId, static role => role.Get<Roster>().Units[0].awakelv = HeroAwakeConfig.LastAwakening - 1);
        Play();
        Open<DevilAwakeView>(playing, "awakebottom");
        // The last step happens behind the client's back; once it is connected again, the window
        // must close by itself.
        server.Change(roleId, static role => role.Get<Roster>().Units[0].awakelv++);
        playing.Game.Meanwhile(server.StartAgainAsync);
        playing.Game.WaitUntil(() => playing.Game.FindView("DevilAwakeView") is null, "nothing is left to choose");
    }

    [Fact]
    public void Who_has_handed_his_awakening_over_while_the_line_broke_has_none_left_to_give()
    {
        server.Change(roleId, static role => role.Get<Roster>().Units[0].awakelv = 4);
        Play();
        var (window, _) = Open<DevilInheritView>(playing, "inheritbottom");
        // The server hands over without the client knowing. Its window still offers an awakening
        // of 4 that the giver no longer has.
        server.Change(roleId, static role => role.Get<Roster>().HandOver(role.Get<Roster>().Units[0], role.Get<Roster>().Units[1]));
        playing.Game.Meanwhile(server.StartAgainAsync);
        // The window stays open here, but shows its note instead of somebody to choose.
        playing.Game.WaitUntil(() => window.Widget("inheritbottom").Widget("tips").ActiveSelf, "nobody can take over");
    }

    [Fact]
    public void Devils_are_taken_apart_all_of_a_kind_at_once()
    {
        server.Change(roleId, static role =>
        {
            // Devil 3 is awake and devil 4 has soul levels, so there is something to give back for
            // each. Devil 9 is of the other kind and must survive.
            var roster = role.Get<Roster>();
            (roster.Units[2].awakelv, roster.Units[3].soullv) = (1, 450);
            roster.Add(Fighter);
        });
        Play();
        var hand = playing.Game.Hand;
        var growth = playing.OpenPanel("devil");
        hand.Click(growth.Widget("DevilDecomBtn"));
        var area = growth.Widget("DecomSubUI");
        playing.Game.WaitUntil(() => area.ChildCount > 0, "the choice is open");
        // The choice is placed into the panel while it loads, and its cells need a few frames
        // more.
        hand.Frames(2);
        var panel = area.GetChild(0);
        var cells = panel.Widget("Scroll View").GetComponent<UICircularScrollView>()!;
        // Confirming with nobody chosen only brings a tip.
        hand.Click(panel.Widget("ConfirmBtn"));
        playing.Game.WaitForTip("Devil_Decom_4");

        hand.Click(cells.GetCell(0)!.Widget("ChooseBG"));
        // One click takes in the rest of the same kind. The offer goes away by itself after about
        // three seconds.
        hand.Click(cells.GetCell(0)!.Widget("ChooseSame"));
        hand.Seconds(3.1);
        Assert.False(cells.GetCell(0)!.Widget("ChooseSame").ActiveSelf);
        hand.Click(panel.Widget("ConfirmBtn"));
        var question = playing.Game.WaitForView("DevilDecomOKCancelView");
        hand.Seconds(0.5);
        hand.Click(question.Widget("confrimbtn"));
        var reward = playing.Game.WaitForView("DevilDecomRewardView");
        hand.Seconds(0.5);
        // 1 and 2 fight, 8 is locked and 9 is of the other kind, so just 3 to 7 are taken apart.
        Assert.Equal([1ul, 2, 8, 9], Devils.devilList.Select(static devil => devil.guid));
        Assert.Equal(Fighter, Devils.GetDevil(9)!.id);
        var lines = reward.Widget("Scroll View").GetComponent<UICircularScrollView>()!;
        Assert.Equal(["From taking apart", "From awakening", "From soul levels"], Enumerable.Range(0, 3).Select(i => lines.GetCell(i)!.Widget("ExtraText").ReadText()));
        // All that soul levels 0 to 450 have cost comes back, written as the game writes large
        // amounts.
        Assert.Equal(EXTool.GetBigLongNumber(Devils.GetGrowthCost(0, 450, GrowthFormulas.Soul)), lines.GetCell(2)!.Widget("Number").ReadText());
    }

    [Fact]
    public void Souls_come_back_for_diamonds()
    {
        server.Change(roleId, static role => role.Get<Roster>().Units[0].soullv = 5);
        Play();
        // Read before the popup is used, so that the gain can be compared with the cost of levels
        // 0 to 5.
        double souls = playing.Player.GetCoinNumber((int)CoinEnum.Soul);
        HotFixMode.UI.Open<RecycleSoulPopupView>(Devils.GetDevil(1));
        var popup = playing.Game.WaitForView("RecycleSoulPopupView");
        playing.Game.Hand.Seconds(0.5);
        // The price in diamonds. Nothing is given to the role in this test, so it pays from what
        // it starts with.
        Assert.Equal("50", popup.Widget("currercynum").ReadText());
        playing.Game.Hand.Click(popup.Widget("recyclebtn"));
        playing.Game.WaitUntil(() => playing.Game.FindView("RecycleSoulPopupView") is null, "they are back");
        Assert.Equal((0, souls + Devils.GetGrowthCost(0, 5, GrowthFormulas.Soul)), (Devils.GetDevil(1)!.soulLv, playing.Player.GetCoinNumber((int)CoinEnum.Soul)));
    }

    [Fact]
    public void Souls_whose_return_was_lost_with_the_line_are_not_offered_again()
    {
        server.Change(roleId, static role => role.Get<Roster>().Units[0].soullv = 5);
        Play();
        HotFixMode.UI.Open<RecycleSoulPopupView>(Devils.GetDevil(1));
        playing.Game.WaitForView("RecycleSoulPopupView");
        // The levels are already gone on the server, so the open popup would offer a return that
        // has happened.
        server.Change(roleId, static role => role.Get<Roster>().Units[0].soullv = 0);
        playing.Game.Meanwhile(server.StartAgainAsync);
        playing.Game.WaitUntil(() => playing.Game.FindView("RecycleSoulPopupView") is null, "he has nothing left to forget");
    }

    /// <summary>
    /// Opens an exchange window for devil 1 and finds its list of cells. The name of the class is
    /// also the name of the view. Half a second lets the window come in before anything is clicked.
    /// </summary>
    private static (SceneObject Window, UICircularScrollView Cells) Open<T>(PlayingGame playing, string bottom) where T : ExchangeView
    {
        HotFixMode.UI.Open<T>(Devils.GetDevil(1));
        var window = playing.Game.WaitForView(typeof(T).Name);
        playing.Game.Hand.Seconds(0.5);
        return (window, window.Widget(bottom).Widget("Scroll View").GetComponent<UICircularScrollView>()!);
    }

    /// <summary>
    /// Clicks cells by their place in the list, not by guid. A click on a chosen cell undoes the
    /// choice, so the order and repeats matter.
    /// </summary>
    private static void Choose(PlayingGame playing, UICircularScrollView cells, params int[] indices)
    {
        foreach (int index in indices)
            playing.Game.Hand.Click(cells.GetCell(index)!);
    }

    /// <summary>
    /// The button only asks; the exchange begins with the dialog's own button, once the dialog has
    /// had time to open.
    /// </summary>
    private static void Confirm(PlayingGame playing, SceneObject window)
    {
        playing.Game.Hand.Click(window.Widget("btn"));
        var dialog = playing.Game.WaitForView("DialogOKCancelView");
        playing.Game.Hand.Seconds(0.5);
        playing.Game.Hand.Click(dialog.Widget("confrimbtn"));
    }

    /// <summary>The rule by which the first devil uses up others now.</summary>
    private static int GetRule() =>
        HotFixMode.GameModel.GetModel<CharacterModel>().GetAwakeConfig(Devils.GetDevil(1)!.item.evolv, Devils.GetDevil(1)!.awakeLv)!.card_cost;

    /// <summary>
    /// Takes the raw text of the label, so the colour tags are part of what is compared and show
    /// whether the price can be paid.
    /// </summary>
    private static string Price(SceneObject window, string bottom, int index) =>
        window.Widget(bottom).Widget($"currency{index}").Widget("num").GetComponent<Text>()!.Value;

    /// <summary>
    /// Adds the same amount of each kind on the server. The tests call it before Play, so that the
    /// client starts with the money.
    /// </summary>
    private void Give(double amount, params CoinEnum[] kinds) => server.Change(roleId, role =>
    {
        foreach (var kind in kinds)
            Money.Earn(role, (EItemType)kind, amount);
    });

    /// <summary>
    /// All functions are unlocked, so that no window is shut because the role has not come far
    /// enough.
    /// </summary>
    private void Play() => playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
}
