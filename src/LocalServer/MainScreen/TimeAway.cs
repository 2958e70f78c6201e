namespace LocalServer.MainScreen;

/// <summary>Pays a role for the time in which its player did nothing, and tells the player.</summary>
public sealed class TimeAway(GameTables tables, Contracts contracts, RoleDirectory roles, Turns turns, TimeProvider clock) : IServerPart
{
    /// <summary>A ten-thousandth is the unit.</summary>
    private const int UsualSpeed = 10_000;

    /// <param name="showNow">False while the player is still on the way in: the client shows it when the main screen stands.</param>
    public void Settle(Role role, bool showNow)
    {
        var (now, before) = (clock.GetUtcNow(), role.LastActive);
        double seconds = (now - before).TotalSeconds;
        role.LastActive = now;
        turns.IfItFails(() => role.LastActive = before);
        if (seconds < AwayRules.Shortest)
            return;
        roles.NoteActivity(role);
        TimedFunctions.Skip(role, seconds);

        var profile = role.Get<Profile>();
        int begin = profile.Stage;
        (double gold, profile.Stage) = AwayRules.Reckon(seconds, begin, profile.BestStage, tables.Parameters);
        int speed = UsualSpeed + contracts.Value(role, GameParameter.MoreWhileAway);
        gold = Math.Floor(gold * speed / UsualSpeed);
        Money.Earn(role, EItemType.EIT_MONEY_GOLD, gold);
        double souls = profile.Rebirths == 0 ? 0 : Math.Floor(AwayRules.ReckonSouls(seconds, profile.BestStage, tables.Parameters) * speed / UsualSpeed);
        if (souls > 0)
            Money.Earn(role, EItemType.EIT_MONEY_SOUL, souls);
        role.Push(MessageID.MSG_OFFLINE_REWARD_NTF, new Msg_OfflineRewardNtf
        {
            gold = gold, soul = souls, stagebegin = (uint)begin, stageend = (uint)profile.Stage, time = (uint)Math.Min(seconds, int.MaxValue),
            mutil = (uint)speed, maxofftime = (uint)AwayRules.Longest(tables.Parameters), type = showNow ? 2u : 1u,
        });
    }
}
