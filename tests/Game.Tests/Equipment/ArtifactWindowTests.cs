/*
 * Plays the artifact panel through clicks: wearing, swapping, locking, taking apart, buying places
 * and the first guide. Open prepares a role, starts the game and stores the opened panel in the
 * field that Shown, FindRow, Press and OpenDetail search; the guide test calls Play alone and sets
 * that field itself. Rows are found only on the page that is open, so a test has to switch to the
 * right depot before it looks for an artifact. WaitForWorn asks the model, because the server
 * answers after the click.
 */
using System.Numerics;
using GameFramework.Kestrav;
using LocalServer.Equipment;
using LocalServer.Player;

namespace GameTests.Equipment;

/// <summary>The artifact panel with the windows that it opens, played on a real server.</summary>
public sealed class ArtifactWindowTests : PlayedTest
{
    private const int Sock = 702001;
    /// <summary>
    /// Pan and GoldenPan take the same place, which brings up the compare window; Sock can be worn
    /// with either.
    /// </summary>
    private const int Pan = 710001;
    private const int GoldenPan = 715001;
    private const int HeavyPin = 710006;

    private SceneObject panel = null!;

    private static ArtifactModel Model => HotFixMode.GameModel.GetModel<ArtifactModel>();

    [Fact]
    public void Artifacts_are_worn_swapped_and_taken_off()
    {
        Open(Sock, Pan, GoldenPan, HeavyPin);
        Assert.Equal("0/4", panel.Widget("ArtifactPos").Widget("num").ReadText());
        Game.Hand.Click(panel.Widget("SaveDepotBtn"));
        Game.Hand.Seconds(0.2);
        Assert.True(FindRow(HeavyPin).Widget("btns").Find("equiplock")!.ActiveSelf);
        Press(Sock, "equip");
        WaitForWorn(Sock);
        Press(Pan, "equip");
        WaitForWorn(Sock, Pan);

        // The better pan takes the place of the other one.
        Press(GoldenPan, "equip");
        var compare = Game.WaitForView("ArtifactCompareView");
        Game.Hand.Seconds(0.5);
        Assert.Equal("Attack +8%", compare.Widget("equipdata").Widget("Cell").Widget("desc").ReadText());
        Game.Hand.Click(compare.Widget("comparebtn"));
        WaitForWorn(Sock, GoldenPan);
        Game.WaitUntil(() => Game.FindView("ArtifactCompareView") is null, "the question is answered");

        // The golden pan is worn now and has left the store, so its row has to be sought among the
        // worn ones.
        Game.Hand.Click(panel.Widget("EquipDepotBtn"));
        var detail = OpenDetail(GoldenPan);
        Game.Hand.Click(detail.Widget("bottom").Find("removebtn")!);
        WaitForWorn(Sock);
        Assert.Equal("1/4", panel.Widget("ArtifactPos").Widget("num").ReadText());
    }

    [Fact]
    public void A_swap_that_is_refused_is_no_success()
    {
        Open(Pan, GoldenPan);
        Game.Hand.Click(panel.Widget("SaveDepotBtn"));
        Press(Pan, "equip");
        WaitForWorn(Pan);
        Press(GoldenPan, "equip");
        var compare = Game.WaitForView("ArtifactCompareView");
        Game.Hand.Seconds(0.5);
        // Raised while the question is already open, to 99 against the role's level of 20, so the
        // server refuses what the window has offered.
        server.Tables.Find<ArtifactConfig>(GoldenPan)!.level = 99;
        Game.Hand.Click(compare.Widget("comparebtn"));
        // No arguments mean that nothing is worn. The old pan is already off when the new one is
        // refused: a swap is two steps and can stop between them.
        WaitForWorn();
        // A window that closes a little late would still be found without this second.
        Game.Hand.Seconds(1);
        Assert.NotNull(Game.FindView("ArtifactCompareView"));
        server.Tables.Find<ArtifactConfig>(GoldenPan)!.level = 1;
        // The same window has to allow another try, though there is no old pan left to take off.
        Game.Hand.Click(compare.Widget("comparebtn"));
        WaitForWorn(GoldenPan);
    }

