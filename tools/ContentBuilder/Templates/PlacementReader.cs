/*
 * Computes an object's placement from its attributes, one axis at a time. Read gathers size,
 * anchors, pivot and margins, then calls Place for the horizontal and the vertical axis and joins
 * both results. Distances to the parent's sides decide the anchors where they are given; otherwise
 * the "anchor" attribute does. Malformed text ends in a FormatException, which carries no place in
 * a file, so the caller has to add one.
 */
using System.Numerics;
using Engine;

namespace ContentBuilder.Templates;

/// <summary>Turns the attributes that place an element into anchors, position and size.</summary>
internal static class PlacementReader
{
    public static readonly string[] Attributes =
        ["pos", "size", "width", "height", "anchor", "pivot", "scale", "rotation", "margin", "left", "right", "top", "bottom"];

    /// <summary>
    /// Fractions of the parent with y pointing up, so "top" is 1. They serve as anchor and as
    /// pivot.
    /// </summary>
    private static readonly Dictionary<string, Vector2> Points = new()
    {
        ["top-left"] = new(0, 1), ["top"] = new(0.5f, 1), ["top-right"] = new(1, 1),
        ["left"] = new(0, 0.5f), ["center"] = new(0.5f, 0.5f), ["right"] = new(1, 0.5f),
        ["bottom-left"] = new(0, 0), ["bottom"] = new(0.5f, 0), ["bottom-right"] = new(1, 0),
    };

    /// <param name="read">The text of an attribute, or null.</param>
    /// <param name="native">The size of the element's picture, if it has one.</param>
    public static TemplatePlacement Read(Func<string, string?> read, (float Width, float Height)? native)
    {
        var size = Pair("size");
        // A single "width" or "height" beats its half of "size".
        float? width = Single("width") ?? size?.X, height = Single("height") ?? size?.Y;
        bool stretch = read("anchor") == "stretch";
        // A picture's size is no default for a stretched element: on anchors 0 to 1 it would be
        // added to the parent's size.
        if (!stretch && read("margin") is null)
        {
            width ??= native?.Width;
            height ??= native?.Height;
        }
        var (anchorMin, anchorMax) = stretch ? (Vector2.Zero, Vector2.One) : Anchors(read("anchor"));
        var pivot = Point(read("pivot")) ?? new Vector2(0.5f);
        var position = Pair("pos") ?? Vector2.Zero;
        // Margins in the order left, top, right, bottom, or one for all sides, or one for the sides and one for top and bottom.
        float?[] margin = read("margin") is { } text ? Margins(TemplateValues.Numbers(text, 1, 4)) : new float?[4];
        // A side's own attribute beats the margin. The near side is left here and bottom below,
        // because both axes count from the lower end.
        var across = Place(Single("left") ?? margin[0], Single("right") ?? margin[2], width, stretch, anchorMin.X, anchorMax.X, pivot.X, "width");
        var upright = Place(Single("bottom") ?? margin[3], Single("top") ?? margin[1], height, stretch, anchorMin.Y, anchorMax.Y, pivot.Y, "height");
        return new TemplatePlacement(
            new Vector2(across.Min, upright.Min), new Vector2(across.Max, upright.Max), pivot,
            new Vector2(across.Position, upright.Position) + position, new Vector2(across.Delta, upright.Delta),
            Pair("scale") ?? Vector2.One, Single("rotation") ?? 0);

        float? Single(string name) => read(name) is { } value ? (float)TemplateValues.Parse(typeof(float), value) : null;
        Vector2? Pair(string name) => read(name) is { } value ? (Vector2)TemplateValues.Parse(typeof(Vector2), value) : null;
    }

    private static (float Min, float Max, float Position, float Delta) Place(
        float? near, float? far, float? size, bool stretch, float anchorMin, float anchorMax, float pivot, string what)
    {
        // Without a size of its own an element fills its parent.
        if (size is null && near is null && far is null && (stretch || anchorMin == anchorMax))
            (near, far) = (0, 0);
        // Both distances known: the size follows from the parent and a given size is ignored. With
        // 10 and 20 and pivot 0.5 the position is 10 - 30 * 0.5 = -5 and the delta -30; in a
        // parent of 100 that covers 10 to 80.
        if (near is { } from && far is { } to)
            return (0, 1, from - (from + to) * pivot, -(from + to));
        // Anchors that lie apart need no size: delta 0 covers just the span between them.
        if (near is null && far is null)
            return (anchorMin, anchorMax, 0, size ?? 0);
        float length = size ?? throw new FormatException($"the element needs a {what}, or a distance to both sides");
        // One distance pins the element to that side, whatever its anchor says. With distance 10,
        // length 50 and pivot 0.5 the position is 35 from the near side, or -35 from the far one.
        return near is { } edge ? (0, 0, edge + length * pivot, length) : (1, 1, -far!.Value - length * (1 - pivot), length);
    }

    private static (Vector2 Min, Vector2 Max) Anchors(string? text)
    {
        if (text is null)
            return (new Vector2(0.5f), new Vector2(0.5f));
        if (Points.TryGetValue(text, out var point))
            return (point, point);
        // Text that starts with a letter was meant as a name, so the fault lists the names instead
        // of complaining about numbers.
        return char.IsLetter(text.FirstOrDefault())
            ? throw new FormatException($"\"{text}\" is no anchor; there are stretch, {string.Join(", ", Points.Keys)}, or four numbers")
            : TemplateValues.Numbers(text, 4, 4) is [var left, var bottom, var right, var top] ? (new(left, bottom), new(right, top)) : default;
    }

    private static Vector2? Point(string? text) =>
        text is null ? null : Points.TryGetValue(text, out var point) ? point : (Vector2)TemplateValues.Parse(typeof(Vector2), text);

    private static float?[] Margins(float[] numbers) => numbers switch
    {
        [var all] => [all, all, all, all],
        [var sides, var ends] => [sides, ends, sides, ends],
        [var left, var top, var right, var bottom] => [left, top, right, bottom],
        _ => throw new FormatException("a margin is one number, two (sides, ends) or four (left, top, right, bottom)"),
    };
}
