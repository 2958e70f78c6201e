using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Who stands where: devils in rows of their own at the back, the merge units in front of them, and nobody behind anybody else.</summary>
public sealed partial class MergeBoard
{
    private const int Unit = 0;
    private const int Devil = 1;
    private const int Newcomer = 2;
    private const int Egg = 3;

    private const int SpotsToTry = 24;

    private static readonly Vector2 RoomOfEgg = new(125, 125);

    /// <summary>Where the middle of a figure may be pushed to.</summary>
    private Rect Floor => new(85, 285, Area.Width - 170, 505);

    private int WaitingDevils => compoundModel.heroes.Count - compoundModel.battleHero.Count - compoundModel.capCurNum;

    /// <summary>Lets those who stand too close to each other step aside.</summary>
    /// <param name="newcomer">Stays where it was put down.</param>
    internal void MakeRoom(SceneObject? newcomer = null) => MakeRoom(newcomer, BoardRoom.Elbows);

    private void MakeRoom(SceneObject? newcomer, Vector2 elbows)
    {
        if (newcomer is not null)
            DevilLayer(newcomer);
        // In a crowd devils stand behind each other, and go together.
        SceneObject[][] groups = [.. allHero.Children.Where(IsStanding)
            .GroupBy(figure => (Place(figure), figure != newcomer && IsDevil(figure) ? null : figure)).Select(static group => group.ToArray())];
        BoardRoom.Standing[] all =
        [
            .. groups.Select(group => group[0] == newcomer ? new BoardRoom.Standing(Place(newcomer), BoardRoom.Welcome, Newcomer)
                : new BoardRoom.Standing(Place(group[0]), elbows, IsDevil(group[0]) ? Devil : Unit)),
            .. eggRoot.Children.Where(static egg => egg.ActiveSelf).Select(static egg => new BoardRoom.Standing(Place(egg), RoomOfEgg, Egg)),
        ];
        BoardRoom.Spread(all, Floor);
        foreach (var (group, standing) in groups.Zip(all))
            if (standing.Place != Place(group[0]))
                foreach (var figure in group)
                {
                    figure.GetOrAddComponent<FigureMotion>().StepTo(standing.Place);
                    DevilLayer(figure);
                }
    }

    /// <summary>A place on the floor up to that part of the screen's height, in front of the devils.</summary>
    internal Vector2 PickSpot(float top)
    {
        float highest = MathF.Min(Area.Height * top, BoardLayout.GetFront(Size, Area.Size, WaitingDevils));
        return PickFreest(() => new Vector2(180 + Random.Shared.NextSingle() * (Area.Width - 280), 300 + Random.Shared.NextSingle() * (highest - 300)));
    }

    /// <summary>The first place in the devils' rows that is free; in a crowd one where few stand.</summary>
    internal Vector2 FindDevilPlace()
    {
        Vector2[] devils = [.. allHero.Children.Where(figure => figure.ActiveSelf && IsDevil(figure)).Select(Place)];
        return BoardLayout.DevilRows(Size, Area.Size).MinBy(place => devils.Count(other => Vector2.Distance(place, other) < Elbow));
    }

    private Vector2 PickArrival(CompoundHero figure, int index)
    {
        if (characterModel.CheckIsDevil(figure.heroId))
            return FindDevilPlace();
        if (isInit && index < EarlyArrivals)
            return PickFreest(() => Landing + new Vector2(-200 * Random.Shared.NextSingle(), 400 * Random.Shared.NextSingle() - 200));
        if (isInit && !isCleared)
            return PickSpot(1 / 3f);
        return (isCleared ? FindGap(BoardLayout.UnitPlaces(Size, Area.Size)) : null) ?? PickSpot(0.4f);
    }

    /// <summary>The first place of tidied rows where nobody stands; none when they are full.</summary>
    private Vector2? FindGap(IEnumerable<Vector2> places)
    {
        Vector2[] taken = [.. Taken];
        foreach (var place in places.Take(MostInRows))
            if (!taken.Any(other => Vector2.Distance(place, other) < Elbow))
                return place;
        return null;
    }

    /// <summary>Of some places the one with the most room around it.</summary>
    private Vector2 PickFreest(Func<Vector2> pick)
    {
        Vector2[] taken = [.. Taken];
        var freest = Vector2.Zero;
        float widest = -1;
        for (int i = 0; i < SpotsToTry; i++)
        {
            var spot = pick();
            float room = float.MaxValue;
            foreach (var other in taken)
                room = Math.Min(room, ((spot - other) / BoardRoom.Welcome).LengthSquared());
            if (room > widest)
                (freest, widest) = (spot, room);
        }
        return freest;
    }

    /// <summary>Neither the hand nor a merge has the figure.</summary>
    private bool IsStanding(SceneObject figure) => figure.ActiveSelf && figure != Hand.dragCompoundHero && !Merges.IsSliding(figure);

    private bool IsDevil(SceneObject figure) => ReadFigure(figure) is { } entry && characterModel.CheckIsDevil(entry.heroId);
}
