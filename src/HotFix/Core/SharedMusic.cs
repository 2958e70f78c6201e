namespace HotFix.Kestrav;

/// <summary>Music that goes on from one screen to the next.</summary>
public static class SharedMusic
{
    public const string MainScreen = "tongyong.mp3";
    public const string Map = "ditu.mp3";
}
