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
        Assert.Equal("oopsoop", field.Value);

        game.WaitUntil(() => game.FindView("AutoTipView") is null, "the tip is gone");

        hand.Type("oopsoops");
        hand.Click(view.Widget("sureBtn"));
        hand.Click(view.Widget("sureBtn"));
        var gifts = game.WaitForView("RewardPopView");
        hand.Seconds(1);
        Assert.Null(game.FindView("AutoTipView"));
        Assert.Equal(("", diamonds + 50), (field.Value, playing.Player.diamond));
        hand.Click(gifts.Widget("ConfirmBtn"));
        hand.Seconds(0.2);
        Assert.NotNull(game.FindView("ConversionCodeView"));
    }
}
