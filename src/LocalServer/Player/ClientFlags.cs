namespace LocalServer.Player;

/// <summary>Numbers that the client keeps with us, such as which functions it has announced.</summary>
public sealed class ClientFlags : IRoleState
{
    public static string Name => "client-flags";

    public Dictionary<uint, uint> Values = [];

    /// <summary>The functions whose gifts were given. A flag can be taken back and set again, a gift comes once.</summary>
    public HashSet<uint> Welcomed = [];
}

/// <summary>Gives out and takes in the client's own flags.</summary>
public sealed class ClientFlagFeature(GameTables tables, Rewards rewards) : IFeature
{
    /// <summary>More than the unlock table has functions, and few enough to keep.</summary>
    private const int MostFlags = 1000;

    /// <summary>Every flag that is asked for comes back, 0 when it was never set; the client can't set one that it hasn't got.</summary>
    [Request(MessageID.MSG_CLIENT_DATA_REQ)]
    public Msg_ClientDataAck Give(Role role, Msg_ClientDataReq request)
    {
        var values = role.Get<ClientFlags>().Values;
        return new Msg_ClientDataAck
        {
            lists = [.. request.ids.Take(MostFlags).Select(id => new ClientData { id = id, value = values.GetValueOrDefault(id) })],
        };
    }

    [Request(MessageID.MSG_CLIENT_SET_REQ)]
    public Msg_ClientSetAck Set(Role role, Msg_ClientSetReq request)
    {
        var flags = role.Get<ClientFlags>();
        Refusal.Unless(flags.Values.Count < MostFlags || flags.Values.ContainsKey(request.id), MessageRetCode.MRC_UNKNOW_ERROR);
        flags.Values[request.id] = request.value;
        if (request.value != 0 && tables.Find<UnlockConfig>((int)request.id) is { reward: not 0 } function)
            Welcome(role, function);
        return new Msg_ClientSetAck();
    }

    /// <summary>A function that is announced for the first time brings its gift.</summary>
    private void Welcome(Role role, UnlockConfig function)
    {
        var profile = role.Get<Profile>();
        if (profile.Level >= function.level && profile.BestStage >= function.best_stage && role.Get<ClientFlags>().Welcomed.Add((uint)function.ID))
            rewards.Give(role, function.reward, function.reward_amount);
    }
}
