using System.Globalization;
using System.Numerics;
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A slot that lies on a battle position: closed, for sale, empty, or with somebody who fights.</summary>
public sealed partial class BattlePlaceData : Piece
{
    private const int EmptyQuality = 6;
    private static readonly Vector3 Feet = new(0, -65, 0);
    private static readonly string[] QualityBackgrounds = ["hui", "lv", "lan", "zi", "red", "huang", "pinzhi_white"];

    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly CharacterModel characterModel = HotFixMode.GameModel.GetModel<CharacterModel>();
    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();

    private SceneObject parent = null!;
    private SceneObject heroModelRoot = null!;
    private UIBattlePlace view = null!;
    private DevilData? devil;
    private CharacterConfig? characterConfig;

    /// <summary>Who stands here; 0 for nobody.</summary>
    public ulong guid { get; private set; }

    /// <summary>He has fallen in this stage.</summary>
    public bool IsDie { get; private set; }

    private bool IsOpen => !Find("lock")!.ActiveSelf && !Find("unlock")!.ActiveSelf;

    internal SceneObject? Figure => heroModelRoot.ChildCount > 0 ? heroModelRoot.GetChild(0) : null;

    /// <param name="slot">What the template has for it.</param>
    /// <param name="par">The position that it lies on.</param>
    public void OnInit(SceneObject slot, SceneObject par, UIBattlePlace view)
    {
        (sceneObject, this.view) = (slot, view);
        heroModelRoot = Find("heroModelRoot")!;
        health = new PluginRefershData(Find<UISlicedFilledImage>("hpImage"), floor: null);
        foreach (string key in (string[])["gotoBattleCDMask", "heroModel", "UI_shangzhenxiaoguo"])
            Show(key, false);
        HideSigns();
        HeroSwitch(par);
        RefreshGoAndBg();
        ResetBars();
    }

    /// <summary>Lays the slot on another position.</summary>
    public void HeroSwitch(SceneObject par)
    {
        parent = par;
        sceneObject.SetParent(par);
        EXTool.SetDefaultState(sceneObject);
        SetText("posText", par.Name);
    }

    /// <summary>Shows a unit that stands here.</summary>
    public void InitBattleHero(HeroItem hero)
    {
        if (!IsOpen)
            return;
        string name = hero.guid.ToString(CultureInfo.InvariantCulture);
        guid = hero.guid;
        if (Figure is { } shown)
        {
            if (heroModelRoot.ChildCount > 1 || shown.Name == name)
                return;
            shown.DestroyNow();
        }
        devil = devilModel.GetDevil(guid);
        characterConfig = characterModel.GetCharcterConfig(hero.heroid);
        if (devil is null || characterConfig is null)
            return;
        MakeModel(name, characterConfig.path);
        ShowDevil();
        ShowLocalHero();
    }

