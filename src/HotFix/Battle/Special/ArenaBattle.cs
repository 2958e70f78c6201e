using System.Numerics;

namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>
/// The player's devils against another player's. In the lobby both teams only stand there; the fight is a battle of its own. The
/// longer it lasts, the harder everybody strikes, until the referee goes home.
/// </summary>
public sealed class ArenaBattle : SpecialBattle
{
    private const int Map = 8;
    private const int Whole = 10000;

    /// <summary>How much farther away opponents are when the fight begins.</summary>
    private const float Approach = 10;

    private static readonly Vector2[] heroBirthPos =
        [new(-4.57f, 0.5f), new(-5.37f, 0.3f), new(-6.17f, 0.1f), new(-6.97f, 0.45f), new(-7.77f, 0.25f), new(-8.57f, 0.05f)];

    private static readonly Vector2[] enemyBirthPos =
        [new(-2.55f, 0.5f), new(-1.75f, 0.3f), new(-0.95f, 0.1f), new(-0.15f, 0.45f), new(0.65f, 0.25f), new(1.45f, 0.05f)];

    private readonly ArenaModel arenaModel = HotFixMode.GameModel.GetModel<ArenaModel>();

    /// <summary>What is still to come, and what is said when it comes; the end comes without a word.</summary>
    private List<(ArenaBuffConfig Effect, string? Tip)> buffList = [];

    private ArenaBattleState battleState;
    private int opponents;

    private enum ArenaBattleState
    {
        Ready = 0,
        Running = 1,
        End = 2,
    }

    public override void OnInit()
    {
        base.OnInit();
        LoadMap(Map);
    }

    /// <summary>The lobby: lets the player's devils stand there.</summary>
    public async Task LoadOwner()
    {
        await BringTeam(heroBirthPos);
        characterManager.SortCharacterLayer();
        Raise(this, BattleNotifyEvent.LocaHeroLoadComplete);
    }

    /// <summary>The lobby: lets these stand opposite, in place of those before them.</summary>
    public async Task LoadEnemy(List<DevilData> enemyList)
    {
        int asked = ++opponents;
        characterManager.ClearCharactersByStandpoint(1);
        for (int i = 0; i < enemyList.Count; i++)
        {
            var enemy = await BringEnemy(enemyList, i, 0, CharacterEnterEffectType.Support);
            if (asked == opponents)
                continue;
            // Others were chosen meanwhile.
            if (enemy is not null)
                characterManager.RemoveCharacter(enemy, isDestroy: true);
            return;
        }
        characterManager.SortCharacterLayer();
    }

    /// <summary>The fight, in a battle of its own.</summary>
    public async Task StartBattle(List<DevilData> enemyList)
    {
        HotFixMode.Camera.PlayCamera();
        await BringTeam(heroBirthPos);
        Raise(this, BattleNotifyEvent.LocaHeroLoadComplete);
        // Their skills may have worked in an earlier fight already.
        enemyList.ForEach(static devil => devil.ClearPassiveAttribute());
        enemyList.ForEach(devil => battleModel.passiveSkillManager?.AddEnemyPassiveSkill(devil, enemyList));
        for (int i = 0; i < enemyList.Count; i++)
            await BringEnemy(enemyList, i, Approach, CharacterEnterEffectType.None);
        if (battleState == ArenaBattleState.End)
            return;
        characterManager.SortCharacterLayer();
        BeginFight();
        int last = arenaModel.arenaBuffList.Count - 1;
        buffList = [.. arenaModel.arenaBuffList.Select((effect, index) =>
            (effect, index < last ? HotFixMode.Localization.Get(FormattableString.Invariant($"Arena_BattleTime{index}")) : null))];
        arenaModel.arenaBattleTime = 0;
        battleState = ArenaBattleState.Running;
        Judge();
    }

    public override void OnUpdate()
    {
        if (battleState != ArenaBattleState.Running)
            return;
        arenaModel.arenaBattleTime += GlobalVariable.battleDeltaTime;
        for (int i = 0; i < buffList.Count && battleState == ArenaBattleState.Running;)
        {
            var (effect, tip) = buffList[i];
            if (effect.time > arenaModel.arenaBattleTime)
            {
                i++;
                continue;
            }
            buffList.RemoveAt(i);
            if (tip is not null)
                HotFixMode.UI.PushDialog(UIManager.DialogType.Arena, null, tip);
            Apply(effect);
        }
    }

    public override void HandleBattleEvnetNotify(object? sender, IEventArgs? arg)
    {
        base.HandleBattleEvnetNotify(sender, arg);
        if (battleState == ArenaBattleState.Running && arg is BattleEventArg { notifyEvnet: BattleNotifyEvent.RemoveCharacter })
            Judge();
    }

    /// <summary>Ends the fight, once. Giving up ends it as well.</summary>
    public void HandleBattleResult(bool isWin)
    {
        if (battleState == ArenaBattleState.End)
            return;
        battleState = ArenaBattleState.End;
        characterManager.PauseAllCharactersAi(true);
        BattleNews.ArenaBattleResult.Raise(this, isWin ? 1u : 0u);
    }

    /// <summary>Multiplies everybody's attack by one more than the value.</summary>
    public void AddAtackBuff(long addVal)
    {
        foreach (var character in Everybody())
        {
            character.attack *= addVal + 1;
            double present = Whole + (character.buffAttributes?[(int)CharacterAttributeEnum.AttackPer] ?? 0);
            character.ChangeBuffAttribute(CharacterAttributeEnum.AttackPer, present * addVal);
        }
    }

    /// <summary>Takes a share of everybody's health, and of the most that they can have; a negative one adds to both.</summary>
    public void LessMaxHpBuff(float lessVal)
    {
        float left = 1 - lessVal;
        foreach (var character in Everybody())
        {
            character.m_MaxHp = Math.Max(1, (long)(left * character.m_MaxHp));
            character.m_Hp = Math.Max(1, (long)(left * character.hp));
        }
        BattleNews.ArenaHpLess.Raise(this, lessVal);
    }

    private void Apply(ArenaBuffConfig effect)
    {
        switch (effect.buff_type)
        {
            case 0:
                HandleBattleResult(false);
                break;
            case 1:
                AddAtackBuff((long)(effect.buff_value / Whole));
                break;
            case 2:
                LessMaxHpBuff(effect.buff_value / Whole);
                break;
        }
    }

    /// <summary>If both sides fell together, the fight is lost.</summary>
    private void Judge()
    {
        if (characterManager.GetCharactersListStandPoint(0).Count == 0)
            HandleBattleResult(false);
        else if (characterManager.GetCharactersListStandPoint(1).Count == 0)
            HandleBattleResult(true);
    }

    private Task<Character?> BringEnemy(List<DevilData> team, int index, float farther, CharacterEnterEffectType effect) => Bring(
        new Arrival(team[index].id, CharacterType.Enemy, GetPlace(enemyBirthPos, index, team.Count) + new Vector2(farther, 0)) { Effect = effect, Devil = team[index] });

    private Character[] Everybody() => [.. characterManager.GetCharactersListStandPoint(0), .. characterManager.GetCharactersListStandPoint(1)];
}
