using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// The merge board: a figure for everybody whom the role owns. Who fights keeps a hidden one. The board knows where everybody
/// stands; what the player's hand does, which merges run, and who is presented is told by the classes beside it.
/// </summary>
public sealed partial class MergeBoard : UIPart
{
    private const int Refilled = 10;

    /// <summary>The first three that a role ever summons stand close together.</summary>
    private const int EarlyArrivals = 4;

    /// <summary>With more waiting devils the board begins tidied.</summary>
    private const int Crowd = 30;

    /// <summary>So many find a place in tidied rows, and so close to it nobody else may stand.</summary>
    private const int MostInRows = 60;
    private const float Elbow = 40;

    private readonly MainView screen;
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly CharacterModel characterModel = HotFixMode.GameModel.GetModel<CharacterModel>();
    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();

    private readonly SceneObject hero;
    private readonly SceneObject compoundArea;
    private readonly SceneObject effects;
    private readonly SceneObject zhEffect;
    private readonly SceneObject eggRoot;

    /// <summary>The board has been filled; from then on it is refreshed.</summary>
    private bool isInit;

    /// <summary>The board was tidied once, so newcomers spread out less.</summary>
    private bool isCleared;

    public MergeBoard(MainView screen)
    {
        this.screen = screen;
        sceneObject = screen.sceneObject;
        (hero, allHero, compoundArea) = (Find("hero")!, Find("allHero")!, Find("compoundArea")!);
        (effects, zhEffect, eggRoot) = (Find("EffectsArea")!, Find("zhaohuan")!, Find("eggRoot")!);
        hero.SetActive(false);
        zhEffect.SetActive(false);
        Area = Find("Win")!.Transform.Rect;
        Merges = new BoardMerges(this);
        Hand = new BoardHand(this);
        Panel = new NewDevilPanel(this);
        Gifts = new BoardGifts(this);
        Summons = new SummonBar(this);
    }

    /// <summary>Who stands in battle may change: not between the end of a stage and the next one.</summary>
    public bool isUpdateBattle { get; set; } = true;

    /// <summary>Every figure by its unit; an empty entry waits for one that is on its way.</summary>
    internal Dictionary<ulong, CompoundHero?> heroes { get; } = [];

    internal SceneObject allHero { get; }

    /// <summary>The area within which figures stand: the whole screen.</summary>
    internal Rect Area { get; }

    /// <summary>The battle positions above the board.</summary>
    internal UIBattlePlace? uIBattlePlace { get; set; }

    internal int Depth => screen.m_depth;

    internal BoardMerges Merges { get; }

    internal BoardHand Hand { get; }

    internal NewDevilPanel Panel { get; }

    internal BoardGifts Gifts { get; }

    internal SummonBar Summons { get; }

    /// <summary>Where the very first ones land.</summary>
    internal Vector2 Landing => Place(compoundArea);

    /// <summary>Nobody would find the merge units among so many, unless the board is tidied.</summary>
    private bool IsCrowded => WaitingDevils > Crowd;

    private Vector2 Size => new(hero.Transform.Width, hero.Transform.Height);

    /// <summary>Where somebody stands or lies.</summary>
    private IEnumerable<Vector2> Taken => allHero.Children.Concat(eggRoot.Children).Where(static figure => figure.ActiveSelf).Select(Place);

    /// <summary>Brings the board in line with what the role owns.</summary>
    public void Refresh()
    {
        // Counts the merge units, too.
        if (!isInit)
            Summons.UpdateHeroSizeView();
        UpdateDevilData();
        if (!isInit)
        {
            if (IsCrowded)
                Tidy();
            else
                MakeRoom(null, BoardRoom.Welcome);
            HeroMostBetter();
        }
        isInit = true;
    }

    /// <summary>Lines everybody up: devils above, merge units below, and the ones that merge next in front.</summary>
    public void Tidy()
    {
        isCleared = true;
        DevilDestroy([.. heroes.Where(entry => entry.Value is not null && !compoundModel.heroes.ContainsKey(entry.Key)).Select(static entry => entry.Key)]);
        var shown = heroes.Values.OfType<CompoundHero>()
            .Where(figure => figure is { devilData: not null, obj.ActiveSelf: true } && figure.obj != Hand.dragCompoundHero && !Merges.IsSliding(figure.obj))
            .ToLookup(static figure => figure.devilData!.isFinialDevil);
        LineUp(BoardLayout.DevilSort(shown[true], static figure => figure.devilData!), BoardLayout.DevilPlaces(Size, Area.Size));
        LineUp(BoardLayout.DevilSort(shown[false], static figure => figure.devilData!).Reverse(), BoardLayout.UnitPlaces(Size, Area.Size));
    }

    /// <summary>The figure of a unit, or null.</summary>
    internal SceneObject? FindFigure(ulong guid) => heroes.GetValueOrDefault(guid)?.obj is { } figure && figure.Exists() ? figure : null;

    /// <summary>The board's entry for an object that is named after its unit.</summary>
    internal CompoundHero? ReadFigure(SceneObject go) =>
        ulong.TryParse(go.Name, CultureInfo.InvariantCulture, out ulong unit) ? heroes.GetValueOrDefault(unit) : null;

