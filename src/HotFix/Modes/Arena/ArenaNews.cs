using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Tells once a week how the last one ended: with a new division, or with a rank.</summary>
internal static class ArenaNews
{
    /// <summary>Done when the popup, if there is one, stands.</summary>
    public static async Task Show(Msg_ArenaOpenAck data)
    {
        if (data.lastgrade < data.grade)
            await ShowOnce<ArenaPromotionView>("_promotionSaveKey");
        else if (data.lastrank != 0)
            await ShowOnce<ArenaLastWeekRecordView>("_lastWeekRecordKey");
    }

    private static async Task ShowOnce<T>(string name) where T : UIView
    {
        var player = HotFixMode.GameModel.GetModel<PlayerModel>();
        var settings = GameEngine.Current.Settings;
        string key = player.roleId.ToString(CultureInfo.InvariantCulture) + name;
        if (long.TryParse(settings.GetString(key, ""), CultureInfo.InvariantCulture, out long seen) && EXTool.CheckSameWeek(seen, player.ServerNowTime))
            return;
        await HotFixMode.UI.Push<T>(UILayer.Low, allowMulti: false);
        settings.SetString(key, player.ServerNowTime.ToString(CultureInfo.InvariantCulture));
    }
}
