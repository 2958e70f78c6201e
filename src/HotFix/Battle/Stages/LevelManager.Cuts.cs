namespace HotFix.Kestrav.Battle;

/// <summary>The ways from one stage to the next. They may overlap: then the one that asks for the next stage first leads there.</summary>
public sealed partial class LevelManager
{
    private const string FarewellEffect = "UI_mowangxiazhen";
    private const float FadeSeconds = 0.8f;
    private const int FadeMilliseconds = 800;

    /// <summary>While nobody stands in front, the first stage's land lies there in peace. It begins with the first devil.</summary>
    private bool isWaitingForDevil;

    private Tween? fade;

    /// <summary>A rebirth holds off the player's touches.</summary>
    private bool isMasked;

    private async Task StartNewLevel(Msg_BattleStartAck answer)
    {
        if (levelState == LevelState.Running)
            return;
        levelState = LevelState.Running;
        currentLevel?.OnDestroy();
        currentLevelId = (int)answer.CurStageid;
        var level = currentLevel = new Level(currentLevelId, answer);
        if (battleModel.currentBestLevel < level.id)
        {
            battleModel.currentBestLevel = level.id;
            ViewNews.UpdateBestLevel.Raise(battleModel, level.id);
        }
        battleModel.SendViewEvent(UINotifyEventArg.UINotifyEvent.UpdateLevel);
        if (!isWaitingForDevil)
            level.Start().Forget();
        await Wait(200);
        Fade(0, 1);
    }

    private async Task ShowBattleWinBlackCut()
    {
        var level = currentLevel;
        await Wait(1000);
        if (IsPast(level))
            return;
        Fade(1, FadeSeconds);
        level?.SendBattleEnd();
        level?.OnDestroy();
        level?.ClearBox();
        await GoOn(level);
    }

    private async Task ShowBattleLoseBlackCut()
    {
        var level = currentLevel;
        await Wait(800);
        if (IsPast(level))
            return;
        Fade(1, FadeSeconds);
        await GoOn(level);
    }

    private async Task ShowRestartBlackCut()
    {
        await Wait(800);
        Fade(1, FadeSeconds);
        currentLevel?.OnDestroy();
        await Wait(FadeMilliseconds);
        UpdateLevel();
    }

    private async Task ShowRebornBlackCut()
    {
        isMasked = true;
        EXTool.OpenMask();
        levelState = LevelState.Reborning;
        HotFixMode.Character.PauseAllCharactersAi(true);
        await EntranceEffect();
        currentLevel?.OnDestroy();
        Fade(1, FadeSeconds);
        await Wait(FadeMilliseconds);
        UpdateLevel();
        isMasked = false;
        EXTool.CloseMask();
    }

    /// <summary>Sees the devils off before a rebirth.</summary>
    private async Task EntranceEffect()
    {
        var effect = await CommonEffect.Load(FarewellEffect);
        closed.Token.ThrowIfCancellationRequested();
        foreach (var devil in HotFixMode.Character.GetCharactersListStandPoint(0))
            if (!devil.isDie && devil.body.Exists())
                effect?.Clone(devil.gameObject);
        await Wait(FadeMilliseconds);
        HotFixMode.Character.ClearCharacters();
    }

    /// <summary>Asks for the next stage in the dark.</summary>
    private async Task GoOn(Level? level)
    {
        await Wait(FadeMilliseconds);
        if (!IsPast(level))
            UpdateLevel();
    }

    /// <summary>Whether a rebirth, or another way that was quicker, leads on from that stage.</summary>
    private bool IsPast(Level? level) => levelState == LevelState.Reborning || currentLevel != level;

    /// <summary>Waits in real time. After the end of the battle nothing goes on from here.</summary>
    private Task Wait(int milliseconds) => GameEngine.Current.Scheduler.Delay(milliseconds, closed.Token);

    private void Fade(float alpha, float seconds)
    {
        if (!closed.IsCancellationRequested && BattleBase.Cut is { } cut)
            fade = cut.FadeTo(alpha, seconds).InRealTime();
    }
}