    [Fact]
    public void Buttons_that_no_longer_fit_go_after_a_broken_line()
    {
        Open(Sock);
        Game.Hand.Click(panel.Widget("SaveDepotBtn"));
        OpenDetail(Sock);
        // The server has put it on, and the game never hears of it.
        Game.Meanwhile(() => server.Change(playing.Player.roleId, static role => role.Get<Armoury>().Artifacts[0].IsUsing = 1));
        // The restart cuts the connection, and the game catches up with the change when it is
        // back, so the change has to come first. The open window was made for a sock in store and
        // must be gone once the sock counts as worn.
        Game.Meanwhile(server.StartAgainAsync);
        WaitForWorn(Sock);
        Assert.Null(Game.FindView("ArtifactHandleView"));
    }

    [Fact]
    public void The_plus_sells_places_until_the_last_one_is_gone()
    {
        Open();
        Game.Hand.Frames();
        // Leaves the game no price beyond the first further place. One purchase then reaches the
        // end: 0/4 becomes 0/5 and the plus has to vanish.
        playing.Player.timesPriceList.RemoveAll(static row => row is { ID: 2, times: > 1 });
        var places = panel.Widget("ArtifactPos");
        var question = playing.Open(places, "add", "DialogOKCancelView");
        Game.Hand.Click(question.Widget("confrimbtn"));
        Game.WaitUntil(() => places.Widget("num").ReadText() == "0/5", "the place is bought");
        Assert.False(places.Widget("add").ActiveSelf);
    }

    [Fact]
    public void What_is_locked_is_not_offered_to_the_bin()
    {
        Open(Sock, Pan, GoldenPan);
        Game.Hand.Click(panel.Widget("SaveDepotBtn"));
        Game.Hand.Seconds(0.2);
        Game.Hand.Click(FindRow(GoldenPan).Widget("UnLock"));
        Game.WaitUntil(() => FindRow(GoldenPan).Widget("Lock").ActiveSelf, "it is locked");
        Game.Hand.Click(panel.Widget("DecomposeBtn"));
        Game.Hand.Seconds(0.2);
        Assert.Equal([Sock, Pan], Shown.Select(static row => row.Artifact));
        Game.Hand.Click(FindRow(Sock).Widget("decomselect"));
        Game.Hand.Click(FindRow(Pan).Widget("decomselect"));
        // The second click on Pan takes back the first, so only Sock stays chosen and two of the
        // three artifacts must remain.
        Game.Hand.Click(FindRow(Pan).Widget("decomselect"));
        Game.Hand.Click(panel.Widget("Decompose").Widget("confirmbtn"));
        var popup = Game.WaitForView("ArtifactDecomPopupView");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(popup.Widget("confrimbtn"));
        Game.WaitUntil(static () => Model.artifactList.Count == 2, "the sock is gone");
        // The button is back, so the panel has left the choice by itself, and the next line finds
        // the locked pan in the list again.
        Assert.True(panel.Widget("DecomposeBtn").ActiveSelf);
        Assert.Equal([GoldenPan, Pan], Shown.Select(static row => row.Artifact));

        playing.CloseReward();

        // Whoever opens a locked artifact by itself means it.
        Press(GoldenPan, "equip");
        WaitForWorn(GoldenPan);
        Game.Hand.Click(panel.Widget("EquipDepotBtn"));
        Game.Hand.Click(OpenDetail(GoldenPan).Widget("bottom").Find("decombtn")!);
        popup = Game.WaitForView("ArtifactDecomPopupView");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(popup.Widget("confrimbtn"));
        // It was both locked and worn, and no removal was needed first: the worn list empties
        // along with the store's count.
        Game.WaitUntil(static () => Model.artifactList.Count == 1 && Model.equipList.Count == 0, "the worn one is gone, too");
    }

