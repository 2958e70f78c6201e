namespace LocalServer.Equipment;

/// <summary>The artifacts of a role.</summary>
public sealed class Armoury : IRoleState
{
    public static string Name => "armoury";

    public List<EquipItem> Artifacts = [];
    public ulong LastGuid;

    /// <summary>How many more can be worn than at first.</summary>
    public int BoughtPlaces;

    /// <summary>Every kind that was ever owned, for the handbook.</summary>
    public SortedSet<int> EverOwned = [];

    public EquipItem? Find(ulong guid) => Artifacts.Find(artifact => artifact.Guid == guid);

    /// <exception cref="Refusal">The role has no artifact with this number.</exception>
    public EquipItem Get(ulong guid) => Find(guid) ?? throw new Refusal(MessageRetCode.MRC_INVALID_GUID);
}
