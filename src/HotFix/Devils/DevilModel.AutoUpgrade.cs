namespace HotFix.Kestrav;

/// <summary>The helper that feeds gold to the devils in battle, while its time lasts.</summary>
public sealed partial class DevilModel
{
    private const double SecondsBetweenUpgrades = 1;

    private double lastUpgradeTime;

    /// <summary>Seconds that are left.</summary>
    public float upGradeLeftTime;

    public void OnUpdate()
    {
        if (!GlobalVariable.isAutoUpgradeDevil)
            return;
        var clock = GameEngine.Current.Clock;
        upGradeLeftTime -= clock.DeltaTime;
        if (clock.RealTime - lastUpgradeTime > SecondsBetweenUpgrades)
        {
            UpgradeOnce();
            lastUpgradeTime = clock.RealTime;
        }
        if (upGradeLeftTime > 0)
            return;
        GlobalVariable.isAutoUpgradeDevil = false;
        SendViewEvent(UINotifyEventArg.UINotifyEvent.AutoUpgradTimeIsUp);
        SaveAutoUpgradeKey();
    }

    public override void OnServerTimes(ServerTimes times)
    {
        base.OnServerTimes(times);
        if (times.funclists.Find(static function => function.functype == TimedFunction.LevelUp) is { } time)
            upGradeLeftTime = time.ntimeout;
    }

    /// <summary>Turns the helper on or off, or off when it has no time left.</summary>
    public void SwitchAutoUpgrade()
    {
        bool hasTime = upGradeLeftTime > 0;
        GlobalVariable.isAutoUpgradeDevil = hasTime && !GlobalVariable.isAutoUpgradeDevil;
        SaveAutoUpgradeKey();
        if (hasTime)
            compoundModel.SendChangeTime(TimedFunction.LevelUp, GlobalVariable.isAutoUpgradeDevil ? 1u : 0);
    }

    public void SaveAutoUpgradeKey() => GameMode.Setting.SetInt(GlobalVariable.devilGrowthAutoUpgrade, GlobalVariable.isAutoUpgradeDevil ? 1 : 0);

    /// <summary>One gold level for each devil in battle that the player could pay now.</summary>
    public void UpgradeOnce()
    {
        foreach (var devil in devilList)
            if (devil.isFinialDevil && devil.IsBattle() && CanGoldUpgrade(devil))
                SendDevilUpgred(new Msg_HeroLevelReq { guid = devil.guid, type = GrowthFormulas.Gold, level = 1 });
    }

    public bool CanGoldUpgrade(DevilData devil) =>
        devil.goldLv < devil.goldGrowthLevelLimit && GetGrowthCost(devil.goldLv, 1, GrowthFormulas.Gold) <= playerModel.gold;

    /// <summary>Goes on as the player has left it. Without any time the switch stays as it is.</summary>
    private void BeginAutoUpgrade()
    {
        var time = playerModel.serverRoleLoginAck?.funclists.Find(static function => function.functype == TimedFunction.LevelUp);
        upGradeLeftTime = time?.ntimeout ?? 0;
        if (time is null)
            GlobalVariable.isAutoUpgradeDevil = false;
        else if (time.ntimeout >= 1)
            GlobalVariable.isAutoUpgradeDevil = GameMode.Setting.GetInt(GlobalVariable.devilGrowthAutoUpgrade) == 1;
    }

    private void ReceiveTime(FuncChangeNty news)
    {
        if (news.functype == TimedFunction.LevelUp)
            upGradeLeftTime = news.ntimeout;
    }
}
