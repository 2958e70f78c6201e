namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>
/// After a defeat: four ways to grow stronger, each one tap away, and which of them helps most. They hang in the sky while the next fight runs, step aside for a
/// boss's banner, and go by themselves.
/// </summary>
public sealed class FailureView
{
    private static readonly (string Button, JumpTarget Place)[] Ways =
    [
        ("summonbtn", JumpTarget.ExchangeMallDevilView), ("cultivatebtn", JumpTarget.DevilGrowthView),
        ("forgingbtn", JumpTarget.ArtifactEquipDepotView), ("rebirthbtn", JumpTarget.RebornView),
    ];

    /// <summary>Seconds for which it is worth coming back.</summary>
    private const float LeastTime = 2;

    private readonly SceneObject panel;
    private readonly Sky sky = HotFixMode.UI.Sky;
    private bool isOpen;
    private float count;

    public FailureView(SceneObject go)
    {
        panel = go;
        foreach (var (button, place) in Ways)
            Bind(button, place);
        Bind("bug", null);
        OnRefresh();
    }

    public void OnRefresh()
    {
        bool needsAwakening = HotFixMode.GameModel.GetModel<DevilModel>().devilList.Exists(static devil => devil.IsBattle() && devil.isDueForAwakening);
        EXTool.TrySetActive(EXTool.GetReferceKey(panel, "redAwaken"), needsAwakening);
        EXTool.TrySetActive(EXTool.GetReferceKey(panel, "advice"), BattleModel.AreSkillsWaiting || needsAwakening);
        EXTool.SetText(panel, "advice", HotFixMode.Localization.Get(BattleModel.AreSkillsWaiting ? "Skills_AutoOff" : "Failure_Awaken"));
        count = HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.AdviceTime];
        // A door that is still closed helps nobody.
        isOpen = false;
        foreach (var (button, place) in Ways)
        {
            bool isWay = GetFunctionUnlockEnum((int)place) == FunctionUnlockEnum.Unlocked;
            EXTool.TrySetActive(EXTool.GetReferceKey(panel, button), isWay);
            isOpen |= isWay;
        }
        // Shown anew, it comes in again.
        panel.SetActive(false);
        Show(isOpen && sky.IsFree(SkyBanner.Help));
    }

    public void OnUpdate()
    {
        if (!isOpen || !panel.Exists())
            return;
        bool isFree = sky.IsFree(SkyBanner.Help) && (panel.ActiveSelf || count >= LeastTime);
        if (isFree != panel.ActiveSelf)
            Show(isFree);
        if (!isFree)
            return;
        count -= GameEngine.Current.Clock.DeltaTime;
        EXTool.SetText(panel, "count", EXTool.Format("Failure_title3", (int)count));
        if (count <= 0)
            OnExit();
    }

    public void OnExit()
    {
        isOpen = false;
        Show(false);
    }

    private void Show(bool isShown)
    {
        EXTool.TrySetActive(panel, isShown);
        if (isShown)
            sky.Take(SkyBanner.Help);
        else
            sky.Leave(SkyBanner.Help);
    }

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
