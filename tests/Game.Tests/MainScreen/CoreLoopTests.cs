/*
 * Plays a role's day by sending requests straight to the server, without the game's screen, and
 * checks the answers, the notices that come beside them and the units that remain. Tests prepare
 * the role with server.Change and then act through small helpers such as Summon, Merge, Place and
 * Raise, which wrap one request each. Units and Positions ask the server anew, so they show what
 * it keeps and not what an earlier answer claimed. Time is made to pass by moving
 * server.Clock.Now. Guids follow the order of adding, so guid 1 is the first unit that a test's
 * setup adds.
 */
using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>Summon, merge, fight, grow, be reborn: what a player does all day, through the protocol.</summary>
public sealed class CoreLoopTests : ProtocolTest
{
    [Fact]
    public void Summons_cost_energy_until_it_comes_back()
    {
        // The energy left is compared along with the result: the first summon leaves 19, the
        // twentieth 0.
        for (uint left = 20; left > 0; left--)
            Assert.Equal((0u, left - 1), (Summon(out _).result, left - 1));
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_HERO_TIMES, Summon(out _).result);
        // The first guide merges two of them.
        Assert.All(Units(), static unit => Assert.Equal(100001, unit.heroid));

        // Four seconds bring back exactly one, which is spent at once, so call is 0 again. times
        // is 21, so the refused summon wasn't counted.
        server.Clock.Now += TimeSpan.FromSeconds(4);
        var summoned = Summon(out ulong guid);
        Assert.Equal((0u, 0u, 1000ul, 21u), (summoned.result, summoned.call, summoned.lastrecovertime, summoned.times));
        Assert.Equal(21, Units().Count);
        Assert.Contains(Units(), unit => unit.guid == guid);
    }

    [Fact]
    public void Units_merge_up_to_the_devil_that_every_role_gets_first()
    {
        server.Change(RoleId, role =>
        {
            // Guids 1 and 2 are 100001, 3 to 6 are 100010.
            foreach (int hero in new[] { 100001, 100001, 100010, 100010, 100010, 100010 })
                role.Get<Roster>().Add(hero);
        });
        // Unequal units and a unit with itself are refused with different codes, and neither
        // refusal uses anybody up: 1 and 2 still merge below.
        Assert.Equal((uint)MessageRetCode.MRC_HRRO_COM_IDERROR, Merge(1, 3).result);
        Assert.Equal((uint)MessageRetCode.MRC_HRRO_COM_GUIDNOT, Merge(1, 1).result);

        var giggle = Merge(1, 2);
        Assert.Equal((0u, 100002u, false, 2u, 1u), (giggle.result, giggle.heroid, giggle.first, giggle.rewardnum, giggle.total));
        Assert.Equal(2, client.Told<CoinChangeNty>(MessageID.MSG_COIN_NTY)!.coinvalue);
        // Both parts are gone by now, so the same request finds neither.
        Assert.Equal((uint)MessageRetCode.MRC_HRRO_COM_GUIDNOT, Merge(1, 2).result);

        var first = Merge(3, 4);
        Assert.Equal((102002u, true), (first.heroid, first.first));
        // The test never writes this flag, so the 2 comes from the server.
        Assert.Equal(2u, client.Ask<Msg_ClientDataAck>(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq { ids = [HandbookModel.Flag] }).lists[0].value);
        // From the second devil on chance decides, so only the range of ids can be checked.
        var second = Merge(5, 6);
        Assert.False(second.first);
        Assert.InRange(second.heroid, 101001u, 104010u);
        // Whatever chance has brought, even another 102002, two devils don't merge.
        Assert.NotEqual(0u, Merge(first.guid3, second.guid3).result);
    }

    [Fact]
    public void Units_change_places_in_battle()
    {
        server.Change(RoleId, role =>
        {
            foreach (int hero in new[] { 100001, 100001, 100002 })
                role.Get<Roster>().Add(hero);
            role.Get<Profile>().BestStage = 5;
        });
        // Position 2 is still locked. BestStage 5 is enough to unlock it, but not position 3.
        Assert.Equal((uint)MessageRetCode.MRC_UNLOCK_HERO_POS, Place(1, 2));
        Assert.Equal(0u, client.Ask<Msg_HeroPlaceUnlockAck>(MessageID.MSG_HERO_PLACEUNLOCK_REQ, new Msg_HeroPlaceUnlockReq { place = 2 }).result);
        Assert.Equal((uint)MessageRetCode.MRC_HERO_PLACE_CONDTITION,
            client.Ask<Msg_HeroPlaceUnlockAck>(MessageID.MSG_HERO_PLACEUNLOCK_REQ, new Msg_HeroPlaceUnlockReq { place = 3 }).result);
        Assert.Equal([1, 2], client.Ask<Msg_HeroPlaceAck>(MessageID.MSG_HERO_PLACE_REQ, new Msg_HeroPlaceReq()).places);

        Assert.Equal((0u, 0u), (Place(1, 1), Place(3, 2)));
        // The numbers follow the guids, and 0 means not in battle: guid 1 fights at position 1,
        // guid 3 at 2.
        Assert.Equal([1, 0, 2], Positions());
        // Both are in battle, so they swap: guid 1 goes to position 2 and guid 3 to 1.
        Place(1, 2);
        Assert.Equal([2, 0, 1], Positions());
        // Guid 2 comes from outside and has no position to give in return, so guid 1 leaves the
        // battle.
        Place(2, 2);
        Assert.Equal([0, 2, 1], Positions());

        var merged = Merge(1, 2);
        Assert.Equal(0u, Place(merged.guid3, 2));
        Assert.Equal([1, 2], Positions());
    }

    [Fact]
    public void A_devil_never_fights_beside_its_equal_but_may_take_its_position()
    {
        server.Change(RoleId, role =>
        {
            // Opens the second position directly, without the request and its conditions.
            role.Get<Roster>().Positions.Add(2);
            foreach (int hero in new[] { 102002, 102002 })
                role.Get<Roster>().Add(hero);
        });
        Assert.Equal(0u, Place(1, 1));
        // An equal at another position is refused. At position 1 he replaces the first one
        // instead, so the two don't fight together.
        Assert.Equal((uint)MessageRetCode.MRC_POS_SAME_HERO, Place(2, 2));
        Assert.Equal(0u, Place(2, 1));
        Assert.Equal([0, 1], Positions());
    }

    /// <summary>A question whose answer was lost is asked again: the chest that it named still waits, but only once. The next one belongs to another fight.</summary>
    [Fact]
    public void Beginning_a_stage_again_and_again_brings_no_row_of_chests()
    {
        // Begins a fight without reporting its end, so calling it twice in a row repeats the
        // question.
        Msg_BattleStartAck Begin() => client.Ask<Msg_BattleStartAck>(MessageID.MSG_BATTLE_START_REQ, new Msg_BattleStartReq());
        var first = Begin();
        // A chest comes by chance, and a won stage makes the next question belong to a new fight.
        // The limit of 100 keeps bad luck from looping for ever.
        for (int i = 0; first.BoxItemID == 0 && i < 100; i++)
        {
            Report(first.CurStageid, first.randcode);
            first = Begin();
        }
        var again = Begin();
        Assert.NotEqual(0, first.BoxItemNum);
        Assert.Equal((first.BoxItemID, first.BoxItemNum), (again.BoxItemID, again.BoxItemNum));

        // Once the chest is taken, the same fight mustn't offer another. The test leaves the clock
        // alone during the next hundred questions, so none of them counts as a new fight.
        client.Send(MessageID.MSG_BATTLE_REWARD, new Msg_BattleReward { RewardType = 3, ItemID = (int)first.BoxItemID, ItemNum = first.BoxItemNum });
        for (int i = 0; i < 100; i++)
            Assert.Equal(0u, Begin().BoxItemID);

        bool isFound = false;
        for (int i = 0; i < 100 && !isFound; i++)
        {
            // Long enough to lose.
            server.Clock.Now += TimeSpan.FromSeconds(20);
            isFound = Begin().BoxItemID != 0;
        }
        Assert.True(isFound);
    }

    [Fact]
    public void A_stage_is_won_once_and_only_with_an_honest_report()
    {
        var start = client.Ask<Msg_BattleStartAck>(MessageID.MSG_BATTLE_START_REQ, new Msg_BattleStartReq());
        Assert.Equal(1u, start.CurStageid);
        // A wrong code or a wrong stage leaves the fight open, so the right report still counts
        // afterwards.
        Assert.Equal((uint)MessageRetCode.MRC_STAGE_DATA_ERROR, Report(1, start.randcode + 1).RetCode);
        Assert.Equal((uint)MessageRetCode.MRC_STAGE_DATA_ERROR, Report(2, start.randcode).RetCode);
        Assert.Equal(0u, Report(1, start.randcode).RetCode);
        Assert.Equal(12, client.Told<Msg_RoleExpNtf>(MessageID.MSG_ROLE_EXP_NTY)!.exp);
        // The code has been used up by the victory.
        Assert.Equal((uint)MessageRetCode.MRC_STAGE_DATA_ERROR, Report(1, start.randcode).RetCode);
        Assert.Equal(2u, client.Ask<Msg_BattleStartAck>(MessageID.MSG_BATTLE_START_REQ, new Msg_BattleStartReq()).CurStageid);

        Drop(EItemType.EIT_MONEY_GOLD, 20);
        Drop(EItemType.EIT_MONEY_GOLD, 1e9);
        Drop(EItemType.EIT_MONEY_GOLD, double.NaN);
        Drop(EItemType.EIT_MONEY_DIAMOND, 1000);
        // A line that closes with words unread takes back what was said last.
        client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        client.Dispose();
        (client, var role) = server.Play("Crumpet");
        // Of the gold only the 20 has arrived; 1e9 and NaN didn't count. The best stage is 2, but
        // after the new login the current one is 1.
        Assert.Equal((20, 50, 1ul, 2ul), (role.gold, role.coinlists.Single(coin => coin.kind == 4).count, role.curstageid, role.moststageid));
    }

    [Fact]
    public void The_way_back_up_is_shorter_and_never_leads_beyond_the_best_stage()
    {
        server.Change(RoleId, role => role.Get<Profile>().BestStage = 50);
        List<uint> stages = [];
        // Each round begins where the last report led. A leap past 50 ends the loop too, and the
        // last assertion catches it.
        for (uint stage = 1; stage < 50; stage = stages[^1])
        {
            var start = client.Ask<Msg_BattleStartAck>(MessageID.MSG_BATTLE_START_REQ, new Msg_BattleStartReq());
            Assert.Equal(stage, start.CurStageid);
            stages.Add(Report(stage, start.randcode).CurStageid);
        }
        Assert.Equal([4u, 7u, 10u, 13u], stages.Take(4));
        // Leaps of three lead from 1 to 1 + 10 * 3 = 31, which is why 30 is missing; from there it
        // goes one by one.
        Assert.Equal([31u, 32u, 33u], stages.Where(static stage => stage is >= 30 and <= 33));
        Assert.Equal(50u, stages[^1]);
    }

    [Fact]
    public void Gold_and_souls_raise_devils_and_a_rebirth_keeps_the_souls()
    {
        server.Change(RoleId, role =>
        {
            role.Get<Roster>().Add(102002);
            Money.Earn(role, EItemType.EIT_MONEY_GOLD, 100_000);
            Money.Earn(role, EItemType.EIT_MONEY_SOUL, 100_000);
            role.Get<Profile>().Stage = role.Get<Profile>().BestStage = 41;
        });
        Assert.Equal(10ul, Raise(GrowthFormulas.Gold, 10).level);
        Assert.Equal(12ul, Raise(GrowthFormulas.Gold, 2).level);
        // This is the price of all twelve levels together: 10 and then 2 must cost as much as 12
        // at once.
        double paid = GrowthFormulas.Cost(0, 12, GrowthFormulas.Gold, server.Tables.Parameters);
        Assert.Equal(100_000 - paid, client.Told<GoldNotify>(MessageID.MSG_GOLD_NOTIFY)!.gold);
        // 12 + 139 = 151 is beyond the highest level, while 12 + 138 = 150 fails only for want of
        // gold. The level is checked before the price, or both would give the second code.
        Assert.Equal((uint)MessageRetCode.MRC_SKILL_MAX_LEVEL, Raise(GrowthFormulas.Gold, 139).result);
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_ITEM, Raise(GrowthFormulas.Gold, 138).result);

        Raise(GrowthFormulas.Soul, 2);
        client.Ask<Msg_HeroSoulRcAck>(MessageID.MSG_HERO_SOULRC_REQ, new Msg_HeroSoulRcReq { guid = 1 });
        // Taking the soul levels back returns their whole price.
        Assert.Equal(100_000, client.Told<SoulNotify>(MessageID.MSG_SOUL_NOTIFY)!.soul);

        Raise(GrowthFormulas.Soul, 1);
        Assert.Equal(0u, client.Ask<Msg_HeroRebirthAck>(MessageID.MSG_HERO_REBIRTH_REQ, new Msg_HeroRebirthReq()).result);
        // One soul level has just been paid, so the rebirth must bring in more than that price.
        Assert.True(client.Told<SoulNotify>(MessageID.MSG_SOUL_NOTIFY)!.soul > 100_000);
        Assert.Equal((0, 1), (Units()[0].goldlv, Units()[0].soullv));
        // After the rebirth the role's stage no longer suffices for another one.
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_STAGE, client.Ask<Msg_HeroRebirthAck>(MessageID.MSG_HERO_REBIRTH_REQ, new Msg_HeroRebirthReq()).result);
    }

    [Fact]
    public void Devils_awaken_and_fuse_at_the_expense_of_others()
    {
        server.Change(RoleId, role =>
        {
            for (int i = 0; i < 16; i++)
                role.Get<Roster>().Add(102002);
            foreach (int kind in new[] { 3, 4, 6 })
                Money.Earn(role, (EItemType)kind, 1_000_000);
            // Guid 16 is locked, which must keep him from being used up.
            role.Get<Roster>().Units[^1].islock = 1;
            role.Get<Profile>().BestStage = 60;
        });
        Assert.Equal((uint)MessageRetCode.MRC_HERO_AWAEK_COST, Awaken(2, 16).result);
        Assert.Equal((uint)MessageRetCode.MRC_INVALID_GUID, Awaken(2, 2).result);
        // Neither the locked one nor the one named twice has cost anything: all 16 are still
        // there.
        Assert.Equal(15 + 1, Units().Count);
        // Guids 2 to 11 are used up, so 1 and 12 to 16 remain.
        Assert.Equal(10u, Awaken(2, 3, 4, 5, 6, 7, 8, 9, 10, 11).awake);
        Assert.Equal(6, Units().Count);

        Assert.Equal(0u, client.Ask<Msg_HeroFuseAck>(MessageID.MSG_HERO_FUSE_REQ, new Msg_HeroFuseReq { guid = 1, costguids = [12, 13] }).result);
        var fused = client.Told<HeroChangeNty>(MessageID.MSG_HERO_CHANGE_NTY)!.ChangeLists.Single();
        // The fusion raises evolv to 1 and sets the ten awakenings back to 0.
        Assert.Equal((1ul, 102002, 1, 0), (fused.guid, fused.heroid, fused.evolv, fused.awakelv));

        var parts = client.Ask<Msg_HeroResolveAck>(MessageID.MSG_HERO_RESOLVE_REQ, new Msg_HeroResolveReq { guids = [14, 15] }).lists;
        Assert.InRange(parts.Single().rewards[0].ItemNum, 6, 10);
        Assert.Equal([1ul, 16ul], Units().Select(unit => unit.guid));

        Msg_HeroAwakeAck Awaken(params ulong[] guids) =>
            client.Ask<Msg_HeroAwakeAck>(MessageID.MSG_HERO_AWAKE_REQ, new Msg_HeroAwakeReq { guid = 1, costguids = guids });
    }

    [Fact]
    public void Handed_over_awakenings_give_back_the_stones_that_were_paid_for_them()
    {
        server.Change(RoleId, role =>
        {
            // The heir has been fused once, where great stones are paid.
            role.Get<Roster>().Add(102002).awakelv = 3;
            (role.Get<Roster>().Add(102002).evolv, role.Get<Profile>().BestStage) = (1, 60);
            Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 1_000_000);
            Money.Earn(role, (EItemType)CoinEnum.AwakeningStone, 1_000_000);
        });
        // Guid 1 hands his three awakenings to guid 2, so their price now comes back when guid 2
        // is resolved.
        Assert.Equal(3ul, client.Ask<Msg_HeroInheritAck>(MessageID.MSG_HERO_INHERIT_REQ, new Msg_HeroInheritReq { guid1 = 1, guid2 = 2 }).awake);

        var back = client.Ask<Msg_HeroResolveAck>(MessageID.MSG_HERO_RESOLVE_REQ, new Msg_HeroResolveReq { guids = [2] }).lists;

        // Judged by his own fusion, guid 2 would give back great stones for levels that were paid
        // in common ones. Only the common kind may come.
        Assert.Equal([(int)CoinEnum.AwakeningStone], back.Single(static part => part.flag == 2).rewards.Select(static reward => reward.ItemID));
    }

    /// <summary>An update may have taken a row away.</summary>
    [Fact]
    public void Units_that_no_table_knows_any_more_are_in_nobodys_way()
    {
        server.Change(RoleId, static role =>
        {
            for (int i = 0; i < 100; i++)
                role.Get<Roster>().Add(199_999);
        });

        // A hundred units would overfill the floor if those without a row were counted.
        Assert.Equal(0u, Summon(out _).result);
    }

    [Fact]
    public void A_contract_changes_the_numbers_of_the_game_and_a_bought_function_runs_out()
    {
        server.Change(RoleId, role =>
        {
            Money.Earn(role, (EItemType)CoinEnum.CompoundAnima, 1000);
            role.Get<Profile>().BestStage = 22;
        });
        Assert.Equal(1, client.Ask<Msg_SkillLevelAck>(MessageID.MSG_SKILL_LEVEL_REQ, new Msg_SkillLevelReq { skillid = 3002 }).level);
        Assert.Equal(25u, client.Ask<Msg_HeroMaxSizeAck>(MessageID.MSG_HERO_MAXSIZE_REQ, new Msg_HeroMaxSizeReq()).size);
        Assert.Equal((int)MessageRetCode.MRC_SKILL_UNLOCK_LEVEL, client.Ask<Msg_SkillLevelAck>(MessageID.MSG_SKILL_LEVEL_REQ, new Msg_SkillLevelReq { skillid = 3004 }).result);

        // The first half hour is there from the start.
        Assert.Equal(0u, Switch(1));
        PlayFor(1800);
        Assert.Equal((uint)MessageRetCode.MRC_FUCN_TIMEOUT, Switch(1));
        Assert.Equal(0u, client.Ask<Msg_FuncTimeAdsAck>(MessageID.MSG_FUNC_ADS_REQ, new Msg_FuncTimeAdsReq { type = 1 }).result);
        Assert.Equal(1800, client.Told<FuncChangeNty>(MessageID.MSG_FUNC_CHANGE_NTF)!.ntimeout);
        Assert.Equal(0u, Switch(1));
        PlayFor(1000);
        // Switching off what is already off is refused, and the time that is left survives the
        // pause.
        Assert.Equal((0u, (uint)MessageRetCode.MRC_FUCN_SWITCH, 0u), (Switch(0), Switch(0), Switch(1)));
        // No heartbeat is sent in these five hours, so they use up nothing.
        server.Clock.Now += TimeSpan.FromHours(5);
        PlayFor(700);
        server.Change(RoleId, role => server.Rewards.Give(role, 521, 1));
        // 1800 - 1000 - 700 leaves 100, and the reward adds 1800.
        Assert.Equal(1900, client.Told<FuncChangeNty>(MessageID.MSG_FUNC_CHANGE_NTF)!.ntimeout);
        PlayFor(1900);
        Assert.Equal((uint)MessageRetCode.MRC_FUCN_TIMEOUT, Switch(1));

        // Passes the time in steps of at most 100 seconds with a heartbeat before each, because a
        // long silence like the five hours above isn't counted. The round with left at 0 moves no
        // clock but reports the step before it. It is reached only if seconds is a multiple of
        // 100: 250 would go 250, 150, 50 and stop.
        void PlayFor(int seconds)
        {
            for (int left = seconds; left >= 0; left -= 100)
            {
                client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
                server.Clock.Now += TimeSpan.FromSeconds(Math.Min(left, 100));
            }
        }

        uint Switch(uint flag) => client.Ask<Msg_FuncChangeAck>(MessageID.MSG_FUNC_CHANGE_REQ, new Msg_FuncChangeReq { functype = 1, flag = flag }).result;
    }

    /// <summary>
    /// guid is filled from the answer even if the summon was refused, so it means something only
    /// when result is 0.
    /// </summary>
    private Msg_HeroCallAck Summon(out ulong guid)
    {
        var answer = client.Ask<Msg_HeroCallAck>(MessageID.MSG_HERO_CALL_REQ, new Msg_HeroCallReq());
        guid = answer.gmid;
        return answer;
    }

    /// <summary>
    /// On success guid3 of the answer names the new unit, and both old guids are gone.
    /// </summary>
    private Msg_HeroComAck Merge(ulong first, ulong second) =>
        client.Ask<Msg_HeroComAck>(MessageID.MSG_HERO_COM_REQ, new Msg_HeroComReq { guid1 = first, guid2 = second });

    private uint Place(ulong guid, uint position) =>
        client.Ask<Msg_HeroPosAck>(MessageID.MSG_HERO_POS_REQ, new Msg_HeroPosReq { guid = guid, pos = position }).result;

    private Msg_HeroLevelAck Raise(int kind, ulong levels) =>
        client.Ask<Msg_HeroLevelAck>(MessageID.MSG_HERO_LEVEL_REQ, new Msg_HeroLevelReq { guid = 1, type = (ulong)kind, level = levels });

    /// <summary>
    /// md5 first holds the fight's code, so that the hash covers it, and is then overwritten by
    /// that hash. The code itself isn't sent: the server has to put in the one it gave out to get
    /// the same hash. Hashing before the code is in place would spoil each report.
    /// </summary>
    private Msg_BattleEndAck Report(uint stage, uint code)
    {
        var report = new Msg_BattleEndReq { RoleID = RoleId, StageID = stage, BattleTime = 9, md5 = code.ToString() };
        report.md5 = EXTool.GetProtoMD5(report);
        return client.Ask<Msg_BattleEndAck>(MessageID.MSG_BATTLE_END_REQ, report);
    }

    /// <summary>
    /// Nothing answers this message, so a caller has to ask something else before relying on its
    /// effect.
    /// </summary>
    private void Drop(EItemType kind, double count) =>
        client.Send(MessageID.MSG_BATTLE_REWARD, new Msg_BattleReward { RewardType = 1, ItemID = (int)kind, ItemNum = count });

    private List<HeroItem> Units() => client.Ask<Msg_HeroListAck>(MessageID.MSG_HERO_LIST_REQ, new Msg_Request()).lists;

    /// <summary>
    /// The request is sent when Positions is called; only the picking of pos waits for the
    /// enumeration. Call it again after a change.
    /// </summary>
    private IEnumerable<int> Positions() => Units().Select(unit => unit.pos);
}
