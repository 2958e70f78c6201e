namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>After a defeat: four ways to grow stronger, each one tap away. It goes by itself and stays inside the fight.</summary>
public sealed class FailureView
{
    private readonly SceneObject panel;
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
        count = HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.AdviceTime];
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
        if (EXTool.GetReferceKey(panel, key) is { } button)
            UIEventListener.Get(button, "button.wav").onClick = _ =>
            {
                OnExit();
                if (place is { } target)
                    ToTarget(target, 0).Forget();
            };
    }
}
