namespace HotFix.Kestrav;

/// <summary>Devils whom the player has already, on top of a reward window: each in a row that says what one more of him is good for.</summary>
internal sealed class KnownDevils(SceneObject rows)
{
    private List<ObjectItem> shown = [];

    /// <summary>How much room the rows take.</summary>
    public float Height => shown.Count == 0 ? 0 : (rows.GetChild(0).Transform.Height * shown.Count) + (rows.GetComponent<VerticalGroup>()!.Spacing * shown.Count);

    /// <summary>Shows as many as there are rows, and returns everything else.</summary>
    public List<ObjectItem> Show(IReadOnlyList<ObjectItem> rewards)
    {
        var characters = HotFixMode.GameModel.GetModel<CharacterModel>();
        shown = [.. rewards.Where(entry => characters.CheckIsDevil(entry.objectId)).Take(rows.ChildCount)];
        Refresh();
        return [.. rewards.Except(shown)];
    }

    /// <summary>The roster may hear of them a moment later.</summary>
    public void Refresh()
    {
        for (int i = 0; i < rows.ChildCount; i++)
        {
            var row = rows.GetChild(i);
            row.SetActive(i < shown.Count);
            if (i < shown.Count && HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig(shown[i].objectId) is { } devil)
                Fill(row, devil, shown[i].count);
        }
    }

    private static void Fill(SceneObject row, CharacterConfig devil, double count)
    {
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(row, "figure"), devil.path, "win");
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(row, "kind"), devil.type);
        EXTool.SetDevilQuality(EXTool.GetReferceKey<Image>(row, "rarity"), devil.quality);
        EXTool.SetText(row, "name", DevilData.Of(devil).name + (count > 1 ? FormattableString.Invariant($" ×{count}") : ""));
        var progress = HotFixMode.GameModel.GetModel<DevilModel>().CountForAwakening(devil);
        EXTool.SetText(row, "use", HotFixMode.Localization.Get(progress is null ? "Known_Material" : "Known_Wakes"));
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "progress"), progress is not null);
        if (progress is not var (ready, needed))
            return;
        EXTool.SetText(row, "count", FormattableString.Invariant($"{ready}/{needed}"));
        if (EXTool.GetReferceKey<UISlicedFilledImage>(row, "fill") is { } bar)
            bar.fillAmount = ready / (float)needed;
    }
}
