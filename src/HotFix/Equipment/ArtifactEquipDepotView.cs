/*
 * Fills the shared list with worn pieces; handle type 0 makes ArtifactHandleView offer taking them
 * off.
 */
namespace HotFix.Kestrav;

/// <summary>The artifacts that are worn.</summary>
public sealed class ArtifactEquipDepotView : ArtifactChildViewBase
{
    protected override List<ArtifactData> GetList() => artifactModel.equipList;

    protected override int GetHandleType() => 0;
}
