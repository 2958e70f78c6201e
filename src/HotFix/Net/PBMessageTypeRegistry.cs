namespace HotFix.Kestrav;

/// <summary>Finds a message class by its full name or by its short one.</summary>
public static class PBMessageTypeRegistry
{
    private static readonly Dictionary<string, Type> Types = [];

    /// <summary>Called once at the start of the game logic, before any connection is made.</summary>
    public static void Initlize()
    {
        foreach (var type in MessageCodec.MessageTypes)
            Types[type.FullName!] = Types[type.Name] = type;
    }

    public static Type? Find(string name) => Types.GetValueOrDefault(name);
}
