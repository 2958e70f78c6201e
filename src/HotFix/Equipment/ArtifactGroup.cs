namespace HotFix.Kestrav;

/// <summary>The shared piece "ArtifactGroup": the header of a battle position in a list of artifacts or of what they give.</summary>
public static class ArtifactGroup
{
    /// <param name="position">0 for what helps everybody.</param>
    /// <param name="isOpen">Whether something stands below the header.</param>
    public static void Show(SceneObject header, int position, bool isOpen)
    {
        EXTool.SetText(header, "title", position == 0 ? HotFixMode.Localization.Get("Artifact_Desc12") : EXTool.Format("Artifact_Desc13", position, position));
        if (EXTool.GetReferceKey<Image>(header, "arrow") is { } arrow)
            arrow.Sprite = AtlasLoader.LoadSprite("Artifact", isOpen ? "artifact_shouna1" : "artifact_shouna2");
    }
}
