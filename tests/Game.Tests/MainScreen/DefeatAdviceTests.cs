using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>What a player who keeps losing is told.</summary>
public sealed class DefeatAdviceTests : PlayedTest
{
    [Theory]
    [InlineData(150, true)]
    [InlineData(149, false)]
    public async Task Whose_devils_are_fully_grown_hears_that_they_want_to_be_awakened(int goldLevels, bool isTold)
    {
        await server.PrepareAsync(role =>
        {
            role.Get<Profile>().Stage = role.Get<Profile>().BestStage = 30;
            var devil = role.Get<Roster>().Add(102002);
            (devil.pos, devil.goldlv) = (1, goldLevels);
        });
        playing = new PlayingGame(server, change: static settings => settings.CloseGuide = true);
        playing.Player.clientDataDic[GameFunction.DevilGrowth] = 2;
        for (int defeat = 0; defeat < 2; defeat++)
            BattleEventArg.Raise(this, BattleEventArg.BattleNotifyEvent.Lose);
        Game.Hand.Frames();
        var panel = Game.FindView("MainView")!.Widget("failure");
        Assert.True(panel.ActiveInHierarchy);
        Assert.Equal((true, false), (panel.Widget("cultivatebtn").ActiveSelf, panel.Widget("forgingbtn").ActiveSelf));
        Assert.Equal((isTold, isTold), (panel.Widget("awaken").ActiveSelf, panel.Widget("redAwaken").ActiveSelf));
    }
}
