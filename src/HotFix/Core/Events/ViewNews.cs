using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// What notifications to the views carry, a block for each feature: <c>ViewNews.MallTabSwitch.Raise(this, page)</c> tells it, and
/// <c>ViewNews.MallTabSwitch.TryRead(arg, out int page)</c> hears it. A kind that isn't listed is a mere signal.
/// </summary>
public static class ViewNews
{
    // The way into the game.
    public static readonly News<ClientServerListAck> ServerList = new(UINotifyEvent.ServerList);
    public static readonly News<ClientServerNode> SelectServer = new(UINotifyEvent.SelectServer);

    // The player.
    public static readonly News<(CoinEnum Coin, double Change)> CoinChangeNotify = new(UINotifyEvent.CoinChangeNotify);
    public static readonly News<int> UpdateBestLevel = new(UINotifyEvent.UpdateBestLevel);
    public static readonly News<(int Item, Vector3 Place, double Number, int Origin)> ShowDropItem = new(UINotifyEvent.ShowDropItem);

    /// <summary>True for a new name, false for a new head.</summary>
    public static readonly News<bool> ChangeRoleName = new(UINotifyEvent.ChangeRoleName);

    public static readonly News<Msg_StageRankAck> RecieveLevelRanking = new(UINotifyEvent.RecieveLevelRanking);

    // The main screen.
    public static readonly News<(SubUIView Panel, bool IsShown)> SubUIViewStatu = new(UINotifyEvent.SubUIViewStatu);
    public static readonly News<JumpFunction.JumpTarget> PushTargetSubUI = new(UINotifyEvent.PushTargetSubUI);

    /// <summary>Whether skills shall fire by themselves.</summary>
    public static readonly News<bool> ChangeAutoSkill = new(UINotifyEvent.ChangeAutoSkill);

    public static readonly News<Msg_HeroAdsDataAck> PopupAds = new(UINotifyEvent.PopupAds);

    /// <summary>The timed function that was switched.</summary>
    public static readonly News<uint> SwitchChange = new(UINotifyEvent.SwitchChange);

    /// <summary>The timed function that has run out.</summary>
    public static readonly News<int> MainViewTimeFuncEndNotify = new(UINotifyEvent.MainViewTimeFuncEndNotify);

    // The merge board and the battle positions.
    public static readonly News<(HeroItem Unit, int Number)> SummonHreo = new(UINotifyEvent.SummonHreo);

    /// <summary>The two that were to merge, and the position on which they should have, 0 for the board.</summary>
    public static readonly News<(ulong First, ulong Second, int Position)> CompoundRefused = new(UINotifyEvent.CompoundRefused);

    public static readonly News<(Msg_HeroComAck Answer, HeroItem Unit, int Reward, int Amount, int Position, bool IsByHand)> CompoundHero =
        new(UINotifyEvent.CompoundHero);

    /// <summary>Units that the player was given.</summary>
    public static readonly News<IReadOnlyList<HeroItem>> SaveAdsRewaed = new(UINotifyEvent.SaveAdsRewaed);

    /// <summary>A placement or a merge has failed; true when it began on a position.</summary>
    public static readonly News<bool> Back = new(UINotifyEvent.Back);

    /// <summary>A devil stands on a position already when the screen opens.</summary>
    public static readonly News<HeroItem> InitBattlHero = new(UINotifyEvent.InitBattlHero);

    /// <summary>Who takes the position of whom (0 for nobody).</summary>
    public static readonly News<(ulong Leaving, ulong Coming)> CloneNewHero = new(UINotifyEvent.CloneNewHero);

    /// <summary>Two positions change places; the figure is the one in the player's hand.</summary>
    public static readonly News<(int From, int To, SceneObject? Figure)> SwitchBattlePlace = new(UINotifyEvent.SwitchBattlePlace);

    /// <summary>The position from which a devil is lifted.</summary>
    public static readonly News<int> BattleHeroStartDrag = new(UINotifyEvent.BattleHeroStartDrag);

    /// <summary>A lifted figure returns to its position.</summary>
    public static readonly News<(SceneObject Figure, SceneObject Widget)> BattleHeroLeaveFail = new(UINotifyEvent.BattleHeroLeaveFail);

    /// <summary>The position over which a unit is held, 0 for none.</summary>
    public static readonly News<(ulong Unit, int Position)> BattlePosTip = new(UINotifyEvent.BattlePosTip);

    /// <summary>A figure on a position that can be lifted from now on.</summary>
    public static readonly News<SceneObject> AddClickFunction = new(UINotifyEvent.AddClickFunction);

    public static readonly News<uint> BattlePlaceUnlocking = new(UINotifyEvent.BattlePlaceUnlocking);

    /// <summary>Who took a position, whom he sent away (0 for nobody), and where he stood before (0 for the board).</summary>
    public static readonly News<(ulong Displaced, ulong Placed, int Before, int Position)> AddBattlePlace = new(UINotifyEvent.AddBattlePlace);

    /// <summary>Who has left, and the position on which he was merged away, else 0.</summary>
    public static readonly News<(ulong Gone, int Position)> RemoveBattlePlace = new(UINotifyEvent.RemoveBattlePlace);

