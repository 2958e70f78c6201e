namespace HotFix.Kestrav;

/// <summary>The six battle positions, as far as the screen has to do with them.</summary>
public sealed partial class MainView
{
    private UIBattlePlace? uIBattlePlace;

    private async Task LoadPlaces() => uIBattlePlace = await LoadUIComponent(UIComponentEnum.BattlePosCom, Find("fight")!) as UIBattlePlace;

    private void HandlePlacesNotify(UINotifyEventArg news) { }

    private void BattleTip(ulong tipGuid, int tipPos) => SendViewEvent(UINotifyEventArg.UINotifyEvent.BattlePosTip, tipGuid, tipPos);

    private void AddBattle(CompoundHero ch) => SendViewEvent(UINotifyEventArg.UINotifyEvent.Back);
}
