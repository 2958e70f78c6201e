namespace LocalServer.MainScreen;

/// <summary>How long each of a role's timed functions can still run.</summary>
public sealed class FunctionTimes : IRoleState
{
    public static string Name => "timed-functions";

    public Dictionary<int, FunctionTime> Functions = [];
}

/// <summary>Seconds that are left, counted from the moment since which the function is on.</summary>
public sealed class FunctionTime
{
    public double Left;

    /// <summary>In seconds of the server clock; 0 while it is off.</summary>
    public long OnSince;

    public double LeftAt(long now)
    {
        // The machine's clock may have been set back since.
        OnSince = Math.Min(OnSince, now);
        return OnSince == 0 ? Left : Math.Max(0, Left - (now - OnSince));
    }
}

/// <summary>Switches the helpers that run for a bought or earned time.</summary>
public sealed class TimedFunctions(GameTables tables, IServiceProvider services, Tasks tasks, TimeProvider clock) : IFeature, IRoleLoginPart, IItemKeeper
{
    private const int Duration = 1;

    public void Fill(Role role, RoleLoginAck answer)
    {
        for (int kind = TimedFunction.Automatic; kind <= TimedFunction.FasterBattles; kind++)
            Of(role, kind);
        var functions = role.Get<FunctionTimes>().Functions;
        answer.funclists = [.. functions.Select(function => new FuncItem
        {
            functype = function.Key, timetype = Duration, ntimeout = (long)function.Value.LeftAt(clock.Seconds), flag = IsOn(role, function.Key) ? 1 : 0,
        })];
    }

    public bool IsOn(Role role, int kind) =>
        role.Get<FunctionTimes>().Functions.TryGetValue(kind, out var function) && function.OnSince > 0 && function.LeftAt(clock.Seconds) > 0;

    /// <summary>When its time ends or has ended, in milliseconds of the server clock; nothing while it is switched off.</summary>
    public static long? EndOf(Role role, int kind) =>
        role.Get<FunctionTimes>().Functions.TryGetValue(kind, out var function) && function.OnSince > 0 ? (long)((function.OnSince + function.Left) * 1000) : null;

    /// <summary>Time in which nobody played doesn't count.</summary>
    public static void Skip(Role role, double seconds)
    {
        foreach (var function in role.Get<FunctionTimes>().Functions.Values.Where(function => function.OnSince > 0))
            function.OnSince += (long)seconds;
    }

    public bool Keeps(TypeObjectConfig item) => tables.Find<FunctionConfig>(item.ID) is not null;

    public void Keep(Role role, TypeObjectConfig item, double count)
    {
        var row = tables.Find<FunctionConfig>(item.ID)!;
        int kind = int.Parse(row.function_type, System.Globalization.CultureInfo.InvariantCulture);
        var function = Of(role, kind);
        bool isOn = IsOn(role, kind);
        Stop(function);
        function.Left += row.time * count;
        if (isOn || kind == TimedFunction.PickUpChests)
            function.OnSince = clock.Seconds;
        role.Push(MessageID.MSG_FUNC_CHANGE_NTF, new FuncChangeNty { functype = kind, timetype = Duration, ntimeout = (long)function.Left, current = clock.Seconds });
    }

    [Request(MessageID.MSG_FUNC_CHANGE_REQ)]
    public Msg_FuncChangeAck Switch(Role role, Msg_FuncChangeReq request)
    {
        var function = Of(role, (int)request.functype);
        bool wasOn = function.OnSince > 0;
        // What has grown so far did so at the pace until now. The energy asks us for its pace, so it can only be asked for here.
        if (request.functype == TimedFunction.FasterSummons)
            services.GetRequiredService<SummonEnergyFeature>().Now(role);
        Stop(function);
        var result = MessageRetCode.MRC_SUCCESSED;
        if (request.flag != 0 && function.Left <= 0)
            result = MessageRetCode.MRC_FUCN_TIMEOUT;
        else if (request.flag != 0)
            Start(role, (int)request.functype, function);
        else if (!wasOn)
            result = MessageRetCode.MRC_FUCN_SWITCH;
        return new Msg_FuncChangeAck { result = (uint)result, functype = request.functype };
    }

    /// <summary>The client switches the function on when it hears the answer, so it must know of the new time before.</summary>
    [Request(MessageID.MSG_FUNC_ADS_REQ)]
    public Msg_FuncTimeAdsAck? ThankForVideo(Role role, Msg_FuncTimeAdsReq request)
    {
        // Videos are offered when the time is up; one whose answer was lost may be claimed once more.
        double left = Of(role, (int)request.type).LeftAt(clock.Seconds);
        Refusal.Unless(left <= tables.Find<FunctionConfig>(TimedFunction.VideoItems + (int)request.type)!.time, MessageRetCode.MRC_FUCN_ADS);
        Keep(role, tables.Find<TypeObjectConfig>(TimedFunction.VideoItems + (int)request.type)!, 1);
        tasks.Note(role, new Deed(TaskCondition.WatchVideo));
        role.Push(MessageID.MSG_FUNC_ADS_ACK, new Msg_FuncTimeAdsAck { type = request.type });
        return null;
    }

    /// <summary>A helper with a switch begins with the time of a video, so that the first press shows what it does.</summary>
    private FunctionTime Of(Role role, int kind)
    {
        Refusal.Unless(kind is > 0 and <= TimedFunction.LevelUp, MessageRetCode.MRC_FUCN_TIMETYPE);
        var functions = role.Get<FunctionTimes>().Functions;
        return functions.TryGetValue(kind, out var function) ? function : functions[kind] = new FunctionTime
        {
            Left = kind <= TimedFunction.FasterBattles ? tables.Find<FunctionConfig>(TimedFunction.VideoItems + kind)!.time : 0,
        };
    }

    private void Start(Role role, int kind, FunctionTime function)
    {
        function.OnSince = clock.Seconds;
        if (kind == TimedFunction.Automatic)
            tasks.Note(role, new Deed(TaskCondition.UseAutomaticMerging));
        else if (kind == TimedFunction.FasterBattles)
            tasks.Note(role, new Deed(TaskCondition.UseBattleSpeedUp));
    }

    private void Stop(FunctionTime function)
    {
        function.Left = function.LeftAt(clock.Seconds);
        function.OnSince = 0;
    }
}
