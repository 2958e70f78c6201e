using HotFix.Kestrav.Battle;
using LocalServer.Modes;
using static GameTests.Battle.BattleField;
using BattleNotifyEvent = HotFix.Kestrav.BattleEventArg.BattleNotifyEvent;

namespace GameTests.Battle;

/// <summary>Arena fights with the real rules, against the rivals whom the server finds.</summary>
public class ArenaBalanceTests
{
    private const int FirstFights = 15;
    private const int Fights = 60;
    private const int LongestFight = 200;

    /// <summary>Teams of different stages, of good and bad company: the first with hardly a level, the last grown up.</summary>
    [Fact]
    public void About_four_fights_in_five_are_won_and_most_take_half_a_minute_or_more()
    {
        using var field = new BattleField();
        var heroes = HotFixMode.DataTable.LoadRows<CharacterConfig>().ToArray();
        foreach (var team in (HeroItem[][])[
            Team(30, 2, 102002, 103001, 101001, 104001, 102003), Team(80, 5, 102002, 103001, 101003, 104003, 101004),
            Team(200, 10, 102006, 103004, 101003, 104002, 103005, 101004), Team(400, 10, 102509, 103509, 101509, 104509, 103510, 101510)])
        {
            double challenge = ArenaRivals.FirstChallenge;
            int won = 0;
            List<float> seconds = [];
            for (int i = -FirstFights; i < Fights; i++)
            {
                bool wins = Fight(field, team, ArenaRivals.Match(team, challenge, heroes, new Random(i)));
                challenge = ArenaRivals.Adapt(challenge, wins);
                won += wins && i >= 0 ? 1 : 0;
                seconds.Add(HotFixMode.GameModel.GetModel<ArenaModel>().arenaBattleTime);
            }
            Assert.InRange(won, Fights * 0.7, Fights * 0.9);
            Assert.InRange(seconds.Count(static time => time is >= 25 and <= 60), seconds.Count * 0.8, seconds.Count);
        }
    }

    private static bool Fight(BattleField field, HeroItem[] team, List<AreanPlayerHero> rival)
    {
        Place(team);
        field.News.Clear();
        HotFixMode.Battle.StartBattle(BattleType.Arena).Forget();
        ((ArenaBattle)HotFixMode.Battle.GetCurrentBattle()!).StartBattle(ArenaModel.MakeTeam(new Msg_ArenaOpenAck { playerdata = new AreanPlayerData { heroes = rival } })).Forget();
        for (int second = 0; second < LongestFight && !field.Has(BattleNotifyEvent.ArenaBattleResult); second++)
            field.Run(1);
        return (uint)field.Results(BattleNotifyEvent.ArenaBattleResult).First()! == 1;
    }

    private static HeroItem[] Team(int souls, int awakening, params int[] ids) =>
        [.. ids.Select((id, index) => Unit(id, index + 1, soul: souls, skill: awakening, awakening: awakening))];
}
