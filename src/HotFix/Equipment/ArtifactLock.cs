namespace HotFix.Kestrav;

/// <summary>The lock of an artifact's card. A locked artifact isn't offered when many are chosen to be taken apart.</summary>
public static class ArtifactLock
{
    /// <summary>Shows the lock, closed or open, and lets a touch turn it.</summary>
    public static void Show(SceneObject card, ArtifactData artifact)
    {
        bool isLocked = artifact.item.islock == 1;
        Bind(EXTool.GetReferceKey(card, "Lock"), isLocked, artifact);
        Bind(EXTool.GetReferceKey(card, "UnLock"), !isLocked, artifact);
    }

    private static void Bind(SceneObject? widget, bool isShown, ArtifactData artifact)
    {
        if (widget is null)
            return;
        widget.SetActive(isShown);
        // The model plays the lock's own sound.
        UIEventListener.Get(widget).onClick = _ => HotFixMode.GameModel.GetModel<ArtifactModel>().SendArtifactLockRed(
            new Msg_EquipLockReq { guid = artifact.Guid, flag = artifact.item.islock == 0 ? 1u : 0u });
    }
}
