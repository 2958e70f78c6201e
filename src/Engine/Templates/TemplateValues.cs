using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Reads the simple values of template settings: numbers, words, colours, and several numbers with blanks between them.</summary>
public static class TemplateValues
{
    /// <summary>Whether the setting's type refers to an object of the template or to an asset, which <see cref="Parse"/> doesn't cover.</summary>
    public static bool IsReference(Type type) => typeof(EngineObject).IsAssignableFrom(type);

    /// <summary>Whether the type is an object or a component, which a template names by its key.</summary>
    public static bool IsObject(Type type) => type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type);

    /// <summary>Whether the type is a list of objects, components or assets, which a template names with semicolons between them.</summary>
    public static bool IsReferenceList(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) && IsReference(type.GetGenericArguments()[0]);

    /// <summary>Throws <see cref="FormatException"/> with a text for whoever wrote the template.</summary>
    public static object Parse(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return text;
        if (type == typeof(bool))
            return text switch { "true" => true, "false" => false, _ => throw Wrong("true or false") };
        if (type == typeof(float))
            return Number(text);
        if (type == typeof(Color))
            return Color.Parse(text);
        if (type.IsEnum)
            return Enum.TryParse(type, text, ignoreCase: true, out object? value) && !char.IsAsciiDigit(text[0]) ? value : throw Wrong("one of " + string.Join(", ", Enum.GetNames(type)));
        if (type == typeof(Vector2))
            return Numbers(text, 1, 2) is [var x, .. var rest] ? new Vector2(x, rest is [var y] ? y : x) : default;
        if (type == typeof(Vector3))
            return Numbers(text, 2, 3) is [var a, var b, .. var depth] ? new Vector3(a, b, depth is [var c] ? c : 0) : default;
        if (type == typeof(Border))
            return Numbers(text, 4, 4) is [var left, var bottom, var right, var top] ? new Border(left, bottom, right, top) : default;
        if (type == typeof(Rect))
            return Numbers(text, 4, 4) is [var l, var d, var w, var h] ? new Rect(l, d, w, h) : default;
        if (type.IsArray && !IsReference(type.GetElementType()!))
            return List(type.GetElementType()!, text);
        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException or InvalidCastException)
        {
            throw Wrong(type.Name);
        }

        FormatException Wrong(string wanted) => new($"\"{text}\" is not {wanted}");
    }

    /// <summary>Numbers with blanks between them, at least and at most so many.</summary>
    public static float[] Numbers(string text, int least, int most)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length < least || words.Length > most)
            throw new FormatException($"\"{text}\" should hold {(least == most ? $"{least}" : $"{least} to {most}")} numbers");
        return Array.ConvertAll(words, Number);
    }

    private static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number)
            ? number
            : throw new FormatException($"\"{text}\" is not a number");

    /// <summary>Several values, each on its own side of a semicolon.</summary>
    private static Array List(Type element, string text)
    {
        string[] words = text.Length == 0 ? [] : text.Split(';', StringSplitOptions.TrimEntries);
        var list = Array.CreateInstance(element, words.Length);
        for (int i = 0; i < words.Length; i++)
            list.SetValue(Parse(element, words[i]), i);
        return list;
    }
}
