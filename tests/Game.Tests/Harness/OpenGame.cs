using GameFramework.Kestrav;

namespace GameTests;

/// <summary>A game whose logic stands and whose pictures are loaded, without a server: views open on whatever a test puts into the models.</summary>
public sealed class OpenGame : IDisposable
{
    private readonly GameDriver game;

    public OpenGame(string language = "en")
    {
        game = new GameDriver(language: language);
        game.WaitUntil(static () => HotFixMode.GameModel?.IsLoadCompleted() == true && GameMode.Instance.gameQuitAllowed, "the game logic stands");
        game.Hand.Frames(10);
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: false, isExcludeGuideView: false);
    }

    public EngineDriver Hand => game.Hand;

    public PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    public SceneObject WaitForView<T>() where T : global::HotFix.Kestrav.UIView => game.WaitForView(typeof(T).Name);

    public SceneObject? Find<T>() where T : global::HotFix.Kestrav.UIView => game.FindView(typeof(T).Name);

    public void WaitUntil(Func<bool> isSo, string what) => game.WaitUntil(isSo, what);

    public void Dispose() => game.Dispose();
}
