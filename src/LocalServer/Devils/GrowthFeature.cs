/*
 * Sells gold and soul levels, and turns soul levels back into souls for diamonds. Both requests
 * price levels with GrowthFormulas.Cost, which takes the level to start from and the number of
 * levels. Payment comes before the level changes, since the price depends on the old level.
 */
namespace LocalServer.Devils;

/// <summary>Raises devils by gold and by souls, and takes the souls out again.</summary>
public sealed class GrowthFeature(GameTables tables, RosterFeature units, AwakeTable awakenings, Tasks tasks) : IFeature
{
    [Request(MessageID.MSG_HERO_LEVEL_REQ)]
    public Msg_HeroLevelAck Raise(Role role, Msg_HeroLevelReq request)
    {
        var devil = role.Get<Roster>().Get(request.guid);
        Refusal.Unless(units.IsDevil(devil) && request.type is GrowthFormulas.Gold or GrowthFormulas.Soul, MessageRetCode.MRC_INVALID_GUID);
        bool isGold = request.type == GrowthFormulas.Gold;
        // Refers to the devil's own field, so the addition below changes the stored level and not
        // a copy.
        ref int level = ref isGold ? ref devil.goldlv : ref devil.soullv;
        var limits = awakenings.Of(devil);
        int most = isGold ? limits.goldlv_max : limits.soullv_max;
        // The range is checked first so that the later casts to int lose nothing, and the sum is a
        // long so that it can't overflow. At level 95 of 100, 5 more levels pass and 6 are
        // refused.
        Refusal.Unless(request.level is > 0 and <= int.MaxValue && level + (long)request.level <= most, MessageRetCode.MRC_SKILL_MAX_LEVEL);

        Money.Spend(role, (EItemType)request.type, GrowthFormulas.Cost(level, (int)request.level, (int)request.type, tables.Parameters));
        level += (int)request.level;
        if (isGold)
            tasks.Note(role, new Deed(TaskCondition.RaiseGoldLevel, (int)request.level), new Deed(TaskCondition.ReachGoldLevel, level));
        else
            tasks.Note(role, new Deed(TaskCondition.RaiseSoulLevel, (int)request.level));
        return new Msg_HeroLevelAck { guid = devil.guid, type = request.type, level = (ulong)level };
    }

    /// <summary>Gives back every soul that went into the devil.</summary>
    [Request(MessageID.MSG_HERO_SOULRC_REQ)]
    public Msg_HeroSoulRcAck RecycleSouls(Role role, Msg_HeroSoulRcReq request)
    {
        var devil = role.Get<Roster>().Get(request.guid);
        Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, GrowthFormulas.RecyclePrice(devil.soullv));
        // Has to be worked out before the level is cleared, or it would be the cost of no levels.
        double souls = GrowthFormulas.Cost(0, devil.soullv, GrowthFormulas.Soul, tables.Parameters);
        devil.soullv = 0;
        Money.Return(role, EItemType.EIT_MONEY_SOUL, souls);
        return new Msg_HeroSoulRcAck { guid = devil.guid, soul = souls };
    }
}
