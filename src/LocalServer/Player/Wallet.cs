using System.Text.Json.Serialization;

namespace LocalServer.Player;

/// <summary>What a role has of each currency and material. <see cref="Money"/> changes it and tells the player.</summary>
public sealed class Wallet : IRoleState
{
    /// <summary>The kinds that a client keeps count of, gold and soul among them.</summary>
    public const int Kinds = 86;

    public static string Name => "wallet";

    public Dictionary<int, double> Amounts = [];

    /// <summary>Everything ever earned of each kind.</summary>
    public Dictionary<int, double> Earned = [];

    /// <summary>Everything ever spent of each kind.</summary>
    public Dictionary<int, double> Spent = [];

    /// <summary>When the player was last told an amount. Not worth keeping.</summary>
    [JsonIgnore]
    public DateTimeOffset ToldAt;

    public double Has(EItemType kind) => Amounts.GetValueOrDefault((int)kind);

    public double EarnedOf(EItemType kind) => Earned.GetValueOrDefault((int)kind);

    public double SpentOf(EItemType kind) => Spent.GetValueOrDefault((int)kind);

    /// <param name="amount">Below 0 for what is given back.</param>
    public void Take(EItemType kind, double amount)
    {
        Amounts[(int)kind] = Has(kind) - amount;
        Spent[(int)kind] = SpentOf(kind) + amount;
    }

    public void Add(EItemType kind, double amount)
    {
        Amounts[(int)kind] = Has(kind) + amount;
        Earned[(int)kind] = EarnedOf(kind) + amount;
    }
}
