/*
 * Spends devils and currency to raise a devil's awakening, skill or form, and moves awakenings
 * between two devils. Awaken, RaiseSkill and Fuse share one path: Consume checks the offered
 * devils against a CardCostConfig row, removes them from the Roster and returns how many steps
 * they buy; then the currency is paid and the devil changed. Inherit consumes no devil: it charges
 * currency and leaves the exchange to Roster.HandOver.
 */
namespace LocalServer.Devils;

/// <summary>Everything that lets a devil grow at the expense of others: awakening, skills, fusion, inheritance.</summary>
public sealed class MaterialFeature(GameTables tables, RosterFeature units, AwakeTable awakenings, Tasks tasks) : IFeature
{
    /// <summary>One awakening for each full set of devils.</summary>
    [Request(MessageID.MSG_HERO_AWAKE_REQ)]
    public Msg_HeroAwakeAck Awaken(Role role, Msg_HeroAwakeReq request)
    {
        var devil = role.Get<Roster>().Get(request.guid);
        // The card rule of the present awakening holds for the whole request, even when it buys
        // several steps.
        int steps = Consume(role, devil, request.costguids, awakenings.Of(devil).card_cost);
        Refusal.Unless(devil.awakelv + steps <= HeroAwakeConfig.LastAwakening, MessageRetCode.MRC_HERO_AWAKE_MAX);
        for (int step = 0; step < steps; step++)
        {
            // The row is looked up anew in each round because every step has its own price: two
            // steps from awakening 3 pay rows 3 and 4.
            Pay(role, awakenings.Of(devil));
            // PaidForms needs no entry here: for awakenings beyond the stored array, PaidFormOf
            // falls back to the devil's own form.
            devil.awakelv++;
        }
        tasks.Note(role, new Deed(TaskCondition.AwakenDevil, steps));
        return new Msg_HeroAwakeAck { guid = devil.guid, awake = (uint)devil.awakelv };
    }

    [Request(MessageID.MSG_HERO_SKILLLV_REQ)]
    public Msg_HeroSkillLvAck RaiseSkill(Role role, Msg_HeroSkillLvReq request)
    {
        var devil = role.Get<Roster>().Get(request.guid);
        Refusal.Unless(devil.awakelv >= tables.Parameters[GameParameter.SkillAwakening] || devil.evolv > 0, MessageRetCode.MRC_NOT_ENOUGH_AWAKLV);
        int steps = Consume(role, devil, request.costguids, SkillPrice(devil.skilllv).card_cost);
        // Steps are limited by what the awakening still allows and by CountAlike for the present
        // skill level, since Consume has checked the devils by the card rule of that level alone.
        int most = Math.Min(awakenings.Of(devil).skillv_max - devil.skilllv, SkillLevelExpendConfig.CountAlike(tables.Rows<SkillLevelExpendConfig>(), devil.skilllv));
        Refusal.Unless(steps <= most, MessageRetCode.MRC_SKILL_MAX_LEVEL);
        // The increment yields the old level, so skill 3 with two steps pays rows 3 and 4 and ends
        // at 5. Decomposition counts on this when it sums the rows below the skill level.
        for (int step = 0; step < steps; step++)
            Money.Spend(role, EItemType.EIT_MONEY_MAGICKA, SkillPrice(devil.skilllv++).magika_expend);
        tasks.Note(role, new Deed(TaskCondition.RaiseSkill, steps));
        return new Msg_HeroSkillLvAck { guid = devil.guid, skilllv = (uint)devil.skilllv };
    }

