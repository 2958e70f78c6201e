namespace LocalServer.MainScreen;

/// <summary>The egg that lies on a role's board.</summary>
public sealed class Egg : IRoleState
{
    public static string Name => "egg";

    /// <summary>What is in it; 0 when there is none.</summary>
    public int Content;

    /// <summary>The first one opens without a video.</summary>
    public bool HadOne;
    public int Opened;

    /// <summary>In seconds of the server clock.</summary>
    public long LastAt;
}

/// <summary>Lets an egg appear now and then after a merge. A video opens it.</summary>
public sealed class EggFeature(GameTables tables, Rewards rewards, Tasks tasks, TimeProvider clock, Random random) : IFeature
{
    private const int MergesBeforeFirst = 10;

    /// <returns>What lies in the new egg, 0 for no egg, and whether it is the role's first.</returns>
    public (int Content, bool IsFirst) MayAppear(Role role, int merges)
    {
        var egg = role.Get<Egg>();
        long now = clock.Seconds;
        egg.LastAt = Math.Min(egg.LastAt, now);
        if (merges < MergesBeforeFirst || now - egg.LastAt < tables.Parameters[GameParameter.EggPause] || random.Next(100) >= tables.Parameters[GameParameter.EggChance])
            return default;

        var profile = role.Get<Profile>();
        // Of each kind only the best that the role has reached: yesterday's gold is worth nothing today.
        var choice = tables.Rows<EggRule>().Where(rule => rule.level <= profile.Level && rule.best_stage <= profile.BestStage)
            .GroupBy(static rule => rule.object_id).Select(static kind => kind.MaxBy(static rule => rule.best_stage)!).ToArray();
        bool isFirst = !egg.HadOne;
        (egg.Content, egg.LastAt, egg.HadOne) = (random.Draw(choice, rule => rule.weight).ID, now, true);
        return (egg.Content, isFirst);
    }

    [Request(MessageID.MSG_HERO_ADS_DATA_REQ)]
    public Msg_HeroAdsDataAck Show(Role role, Msg_Request request)
    {
        var egg = role.Get<Egg>();
        return new Msg_HeroAdsDataAck { id = (uint)egg.Content, times = (uint)egg.Opened };
    }

    [Request(MessageID.MSG_HERO_ADS_GET_REQ)]
    public Msg_HeroAdsGetAck Open(Role role, Msg_Request request)
    {
        var egg = role.Get<Egg>();
        // A client that lost the answer asks again, and goes on asking until it hears that all is paid.
        if (tables.Find<EggRule>(egg.Content) is not { } content)
            return new Msg_HeroAdsGetAck();
        egg.Content = 0;
        if (egg.Opened++ > 0)
            tasks.Note(role, new Deed(TaskCondition.WatchVideo));
        return new Msg_HeroAdsGetAck { rewards = [rewards.Give(role, content.object_id, content.number)] };
    }
}
