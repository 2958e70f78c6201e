namespace Engine;

/// <summary>
/// Plays clips on one figure. Clips run on numbered tracks, a higher one laid over the lower ones; a new clip on a track
/// takes the place of the old one and the bones glide into it. Needs nothing to be drawn.
/// </summary>
public sealed class SkeletonPlayer
{
    private static int started;

    private readonly List<SkeletonTrack?> tracks = [];
    private readonly SkeletonPose pose;
    private readonly float[] blendStart;

    /// <summary>Where looped clips begin, as a part of their length.</summary>
    private float phase;
    private float blendTime = float.PositiveInfinity;
    private bool hasMoved;

    public SkeletonPlayer(SkeletonData data)
    {
        pose = new SkeletonPose(data);
        blendStart = pose.NewCopy();
    }

    /// <summary>
    /// A player that loops a clip already, if the figure has it. Each begins elsewhere in this and all later loops, so that a crowd
    /// neither breathes nor marches as one.
    /// </summary>
    public static SkeletonPlayer Start(SkeletonData data, string clip)
    {
        var player = new SkeletonPlayer(data) { phase = started++ * 0.618034f % 1 };
        player.SetAnimation(0, clip, loop: true);
        player.Update(0);
        return player;
    }

    /// <summary>Where the bones stand now. They are only moved when somebody asks: many figures are off the screen or shown from pictures.</summary>
    public SkeletonPose Pose
    {
        get
        {
            if (hasMoved)
                ApplyTracks();
            return pose;
        }
    }

    public SkeletonData Data => pose.Data;

    /// <summary>The clip that the figure repeats, when it does nothing else; otherwise null.</summary>
    public SkeletonTrack? Repeated
    {
        get
        {
            SkeletonTrack? only = null;
            foreach (var track in tracks)
            {
                if (track is null)
                    continue;
                if (only is not null || !track.Loop)
                    return null;
                only = track;
            }
            return blendTime < BlendDuration ? null : only;
        }
    }

    /// <summary>How fast all clips run; 1 is as drawn.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds in which the bones glide from one clip into the next.</summary>
    public float BlendDuration { get; set; } = 0.08f;

    /// <summary>Told at the end of a clip, and at the end of every round of a looped one. May start other clips.</summary>
    public event Action<SkeletonTrack>? Completed;

    /// <summary>Starts a clip. Returns null and changes nothing when there is none of that name.</summary>
    public SkeletonTrack? SetAnimation(int track, string clip, bool loop)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(track);
        if (Data.FindClip(clip) is not { } found)
            return null;
        if (tracks.Exists(running => running is not null))
        {
            Pose.CopyTo(blendStart);
            blendTime = 0;
        }
        while (tracks.Count <= track)
            tracks.Add(null);
        return tracks[track] = new SkeletonTrack(track, found, loop) { Time = loop ? found.Length * phase : 0 };
    }

    public SkeletonTrack? Current(int track) => track >= 0 && track < tracks.Count ? tracks[track] : null;

    /// <summary>Lets time pass.</summary>
    public void Update(float seconds)
    {
        float step = seconds * Speed;
        blendTime += step;
        // Listeners may set tracks while this runs, so the list is read anew each time.
        for (int i = 0; i < tracks.Count; i++)
            if (tracks[i] is { IsComplete: false } track)
                Advance(track, step);
        hasMoved = true;
    }

    private void Advance(SkeletonTrack track, float step)
    {
        float length = track.Clip.Length;
        track.Time += step;
        if (track.Time < length)
            return;
        if (!track.Loop)
        {
            track.Time = length;
            track.IsComplete = true;
            Completed?.Invoke(track);
            return;
        }
        if (length <= 0)
        {
            track.Time = 0;
            return;
        }
        while (track.Time >= length && Current(track.Index) == track)
        {
            track.Time -= length;
            Completed?.Invoke(track);
        }
    }

    private void ApplyTracks()
    {
        hasMoved = false;
        bool any = false;
        foreach (var track in tracks)
        {
            if (track is null)
                continue;
            if (!any)
                pose.Reset();
            any = true;
            track.Clip.Apply(pose, track.Time);
        }
        if (!any)
            return;
        if (blendTime < BlendDuration)
            pose.BlendFrom(blendStart, blendTime / BlendDuration);
        pose.Place();
    }
}
