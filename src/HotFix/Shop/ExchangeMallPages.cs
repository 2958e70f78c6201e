namespace HotFix.Kestrav;

/// <summary>What the arena's honour buys.</summary>
public sealed class ExchangeMallHonorView() : ExchangeMallChildViewBase(ExchangeOfficeConfig.Honour);

/// <summary>Devils out of the summon books.</summary>
public sealed class ExchangeMallCallView() : ExchangeMallChildViewBase(ExchangeOfficeConfig.SummonBooks);

/// <summary>Crates with artifacts. Most come in seven kinds, one for each battle position and one for any: a popup asks which.</summary>
public sealed class ExchangeMallArtifactView() : ExchangeMallChildViewBase(ExchangeOfficeConfig.ArtifactShards)
{
    private const int FirstWithPositions = 5100;
    private const int Kinds = 100;

    protected override bool IsOffered(ExchangeOfficeConfig box) => box.ID < FirstWithPositions || box.ID % Kinds == 0;

    protected override void Exchange(ExchangeOfficeConfig box)
    {
        if (box.ID < FirstWithPositions)
            base.Exchange(box);
        else
            HotFixMode.UI.Open<ExchangeArtifactBoxView>(box);
    }
}

/// <summary>Devils for the souls of others. Three of those who may come stand in the dark.</summary>
public sealed class ExchangeMallDevilView() : ExchangeMallChildViewBase(ExchangeOfficeConfig.DevilSouls)
{
    private const int Guests = 3;

    /// <summary>The rarity of the devils that a soul brings.</summary>
    private static readonly Dictionary<int, int> Rarities = new() { [(int)CoinEnum.FiveStarDevilSoul] = 4, [(int)CoinEnum.SixStarDevilSoul] = 5 };

    private readonly Dictionary<int, CharacterConfig[]> guests = [];

    protected override void ShowScrollViewItem(SceneObject cell, ExchangeOfficeConfig box)
    {
        base.ShowScrollViewItem(cell, box);
        if (!guests.TryGetValue(box.ID, out var shown))
            guests[box.ID] = shown = Choose(Rarities.GetValueOrDefault(box.cost_type));
        for (int i = 0; i < shown.Length; i++)
            EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(cell, FormattableString.Invariant($"guest{i}")), shown[i].path);
    }

    private static CharacterConfig[] Choose(int rarity)
    {
        var characters = HotFixMode.GameModel.GetModel<CharacterModel>();
        CharacterConfig[] candidates = [.. characters.characterDic.Values
            .Where(devil => characters.CheckIsDevil(devil.ID) && devil.advance == 0 && devil.quality == rarity)];
        Random.Shared.Shuffle(candidates);
        return candidates[..Math.Min(Guests, candidates.Length)];
    }
}
