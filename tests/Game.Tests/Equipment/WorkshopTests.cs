/*
 * Strengthens, repairs, washes and takes apart artifacts through their windows and compares what
 * the player sees with what the server did. Play prepares a rich role that wears the given
 * artifacts and starts the game; Open then shows one of the windows, and Strike and FinishBlow
 * lead through a blow with the hammer. Chance is removed by rewriting the server's tables, with
 * SetChances for blows and SetBestEnchantments for washings, before the click that depends on it.
 * Change alters the role behind the game's back, for which it needs the roleId that Play has
 * stored.
 */
using LocalServer.Equipment;
using LocalServer.Player;

namespace GameTests.Equipment;

/// <summary>Work on artifacts in its windows, as a player does it, on a server that takes the money.</summary>
public sealed class WorkshopTests : PlayedTest
{
    private const int FryingPan = 715001;
    private const int Magina = 3;
    private const int Money = 100_000;

    private ulong roleId;

    private static ArtifactModel Model => HotFixMode.GameModel.GetModel<ArtifactModel>();

    /// <summary>
    /// Searched anew at each use, so it gives the artifact as the model holds it now. The role must
    /// own a frying pan.
    /// </summary>
    private static ArtifactData Pan => Model.artifactList.Find(static artifact => artifact.EquipID == FryingPan)!;

    private double LeftMagina => playing.Player.GetCoinNumber(Magina);

    [Fact]
    public void A_blow_is_paid_once_and_the_windows_below_wait_for_its_result()
    {
        Play(strengthened: 8, FryingPan);
        SetChances(success: 10_000, broken: 0);
        var window = Open<ArtifactStrenView>(Pan);
        // The elements are evaluated from left to right: "9", the level that the next blow leads
        // to, is read first, then ReadLevelAfter strikes and reads "M" when the result has been
        // closed.
        Assert.Equal(["9", "M"], [ReadLevel(window, "bottom"), ReadLevelAfter(window)]);

        string ReadLevelAfter(SceneObject view)
        {
            // The extra clicks on yes and no come while the first answer is under way. They must
            // neither pay again nor call the blow off.
            Strike(view, "confrimbtn", "cancelbtn");
            Assert.Equal("9", ReadLevel(view, "bottom"));
            // 1700 is the price of one blow, so 98,300 are left. The money is gone while the
            // window below still shows the old level.
            Assert.Equal(Money - 1700, LeftMagina);
            FinishBlow("successroot", "confrimbtn");
            return ReadLevel(view, "bottom");
        }

        // The last level closes the window.
        Game.Hand.Seconds(0.5);
        Strike(window);
        Game.WaitUntil(() => Game.FindView("ArtifactStrenView") is null, "there is nothing left to strengthen");
    }

    [Fact]
    public void What_breaks_can_be_repaired_on_the_spot()
    {
        Play(strengthened: 4, FryingPan);
        SetChances(success: 0, broken: 10_000);
        Strike(Open<ArtifactStrenView>(Pan));
        Game.WaitUntil(() => Game.FindView("ArtifactStrenView") is null, "the player sees that it is broken");
        // A broken artifact stays in the role's possession but is no longer worn, so the list of
        // worn ones is empty until the repair.
        Assert.True(Pan.item.IsBroken == 1 && Model.equipList.Count == 0);
        var result = Game.FindView("ArtifactStrenResultView")!.Widget("failroot");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(result.Widget("repairbtn2"));
        Game.WaitUntil(() => Game.FindView("ArtifactStrenResultView") is null && Model.equipList.Count == 1, "it is whole and worn again");
    }

    /// <summary>The price has risen unseen, so the server refuses; the question is still there and the next answer counts.</summary>
    [Fact]
    public void After_a_refusal_the_player_can_go_on()
    {
        Play(strengthened: 4, FryingPan);
        SetChances(success: 10_000, broken: 0);
        var window = Open<ArtifactStrenView>(Pan);
        var question = playing.Open(window.Widget("bottom"), "strenbtn", "ArtifactStrenPopupView");
        // Marks the artifact as broken on the server while the question is already open, which
        // makes the server refuse the blow. It is undone before the second answer.
        Change(static role => role.Get<Armoury>().Artifacts[0].IsBroken = 1);
        Game.Hand.Click(question.Widget("confrimbtn"));
        // The model counts as working until the refusal has arrived; the second answer is given
        // only after that.
        Game.WaitUntil(static () => !Model.IsWorking, "the server has refused");
        Change(static role => role.Get<Armoury>().Artifacts[0].IsBroken = 0);
        Game.Hand.Click(question.Widget("confrimbtn"));
        Game.WaitForView("ArtifactStrenResultView");
    }

