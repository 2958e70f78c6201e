/*
 * Loses two battles with one prepared devil in the role and checks what the failure panel of the
 * main view then offers. The three rows vary the devil's gold levels and whether skills go off by
 * themselves, and so decide between the awakening advice, the word about skills and no advice at
 * all. The role is prepared before the game starts. The client's own settings follow, and only
 * then are the defeats raised.
 */
using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>What a player who keeps losing is told.</summary>
public sealed class DefeatAdviceTests : PlayedTest
{
    [Theory]
    [InlineData(150, true, "Time to awaken your devils!")]
    [InlineData(149, true, null)]
    [InlineData(150, false, "Skills wait for your touch. Or switch on Auto!")]
    public void Who_keeps_losing_hears_what_would_help(int goldLevels, bool areSkillsAutomatic, string? advice)
    {
        server.Prepare(role =>
        {
            role.Get<Profile>().Stage = role.Get<Profile>().BestStage = 30;
            var devil = role.Get<Roster>().Add(102002);
            (devil.pos, devil.goldlv) = (1, goldLevels);
        });
        playing = new PlayingGame(server, change: static settings => settings.CloseGuide = true);
        playing.Player.clientDataDic[GameFunction.DevilGrowth] = 2;
        playing.Player.defaultParam[GameParameter.AdviceTime] = 1;
        HotFix.Kestrav.GlobalVariable.isAutoSkill = areSkillsAutomatic;
        for (int defeat = 0; defeat < 2; defeat++)
            BattleEventArg.Raise(this, BattleEventArg.BattleNotifyEvent.Lose);
        Game.Hand.Frames();
        var panel = Game.FindView("MainView")!.Widget("failure");
        Assert.True(panel.ActiveInHierarchy);
        Assert.Equal((true, false), (panel.Widget("cultivatebtn").ActiveSelf, panel.Widget("forgingbtn").ActiveSelf));
        // The awaken mark follows the gold levels alone. In the third row it is lit at 150
        // although the text speaks of skills, and at 149 both are dark.
        Assert.Equal((advice is not null, goldLevels == 150), (panel.Widget("advice").ActiveSelf, panel.Widget("redAwaken").ActiveSelf));
        if (advice is not null)
            Assert.Equal(advice, panel.Widget("advice").ReadText());

        // It steps aside for a boss, and doesn't come back for its last second.
        HotFixMode.UI.Sky.Take(SkyBanner.Boss);
        Game.Hand.Frames();
        HotFixMode.UI.Sky.Leave(SkyBanner.Boss);
        Game.Hand.Frames();
        Assert.False(panel.ActiveInHierarchy);
    }
}
