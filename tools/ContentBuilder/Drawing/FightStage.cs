using System.Globalization;
using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Tables;
using Engine;
using GameFramework.Kestrav;
using HotFix.Kestrav;

namespace ContentBuilder.Drawing;

/// <summary>The game's own battle scene with fighters who don't fight: to look at maps, effects and bars, and to measure them.</summary>
internal sealed class FightStage : IDisposable
{
    private const float FirstCameraX = -3.5f;

    /// <summary>How far the camera goes in a stage.</summary>
    public const float Way = 14.5f;

    /// <summary>How much slower the far layer passes.</summary>
    private const float FarShare = 0.85f;

    private readonly ContentBuild build;
    private readonly DrawingBundles loader;
    private readonly ReferenceCollector keys;
    private readonly Dictionary<int, float> sizes;

    public FightStage(CommandLine options)
    {
        build = new ContentBuild(ContentSteps.Plan(options.ContentFolder), new ContentCache(options.CacheFolder));
        Engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        loader = new DrawingBundles(build, Engine);
        SampleTexts.Load(build.Plan, options.Text("lang") ?? "en");
        var scene = Load("Template/Scene/First" + TemplateFormat.Extension).Clone(null);
        foreach (var child in scene.Children.ToArray())
            child.SetParent(null);
        scene.DestroyNow();
        keys = Engine.Scene.Find("Battle")!.GetComponent<ReferenceCollector>()!;
        this["Launcher"].Parent!.SetActive(false);
        this["map"].SetActive(true);
        string heroes = TableSource.ReadAll(Path.Combine(options.ContentFolder, "Tables")).First(static table => table.Name == "a_type_hero.txt").Text;
        sizes = HotFix.Kestrav.DataTable<CharacterConfig>.Parse(heroes).GetAllDataRows().ToDictionary(static hero => hero.ID, static hero => hero.scale);
    }

    public GameEngine Engine { get; }

    public SceneObject this[string key] => keys.Get<SceneObject>(key)!;

    public void ShowMap(int map)
    {
        var sprites = Load("Texture/Scene/MapLoader" + TemplateFormat.Extension).GetComponent<SpriteLoader>()!;
        for (int i = 1; i <= 2; i++)
        {
            this["midShot" + i].GetComponent<SpriteRenderer>()!.Sprite = sprites.GetSprite($"map{map}_near_{i}");
            this["fullShot" + i].GetComponent<SpriteRenderer>()!.Sprite = sprites.GetSprite($"map{map}_far_{i}");
        }
    }

    /// <param name="way">How much of its way the camera has gone, from 0 to 1.</param>
    public void MoveCamera(float way)
    {
        float gone = way * Way;
        this["CameraRoot"].Transform.LocalPosition = new Vector3(FirstCameraX + gone, -3.6f, 0);
        this["fullroot"].Transform.LocalPosition = new Vector3(gone * FarShare, 0, 0);
    }

    /// <summary>Puts somebody into the battle as the game does: a root that may be turned round, in it the figure and its shadow.</summary>
    public SceneObject AddFighter(int id, float x, float y, bool isEnemy)
    {
        var root = new SceneObject(id.ToString(CultureInfo.InvariantCulture), this["CharactersRoot"]);
        root.Transform.LocalPosition = new Vector3(x, y, 0);
        if (isEnemy)
            root.Transform.LocalEulerAngles = new Vector3(0, -180, 0);
        var body = Load($"Template/Role/{id}/{id}{TemplateFormat.Extension}").Clone(root);
        body.Transform.LocalScale = new Vector3(sizes[id], sizes[id], 0);
        // Who stands lower is nearer.
        body.GetComponent<SkeletonAnimation>()!.SortingOrder = -10 - (int)(y * 100);
        var shadow = Load("Template/Effect/Shadow/Shadow" + TemplateFormat.Extension).Clone(root);
        shadow.Transform.ResetLocal();
        shadow.Transform.LocalScale = new Vector3(0.7f);
        shadow.GetComponent<Renderer>()!.SortingOrder = -95;
        return root;
    }

    /// <summary>Gives a fighter the bar that floats above his head.</summary>
    public void AddBar(SceneObject fighter, string kind)
    {
        var figure = fighter.GetComponentInChildren<SkeletonAnimation>()!;
        var head = fighter.Transform.Position + new Vector3(0, (figure.FigureBounds.Height * figure.Transform.LocalScale.Y) - 0.2f, 0);
        var bar = Load($"Template/UI/BattlePlugin/{kind}{TemplateFormat.Extension}").Clone(this["Canvas"]);
        bar.SetAsFirstSibling();
        bar.Transform.LocalPosition = new Vector3(Project(head) - Screen.Center, 0);
    }

    /// <summary>Lets a number pulse and rise from a fighter, of the kind that the key names.</summary>
    public void AddNumber(SceneObject fighter, string key, string text, Vector2 offset)
    {
        var number = this[key].Clone();
        number.SetActive(true);
        number.GetComponent<Text>()!.Value = text;
        number.Transform.LocalPosition = new Vector3(Project(fighter.Transform.Position) + offset, 0);
        number.Transform.LocalScale = Vector3.Zero;
        var place = number.Transform;
        number.Sequence().Append(place.ScaleTo(1, 0.12f)).Append(place.ScaleTo(1.3f, 0.12f)).Append(place.ScaleTo(1, 0.12f))
            .Append(place.MoveLocalY(place.LocalPosition.Y, 0.3f)).Append(place.MoveLocalY(place.LocalPosition.Y + 120, 1.5f));
        number.AddComponent<AutoDestroy>().delayTime = 1.65f;
    }

    /// <summary>Shows a copy of an effect's template at a fighter's feet, or at half his height.</summary>
    public SceneObject AddEffect(string path, SceneObject at, bool raised = false)
    {
        var effect = Load(path + TemplateFormat.Extension).Clone(this["SkillEffect"]);
        float height = raised ? at.GetComponentInChildren<SkeletonAnimation>()!.FigureBounds.Height * at.GetChild(0).Transform.LocalScale.Y / 2 : 0;
        effect.Transform.Position = at.Transform.Position + new Vector3(0, height, 0);
        effect.Transform.LocalEulerAngles = at.Transform.LocalEulerAngles;
        return effect;
    }

    private Vector2 Project(Vector3 place) => this["Camera"].GetComponent<Camera>()!.WorldToScreen(place);

    public void Run(float seconds)
    {
        for (float left = seconds; left > 0.0001f; left -= 1 / 60f)
        {
            Engine.RunFrame(Math.Min(left, 1 / 60f));
            Engine.EndFrame();
        }
    }

    public SceneObject Load(string path)
    {
        var item = build.Plan.Items.FirstOrDefault(item => item.Path == path) ?? throw new ArgumentException($"There is no \"{path}\"");
        return loader.Load<SceneObject>(item) ?? throw new ContentProblemsException([.. build.Problems]);
    }

    public void Dispose() => Engine.Dispose();
}
