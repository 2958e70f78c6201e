using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>How qualities, rarities and fighting kinds are shown and named.</summary>
public static partial class EXTool
{
    private static readonly string[] qualityColorText =
    [
        "<color=#ffffff>{0}</color>", "<color=#00d62d>{0}</color>", "<color=#4694fd>{0}</color>",
        "<color=#D3A6FF>{0}</color>", "<color=#FF8A7A>{0}</color>", "<color=#ffda2d>{0}</color>",
    ];

    private static readonly string[] qualityFrameSprites = ["pinzhi_hui", "pinzhi_green", "pinzhi_blue", "pinzhi_zise", "pinzhi_red", "pinzhi_yellow"];
    private static readonly string[] DevilQualitySprites = ["common_n", "common_r", "common_sr", "common_ssr", "common_ur"];
    private static readonly string[] DevilFrameSprites = ["N", "R", "SR", "SSR", "UR"];
    private static readonly string[] DevilTypeSprites = ["bingzhong", "bingzhong2", "bingzhong3", "bingzhong4"];
    private static readonly string[] magicVallyBlood = ["valley_jindu3", "valley_jindu2", "valley_jindu4", "valley_jindu5", "valley_jindu1"];

    /// <summary>The frame of a quality from 0 to 5; another quality leaves the frame as it is.</summary>
    public static void SetQualityBG2(int quality, Image? img, bool isSetNative = false)
    {
        SetSprite(img, AtlasLoader.CommonAtlas, qualityFrameSprites.ElementAtOrDefault(quality));
        if (isSetNative)
            img?.SetNativeSize();
    }

    /// <summary>The frame of an item's quality.</summary>
    public static void SetQualityBG(int objectId, Image? img, bool isSetNative = false)
    {
        if (GetObjectConfig(objectId) is { } item)
            SetQualityBG2(item.quality, img, isSetNative);
    }

    /// <summary>The letters of a devil's rarity from 1 to 5.</summary>
    public static void SetDevilQuality(Image? image, int quality)
    {
        SetSprite(image, AtlasLoader.CommonAtlas, DevilQualitySprites.ElementAtOrDefault(quality - 1));
        image?.SetNativeSize();
    }

    /// <summary>The rim of a grown-up devil's rarity.</summary>
    public static void SetDevilFrame(Image? image, int quality) =>
        SetSprite(image, AtlasLoader.Common2Atlas, DevilFrameSprites.ElementAtOrDefault(quality - 1));

    /// <summary>The sign of a fighting kind; hidden for kind 0.</summary>
    public static void ShowDevilTypeIcon(Image? image, int type)
    {
        if (!image.Exists())
            return;
        image.Owner.SetActive(type != 0);
        SetSprite(image, AtlasLoader.CommonAtlas, DevilTypeSprites.ElementAtOrDefault(type - 1));
    }

    public static string GetHeroQualityText(int quality) => InQualityColor(quality, "text_call_1002");

    public static string GetArtifactQualityText(int quality) => InQualityColor(quality, "text_call_1003");

    public static string GetArtifactQualityText2(int quality) => InQualityColor(quality, "Artifact_Desc5");

    /// <summary>How the album speaks of an artifact: as a single one or as a piece of a suit, in the colour of its quality.</summary>
    public static string HandbookArtifactQualityText(int quality, bool isSuit)
    {
        string text = HotFixMode.Localization.Get(isSuit ? "text_call_10031" : "text_call_10030");
        return quality == 0 ? $"<color=#C4D7EA>{text}</color>" : quality < qualityColorText.Length ? qualityColorText[quality].Replace("{0}", text) : "";
    }

    /// <summary>The bar that stands for one of a boss's many lives; the colours take turns.</summary>
    public static string GetMagicVallyBloodSpriteName(int index) => magicVallyBlood.ElementAtOrDefault(index % magicVallyBlood.Length) ?? "";

    private static string InQualityColor(int quality, string keyStart) => quality >= qualityColorText.Length
        ? ""
        : qualityColorText[quality].Replace("{0}", HotFixMode.Localization.Get(keyStart + quality.ToString(CultureInfo.InvariantCulture)));

    private static void SetSprite(Image? image, string atlas, string? name)
    {
        if (image.Exists() && name is not null && AtlasLoader.LoadSprite(atlas, name) is { } sprite)
            image.Sprite = sprite;
    }
}
