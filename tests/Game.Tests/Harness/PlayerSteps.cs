namespace GameTests;

/// <summary>What a player does and waits for on any screen.</summary>
internal static class PlayerSteps
{
    /// <summary>Writes into an input field, in place of what stands there.</summary>
    public static void Fill(this GameDriver game, SceneObject field, string text)
    {
        game.Hand.Click(field);
        game.Hand.PressKey(EditKey.SelectAll);
        if (text.Length > 0)
            game.Hand.Type(text);
        else
            game.Hand.PressKey(EditKey.Delete);
        game.Hand.PressKey(EditKey.Escape);
    }

    /// <summary>Waits until a tip says the text of that key.</summary>
    public static void WaitForTip(this GameDriver game, string key) => game.WaitUntil(
        () => game.FindView("AutoTipView")?.ReadText() == HotFixMode.Localization.Get(key), $"a tip says {key}");

    /// <summary>Waits until the black cut is gone.</summary>
    public static void WaitForLight(this GameDriver game) =>
        game.WaitUntil(static () => EXTool.screenCutMask is { Owner.ActiveSelf: false }, "the black cut is over");

    /// <summary>The game runs on while something happens elsewhere that may wait for it.</summary>
    public static void Meanwhile(this GameDriver game, Action work) => game.Meanwhile(() => Task.Run(work));

    /// <summary>The game runs on while something happens elsewhere.</summary>
    public static void Meanwhile(this GameDriver game, Func<Task> work)
    {
        var running = Task.Run(work);
        game.WaitUntil(() => Task.WaitAny([running], millisecondsTimeout: 1) == 0, "the other side is done");
        Assert.Null(running.Exception);
    }
}
