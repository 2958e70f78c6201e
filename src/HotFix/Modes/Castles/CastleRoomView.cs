namespace HotFix.Kestrav;

/// <summary>What the choice of a room and the fight for it have in common: the hall above, the devils who stand in it, and which room it is.</summary>
public abstract class CastleRoomView(SceneObject uiView) : UIView(uiView)
{
    protected ChaosCastleModel castleModel { get; } = HotFixMode.GameModel.GetModel<ChaosCastleModel>();

    protected BattleModel battleModel { get; } = HotFixMode.GameModel.GetModel<BattleModel>();

    protected SceneObject top => Find("top")!;

    protected SceneObject center => Find("center")!;

    protected SceneObject bottom => Find("bottom")!;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClick(EXTool.GetReferceKey(top, "optionbtn"), static () => HotFixMode.UI.Open<MainSetView>());
    }

    /// <summary>Brings the pieces of the main screen that belong to a fight.</summary>
    protected async Task LoadBattleUI()
    {
        await Load(UIComponentEnum.GoodsCom, "coins");
        await Load(UIComponentEnum.BattleControllerCom, "battlecontrol");
        (await Load(UIComponentEnum.BattlePosCom, "battlepos") as UIBattlePlace)?.SetBattlePlaceCanvas(this);
        await Load(UIComponentEnum.SoulFightValue, "zhanli");
    }

    protected async Task<UIComponent?> Load(UIComponentEnum piece, string place) =>
        isClose ? null : await LoadUIComponent(piece, EXTool.GetReferceKey(center, place)!);

    /// <summary>Says which room it is and how strong its people are.</summary>
    protected ChaosCastleConfig ShowRoomTitle(string text, uint castle, uint room)
    {
        var row = castleModel.chaosCastleConfigList[(int)castle - 1];
        EXTool.SetText(center, "roomtitle", castleModel.curIsBossApartment ? "BOSS" : EXTool.Format(text, castle, room));
        EXTool.SetText(center, "Text", EXTool.Format("ChaosCastle_Desc16", row.level_min, row.level_max));
        return row;
    }

    /// <summary>Shows what a room of this kind holds; nobody knows it of a room of kind 0.</summary>
    protected static void ShowReward(Image? image, int apartmentType)
    {
        if (image is null)
            return;
        int item = apartmentType switch { 2 => (int)CoinEnum.ArtifactStrenStone, 3 => (int)CoinEnum.AwakeningStone, 5 => (int)CoinEnum.SummonBook, 6 => (int)CoinEnum.EnergyStone, 7 => (int)CoinEnum.HighLevelAwakeningStone, _ => 0 };
        string? sprite = apartmentType switch { 0 => "980009", 1 => "980001", 4 => "980007", 8 => "980008", _ => null };
        if (item != 0)
            EXTool.SetObjectIconTexture(image, item);
        else if (sprite is not null)
            image.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CastleAtlas, sprite);
    }
}
