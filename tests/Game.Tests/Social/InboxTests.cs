/*
 * Plays the inbox window against a live local server, from the letters in a role's mailbox to the
 * cells the player sees. Open must come first in a test: it fills the mailbox before the game
 * starts, then sets the role number, the running game and the inbox window that the rest of the
 * class relies on. From there a test acts through clicks or the model, changes the role behind the
 * client's back, and waits until the names of the visible cells match. Cells are named after their
 * letters' numbers, which ties Shown, Cell and the mailbox together.
 */
using LocalServer.Player;
using LocalServer.Social;

namespace GameTests.Social;

/// <summary>Letters, read and emptied in the inbox with a real server behind it.</summary>
public sealed class InboxTests : PlayedTest
{
    /// <summary>
    /// The item number used in Write, so rewards can be reckoned in hundreds of it.
    /// </summary>
    private const int Diamonds = 4;

    private SceneObject inbox = null!;
    private ulong roleId;

    private static InboxModel Model => HotFixMode.GameModel.GetModel<InboxModel>();

    /// <summary>
    /// The widget "email" lies among the same children as the letters' cells, so cells that are
    /// switched off have to be filtered out. The order is that of the children, which lets a test
    /// check the sorting too.
    /// </summary>
    private IEnumerable<string> Shown => inbox.Widget("email").Parent!.Children.Where(static cell => cell.ActiveSelf).Select(static cell => cell.Name);

    [Fact]
    public void Letters_are_read_emptied_and_gone()
    {
        // Numbered 1 to 4 in this order. Number 4 carries item 4 three times, which makes 300
        // diamonds, numbers 1 and 2 carry 100 each, and number 3 carries nothing.
        Open(
            Write(99, "", 90000, 4), Write(1, "a|b|c|d|e", 2592000, 4), Write(7, "<size=90>Crumbs", 30), Write(2, "3|500", 7200, 4, 8, 4, 8, 4, 8));
        Assert.Equal(["4", "3", "2", "1"], Shown);
        var arena = Cell(4);
        // The words "3|500" are parted at the bar and set into the text of template 2: the 3 comes
        // out as division A, the 500 as the rank.
        Assert.Equal("You finished in arena division A at rank 500. The Committee for Bad Manners sends its regrets and a prize.", arena.Widget("information").ReadText());
        // The letter has six items, but the cell shows four at most.
        Assert.Equal(4, arena.Widget("rewardItem").Parent!.Children.Count(static cell => cell.ActiveSelf));
        // A tag within a letter's words must be shown as it was written and not take effect as
        // markup.
        Assert.Contains("\"<size=90>Crumbs\"", Cell(3).Widget("information").ReadText(), StringComparison.Ordinal);
        Assert.Equal("", Cell(2).Widget("title").ReadText());
        // 7200 seconds read as 2 hours, 30 seconds are rounded up to a minute, 2592000 seconds (30
        // days) make a month, and 90000 seconds (25 hours) are cut down to one day.
        Assert.Equal(["2 h left", "1 min left", "1 mo left", "1 d left"], new[] { 4, 3, 2, 1 }.Select(number => Cell(number).Widget("remainingTime").ReadText()));

        double before = playing.Player.GetCoinNumber(Diamonds);
        Game.Hand.Click(arena.Widget("getBtn"));
        Game.WaitForView("RewardPopView");
        Game.WaitUntil(() => !Shown.Contains("4"), "the letter is gone");
        Assert.Equal(before + 300, playing.Player.GetCoinNumber(Diamonds));
        HotFixMode.UI.RemoveUI<RewardPopView>(isDestroy: true);
        Game.Hand.Seconds(0.5);

        Game.Hand.Click(inbox.Widget("getAllBtn"));
        Game.WaitUntil(() => inbox.Widget("Text").ActiveInHierarchy, "nothing is left");
        Assert.Empty(Shown);
        // The 300 of letter 4 and 100 each from letters 1 and 2. Letter 3 has to go as well,
        // though it brings nothing.
        Assert.Equal(before + 500, playing.Player.GetCoinNumber(Diamonds));
    }

    [Fact]
    public void Only_a_letter_that_was_emptied_is_thrown_away()
    {
        Open(Write(5, "", 90000, 4), Write(5, "", 90000, 4), Write(7, "Crumbs", 6));
        // The server has emptied the second one already, as after a lost answer, and refuses it now.
        server.Change(roleId, static role => role.Get<Mailbox>().Letters[1].IsEmptied = true);
        Model.SendGetSingleReward(1);
        Model.SendGetSingleReward(2);
        Game.WaitUntil(() => !Shown.Contains("1"), "the first letter is gone");
        // Nobody asks for the third letter; it goes by itself when its 6 seconds have run out.
        Game.WaitUntil(() => !Shown.Contains("3"), "the last letter's time is over");
        Assert.Equal(["2"], Shown);

        server.Change(roleId, static role => role.Get<Mailbox>().Letters[0].IsEmptied = false);
        bool isListed = false;
        // The listener must be there before the list is asked for. Shown is already "2" at this
        // point, so waiting for the cells alone would end at once and prove nothing about the new
        // list.
        HotFixMode.Event.AddListener<UINotifyEventArg>((_, news) => isListed |= news is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.RecieveAllEmail });
        Model.SendOpenInbox();
        Game.WaitUntil(() => isListed, "the list has come again");
        Assert.Equal(["2"], Shown);
        // Who has seen a letter isn't told of it again.
        Assert.Equal(0, HotFixMode.UI.RedPoint.GetNode(RedPointConst.Gift)!.pointNum);

        // The news goes straight to the client without a letter in the mailbox. Number 4 must
        // stand above 2, the higher number first.
        server.Change(roleId, static role => role.Push(
            MessageID.MSG_MAIL_CHANGE_NTY, new MailChangeNty { ChangeLists = [new MailItem { Guid = 4, MailType = 5, Time = 90 }] }));
        Game.WaitUntil(() => Shown.SequenceEqual(["4", "2"]), "a new letter lies on top");
    }

    /// <summary>A letter with a hundred of each item, thrown away after that many seconds.</summary>
    private Letter Write(int template, string words, int seconds, params int[] items) => new()
    {
        Template = template, Title = words, Content = words, ThrownAwayAt = server.Clock.Now.ToUnixTimeSeconds() + seconds,
        Items = [.. items.Select(static item => new ItemData { ItemID = item, ItemNum = 100 })],
    };

    /// <summary>Opens the inbox of a role that has got these letters, numbered from 1.</summary>
    private void Open(params Letter[] letters)
    {
        // The role is filled before the game starts, so the letters are there when the client
        // comes in.
        roleId = server.Prepare(role =>
        {
            var profile = role.Get<Profile>();
            (profile.Stage, profile.BestStage) = (30, 30);
            var box = role.Get<Mailbox>();
            box.IsGreeted = true;
            foreach (var letter in letters)
            {
                // Raising LastNumber along with each letter keeps the mailbox's own count in step,
                // so a later letter can't get a number already in use.
                letter.Number = ++box.LastNumber;
                box.Letters.Add(letter);
            }
        });
        playing = new PlayingGame(server);
        var main = Game.WaitForView("MainView");
        Game.WaitUntil(() => main.Widget("gift").ActiveInHierarchy, "the main screen has heard of the letters");
        inbox = playing.Open(main, "gift", "InboxView");
    }

    private SceneObject Cell(int number) => inbox.Widget("email").Parent!.Find($"{number}")!;
}
