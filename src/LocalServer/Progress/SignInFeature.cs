namespace LocalServer.Progress;

/// <summary>On which days a role has signed in.</summary>
public sealed class SignIns : IRoleState
{
    public static string Name => "sign-ins";

    public int Total;
    public int LastDay;

    /// <summary>The numbers of days whose extra reward was taken.</summary>
    public HashSet<int> Claimed = [];

    /// <summary>The devil at the end of a week, and the week he was drawn for, counted from 1.</summary>
    public int Devil;
    public int DevilRound;
}

/// <summary>Rewards a player for every day, with a devil at the end of seven.</summary>
public sealed class SignInFeature(GameTables tables, Rewards rewards, Drops drops, Tasks tasks, TimeProvider clock) : IFeature
{
    private const int Today = 1;

    [Request(MessageID.MSG_SIGN_DATA_REQ)]
    public Msg_SignDataAck Show(Role role, Msg_Request request)
    {
        var signs = role.Get<SignIns>();
        bool isDone = signs.LastDay == clock.Today;
        int before = isDone ? signs.Total - 1 : signs.Total;
        return new Msg_SignDataAck
        {
            round = (uint)(before / SigninConfig.DaysOfRound) + 1, day = (uint)((before % SigninConfig.DaysOfRound) + (isDone ? 1 : 0)),
            total = (uint)signs.Total, today = isDone ? 1u : 0u, heroid = (uint)DevilOf(signs, before / SigninConfig.DaysOfRound),
            lists = [.. tables.Rows<SigninConfig>().Where(row => row.round == 0)
                .Select(row => new SignTotal { day = (uint)row.day, status = signs.Claimed.Contains(row.day) ? 1u : 0u })],
        };
    }

    [Request(MessageID.MSG_SIGN_SIGNED_REQ)]
    public Msg_SignSignedAck SignIn(Role role, Msg_SignSignedReq request)
    {
        var signs = role.Get<SignIns>();
        return request.type == Today ? SignToday(role, signs) : ClaimTotal(role, signs, (int)request.day);
    }

    private Msg_SignSignedAck SignToday(Role role, SignIns signs)
    {
        Refusal.Unless(signs.LastDay != clock.Today, MessageRetCode.MRC_SIGN_SIGNED);
        int round = signs.Total / SigninConfig.DaysOfRound, day = (signs.Total % SigninConfig.DaysOfRound) + 1;
        // Only the last day names him: the window shows a devil in place of the items.
        int devil = day == SigninConfig.DaysOfRound ? DevilOf(signs, round) : 0;
        var row = RowOf(round, day);
        signs.LastDay = clock.Today;
        signs.Total++;
        tasks.Note(role, new Deed(TaskCondition.SignIn));
        return new Msg_SignSignedAck { heroid = (uint)devil, items = [rewards.Give(role, row.object_id != 0 ? row.object_id : devil, row.num)] };
    }

    private Msg_SignSignedAck ClaimTotal(Role role, SignIns signs, int day)
    {
        var row = tables.Rows<SigninConfig>().FirstOrDefault(row => row.round == 0 && row.day == day);
        Refusal.Unless(row is not null && signs.Total >= day, MessageRetCode.MRC_SIGN_NOT_ENOUGH);
        Refusal.Unless(signs.Claimed.Add(day), MessageRetCode.MRC_REWARD_GETED);
        return new Msg_SignSignedAck { items = [rewards.Give(role, row!.object_id, row.num)] };
    }

    private SigninConfig RowOf(int round, int day) =>
        tables.Rows<SigninConfig>().First(row => row.round == Math.Min(round + 1, SigninConfig.LastRound) && row.day == day);

    /// <summary>He is known from the first day of the week on, also when he comes from a list, and until the next week begins.</summary>
    private int DevilOf(SignIns signs, int round)
    {
        if (signs.Devil == 0 || signs.DevilRound != round + 1)
        {
            var row = RowOf(round, SigninConfig.DaysOfRound);
            (signs.Devil, signs.DevilRound) = (row.box_id != 0 ? drops.Draw(row.box_id).Item : row.object_id, round + 1);
        }
        return signs.Devil;
    }
}
