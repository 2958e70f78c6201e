/*
 * Types codes into the settings' code window and watches what the server's answer does to the
 * field, the tips and the diamonds. One test follows a wrong code, the right one and an idle third
 * click. The other delays the answer while the player tries to leave.
 */
namespace GameTests.Shop;

/// <summary>Gift codes: typed in the settings, paid once.</summary>
public sealed class GiftCodeTests : PlayedTest
{
    [Fact]
    public void A_code_opens_the_parcel_once()
    {
        playing = new PlayingGame(server);
        var (game, hand) = (playing.Game, playing.Game.Hand);
        HotFixMode.UI.Open<ConversionCodeView>();
        var view = game.WaitForView("ConversionCodeView");
        hand.Seconds(0.5);
        var field = view.Widget("InputField").GetComponent<InputField>()!;
        double diamonds = playing.Player.diamond;

        hand.Type("oopsoop");
        hand.Click(view.Widget("sureBtn"));
        var tip = game.WaitForView("AutoTipView");
        Assert.Equal(HotFixMode.Localization.Get("Msg_RecCode_501"), tip.Widget("TipText").ReadText());
        // A refused code stays in the field, so the player can correct it.
        Assert.Equal("oopsoop", field.Value);

        game.WaitUntil(() => game.FindView("AutoTipView") is null, "the tip is gone");

        hand.Type("oopsoops");
        hand.Click(view.Widget("sureBtn"));
        game.WaitUntil(static () => !EXTool.IsMasked, "the answer has come");
        // The accepted code has emptied the field, so this click has nothing to send: no tip may
        // appear, and the diamonds rise by 50 only once.
        hand.Click(view.Widget("sureBtn"));
        var gifts = game.WaitForView("RewardPopView");
        hand.Seconds(1);
        Assert.Null(game.FindView("AutoTipView"));
        Assert.Equal(("", diamonds + 50), (field.Value, playing.Player.diamond));
        hand.Click(gifts.Widget("ConfirmBtn"));
        hand.Seconds(0.2);
        Assert.NotNull(game.FindView("ConversionCodeView"));
    }

    [Fact]
    public void Gifts_that_take_a_while_are_seen_by_whoever_wants_to_leave_meanwhile()
    {
        playing = new PlayingGame(server);
        HotFixMode.UI.Open<ConversionCodeView>();
        var view = Game.WaitForView("ConversionCodeView");
        Game.Hand.Seconds(0.5);
        Game.Hand.Type("oopsoops");
        // Click and back key both fall within the silence, so the popup is awaited only after it
        // ends.
        using (server.FallSilent())
        {
            Game.Hand.Click(view.Widget("sureBtn"));
            Game.Hand.Engine.PressBack();
            Game.Hand.Seconds(1);
        }
        Game.WaitForView("RewardPopView");
    }
}
