/*
 * Turns chat text that begins with the mark into direct changes to a role, its rewards, tasks and
 * mail, or the clock. TryRun decides whether the text is a command and splits it into a name and
 * numbers; Run picks the case by the name and by how many numbers there are. A command that fits
 * no case changes nothing, yet still counts as handled.
 */
using System.Globalization;

namespace LocalServer.Social;

/// <summary>
/// Commands for whoever tests the game, sent as chat messages such as "@@additem 4 100". They work only when the server is
/// started with them.
/// </summary>
public sealed class TestCommands(GameTables tables, ServerSettings settings, Rewards rewards, MailFeature mail, Tasks tasks, MovableClock clock) : IServerPart
{
    private const string Mark = "@@";

    /// <returns>True when the text was a command, whether it did something or not.</returns>
    public bool TryRun(Role role, string text)
    {
        // With the setting off, even marked text returns false, as ordinary chat does.
        if (!settings.TestCommands || !text.StartsWith(Mark, StringComparison.Ordinal))
            return false;
        string[] words = text[Mark.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        int[] numbers = [.. words.Skip(1).Select(word => int.TryParse(word, CultureInfo.InvariantCulture, out int number) ? number : 0)];
        Run(role, words.FirstOrDefault(""), numbers);
        return true;
    }

    private void Run(Role role, string command, int[] numbers)
    {
        var profile = role.Get<Profile>();
        switch (command, numbers)
        {
            case ("additem", [int item, int count]):
                rewards.Give(role, item, count);
                break;
            case ("addshards", [int count]):
                // Both ends are included, so each of the six items gets the full count.
                for (int kind = 81; kind <= 86; kind++)
                    rewards.Give(role, kind, count);
                break;
            case ("stage", [> 0 and var stage]):
                (profile.Stage, profile.BestStage) = (stage, Math.Max(profile.BestStage, stage));
                tasks.Note(role, new Deed(TaskCondition.ReachStage, stage));
                role.Push(MessageID.MSG_OFFLINE_REWARD_NTF, new Msg_OfflineRewardNtf { stagebegin = (uint)stage, stageend = (uint)stage, type = 1 });
                break;
            case ("level", [> 0 and var levels]):
                // Adds to the level instead of setting it: 5 at level 10 gives 15.
                profile.Level += levels;
                role.Push(MessageID.MSG_ROLE_EXP_NTY, new Msg_RoleExpNtf { level = (uint)profile.Level, exp = profile.Experience });
                break;
            case ("vip", [int levels]):
                // A negative number lowers the level; the result stays between 0 and the highest
                // in the table.
                profile.VipLevel = Math.Clamp(profile.VipLevel + levels, 0, tables.Rows<VipPropertyConfig>().Max(row => row.vip_level));
                break;
            case ("guides", _):
                role.Get<Guides>().Finished.UnionWith(tables.Rows<GuideConfig>().Select(guide => (uint)guide.ID));
                break;
            case ("tasks", _):
                tasks.FinishAll(role);
                break;
            case ("nextday", _):
                // The offset belongs to the clock, not to the role, and adds up: two calls move it
                // two days.
                clock.Offset += TimeSpan.FromDays(1);
                break;
            // A template that isn't in the table matches no case, so nothing is sent.
            case ("mail", [int template]) when tables.Find<InboxConfig>(template) is not null:
                mail.Send(role, template, [new ItemData { ItemID = (int)EItemType.EIT_MONEY_DIAMOND, ItemNum = 10 }], "1", "1");
                break;
        }
    }
}
