namespace HotFix.Kestrav.Battle;

/// <summary>One battle, from its start to its end; the next one is a new object. Subclasses say what it is about.</summary>
public abstract class BattleBase
{
    private const string MapFolder = "Assets/Game/Bundle/Texture/Scene";
    private const string MapLoader = "MapLoader" + TemplateFormat.Extension;

    private SpriteLoader? spriteLoader;

    /// <summary>The battle has ended, and nothing more of it may reach the next one.</summary>
    protected bool isOver { get; private set; }

    protected PlayerModel playerModel { get; } = HotFixMode.GameModel.GetModel<PlayerModel>();

    protected CompoundModel compoundModel { get; } = HotFixMode.GameModel.GetModel<CompoundModel>();

    protected BattleModel battleModel { get; } = HotFixMode.GameModel.GetModel<BattleModel>();

    protected CharacterManager characterManager { get; } = HotFixMode.Character;

    /// <summary>The level by which enemies grow; null where they are as strong as their rows say.</summary>
    public virtual int? EnemyLevel => null;

    /// <summary>Takes away the black that covers the battle.</summary>
    public static void ShowBattle()
    {
        if (Cut is { } cut)
            cut.Color = Color.Black.WithAlpha(0);
    }

    /// <summary>The black that covers the battle, and nothing but the battle.</summary>
    public static Image? Cut => EXTool.GetBattleCollectorObj("BattleCutMask")?.GetComponent<Image>();

    public virtual void OnInit()
    {
        HotFixMode.Camera.currentCamera?.InitCameraPos();
        HotFixMode.Event.AddListener<BattleEventArg>(HandleBattleEvnetNotify);
    }

    public abstract void HandleBattleEvnetNotify(object? sender, IEventArgs? arg);

    public virtual void OnDestroy()
    {
        isOver = true;
        HotFixMode.Camera.PlayCamera();
        HotFixMode.Event.RemoveListener<BattleEventArg>(HandleBattleEvnetNotify);
        characterManager.ClearCharacters();
    }

    public virtual void OnUpdate() { }

    /// <summary>Whether the opponents are the kingdom's people and not another player.</summary>
    public virtual bool IsPVE() => true;

    /// <summary>Puts up the background of a map; one that doesn't exist leaves the present one.</summary>
    public void LoadMap(int mapId) => LoadMap(battleModel.battleMapConfigDic.GetValueOrDefault(mapId));

    public void LoadMap(MapConfig? mapConfig)
    {
        if (mapConfig is not null)
            ShowMap(mapConfig).Forget();
    }

    private async Task ShowMap(MapConfig map)
    {
        spriteLoader ??= (await HotFixMode.Resource.LoadAsset<SceneObject>(MapFolder, MapLoader))?.GetComponent<SpriteLoader>();
        if (isOver)
            return;
        for (int half = 1; half <= 2; half++)
        {
            Show(FormattableString.Invariant($"midShot{half}"), FormattableString.Invariant($"{map.middleMap}_{half}"));
            Show(FormattableString.Invariant($"fullShot{half}"), FormattableString.Invariant($"{map.visionMap}_{half}"));
        }

        void Show(string key, string sprite)
        {
            if (EXTool.GetBattleCollectorObj(key)?.GetComponent<SpriteRenderer>() is { } layer)
                layer.Sprite = spriteLoader?.GetSprite(sprite);
        }
    }
}
