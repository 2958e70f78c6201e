namespace HotFix.Kestrav;

/// <summary>
/// Ten devils at once: dealt face down, then turned over one after another, the rarest last and alone. A touch turns them all.
/// Parameters: their rows, the commonest first, and which of them are new to the player.
/// </summary>
[UIView("RewardPop")]
public sealed class TenDevilsView(SceneObject sceneObject) : UIView(sceneObject)
{
    private const float FirstTurn = 0.53f;
    private const float TurnInterval = 0.16f;
    private const float Length = 2.8f;

    /// <summary>The fanfare takes a second to its beat, which is when the last card turns.</summary>
    private const float Fanfare = 1.58f;

    private IReadOnlyList<CharacterConfig> devils = [];
    private Sequence? course;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        devils = (IReadOnlyList<CharacterConfig>)parameters[0]!;
        bool[] areNew = (bool[])parameters[1]!;
        for (int i = 0; i < devils.Count; i++)
            // Of two of one kind only the first is new.
            ShowCard(Find(FormattableString.Invariant($"card{i}")), devils[i], areNew[i] && !devils.Take(i).Contains(devils[i]));
        if (LocalizationSprite.LoadSprite("gongxihuode") is { } title)
            Find<Image>("tips").Sprite = title;
        course = sceneObject.Sequence();
        for (int i = 0; i < devils.Count - 1; i++)
            course.CallAt(FirstTurn + (i * TurnInterval), static () => HotFixMode.Audio.PlayUISound("xingxing.wav"));
        course.CallAt(Fanfare, static () => HotFixMode.Audio.PlayUISound("mowanghecheng.wav")).CallAt(Length, Finish).InRealTime();
        OnClick("shade", TurnAll);
    }

    protected override void OnClickClose(SceneObject go)
    {
        base.OnClickClose(go);
        foreach (var devil in devils)
            HotFixMode.GameModel.GetModel<HandbookModel>().Present(devil.ID);
        RewardShow.TellClosed();
    }

    private static void ShowCard(SceneObject? card, CharacterConfig row, bool isNew)
    {
        var devil = DevilData.Of(row);
        EXTool.SetQualityBG2(row.quality, card?.GetComponent<Image>());
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(card, "figure"), row.path);
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(card, "kind"), row.type);
        EXTool.ShowStars(EXTool.GetReferceKey(card, "stars"), row.star);
        EXTool.SetText(card, "name", devil.name ?? "");
        var progress = isNew ? null : HotFixMode.GameModel.GetModel<DevilModel>().CountForAwakening(row);
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "new"), isNew);
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "known"), progress is not null);
        if (progress is var (ready, needed))
            EXTool.SetText(card, "count", FormattableString.Invariant($"{ready}/{needed}"));
    }

    private void TurnAll()
    {
        if (course?.IsAlive != true)
            return;
        course.Stop();
        // The clip's last moment is what the player asks for.
        Find("cards")!.GetComponent<ClipAnimation>()!.Speed = 1000;
        HotFixMode.Audio.PlayUISound("mowanghecheng.wav");
        Finish();
    }

    private void Finish()
    {
        Show("skip", false);
        Show("sureBtn", true);
    }
}
