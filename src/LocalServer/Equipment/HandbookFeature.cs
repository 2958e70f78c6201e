/*
 * Works out milestones from what the role's Roster and Armoury say it has ever owned, and stores
 * only which rewards were taken. List reports the state, Claim pays a milestone once, and Reach
 * confirms one. Claim and Reach both go through Find, which refuses a milestone that IsReached
 * doesn't confirm, so a client's word is never enough.
 */
namespace LocalServer.Equipment;

/// <summary>The milestones of the handbook whose reward a role has taken.</summary>
public sealed class HandbookRewards : IRoleState
{
    public static string Name => "handbook";

    public SortedSet<int> Claimed = [];
}

/// <summary>Counts the different devils and artifacts that a role has ever owned, and pays for milestones.</summary>
public sealed class HandbookFeature(GameTables tables, Rewards rewards) : IFeature
{
    private const int Devils = 1;

    [Request(MessageID.MSG_COLLECT_LIST_REQ)]
    public Msg_CollectListAck List(Role role, Msg_Request request) => new()
    {
        heroids = [.. DevilsOf(role).Select(row => (uint)row.ID)],
        equipids = [.. role.Get<Armoury>().EverOwned.Select(id => (uint)id)],
        identifications = [.. role.Get<HandbookRewards>().Claimed.Select(id => (uint)id)],
        identification2s = [.. tables.Rows<HandbookConfig>().Where(row => IsReached(role, row)).Select(row => (uint)row.identification)],
    };

    [Request(MessageID.MSG_COLLECT_REWARD_REQ)]
    public Msg_CollectRewardAck Claim(Role role, Msg_CollectRewardReq request)
    {
        var row = Find(role, request.identification);
        // Find has thrown by now if the milestone isn't reached, so only reached ones are
        // recorded. Add returns false for a number already in the set, which refuses a second
        // payment.
        Refusal.Unless(role.Get<HandbookRewards>().Claimed.Add(row.identification), MessageRetCode.MRC_REWARD_GETED);
        return new Msg_CollectRewardAck
        {
            identification = request.identification, kind = (uint)row.kind, rewards = [rewards.Give(role, row.object_id, row.number)],
        };
    }

    /// <summary>Clients tell us when they notice a milestone; it is reckoned here all the same.</summary>
    [Request(MessageID.MSG_COLLECT_ACTIVE_REQ)]
    public Msg_CollectActiveAck Reach(Role role, Msg_CollectActiveReq request) => new() { identification = (uint)Find(role, request.identification).identification };

    /// <summary>
    /// An unknown milestone and an unreached one get the same refusal, so the row is never null on
    /// return.
    /// </summary>
    private HandbookConfig Find(Role role, uint milestone)
    {
        var row = tables.Rows<HandbookConfig>().FirstOrDefault(row => row.identification == milestone);
        Refusal.Unless(row is not null && IsReached(role, row), MessageRetCode.MRC_NOT_ENOUGH_COND);
        return row!;
    }

    /// <summary>
    /// Devils count by the row's type, other kinds by distinct install_id: three artifacts with
    /// install_ids 7, 7 and 9 count as 2, which reaches a condition of 2 but not 3.
    /// </summary>
    private bool IsReached(Role role, HandbookConfig row) => row.condition <= (row.kind == Devils
        ? DevilsOf(role).Count(devil => devil.type == row.type)
        : role.Get<Armoury>().EverOwned.Select(id => tables.Find<ArtifactConfig>(id)?.install_id).Distinct().Count());

    /// <summary>
    /// OfType drops the nulls that Find returns for numbers without a row.
    /// </summary>
    private IEnumerable<CharacterConfig> DevilsOf(Role role) =>
        role.Get<Roster>().EverOwned.Select(id => tables.Find<CharacterConfig>(id)).OfType<CharacterConfig>().Where(row => row.IsDevil);
}
