using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>What a player who keeps losing is told.</summary>
public sealed class DefeatAdviceTests : PlayedTest
{
    [Theory]
    [InlineData(60, "Time to awaken your devils!")]
    [InlineData(59, "How to get stronger")]
    public async Task Whose_devils_are_fully_grown_hears_that_they_want_to_be_awakened(int goldLevels, string advice)
    {
        await server.PrepareAsync(role =>
        {
            role.Get<Profile>().Stage = role.Get<Profile>().BestStage = 30;
            var devil = role.Get<Roster>().Add(102002);
            (devil.pos, devil.goldlv) = (1, goldLevels);
        });
        playing = new PlayingGame(server);
        for (int defeat = 0; defeat < 2; defeat++)
            BattleEventArg.Raise(this, BattleEventArg.BattleNotifyEvent.Lose);
        Game.Hand.Frames();
        var panel = Game.FindView("MainView")!.Widget("failure");
        Assert.Equal((true, advice), (panel.ActiveInHierarchy, panel.Widget("title").ReadText()));
        Assert.Equal(goldLevels == 60, panel.Widget("redAwaken").ActiveSelf);
    }
}