    // Devils.
    public static readonly News<Msg_HeroLevelAck> DevilUpgrad = new(UINotifyEvent.DevilUpgrad);
    public static readonly News<Msg_HeroLockAck> DevilLock = new(UINotifyEvent.DevilLock);
    public static readonly News<Msg_HeroSoulRcAck> DevilRecycleSoul = new(UINotifyEvent.DevilRecycleSoul);
    public static readonly News<Msg_HeroSkillLvAck> DevilSkillUpgrad = new(UINotifyEvent.DevilSkillUpgrad);
    public static readonly News<Msg_HeroAwakeAck> DevilAwake = new(UINotifyEvent.DevilAwake);
    public static readonly News<Msg_HeroInheritAck> DevilInherit = new(UINotifyEvent.DevilInherit);

    /// <summary>The fused devil, once the player has seen him.</summary>
    public static readonly News<ulong> DevilHetiResult = new(UINotifyEvent.DevilHetiResult);

    /// <summary>Devils that were used up.</summary>
    public static readonly News<IReadOnlyList<ulong>> DevilDestroy = new(UINotifyEvent.DevilDestroy);

    public static readonly News<IReadOnlyList<ulong>> DecomposeDevilSuccess = new(UINotifyEvent.DecomposeDevilSuccess);

    // Artifacts and contracts.
    public static readonly News<Msg_EquipUseAck> ArtifactUse = new(UINotifyEvent.ArtifactUse);

    /// <summary>How a blow on an artifact ended: 0 it is stronger, 1 nothing happened, 2 it is broken.</summary>
    public static readonly News<int> ArtifactStren = new(UINotifyEvent.ArtifactStren);

    /// <summary>A contract was signed. As a mere signal: they may have changed.</summary>
    public static readonly News<Msg_SkillLevelAck> ContractUpgrad = new(UINotifyEvent.ContractUpgrad);

    // Shops.
    public static readonly News<Msg_StoreDataAck> ShopData = new(UINotifyEvent.ShopData);
    public static readonly News<Msg_StoreBuyAck> ShopBuy = new(UINotifyEvent.ShopBuy);
    public static readonly News<int> MallTabSwitch = new(UINotifyEvent.MallTabSwitch);

    /// <summary>The store whose goods are others now.</summary>
    public static readonly News<uint> MallGoodsChanged = new(UINotifyEvent.MallGoodsChanged);

    public static readonly News<(uint Store, uint Goods)> MallItemBuy = new(UINotifyEvent.MallItemBuy);

    /// <summary>Goods for money may be ordered now.</summary>
    public static readonly News<(uint Store, uint Goods)> MallItemBuyBySDK = new(UINotifyEvent.MallItemBuyBySDK);

    /// <summary>Goods for money have come. The items are for the window of the first purchase, which shows them by itself.</summary>
    public static readonly News<(uint Store, List<ItemData> Items)> MallItemBuyBySDKSuccess = new(UINotifyEvent.MallItemBuyBySDKSuccess);

    /// <summary>The goods whose order was refused.</summary>
    public static readonly News<int> MallOrderRefused = new(UINotifyEvent.MallOrderRefused);

    public static readonly News<List<ItemData>> GiftCodeConversion = new(UINotifyEvent.GiftCodeConversion);

    // The arena.
    public static readonly News<Msg_ArenaEndAck> ArenaEnd = new(UINotifyEvent.ArenaEnd);
    public static readonly News<Msg_ArenaRankListAck> ArenaRanking = new(UINotifyEvent.ArenaRanking);
    public static readonly News<Msg_ArenaRecordAck> ArenaRecord = new(UINotifyEvent.ArenaRecord);

    // Tasks, events and mail.
    /// <summary>An event's page has news: each kind of event has a notification of its own.</summary>
    public static readonly News<ActHandleType> ActChargeFund = new(UINotifyEvent.ActChargeFund);

    public static readonly News<Msg_DialTurnAck> TurntableClick = new(UINotifyEvent.TurntableClick);

    /// <summary>Whether today's gift was claimed or one for many days, the devil among it (0 for none), and the rest.</summary>
    public static readonly News<(int Kind, uint Devil, List<ItemData> Items)> UpdateSignDate = new(UINotifyEvent.UpdateSignDate);

    public static readonly News<MailChangeNty> UpdateMail = new(UINotifyEvent.UpdateMail);

    // The castles.
    public static readonly News<Msg_CastleEndAck> ChaosCastleEnd = new(UINotifyEvent.ChaosCastleEnd);

    // Chat and other players.
    /// <summary>The server has taken or refused what the player said, and the line that it was; nothing for what isn't listed.</summary>
    public static readonly News<(ChatMessageAck Answer, ChatMessageNty? Line)> ChatMessage = new(UINotifyEvent.ChatMessage);

    public static readonly News<ChatMessageNty> ChatMessageNotify = new(UINotifyEvent.ChatMessageNotify);

    public static readonly News<ChatViewRoleAck> ChatViewRoleInfo = new(UINotifyEvent.ChatViewRoleInfo);

    // The valley.
    public static readonly News<Msg_MagcikaRankAck> ReceiveMagicRankingData = new(UINotifyEvent.ReceiveMagicRankingData);

    /// <summary>What a fight pays, by itself and with the bonus of the player's level.</summary>
    public static readonly News<(ulong Reward, ulong WithBonus)> MagicBattleFinished = new(UINotifyEvent.MagicBattleFinished);
}
