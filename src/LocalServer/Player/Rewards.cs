using Engine;

namespace LocalServer.Player;

/// <summary>Gives a role any item of the object table, whoever keeps it.</summary>
public sealed class Rewards(GameTables tables, IServiceProvider services) : IServerPart
{
    /// <returns>The item as answers list it.</returns>
    public ItemData Give(Role role, int id, double count)
    {
        var item = tables.Find<TypeObjectConfig>(id);
        if (item is null || services.GetServices<IItemKeeper>().FirstOrDefault(keeper => keeper.Keeps(item)) is not { } keeper)
            Log.Warning($"Nobody keeps item {id} yet; role {role.Id} gets nothing of it.");
        else
            keeper.Keep(role, item, count);
        return new ItemData { ItemID = id, ItemNum = (int)Math.Min(count, int.MaxValue) };
    }
}
