namespace ContentBuilder.Sound;

/// <summary>One note as an instrument gets it. <paramref name="Force"/> is 1 for an ordinary stroke;
/// <paramref name="Seed"/> makes each stroke a little different and every build the same.</summary>
public readonly record struct Note(double Start, double Length, double Pitch, double Force, uint Seed);
