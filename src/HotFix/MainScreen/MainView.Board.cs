using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The merge board: a figure for everybody whom the role owns. Who fights keeps a hidden one.</summary>
public sealed partial class MainView
{
    private const int Refilled = 10;

    /// <summary>The first three that a role ever summons stand close together.</summary>
    private const int EarlyArrivals = 4;

    /// <summary>With more waiting devils the board begins tidied.</summary>
    private const int Crowd = 30;

    /// <summary>Every figure by its unit; an empty entry waits for one that is on its way.</summary>
    private readonly Dictionary<ulong, CompoundHero?> heroes = [];

    private SceneObject hero = null!;
    private SceneObject allHero = null!;
    private SceneObject compoundArea = null!;
    private SceneObject effects = null!;
    private SceneObject tips = null!;
    private SceneObject compoundEffect = null!;
    private SceneObject zhEffect = null!;

    /// <summary>The board was tidied once, so newcomers spread out less.</summary>
    private bool isCleared;

    /// <summary>How many merge units stand on the board.</summary>
    private int capCurNum;

    private Vector2 Area => Place(compoundArea);

    /// <summary>A figure of the board.</summary>
    public sealed class CompoundHero
    {
        public ulong guid;
        public int heroId;
        public required SceneObject obj;
        public DevilData? devilData;

        public FigureMotion Motion => obj.GetOrAddComponent<FigureMotion>();
    }

    /// <summary>Finds the widgets of board and result panel, and hides the templates among them.</summary>
    private void FindBoard()
    {
        (hero, allHero, compoundArea) = (Find("hero")!, Find("allHero")!, Find("compoundArea")!);
        (effects, tips) = (Find("EffectsArea")!, Find("EffectsTips")!);
        (compoundEffect, zhEffect) = (Find("summonGlow")!, Find("zhaohuan")!);
        FindMerging();
        FindEgg();
        FindResult();
        hero.SetActive(false);
        compoundEffect.SetActive(false);
        zhEffect.SetActive(false);
    }

    /// <summary>The figure of a unit, or null.</summary>
    private SceneObject? FindFigure(ulong guid) => heroes.GetValueOrDefault(guid)?.obj is { } figure && figure.Exists() ? figure : null;

    /// <summary>Fills the board when the screen is set up for the first time.</summary>
    private void InitBottomAreaHeroItems()
    {
        foreach (var item in compoundModel.GetAllHeros())
            SummonHreoFigure(item, Refilled);
        // Nobody would find the merge units among so many.
        if (compoundModel.heroes.Count - compoundModel.battleHero.Count - capCurNum > Crowd)
            Tidy();
        HeroMostBetter();
    }

    /// <summary>Brings the board in line with what the role owns, and shows everybody who has no place in battle.</summary>
    private void UpdateDevilData()
    {
        foreach (var (guid, figure) in heroes.ToArray())
            if (figure is not null && !compoundModel.heroes.ContainsKey(guid))
                RemoveFigure(guid);
        foreach (var item in compoundModel.GetAllHeros())
            if (!heroes.ContainsKey(item.guid))
                SummonHreoFigure(item, Refilled);
        ShowUnplaced();
    }

    /// <summary>Puts a unit's figure on the board.</summary>
    /// <param name="index">How many the role has ever summoned, for a summon; the very first ones land close together.</param>
    private void SummonHreoFigure(HeroItem item, int index)
    {
        var figure = LoadRoleFigure(item, CopyFigure(item.heroid), item.heroid);
        if (item.pos == 0)
            figure.obj.Transform.LocalPosition = new Vector3(isInit ? PickArrival(index) : PickSpot(0.4f), 0);
        else
            SendViewEvent(UINotifyEvent.InitBattlHero, item);
        figure.obj.SetActive(item.pos == 0);
        DevilLayer(figure.obj);
        if (isInit && item.pos == 0)
            Arrive(figure).Forget();
    }