    /// <summary>Puts a unit's figure on the board.</summary>
    /// <param name="index">How many the role has ever summoned, for a summon; the very first ones land close together.</param>
    internal void SummonHreoFigure(HeroItem item, int index = Refilled)
    {
        var figure = LoadRoleFigure(item);
        if (item.pos == 0)
            figure.obj.Transform.LocalPosition = new Vector3(!isInit && IsCrowded ? Landing : PickArrival(figure, index), 0);
        else
            ViewNews.InitBattlHero.Raise(this, item);
        figure.obj.SetActive(item.pos == 0);
        DevilLayer(figure.obj);
        if (!isInit || item.pos != 0)
            return;
        Arrive(figure).Forget();
        MakeRoom(figure.obj);
    }

    /// <summary>Makes a unit's figure, which is still hidden.</summary>
    internal CompoundHero LoadRoleFigure(HeroItem item)
    {
        var obj = EXTool.Clone(hero, item.heroid, show: false);
        obj.SetActive(false);
        obj.Name = item.guid.ToString(CultureInfo.InvariantCulture);
        var figure = new CompoundHero { obj = obj, heroId = item.heroid, guid = item.guid, devilData = devilModel.GetDevil(item.guid) };
        Hand.BindDrag(figure);
        heroes[item.guid] = figure;
        BoardLabels.HeroInformation(obj, item.heroid, item.pos);
        if (isInit)
            Summons.UpdateHeroSizeView();
        return figure;
    }

    /// <summary>Draws a figure behind all who stand lower. In a tidied row each one's grade lies over the neighbour on its left.</summary>
    internal void DevilLayer(SceneObject obj)
    {
        if (!obj.Exists() || !obj.ActiveSelf)
            return;
        obj.SetAsLastSibling();
        var place = Place(obj);
        foreach (var other in allHero.Children)
        {
            if (!other.ActiveSelf || other == obj)
                continue;
            var its = Place(other);
            if (its.Y > place.Y || its.Y == place.Y && its.X < place.X)
                continue;
            obj.SiblingIndex = other.SiblingIndex;
            return;
        }
    }

    /// <summary>Shows everybody who is owned and has no place in battle, unless a merge has them.</summary>
    internal void ShowUnplaced()
    {
        foreach (var (guid, figure) in heroes)
            if (figure is not null && !figure.obj.ActiveSelf && !Merges.IsExpected(figure.obj) && !Merges.IsAsked(guid)
                && compoundModel.heroes.ContainsKey(guid) && !compoundModel.battleHero.ContainsKey(guid))
            {
                figure.obj.SetActive(true);
                ShowKind(guid);
            }
    }

    /// <summary>Plays a copy of an effect's template on the board.</summary>
    internal SceneObject PlayEffect(SceneObject template, Vector2 place, float seconds) => PlayEffect(template, effects, place, seconds);

    /// <summary>Plays a copy of an effect's template in one of the board's layers.</summary>
    internal static SceneObject PlayEffect(SceneObject template, SceneObject layer, Vector2 place, float seconds = 0)
    {
        var effect = template.Clone(layer);
        effect.Transform.LocalPosition = new Vector3(place, 0);
        effect.SetActive(true);
        if (seconds > 0)
            effect.Sequence().Wait(seconds).Call(effect.Destroy);
        return effect;
    }

    internal static Vector2 Place(SceneObject obj) => new(obj.Transform.LocalPosition.X, obj.Transform.LocalPosition.Y);

    private void UpdateDevilData()
    {
        foreach (var (guid, figure) in heroes.ToArray())
            if (figure is not null && !compoundModel.heroes.ContainsKey(guid))
                RemoveFigure(guid);
        foreach (var item in compoundModel.GetAllHeros())
            if (!heroes.ContainsKey(item.guid))
                SummonHreoFigure(item);
        ShowUnplaced();
    }

    private async Task Arrive(CompoundHero figure)
    {
        HotFixMode.Audio.PlayUISound("zhaohuan.wav");
        figure.Motion.LeapFrom(Summons.Whistle(isAgain: false), 0.26f, 190);
        PlayEffect(zhEffect, Place(figure.obj) - new Vector2(0, hero.Transform.Height / 2), 1);
        await GameEngine.Current.Scheduler.Delay(400);
        Summons.EndWhistle();
    }

    private void DevilDestroy(IEnumerable<ulong> guids)
    {
        foreach (ulong guid in guids)
            RemoveFigure(guid);
    }

    private void RemoveFigure(ulong guid)
    {
        if (heroes.Remove(guid, out var figure) && figure is not null && figure.obj.Exists())
            figure.obj.DestroyNow();
    }

    private void LineUp(IEnumerable<CompoundHero> figures, IEnumerable<Vector2> places)
    {
        foreach (var (figure, place) in figures.Zip(places))
        {
            var from = Place(figure.obj);
            figure.obj.Transform.LocalPosition = new Vector3(place, 0);
            figure.Motion.WalkFrom(from, longest: 0.45f);
            DevilLayer(figure.obj);
        }
    }
}
