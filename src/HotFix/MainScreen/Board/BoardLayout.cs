using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// Where figures of the merge board may stand, in units of the screen from its lower left corner. A figure's place is the middle of
/// its box.
/// </summary>
public static class BoardLayout
{
    private const float DevilStep = 100;
    private const int MostDevilRows = 3;
    private const float BeforeDevils = 90;
    private const float UnitStep = 90;
    private const float UnitRowStep = 70;

    /// <summary>Keeps a dragged figure off the edges, the battle and the buttons below.</summary>
    public static Vector3 DragRangeLimit(Vector3 position, Vector2 screen) => new(
        Math.Clamp(position.X, 0.07f * screen.X, 0.92f * screen.X), Math.Clamp(position.Y, 0.13f * screen.Y, 0.58f * screen.Y), position.Z);

    /// <summary>The rows of the devils, from the upper left corner downwards.</summary>
    public static Vector2[] DevilRows(Vector2 figure, Vector2 board)
    {
        var first = new Vector2(figure.X / 2 + 30, board.Y / 2 - 150 - figure.Y / 2);
        return [.. Rows(first, new Vector2(DevilStep, -DevilStep), board.X - figure.X / 2 - 10).TakeWhile(place => place.Y > first.Y - MostDevilRows * DevilStep)];
    }

    /// <summary>
    /// The places of tidied devils. When the rows are full, the next devils stand behind the first ones, so that a crowd leaves the
    /// floor to the merge units.
    /// </summary>
    public static IEnumerable<Vector2> DevilPlaces(Vector2 figure, Vector2 board)
    {
        var places = DevilRows(figure, board);
        for (int i = 0; ; i++)
            yield return places[i % places.Length];
    }

    /// <summary>How high merge units may stand in front of that many devils.</summary>
    public static float GetFront(Vector2 figure, Vector2 board, int devils) =>
        DevilPlaces(figure, board).Take(devils).Select(static place => place.Y - BeforeDevils).Append(board.Y).Min();

    /// <summary>The places of tidied merge units: rows from the lower left corner upwards.</summary>
    public static IEnumerable<Vector2> UnitPlaces(Vector2 figure, Vector2 board) =>
        Rows(new Vector2(figure.X / 2 + 10, figure.Y / 2 + 230), new Vector2(UnitStep, UnitRowStep), board.X - 30);

    /// <summary>
    /// The best first: by rarity, fighting kind, family, form and strength. Equals keep their order, so that a second tidying moves
    /// nobody.
    /// </summary>
    public static IOrderedEnumerable<T> DevilSort<T>(IEnumerable<T> figures, Func<T, DevilData> data) => figures
        .OrderByDescending(figure => data(figure).quality)
        .ThenBy(figure => data(figure).deveilType)
        .ThenByDescending(figure => data(figure).config.initial_id)
        .ThenByDescending(figure => data(figure).advanced)
        .ThenByDescending(figure => data(figure).fightvalue);

    private static IEnumerable<Vector2> Rows(Vector2 first, Vector2 step, float end)
    {
        for (float y = first.Y; ; y += step.Y)
            for (float x = first.X; x == first.X || x <= end; x += step.X)
                yield return new Vector2(x, y);
    }
}
