/*
 * Sends requests to the server as a single role and checks its answers and notices, with no game
 * in between. Give and server.Change prepare the role, client.Ask returns the answer to a request,
 * and client.Told reads what the server reported unasked. Some tests overwrite rows in
 * server.Tables or move server.Clock, so that chances, prices and days can be foreseen. The last
 * test calls the price formulas directly.
 */
using LocalServer.Devils;
using LocalServer.Equipment;
using LocalServer.Player;

namespace GameTests.Equipment;

/// <summary>Artifacts, the handbook and the exchange, through the protocol.</summary>
public sealed class BelongingsTests : ProtocolTest
{
    [Fact]
    public void Artifacts_are_worn_strengthened_until_they_break_and_taken_apart()
    {
        server.Change(RoleId, role =>
        {
            foreach (int kind in new[] { 3, 4, 11, 12 })
                Money.Earn(role, (EItemType)kind, 1_000_000);
        });
        Give(705001, 1);
        Give(704001, 1);
        Give(511, 3);
        // Three pieces of 511 are reported as three entries, not as one with a count. The gifts
        // before them became guid 1 (705001) and guid 2 (704001), which the requests below use.
        Assert.Equal(3, client.Told<EquipChangeNty>(MessageID.MSG_EQUIP_CHANGE_NTY)!.ChangeLists.Count);

        Assert.Equal(0ul, client.Ask<Msg_EquipUseAck>(MessageID.MSG_EQUIP_USE_REQ, new Msg_EquipUseReq { guid = 1 }).result);
        Assert.Equal((ulong)MessageRetCode.MRC_EQUIP_ID_EQUIPED, client.Ask<Msg_EquipUseAck>(MessageID.MSG_EQUIP_USE_REQ, new Msg_EquipUseReq { guid = 2 }).result);

        var washed = client.Ask<Msg_EquipWashAck>(MessageID.MSG_EQUIP_WASH_REQ, new Msg_EquipWashReq { guid = 1, indexs = [1, 2], type = 2 });
        Assert.Equal(0ul, washed.result);
        Assert.Equal(4, client.Told<EquipChangeNty>(MessageID.MSG_EQUIP_CHANGE_NTY)!.ChangeLists.Single().randattrids.Length);

        // In a new answer broken and result are 0, which lets the loop begin. It ends with a break
        // or a refusal, and 500 only keeps it from running on forever. The chances come from the
        // tables, so either end is accepted, and a repair is asked for only after a break.
        var attempt = new Msg_EquipStrengthAck();
        for (int i = 0; i < 500 && attempt.broken == 0 && attempt.result == 0; i++)
            attempt = client.Ask<Msg_EquipStrengthAck>(MessageID.MSG_EQUIP_STRENGTH_REQ, new Msg_EquipStrengthReq { guid = 1 });
        Assert.True(attempt.broken == 1 || attempt.result == (uint)MessageRetCode.MRC_SKILL_MAX_LEVEL);
        if (attempt.broken == 1)
            Assert.Equal(0u, client.Ask<Msg_EquipRecoverAck>(MessageID.MSG_EQUIP_RECOVER_REQ, new Msg_EquipRecoverReq { guid = 1, type = 2 }).result);

        Assert.Equal(20u, client.Ask<Msg_EquipResolveAck>(MessageID.MSG_EQUIP_RESOLVE_REQ, new Msg_EquipResolveReq { guids = [2] }).resolve12);
        var book = client.Ask<Msg_CollectListAck>(MessageID.MSG_COLLECT_LIST_REQ, new Msg_Request());
        // The only 704001 was taken apart two lines above, and the handbook has to remember it all
        // the same.
        Assert.Contains(704001u, book.equipids);
    }