    public void ShowDevil()
    {
        RefreshGoAndBg();
        bool isDevil = devil is not null && characterConfig is not { IsMergeUnit: true };
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(sceneObject, "typeImage"), isDevil ? devil!.deveilType : 0);
        Show("awakelv", false);
        if (isDevil)
            EXTool.ShowAwakening(Find("awakelv"), "awakeText", devil!);
        SetText("soullv", FormattableString.Invariant($"+{devil?.soulLv}"));
        Show("soullv", isDevil && devil!.soulLv != 0);
        SetText("goldlv", FormattableString.Invariant($"Lv.{devil?.goldLv}"));
        // Rascals aren't raised with gold, so a level of 0 would only puzzle.
        Show("goldlv", view.IsInMainView && (isDevil || devil?.goldLv > 0));
        view.RaiseViewEvent(UINotifyEvent.UpdateBattlePosInfor);
    }

    /// <summary>Frame and background tell how grown-up and how rare somebody is.</summary>
    public void RefreshGoAndBg()
    {
        ShowFrame(devil?.advanced > 0);
        BattlePlaceBgByQuality(characterConfig?.quality ?? EmptyQuality);
        Show("posText", guid == 0 && IsOpen);
    }

    public void BattlePlaceBgByQuality(int quality)
    {
        if (QualityBackgrounds.ElementAtOrDefault(quality) is { } name && EXTool.GetReferceKey<Image>(sceneObject, "bg") is { } image)
            image.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, name);
    }

    /// <summary>Lets the unit join the running battle, in the place of another or of nobody.</summary>
    public void NotifyAddCharacter(ulong changeGuid)
    {
        if (!IsOpen || guid == 0 || IsDie)
            return;
        BattleNews.SetupBattleHero.Raise(this, (guid, changeGuid, health.Share, MpBar.fillAmount, cd - cdTime));
        StartEntryMask();
        Show("UI_shangzhenxiaoguo", false);
        Show("UI_shangzhenxiaoguo", true);
        if (Figure is { } model)
            model.Sequence().Append(model.Transform.ScaleTo(1.5f, 0.3f)).Append(model.Transform.ScaleTo(1, 0.2f));
    }

    public void LocalHeroDie(ulong dieGuid)
    {
        if (!IsOpen || guid == 0 || guid != dieGuid)
            return;
        IsDie = true;
        Show("deadImage", true);
        Show("skill", false);
        health.Set(0);
    }

    /// <summary>Takes the figure back that was dragged away.</summary>
    /// <param name="widget">The position that it came from; left out for any.</param>
    public void HeroBack(SceneObject figure, SceneObject? widget = null)
    {
        if (!figure.Exists() || figure.Name != guid.ToString(CultureInfo.InvariantCulture) || widget is not null && widget != parent)
            return;
        figure.SetParent(heroModelRoot);
        EXTool.SetDefaultState(figure);
        figure.Transform.LocalPosition = Feet;
        ShowDevil();
        ShowLocalHero();
    }

    /// <summary>Empties the slot of that unit. Whoever follows takes over its health and its resting skill.</summary>
    public void HeroLeave(ulong leaveGuid, bool saveCurHeroData)
    {
        if (!IsOpen || guid == 0 || guid != leaveGuid)
            return;
        guid = 0;
        (devil, characterConfig) = (null, null);
        HideSigns();
        RefreshGoAndBg();
        if (!saveCurHeroData)
            ResetStatu();
        if (heroModelRoot.ChildCount == 1)
            Figure!.DestroyNow();
    }

    /// <summary>Only the bare slot stays while its figure is in the player's hand.</summary>
    public void HeroStartDrag()
    {
        HideSigns();
        RefreshGoAndBg();
    }

    /// <summary>Shows the figure that a merge had hidden, after it came to nothing.</summary>
    public void ShowModel() => EXTool.TrySetActive(Figure, true);

    public void DevilUpdateNotify()
    {
        if (!IsOpen || devil is null)
            return;
        // A fusion makes him somebody else, with another figure.
        if (characterConfig?.ID != devil.id && compoundModel.battleHero.TryGetValue(guid, out var hero))
        {
            Figure?.DestroyNow();
            InitBattleHero(hero);
            return;
        }
        ShowDevil();
    }

    public void SetUnLockEffectCanvas(int depth)
    {
        if (EXTool.GetReferceKey<ParticleEffect>(sceneObject, "UI_shangzhenxiaoguo") is { } effect)
            effect.SortingOrder = depth;
    }

    /// <summary>Whether a devil stands here whose skill the player may let go by hand.</summary>
    public bool ReleaseSkillGuide() => IsOpen && guid != 0 && !IsDie && characterConfig is { IsDevil: true };

    /// <summary>Shows on the empty positions where somebody who is dragged would stand.</summary>
    public void BattlePosTip(ulong tipGuid, int tipPos)
    {
        if (!IsOpen || heroModelRoot.ChildCount == 1)
            return;
        var dragged = tipPos != 0 && parent.Name == tipPos.ToString(CultureInfo.InvariantCulture) ? devilModel.GetDevil(tipGuid) : null;
        ShowFrame(dragged?.advanced > 0);
        BattlePlaceBgByQuality(dragged?.config.quality ?? EmptyQuality);
    }

    private void HideSigns()
    {
        foreach (string key in (string[])["deadImage", "skill", "typeImage", "goldlv", "awakelv", "soullv", "bars"])
            Show(key, false);
    }

    private void ShowLocalHero()
    {
        Show("deadImage", IsDie);
        Show("skill", !IsDie);
        Show("bars", true);
    }

    private void ShowFrame(bool isGrownUp)
    {
        if (sceneObject.GetComponent<Image>() is { } frame)
            frame.Sprite = isGrownUp ? AtlasLoader.LoadSprite(AtlasLoader.Common2Atlas, "k") : AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, "suodi");
    }

    private void MakeModel(string name, string path)
    {
        var model = EXTool.Clone(Find("heroModel")!, name, show: false);
        model.SetParent(heroModelRoot);
        EXTool.SetDefaultState(model);
        EXTool.LoadSkeletonIcon(model, path, "idle");
        model.Transform.Pivot = new Vector2(0.5f, 0);
        model.Transform.LocalPosition = Feet;
        UIEventListener.Get(model, "button.wav").onClick = OnClickReleaseSkill;
        ViewNews.AddClickFunction.Raise(view, model);
    }

    private void OnClickReleaseSkill(SceneObject figure)
    {
        if (IsOpen && guid != 0 && Figure is not null && !IsDie && !skillCDRun)
            view.ReleaseSkill(guid);
    }
}
