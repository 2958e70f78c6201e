namespace HotFix.Kestrav;

/// <summary>The shared piece "ArtifactGroup": the header of a battle position in a list of artifacts or of what they give.</summary>
public static class ArtifactGroup
{
    private const float AlphaOfNothing = 0.45f;

    /// <param name="position">0 for what helps everybody.</param>
    /// <param name="isEmpty">Whether the group has nothing to open: then its header is pale.</param>
    public static void Show(SceneObject header, int position, bool isOpen, bool isEmpty)
    {
        header.GetOrAddComponent<CanvasGroup>().Alpha = isEmpty ? AlphaOfNothing : 1;
        EXTool.SetText(header, "title", position == 0 ? HotFixMode.Localization.Get("Artifact_Desc12") : EXTool.Format("Artifact_Desc13", position, position));
        if (EXTool.GetReferceKey<Image>(header, "arrow") is { } arrow)
            arrow.Sprite = AtlasLoader.LoadSprite("Artifact", isOpen && !isEmpty ? "artifact_shouna1" : "artifact_shouna2");
    }
}