    /// <summary>The devil becomes the next form of its family. Its new shape follows the answer as a notice.</summary>
    [Request(MessageID.MSG_HERO_FUSE_REQ)]
    public Msg_HeroFuseAck Fuse(Role role, Msg_HeroFuseReq request)
    {
        var devil = role.Get<Roster>().Get(request.guid);
        Refusal.Unless(role.Get<Profile>().BestStage >= tables.Parameters[GameParameter.FusionStage], MessageRetCode.MRC_NOT_ENOUGH_STAGE);
        Refusal.Unless(devil.awakelv >= HeroAwakeConfig.LastAwakening && devil.evolv < HeroAwakeConfig.LastEvolution, MessageRetCode.MRC_NOT_ENOUGH_AWAKLV);
        // Read before the awakening is reset, because the row depends on both form and awakening.
        var price = awakenings.Of(devil);
        Refusal.Unless(Consume(role, devil, request.costguids, price.card_cost) == 1, MessageRetCode.MRC_HERO_FUSE_COST);
        Pay(role, price);

        devil.awakelv = 0;
        // Old entries would otherwise be taken for the forms of awakenings that the new form has
        // yet to pay.
        role.Get<Roster>().PaidForms.Remove(devil.guid);
        // The first fusion, from form 0 to 1, keeps the heroid. From form 2 on, the devil takes
        // the advance_id of the row it had until now.
        if (++devil.evolv >= 2)
            devil.heroid = units.RowOf(devil).advance_id;
        role.Get<Roster>().EverOwned.Add(devil.heroid);
        role.Push(MessageID.MSG_HERO_CHANGE_NTY, new HeroChangeNty { ChangeLists = [devil] });
        return new Msg_HeroFuseAck { guid = devil.guid };
    }

    /// <summary>Hands the first devil's awakenings on to the second one.</summary>
    [Request(MessageID.MSG_HERO_INHERIT_REQ)]
    public Msg_HeroInheritAck Inherit(Role role, Msg_HeroInheritReq request)
    {
        var giver = role.Get<Roster>().Get(request.guid1);
        var heir = role.Get<Roster>().Get(request.guid2);
        // The strict comparison of awakenings also rules out naming one devil as both giver and
        // heir, and keeps the diamond price below positive.
        bool isPossible = units.IsDevil(giver) && units.IsDevil(heir) && heir.islock == 0 && heir.awakelv < giver.awakelv
            && units.RowOf(heir).advance <= units.RowOf(giver).advance;
        Refusal.Unless(isPossible, MessageRetCode.MRC_INVALID_TARGET_ID);

        var price = awakenings.Of(giver);
        Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, (giver.awakelv - heir.awakelv) * HeroAwakeConfig.DiamondsToInherit);
        if (price.inherit_object_id != 0)
            Money.Spend(role, (EItemType)price.inherit_object_id, price.inherit_object_cost);
        // The heir's own awakenings are replaced, not added to: a giver at 5 and an heir at 2 end
        // at 0 and 5. The price had to be read before this.
        role.Get<Roster>().HandOver(giver, heir);
        return new Msg_HeroInheritAck { guid1 = giver.guid, guid2 = heir.guid, awake = (ulong)heir.awakelv };
    }

    private static void Pay(Role role, HeroAwakeConfig price)
    {
        Money.Spend(role, EItemType.EIT_MONEY_MAGICKA, price.magicka_cost);
        if (price.object_id != 0)
            Money.Spend(role, (EItemType)price.object_id, price.object_cost);
    }

    private SkillLevelExpendConfig SkillPrice(int level) =>
        tables.Rows<SkillLevelExpendConfig>().FirstOrDefault(row => row.level == level) ?? throw new Refusal(MessageRetCode.MRC_SKILL_MAX_LEVEL);

    /// <returns>How many steps the consumed devils are worth.</returns>
    private int Consume(Role role, HeroItem devil, ulong[] guids, int cardCost)
    {
        var roster = role.Get<Roster>();
        var rule = tables.Find<CardCostConfig>(cardCost) ?? throw new Refusal(MessageRetCode.MRC_HERO_AWAEK_COST);
        Refusal.Unless(units.IsDevil(devil) && guids.Length > 0 && guids.Length % rule.hero_number == 0, MessageRetCode.MRC_HERO_AWAEK_COST);
        var row = units.RowOf(devil);
        foreach (ulong guid in guids)
        {
            var material = roster.Get(guid);
            var materialRow = units.RowOf(material);
            bool isAllowed = material != devil && MaterialRules.IsFree(material, materialRow) && MaterialRules.Fits(rule, material, materialRow, row);
            Refusal.Unless(isAllowed, MessageRetCode.MRC_HERO_AWAEK_COST);
            // Removing at once makes a repeated guid fail in Get, so one devil can't count twice
            // towards a set.
            roster.Units.Remove(material);
        }
        // Divides without remainder thanks to the check above: six devils at two a set are worth
        // three steps.
        return guids.Length / rule.hero_number;
    }
}
