using System.Numerics;
using ContentBuilder;
using ContentBuilder.Building;
using ContentBuilder.Drawing;
using Engine;

namespace Bench;

/// <summary>
/// What the game shows most of the time, made of its real pictures: a fight above with figures, effects and flying numbers, the
/// full merge board below, and the pieces of the screen around them.
/// </summary>
internal sealed class BattleScene : IDisposable
{
    private const int Fighters = 12;
    private const int Numbers = 20;
    private const int Board = 40;
    private const int KindsOnBoard = 8;
    private const float NumberSeconds = 0.9f;

    private static readonly string[] Effects =
        ["fire", "buff_burn", "buff_halo", "buff_heal", "buff_shell", "merge_ready", "gold_burst", "merge_burst", "stars", "power_up"];

    private readonly ContentBuild build;
    private readonly DrawingBundles bundles;
    private readonly SceneObject view;
    private readonly List<ParticleEffect> effects = [];
    private readonly List<Text> numbers = [];
    private readonly List<SkeletonAnimation> fighters = [];

    public BattleScene()
    {
        Engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        var options = new CommandLine([]);
        build = new ContentBuild(ContentSteps.Plan("content"), new ContentCache(options.CacheFolder));
        bundles = new DrawingBundles(build, Engine);
        var root = new SceneObject("UICamera");
        root.Transform.SizeDelta = Screen.Size;
        root.AddComponent<Camera>();
        view = new SceneObject("view", root);
        view.AddComponent<Canvas>();

        Add<Image>(1080, 1920, 0, 0).Texture = Load<Texture>("Texture/Main/camp.png");
        string[] devils = [.. build.Plan.Items.Where(static item => item.Kind == AssetReader.Skeleton && item.Path.StartsWith("Template/Role/10", StringComparison.Ordinal)).Select(static item => item.Path)];
        for (int i = 0; i < Fighters; i++)
            AddFighter(Load<SkeletonData>(devils[i * 3 % devils.Length]), i);
        for (int i = 0; i < Effects.Length; i++)
            AddEffect(Load<ParticleEffectData>($"Effects/{Effects[i]}.xml"), i);
        AddBoard([.. devils.Take(KindsOnBoard).Select(Load<SkeletonData>)]);
        for (int i = 0; i < Numbers; i++)
        {
            var number = Add<Text>(300, 70, 0, 0);
            number.FontSize = 52;
            number.Value = $"-{i * 37 + 112}";
            numbers.Add(number);
        }
    }

    public GameEngine Engine { get; }

    /// <summary>What moves without the engine: numbers rise and fade, effects begin anew, fighters strike.</summary>
    public void Move(double time)
    {
        for (int i = 0; i < numbers.Count; i++)
        {
            float share = (float)(time / NumberSeconds + i / (double)Numbers) % 1;
            numbers[i].Transform.AnchoredPosition = new Vector2(GetFighterPlace(i % Fighters).X, GetFighterPlace(i % Fighters).Y + 180 + share * 120);
            numbers[i].Color = Color.White.WithAlpha(Math.Min(1, 2 - share * 2));
        }
        foreach (var effect in effects)
            if (effect.IsOver)
                effect.Play();
        foreach (var fighter in fighters)
            if (fighter.Player!.Current(0) is null or { IsComplete: true })
                fighter.Player.SetAnimation(0, "attack", loop: false);
    }

    public void Dispose() => Engine.Dispose();

    private static Vector2 GetFighterPlace(int fighter) => new((fighter % 6 * 160 - 460) + fighter / 6 * 60, 330 - fighter / 6 * 170);

    private void AddFighter(SkeletonData figure, int number)
    {
        var place = GetFighterPlace(number);
        var fighter = Add<SkeletonAnimation>(0, 0, place.X, place.Y);
        fighter.UnitSize = 0.8f;
        fighter.Data = figure;
        fighters.Add(fighter);
        // Their bars of life.
        Add<Image>(120, 18, place.X, place.Y + 210).Sprite = Load<Sprite>("Atlas/Common/Common.png", "bar_back");
        Add<Image>(90, 12, place.X - 12, place.Y + 210).Sprite = Load<Sprite>("Atlas/Common/Common.png", "bar_red");
    }

    private void AddEffect(ParticleEffectData data, int number)
    {
        var place = GetFighterPlace(number);
        var effect = Add<ParticleEffect>(0, 0, place.X, place.Y + 80);
        effect.Data = data;
        effects.Add(effect);
    }

    private void AddBoard(SkeletonData[] kinds)
    {
        Add<Image>(1064, 664, 0, -420).Sprite = Load<Sprite>("Atlas/Common/Common.png", "panel");
        for (int i = 0; i < Board; i++)
        {
            float x = i % 8 * 128 - 448, y = -180 - i / 8 * 124;
            Add<Image>(120, 116, x, y).Sprite = Load<Sprite>("Atlas/Common/Common.png", "row");
            var devil = Add<SkeletonGraphic>(110, 110, x, y);
            devil.KeepSize = devil.FromPictures = true;
            devil.Data = kinds[i % kinds.Length];
            var level = Add<Text>(60, 30, x + 30, y - 40);
            level.FontSize = 24;
            level.Value = $"{i % kinds.Length + 1}";
        }
        for (int i = 0; i < 5; i++)
            Add<Image>(190, 130, i * 200 - 400, -860).Sprite = Load<Sprite>("Atlas/Common/Common.png", "btn_yellow");
    }

    private T Add<T>(float width, float height, float x, float y) where T : Renderer, new()
    {
        var added = new SceneObject(typeof(T).Name, view);
        added.Transform.SizeDelta = new Vector2(width, height);
        added.Transform.AnchoredPosition = new Vector2(x, y);
        return added.AddComponent<T>();
    }

    private T Load<T>(string path) where T : EngineObject => Load<T>(path, Path.GetFileName(path));

    private T Load<T>(string path, string name) where T : EngineObject
    {
        var item = build.Plan.Items.First(item => item.Path == path);
        bundles.Load<EngineObject>(item);
        return Engine.Bundles.Find(item.Bundle)?.Load<T>(name) ?? throw new InvalidOperationException($"{path} has no {name}");
    }
}
