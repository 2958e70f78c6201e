/*
 * Draws the houses of the world map, lets the player drag the map, and opens a special mode when
 * its house is clicked. A house is known by its index, which ties together its scene object, its
 * entry in buildUnlockID and its name text. OnEnter collects and binds the houses, then Refresh
 * draws everything; later news redraws only the parts it touches. A click goes through
 * OnClickBuild to CheckBuildStatu, which may raise the house's flag in PlayerModel and redraw it,
 * and then to Enter if the house lets the player in.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The map of the world: houses that lead to the special modes, and how far the player came in each.</summary>
public sealed class WorldView : SlidingPanel
{
    /// <summary>
    /// These are indexes into builds and buildUnlockID, not function ids; moving a house means
    /// changing the number, the table and the scene's keys together.
    /// </summary>
    private const int Valley = 1;
    private const int Castles = 2;
    private const int Arena = 3;
    private const float bgSizeY = 2048;
    private const float DragPart = 0.7f;

    /// <summary>The functions that open the houses; 0 for one that nobody has moved into yet.</summary>
    private static readonly int[] buildUnlockID = [0, GameFunction.Valley, GameFunction.Castles, GameFunction.Arena, 0, 0, 0, 0];

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly MagicVallyModel vallyModel = HotFixMode.GameModel.GetModel<MagicVallyModel>();
    private readonly ChaosCastleModel castleModel = HotFixMode.GameModel.GetModel<ChaosCastleModel>();
    private readonly List<SceneObject> builds = [];
    /// <summary>
    /// One pause serves all houses, so it is asked before the clicked house is even looked up.
    /// </summary>
    private readonly ClickPause buildPause = new(1);

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        Show("UI_gongneng", false);
        Show("UI_gongneng1", false);
        var container = Find("build")!;
        // Each child needs an entry in buildUnlockID, because ShowBuild reads that table by the
        // same index. The list must be full before Refresh below, which draws only what is in it.
        for (int i = 0; i < container.ChildCount; i++)
        {
            var build = EXTool.GetReferceKey(container, Name(i))!;
            builds.Add(build);
            Bind(EXTool.GetReferceKey(build, "icon"));
            Bind(EXTool.GetReferceKey(build, "grayicon"));
            Bind(EXTool.GetReferceKey(build, "normal"));
            // The label's parent is bound, not the label itself: OnClickBuild finds the house as
            // the direct parent of whatever was clicked.
            Bind(EXTool.GetReferceKey(build, "lockname")?.Parent);
        }
        UIEventListener.Get(Find("bgmove")!).onDrag = OnDragBg;
        ShowAmount(EXTool.GetReferceKey<Text>(EXTool.GetReferceKey(Find("fbInfo"), "castle"), "val2"), CoinEnum.ChaosCoin);
        Refresh();
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_WORLD_MAP);
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        Refresh();
    }

    public override void OnExit()
    {
        // The main screen's music comes back only if the map still exists and is showing; a hidden
        // map leaves the music alone.
        if (sceneObject.Exists() && sceneObject.ActiveSelf)
            HotFixMode.Audio.PlayBackgroundMusic(SharedMusic.MainScreen);
        base.OnExit();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.UpdateLevel or UINotifyEvent.PlayerLevelChangeNotify:
                // The best stage decides whether a house may open and is also written in the level
                // panel, so both are redrawn.
                ShowBuilds();
                UpdateLevelFbInfo();
                break;
            case UINotifyEvent.ChaosCastleStart or UINotifyEvent.ChaosCastleBuyKey
                or UINotifyEvent.ChaosCastleKeyAds or UINotifyEvent.ChaosCastleKeyTimeData:
                UpdateChaosCastleFbInfo();
                break;
            case UINotifyEvent.ReceiveMagicMainData or UINotifyEvent.MagicBuyKeySuccess or UINotifyEvent.MagicStartBattleAck
                or UINotifyEvent.MagicValleyKeyTimeData:
                UpdateMagicValleyFbInfo();
                break;
        }
    }

    private void Refresh()
    {
        ShowBuilds();
        UpdateLevelFbInfo();
        UpdateMagicValleyFbInfo();
        UpdateChaosCastleFbInfo();
        HotFixMode.Audio.PlayBackgroundMusic(SharedMusic.Map);
        HotFixMode.UI.RedPoint.UpdateChildrenUIRedPoint(RedPointConst.World);
    }

    /// <summary>
    /// Dragging is bound as well as clicking, so that a drag begun on a house still moves the map.
    /// A house may lack a picture; null is passed over.
    /// </summary>
    private void Bind(SceneObject? picture)
    {
        if (picture is null)
            return;
        var listener = UIEventListener.Get(picture, ClickSound);
        listener.onDrag = OnDragBg;
        listener.onClick = OnClickBuild;
    }

    private void OnDragBg(SceneObject go, PointerEventData eventData)
    {
        // How far the map may move from the middle either way: a screen 1280 high gives (2048 -
        // 1280) / 2 = 384, so Y stays between -384 and 384. Without room nothing moves, and
        // Math.Clamp would throw if its lower bound were above the upper one.
        float room = (bgSizeY - Screen.Height) / 2;
        if (room <= 0 || Find("bgmove")?.Transform is not { } map)
            return;
        map.LocalPosition = new Vector3(map.LocalPosition.X, Math.Clamp(map.LocalPosition.Y + DragPart * eventData.Delta.Y, -room, room), 0);
    }

    private void ShowBuilds()
    {
        for (int i = 0; i < builds.Count; i++)
            ShowBuild(i).Forget();
    }

    /// <summary>
    /// Runs straight through for all states but UnlockEffectPlay, the only one that waits, so
    /// ShowBuilds has normally drawn each house before it goes on to the next.
    /// </summary>
    private async Task ShowBuild(int index)
    {
        int id = buildUnlockID[index];
        // A house with id 0 has no function to ask about and is always drawn as locked.
        var state = id == 0 ? FunctionUnlockEnum.LevelNotEnough : EXTool.FunctionUnlockState(id);
        var row = playerModel.unlockDic.GetValueOrDefault(id);
        bool isOpen = state == FunctionUnlockEnum.Unlocked;
        var build = builds[index];
        string reason = row is null ? HotFixMode.Localization.Get("Unlock_Function1")
            : state == FunctionUnlockEnum.FirstLock ? HotFixMode.Localization.Get("WorldMap_Reached")
            : EXTool.Format("WorldMap_Desc9", row.best_stage);
        EXTool.TrySetActive(EXTool.GetReferceKey(build, "icon"), isOpen);
        EXTool.TrySetActive(EXTool.GetReferceKey(build, "grayicon"), !isOpen);
        EXTool.TrySetActive(EXTool.GetReferceKey(build, "normal"), isOpen);
        EXTool.TrySetActive(EXTool.GetReferceKey(build, "lockname")?.Parent, !isOpen);
        EXTool.SetText(build, "normalname", GetBuildName(index));
        EXTool.SetText(build, "lockname", $"{GetBuildName(index)}\n<size=26>{reason}</size>");

        var padlock = EXTool.GetReferceKey(build, "lock")!;
        // While the opening effect plays the padlock is already gone, though the grey picture and
        // the locked name remain until the state is Unlocked.
        padlock.SetActive(!isOpen && state != FunctionUnlockEnum.UnlockEffectPlay);
        switch (state)
        {
            case FunctionUnlockEnum.Unlocked:
                padlock.Find("effect")?.DestroyNow();
                build.Find("effect1")?.DestroyNow();
                break;
            // A house is redrawn often; looking for the named effect first keeps copies from
            // piling up on the padlock.
            case FunctionUnlockEnum.FirstLock when padlock.Find("effect") is null:
                AddEffect("UI_gongneng", padlock, "effect");
                break;
            case FunctionUnlockEnum.UnlockEffectPlay:
                await PlayUnlock(index, build, row);
                break;
        }
    }

    /// <summary>
    /// Plays the opening once, then moves the flag on and clears the house's badge. If effect1 is
    /// already there, another call has started the opening, and this one only clears the badge.
    /// </summary>
    private async Task PlayUnlock(int index, SceneObject build, UnlockConfig? row)
    {
        if (build.Find("effect1") is null)
        {
            AddEffect("UI_gongneng1", build, "effect1");
            // It opens also for a player who leaves the map meanwhile.
            await GameEngine.Current.Scheduler.Delay(600);
            // If the scene object is gone after the wait, popup, flag and badge are all left
            // untouched.
            if (!sceneObject.Exists())
                return;
            if (row is { reward: not 0 })
                HotFixMode.UI.Open<UnlockView>(row);
            // Nobody clicked here, so the result is ignored. If a click during the wait has
            // already raised the flag to 2, this call changes nothing.
            CheckBuildStatu(index);
        }
        string? badge = index switch { Valley => RedPointConst.Magic, Castles => RedPointConst.ChaosCastle, Arena => RedPointConst.Arena, _ => null };
        if (badge is null)
            return;
        HotFixMode.UI.RedPoint.SetInvoke(badge, 0);
        HotFixMode.UI.RedPoint.UpdateUIRedPoint("Main.World");
    }

    private void AddEffect(string template, SceneObject parent, string name)
    {
        // The templates are hidden in OnEnter, so the copy must be switched on. Its name is what
        // ShowBuild and PlayUnlock later search for.
        var effect = Find(template)!.Clone(parent);
        effect.Name = name;
        EXTool.SetDefaultState(effect);
        effect.SetActive(true);
    }

    /// <summary>Moves a house a step towards being open; true when the click ends there.</summary>
    private bool CheckBuildStatu(int index)
    {
        // False lets the click go on to Enter, as it does when all functions are unlocked or the
        // id has no row.
        int id = buildUnlockID[index];
        if (GameMode.Instance.UnlockAllFunctions || !playerModel.unlockDic.TryGetValue(id, out var row))
            return false;
        // With best_stage 30, a best level of 29 ends in the tip, while 30 passes.
        if (battleModel.currentBestLevel < row.best_stage)
        {
            EXTool.TextTips(EXTool.Format("UnlockTip_Desc2", row.best_stage));
            return true;
        }
        // A missing flag or one of 2 and more means there is no step left to take.
        if (!playerModel.clientDataDic.TryGetValue(id, out int flag) || flag > 1)
            return false;
        // Stored before sending, since SendClientSet is given only the id, and before ShowBuild,
        // so that the house is drawn from the new flag.
        playerModel.clientDataDic[id] = flag + 1;
        playerModel.SendClientSet(id);
        ShowBuild(index).Forget();
        // The step from 0 to 1 uses up the click; the step from 1 to 2 returns false, so the same
        // click also enters the house.
        return flag == 0;
    }

    private void OnClickBuild(SceneObject go)
    {
        if (!buildPause.IsOver())
            return;
        // Houses without a function are turned away here, so CheckBuildStatu never sees id 0 from
        // a click.
        int index = builds.FindIndex(build => build == go.Parent);
        if (index < 0 || buildUnlockID[index] == 0)
            EXTool.TextTips("UnlockTip_Desc3");
        else if (!CheckBuildStatu(index))
            Enter(index);
    }

    private static void Enter(int index)
    {
        switch (index)
        {
            case Valley:
                GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_MAGIC_VALLY);
                HotFixMode.UI.Open<MagicVallyView>();
                break;
            case Castles:
                GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_CHAOS_CASTLE);
                HotFixMode.UI.Open<ChaosCastleView>();
                break;
            case Arena:
                JumpFunction.ToTarget(JumpFunction.JumpTarget.ArenaView, 0).Forget();
                break;
        }
    }

    private void UpdateLevelFbInfo()
    {
        Write("level", "val1", battleModel.currentBestLevel.ToString(CultureInfo.InvariantCulture));
        if (playerModel.serverRoleLoginAck is { } role)
            Write("level", "val2", EXTool.GetBigLongNumber(role.stagenum));
    }

    /// <summary>
    /// Without data from the server the panel keeps its text; the news handled above calls this
    /// again. Three of five tries read as 3/5.
    /// </summary>
    private void UpdateMagicValleyFbInfo()
    {
        if (vallyModel.magicServerData is not { } data)
            return;
        Write("magic", "val1", FormattableString.Invariant($"{data.times}/{vallyModel.totalKeyTimes}"));
        Write("magic", "val2", EXTool.GetBigLongNumber(data.totaldmg));
    }

    private void UpdateChaosCastleFbInfo()
    {
        if (castleModel.castleData is { } data)
            Write("castle", "val1", FormattableString.Invariant($"{data.times}/{castleModel.castleKeyMaxNumber}"));
    }

    private void Write(string panel, string key, string text) => EXTool.SetText(EXTool.GetReferceKey(Find("fbInfo"), panel), key, text);

    private static string GetBuildName(int index) => HotFixMode.Localization.Get("WorldMap_Name" + Name(index));

    private static string Name(int index) => index.ToString(CultureInfo.InvariantCulture);
}
