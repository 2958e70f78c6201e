namespace HotFix.Kestrav.Battle;

using static CharacterAttributeEnum;
using static UINotifyEventArg;

/// <summary>
/// The passive skills of the devils that stand in front. They strengthen their owners and those beside them, and some raise what
/// battles and rebirths pay. Whenever the line-up or its levels change, everything is reckoned from zero.
/// </summary>
public sealed class PassiveSkillManager
{
    private const int AllOfLegends = 6;
    private const int AllOfLords = 7;
    private const int Everybody = 5;

    private readonly SkillModel skillModel = HotFixMode.GameModel.GetModel<SkillModel>();
    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly HashSet<DevilData> enemies = [];
    private List<DevilData> team = [];
    private int skillsInForce;

    public void Init() => HotFixMode.Event.AddListener<UINotifyEventArg>(HandleUIEvnetNotify);

    public void OnDestroy()
    {
        HotFixMode.Event.RemoveListener<UINotifyEventArg>(HandleUIEvnetNotify);
        Forget();
        enemies.Clear();
    }

    /// <summary>Lets a devil of the opponent strengthen its own side, once.</summary>
    public void AddEnemyPassiveSkill(DevilData? devil, List<DevilData> list)
    {
        if (devil is { isFinialDevil: true } && enemies.Add(devil))
            foreach (var row in ListSkills(devil))
                Effect(devil, list, row);
    }

    /// <summary>Called when that devil has left the fight. What it gave stays with its side.</summary>
    public void RemoveEnemyPassiveSkill(DevilData devil) => enemies.Remove(devil);

    private static List<HeroPassiveConfig> ListSkills(DevilData devil) => devil.GetCurrentEffectPassiveSkillConfig() ?? [];

    private void HandleUIEvnetNotify(object? sender, IEventArgs? arg)
    {
        switch (arg)
        {
            case not null when ViewNews.AddBattlePlace.TryRead(arg, out var placing) && placing is { Before: 0, Position: not 0 }:
            case UINotifyEventArg
            {
                notifyEvnet: UINotifyEvent.BattleHeroDataInit or UINotifyEvent.RemoveBattlePlace or UINotifyEvent.OnReborn
                    or UINotifyEvent.DevilRecycleSoul or UINotifyEvent.DevilItemUpdate,
            }:
            // Most levels open no new skill.
            case UINotifyEventArg { notifyEvnet: UINotifyEvent.DevilUpgrad or UINotifyEvent.UpdateHeroList } when team.Sum(static devil => ListSkills(devil).Count) != skillsInForce:
                InitBattleHeroPassiveSkill();
                break;
        }
    }

    private void InitBattleHeroPassiveSkill()
    {
        Forget();
        team = [.. compoundModel.GetBattleHeros().Select(hero => devilModel.GetDevil(hero.guid)).OfType<DevilData>()];
        foreach (var devil in team)
            foreach (var row in ListSkills(devil))
            {
                skillsInForce++;
                if (Effect(devil, team, row) is { } skill)
                    GlobalReward(skill);
            }
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = UINotifyEvent.UpdataFightValue });
    }

    private void Forget()
    {
        team.ForEach(static devil => devil.ClearPassiveAttribute());
        team = [];
        skillsInForce = 0;
        GlobalVariable.goldDropPassiveReward = GlobalVariable.soulDropPassiveReward = GlobalVariable.rebirthPassiveSoulReward = 0;
    }

    /// <summary>Gives everybody whom a skill reaches their share, and says what the skill is; null when no table knows it.</summary>
    private SkillPassiveConfig? Effect(DevilData owner, List<DevilData> teammates, HeroPassiveConfig row)
    {
        if (!skillModel.skillPassiveConfigDic.TryGetValue(row.passive_skill, out var skill))
            return null;
        foreach (var target in teammates)
            if (IsTarget(target, owner, skill.target))
                target.ChangePassiveSkillAttribute((CharacterAttributeEnum)skill.activation_type, skill.activation_value, row.type);
        return skill;
    }

    private static bool IsTarget(DevilData devil, DevilData owner, int target) => target switch
    {
        0 => devil == owner,
        Everybody => true,
        AllOfLegends => devil.quality == 4,
        AllOfLords => devil.quality == 5,
        _ => devil.deveilType == target,
    };

    private static void GlobalReward(SkillPassiveConfig skill)
    {
        int part = (int)skill.activation_value;
        switch ((CharacterAttributeEnum)skill.activation_type)
        {
            case GoldAdditionReward:
                GlobalVariable.goldDropPassiveReward += part;
                break;
            case SoulAdditionReward:
                GlobalVariable.soulDropPassiveReward += part;
                break;
            case RebornSoulAdditionReward:
                GlobalVariable.rebirthPassiveSoulReward += part;
                break;
        }
    }
}
