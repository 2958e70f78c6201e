/*
 * Closes a view in the same breath as it is asked for, before its loading can finish, and checks
 * what the view manager makes of the late arrival. Explain starts the loading and RemoveUI cancels
 * it; the game only moves on in the waits.
 */
namespace GameTests.Core;

public sealed class ViewManagerTests
{
    private const int Gold = 1, Diamond = 4;

    [Fact]
    public void A_view_that_is_closed_while_it_loads_stays_closed()
    {
        using var game = new OpenGame();
        Explain(Gold);
        HotFixMode.UI.RemoveUI<ItemExplainView>(isDestroy: true);
        // Another view is loaded after the closed one. Once it is open and a second has passed, a
        // late arrival would have shown itself.
        HotFixMode.UI.Push<InterimView>(UILayer.Low, allowMulti: false).Forget();
        game.WaitForView<InterimView>();
        game.Hand.Seconds(1);

        Assert.Null(game.Find<ItemExplainView>());
    }

    [Fact]
    public void A_view_that_is_closed_and_asked_for_again_while_it_loads_is_entered_once()
    {
        using var game = new OpenGame();
        Explain(Gold);
        HotFixMode.UI.RemoveUI<ItemExplainView>(isDestroy: true);
        Explain(Diamond);
        var view = game.WaitForView<ItemExplainView>();
        Assert.Equal("Diamonds", view.Widget("ItemName").ReadText());

        // Each entering takes the room of a missing button away.
        float height = view.Widget("Win").Transform.Height;
        // A clean closing and opening gives the height after one entering. Had the first view been
        // entered twice, it would be lower than this one.
        HotFixMode.UI.RemoveUI<ItemExplainView>(isDestroy: true);
        Explain(Diamond);
        Assert.Equal(game.WaitForView<ItemExplainView>().Widget("Win").Transform.Height, height);
    }

    private static void Explain(int item) => EXTool.PushItemExplainView(item, isCurrencyShowView: false);
}
