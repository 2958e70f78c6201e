namespace HotFix.Kestrav;

/// <summary>The enemies of one fight, wave by wave.</summary>
[Table("a_type_combat.txt", Key = "id")]
public sealed class LevelCombatConfig : IdentifiedRow
{
    [Column("map"), References(typeof(MapConfig))] public int mapId;
    [Column("monster_1"), References(typeof(CharacterConfig))] public List<int> monsterID_1 = [];
    [Column("monster_2"), References(typeof(CharacterConfig))] public List<int> monsterID_2 = [];
    [Column("monster_3"), References(typeof(CharacterConfig))] public List<int> supportID = [];
    [Column("boss"), References(typeof(CharacterConfig))] public int bossID;

    /// <summary>The level by which the enemies grow: the stage, or the room's level in a castle.</summary>
    [Column("level")] public int level;

    /// <summary>1 when the player is warned of the boss, 0 when not.</summary>
    [Column("type")] public int type;

    /// <summary>Enemies' strength in ten-thousandths of what their level gives.</summary>
    [Column("hp_monster_1")] public long hp_monster_1;

    [Column("atk_monster_1")] public long atk_monster_1;
    [Column("def_monster_1")] public long def_monster_1;
    [Column("hp_monster_2")] public long hp_monster_2;
    [Column("atk_monster_2")] public long atk_monster_2;
    [Column("def_monster_2")] public long def_monster_2;
    [Column("hp_monster_3")] public long hp_monster_3;
    [Column("atk_monster_3")] public long atk_monster_3;
    [Column("def_monster_3")] public long def_monster_3;
    [Column("hp_boss")] public long hp_boss;
    [Column("atk_boss")] public long atk_boss;
    [Column("def_boss")] public long def_boss;
    [Column("group")] public int group;
}
