namespace HotFix.Kestrav;

public sealed partial class MainView
{
    public sealed class CompoundHero;

    private void FindBoard()
    {
        foreach (string key in (string[])["hero", "summonGlow", "zhaohuan", "compoundLine", "eggMask"])
            Show(key, false);
    }

    private void BindBoard() => OnClick("compound", () =>
    {
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_CALL_BTN);
        compoundModel.compoundController.Compound();
    });

    private void UpdateBoard() => _ = (isUpdateBattle, isUpDateBattleInfor, isFirst, isReborn);

    private void InitBottomAreaHeroItems() { }

    private void UpdateDevilData() { }

    private void HandleBoardNotify(UINotifyEventArg news) { }
}
