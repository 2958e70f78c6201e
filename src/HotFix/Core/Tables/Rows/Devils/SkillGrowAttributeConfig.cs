namespace HotFix.Kestrav;

/// <summary>What a skill does at one level, and the buffs that it brings.</summary>
[Table("a_type_skill_level_attribute.txt")]
[References(typeof(SkillConfig))]
public sealed class SkillGrowAttributeConfig : IdentifiedRow
{
    [Column("level")] public int level;
    [Column("drains_mp")] public int mpCost;
    [Column("cd_time")] public int cdTime;
    [Column("coefficient")] public int coefficient;
    [Column("formula")] public int formula;
    [Column("buff"), References(typeof(BuffConfig))] public List<int> buffId = [];
    [Column("buff_judge")] public List<int> buffJudge = [];
    [Column("buff_odds")] public List<int> buff_odds = [];
    [Column("buff_target")] public List<int> buffTarget = [];
    [Column("buff_rules")] public List<int> buffRules = [];
    [Column("buff_number")] public List<int> buffNumber = [];
    [Column("buff_time")] public List<int> buffTime = [];
    [Column("buff_coefficient")] public List<int> buffCoefficient = [];
    [Column("buff_dely")] public List<int> buff_dely = [];
}
