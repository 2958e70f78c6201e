namespace HotFix.Kestrav;

/// <summary>Icons and living figures in widgets. A widget shows nothing until its picture is there, and then what was asked for last.</summary>
public static partial class EXTool
{
    private const string iconPath = "Assets/Game/Bundle/Texture/Icon";
    private const string activitiesPath = "Assets/Game/Bundle/Texture";
    private const string FigurePath = "Assets/Game/Bundle/Template/Role/";
    private const int DefaultGuildIcon = 140001;

    private static readonly LatestRequests Pictures = new();

    /// <summary>Shows a texture of the icons' folder, or, with a path type, of the textures' own.</summary>
    public static Task SetTexture(Image? image, string directory, string name, int pathType = 0, bool Native = false) =>
        ShowTexture(image, $"{(pathType == 0 ? iconPath : activitiesPath)}/{directory}", name, Native);

    public static Task SetObjectIconTexture(Image? image, string path, bool Native = false) => SetTexture(image, "Object", WithEnding(path), 0, Native);

    public static void SetObjectIconTexture(Image? image, int id) => SetObjectIconTexture(image, FileName(id)).Forget();

    public static void SetSkillIconTexture(Image? image, string path) => SetTexture(image, "Skill", WithEnding(path)).Forget();

    public static void SetRoleHeadTexture(Image? image, long id) => SetTexture(image, "Role", FileName(id)).Forget();

    public static void SetGuildIconTexture(Image? image, long id) => SetTexture(image, "guild", FileName(id == 0 ? DefaultGuildIcon : id)).Forget();

    public static void SetHeroTexture(Image? image, int id) => SetObjectIconTexture(image, id);

    public static void SetActivitiesTexture(Image? image, int id) => SetTexture(image, "Activities", FileName(id), pathType: 1).Forget();

    public static void SetLogo(Image? image, string path) => ShowTexture(image, activitiesPath + "/Logo", path + ".png", native: true).Forget();

    /// <summary>Shows a figure, and plays a clip when one is named. A figure that is shown already goes on as it is.</summary>
    public static void LoadSkeletonIcon(SceneObject? obj, string path, string clipName = "", bool isLoop = true) =>
        ShowFigure(obj?.GetComponent<SkeletonGraphic>(), path, clipName, isLoop).Forget();

    /// <summary>Shows an item as the living figure of its child "SkeletonImage", or as the image's own icon.</summary>
    public static void SetObjectOrSkeletonIcon(Image? image, int objectId)
    {
        if (image?.Owner.Find("SkeletonImage")?.GetComponent<SkeletonGraphic>() is not { } figure)
            return;
        image.Color = Color.Clear;
        figure.Enabled = false;
        if (GetObjectConfig(objectId) is not { } item)
            return;
        if (item.if_skeleton != 0)
        {
            LoadSkeletonIcon(figure.Owner, FormattableString.Invariant($"{objectId}"));
            return;
        }
        Pictures.Begin(figure);
        image.Color = Color.White;
        SetObjectIconTexture(image, item.icon).Forget();
    }

    public static void SetObjectOrSkeletonIcon(SceneObject? go, int objectId) => SetObjectOrSkeletonIcon(go?.GetComponent<Image>(), objectId);

    /// <summary>Plays one clip to its end and then loops another, unless somebody plays something else meanwhile.</summary>
    public static void SkeletonAnimationCut(SkeletonGraphic? skeleton, string lastAnimation, string nextAnimation)
    {
        if (skeleton?.Player is not { } player || player.SetAnimation(0, lastAnimation, loop: false) is not { } first)
            return;
        player.Completed += Next;

        void Next(SkeletonTrack track)
        {
            player.Completed -= Next;
            if (track == first)
                player.SetAnimation(0, nextAnimation, loop: true);
        }
    }

    private static async Task ShowTexture(Image? image, string bundle, string name, bool native)
    {
        if (!image.Exists())
            return;
        object request = Pictures.Begin(image);
        // What is in memory already is shown at once, so that the icons of a scrolled list don't blink.
        var texture = HotFixMode.Resource.LoadAssetSync<Texture>(bundle, name);
        if (texture is null)
        {
            image.Enabled = false;
            texture = await HotFixMode.Resource.LoadAsset<Texture>(bundle, name);
        }
        if (!Pictures.IsLatest(image, request))
            return;
        image.Enabled = texture is not null;
        if (texture is null)
            return;
        image.Texture = texture;
        if (native)
            image.SetNativeSize();
    }

    private static async Task ShowFigure(SkeletonGraphic? figure, string path, string clipName, bool isLoop)
    {
        if (!figure.Exists())
            return;
        object request = Pictures.Begin(figure);
        if (figure.Data?.Name == path)
        {
            figure.Enabled = true;
            return;
        }
        figure.Enabled = false;
        var data = await HotFixMode.Resource.LoadAsset<SkeletonData>(FigurePath + path, path + ".asset");
        if (data is null || !Pictures.IsLatest(figure, request))
            return;
        figure.Data = data;
        figure.FitToBounds();
        figure.Enabled = true;
        if (clipName.Length > 0)
            figure.Player?.SetAnimation(0, clipName, isLoop);
    }

    private static TypeObjectConfig? GetObjectConfig(int id) => HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(id);

    private static string FileName(long id) => FormattableString.Invariant($"{id}.png");

    private static string WithEnding(string path) => path.EndsWith(".png", StringComparison.Ordinal) ? path : path + ".png";
}
