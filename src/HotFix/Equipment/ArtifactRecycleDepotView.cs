/*
 * Fills the shared artifact page with the model's broken pieces and handle type 2.
 */
namespace HotFix.Kestrav;

/// <summary>The artifacts that broke.</summary>
public sealed class ArtifactRecycleDepotView : ArtifactChildViewBase
{
    protected override List<ArtifactData> GetList() => artifactModel.recycleList;

    protected override int GetHandleType() => 2;
}
