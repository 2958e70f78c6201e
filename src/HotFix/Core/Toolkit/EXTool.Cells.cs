using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Fills the cells that many views share, by the keys of their own table. A cell may lack any of its widgets.</summary>
public static partial class EXTool
{
    private const string AwakeColor = "<color=#ABBBF7>{0}</color>";
    private const string EvolvedAwakeColor = "<color=#FFD70D>{0}</color>";

    /// <summary>Whether an id is an artifact's.</summary>
    public static bool IsArtifact(int objectId) => objectId is >= 700000 and <= 799999;

    /// <summary>A devil's card.</summary>
    public static void ShowDevilItem(SceneObject? go, DevilData? data)
    {
        if (!go.Exists() || data is null)
            return;
        LoadSkeletonIcon(GetReferceKey(go, "ItemIcon"), data.config.path);
        ShowDevilTypeIcon(GetReferceKey<Image>(go, "ItemFightIcon"), data.deveilType);
        SetText(go, "GoldLevel", FormattableString.Invariant($"Lv.{data.goldLv}"));
        SetText(go, "SoulLevel", FormattableString.Invariant($"+{data.soulLv}"));
        TrySetActive(GetReferceKey(go, "SoulLevel"), data.soulLv > 0);
        ShowAwakening(GetReferceKey(go, "ItemAwake"), "ItemAwakeLevel", data);
        string? frame = qualityFrameSprites.ElementAtOrDefault(data.quality);
        SetSprite(GetReferceKey<Image>(go, "ItemQualityFrame"), AtlasLoader.CommonAtlas, frame);
        SetSprite(GetReferceKey<Image>(go, "ItemBgFrame"), AtlasLoader.CommonAtlas, frame);
        ShowStars(GetReferceKey(go, "StarRoot"), data.config.star);
        SetText(go, "DevilName", data.name ?? "");
        // Only grown-up devils have a rim.
        TrySetActive(GetReferceKey(go, "ItemFrame"), data.advanced == 1);
        SetDevilFrame(GetReferceKey<Image>(go, "ItemFrame"), data.quality);
    }

    public static void ShowDevilItem(SceneObject? go, HeroItem? data)
    {
        if (data is not null)
            ShowDevilItem(go, HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(data.guid));
    }

