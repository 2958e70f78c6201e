/*
 * Picks a sentence by language and shows it through DesktopHost.Tell, which needs neither engine
 * nor game window and waits until the player has closed the box.
 */
using Engine.Desktop;
using GameFramework.Kestrav;

namespace Client;

/// <summary>
/// What keeps the game from showing its own screen, told in a window of the system.
/// </summary>
internal static class StartTrouble
{
    /// <summary>
    /// The number of the Language is the index, so the order must match that enum: 2 gives the
    /// English sentence, and a language without an entry would throw.
    /// </summary>
    private static readonly string[] Open =
    [
        "游戏已经打开了，但是没有反应。请先结束它，再重新打开。",
        "遊戲已經開啟了，但是沒有反應。請先結束它，再重新開啟。",
        "The game is open already, but it doesn't answer. End it first, then open the game again.",
    ];

    private static readonly string[] NoFont =
    [
        "系统里没有可用的字体。请先安装 fontconfig 和一种字体，再打开游戏。",
        "系統裡沒有可用的字型。請先安裝 fontconfig 和一種字型，再開啟遊戲。",
        "Your system has no fonts to write with. Please install fontconfig and a font, then open the game again.",
    ];

    public static void TellDamaged(Language language) => Tell(DamagedFiles.Explain(language));

    public static void TellOpen(Language language) => Tell(Open[(int)language]);

    public static void TellNoFont(Language language) => Tell(NoFont[(int)language]);

    private static void Tell(string sentence) => DesktopHost.Tell("Kestrav", sentence);
}
