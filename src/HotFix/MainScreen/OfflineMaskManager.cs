namespace HotFix.Kestrav;

/// <summary>Covers the game with a quiet screen when nobody touches it for a while. The device remembers after how long.</summary>
public sealed class OfflineMaskManager : GameFrameworkModule, IUpdate
{
    private const int ShortIdleTime = 210;
    private const int LongIdleTime = 211;

    private PlayerModel playerModel = null!;

    /// <summary>Idle seconds until the quiet screen comes.</summary>
    private int effectTime;

    /// <summary>The player's choice: 0 never, 1 soon, 2 later.</summary>
    public int curIndex { get; private set; }

    /// <summary>True while the quiet screen covers the game and looks after the line itself.</summary>
    public bool InOfflineMode { get; private set; }

    public void OnInit(PlayerModel model)
    {
        playerModel = model;
        SetCurrentOfflineMaskSelect(GameEngine.Current.Settings.GetInt(GlobalVariable.offlineMaskSelectKey));
    }

    public void SetCurrentOfflineMaskSelect(int index)
    {
        GlobalVariable.OpenOfflineMask = index is 1 or 2;
        if (GlobalVariable.OpenOfflineMask) effectTime = playerModel.defaultParam[index == 1 ? ShortIdleTime : LongIdleTime];
        curIndex = index;
        GameEngine.Current.Settings.SetInt(GlobalVariable.offlineMaskSelectKey, index);
    }

    public void OnUpdate() { }

    public override void OnClose() { }
}
