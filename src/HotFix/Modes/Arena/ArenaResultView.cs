/*
 * Shows the outcome of a fight once the server has answered. OnEnter reads its three parameters by
 * position, sets animation, sound and pictures by the outcome, and adds score and rewards if the
 * data is there. A win then shows the devil with the most damage, a loss the player's own team in
 * the rain. Closing leads back to the lobby through ArenaModel.
 */
namespace HotFix.Kestrav;

/// <summary>How an arena fight ended. Parameters: whether it was won, the server's answer, and who did the most damage; nobody for an empty team.</summary>
[UIView("Arena")]
public sealed class ArenaResultView(SceneObject sceneObject) : UIView(sceneObject)
{
    private const int MostSad = 3;

    private readonly ArenaModel mArenaModel = HotFixMode.GameModel.GetModel<ArenaModel>();

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // A missing parameter, or one that is not a bool, counts as a loss.
        bool isWin = parameters.ElementAtOrDefault(0) is true;
        openWithAni(isWin ? OpenAnimationEnum.Scale : OpenAnimationEnum.Alpha);
        HotFixMode.Audio.StopBakgroundMusic();
        HotFixMode.Audio.PlayUISound(isWin ? "win.wav" : "fail.wav");
        var icon = Find("resultIcon");
        foreach (var (key, sprite, isShown) in ((string, string, bool)[])[("win", "shengli", isWin), ("lose", "shibai", !isWin)])
        {
            EXTool.TrySetActive(EXTool.GetReferceKey(icon, key), isShown);
            ArenaWidgets.ShowSprite(icon, key, LocalizationSprite.LoadSprite(sprite));
        }
        Show("joy", isWin);
        // Skipped when the arena data is gone, as after a logout, or when no answer was passed.
        if (mArenaModel.arenaOpenData is { } data && parameters.ElementAtOrDefault(1) is Msg_ArenaEndAck answer)
            ShowScore(data, answer);
        var best = EXTool.GetReferceKey(Find("info"), "win");
        EXTool.TrySetActive(best, isWin);
        if (!isWin)
            ShowSad();
        else if (best is not null)
            ShowBest(best, parameters.ElementAtOrDefault(2) as DevilHurtItem);
    }

    /// <summary>
    /// Nothing is closed here, because EnterLobby clears the open views before it pushes the lobby.
    /// </summary>
    protected override void OnClickClose(SceneObject go) => ArenaModel.EnterLobby().Forget();

    private void ShowScore(Msg_ArenaOpenAck data, Msg_ArenaEndAck answer)
    {
        var info = Find("info");
        ArenaWidgets.ShowDivision(info, data.grade);
        EXTool.SetText(info, "name", ArenaWidgets.GetLevelName(data.grade));
        EXTool.SetText(info, "ranking", ArenaWidgets.GetRank(data.rank, ArenaWidgets.CountPeople(data)));
        // The standing comes from the model and the change from the answer; they are shown side by
        // side and not added up.
        EXTool.SetText(info, "scoreval", EXTool.Format("Arena_Desc14", data.score, ArenaWidgets.GetChange(answer.score)));
        ArenaWidgets.ShowReward(EXTool.GetReferceKey(info, "0"), (int)answer.object1, answer.num1);
        ArenaWidgets.ShowReward(EXTool.GetReferceKey(info, "1"), (int)answer.object2, answer.num2);
    }

    /// <summary>The player's own devils get wet.</summary>
    private void ShowSad()
    {
        var rain = Find("info") is { } info ? EXTool.GetReferceKey(info, "sad") : null;
        // Sorted by battle position, so the figures are the first three of the line-up.
        var team = HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros().OrderBy(static hero => hero.pos).ToArray();
        // Runs over all figures, not just the team, so that spare ones are hidden: a team of two
        // shows 0 and 1 and hides 2.
        for (int i = 0; i < MostSad; i++)
        {
            var figure = EXTool.GetReferceKey(rain, FormattableString.Invariant($"{i}"));
            EXTool.TrySetActive(figure, i < team.Length);
            if (i < team.Length && HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig(team[i].heroid) is { } config)
                EXTool.LoadSkeletonIcon(figure, config.path);
        }
    }

    /// <summary>
    /// Copes with two gaps. Without a best entry the frame is hidden and the damage reads as 0; if
    /// the entry exists but its devil is no longer found, the frame is hidden and the damage still
    /// shown.
    /// </summary>
    private static void ShowBest(SceneObject panel, DevilHurtItem? best)
    {
        var devil = best is null ? null : HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(best.guid);
        EXTool.TrySetActive(EXTool.GetReferceKey(panel, "ItemFrameRoot"), devil is not null);
        EXTool.ShowDevilItem(EXTool.GetReferceKey(panel, "ItemFrameRoot"), devil);
        EXTool.SetText(panel, "dmageval", EXTool.Format("Arena_Desc40", EXTool.GetBigLongNumber(best?.hurt ?? 0)));
    }
}
