namespace HotFix.Kestrav;

/// <summary>The pieces that the main screen and the screens of the other battles share, and the way to the map of the world.</summary>
internal static class HudComponents
{
    public static void Register()
    {
        UIComponents.Register(UIComponentEnum.BattlePosCom, "BattlePosCom", static view => new UIBattlePlace(view));
        UIComponents.Register(UIComponentEnum.GoodsCom, "GoodsCom", static view => new UIGoodsComponent(view));
        UIComponents.Register(UIComponentEnum.BattleControllerCom, "BattleController", static view => new UIControllerComponent(view));
        UIComponents.Register(UIComponentEnum.FightValue, "FightValue", static view => new UIFightValue(view));
        UIComponents.Register(UIComponentEnum.SoulFightValue, "FightValue", static view => new UIFightValue(view));
        UIComponents.Register(UIComponentEnum.BossTips, "BossTips", static view => new UIBoss(view));
        Destinations.RegisterPanels(JumpFunction.JumpTarget.WorldView);
        FunctionLock.Register(GameFunction.World, static button => new WorldLock(button));
    }
}
