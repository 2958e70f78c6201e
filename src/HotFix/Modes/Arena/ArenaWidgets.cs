using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>What several screens of the arena show alike.</summary>
internal static class ArenaWidgets
{
    private const int Grades = 4;
    private static readonly string[] levelBgSprites = ["arena_C", "arena_B", "arena_A", "arena_S"];
    private static readonly string[] levelTextBgSprites = ["Cji", "Bji", "Aji", "Sji"];

    /// <summary>The name of a division from 1 (C) to 4 (S).</summary>
    public static string GetLevelName(uint grade) => HotFixMode.Localization.Get(FormattableString.Invariant($"Arena_Desc{7 - (int)Math.Clamp(grade, 1, Grades)}"));

    /// <summary>A place, and which part of all players that is.</summary>
    public static string GetRank(uint rank, uint people) => EXTool.Format("Arena_Desc12", rank, ToPercent(rank, people));

    /// <summary>How many players the player's own division has.</summary>
    public static uint CountPeople(Msg_ArenaOpenAck data) => data.gradenums.ElementAtOrDefault((int)data.grade - 1);

    public static string ToPercent(double part, double whole) => FormattableString.Invariant($"{(whole == 0 ? 0 : part / whole):0.00%}");

    /// <summary>By how much a score changed.</summary>
    public static string GetChange(int change) => change.ToString("+0;-0;0", CultureInfo.InvariantCulture);

    /// <summary>A division's coat of arms and its written name.</summary>
    public static void ShowDivision(SceneObject? info, uint grade, string title = "levelTextBg")
    {
        int index = (int)Math.Clamp(grade, 1, Grades) - 1;
        ShowSprite(info, "levelBg", AtlasLoader.LoadSprite("Arena", levelBgSprites[index]));
        ShowSprite(info, title, LocalizationSprite.LoadSprite(levelTextBgSprites[index]));
    }

    /// <summary>What somebody gets; one that is nothing stays away.</summary>
    public static void ShowReward(SceneObject? slot, int id, double amount)
    {
        var item = id > 0 && amount >= 1 ? HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(id) : null;
        EXTool.TrySetActive(slot, item is not null);
        if (item is null || slot is null)
            return;
        EXTool.SetQualityBG2(item.quality, slot.GetComponent<Image>());
        EXTool.ShowIcon(EXTool.GetReferceKey<Image>(slot, "coin"), EXTool.GetReferceKey(slot, "skeleton"), item);
        EXTool.SetText(slot, "num", EXTool.GetBigLongNumber(amount));
    }

    public static void ShowSprite(SceneObject? owner, string key, Sprite? sprite)
    {
        if (EXTool.GetReferceKey<Image>(owner, key) is { } image && sprite is not null)
            image.Sprite = sprite;
    }
}
