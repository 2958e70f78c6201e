namespace LocalServer.Player;

/// <summary>Draws from lists in which some entries are likelier than others.</summary>
public static class WeightedDraw
{
    /// <summary>One of the choices; the first when none has any weight.</summary>
    public static T Draw<T>(this Random random, IReadOnlyCollection<T> choices, Func<T, int> weight) where T : class
    {
        int left = random.Next(Math.Max(1, choices.Sum(weight)));
        return choices.FirstOrDefault(choice => (left -= weight(choice)) < 0) ?? choices.First();
    }
}
