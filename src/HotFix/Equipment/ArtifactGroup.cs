using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The shared piece "ArtifactGroup": the header of a battle position in a list of artifacts or of what they give.</summary>
public static class ArtifactGroup
{
    /// <summary>One for each battle position, and the first for what helps everybody.</summary>
    public const int Count = 7;

    private const float AlphaOfNothing = 0.45f;

    /// <param name="position">0 for what helps everybody.</param>
    /// <param name="isEmpty">Whether the group has nothing to open: then its header is pale.</param>
    public static void Show(SceneObject header, int position, bool isOpen, bool isEmpty)
    {
        header.GetOrAddComponent<CanvasGroup>().Alpha = isEmpty ? AlphaOfNothing : 1;
        EXTool.SetText(header, "title", position == 0 ? HotFixMode.Localization.Get("Artifact_Desc12") : EXTool.Format("Artifact_Desc13", position, position));
        if (EXTool.GetReferceKey<Image>(header, "arrow") is { } arrow)
            arrow.Sprite = AtlasLoader.LoadSprite(AtlasLoader.ArtifactAtlas, isOpen && !isEmpty ? "artifact_shouna1" : "artifact_shouna2");
    }

    /// <summary>The place of a row in its group, from 0. The list names rows like "2-7".</summary>
    public static int GetPlace(SceneObject row) => int.Parse(row.Name.Split('-')[1], CultureInfo.InvariantCulture);
}
