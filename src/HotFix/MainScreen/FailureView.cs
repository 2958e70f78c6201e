namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>After a defeat: four ways to grow stronger, each one tap away, and which of them helps most. It goes by itself and stays inside the fight.</summary>
public sealed class FailureView
{
    private readonly SceneObject panel;
    private readonly Dictionary<SceneObject, JumpTarget> ways = [];
    private float count;

    public FailureView(SceneObject go)
    {
        panel = go;
        Bind("summonbtn", JumpTarget.ExchangeMallDevilView);
        Bind("cultivatebtn", JumpTarget.DevilGrowthView);
        Bind("forgingbtn", JumpTarget.ArtifactEquipDepotView);
        Bind("rebirthbtn", JumpTarget.RebornView);
        Bind("bug", null);
        OnRefresh();
    }

    public void OnRefresh()
    {
        // What isn't open yet makes nobody stronger.
        foreach (var (button, place) in ways)
            button.SetActive(GetFunctionUnlockEnum((int)place) == FunctionUnlockEnum.Unlocked);
        count = HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.AdviceTime];
        bool needsAwakening = HotFixMode.GameModel.GetModel<DevilModel>().devilList.Exists(static devil => devil.IsBattle() && devil.isDueForAwakening);
        EXTool.SetText(panel, "title", HotFixMode.Localization.Get(needsAwakening ? "Failure_Awaken" : "Failure_Title"));
        EXTool.TrySetActive(EXTool.GetReferceKey(panel, "redAwaken"), needsAwakening);
        panel.SetActive(true);
    }

    public void OnUpdate()
    {
        if (!panel.Exists() || !panel.ActiveSelf)
            return;
        count -= GameEngine.Current.Clock.DeltaTime;
        EXTool.SetText(panel, "count", EXTool.Format("Failure_title3", (int)count));
        if (count <= 0)
            OnExit();
    }

    public void OnExit() => EXTool.TrySetActive(panel, false);

    private void Bind(string key, JumpTarget? place)
    {
        if (EXTool.GetReferceKey(panel, key) is not { } button)
            return;
        if (place is { } way)
            ways[button] = way;
        UIEventListener.Get(button, "button.wav").onClick = _ =>
        {
            OnExit();
            if (place is { } target)
                ToTarget(target, 0).Forget();
        };
    }
}