    [Fact]
    public void A_washing_keeps_what_is_locked_and_only_a_washing_counts_as_one()
    {
        Play(strengthened: 0, FryingPan);
        SetBestEnchantments(isPossible: false);
        var window = Open<ArtifactWashView>(Pan);
        var rows = window.Widget("top").Widget("attr");
        Lock(0);
        Lock(2);
        string[] before = ReadLines();
        // Read after both lines were locked, so it is the price for a washing with two locks. It
        // is compared below with the money that is really gone.
        string price = window.Widget("bottom").Widget("1").Widget("currercynum").ReadText();

        // Another artifact changes the list in the model, which must not be taken for a washing:
        // texts and locks have to stay as they are.
        Change(role => server.Rewards.Give(role, 701001, 1));
        Game.WaitUntil(static () => Model.artifactList.Count == 2, "another artifact has arrived");
        Assert.Equal(before, ReadLines());
        Assert.Equal(2, CountLocks());

        Game.Hand.Click(window.Widget("bottom").Widget("1"));
        Game.WaitUntil(() => !ReadLines().SequenceEqual(before), "it is washed");
        Assert.Equal([before[0], before[2]], [ReadLines()[0], ReadLines()[2]]);
        Assert.Equal(price, (Money - LeftMagina).ToString(System.Globalization.CultureInfo.InvariantCulture));

        // A line that comes out as good as can be stays, and the last one can't be locked.
        SetBestEnchantments(isPossible: true);
        Game.Hand.Click(window.Widget("bottom").Widget("1"));
        Game.WaitUntil(() => CountLocks() == 3, "one of the two stars is kept");
        Assert.Equal(2, ReadLines().Index().Count(line => rows.GetChild(line.Index + 1).Widget("desc").Widget("star").ActiveSelf && line.Index is 1 or 3));

        void Lock(int line) => Game.Hand.Click(rows.GetChild(line + 1).Widget("lockbtn"));

        int CountLocks() => rows.Children.Skip(1).Count(static row => row.Widget("lock").ActiveSelf);

        string[] ReadLines() => [.. rows.Children.Skip(1).Select(static row => row.Widget("desc").Widget("text").ReadText())];
    }

    [Fact]
    public void A_washing_that_brings_the_same_again_is_seen()
    {
        Play(strengthened: 0, FryingPan);
        // Whichever row the server draws now, it gives ID 1 with a grade between 105 and 105, so
        // the second washing repeats the first.
        foreach (var row in server.Tables.Rows<ArtifactEnchantConfig>())
            (row.ID, row.gradeMins[0], row.gradeMaxs[0]) = (1, 105, 105);
        var wash = Open<ArtifactWashView>(Pan).Widget("bottom").Widget("1");
        for (int time = 0; time < 2; time++)
        {
            Game.Hand.Click(wash);
            Game.WaitForTip("Artifact_Desc43");
            // Lets the tip disappear, so that the next round can't take the old one for its own.
            Game.Hand.Seconds(4);
        }
    }

    [Fact]
    public void Diamonds_are_asked_for_until_the_player_has_had_enough_that_day()
    {
        Play(strengthened: 0, FryingPan);
        var button = Open<ArtifactWashView>(Pan).Widget("bottom").Widget("0");
        double diamonds = playing.Player.GetCoinNumber(4);
        // The first question is answered without the tick at "selectbg", so it comes again; the
        // second is answered with it.
        foreach (bool isEnough in (bool[])[false, true])
        {
            Game.Hand.Click(button);
            var question = Game.WaitForView("ArtifactWashPopupView");
            Game.Hand.Seconds(0.5);
            if (isEnough)
                Game.Hand.Click(question.Widget("selectbg"));
            Game.Hand.Click(question.Widget("confrimbtn"));
            Wash();
        }
        // No question is awaited this time. If one still came up, nobody would answer it and Wash
        // would wait in vain for the diamonds to go down.
        Game.Hand.Click(button);
        Wash();

        void Wash()
        {
            Game.WaitUntil(() => playing.Player.GetCoinNumber(4) < diamonds, "it is washed");
            diamonds = playing.Player.GetCoinNumber(4);
            Game.Hand.Seconds(0.5);
        }
    }

