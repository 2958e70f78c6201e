namespace LocalServer.Player;

/// <summary>Draws from the drop lists. A random box opens by itself when a role gets it.</summary>
public sealed class Drops(GameTables tables, Rewards rewards, Random random) : IItemKeeper
{
    private const int MostBoxes = 1000;

    /// <summary>One entry of the list, by weight, and how many of it.</summary>
    public (int Item, int Count) Draw(int list)
    {
        var drawn = random.Draw(tables.Rows<DropRule>().Where(entry => entry.drop_id == list).ToArray(), entry => entry.weight);
        return (drawn.object_id, random.Next(drawn.number_min, drawn.number_max + 1));
    }

    public bool Holds(int list, int item) => tables.Rows<DropRule>().Any(entry => entry.drop_id == list && entry.object_id == item);

    public bool Keeps(TypeObjectConfig item) => item.kind is >= (int)EItemType.EIT_BOXRAND and <= (int)EItemType.EIT_BOXRAND_END;

    public void Keep(Role role, TypeObjectConfig box, double count)
    {
        var contents = new SortedDictionary<int, double>();
        for (int i = 0; i < Math.Min(count, MostBoxes); i++)
        {
            var (item, number) = Draw(box.ID);
            contents[item] = contents.GetValueOrDefault(item) + number;
        }
        // The answer lists the box, and the player sees at once what was in it.
        role.PushAhead(MessageID.MSG_BOXRAND_TIME_NTF, new Msg_BoxRandTimeNtf
        {
            itemid = (uint)box.ID, num = (uint)count, rewards = [.. contents.Select(item => rewards.Give(role, item.Key, item.Value))],
        });
    }
}
