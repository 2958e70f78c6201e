using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Tells what artifacts will leave when they are taken apart, and asks before it happens. It is opened with their list.</summary>
[UIView("Artifact")]
public sealed class ArtifactDecomPopupView : UIView
{
    private const int FirstChip = (int)CoinEnum.BlueShenqiChip;
    private const int ChipKinds = 6;

    /// <summary>So many of the artifacts are seen above the bin.</summary>
    private const int MostSeen = 3;

    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();

    private List<ArtifactData> list = [];

    public ArtifactDecomPopupView(SceneObject sceneObject) : base(sceneObject) => OnClick("confrimbtn", OnClickConfrim);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        list = (List<ArtifactData>)parameters[0]!;
        ShowYield(0, (int)CoinEnum.ArtifactAnima, Sum(list, static row => row.resolve_12).ToString(CultureInfo.InvariantCulture), isSome: true);
        for (int i = 0; i < ChipKinds; i++)
        {
            int chip = FirstChip + i;
            var sources = list.FindAll(artifact => artifact.config.resolve_materials == chip);
            long most = Sum(sources, static row => row.resolve_materials_max);
            ShowYield(i + 1, chip, most == 0 ? "0" : FormattableString.Invariant($"{Sum(sources, static row => row.resolve_materials_min)}–{most}"), most > 0);
        }
        for (int i = 0; i < MostSeen; i++)
        {
            string piece = FormattableString.Invariant($"piece{i}");
            Show(piece, i < list.Count);
            if (i < list.Count)
                EXTool.SetObjectIconTexture(Find<Image>(piece), list[i].icon).Forget();
        }
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // After a broken line they may be gone without an answer.
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.ArtifactDecompose or UINotifyEventArg.UINotifyEvent.ArtifactNotify } && !list.TrueForAll(artifactModel.artifactList.Contains))
            OnClickClose(sceneObject);
    }

    private static long Sum(List<ArtifactData> artifacts, Func<ArtifactConfig, int> part) => artifacts.Sum(artifact => (long)part(artifact.config));

    private void ShowYield(int place, int currency, string amount, bool isSome)
    {
        var widget = Find(place.ToString(CultureInfo.InvariantCulture));
        EXTool.SetObjectIconTexture(widget?.GetComponent<Image>(), currency);
        EXTool.SetText(widget, "value", amount);
        widget?.GetComponent<CanvasGroup>()?.Alpha = isSome ? 1 : 0.45f;
    }

    /// <summary>Stays open until the answer, so that a refusal can be read over it.</summary>
    private void OnClickConfrim() => artifactModel.SendArtifactDecompose(
        new Msg_EquipResolveReq { guids = [.. list.Select(static artifact => artifact.Guid)] });
}
