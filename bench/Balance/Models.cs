namespace Bench.Balance;

/// <summary>What the player sees: the models of the running game.</summary>
internal static class Models
{
    public static PlayerModel Self => HotFixMode.GameModel.GetModel<PlayerModel>();

    public static CompoundModel Board => HotFixMode.GameModel.GetModel<CompoundModel>();

    public static CharacterModel Characters => HotFixMode.GameModel.GetModel<CharacterModel>();

    public static DevilModel Devils => HotFixMode.GameModel.GetModel<DevilModel>();

    public static ArtifactModel Artifacts => HotFixMode.GameModel.GetModel<ArtifactModel>();

    public static int BestStage => HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel;

    public static IEnumerable<HeroItem> Fighters => Board.battleHero.Values.Where(static hero => Characters.CheckIsDevil(hero.heroid));

    public static CharacterConfig Row(this HeroItem hero) => Characters.GetCharcterConfig(hero.heroid)!;

    /// <summary>What the devil's next awakening or fusion costs, and how far it may grow until then.</summary>
    public static HeroAwakeConfig? Growth(this HeroItem hero) => Characters.GetAwakeConfig(hero.evolv, hero.awakelv);

    public static double Has(CoinEnum kind) => Self.GetCoinNumber(kind);

    public static bool IsOpen(int function) =>
        function == 0 || (Self.unlockDic[function] is var row && BestStage >= row.best_stage && Self.playerLevel >= row.level);
}
