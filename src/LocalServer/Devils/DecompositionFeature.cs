/*
 * Turns devils into materials and currency: Decompose checks each one and removes it from the
 * Roster, YieldOf lists what it is worth, and Money.Return pays the sums. Amounts are kept by
 * reason and item, because the answer shows them by reason while the payment adds them up by item.
 */
namespace LocalServer.Devils;

/// <summary>Takes devils apart into what others need to awaken and fuse, and gives back what went into them.</summary>
public sealed class DecompositionFeature(GameTables tables, RosterFeature units, Tasks tasks, Random random) : IFeature
{
    /// <summary>Why something comes out of a devil. Clients have a text for each.</summary>
    private enum Reason
    {
        Parts = 1,
        Awakening = 2,
        Souls = 3,
        Skill = 4,
    }

    [Request(MessageID.MSG_HERO_RESOLVE_REQ)]
    public Msg_HeroResolveAck Decompose(Role role, Msg_HeroResolveReq request)
    {
        var roster = role.Get<Roster>();
        var yields = new SortedDictionary<(Reason Reason, int Item), double>();
        foreach (ulong guid in request.guids)
        {
            var devil = roster.Get(guid);
            Refusal.Unless(units.IsDevil(devil) && devil.pos == 0 && devil.islock == 0, MessageRetCode.MRC_HERO_POSED);
            // With the devil gone from the roster, a guid that the request repeats fails in Get,
            // so no devil pays out twice. PaidFormOf still works for it, as the forms are looked
            // up by guid.
            roster.Units.Remove(devil);
            foreach (var (reason, item, count) in YieldOf(roster, devil).Where(part => part.Item != 0 && part.Count > 0))
                yields[(reason, item)] = yields.GetValueOrDefault((reason, item)) + count;
        }

        foreach (var item in yields.GroupBy(part => part.Key.Item, part => part.Value))
            Money.Return(role, (EItemType)item.Key, item.Sum());
        tasks.Note(role, new Deed(TaskCondition.TakeDevilApart, request.guids.Length));
        // Groups come in the order of Reason, the first part of the sorted key. ItemNum stops at
        // int.MaxValue, while the payment above takes the whole sum.
        return new Msg_HeroResolveAck
        {
            lists = [.. yields.GroupBy(part => part.Key.Reason).Select(group => new ResolveReward
            {
                flag = (uint)group.Key,
                rewards = [.. group.Select(part => new ItemData { ItemID = part.Key.Item, ItemNum = (int)Math.Min(part.Value, int.MaxValue) })],
            })],
        };
    }

    private IEnumerable<(Reason Reason, int Item, double Count)> YieldOf(Roster roster, HeroItem devil)
    {
        var row = units.RowOf(devil);
        if (tables.Rows<DevilDecomConfig>().FirstOrDefault(yield => yield.advance == row.advance && yield.qulity == row.quality) is { } parts)
        {
            yield return (Reason.Parts, parts.object_id, random.Next((int)parts.object_min, (int)parts.object_max + 1));
            yield return (Reason.Parts, parts.reward_id, random.Next((int)parts.reward_number + 1));
        }
        // Row n holds the price of going from awakening n to n + 1, so a devil at awakening 3
        // gives back rows 0, 1 and 2, each in the form in which it was paid. The magicka of these
        // steps isn't given back.
        foreach (var step in tables.Rows<HeroAwakeConfig>().Where(step => step.awakening < devil.awakelv && step.evolv == roster.PaidFormOf(devil, step.awakening)))
            yield return (Reason.Awakening, step.object_id, step.object_cost);
        yield return (Reason.Souls, (int)EItemType.EIT_MONEY_SOUL, GrowthFormulas.Cost(0, devil.soullv, GrowthFormulas.Soul, tables.Parameters));
        yield return (Reason.Skill, (int)EItemType.EIT_MONEY_MAGICKA,
            tables.Rows<SkillLevelExpendConfig>().Where(step => step.level < devil.skilllv).Sum(step => (double)step.magika_expend));
    }
}
