/*
 * Feeds counts into the badge tree and records the callbacks in the order they come, then checks
 * that a count also switches a widget in an open view. The tree is reached through a static, so
 * the test clears it first and last.
 */
namespace GameTests.Core;

/// <summary>Badges light up wherever something waits below them.</summary>
public sealed class RedPointTests : PlayedTest
{
    [Fact]
    public void What_waits_at_a_leaf_counts_for_all_above_it_and_shows_on_open_views()
    {
        playing = new PlayingGame(server);
        var badges = HotFixMode.UI.RedPoint;
        badges.Clear();
        List<(string, int)> news = [];
        foreach (string path in (string[])[RedPointConst.Main, RedPointConst.Task, RedPointConst.TaskDaily, RedPointConst.TaskDailyFinished])
            badges.SetRedPointCallBack(path, node => news.Add((node.nodeName, node.pointNum)));

        badges.SetInvoke(RedPointConst.TaskDailyFinished, 2);
        // The node that was set reports first, then those above it from the root down.
        Assert.Equal([("Main.Task.Daily.Finished", 2), ("Main", 2), ("Main.Task", 2), ("Main.Task.Daily", 2)], news);
        news.Clear();
        // Only the leaf tells the repeated 2 again, as no sum above it changed. A node with
        // children, a path that does not begin at the root and an unknown leaf are all ignored.
        badges.SetInvoke(RedPointConst.TaskDailyFinished, 2);
        badges.SetInvoke(RedPointConst.Task, 9);
        badges.SetInvoke("Task.Daily", 9);
        badges.SetInvoke("Main.Task.Monthly", 9);
        Assert.Equal([("Main.Task.Daily.Finished", 2)], news);

        var badge = playing.Game.WaitForView("MainView").Widget("redInformation");
        badges.SetInvoke(RedPointConst.Information, 1);
        Assert.True(badge.ActiveSelf);
        badges.SetInvoke(RedPointConst.Information, 0);
        Assert.False(badge.ActiveSelf);
        badges.Clear();
        Assert.Equal(0, badges.GetNode(RedPointConst.Main)!.pointNum);
    }
}
