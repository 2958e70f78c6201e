/*
 * Carries the numbers from which stages without a row of their own are built, one record for each
 * range of stages. Most values come as a base with an add column beside it, for three groups of
 * monsters, the boss and the chest. The class only holds what the table says and calculates
 * nothing.
 */
namespace HotFix.Kestrav;

/// <summary>The formula that makes all stages of a range for which no stage row exists.</summary>
[Table("a_type_stage_make.txt")]
public sealed class LevelMakeConfig : IdentifiedRow
{
    /// <summary>
    /// LevelConfig numbers its rows from 1 to LastWritten, which is 500, so 501 is the first stage
    /// that needs a range.
    /// </summary>
    [Column("stage_min")] public int stage_min;
    [Column("stage_max")] public int stage_max;
    /// <summary>
    /// The column of this name in LevelConfig counts hundredths of a second, where 250 means 2.5
    /// seconds.
    /// </summary>
    [Column("support_time")] public int support_time;

    /// <summary>Ids of maps joined by "+".</summary>
    [Column("map")] public string map = "";

    [Column("level")] public int level;
    [Column("type")] public int type;
    [Column("level_add")] public int level_add;
    [Column("box_diamond_reward")] public int box_diamond_reward;
    [Column("box_diamond_reward_add")] public int box_diamond_reward_add;
    /// <summary>
    /// An int, while boxMagickaReward in LevelConfig is a long: sums and products need widening
    /// first if they can pass 2,147,483,647.
    /// </summary>
    [Column("box_magicka_reward")] public int box_magicka_reward;
    [Column("box_magicka_reward_add")] public int box_magicka_reward_add;
    /// <summary>
    /// LevelCombatConfig reads its column of this name in ten-thousandths of what the level gives,
    /// where 12500 means 1.25 times.
    /// </summary>
    [Column("hp_monster_1")] public long hp_monster_1;
    [Column("atk_monster_1")] public long atk_monster_1;
    [Column("def_monster_1")] public long def_monster_1;
    [Column("hp_monster_add_1")] public long hp_monster_add_1;
    [Column("atk_monster_add_1")] public long atk_monster_add_1;
    [Column("def_monster_add_1")] public long def_monster_add_1;
    [Column("hp_monster_2")] public long hp_monster_2;
    [Column("atk_monster_2")] public long atk_monster_2;
    [Column("def_monster_2")] public long def_monster_2;
    [Column("hp_monster_add_2")] public long hp_monster_add_2;
    [Column("atk_monster_add_2")] public long atk_monster_add_2;
    [Column("def_monster_add_2")] public long def_monster_add_2;
    /// <summary>
    /// In LevelCombatConfig the column monster_3 fills supportID, so the third group there is the
    /// reinforcements.
    /// </summary>
    [Column("hp_monster_3")] public long hp_monster_3;
    [Column("atk_monster_3")] public long atk_monster_3;
    [Column("def_monster_3")] public long def_monster_3;
    [Column("hp_monster_add_3")] public long hp_monster_add_3;
    [Column("atk_monster_add_3")] public long atk_monster_add_3;
    [Column("def_monster_add_3")] public long def_monster_add_3;
    [Column("hp_boss")] public long hp_boss;
    [Column("atk_boss")] public long atk_boss;
    [Column("def_boss")] public long def_boss;
    [Column("hp_boss_add")] public long hp_boss_add;
    [Column("atk_boss_add")] public long atk_boss_add;
    [Column("def_boss_add")] public long def_boss_add;
    [Column("monster_wave_1")] public int monster_wave_1;
    [Column("monster_wave_2")] public int monster_wave_2;
    [Column("monster_wave_3")] public int monster_wave_3;
    [Column("boss_wave")] public int boss_wave;
}
