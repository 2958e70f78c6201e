namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// Covers the game with a quiet screen when nobody touches it for a while: the line is closed, and the server counts the time as
/// time away. The device remembers after how long.
/// </summary>
public sealed class OfflineMaskManager : GameFrameworkModule, IUpdate
{
    private PlayerModel playerModel = null!;

    /// <summary>Idle seconds until the quiet screen comes.</summary>
    private float effectTime;

    private float idleTime;

    /// <summary>The idle time counts: the main screen stands, and nothing has happened to the line.</summary>
    private bool updateRun;

    /// <summary>The player's choice: 0 never, 1 soon, 2 later.</summary>
    public int curIndex { get; private set; }

    /// <summary>True while the quiet screen covers the game and looks after the line itself.</summary>
    public bool InOfflineMode => GlobalVariable.OpenOfflineMask && !updateRun && HotFixMode.UI.GetUIView<OfflineMaskView>() is { IsBack: false };

    public void OnInit(PlayerModel model)
    {
        playerModel = model;
        updateRun = false;
        SetCurrentOfflineMaskSelect(GameEngine.Current.Settings.GetInt(GlobalVariable.offlineMaskSelectKey));
        HotFixMode.Event.AddListener<UINotifyEventArg>(HandleEventNotify);
    }

    public void SetCurrentOfflineMaskSelect(int index)
    {
        GlobalVariable.OpenOfflineMask = index is 1 or 2;
        if (GlobalVariable.OpenOfflineMask)
            effectTime = playerModel.defaultParam[index == 1 ? GameParameter.ShortIdleTime : GameParameter.LongIdleTime];
        curIndex = index;
        GameEngine.Current.Settings.SetInt(GlobalVariable.offlineMaskSelectKey, index);
    }

    public void OnUpdate()
    {
        if (!GlobalVariable.OpenOfflineMask || !updateRun)
            return;
        idleTime = GameEngine.Current.Pointer.WasReleased ? 0 : idleTime + GameEngine.Current.Clock.DeltaTime;
        if (idleTime < effectTime)
            return;
        SetRunning(false);
        HotFixMode.UI.Push<OfflineMaskView>(UILayer.High, allowMulti: false).Forget();
    }

    public override void OnClose() => HotFixMode.Event.RemoveListener<UINotifyEventArg>(HandleEventNotify);

    private void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.OfflineMaskTimeRun:
                SetRunning(true);
                break;
            case UINotifyEvent.OfflineMaskTimeStop:
                SetRunning(false);
                HotFixMode.UI.RemoveUI<OfflineMaskView>(isDestroy: true);
                break;
        }
    }

    private void SetRunning(bool isRunning)
    {
        idleTime = 0;
        updateRun = isRunning;
    }
}