    private async Task Arrive(CompoundHero figure)
    {
        HotFixMode.Audio.PlayUISound("zhaohuan.wav");
        // A tap on the button has shown it already.
        if (!compoundEffect.ActiveSelf)
            compoundEffect.SetActive(true);
        figure.Motion.LeapFrom(Place(compoundEffect), 0.26f, 190);
        PlayEffect(zhEffect, effects, Place(figure.obj) - new Vector2(0, hero.Transform.Height / 2), 1);
        await GameEngine.Current.Scheduler.Delay(400);
        EXTool.TrySetActive(compoundEffect, false);
    }

    private Vector2 PickArrival(int index) => index < EarlyArrivals
        ? PickFreest(() => Area + new Vector2(-200 * Random.Shared.NextSingle(), 400 * Random.Shared.NextSingle() - 200))
        : PickSpot(isCleared ? 0.4f : 1 / 3f);

    /// <summary>A place on the floor up to that part of the screen's height.</summary>
    private Vector2 PickSpot(float top) => PickFreest(() => new Vector2(
        180 + Random.Shared.NextSingle() * (winRect.Width - 280), 300 + Random.Shared.NextSingle() * (winRect.Height * top - 300)));

    /// <summary>Of a few places the one with the most room around it.</summary>
    private Vector2 PickFreest(Func<Vector2> pick)
    {
        Vector2[] taken = [.. allHero.Children.Concat(eggRoot.Children).Where(static figure => figure.ActiveSelf).Select(Place)];
        return Enumerable.Range(0, 8).Select(_ => pick())
            .MaxBy(spot => taken.Select(other => Vector2.Distance(spot, other)).DefaultIfEmpty().Min());
    }

    private SceneObject CopyFigure(int heroId) => EXTool.Clone(hero, heroId, show: false);

    /// <summary>Makes the figure a unit's own; it is still hidden.</summary>
    private CompoundHero LoadRoleFigure(HeroItem item, SceneObject obj, int id)
    {
        obj.SetActive(false);
        obj.Name = item.guid.ToString(CultureInfo.InvariantCulture);
        var figure = new CompoundHero { obj = obj, heroId = id, guid = item.guid, devilData = devilModel.GetDevil(item.guid) };
        BindDrag(figure);
        heroes[item.guid] = figure;
        HeroInformation(obj, id, item.pos);
        UpdateHeroSizeView();
        return figure;
    }

    /// <summary>Draws a figure behind all who stand lower. In a tidied row each one's grade lies over the neighbour on its left.</summary>
    private void DevilLayer(SceneObject obj)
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

    private Vector3 DragRangeLimit(Vector3 position) => BoardLayout.DragRangeLimit(position, Screen.Size * screenRatio);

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

    /// <summary>A merge's outcome whose entrance is still to come.</summary>
    private bool IsExpected(SceneObject figure) => figure == presented || isTanslate && figure == autoNewHero;

    /// <summary>Shows everybody who is owned and has no place in battle, unless a merge has them.</summary>
    private void ShowUnplaced()
    {
        foreach (var (guid, figure) in heroes)
            if (figure is not null && !figure.obj.ActiveSelf && !IsExpected(figure.obj) && !merging.Contains(guid)
                && compoundModel.heroes.ContainsKey(guid) && !compoundModel.battleHero.ContainsKey(guid))
            {
                figure.obj.SetActive(true);
                ShowKind(guid);
            }
    }

    private static Vector2 Place(SceneObject obj) => new(obj.Transform.LocalPosition.X, obj.Transform.LocalPosition.Y);

    /// <summary>Plays a copy of an effect's template in one of the board's layers.</summary>
    private static SceneObject PlayEffect(SceneObject template, SceneObject layer, Vector2 place, float seconds = 0)
    {
        var effect = template.Clone(layer);
        effect.Transform.LocalPosition = new Vector3(place, 0);
        effect.SetActive(true);
        if (seconds > 0)
            effect.Sequence().Wait(seconds).Call(effect.Destroy);
        return effect;
    }
}
