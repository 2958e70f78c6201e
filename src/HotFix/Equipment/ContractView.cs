/*
 * Runs a sliding panel with three tabs, each a page built by CreatePage over its own child object.
 * OnEnter makes the tab group and opens the first page; later jumps and direct choices go through
 * OnClickTopButton. Unlock states decide which buttons show, on entering and on each refresh.
 */
namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>The research panel: contracts for magina, contracts for diamonds, and the small shop that takes merge anima.</summary>
public sealed class ContractView : SlidingPanel, IUpdate
{
    /// <summary>
    /// These are positions in Buttons and the indexes CreatePage receives, so the constants and
    /// that table must change together.
    /// </summary>
    private const int Magic = 0;
    private const int Diamond = 1;
    private const int Compound = 2;

    /// <summary>The tabs with the functions that open them.</summary>
    private static readonly (string Button, int Function)[] Buttons =
        [("MagicButton", GameFunction.Research), ("DiamondButton", GameFunction.DiamondContracts), ("CompoundButton", GameFunction.ContractShop)];

    /// <summary>
    /// Made in OnEnter; ShowPlace, OnClickTopButton and OnUpdate need it to have run before.
    /// </summary>
    private TabGroup tabs = null!;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter();
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_CONTRACT_SKILL);
        tabs = new TabGroup(this, [.. Buttons.Select(tab => Find(tab.Button)!)], CreatePage);
        CheckFunctionUnlock();
        tabs.Select(Magic);
        GuideManager.SendGuideStepEvent(GuideStepConst.OPEN_CONTRACT_VIEW);
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh();
        CheckFunctionUnlock();
    }

    public override void OnRepeat()
    {
        base.OnRepeat();
        GuideManager.SendGuideStepEvent(GuideStepConst.OPEN_CONTRACT_VIEW);
    }

    public override void ShowPlace(JumpTarget place) => OnClickTopButton(place switch
    {
        JumpTarget.ContractDiamondView => Diamond,
        JumpTarget.ContractShopView => Compound,
        _ => Magic,
    });

    /// <summary>Chooses a tab, whether its button is shown yet or not.</summary>
    public void OnClickTopButton(int index) => tabs.Select(index);

    /// <summary>
    /// A page that does not take updates makes the cast null and is skipped. ContractCompoundView
    /// takes them and passes them to its shop.
    /// </summary>
    public void OnUpdate() => (tabs.Page as IUpdate)?.OnUpdate();

    private SubUIView CreatePage(int index) => index switch
    {
        Magic => new ContractMagicView { sceneObject = Find("Magic")! },
        Diamond => new ContractDiamondView { sceneObject = Find("Diamond")! },
        _ => new ContractCompoundView { sceneObject = Find("Compound")! },
    };

    private void CheckFunctionUnlock()
    {
        foreach (var (button, function) in Buttons)
        {
            // In FirstLock and UnlockEffectPlay the button is left as it is; in other states it
            // shows only when Unlocked.
            var state = EXTool.FunctionUnlockState(function);
            if (state is not (FunctionUnlockEnum.FirstLock or FunctionUnlockEnum.UnlockEffectPlay))
                Show(button, state == FunctionUnlockEnum.Unlocked);
        }
    }
}
