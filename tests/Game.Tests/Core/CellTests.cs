namespace GameTests.Core;

public sealed class CellTests
{
    [Theory]
    [InlineData(0, 0, "M")]
    [InlineData(0, 13, "3")]
    [InlineData(2, 20, "M")]
    [InlineData(1, 0, "M")]
    [InlineData(1, 4, "4")]
    [InlineData(3, 10, "X")]
    [InlineData(4, 3, "")]
    public void An_awakening_is_said_in_one_letter(int evolution, int awakening, string label) =>
        Assert.Equal(label, EXTool.GetDevilAwakeLvShowByEvolv(new DevilData { item = new HeroItem { evolv = evolution, awakelv = awakening } }));

    [Fact]
    public void A_long_text_waits_runs_by_and_stays_at_its_end()
    {
        using var driver = new EngineDriver();
        var mask = new SceneObject("mask", driver.Root);
        var text = new SceneObject("text", mask);
        var move = new TextMove();
        move.OnStart(mask, text, 740, 540);
        Assert.Equal(100, text.Transform.AnchoredPosition.X);

        Run(1.9);
        Assert.Equal(100, text.Transform.AnchoredPosition.X);
        Run(1.1);
        Assert.InRange(text.Transform.AnchoredPosition.X, -5, 5);
        Run(2);
        Assert.Equal(-100, text.Transform.AnchoredPosition.X);
        move.OnReset();
        Assert.Equal(100, text.Transform.AnchoredPosition.X);

        void Run(double seconds)
        {
            for (double done = 0; done < seconds; done += EngineDriver.FrameTime)
            {
                driver.Frames();
                move.OnUpdate();
            }
        }
    }
}
