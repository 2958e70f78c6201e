namespace GameFramework.Kestrav;

/// <summary>What players read when the game can't start because of its files. The texts stand here because the game's own may be what is damaged.</summary>
public static class DamagedFiles
{
    private static readonly string[] Sentences =
    [
        "游戏的一些文件损坏了，请重新安装。你的存档不受影响。",
        "遊戲的一些檔案損壞了，請重新安裝。你的存檔不受影響。",
        "Some of the game's files are damaged. Please install it again; your saved game is safe.",
    ];

    public static string Explain(Language language) => Sentences[(int)language];
}