    [Fact]
    public void Taking_apart_says_what_it_leaves_and_happens_once()
    {
        Play(strengthened: 0, FryingPan, 725003, 701001);
        // ToList gives the window a list of its own, which doesn't shrink when the artifacts leave
        // the model.
        var window = Open<ArtifactDecomPopupView>(Model.artifactList.ToList());
        Assert.Equal(["210", "0", "6–12", "4–8"], ((string[])["0", "1", "4", "5"]).Select(place => window.Widget(place).Widget("value").ReadText()));
        // The second click is made only if the first has not closed the window yet.
        for (int click = 0; click < 2 && window.Exists(); click++)
            Game.Hand.Click(window.Widget("confrimbtn"));
        Game.WaitUntil(() => Game.FindView("ArtifactDecomPopupView") is null, "they are gone");
        Assert.Empty(Model.artifactList);
    }

    [Fact]
    public void All_bonuses_stand_under_their_battle_positions()
    {
        Play(strengthened: 0, 711001, 711002, 701001);
        var list = Open<ArtifactOneKeyPreview>().Widget("Scroll View").Find("Viewport/Content")!;
        // Unfolds the first battle position. Position 2 stays folded, so it has no row "2-0".
        Game.Hand.Click(list.Find("1")!);
        Assert.Equal(["Health 34.1%", "Attack 28.1%"], ((string[])["attr1", "attr2"]).Select(key => list.Find("1-0")!.Widget(key).ReadText()));
        Assert.False(list.Find("1-1")!.Widget("attr2").ActiveSelf);
        Assert.Null(list.Find("2-0"));
    }

    private static string ReadLevel(SceneObject window, string part) => window.Widget(part).Widget("Cell").Widget("artifactitem").Widget("strenlv").ReadText();

    private SceneObject Open<T>(params object?[] parameters) where T : UIView
    {
        // The frames that a thread runs make it the game's.
        Game.Hand.Frames();
        HotFixMode.UI.Open<T>(parameters);
        var window = Game.WaitForView(typeof(T).Name);
        Game.Hand.Seconds(0.5);
        return window;
    }

    /// <summary>Says yes to a blow, perhaps followed by hasty clicks, and waits for the hammer.</summary>
    private void Strike(SceneObject window, params string[] hasty)
    {
        // The first click on "confrimbtn" is the real answer. Each further button is clicked only
        // while the question still exists, because an earlier click may have closed it.
        var question = playing.Open(window.Widget("bottom"), "strenbtn", "ArtifactStrenPopupView");
        foreach (string button in (string[])["confrimbtn", .. hasty])
            if (question.Exists())
                Game.Hand.Click(question.Widget(button));
        Game.WaitForView("ArtifactStrenResultView");
    }

    private void FinishBlow(string outcome, string button)
    {
        var result = Game.FindView("ArtifactStrenResultView")!.Widget(outcome);
        Game.WaitUntil(() => result.ActiveSelf, "the result is there");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(result.Widget(button));
    }

    /// <summary>
    /// Sets every step of the server's table alike: 10,000 makes an outcome certain and 0 rules it
    /// out.
    /// </summary>
    private void SetChances(int success, int broken)
    {
        foreach (var step in server.Tables.Rows<ArtifactIntensifyConfig>())
            (step.success_rate, step.broken_rate) = (success, broken);
    }

    /// <summary>Lets washings bring only the best values or only the worst.</summary>
    private void SetBestEnchantments(bool isPossible)
    {
        foreach (var row in server.Tables.Rows<ArtifactEnchantConfig>())
        {
            // The game's own table still has the true limits. The server's rows can't supply them
            // a second time, because the first call has already made their minimum and maximum
            // equal.
            var own = Model.artifactEnchantDic[row.ID];
            row.gradeMins[0] = row.gradeMaxs[0] = isPossible ? own.gradeMaxs[0] : own.gradeMins[0];
        }
    }

    private void Change(Action<LocalServer.Roles.Role> change)
    {
        server.Change(roleId, change);
        // Lets the game run on, so that it can take in what the server may have sent.
        Game.Hand.Frames();
    }

    /// <summary>Plays with a rich role that wears these artifacts.</summary>
    private void Play(int strengthened, params int[] artifacts)
    {
        roleId = server.Prepare(role =>
        {
            role.Get<Profile>().Level = 60;
            // The constant Money of this class hides the server's class of that name, which is why
            // that one is written out in full.
            foreach (int money in new[] { Magina, 4, 11, 12 })
                LocalServer.Player.Money.Earn(role, (EItemType)money, Money);
            foreach (int artifact in artifacts)
                server.Rewards.Give(role, artifact, 1);
            // Comes after the gifts, since it goes through the artifacts that they have put into
            // the armoury: each is worn and gets the same level.
            foreach (var artifact in role.Get<Armoury>().Artifacts)
                (artifact.IsUsing, artifact.StrengthLvl) = (1, strengthened);
        });
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
    }
}