    /// <summary>What the window says of the present level holds: here every blow succeeds or breaks, and level 10 can be reached.</summary>
    [Fact]
    public void Strengthening_has_the_chances_of_the_present_level()
    {
        Give(701001, 20);
        server.Change(RoleId, role =>
        {
            role.Get<Armoury>().Artifacts.ForEach(static artifact => artifact.StrengthLvl = 9);
            Money.Earn(role, EItemType.EIT_MONEY_MAGICKA, 1_000_000);
            Money.Earn(role, (EItemType)11, 1_000_000);
        });
        // 5000 and 5000 add up to 10,000, so at level 9 no blow can end without success or break.
        // Only this row is changed: chances taken from another level would show up as other
        // results.
        var present = server.Tables.Rows<ArtifactIntensifyConfig>().First(static step => step.level == 9);
        (present.success_rate, present.broken_rate) = (5000, 5000);
        // One blow for each of the 20 artifacts; ToArray sends the requests here, once. If the
        // blows are independent, all of them falling the same way happens about once in 500,000
        // runs.
        var blows = Enumerable.Range(1, 20).Select(guid => client.Ask<Msg_EquipStrengthAck>(MessageID.MSG_EQUIP_STRENGTH_REQ, new Msg_EquipStrengthReq { guid = (ulong)guid })).ToArray();
        Assert.Equal([(0u, 1u, 9u), (1u, 0u, 10u)], blows.Select(static blow => (blow.success, blow.broken, blow.strengthlv)).Distinct().Order());
    }

