/*
 * Fills the shared artifact page with the stored pieces and handle type 1.
 */
namespace HotFix.Kestrav;

/// <summary>The artifacts in store.</summary>
public sealed class ArtifactSaveDepotView : ArtifactChildViewBase
{
    protected override List<ArtifactData> GetList() => artifactModel.saveList;

    protected override int GetHandleType() => 1;
}
