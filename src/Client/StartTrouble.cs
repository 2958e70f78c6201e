using Engine.Desktop;
using GameFramework.Kestrav;

namespace Client;

/// <summary>
/// What keeps the game from showing its own screen, told in a window of the system. The texts stand here because the game's may be
/// what is damaged.
/// </summary>
internal static class StartTrouble
{
    private static readonly string[] Damaged =
    [
        "游戏的一些文件损坏了，请重新安装。你的存档不受影响。",
        "遊戲的一些檔案損壞了，請重新安裝。你的存檔不受影響。",
        "Some of the game's files are damaged. Please install it again; your saved game is safe.",
    ];

    private static readonly string[] Open =
    [
        "游戏已经打开了，但是没有反应。请先结束它，再重新打开。",
        "遊戲已經開啟了，但是沒有反應。請先結束它，再重新開啟。",
        "The game is open already, but it doesn't answer. End it first, then open the game again.",
    ];

    private static readonly string[] NoFont =
    [
        "系统里没有可用的字体。请先安装一种字体，再打开游戏。",
        "系統裡沒有可用的字型。請先安裝一種字型，再開啟遊戲。",
        "Your system has no fonts to write with. Please install one, then open the game again.",
    ];

    public static void TellDamaged(Language language) => Tell(Damaged, language);

    public static void TellOpen(Language language) => Tell(Open, language);

    public static void TellNoFont(Language language) => Tell(NoFont, language);

    private static void Tell(string[] sentence, Language language) =>
        DesktopHost.Tell("Kestrav", sentence[(int)language]);
}
