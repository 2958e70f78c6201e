namespace Engine;

/// <summary>
/// Plays named clips on its object and what lies below it, on game time. A clip that ends leaves everything as in its last moment;
/// one that is replaced or stopped is undone first. Switched off, the component holds still.
/// </summary>
[TemplateElement("ClipAnimation")]
public sealed class ClipAnimation : Component, IUpdate
{
    private readonly List<AnimationClip> clips = [];
    private readonly List<ClipBinding> bindings = [];
    private ClipSet? set;
    private AnimationClip? current;
    private float time;

    /// <summary>The file that the clips come from. Setting it replaces all clips.</summary>
    [TemplateSetting("clips")]
    public ClipSet? Set
    {
        get => set;
        set
        {
            set = value;
            clips.Clear();
            if (value is not null)
                clips.AddRange(value.Clips);
        }
    }

    /// <summary>Played each time the object is shown; empty for none.</summary>
    public string StartClip { get; set; } = "";

    public float Speed { get; set; } = 1;

    /// <summary>The clock that the clips run on.</summary>
    public Pace Pace { get; set; }

    /// <summary>Called with a clip's name when it has come to its end; not when it was replaced or stopped.</summary>
    [RuntimeState]
    public Action<string>? Ended { get; set; }

    /// <summary>The clips in their order.</summary>
    public IReadOnlyList<AnimationClip> Clips => clips;

    /// <summary>The length of the first clip in seconds, 0 without one.</summary>
    public float FirstLength => clips.Count > 0 ? clips[0].Length : 0;

    public bool IsPlaying => current is not null && (current.Loop || time < current.Length);

    public AnimationClip? GetClip(string name) => clips.Find(clip => clip.Name == name);

    public void AddClip(AnimationClip clip) => clips.Add(clip);

    /// <summary>Plays the clip from its beginning; false when there is none of that name, and nothing changes then.</summary>
    public bool Play(string name)
    {
        if (GetClip(name) is not { } clip)
            return false;
        Stop();
        current = clip;
        time = 0;
        foreach (var track in clip.Tracks)
        {
            if ((track.Target.Length == 0 ? Owner : Owner.Find(track.Target)) is { } target)
                bindings.Add(new ClipBinding(track, target));
            else
                Log.Warning($"The clip \"{clip.Name}\" moves \"{track.Target}\", which \"{Owner.Name}\" hasn't got");
        }
        Apply();
        return true;
    }

    /// <summary>Ends the clip and puts everything back to where it would be without it.</summary>
    public void Stop()
    {
        foreach (var binding in bindings)
            binding.Undo();
        bindings.Clear();
        current = null;
    }

    public void OnUpdate()
    {
        if (!IsPlaying)
            return;
        time += Engine.Clock.GetDeltaTime(Pace) * Speed;
        var played = current!;
        if (played.Loop)
            time %= played.Length;
        Apply();
        if (!IsPlaying)
            Ended?.Invoke(played.Name);
    }

    protected override void OnEnabled()
    {
        if (StartClip.Length > 0)
            Play(StartClip);
    }

    private void Apply()
    {
        foreach (var binding in bindings)
            binding.Apply(time);
    }
}
