/*
 * Keeps the names in memory and mirrors each in a numbered setting under the key given to Load,
 * which therefore comes before Add and RemoveAt. Clear forgets only the memory; the settings stay
 * for the next Load.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The players whom a role doesn't want to hear, as the device keeps them.</summary>
public sealed class BlackList
{
    public const int Most = 20;

    /// <summary>Slots that have become free, in the order in which they are taken again.</summary>
    private readonly List<int> freed = [];

    private string key = "";

    public List<string> Names { get; } = [];

    private static SettingsStore Settings => GameEngine.Current.Settings;

    public void Load(string key)
    {
        Clear();
        this.key = key;
        foreach (int slot in Enumerable.Range(0, Most))
            if (Settings.Has(NameOf(slot)) && !Names.Contains(Settings.GetString(NameOf(slot))))
                Names.Add(Settings.GetString(NameOf(slot)));
    }

    public void Add(string name)
    {
        Names.Add(name);
        // Without a freed slot the lowest unused one is taken: with 0 and 1 stored, slot 2. First
        // throws when none is left.
        int slot = freed.Count > 0 ? freed[0] : Enumerable.Range(0, Most).First(slot => !Settings.Has(NameOf(slot)));
        freed.Remove(slot);
        Settings.SetString(NameOf(slot), name);
    }

    public void RemoveAt(int index)
    {
        // The name is read anew for each slot, so it may leave Names only after the loop.
        foreach (int slot in Enumerable.Range(0, Most).Where(slot => Settings.GetString(NameOf(slot)) == Names[index]))
        {
            Settings.Delete(NameOf(slot));
            freed.Add(slot);
        }
        Names.RemoveAt(index);
    }

    public void Clear()
    {
        Names.Clear();
        freed.Clear();
        key = "";
    }

    private string NameOf(int slot) => key + slot.ToString(CultureInfo.InvariantCulture);
}
