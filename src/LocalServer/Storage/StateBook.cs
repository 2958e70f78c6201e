using System.Text.Json;
using System.Text.Json.Serialization;

namespace LocalServer.Storage;

/// <summary>
/// The states of one owner, a role or a world. Each is read when it is first asked for. A turn stores what it changed in them,
/// or forgets it when it fails. To be used only while a turn is running.
/// </summary>
public sealed class StateBook(string owner, Database database, Turns turns)
{
    private static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Converters = { new EnumConverter() },
    };

    private readonly Dictionary<string, (object State, string Stored)> states = [];
    private readonly HashSet<string> used = [];

    public T Get<T>() where T : class, IState, new()
    {
        turns.Join(this);
        used.Add(T.Name);
        if (states.TryGetValue(T.Name, out var known))
            return (T)known.State;

        string stored = database.Query($"SELECT value FROM state WHERE owner = {owner} AND name = {T.Name}", row => row.GetString(0)).FirstOrDefault("");
        var state = stored.Length == 0 ? new T() : (T)Read(typeof(T), stored);
        states[T.Name] = (state, stored);
        return state;
    }

    /// <exception cref="DamagedStateException">It isn't what was once written.</exception>
    internal static object Read(Type type, string stored)
    {
        try
        {
            return JsonSerializer.Deserialize(stored, type, Format) ?? throw new JsonException("It is empty.");
        }
        catch (JsonException error)
        {
            throw new DamagedStateException($"What was stored as {type.Name} is damaged: {error.Message}", error);
        }
    }

    internal static string Write(object state) => JsonSerializer.Serialize(state, state.GetType(), Format);

    internal void Save()
    {
        foreach (string name in used)
        {
            var (state, stored) = states[name];
            string now = Write(state);
            if (now == stored)
                continue;
            database.Execute($"INSERT OR REPLACE INTO state VALUES ({owner}, {name}, {now})");
            states[name] = (state, now);
        }
    }

    /// <summary>The turn is over. What it touched is read anew the next time if it failed.</summary>
    internal void EndTurn(bool failed)
    {
        if (failed)
            foreach (string name in used)
                states.Remove(name);
        used.Clear();
    }
}
