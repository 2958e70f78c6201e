namespace Engine;

/// <summary>
/// A particle effect as its file describes it: an Effect element with Emitter elements, whose attributes are the properties of
/// <see cref="EmitterData"/>, and Glow elements with those of <see cref="GlowData"/>, which lie behind all particles.
/// </summary>
public sealed class ParticleEffectData : Asset
{
    private const int MostParticles = 2000;

    public ParticleEffectData(string name, IReadOnlyList<EmitterData> emitters, float duration = 1, bool loop = false)
    {
        Name = name;
        Emitters = emitters;
        Duration = duration;
        Loop = loop;
    }

    public IReadOnlyList<EmitterData> Emitters { get; }

    public IReadOnlyList<GlowData> Glows { get; private init; } = [];

    /// <summary>After this time the effect begins again, when it loops; then no particle appears later than that.</summary>
    public float Duration { get; }

    public bool Loop { get; }

    /// <summary>When the last particle of one run is gone.</summary>
    public float End => Emitters.Select(static emitter => emitter.At + emitter.Over + emitter.Life.Y).DefaultIfEmpty().Max();

    /// <summary>Throws <see cref="XmlFaultException"/> for anything that isn't an effect.</summary>
    public static ParticleEffectData Read(string name, Markup root)
    {
        root.Expect("Effect");
        float duration = root.Get("duration", 1f);
        if (duration <= 0)
            throw root.Fault("an effect needs a duration above 0");
        var glows = root.Children.Where(static element => element.Name == "Glow").Select(ReadGlow).ToArray();
        var emitters = root.Children.Where(static element => element.Name != "Glow").Select(ReadEmitter).ToArray();
        if (emitters.Sum(static e => e.Count) > MostParticles)
            throw root.Fault($"an effect may have {MostParticles} particles");
        return new ParticleEffectData(name, emitters, duration, root.Get("loop", false)) { Glows = glows };
    }

    private static GlowData ReadGlow(Markup element)
    {
        var glow = element.Read<GlowData>("Glow");
        return glow.Sprite.Length > 0 && glow.Period > 0 ? glow : throw element.Fault("a glow needs a sprite and a period above 0");
    }

    private static EmitterData ReadEmitter(Markup element)
    {
        var emitter = element.Read<EmitterData>("Emitter");
        return emitter.FindFault() is { } fault ? throw element.Fault(fault) : emitter;
    }
}
