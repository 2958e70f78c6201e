namespace HotFix.Kestrav;

/// <summary>How far a task is: a bar that turns green when all is done.</summary>
internal static class TaskBar
{
    public static void Show(SceneObject? place, string key, int done, int all)
    {
        if (EXTool.GetReferceKey<UISlicedFilledImage>(place, key) is not { } bar)
            return;
        bar.fillAmount = all > 0 ? done / (float)all : 0;
        if (AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, done >= all ? "bar_green" : "bar_gold") is { } sprite)
            bar.sprite = sprite;
    }
}
