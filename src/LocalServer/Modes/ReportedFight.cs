namespace LocalServer.Modes;

/// <summary>
/// The last fight of a mode that was reported, and what the player was told. When he reports it again because the line broke, he is
/// told the same, and nothing is paid twice.
/// </summary>
public sealed class ReportedFight<T> where T : class
{
    /// <summary>The report's seal, which no other fight has.</summary>
    public string Seal = "";
    public T? Answer;

    /// <summary>The answer to a report that was made before; null for a new one.</summary>
    /// <param name="seal">As it came, before <see cref="Battle.Seal.Fits"/> looks at it.</param>
    public T? Find(string seal) => seal.Length > 0 && seal == Seal ? Answer : null;

    /// <summary>Remembers the answer and hands it back.</summary>
    public T Keep(string seal, T answer)
    {
        (Seal, Answer) = (seal, answer);
        return answer;
    }
}
