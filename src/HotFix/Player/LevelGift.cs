/*
 * Paints the gift panel from the login answer and the award table, and keeps no results between
 * calls, so Show can simply be repeated after a change. Show settles the level and the buttons,
 * then hands the row to ShowGift for picture and amount.
 */
namespace HotFix.Kestrav;

/// <summary>The part of the profile that shows the gift of the next level, and whether the player may take it.</summary>
internal sealed class LevelGift(SceneObject view)
{
    /// <summary>Gifts below this id are currencies, the others devils.</summary>
    private const int FirstDevil = 6;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    public void Show()
    {
        // Needs the login answer to be there already.
        int taken = (int)playerModel.serverRoleLoginAck!.rewardlevel;
        // With 30 rows and 7 taken, level 8 is shown. With 30 taken, the level stays at 30, "Max"
        // appears and both buttons are hidden.
        int level = Math.Min(taken + 1, playerModel.awardConfigs.Count);
        bool isLast = taken >= playerModel.awardConfigs.Count;
        EXTool.TrySetActive(EXTool.GetReferceKey(view, "getBtn"), playerModel.IsLevelGiftWaiting);
        EXTool.TrySetActive(EXTool.GetReferceKey(view, "unGetBtn"), !isLast && !playerModel.IsLevelGiftWaiting);
        EXTool.SetText(view, "grade", HotFixMode.Localization.Get("Information_9").Replace("{0}", FormattableString.Invariant($"{level}")));
        EXTool.TrySetActive(EXTool.GetReferceKey(view, "Max"), isLast);
        ShowGift(isLast ? null : playerModel.awardConfigs.GetValueOrDefault(level));
    }

    private void ShowGift(PlayerLevelAwardConfig? row)
    {
        var icon = EXTool.GetReferceKey(view, "gradeIcon");
        var figure = EXTool.GetReferceKey(view, "gradeDevilIcon");
        // Comparing a missing row's null with a number gives false, so these three lines also hide
        // everything when no gift is left.
        EXTool.TrySetActive(icon, row?.gift_id < FirstDevil);
        EXTool.TrySetActive(figure, row?.gift_id >= FirstDevil);
        EXTool.TrySetActive(EXTool.GetReferceKey(view, "num"), row?.gift_number > 1);
        if (row is null)
            return;
        EXTool.SetText(view, "num", FormattableString.Invariant($"{row.gift_number}"));
        if (row.gift_id < FirstDevil)
            EXTool.SetObjectIconTexture(icon?.GetComponent<Image>(), row.gift_id);
        else if (HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig(row.gift_id) is { } devil)
            EXTool.LoadSkeletonIcon(figure, devil.path);
    }
}
