using System.Numerics;

namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>Who comes into the stage, and where they stand.</summary>
public sealed partial class Level
{
    private const int MostEnemies = 21;
    private const float BehindLeader = 3;

    /// <summary>Everybody starts a little farther back than their place says, and a second row a little higher.</summary>
    private static readonly Vector2 Start1 = new(-0.5f, 0);
    private static readonly Vector2 SecondRow = new(-0.5f, 0.06f);
    private static readonly Vector2 BossPlace = new(16.2f, 0.27f);

    private static readonly Vector2[] heroBirthPos =
        [new(-9.98f, 0.05f), new(-10.68f, 0.25f), new(-11.38f, 0.45f), new(-12.28f, 0.1f), new(-12.98f, 0.3f), new(-13.68f, 0.5f)];

    /// <summary>Where a devil of a battle position enters.</summary>
    public static Vector2 GetHeroBirthPos(int pos) => pos switch
    {
        >= 1 and <= BattlePlacesConfig.Count => heroBirthPos[pos - 1] + Start1,
        > BattlePlacesConfig.Count and <= 2 * BattlePlacesConfig.Count => heroBirthPos[pos - BattlePlacesConfig.Count - 1] + SecondRow,
        _ => Vector2.Zero,
    };

    /// <summary>Builds the stage: first the devils, then everybody who stands in their way, and then all of them begin at once.</summary>
    public async Task Start()
    {
        isBegun = true;
        supportTime = (config?.supportTime ?? levelMakeConfig?.support_time ?? 0) / 100;
        CreateRewardBox();
        HotFixMode.Camera.currentCamera?.InitCameraPos();
        characterManager.ClearCharacters();
        HotFixMode.Audio.PlayUISound("zengyuan.wav");
        foreach (var hero in compoundModel.GetBattleHeros())
            if (compoundModel.battleHero.ContainsKey(hero.guid) && characterManager.GetCharacterByGuid(hero.guid) is null)
                (await Bring(hero))?.PauseAi();
        if (plan is null)
        {
            Log.Error($"No table says who waits in stage {id}");
            return;
        }
        await BringWave(Wave.First);
        await BringWave(Wave.Second);
        boss = (await BringWave(Wave.Boss)).FirstOrDefault();

        battleTime = 0;
        loadCompleted = true;
        Raise(this, BattleNotifyEvent.LevelLoadCompleted, this);
        characterManager.SortCharacterLayer();
        characterManager.PauseAllCharactersAi(false);
        GuideManager.SendTirggerEvent(GuideTriggerConst.GUIDE_TRIGGER);
    }

    /// <summary>Sends the enemies help, unless the field is full of them.</summary>
    private async Task ShowSupportMonsters()
    {
        Raise(this, BattleNotifyEvent.SupportReceive);
        if (characterManager.GetCharactersListStandPoint(1).Count >= MostEnemies)
            return;
        HotFixMode.Audio.PlayUISound("zengyuan.wav");
        var arrived = await BringWave(Wave.Support);
        characterManager.SortCharacterLayer();
        foreach (var monster in arrived)
            monster.StartAi();
    }

    /// <summary>
    /// Brings a devil that was placed while the stage runs: into the place of the one that it replaces, or a little behind the first.
    /// While the stage is still being built it comes like all the others, however the one before it fared.
    /// </summary>
    private async Task CreateBattleHero(ulong guid, ulong replaced, Condition condition)
    {
        if (characterManager.GetCharacterByGuid(guid) is not null || !compoundModel.heroes.TryGetValue(guid, out var hero))
            return;
        var place = GetHeroBirthPos(hero.pos);
        if (!loadCompleted)
        {
            var early = await Bring(hero);
            // The others may have begun meanwhile.
            if (!loadCompleted)
                early?.PauseAi();
        }
        else if (condition.Health > 0 && FindPlace(replaced, ref place))
            await Bring(new Arrival(hero.heroid, CharacterType.LocalHero, place) { Hero = hero, Effect = CharacterEnterEffectType.MyHero, Condition = condition });
        characterManager.SortCharacterLayer();
    }

    /// <summary>False when the one that shall be replaced doesn't stand any more.</summary>
    private bool FindPlace(ulong replaced, ref Vector2 place)
    {
        if (replaced == 0)
        {
            if (characterManager.GetLeader(0) is { } leader)
                place.X = leader.pos.X - BehindLeader;
            return true;
        }
        if (characterManager.GetCharacterByGuid(replaced) is not { } leaving)
            return false;
        place = leaving.pos;
        return true;
    }

    private async Task<List<Character>> BringWave(Wave wave)
    {
        List<Character> arrived = [];
        double[] strength = plan!.GetStrength(wave);
        var kind = wave == Wave.Boss ? CharacterType.Boss : CharacterType.Monster;
        var effect = wave == Wave.Support ? CharacterEnterEffectType.Support : CharacterEnterEffectType.None;
        foreach (int monster in plan.ListMonsters(wave))
        {
            if (await Bring(new Arrival(monster, kind, ChoosePlace(wave)) { Strength = strength, Effect = effect }) is not { } character)
                continue;
            character.PauseAi();
            arrived.Add(character);
        }
        return arrived;
    }

    private Task<Character?> Bring(Arrival arrival) => characterManager.Bring(arrival, closed.Token);

    private Task<Character?> Bring(HeroItem hero) => Bring(new Arrival(hero.heroid, CharacterType.LocalHero, GetHeroBirthPos(hero.pos)) { Hero = hero });

    /// <summary>Somewhere in the place of a group of enemies.</summary>
    public static Vector2 ChoosePlace(Wave wave) => wave switch
    {
        Wave.First => new(Between(8.1f, 9.3f), Between(0.15f, 0.4f)),
        Wave.Second => new(Between(9.2f, 10.4f), Between(0.15f, 0.4f)),
        Wave.Support => new(Between(16.7f, 17.2f), Between(0.15f, 0.35f)),
        _ => BossPlace,
    };

    private static float Between(float from, float to) => from + (HotFixMode.Battle.Dice.NextSingle() * (to - from));
}
