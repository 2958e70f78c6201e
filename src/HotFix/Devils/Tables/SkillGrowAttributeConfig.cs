namespace HotFix.Kestrav;

/// <summary>What a skill does at one level, and the buffs that it brings.</summary>
[Table("a_type_skill_level_attribute.txt")]
[References(typeof(SkillConfig))]
public sealed class SkillGrowAttributeConfig : IdentifiedRow
{
    [Column("level")] public int level;
    [Column("drains_mp")] public int mpCost;

    /// <summary>Hundredths of a second.</summary>
    [Column("cd_time")] public int cdTime;

    /// <summary>The strength in ten-thousandths.</summary>
    [Column("coefficient")] public int coefficient;

    /// <summary>0 does nothing, 4 heals, anything else hurts.</summary>
    [Column("formula")] public int formula;

    /// <summary>The buffs that the skill may give. The lists below run beside this one.</summary>
    [Column("buff"), References(typeof(BuffConfig))] public List<int> buffId = [];

    /// <summary>1 gives the buff to whom the skill hits; else the three lists below choose.</summary>
    [Column("buff_judge")] public List<int> buffJudge = [];

    /// <summary>Chances in ten-thousandths.</summary>
    [Column("buff_odds")] public List<int> buff_odds = [];

    [Column("buff_target")] public List<int> buffTarget = [];
    [Column("buff_rules")] public List<int> buffRules = [];
    [Column("buff_number")] public List<int> buffNumber = [];

    /// <summary>Hundredths of a second.</summary>
    [Column("buff_time")] public List<int> buffTime = [];

    [Column("buff_coefficient")] public List<int> buffCoefficient = [];
    [Column("buff_dely")] public List<int> buff_dely = [];
}
