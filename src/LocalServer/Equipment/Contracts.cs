/*
 * Keeps a level per contract number in the role's state and derives game numbers from it. Value
 * combines a table's default parameter with those levels through ContractFormulas, so other
 * features see a purchase at their next call. Buy raises a level by one; Fill copies the levels
 * into the login answer.
 */
namespace LocalServer.Equipment;

/// <summary>The levels that a role has bought, by contract.</summary>
public sealed class ContractLevels : IRoleState
{
    public static string Name => "contracts";

    /// <summary>
    /// Keyed by ContractConfig.ID. A contract never bought has no entry and counts as level 0.
    /// </summary>
    public Dictionary<int, int> Levels = [];
}

/// <summary>Sells contracts, and knows what a role's game numbers are with them.</summary>
public sealed class Contracts(GameTables tables, Tasks tasks) : IFeature, IRoleLoginPart
{
    /// <summary>The default parameter of this number, changed by all contracts that work on it.</summary>
    public int Value(Role role, int parameter)
    {
        var levels = role.Get<ContractLevels>().Levels;
        return ContractFormulas.GetNumber(parameter, tables.Parameters[parameter], tables.Rows<ContractConfig>(), id => levels.GetValueOrDefault(id));
    }

    public void Fill(Role role, RoleLoginAck answer) => answer.skilllists =
        [.. role.Get<ContractLevels>().Levels.Select(contract => new JurisdictionItem { skillid = (uint)contract.Key, level = (uint)contract.Value })];

    [Request(MessageID.MSG_SKILL_LEVEL_REQ)]
    public Msg_SkillLevelAck Buy(Role role, Msg_SkillLevelReq request)
    {
        var row = tables.Find<ContractConfig>((int)request.skillid) ?? throw new Refusal(MessageRetCode.MRC_INVALID_SKILL_ID);
        var levels = role.Get<ContractLevels>().Levels;
        int level = levels.GetValueOrDefault(row.ID);
        var profile = role.Get<Profile>();
        // A front_jur of 0 means that no other contract must come first.
        bool isOpen = profile.Level >= row.level && profile.BestStage >= row.best_stage
            && (row.front_jur == 0 || levels.GetValueOrDefault(row.front_jur) >= row.front_level);
        Refusal.Unless(level < row.max_level, MessageRetCode.MRC_SKILL_MAX_LEVEL);
        Refusal.Unless(isOpen, MessageRetCode.MRC_SKILL_UNLOCK_LEVEL);

        // The price depends on the level before the purchase, so pay before raising it. With
        // max_level 5, level 4 may still buy and becomes 5; the next request is refused.
        Money.Spend(role, (EItemType)row.consume_type, ContractFormulas.GetPrice(row, level));
        levels[row.ID] = level + 1;
        tasks.Note(role, new Deed(TaskCondition.RaiseContract));
        return new Msg_SkillLevelAck { level = level + 1, skillid = request.skillid };
    }
}
