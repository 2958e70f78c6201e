using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>The names of the status bits: the first name is bit 0.</summary>
public sealed class OperationAssetStatus
{
    private static OperationAssetStatus? instance;

    private readonly List<string> names = ["Normal", "Broken"];

    /// <summary>The list that the whole project shares.</summary>
    public static OperationAssetStatus Instance => instance ??= new OperationAssetStatus();

    public void Add(string str)
    {
        if (!names.Contains(str))
            names.Add(str);
    }

    /// <summary>Removes the last name; the first one stays.</summary>
    public void Remove()
    {
        if (names.Count > 1)
            names.RemoveAt(names.Count - 1);
    }

    public void Replace(int key, string value)
    {
        if (key >= 0 && key < names.Count && !names.Contains(value))
            names[key] = value;
    }

    /// <summary>The bit of a name; the highest one for a name that isn't listed.</summary>
    public int GetStatus(string name) => 1 << names.IndexOf(name);

    /// <summary>The name of a bit, or an empty text.</summary>
    public string GetName(int index)
    {
        int place = BitOperations.TrailingZeroCount(index);
        return place < names.Count ? names[place] : "";
    }
}
