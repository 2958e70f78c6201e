/*
 * Plays the case of video rewards that were earned but not yet paid out. Claims are kept in the
 * engine's settings under a key, CheckAdsCachePack presents them again, and a key may go only once
 * its claim has been answered.
 */
using LocalServer.MainScreen;

namespace GameTests.Core;

/// <summary>Rewards for watched videos.</summary>
public sealed class AdsTests : PlayedTest
{
    [Fact]
    public void What_a_video_earned_is_claimed_until_the_server_has_paid()
    {
        playing = new PlayingGame(server);
        var settings = playing.Game.Hand.Engine.Settings;
        List<(string, int)> claims = [];
        HotFixMode.Ads.RegisterClaim(GlobalVariable.CastleKeyPlugin_AdsCacheKey, value => claims.Add(("castle", value)));
        HotFixMode.Ads.RegisterClaim(GlobalVariable.MagicVallyView_AdsCacheKey2, value => claims.Add(("valley", value)));
        // Without a number the claim is worth 1, as the list below shows.
        HotFixMode.Ads.KeepClaim(GlobalVariable.CastleKeyPlugin_AdsCacheKey);
        HotFixMode.Ads.KeepClaim(GlobalVariable.MagicVallyView_AdsCacheKey2, 2);
        server.Change(playing.Player.roleId, static role => role.Get<Egg>().Content = 1);
        // The answer to this claim was lost with the line.
        HotFixMode.Ads.KeepClaim(GlobalVariable.WatchAdsView_AdsCacheKey);

        HotFixMode.Ads.CheckAdsCachePack();
        Assert.Equal([("valley", 2), ("castle", 1)], claims);
        playing.Game.WaitForView("RewardPopView");
        Assert.False(settings.Has(GlobalVariable.WatchAdsView_AdsCacheKey));
        // The handler above just notes the value and settles nothing, so the castle's claim has to
        // stay.
        Assert.True(settings.Has(GlobalVariable.CastleKeyPlugin_AdsCacheKey));

        // The first reward window is removed so that one found after the second claim could only
        // come from that claim.
        HotFixMode.UI.RemoveUI<RewardPopView>(isDestroy: true);
        HotFixMode.GameModel.GetModel<AdsModel>().SendCompoundAdsGet();
        playing.Game.WaitUntil(() => !settings.Has(GlobalVariable.WatchAdsView_AdsCacheKey), "the second claim is answered");
        Assert.Null(playing.Game.FindView("RewardPopView"));
    }
}
