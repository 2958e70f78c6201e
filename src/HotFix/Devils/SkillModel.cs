using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The tables of active and passive skills, what their levels do and cost, and the talents of the evolutions.</summary>
[GameModel]
public sealed class SkillModel : GameModel
{
    private const int MostArguments = 5;

    private readonly Dictionary<(int Skill, int Level), SkillGrowAttributeConfig> levels = [];
    private PlayerModel playerModel = null!;

    public Dictionary<int, SkillConfig> skillConfigDic = [];
    public List<SkillGrowAttributeConfig> skillGrowthConfigList = [];
    public Dictionary<int, SkillPassiveConfig> skillPassiveConfigDic = [];
    public List<SkillLevelExpendConfig> skillLevelExpendConfigList = [];
    public List<DevilTalentConfig> devilFitList = [];

    public List<SkillGrowAttributeConfig> SkillGrowthConfigList => skillGrowthConfigList;

    public override void OnInit()
    {
        base.OnInit();
        var tables = HotFixMode.DataTable;
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        skillConfigDic = tables.LoadRowsById<SkillConfig>();
        skillGrowthConfigList = [.. tables.LoadRows<SkillGrowAttributeConfig>()];
        foreach (var row in skillGrowthConfigList)
            levels.TryAdd((row.ID, row.level), row);
        skillPassiveConfigDic = tables.LoadRowsById<SkillPassiveConfig>();
        skillLevelExpendConfigList = [.. tables.LoadRows<SkillLevelExpendConfig>()];
        devilFitList = [.. tables.LoadRows<DevilTalentConfig>()];
    }

    public SkillConfig? GetSkillConfigData(int skillid) => skillConfigDic.GetValueOrDefault(skillid);

    /// <summary>What a skill does at a level.</summary>
    public SkillGrowAttributeConfig? GetSkillGrowAttributeConfigData(int skillid, int level) => levels.GetValueOrDefault((skillid, level));

    public SkillPassiveConfig? GetSkillPassiveConfigData(int skillid) => skillPassiveConfigDic.GetValueOrDefault(skillid);

    /// <summary>What it takes to leave a skill level behind.</summary>
    public SkillLevelExpendConfig? GetSkillLevelExpendData(int level) => skillLevelExpendConfigList.Find(row => row.level == level);

    /// <summary>How many levels from this one on can be paid for at once.</summary>
    public int CountSkillLevelsAtOnce(int level) => SkillLevelExpendConfig.CountAlike(skillLevelExpendConfigList, level);

    /// <summary>The magina for the skill levels from one to another.</summary>
    public long GetSkillLevelMagikaExpend(int nowlv, int targetlv) =>
        skillLevelExpendConfigList.Where(row => row.level >= nowlv && row.level < targetlv).Sum(static row => row.magika_expend);

    /// <summary>The talents of a family, by the ids of its first and its advanced form.</summary>
    public List<DevilTalentConfig> GetFitConfig(int earlyId, int advanceId) => devilFitList.FindAll(row => row.heroid == earlyId || row.heroid == advanceId);

    /// <summary>A skill's description with its numbers; empty when the codes give no argument or too many.</summary>
    /// <param name="desCall">Codes joined by "+": 41 to 46 stand for numbers of the skill, those from 10000 on for texts.</param>
    public string GetDevilSkillCallText(string des, string desCall, int skillid, int skilllv)
    {
        var skill = GetSkillConfigData(skillid);
        var level = GetSkillGrowAttributeConfigData(skillid, skilllv);
        object[] arguments = [.. desCall.Split('+').Select(code => GetArgument(code, skill, level)).OfType<string>()];
        return arguments.Length is 0 or > MostArguments ? "" : EXTool.Format(des, arguments);
    }

    /// <summary>Tells the server that the player has released a devil's skill by hand.</summary>
    public void SendCastSkill(int type) =>
        HotFixMode.Network.Send(MessageID.MSG_CAST_SKILL_REQ, new Msg_CastSkillReq { RoleID = playerModel.roleId, CastType = type });

    private static string? GetArgument(string code, SkillConfig? skill, SkillGrowAttributeConfig? level)
    {
        if (!int.TryParse(code, CultureInfo.InvariantCulture, out int number))
            return null;
        int? value = number switch
        {
            41 => skill?.targetNum,
            42 => skill?.judgeNum,
            43 => level?.coefficient / 100,
            44 => First(level?.buff_odds),
            45 => First(level?.buffTime),
            46 => First(level?.buffCoefficient),
            _ => null,
        };
        if (value is { } found)
            return Math.Abs((long)found).ToString(CultureInfo.InvariantCulture);
        return number switch
        {
            0 => "",
            >= TextKeyAttribute.FirstCallText => HotFixMode.Localization.Get("text_call_" + code),
            _ => null,
        };
    }

    private static int? First(List<int>? values) => values is [var first, ..] ? first / 100 : null;
}
