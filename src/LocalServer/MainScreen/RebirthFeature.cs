/*
 * Ends a role's current run: it checks the stage, charges diamonds if doubling is asked for, pays
 * souls for the stages passed, then sets stage and gold levels back. The payout reads the old
 * values, so the reset must stay last.
 */
namespace LocalServer.MainScreen;

/// <summary>Trades the stages of this life for souls.</summary>
public sealed class RebirthFeature(GameTables tables, Contracts contracts, SoulBonuses bonuses, Attacks attacks, Tasks tasks) : IFeature
{
    [Request(MessageID.MSG_HERO_REBIRTH_REQ)]
    public Msg_HeroRebirthAck Rebirth(Role role, Msg_HeroRebirthReq request)
    {
        var profile = role.Get<Profile>();
        Refusal.Unless(profile.Stage >= tables.Parameters[GameParameter.RebirthStage], MessageRetCode.MRC_NOT_ENOUGH_STAGE);
        if (request.bdouble != 0)
            Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, profile.Stage / 2);

        // The stage still being played isn't counted: at stage 101 the sum covers 1 to 100.
        double souls = Enumerable.Range(1, profile.Stage - 1).Sum(stage => StageFormulas.SoulOfStage(stage, tables.Parameters));
        // SoulBonuses reads goldlv, which the loop below clears. A bonus of 2,500 makes 1,000
        // souls 1,250, or 2,500 doubled.
        int bonus = contracts.Value(role, GameParameter.MoreSouls) + contracts.Value(role, GameParameter.MoreRebirthSouls) + bonuses.Of(role);
        Money.Earn(role, EItemType.EIT_MONEY_SOUL, Math.Floor(souls * (1 + (bonus / 10_000.0)) * (request.bdouble != 0 ? 2 : 1)));

        attacks.NoteBest(role);
        foreach (var unit in role.Get<Roster>().Units)
            unit.goldlv = 0;
        profile.Stage = 1;
        profile.Rebirths++;
        tasks.Note(role, new Deed(TaskCondition.Rebirth));
        return new Msg_HeroRebirthAck();
    }
}
