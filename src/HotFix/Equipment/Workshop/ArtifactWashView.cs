/*
 * Keeps the numbers of the lines to be drawn anew in selectAttrIndex; the other lines count as
 * locked and set the price. A lock click changes that set and the prices, a wash button sends the
 * set, and the news of the artifact brings ShowWashed, which redraws just those lines. The lines
 * last shown are kept to tell a washing from other news.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>
/// Washes an artifact: every enchantment that isn't locked is drawn anew. Lines that come out with a star lock themselves. It is opened with
/// the artifact.
/// </summary>
[UIView("Artifact")]
public sealed class ArtifactWashView : UIView
{
    private const int InDiamonds = 0;

    /// <summary>
    /// The index is shared by washCost, the button names "0" and "1" and the cost asked of the
    /// model; the request sends it plus one.
    /// </summary>
    private static readonly int[] coinID = [(int)CoinEnum.Diamond, (int)CoinEnum.Magina];

    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly double[] washCost = new double[coinID.Length];

    /// <summary>The lines that the next washing draws anew.</summary>
    private readonly SortedSet<int> selectAttrIndex = [];

    private readonly SceneObject top;
    private readonly ClipAnimation? bath;
    private readonly RowCopies rows;

    private ArtifactData artiData = new();
    private List<ArtifactLine> lines = [];

    public ArtifactWashView(SceneObject sceneObject) : base(sceneObject)
    {
        top = Find("top")!;
        bath = EXTool.GetReferceKey<ClipAnimation>(top, "bath");
        // Whatever clip ends, "sway" follows, so the bath returns to it after the "dive" of a
        // washing.
        bath?.Ended = _ => bath.Play("sway");
        rows = new RowCopies(EXTool.GetReferceKey(top, "item")!);
        for (int i = 0; i < coinID.Length; i++)
        {
            // Each click needs its own copy; with i itself both buttons would see 2 after the
            // loop.
            int index = i;
            OnClick(GetButton(index), () => OnClickWash(index));
        }
    }

    /// <summary>
    /// Five lines with three to be drawn anew give 2 locked ones.
    /// </summary>
    private int lockNum => lines.Count - selectAttrIndex.Count;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        artiData = (ArtifactData)parameters[0]!;
        EXTool.ShowArtifactItem(EXTool.GetReferceKey(top, "Cell"), artiData, 1);
        ArtifactCoins.Show(this, Find("coins"));
        lines = artiData.Lines;
        // Every line starts unlocked. This comes before ShowWashCoin, which would otherwise count
        // the lines as locked.
        selectAttrIndex.UnionWith(lines.Select(static line => line.Number));
        lines.ForEach(ShowLine);
        ShowWashCoin();
        GuideManager.SendTirggerEvent(GuideTriggerConst.FIRST_CLICK_ARICRAFT_ENCHANT);
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_ARTIFACT_DETAIL_WASH);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // IsWashed lets a washing through even if its lines equal the old ones; otherwise a
        // difference in the lines is needed.
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            // Other artifacts change too: only new lines are a washing.
            case UINotifyEventArg.UINotifyEvent.ArtifactNotify when artifactModel.IsWashed || !artiData.Lines.SequenceEqual(lines):
                ShowWashed();
                break;
        }
    }

    private void ShowWashed()
    {
        lines = artiData.Lines;
        bath?.Play("dive");
        EXTool.TextTips("Artifact_Desc43");
        // Locked lines are left alone. ShowLine must come before Celebrate, because it draws the
        // lock open and would hide the lock just set for a star.
        foreach (var line in lines.FindAll(line => selectAttrIndex.Contains(line.Number)))
        {
            ShowLine(line);
            SpringUp(rows.Show(line.Number));
            if (line.HasStar)
                Celebrate(line.Number);
        }
    }

    /// <summary>Catches the eye: this line is new.</summary>
    private static void SpringUp(SceneObject row)
    {
        row.Transform.LocalScale = new System.Numerics.Vector3(0.92f, 0.92f, 1);
        row.Transform.ScaleTo(1, 0.3f).With(Ease.Overshoot);
    }

    private void ShowLine(ArtifactLine line)
    {
        // Draws the lock open without touching selectAttrIndex, so it suits only lines whose
        // number is in that set.
        var row = rows.Show(line.Number);
        ShowLock(row, isLocked: false);
        ArtifactLine.Show(EXTool.GetReferceKey(row, "desc"), line.Text, line.HasStar);
        OnClick(EXTool.GetReferceKey(row, "lockbtn"), () => OnClickLockBtn(line.Number));
    }

    private void Celebrate(int number)
    {
        // Takes the way of a click, so its rule holds here too: if this is the only unlocked line,
        // it stays open despite its star.
        OnClickLockBtn(number);
        var row = rows.Show(number);
        var effect = EXTool.GetReferceKey(row, "UI_xingxing");
        effect?.Transform.Position = EXTool.GetReferceKey(EXTool.GetReferceKey(row, "desc"), "star")!.Transform.Position;
        // Off and on again, so that an effect still active from an earlier star starts anew.
        EXTool.TrySetActive(effect, false);
        EXTool.TrySetActive(effect, true);
        HotFixMode.Audio.PlayUISound("xingxing.wav");
    }

    /// <summary>Keeps a line, or no longer. The last one can't be kept: there would be nothing to wash.</summary>
    private void OnClickLockBtn(int number)
    {
        // Read before the set changes. With 0, 1 and 2 unlocked, a click on 1 leaves 0 and 2 and
        // makes one lock.
        bool isLocking = selectAttrIndex.Contains(number);
        if (isLocking && selectAttrIndex.Count == 1)
        {
            EXTool.TextTips("Artifact_Desc28");
            return;
        }
        if (isLocking)
            selectAttrIndex.Remove(number);
        else
            selectAttrIndex.Add(number);
        ShowLock(rows.Show(number), isLocking);
        ShowWashCoin();
        HotFixMode.Audio.PlayUISound("unlock.wav");
    }

    private static void ShowLock(SceneObject row, bool isLocked)
    {
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "lock"), isLocked);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "unlock"), !isLocked);
    }

    private void ShowWashCoin()
    {
        for (int i = 0; i < coinID.Length; i++)
        {
            // Must run after each change of the locks: the question and the check for enough money
            // both use the stored price.
            washCost[i] = artifactModel.ArtifactWashCost(artiData, lockNum, i);
            ArtifactPrice.Show(GetButton(i), coinID[i], washCost[i]);
        }
    }

    private SceneObject? GetButton(int index) => EXTool.GetReferceKey(Find("bottom"), index.ToString(CultureInfo.InvariantCulture));

    private void OnClickWash(int index)
    {
        // Diamonds go through the model with a question and the washing as its callback; magina is
        // spent without asking.
        if (index == InDiamonds)
            artifactModel.HandleArtifactDiamondWash(EXTool.Format("Artifact_Desc42", EXTool.GetBigLongNumber(washCost[index])), () => HandleWashClick(index));
        else
            HandleWashClick(index);
    }

    private void HandleWashClick(int index)
    {
        if (EXTool.OpenGetWayView(coinID[index], washCost[index]))
            return;
        artifactModel.SendArtifactWash(new Msg_EquipWashReq
        {
            guid = artiData.Guid, indexs = [.. selectAttrIndex.Select(static number => (uint)number + 1)], type = (uint)index + 1,
        });
    }
}
