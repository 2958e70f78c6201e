using Engine;

namespace LocalServer.Battle;

/// <summary>
/// Says which stage is fought, believes the report of a victory when its seal fits, and takes in what the battle drops. Clients
/// report victories only: whoever asks for a stage again has lost.
/// </summary>
public sealed class StageFeature(GameTables tables, Levels levels, Contracts contracts, Tasks tasks, BattlePace pace, TimeProvider clock, Random random) : IFeature, IRoleLoginPart
{
    /// <summary>Milliseconds in which nobody loses. Who begins again before that hasn't fought, and finds the same chest or none.</summary>
    private const int ShortestDefeat = 15_000;

    /// <summary>More bonuses than anybody can have, on gold that a boss drops at once.</summary>
    private const int MostGoldOfMonsters = 100;

    public void Fill(Role role, RoleLoginAck answer) => answer.drops = role.Get<StageFight>().Drops;

    [Request(MessageID.MSG_BATTLE_START_REQ)]
    public Msg_BattleStartAck Start(Role role, Msg_BattleStartReq request)
    {
        var profile = role.Get<Profile>();
        var fight = role.Get<StageFight>();
        Reach(role, profile.Stage);
        // A code that is left says that the last fight wasn't won. Its answer may have been lost, and is asked for again.
        bool hasFought = fight.Code == 0 || Math.Abs(clock.Milliseconds - fight.StartedAt) >= ShortestDefeat;
        if (hasFought || fight.Stage != profile.Stage)
            (fight.ChestKind, fight.ChestAmount) = (0, 0);
        fight.Stage = profile.Stage;
        fight.Code = Seal.NewCode(random);
        fight.StartedAt = clock.Milliseconds;
        if (hasFought && random.Next(100) < tables.Parameters[GameParameter.StageChestChance])
            FillChest(role, fight);
        return new Msg_BattleStartAck
        {
            CurStageid = (uint)fight.Stage, randcode = fight.Code, BoxItemID = (uint)fight.ChestKind, BoxItemNum = fight.ChestAmount, drops = fight.Drops,
        };
    }

    [Request(MessageID.MSG_BATTLE_END_REQ)]
    public Msg_BattleEndAck Win(Role role, Msg_BattleEndReq report)
    {
        var profile = role.Get<Profile>();
        var fight = role.Get<StageFight>();
        bool isHonest = Seal.Fits(report, ref report.md5, fight.Code) && report.StageID == fight.Stage && profile.Stage == fight.Stage;
        Refusal.Unless(isHonest, MessageRetCode.MRC_STAGE_DATA_ERROR);
        Refusal.Unless(pace.AllowsVictory(fight), MessageRetCode.MRC_STAGE_TIME);

        fight.Code = 0;
        if (profile.Stage == profile.BestStage)
            levels.Gain(role, ExperienceOf(profile.Stage) * (1 + (contracts.Value(role, GameParameter.MoreExperience) / 10_000.0)));
        // The way back up after a rebirth is short: far below the best stage a victory jumps over some.
        int skip = Math.Max(0, profile.BestStage - profile.Stage) / tables.Parameters[GameParameter.StagesForJump];
        profile.Stage += 1 + skip;
        profile.StagesCleared += 1 + skip;
        tasks.Note(role, new Deed(TaskCondition.WinStage));
        Reach(role, profile.Stage);
        return new Msg_BattleEndAck { CurStageid = (uint)profile.Stage, skip = (uint)skip };
    }

    /// <summary>The client has counted it already. What no battle can have dropped is left out.</summary>
    [Request(MessageID.MSG_BATTLE_REWARD)]
    public void TakeDrop(Role role, Msg_BattleReward drop)
    {
        var fight = role.Get<StageFight>();
        if (drop.Number != 0 && drop.Number <= fight.Drops)
            return;
        fight.Drops = Math.Max(fight.Drops, drop.Number);
        var kind = (EItemType)drop.ItemID;
        if (fight.ChestKind != 0 && drop.ItemID == fight.ChestKind && drop.ItemNum <= fight.ChestAmount)
        {
            fight.ChestKind = 0;
            tasks.Note(role, new Deed(TaskCondition.OpenStageChest));
        }
        else if (kind != EItemType.EIT_MONEY_GOLD || !(drop.ItemNum <= MostGoldOfMonsters * StageFormulas.GoldOfMonster(Math.Max(1, fight.Stage), tables.Parameters, 0))
            || !pace.AllowsMonster(fight))
        {
            Log.Warning($"Role {role.Id} reports {drop.ItemNum} of {kind} from stage {fight.Stage}; it is not counted.");
            return;
        }
        if (drop.ItemNum > 0)
            Money.NoteDrop(role, kind, drop.ItemNum);
    }

    [Request(MessageID.MSG_CAST_SKILL_REQ)]
    public Msg_CastSkillAck NoteSkill(Role role, Msg_CastSkillReq request)
    {
        tasks.Note(role, new Deed(TaskCondition.CastSkill));
        return new Msg_CastSkillAck();
    }

    private void Reach(Role role, int stage)
    {
        var profile = role.Get<Profile>();
        if (stage <= profile.BestStage)
            return;
        profile.BestStage = stage;
        tasks.Note(role, new Deed(TaskCondition.ReachStage, stage));
    }

    /// <summary>Stages beyond the table pay what its last one pays.</summary>
    private int ExperienceOf(int stage) => (tables.Find<StageRule>(stage) ?? tables.Rows<StageRule>()[^1]).exp;

    private void FillChest(Role role, StageFight fight)
    {
        int stage = fight.Stage;
        bool holdsDiamonds = random.Next(100) < tables.Parameters[GameParameter.ChestDiamondsChance];
        double amount;
        if (tables.Find<LevelConfig>(stage) is { } row)
            amount = holdsDiamonds ? row.boxDiamondReward : row.boxMagickaReward;
        else if (tables.Rows<LevelMakeConfig>().FirstOrDefault(row => stage >= row.stage_min && stage <= row.stage_max) is { } rule)
            amount = holdsDiamonds
                ? rule.box_diamond_reward + ((stage - rule.stage_min) * rule.box_diamond_reward_add)
                : rule.box_magicka_reward + ((stage - rule.stage_min) * rule.box_magicka_reward_add);
        else
            return;
        var kind = holdsDiamonds ? EItemType.EIT_MONEY_DIAMOND : EItemType.EIT_MONEY_MAGICKA;
        fight.ChestKind = (int)kind;
        fight.ChestAmount = Math.Floor(amount * (1 + (contracts.Value(role, GameParameter.FullerChests) / 10_000.0)));
    }
}
