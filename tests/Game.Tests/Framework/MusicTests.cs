/*
 * Checks that background music stopped for 30 seconds goes on from its old position, while after
 * 70 seconds it starts from the beginning.
 */
using GameFramework.Kestrav;

namespace GameTests.Framework;

public sealed class MusicTests
{
    [Fact]
    public void Music_that_comes_back_soon_goes_on_where_it_was()
    {
        using var game = new GameDriver();
        game.WaitForView("LoginView");
        var music = GameMode.Instance!.Owner.Find("AudioSourcePlayer")!.GetComponent<AudioSource>()!;
        // Past 0.3 seconds, going on can't be mistaken for a new start, which is accepted only up
        // to 0.2.
        game.WaitUntil(() => music.Time > 0.3f, "the login's music plays");

        float left = music.Time;
        Leave(seconds: 30);
        Assert.InRange(music.Time, left, left + 0.2f);
        Leave(seconds: 70);
        Assert.InRange(music.Time, 0, 0.2f);

        void Leave(int seconds)
        {
            GameMode.Audio.StopBakgroundMusic();
            game.Hand.Seconds(seconds);
            Assert.False(music.IsPlaying);
            GameMode.Audio.PlayBackgroundMusic("denglu.mp3");
            game.WaitUntil(() => music.IsPlaying, "it plays again");
        }
    }
}
