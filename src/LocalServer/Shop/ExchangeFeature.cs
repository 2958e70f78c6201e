namespace LocalServer.Shop;

/// <summary>When a role last drew from each box that is free now and then, in seconds of the server clock.</summary>
public sealed class FreeDraws : IRoleState
{
    public static string Name => "free-draws";

    public Dictionary<int, long> Last = [];
}

/// <summary>Sells draws from the exchange's boxes: devils from the books, artifacts from shards.</summary>
public sealed class ExchangeFeature(GameTables tables, Rewards rewards, Drops drops, Tasks tasks, TimeProvider clock) : IFeature
{
    [Request(MessageID.MSG_BOX_DATA_REQ)]
    public Msg_BoxDataAck Show(Role role, Msg_Request request)
    {
        var last = LastDraws(role);
        return new Msg_BoxDataAck
        {
            boxdatas = [.. tables.Rows<ExchangeOfficeConfig>().Where(row => row.cd_time > 0)
                .Select(row => new LuckBoxData { boxid = (uint)row.ID, lasttime = (ulong)last.GetValueOrDefault(row.ID) })],
        };
    }

    [Request(MessageID.MSG_LUCK_BOX_REQ)]
    public Msg_LuckBoxAck Draw(Role role, Msg_LuckBoxReq request)
    {
        var row = tables.Find<ExchangeOfficeConfig>((int)request.boxid) ?? throw new Refusal(MessageRetCode.MRC_INVALID_SHOPID);
        int draws = (int)Math.Min(request.num, int.MaxValue), once = Math.Max(1, row.extracting_number);
        Refusal.Unless(draws is > 0 and <= ExchangeOfficeConfig.MostDraws && draws % once == 0, MessageRetCode.MRC_BOX_NUM_ERROR);
        Pay(role, row, draws / once);

        var rule = tables.Find<BoxRule>(row.ID)!;
        var drawn = Enumerable.Range(0, draws).Select(_ => drops.Draw(rule.drop)).ToArray();
        if (rule.promise > 0)
            foreach (var round in drawn.Chunk(row.guaranteed).Index())
                KeepPromise(drawn.AsSpan(round.Index * row.guaranteed, round.Item.Length), rule);
        tasks.Note(role, new Deed(TaskCondition.Exchange, draws / once));
        return new Msg_LuckBoxAck
        {
            boxid = request.boxid, items = [.. drawn.GroupBy(item => item.Item, item => item.Count).Select(item => rewards.Give(role, item.Key, item.Sum()))],
        };
    }

    /// <summary>A free draw counts as paid and begins to wait anew; so does a paid one.</summary>
    private void Pay(Role role, ExchangeOfficeConfig row, int times)
    {
        var last = LastDraws(role);
        bool isFree = row.cd_time > 0 && times == 1 && last.GetValueOrDefault(row.ID) + row.cd_time < clock.Seconds;
        if (row.cd_time > 0)
            last[row.ID] = clock.Seconds;
        if (isFree)
            return;
        bool hasNone = role.Get<Wallet>().Has((EItemType)row.cost_type) == 0;
        if (hasNone && row.ticket_id != 0)
            Money.Spend(role, (EItemType)row.ticket_id, (double)row.ticket_number * times);
        else
            Money.Spend(role, (EItemType)row.cost_type, (double)row.cost_number * times);
    }

    /// <summary>None of them is still to come, even if the machine's clock was set back since.</summary>
    private Dictionary<int, long> LastDraws(Role role)
    {
        var last = role.Get<FreeDraws>().Last;
        foreach (int box in last.Keys.ToArray())
            last[box] = Math.Min(last[box], clock.Seconds);
        return last;
    }

    /// <summary>When luck brought nobody good enough, the last draw is repeated until it does.</summary>
    private void KeepPromise(Span<(int Item, int Count)> round, BoxRule rule)
    {
        bool IsGood(int item) => tables.Find<CharacterConfig>(item)?.quality >= rule.promise;
        foreach (var (item, _) in round)
            if (IsGood(item))
                return;
        while (!IsGood(round[^1].Item))
            round[^1] = drops.Draw(rule.drop);
    }
}
