namespace HotFix.Kestrav;

/// <summary>Paints buttons grey that would only say no. They may still be pressed, and tell why.</summary>
public static class ButtonFace
{
    /// <param name="color">The button's colour while it is of use, such as "green".</param>
    public static void Show(SceneObject? button, string color, bool isOfUse)
    {
        if (button?.GetComponent<Image>() is { } face && AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, "btn_" + (isOfUse ? color : "grey")) is { } sprite)
            face.Sprite = sprite;
    }

    /// <summary>Takes the camera from a button that promises a video where there are none, and writes this instead.</summary>
    public static void ShowVideo(SceneObject? button, string giftTextKey)
    {
        if (HotFixMode.Ads.HasVideos || EXTool.GetReferceKey<Text>(button, "text") is not { } text)
            return;
        EXTool.TrySetActive(EXTool.GetReferceKey(button, "icon"), false);
        text.Transform.OffsetMin = new(-text.Transform.OffsetMax.X, text.Transform.OffsetMin.Y);
        text.Value = HotFixMode.Localization.Get(giftTextKey);
    }
}
