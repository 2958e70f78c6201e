using System.Numerics;

namespace Engine;

/// <summary>
/// Shows a particle effect at its object's place. It begins anew each time the object is shown, runs on game time and is empty when
/// it is over. Without an order of its own it lies in the canvas around it.
/// </summary>
[TemplateElement("Effect")]
public sealed class ParticleEffect : Renderer, IUpdate
{
    private static uint plays;

    private ParticleEffectData? data;
    private Emitter[]? emitters;
    private Sprite?[] sprites = [];
    private Glow[] glows = [];

    [TemplateSetting("effect")]
    public ParticleEffectData? Data
    {
        get => data;
        set
        {
            data = value;
            emitters = null;
            if (IsRunning)
                Play();
        }
    }

    /// <summary>How fast the effect runs.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The clock that the effect runs on.</summary>
    public Pace Pace { get; set; }

    /// <summary>Degrees that every particle is turned by when it appears.</summary>
    public float StartTurn { get; set; }

    /// <summary>Seconds since the effect began; a test or a picture may set it to look at any moment.</summary>
    [RuntimeState]
    public double Time { get; set; }

    /// <summary>Decides where particles fly; each start takes another one.</summary>
    [RuntimeState]
    public uint Seed { get; set; }

    /// <summary>True when nothing more will be seen until the next start.</summary>
    public bool IsOver => data is null || (!data.Loop && Time >= data.End);

    /// <summary>Starts from the beginning.</summary>
    public void Play()
    {
        Time = 0;
        Seed = ++plays;
        if (data is null)
            return;
        // Templates never play, so only what is shown takes room for its particles.
        emitters ??= [.. data.Emitters.Select(e => new Emitter(e, data.Duration, data.Loop))];
        sprites = [.. data.Emitters.Select(emitter => FindSprite(emitter.Sprite))];
        DropGlows();
        glows = [.. data.Glows.Select(glow => (Data: glow, Sprite: FindSprite(glow.Sprite))).Where(static glow => glow.Sprite is not null)
            .Select(static glow => new Glow(glow.Data, glow.Sprite!))];
        foreach (var emitter in emitters)
            emitter.Restart();
    }

    public void OnUpdate()
    {
        Time += Engine.Clock.GetDeltaTime(Pace) * Speed;
        if (emitters is null)
            return;
        var place = Transform.Position;
        foreach (var emitter in emitters)
            emitter.Follow(Time, new Vector2(place.X, place.Y));
    }

    public override void Draw(DrawContext context)
    {
        foreach (var glow in glows)
            glow.Draw(context, Time, Color);
        for (int i = 0; i < emitters?.Length; i++)
            if (sprites[i] is { Texture.IsDestroyed: false } sprite)
                emitters[i].Draw(context, sprite, Time, Seed + (uint)i * 977, StartTurn, Color, Transform);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        DropGlows();
    }

    private void DropGlows()
    {
        foreach (var glow in glows)
            glow.Dispose();
        glows = [];
    }

    private Sprite? FindSprite(string name)
    {
        var sprite = (Sprite?)Engine.Bundles.FindAsset(typeof(Sprite), name);
        if (sprite is null)
            Log.Warning($"The effect \"{data!.Name}\" asks for the sprite \"{name}\", which isn't loaded");
        return sprite;
    }
}
