/*
 * Checks that the client copes with answers that are sparse, late or missing. InitializeAsync puts
 * a role with gold, a hero, an artifact and a contract level into the local server, and each test
 * then starts a game with it. Tell plays the other server: it pushes a chosen message to the
 * client and lets the client hear it, after which the client's models or views are checked.
 */
using LocalServer.Battle;
using LocalServer.Devils;
using LocalServer.Equipment;
using LocalServer.Player;

namespace GameTests.Net;

/// <summary>Other servers than the game's own say less: they count no drops, leave out what is known already, and some answers.</summary>
public sealed class OtherServerTests : PlayedTest
{
    private const ulong Artifact = 900;
    private const int Gold = 1000;

    /// <summary>
    /// The id from Prepare, by which the tests reach the role on the server. Several lambdas below
    /// have a parameter of the same name, which is the role itself.
    /// </summary>
    private ulong role;

    private static CompoundModel Board => HotFixMode.GameModel.GetModel<CompoundModel>();

    private static ArtifactModel Artifacts => HotFixMode.GameModel.GetModel<ArtifactModel>();

    /// <summary>
    /// The base class has to finish first, as the server is used right after it. The values are
    /// chosen to differ from an empty role, so that a loss shows.
    /// </summary>
    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        role = server.Prepare(static role =>
        {
            role.Get<Profile>().BestStage = role.Get<Profile>().Stage = 100;
            Money.Earn(role, EItemType.EIT_MONEY_GOLD, Gold);
            role.Get<Roster>().Add(102002).pos = 1;
            role.Get<Armoury>().Artifacts.Add(new EquipItem { Guid = Artifact, EquipID = 702001 });
            role.Get<ContractLevels>().Levels[3001] = 2;
        });
    }

    [Theory]
    [InlineData(MessageID.MSG_ROLE_RECONNECT_ACK)]
    [InlineData(MessageID.MSG_HERO_LIST_ACK)]
    public void What_a_message_leaves_out_stays(MessageID id)
    {
        playing = new PlayingGame(server);
        object before = State();
        // Msg_Request without data encodes to no bytes at all, so under either id the client reads
        // an answer in which every field is absent.
        Tell(id, new Msg_Request());
        Assert.Equal(before, State());

        // A tuple compares by value, even boxed, so one Assert.Equal covers all the parts.
        object State() => (playing.Player.gold, playing.Player.playerLevel, playing.Player.roleName, Board.battleHero.Count,
            Board.heroes.Count, Artifacts.artifactList.Count, HotFixMode.GameModel.GetModel<ContractModel>().GetLevel(3001));
    }

    [Fact]
    public void Drops_that_nobody_counts_are_sent_once()
    {
        CountNone();
        playing = new PlayingGame(server);
        playing.Player.ChangeCoinNmber(CoinEnum.Gold, 7, DropOriType.Monster);
        Game.HearServer();
        // The server's count is set back to 0 after the drop has been booked, so the login answer
        // pushed next gives the client no sign that it arrived. Sending it again would make 1014
        // instead of 1007.
        Game.Meanwhile(CountNone);
        Tell(MessageID.MSG_ROLE_RECONNECT_ACK, playing.Player.serverRoleLoginAck!);
        Game.HearServer();
        double gold = 0;
        Game.Meanwhile(() => server.Change(role, role => gold = role.Get<Wallet>().Has(EItemType.EIT_MONEY_GOLD)));
        Assert.Equal(Gold + 7, gold);

        void CountNone() => server.Change(role, static role => role.Get<StageFight>().Drops = 0);
    }

    /// <summary>A merge took him, and its answer was lost.</summary>
    [Fact]
    public void Who_is_not_listed_any_more_fights_no_longer()
    {
        playing = new PlayingGame(server);
        // The list names one hero with another guid, so the one who stood at position 1 is missing
        // from it.
        Tell(MessageID.MSG_HERO_LIST_ACK, new Msg_HeroListAck { lists = [new HeroItem { guid = 99, heroid = 100001 }] });
        Assert.Empty(Board.battleHero);
    }

    [Fact]
    public void A_washing_ends_with_the_news_of_the_artifact()
    {
        playing = new PlayingGame(server);
        // What is sent now never arrives.
        HotFixMode.Network.Resume(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        // Sent between Resume and EndResuming, so no answer comes and the artifact stays at work
        // until the news about the same guid arrives.
        Artifacts.SendArtifactWash(new Msg_EquipWashReq { guid = Artifact, indexs = [1], type = 1 });
        HotFixMode.Network.EndResuming();
        Assert.True(Artifacts.IsWorking);
        Tell(MessageID.MSG_EQUIP_CHANGE_NTY, new EquipChangeNty { ChangeLists = [new EquipItem { Guid = Artifact, EquipID = 702001 }] });
        Assert.False(Artifacts.IsWorking);
    }

    [Fact]
    public void A_video_that_the_valley_never_listed_was_watched_just_now()
    {
        playing = new PlayingGame(server);
        var valley = HotFixMode.GameModel.GetModel<MagicVallyModel>();
        // An empty answer lists no videos, so the entry found below can only come from the request
        // that follows.
        Tell(MessageID.MSG_MAGICKA_DATA_ACK, new Msg_MagickaDataAck());
        valley.SendMagicAdsReq(MagicVallyModel.KeyVideo);
        Game.HearServer();
        // Single also makes sure that watching added one entry and no more.
        Assert.Equal(playing.Player.ServerNowTime, (long)Assert.Single(valley.magicServerData!.ads).adlasttime);
    }

    [Fact]
    public void The_button_of_events_stands_only_while_there_are_some()
    {
        playing = new PlayingGame(server);
        var button = Game.WaitForView("MainView").Widget("activities");
        Assert.True(button.ActiveSelf);
        // An empty list of events must hide the button that the server's own list had shown.
        Tell(MessageID.MSG_ACT_LIST_ACK, new Msg_ActList());
        Assert.False(button.ActiveSelf);
    }

    /// <summary>
    /// Returns after the client has had its turn to hear the message, so callers can check its
    /// state straight away.
    /// </summary>
    private void Tell(MessageID id, object message)
    {
        Game.Meanwhile(() => server.Change(role, role => role.Push(id, message)));
        Game.HearServer();
    }
}
