/*
 * Carries one notification to the views over the event bus: a kind and, for some kinds, a value.
 * Code that has a value raises it through the entries of ViewNews, whose News wraps it as the one
 * element of the array. On the listener's side, TryRead first compares the kind and then takes
 * that element. An empty array yields false, while an element of the wrong type throws.
 */
namespace HotFix.Kestrav;

/// <summary>Tells every open view, panel and component that something changed; each picks the kinds that it shows.</summary>
public sealed class UINotifyEventArg : GameEventArgs<UINotifyEventArg>
{
    /// <summary>
    /// Stays None unless set, and then no entry of ViewNews matches it.
    /// </summary>
    public UINotifyEvent notifyEvnet;

    /// <summary>What <see cref="ViewNews"/> says of the kind, as one value; empty for a mere signal.</summary>
    public object?[] param = [];

    /// <summary>The kinds, five to a row, so that each is found by its number.</summary>
    public enum UINotifyEvent
    {
        /// <summary>
        /// Only the first name of a row has a number; the rest count up from it. A name put into
        /// the middle of a full row pushes its last one onto the next row's first number, which C#
        /// accepts silently, and News would then take one kind for the other.
        /// </summary>
        None = 0, LoginSuccess, ServerList, SelectServer, CreateRoleSuccess,
        LoginRoleSuccess = 5, LoginRolefail, LoginOutRoleSuccess, PassParameter, UpdataFightValue,
        UpdateMaxFightValue = 10, BattleHeroDataInit, UpdataPosInformation, CloneNewHero, InitBattlHero,
        LoadNewHeroInfor = 15, UpdatePosSkill, SummonHreo, EffectPlay, CompoundHero,
        UpdateLevel = 20, UpdateBestLevel, CoinChangeNotify, PlayerLevelChangeNotify, PlayerVIPLevelChangeNotify,
        DevilReleaseSkill = 25, SwitchLanguage, HeroMaxSizeNotify, GetAllUnlockPlace, BattlePlaceUnlocking,
        /// <summary>
        /// Back carries a bool, and a boxed false isn't null: TryRead returns true and hands out
        /// false.
        /// </summary>
        AddBattlePlace = 30, RemoveBattlePlace, Succeed, Back, SwitchChange,
        /// <summary>
        /// ContractUpgrad, 38, comes with or without an answer. TryRead is false for the bare
        /// signal, so whoever needs both must compare the kind as well.
        /// </summary>
        CompoundSwitch = 35, ChangeAutoSkill, ShowDropItem, ContractUpgrad, DevilUpgrad,
        DevilLock = 40, ArtifactLock, DevilRecycleSoul, DevilSkillUpgrad, DevilAwake,
        DevilInherit = 45, DevilHeti, DevilHetiResult, DevilDestroy, ShopData,
        ShopBuy = 50, ShopRefresh, ConnectServerSuccess, ConnectRoleSuccess, StopReConnect,
        TriggerSkill = 55, ChaosCastleData, ChaosCastleLoseUpdate, ChaosCastleStart, ChaosCastleStart1,
        /// <summary>
        /// OnReborn is 63 here and 23 among the battle's kinds; the class of the argument keeps the
        /// two apart.
        /// </summary>
        ChaosCastleEnd = 60, ChaosCastleBuyKey, ChaosCastleKeyAds, OnReborn, UpdateHeroSize,
        BattleHeroStartDrag = 65, ReceiveMagicMainData, ReceiveMagicRankingData, ReceiveMagicRankingReward, MagicBuyKeySuccess,
        MagicBattleFinished = 70, MagicAdsSuccess, MagicStartBattleAck, GiftCodeConversion, AddClickFunction,
        ChatMessage = 75, ChatMessageNotify, UpDateBattleSpeed, RegisterBlackListSuccess, ChatViewRoleInfo,
        BattlePosTip = 80, ArtifactStren, ArtifactStrenResult, ArtifactDecompose, ArtifactRepair,
        ArtifactUse = 85, ArtifactUnUse, ArtifactPosBuy, ArtifactNotify, GetLevelReward,
        TaskChangeNotify = 90, TaskChangeNotify2, TaskRemoveAllNotify, TaskActiveReward, ChangeRoleName,
        RecieveLevelRanking = 95, RecieveLevelRankingReward, DecomposeDevilSuccess, RecieveAllEmail, UpdateMail,
        RecieveSignData = 100, UpdateSignDate, SignDevilShow, SignDevilShowClose, TurntableData,
        TurntableClick = 105, TurntableSum, TurntableAds, UpdateTurnResetData, UpdateTurnRecoverData,
        UpdateTurnAdsData = 110, GuideChange, GetWaySwitch, RewardPopClose, FirstCompoundDevil,
        AdsEgg = 115, PopupAds, SaveAdsRewaed, GetAdsRewaed, SubUIViewStatu,
        CloseAllSubUI = 120, PushTargetSubUI, UpdateBattlePosInfor, FunctimeRecieve, ActLoginSum,
        ActChargeSum = 125, ActChargeContinue, ActExpendSum, ActSprintPower, ActSprintStage,
        ActChargeFund = 130, ActInviteRewar, ActList, ArenaOpenUIData, ArenaBuy,
        ArenaStart = 135, ArenaEnd, ArenaRanking, ArenaRecord, UpdateHeroList,
        ResetAt12Point = 140, MagicValleyKeyTimeData, ChaosCastleKeyTimeData, ChaosCastleAdsTimeData, MallTabSwitch,
        /// <summary>
        /// MallItemBuy and MallItemBuyBySDK carry the same tuple type, so a mix-up wouldn't throw.
        /// </summary>
        MallItemBuy = 145, MallItemBuyBySDK, MallItemBuyBySDKSuccess, ExchangeOfficeBox, GuildData,
        GuildListData = 150, CreateGuildSuccess, AutoJoinGuild, GuildMemberList, GuildRecordData,
        GuildRankList = 155, GuildApply, OpenGuild, OpenGuildList, ByGuildKick,
        GuildAgreeApply = 160, GuildQuit, ExchangeOfficeRed, AutoUpgradTimeIsUp, UpdateYoke,
        HandbookReward = 165, ChapterOneFinish, FlushTask, GameNoticeReturn, DevilItemUpdate,
        FirstPayFinish = 170, ExploreCommon, ExploreCommon2, ExploreSpecial, ExploreYard,
        ExploreConsume = 175, ExploreShop, ExploreEnd, ExploreData, IntimateUp,
        OfflineMaskTimeRun = 180, OfflineMaskTimeStop, DisconnectionReset, RedeemCodeSucceed, FeedbackSucceed,
        SwitchBattlePlace = 185, BattleHeroLeaveFail, GradeSucceed, MainViewTimeFuncEndNotify, MainViewBoxTimeChange,
        CompoundEnergyBarCurCountChange = 190, CompoundRefused, TaskActiveRefused, MallGoodsChanged, MallOrderRefused, GuildChatChanged,
        /// <summary>
        /// Counts on from GuildChatChanged, 195, and so is 196.
        /// </summary>
        GradeRefused,
    }
}
