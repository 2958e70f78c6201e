namespace LocalServer.Progress;

/// <summary>
/// Keys, tickets or turns: full in the morning, and coming back one by one, later each time. A mode keeps one in its state and
/// calls <see cref="Refill"/> before it looks.
/// </summary>
public sealed class RefillingStock
{
    public int Held;

    /// <summary>How many came back, were bought and were given for videos on this day.</summary>
    public int Refills;
    public int Bought;
    public int Videos;

    /// <summary>In seconds of the server clock: since when the next one is coming back, or 0.</summary>
    public long RefillingSince;
    public long LastVideo;

    /// <summary>The number of the day.</summary>
    public int Day;

    /// <param name="getCapacity">How many fit; what was bought on the day may find room as well.</param>
    /// <param name="steps">How long each refill of a day takes and what it brings.</param>
    public void Refill(DateTimeOffset now, Func<int> getCapacity, IReadOnlyList<TimeCDConfig> steps)
    {
        int today = DateOnly.FromDateTime(now.DateTime).DayNumber;
        if (Day != today)
        {
            (Day, Refills, Bought, Videos, RefillingSince, LastVideo) = (today, 0, 0, 0, 0, 0);
            Held = Math.Max(Held, getCapacity());
        }

        // Nobody waits for a moment that was noted before the machine's clock was set back.
        long second = now.ToUnixTimeSeconds();
        (RefillingSince, LastVideo) = (Math.Min(RefillingSince, second), Math.Min(LastVideo, second));
        int capacity = getCapacity();
        while (Held < capacity && Refills < steps.Count)
        {
            if (RefillingSince == 0)
                RefillingSince = second;
            if (second - RefillingSince < steps[Refills].cd_time)
                return;
            RefillingSince += steps[Refills].cd_time;
            Held = Math.Min(capacity, Held + steps[Refills].time_num);
            Refills++;
        }
        RefillingSince = 0;
    }

    /// <summary>What is held beyond the capacity stays.</summary>
    public void ThankForVideo(int count, int capacity, long now)
    {
        Held = Math.Max(Held, Math.Min(capacity, Held + count));
        Videos++;
        LastVideo = now;
    }

    public void Buy()
    {
        Bought++;
        Held++;
    }

    /// <summary>False when there is none. From now on another one is coming back.</summary>
    public bool TryTake(long now)
    {
        if (Held == 0)
            return false;
        Held--;
        if (RefillingSince == 0)
            RefillingSince = now;
        return true;
    }
}
