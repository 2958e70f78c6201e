namespace Engine;

/// <summary>Judges whether something stands still: whoever moves again and again is trusted less and less.</summary>
internal sealed class Stillness
{
    private const int ShortestWait = 10;
    private const int LongestWait = 1200;

    private ulong look;
    private int same;
    private int wait = ShortestWait;

    /// <summary>To be told in each frame how it looks. True when it will probably look so in the next one.</summary>
    public bool Watch(in Look now)
    {
        if (now.IsKnown && now.Value == look)
        {
            if (++same > wait * 4 && wait > ShortestWait)
                wait /= 2;
            return same >= wait;
        }
        if (same >= wait)
            wait = Math.Min(wait * 2, LongestWait);
        look = now.IsKnown ? now.Value : 0;
        same = 0;
        return false;
    }
}