    /// <summary>The awakening in one or two letters: its number, X for the tenth after a fusion, M where all is reached that can be now.</summary>
    public static string GetDevilAwakeLvShowByEvolv(DevilData? data)
    {
        if (data?.item.evolv is not (>= 0 and <= 3))
            return "";
        bool isFused = data.item.evolv is 1 or 3;
        if (isFused && data.awakeLv == 10)
            return "X";
        int level = isFused ? data.awakeLv : data.awakeLv % 10;
        return level == 0 ? "M" : level.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>An artifact's card.</summary>
    /// <param name="pattern">Other than 0 for the second names of the qualities.</param>
    public static void ShowArtifactItem(SceneObject? go, ArtifactData? data, int pattern = 0)
    {
        if (!go.Exists() || data is null)
            return;
        var item = GetReferceKey(go, "artifactitem");
        var config = data.config;
        if (GetObjectConfig(data.EquipID) is { } row)
            SetObjectIconTexture(GetReferceKey<Image>(item, "icon"), row.icon).Forget();
        SetQualityBG(data.EquipID, GetReferceKey<Image>(item, "frame"));

        bool isLocked = HotFixMode.GameModel.GetModel<PlayerModel>().playerLevel < config.level;
        TrySetActive(GetReferceKey(item, "lock"), isLocked);
        if (isLocked)
        {
            SetText(item, "lockdesc", FormattableString.Invariant($"Lv.{config.level}"));
            TrySetActive(GetReferceKey(go, "btns")?.Find("equiplock"), true);
        }
        TrySetActive(GetReferceKey(item, "strenlvbg"), data.strenLv > 0);
        SetText(item, "strenlv", data.isStrongest ? "M" : data.strenLv.ToString(CultureInfo.InvariantCulture));
        TrySetActive(GetReferceKey(item, "broken"), data.item.IsBroken == 1);
        ShowArtifactGrade(GetReferceKey<Image>(item, "grade"), config);

        var title = GetReferceKey(go, "title");
        SetChildText(title, "0", config.position == 0 ? HotFixMode.Localization.Get("Artifact_Desc14") : Format("Artifact_Desc15", config.position));
        SetChildText(title, "1", pattern == 0 ? GetArtifactQualityText(config.quality) : GetArtifactQualityText2(config.quality));
        SetChildText(title, "2", data.name);
        SetText(go, "desc", data.description);
    }

    /// <summary>The sign of an artifact's grade in the colour of its quality.</summary>
    public static void ShowArtifactGrade(Image? image, ArtifactConfig config) =>
        SetSprite(image, AtlasLoader.ArtifactAtlas, FormattableString.Invariant($"artifact{config.grade}_{config.quality}"));

    /// <summary>An item with its amount, as a reward. One that no table knows has no picture.</summary>
    public static void ShowActRewardItem(SceneObject? go, ItemData data)
    {
        if (!go.Exists())
            return;
        SetObjectNum(GetReferceKey<Text>(go, "num"), data.ItemNum);
        if (GetObjectConfig(data.ItemID) is { } item)
        {
            SetQualityBG2(item.quality, go.GetComponent<Image>());
            ShowIcon(GetReferceKey<Image>(go, "icon"), GetReferceKey(go, "skeleton"), item);
            return;
        }
        TrySetActive(GetReferceKey(go, "icon"), false);
        TrySetActive(GetReferceKey(go, "skeleton"), false);
    }

    /// <summary>Shows an item in one of two widgets: its icon, or the living figure that stands for it.</summary>
    public static void ShowIcon(Image? icon, SceneObject? skeleton, TypeObjectConfig item)
    {
        bool isAlive = item.if_skeleton != 0;
        TrySetActive(icon?.Owner, !isAlive);
        TrySetActive(skeleton, isAlive);
        if (isAlive)
            LoadSkeletonIcon(skeleton, item.icon);
        else
            SetObjectIconTexture(icon, item.icon).Forget();
    }

    /// <summary>An amount; a single thing needs none.</summary>
    public static void SetObjectNum(Text? text, int num)
    {
        if (!text.Exists())
            return;
        text.Owner.SetActive(num > 1);
        text.Value = GetBigLongNumber(num);
    }

    /// <summary>What is needed, in green or red, and what is owned; tells whether it is enough.</summary>
    public static bool ShowPrice(Text? text, double owned, double needed)
    {
        bool isEnough = owned >= needed;
        string need = GetBigLongNumber(needed);
        if (text.Exists())
            text.Value = $"{(needed == 0 ? need : $"<color={(isEnough ? "#52D470" : "#DE2C2C")}>{need}</color>")}/{GetBigLongNumber(owned)}";
        return isEnough;
    }

    /// <summary>A server with its state.</summary>
    public static void UpdateServerNodeView(SceneObject? go, ClientServerNode? data)
    {
        if (!go.Exists() || data is null)
            return;
        SetText(go, "SvrName", HotFixMode.Localization.Get(data.SvrName));
        SetText(go, "ServerID", HotFixMode.Localization.Get("Server_ServerName") + data.SvrID.ToString(CultureInfo.InvariantCulture));
        SetText(go, "ServerName", "");
        for (int i = 0; i < 4; i++)
            TrySetActive(GetReferceKey(go, i.ToString(CultureInfo.InvariantCulture)), false);
        TrySetActive(GetReferceKey(go, "NewTag"), data.CornerMark is 1 or 2);
        (string Icon, string Text, Color Color)? state = data.SvrFlag switch
        {
            1 => ("0", "Server_Idle", Color.Parse("#3E8D66")),
            2 => ("1", "Server_Crowd", Color.Parse("#FB8A37")),
            3 => ("2", "Server_Full", Color.Parse("#C92E2E")),
            0 or 4 or 5 or 6 => ("3", "Server_Maintenance", Color.Parse("#898989")),
            _ => null,
        };
        if (state is not { } shown)
            return;
        TrySetActive(GetReferceKey(go, shown.Icon), true);
        SetText(go, "ServerName", HotFixMode.Localization.Get(shown.Text));
        if (GetReferceKey<Text>(go, "ServerID") is { } id)
            id.Color = shown.Color;
        if (GetReferceKey<Text>(go, "ServerName") is { } name)
            name.Color = shown.Color;
    }

    /// <summary>Shows the first children of an object, one for each star.</summary>
    public static void ShowStars(SceneObject? root, int count)
    {
        for (int i = 0; i < root?.ChildCount; i++)
            root.GetChild(i).SetActive(i < count);
    }

    /// <summary>The badge of a devil's awakening, and the child that says how far it is; hidden while he sleeps.</summary>
    public static void ShowAwakening(SceneObject? badge, string level, DevilData data)
    {
        bool isFused = data.item.evolv is 1 or 3;
        TrySetActive(badge, data.awakeLv != 0 || isFused);
        if (data.item.evolv is not (>= 0 and <= 3))
            return;
        SetChildText(badge, level, (isFused ? EvolvedAwakeColor : AwakeColor).Replace("{0}", GetDevilAwakeLvShowByEvolv(data)));
        SetSprite(badge?.GetComponent<Image>(), AtlasLoader.CommonAtlas, isFused ? "bg4" : "bg3");
    }

    internal static void SetChildText(SceneObject? parent, string child, string text)
    {
        if (parent?.Find(child)?.GetComponent<Text>() is { } widget)
            widget.Value = text;
    }
}
