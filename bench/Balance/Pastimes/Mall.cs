/*
 * Spends in a fixed order: a place for artifacts, a drawn artifact, three sorts of stones, and
 * books last. Diamonds are measured by FreeDiamonds, which holds back the cost of locked battle
 * positions within twice the best stage. It is read anew before each purchase, so what is bought
 * early shrinks the budget of what follows.
 */
using LocalServer.Equipment;
using LocalServer.Shop;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Spends diamonds on what lasts, and outgrown awakening stones on better ones. The next battle positions come first.</summary>
internal sealed class Mall : Pastime
{
    private const uint DiamondArtifact = 5002;
    private const int ArtifactPrice = 120;
    private const int SavedForBooks = 300;
    private const int DivineBook = 102;
    private const int TenBooks = 103;
    private const int GreatStones = 110;
    private const int EnergyStones = 111;
    private const int BlackEnergyStones = 114;

    /// <summary>
    /// Free diamonds needed for the next place, by the number already bought: with 2 bought it is
    /// 150, and after four no more are asked for.
    /// </summary>
    private static readonly int[] ArtifactPlaces = [50, 100, 150, 250];

    public override int Function => GameFunction.Mall;

    public override int EveryForNewcomer => 0;

    /// <summary>Diamonds that no battle position will want soon.</summary>
    public static double FreeDiamonds =>
        Has(CoinEnum.Diamond)
        - Board.placesDic.Values.Where(static place => !Board.unlockPlaces.Contains(place.ID) && place.best_stage <= BestStage * 2).Sum(static place => place.cost);

    public override void Do(Player me)
    {
        int bought = me.See(static role => role.Get<Armoury>().BoughtPlaces);
        if (IsOpen(GameFunction.Artifacts) && bought < ArtifactPlaces.Length && FreeDiamonds >= ArtifactPlaces[bought])
        {
            Artifacts.SendArtifactPosBuy(new Msg_EquipPosBuyReq());
            me.HearServer();
        }
        if (Wardrobe.HasRoom && FreeDiamonds >= ArtifactPrice)
            me.Ask("artifacts for diamonds", role => me.Server.Part<ExchangeFeature>().Draw(role, new Msg_LuckBoxReq { boxid = DiamondArtifact, num = 1 }));

        HeroItem[] team = [.. Fighters];
        // While a position is empty or a fighter still has evolv 0, the awakening stones are left
        // alone.
        if (team.Length == Board.unlockPlaces.Count && team.All(static devil => devil.evolv > 0))
            BuyWhile(me, GreatStones, static () => Has(CoinEnum.AwakeningStone) >= 110);
        // Wanted only with a fighter at evolv 2. While another is still at 1, buying needs 60
        // stones instead of 15, so a larger stock stays untouched. The next step does the same one
        // evolv higher.
        if (team.Any(static devil => devil.evolv == 2))
            BuyWhile(me, EnergyStones, () => Has(CoinEnum.HighLevelAwakeningStone) >= (team.Any(static devil => devil.evolv == 1) ? 60 : 15));
        if (team.Any(static devil => devil.evolv == 3))
            BuyWhile(me, BlackEnergyStones, () => Has(CoinEnum.EnergyStone) >= (team.Any(static devil => devil.evolv == 2) ? 60 : 15));
        BuyWhile(me, TenBooks, static () => FreeDiamonds >= SavedForBooks);
        // Has the same condition as the line before, so it buys only when the ten books were
        // refused with the diamonds still there.
        BuyWhile(me, DivineBook, static () => FreeDiamonds >= SavedForBooks);
    }

    private static void BuyWhile(Player me, int goods, Func<bool> canAfford)
    {
        // Ask hears the server before it returns, so the purse is up to date at each check. A
        // refusal ends the loop even when the purse is full.
        while (canAfford() && me.Ask($"mall {goods}", role => me.Server.Part<MallFeature>().Buy(role, new Msg_ShopBuyReq { store_id = 1, id = (uint)goods, num = 1 })))
        {
        }
    }
}
