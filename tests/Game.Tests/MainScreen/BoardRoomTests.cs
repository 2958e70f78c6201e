/*
 * Checks that Spread makes room on a crowded floor without carrying the figure just put down more
 * than 60 away. Each of 200 seeds builds one newcomer, rows of devils and scattered units, lets
 * Spread move them in place, and then measures each pair.
 */
using System.Numerics;
using static HotFix.Kestrav.BoardRoom;

namespace GameTests.MainScreen;

public class BoardRoomTests
{
    private static readonly Rect Floor = new(85, 285, 910, 505);

    /// <summary>The back rows are full of devils, and somebody is put down anywhere, also on the edges.</summary>
    [Theory]
    [InlineData(20, 24)]
    [InlineData(30, 24)]
    public void However_full_the_floor_is_nobody_stays_hidden(int devils, int units)
    {
        for (int seed = 0; seed < 200; seed++)
        {
            // The seed fixes the whole floor, so a failure can be repeated.
            var dice = new Random(seed);
            // Ten devils fill a row: number 23 stands at x 100 + 3 * 100 = 400 and y 745 - 2 * 100
            // = 545.
            Standing[] all =
            [
                new(new Vector2(dice.Next(76, 993), dice.Next(250, 876)), Welcome, 2),
                .. Enumerable.Range(0, devils).Select(static i => new Standing(new Vector2(100 + (i % 10 * 100), 745 - (i / 10 * 100)), Elbows, 1)),
                .. Enumerable.Range(1, units - 1).Select(_ => new Standing(new Vector2(dice.Next(180, 980), dice.Next(300, 640)), Elbows, 0)),
            ];
            var before = all[0].Place;
            Spread(all, Floor);
            Assert.InRange(Vector2.Distance(before, all[0].Place), 0, 60);
            // Distances are counted in elbows, so 0.9 allows a slight overlap.
            for (int i = 0; i < all.Length; i++)
                for (int j = 0; j < i; j++)
                    Assert.InRange(((all[i].Place - all[j].Place) / Elbows).Length(), 0.9f, 20);
        }
    }
}
