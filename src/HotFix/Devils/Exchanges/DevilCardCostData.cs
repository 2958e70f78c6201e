namespace HotFix.Kestrav;

/// <summary>
/// The devils that are chosen to be used up, and the bathtub in which they sit. Each step of an exchange takes the same number of them;
/// the panel has a tub for every such number.
/// </summary>
/// <param name="readyText">The text for so many full steps, or null for none.</param>
public sealed class DevilCardCostData(SceneObject arrowPanel, string? readyText) : Piece
{
    private SceneObject[] currentChilItems = [];
    private string wanted = "";

    /// <summary>In the order in which they were chosen.</summary>
    public List<DevilData> list { get; } = [];

    /// <summary>How many a step takes.</summary>
    public int cardCostNumber { get; private set; }

    /// <summary>The most that can be chosen.</summary>
    public int needCardNumber { get; private set; }

    public bool cardIsFull => list.Count >= needCardNumber;

    /// <summary>Nobody is left over, and the exchange can begin.</summary>
    public bool cardIsEnough => Steps > 0 && list.Count % cardCostNumber == 0;

    /// <summary>Somebody of them is the advanced form of a family.</summary>
    public bool existHetied => list.Exists(static devil => devil.advanced == 1);

    /// <summary>How many steps they pay for.</summary>
    public int Steps => cardCostNumber == 0 ? 0 : list.Count / cardCostNumber;

    /// <param name="wanted">Whom the player reads of while somebody is missing.</param>
    public void Init(int cardCost, int steps, string wanted)
    {
        this.wanted = wanted;
        (cardCostNumber, needCardNumber) = (cardCost, cardCost * steps);
        for (int i = 0; i < arrowPanel.ChildCount; i++)
        {
            var child = arrowPanel.GetChild(i);
            child.SetActive(i == cardCost - 1);
            if (child.ActiveSelf)
                sceneObject = child;
        }
        var items = Find("items");
        currentChilItems = [.. Enumerable.Range(0, items?.ChildCount ?? 0).Select(i => EXTool.GetReferceKey(items!.GetChild(i), "ItemFrameRoot")!)];
        Show();
    }

    /// <summary>Chooses a devil, or no longer.</summary>
    public void Handle(DevilData devil, bool isSelect)
    {
        if (list.Contains(devil) == isSelect)
            return;
        if (isSelect)
            list.Add(devil);
        else
            list.Remove(devil);
        Show();
    }

    private void Show()
    {
        bool isReady = cardIsEnough;
        Show("normalarrow", isReady);
        Show("greyarrow", !isReady);
        Show("normaltips", isReady && readyText is not null);
        Show("redtips", list.Count == 0);
        Show("redtips1", !isReady && list.Count > 0);
        if (!isReady && list.Count > 0)
            SetText("redtips1", EXTool.Format("Exchange_More", cardCostNumber - (list.Count % cardCostNumber), wanted));
        if (readyText is not null)
            SetText("normaltips", EXTool.Format(readyText, Steps));

        // Whoever waits for company sits in front; those of the last full step fill the seats behind him and are dimmed.
        int unfinished = isReady ? -1 : GetItemDataIndex(0);
        for (int i = 0; i < currentChilItems.Length; i++)
        {
            int index = GetItemDataIndex(i);
            currentChilItems[i].SetActive(index >= 0);
            if (index < 0)
                continue;
            EXTool.ShowDevilItem(currentChilItems[i], list[index]);
            EXTool.TrySetActive(EXTool.GetReferceKey(currentChilItems[i], "mask"), index < unfinished);
        }
    }

    /// <summary>The one chosen last who takes that seat of a step, or -1.</summary>
    private int GetItemDataIndex(int seat)
    {
        for (int i = list.Count - 1; i >= 0; i--)
            if (i % cardCostNumber == seat)
                return i;
        return -1;
    }
}