    [Fact]
    public void The_first_artifact_comes_with_the_panel_and_a_guide_puts_it_on()
    {
        // No artifacts are given, so the one that turns up in store must be the gift.
        Play(isGuided: true);
        var main = Game.WaitForView("MainView");
        playing.WaitForMask();
        Game.Hand.Click(main.Widget("shenqi"));
        var gift = Game.WaitForView("UnlockView");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(gift.Widget("ConfirmBtn"));
        Game.WaitUntil(static () => Model.saveList.Count == 1, "the gift is there");
        Game.Hand.Seconds(1);
        // The first click on this button brought only the gift; it takes another one to open the
        // panel.
        Game.Hand.Click(main.Widget("shenqi"));
        var place = main.Widget("SubWin").GetChild((int)MainView.SubUIViewEnum.Artifact);
        Game.WaitUntil(() => place.ChildCount > 0, "the panel is open");
        panel = place.GetChild(0);
        // It doesn't slide: the light already lies on its buttons.
        Assert.Equal(Vector2.Zero, panel.Transform.AnchoredPosition);
        Game.WaitForView("GuideView");
        Game.Hand.Seconds(1);
        Game.Hand.Click(panel.Widget("SaveDepotBtn"));
        Game.Hand.Seconds(1);
        // The id is read from the model, so the test doesn't depend on which artifact the gift is.
        Press(Model.saveList[0].EquipID, "equip");
        Game.WaitUntil(static () => Model.equipList.Count == 1, "it is worn");
        Game.Hand.Seconds(1);
        Game.Hand.Click(Game.WaitForView("GuideView").Widget("GuideMask"));
        Assert.Null(Game.FindView("GuideView"));
    }

    /// <summary>The rows of the open list from top to bottom.</summary>
    private IEnumerable<(SceneObject Row, int Artifact)> Shown
    {
        get
        {
            // Pages 0, 1 and 2 are worn, stored and broken, in the order of the array below.
            // Single throws unless exactly one of them is active.
            int page = Enumerable.Range(0, 3).Single(index => panel.Widget($"{index}").ActiveSelf);
            var artifacts = new[] { Model.equipList, Model.saveList, Model.recycleList }[page];
            var rows = panel.Widget($"{page}").Widget("Scroll View").GetComponent<ExpandCircularScrollView>()!.GetAllExpandCell();
            // A row is recognised by its texts: name and description both have to agree. Artifacts
            // with equal texts would all yield the EquipID of the first, and a row without a match
            // throws.
            return rows.Select(row => (row, artifacts.Find(artifact => artifact.name == row.Widget("title").Find("2")!.ReadText()
                && artifact.description == row.Widget("desc").ReadText())!.EquipID));
        }
    }

    /// <summary>
    /// Searches anew at each call, so a row needn't be kept while the list changes. It throws if
    /// the artifact isn't on the open page.
    /// </summary>
    private SceneObject FindRow(int artifact) => Shown.First(row => row.Artifact == artifact).Row;

    private void Press(int artifact, string button)
    {
        Game.Hand.Seconds(0.2);
        Game.Hand.Click(FindRow(artifact).Widget("btns").Find(button)!);
    }

    private SceneObject OpenDetail(int artifact)
    {
        Game.Hand.Seconds(0.2);
        // The parent of the description is clicked, which keeps clear of the row's buttons.
        Game.Hand.Click(FindRow(artifact).Widget("desc").Parent!);
        var detail = Game.WaitForView("ArtifactHandleView");
        Game.Hand.Seconds(0.5);
        return detail;
    }

    /// <summary>
    /// Both sides are sorted, so the order of wearing doesn't matter, but a missing, extra or
    /// doubled artifact keeps it waiting.
    /// </summary>
    private void WaitForWorn(params int[] artifacts) => Game.WaitUntil(
        () => Model.equipList.Select(static artifact => artifact.EquipID).Order().SequenceEqual(artifacts.Order()), $"these are worn: {string.Join(' ', artifacts)}");

    /// <summary>Opens the panel for a role that has these artifacts in store.</summary>
    private void Open(params int[] artifacts)
    {
        Play(isGuided: false, artifacts);
        OpenPanel();
    }

    private void Play(bool isGuided, params int[] artifacts)
    {
        server.Prepare(role =>
        {
            (role.Get<Profile>().Level, role.Get<Profile>().BestStage) = (20, 60);
            role.Get<Guides>().Finished.UnionWith(Enumerable.Range(1, 99).Select(static id => (uint)id).Where(static id => id != 10));
            foreach (int artifact in artifacts)
                server.Rewards.Give(role, artifact, 1);
        });
        // With isGuided both settings are false, and guide 10 is the one of 1 to 99 that was left
        // unfinished above. Otherwise guides are closed and the functions unlocked.
        playing = new PlayingGame(server, change: settings => (settings.UnlockAllFunctions, settings.CloseGuide) = (!isGuided, !isGuided));
    }

    private void OpenPanel() => panel = playing.OpenPanel("shenqi");
}
