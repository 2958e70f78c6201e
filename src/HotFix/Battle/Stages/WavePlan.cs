namespace HotFix.Kestrav.Battle;

using static CharacterAttributeEnum;

/// <summary>The groups in which enemies come.</summary>
public enum Wave
{
    First = 0,
    Second = 1,

    /// <summary>Help that comes again and again.</summary>
    Support = 2,
    Boss = 3,
}

/// <summary>Who waits in a fight, and how strong they are.</summary>
public abstract class WavePlan
{
    public abstract int MapId { get; }

    /// <summary>The plan of a stage: its own row, or beyond those a formula. Null when the tables have neither.</summary>
    public static WavePlan? OfStage(int stage, BattleModel model)
    {
        if (model.GetLevelConfig(stage) is { } row)
            return model.levelCombatConfigDic.TryGetValue(row.combatID, out var combat) ? new WrittenWaves(combat) : null;
        return model.GetLevelMakeConfig(stage) is { } rule ? new MadeWaves(rule, stage, model) : null;
    }

    /// <summary>The ids of those who come, in their order. A formula throws its dice anew each time.</summary>
    public abstract IEnumerable<int> ListMonsters(Wave wave);

    /// <summary>Their strength by attribute slot, for <see cref="CharacterManager.AddCharacter"/>.</summary>
    public abstract double[] GetStrength(Wave wave);

    protected static double[] Strength(long health, long attack, long defence)
    {
        double[] slots = new double[(int)Defend + 1];
        (slots[(int)Hp], slots[(int)Attack], slots[(int)Defend]) = (health, attack, defence);
        return slots;
    }
}

/// <summary>A fight that the tables describe person by person.</summary>
public sealed class WrittenWaves(LevelCombatConfig row) : WavePlan
{
    public override int MapId => row.mapId;

    public override IEnumerable<int> ListMonsters(Wave wave) => (wave switch
    {
        Wave.First => row.monsterID_1,
        Wave.Second => row.monsterID_2,
        Wave.Support => row.supportID,
        _ => [row.bossID],
    }).Where(static id => id != 0);

    public override double[] GetStrength(Wave wave) => wave switch
    {
        Wave.First => Strength(row.hp_monster_1, row.atk_monster_1, row.def_monster_1),
        Wave.Second => Strength(row.hp_monster_2, row.atk_monster_2, row.def_monster_2),
        Wave.Support => Strength(row.hp_monster_3, row.atk_monster_3, row.def_monster_3),
        _ => Strength(row.hp_boss, row.atk_boss, row.def_boss),
    };
}

/// <summary>A fight beyond the written stages: for each place somebody is drawn by weight, and the strength grows with the stage.</summary>
public sealed class MadeWaves(LevelMakeConfig row, int stage, BattleModel model) : WavePlan
{
    private readonly long steps = stage - row.stage_min;

    public override int MapId { get; } = DrawMap(row.map.Split('+'));

    public override IEnumerable<int> ListMonsters(Wave wave)
    {
        var group = model.GetLevelMonsterConfig(wave switch
        {
            Wave.First => row.monster_wave_1,
            Wave.Second => row.monster_wave_2,
            Wave.Support => row.monster_wave_3,
            _ => row.boss_wave,
        }) ?? [];
        if (wave == Wave.Boss)
            return group.Take(1).Select(static candidate => candidate.monster);
        return group.GroupBy(static candidate => candidate.location).OrderBy(static place => place.Key)
            .Select(place => Draw([.. place])).Where(static id => id != 0);
    }

    public override double[] GetStrength(Wave wave) => wave switch
    {
        Wave.First => Grow((row.hp_monster_1, row.hp_monster_add_1), (row.atk_monster_1, row.atk_monster_add_1), (row.def_monster_1, row.def_monster_add_1)),
        Wave.Second => Grow((row.hp_monster_2, row.hp_monster_add_2), (row.atk_monster_2, row.atk_monster_add_2), (row.def_monster_2, row.def_monster_add_2)),
        Wave.Support => Grow((row.hp_monster_3, row.hp_monster_add_3), (row.atk_monster_3, row.atk_monster_add_3), (row.def_monster_3, row.def_monster_add_3)),
        _ => Grow((row.hp_boss, row.hp_boss_add), (row.atk_boss, row.atk_boss_add), (row.def_boss, row.def_boss_add)),
    };

    private static int DrawMap(string[] maps) => EXTool.ToInt(maps[HotFixMode.Battle.Dice.Next(maps.Length)]);

    /// <summary>The first whose weights together reach the throw; so the first one has a little more than its share.</summary>
    private static int Draw(List<LevelMonster> candidates)
    {
        int thrown = HotFixMode.Battle.Dice.Next(Math.Max(1, candidates.Sum(static candidate => candidate.weight)));
        int sum = 0;
        foreach (var candidate in candidates)
        {
            sum += candidate.weight;
            if (sum >= thrown)
                return candidate.monster;
        }
        return 0;
    }

    private double[] Grow((long Start, long Step) health, (long Start, long Step) attack, (long Start, long Step) defence) => Strength(
        health.Start + (health.Step * steps), attack.Start + (attack.Step * steps), defence.Start + (defence.Step * steps));
}
