namespace HotFix.Kestrav;

/// <summary>What contracts cost and change, reckoned alike by the game and its server.</summary>
public static class ContractFormulas
{
    /// <summary>What a contract adds at a level; nothing before it is signed.</summary>
    public static int GetValue(ContractConfig contract, int level) =>
        level <= 0 ? 0 : contract.activation_value + (contract.level_value * (level - 1));

    /// <summary>What the next level changes.</summary>
    public static int GetStep(ContractConfig contract, int level)
    {
        int step = level == 0 ? contract.activation_value : contract.level_value;
        return contract.kind == GameParameter.SummonInterval ? -step : step;
    }

    public static int GetPrice(ContractConfig contract, int level) => contract.default_cost + (level * contract.level_cost);

    /// <summary>A number of the game with every contract that works on it. Only the time that summon energy takes gets smaller, and never nothing.</summary>
    /// <param name="start">The number without contracts.</param>
    public static int GetNumber(int kind, int start, IEnumerable<ContractConfig> contracts, Func<int, int> levelOf)
    {
        int sum = contracts.Where(contract => contract.kind == kind).Sum(contract => GetValue(contract, levelOf(contract.ID)));
        return kind == GameParameter.SummonInterval ? Math.Max(1, start - sum) : start + sum;
    }
}