    [Fact]
    public void Each_further_place_for_an_artifact_has_its_price_until_all_are_open()
    {
        var prices = new List<double>();
        double left = 0;
        // Buys until the server refuses. The refused round is recorded as well, which is why the
        // expected prices end with 0: ten places were sold and the eleventh try cost nothing.
        for (uint refusal = 0; refusal == 0;)
        {
            // 10,000 a round is more than the dearest place at 2000, so the refusal can't come
            // from an empty wallet.
            server.Change(RoleId, static role => Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 10_000));
            server.Change(RoleId, role => left = role.Get<Wallet>().Has(EItemType.EIT_MONEY_DIAMOND));
            refusal = client.Ask<Msg_EquipPosBuyAck>(MessageID.MSG_EQUIP_POSBUY_REQ, new Msg_EquipPosBuyReq()).result;
            server.Change(RoleId, role => prices.Add(left - role.Get<Wallet>().Has(EItemType.EIT_MONEY_DIAMOND)));
        }
        Assert.Equal([50, 100, 150, 250, 400, 600, 900, 1200, 1600, 2000, 0], prices);
    }

    /// <summary>More than fits into one answer must not lock its owner out.</summary>
    [Fact]
    public void Who_has_hoarded_for_years_still_gets_in_and_hears_of_everything()
    {
        server.Change(RoleId, role =>
        {
            for (int i = 0; i < 6000; i++)
                role.Get<Roster>().Add(102002).goldlv = 300;
            // The last of the 6000 gets a position. He must be in the login answer itself, as the
            // check on guid 6000 looks nowhere else.
            role.Get<Roster>().Units[^1].pos = 1;
        });
        for (int i = 0; i < 20; i++)
            Give(705001, 100);

        var (back, role) = server.Play("Crumpet");
        using (back)
        {
            Assert.Equal(1, role.herolists.Single(unit => unit.guid == 6000).pos);
            // The notices are read only after this answer, which gives those sent before it time
            // to arrive.
            back.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
            // Counts the login answer and the later notices together, each guid once, so a unit
            // told twice can't hide a missing one.
            Assert.Equal(6000, role.herolists.Concat(Told<HeroChangeNty>(MessageID.MSG_HERO_CHANGE_NTY).SelectMany(notice => notice.ChangeLists)).DistinctBy(unit => unit.guid).Count());
            Assert.Equal(2000, role.EquipLists.Concat(Told<EquipChangeNty>(MessageID.MSG_EQUIP_CHANGE_NTY).SelectMany(notice => notice.ChangeLists)).DistinctBy(item => item.Guid).Count());
        }

        IEnumerable<T> Told<T>(MessageID id) where T : class, new() =>
            back.Notices.Where(notice => notice.Header.Id == id).Select(notice => MessageCodec.Deserialize<T>(notice.Body));
    }

    [Fact]
    public void A_milestone_of_the_handbook_is_paid_once()
    {
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_COND, Claim(2001).result);
        Give(102002, 2);
        Assert.Equal([2001u], client.Ask<Msg_CollectListAck>(MessageID.MSG_COLLECT_LIST_REQ, new Msg_Request()).identification2s);
        // Tuple parts are evaluated from left to right, so Claim has filled paid before its
        // rewards are read. Moving it to the end would not compile.
        Assert.Equal((0u, 4, 20), (Claim(2001, out var paid).result, paid.rewards[0].ItemID, paid.rewards[0].ItemNum));
        Assert.Equal((uint)MessageRetCode.MRC_REWARD_GETED, Claim(2001).result);
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_COND, Claim(2002).result);
    }

    [Fact]
    public void The_books_keep_their_promise_and_one_draw_a_day_is_free()
    {
        // A second draw costs all that a new role has.
        server.Tables.Find<ExchangeOfficeConfig>(5011)!.ticket_number = 50;
        // This draw is free. The next one from 5011 costs the 50 set above, and the third is
        // refused because nothing is left.
        Assert.Single(Draw(5011, 1).items);
        Assert.Equal((uint)MessageRetCode.MRC_BOX_NUM_ERROR, Draw(5012, 5).result);
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_ITEM, Draw(5014, 10).result);
        server.Change(RoleId, role => Money.Earn(role, (EItemType)14, 50));
        // The promise is checked per draw: each of the five answers must hold an item of quality
        // 5, not just the fifty items together.
        for (int i = 0; i < 5; i++)
            Assert.Contains(Draw(5014, 10).items, item => server.Tables.Find<CharacterConfig>(item.ItemID)!.quality == 5);
        Assert.Equal(0u, Draw(5011, 1).result);
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_ITEM, Draw(5011, 1).result);
        // A day has 86,400 seconds; one more puts the clock safely past it, and the draw is free
        // again without a ticket.
        server.Clock.Now += TimeSpan.FromSeconds(86_401);
        Assert.Equal(0u, Draw(5011, 1).result);
    }

    /// <summary>The prices that the artifact windows show.</summary>
    [Fact]
    public void Work_on_artifacts_costs_what_the_windows_say()
    {
        var artifact = new ArtifactConfig { grade = 2, quality = 4 };
        // Made by hand, so changed tables can't move the expected prices. The extension_type of
        // the first row equals the artifact's grade, 2, and that of the second its quality, 4;
        // keep them in step.
        ArtifactIntensifyExpendConfig[] rows =
        [
            new() { type = 1, extension_type = 2, object_11 = 4, object_3 = 20, object_12 = 3, enchant_3 = 10, enchant_4 = 2 },
            new() { type = 2, extension_type = 4, object_11 = 6, object_3 = 5, object_12 = 2, enchant_3 = 8, enchant_4 = 4 },
        ];
        var prices = new ArtifactFormulas(rows, new Dictionary<int, int>
        {
            [55] = 10_000, [56] = 5000, [57] = 5000, [58] = 10, [939] = 5, [940] = 1, [941] = 4, [942] = 15_000, [943] = 20_000,
        });
        Assert.Equal((40d, 15d), (prices.RepairInDiamonds(3), prices.RepairInAnima(artifact, 2)));
        Assert.Equal((250d, 13d), (prices.StrengthenInMagina(artifact, 3), prices.StrengthenInStones(artifact, 3)));
        Assert.Equal((80d, 120d), (prices.WashInMagina(artifact, 0), prices.WashInMagina(artifact, 1)));
        // The second argument raises both prices of washing: from 0 to 1 it is 80 to 120 in
        // magina, from 0 to 2 it is 5 to 20 in diamonds.
        Assert.Equal((5d, 20d), (prices.WashInDiamonds(artifact, 0), prices.WashInDiamonds(artifact, 2)));
    }

    private void Give(int item, int count) => server.Change(RoleId, role => server.Rewards.Give(role, item, count));

    private Msg_CollectRewardAck Claim(uint milestone) => Claim(milestone, out _);

    /// <summary>
    /// Hands out the same answer twice, as result and as out parameter, so that one expression can
    /// check the result and go on to the rewards.
    /// </summary>
    private Msg_CollectRewardAck Claim(uint milestone, out Msg_CollectRewardAck answer) =>
        answer = client.Ask<Msg_CollectRewardAck>(MessageID.MSG_COLLECT_REWARD_REQ, new Msg_CollectRewardReq { identification = milestone, kind = 1 });

    private Msg_LuckBoxAck Draw(uint box, uint count) => client.Ask<Msg_LuckBoxAck>(MessageID.MSG_LUCK_BOX_REQ, new Msg_LuckBoxReq { boxid = box, num = count });
}
