namespace HotFix.Kestrav;

/// <summary>Why a function of the game is open or closed.</summary>
public enum FunctionUnlockEnum
{
    Unlocked = 0,
    LevelNotEnough = 1,
    BestStageNotEnough = 2,

    /// <summary>Open, but the player wasn't told yet.</summary>
    FirstLock = 3,

    StepNotEnough = 4,

    /// <summary>Open, and its effect waits for a click.</summary>
    UnlockEffectPlay = 5,
}

/// <summary>The rules by which functions of the game open one after another.</summary>
public static partial class EXTool
{
    internal const int NotAnnounced = 0;
    internal const int EffectWaits = 1;
    internal const int Announced = 2;

    private static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    /// <summary>How far a function is open. One without a row always is.</summary>
    public static FunctionUnlockEnum FunctionUnlockState(int id)
    {
        if (GameMode.Instance.UnlockAllFunctions || !Player.unlockDic.TryGetValue(id, out var row))
            return FunctionUnlockEnum.Unlocked;
        if (FindMissing(row) is { } missing)
            return missing;
        if (!Player.clientDataDic.TryGetValue(id, out int flag))
            return FunctionUnlockEnum.Unlocked;
        return flag switch
        {
            NotAnnounced => FunctionUnlockEnum.FirstLock,
            EffectWaits => FunctionUnlockEnum.UnlockEffectPlay,
            _ => FunctionUnlockEnum.Unlocked,
        };
    }

    /// <summary>
    /// Stands before the click of a function's button: true when the click ends here, because the player was told what is missing
    /// or that the function is new.
    /// </summary>
    /// <param name="del">Called when the button has to be shown anew.</param>
    public static bool FunctionLockTips(int id, NoneParamCallBack? del)
    {
        if (GameMode.Instance.UnlockAllFunctions || !Player.unlockDic.TryGetValue(id, out var row))
            return false;
        if (FindLockText(row) is { } reason)
        {
            TextTips(reason);
            return true;
        }
        if (!Player.clientDataDic.TryGetValue(id, out int flag))
            return false;
        if (flag == EffectWaits)
        {
            Player.isFirstUnlock = 2;
            return MoveFlag(id, Announced, del);
        }
        if (flag != NotAnnounced)
            return false;
        if (row.isAuto != 1)
            return row.isShow != 0 && MoveFlag(id, Announced, del);
        MoveFlag(id, EffectWaits, del);
        if (row.reward != 0)
            HotFixMode.UI.Open<UnlockView>(row);
        return true;
    }

    /// <summary>
    /// Shows on a function's button whether the function is closed, new, opening or open. Call it when the button is shown, and
    /// again whenever what opens functions may have changed.
    /// </summary>
    /// <param name="go">The button; it may hold a widget "lock".</param>
    /// <param name="lockEffect">A template that beckons from a new function.</param>
    /// <param name="unlockEffect">A template that plays while a function opens.</param>
    public static async Task ShowFunctionLock(SceneObject? go, int id, SceneObject? lockEffect, SceneObject? unlockEffect)
    {
        if (go.Exists())
            await FunctionLock.Show(new FunctionButton(go, Player.unlockDic[id], lockEffect, unlockEffect));
    }

    /// <summary>Moves a function's flag on, here and at the server, if it has one.</summary>
    internal static void SetFunctionFlag(int id, int value)
    {
        if (!Player.clientDataDic.ContainsKey(id))
            return;
        Player.clientDataDic[id] = value;
        Player.SendClientSet(id);
    }

    private static bool MoveFlag(int id, int value, NoneParamCallBack? del)
    {
        SetFunctionFlag(id, value);
        del?.Invoke();
        return false;
    }

    private static FunctionUnlockEnum? FindMissing(UnlockConfig row)
    {
        if (Player.playerLevel < row.level)
            return FunctionUnlockEnum.LevelNotEnough;
        if (HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel < row.best_stage)
            return FunctionUnlockEnum.BestStageNotEnough;
        bool isDone = row.ID == GameFunction.DevilGrowth
            ? HotFixMode.GameModel.GetModel<DevilModel>().devilList.Exists(static devil => devil.config.IsDevil)
            : HotFixMode.GameModel.GetModel<GuideModel>().CheckGuideStepFinished(row.step);
        return isDone ? null : FunctionUnlockEnum.StepNotEnough;
    }

    /// <summary>What the player still lacks for a function; null when nothing.</summary>
    internal static string? FindLockText(UnlockConfig row) => FindMissing(row) switch
    {
        null => null,
        FunctionUnlockEnum.LevelNotEnough => Format("UnlockTip_Desc1", row.level),
        FunctionUnlockEnum.BestStageNotEnough => Format("UnlockTip_Desc2", row.best_stage),
        _ => HotFixMode.Localization.Get(row.ID == GameFunction.DevilGrowth ? "UnlockTip_Desc11" : FormattableString.Invariant($"UnlockTip_Guide_{row.step}")),
    };
}
