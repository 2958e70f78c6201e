/*
 * Builds a character in steps that wait for loading, and puts it on its side only when all is
 * ready. AddCharacter makes the object, hangs a hidden figure under a new root, loads shadow,
 * flourish and behaviour, then lets Enter run OnInit and list it. Since the field may be cleared
 * during any load, the wish for the character is checked again after loading. Bring wraps this for
 * callers who add several in a row, logging faults and pausing in between.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;

namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>Puts characters together of their row, their figure and the text that says how they behave.</summary>
public sealed partial class CharacterManager
{
    private const string RoleFolder = "Assets/Game/Bundle/Template/Role/";
    private const string ShadowFolder = "Assets/Game/Bundle/Template/Effect/Shadow";
    private const string BehaviorFolder = "Assets/Game/Bundle/DataTable/Character/BattleJson";
    private const float ShadowScale = 0.7f;
    /// <summary>
    /// Figures are drawn from layer -10 downwards, one layer each, so the 85th gets -94 and shadows
    /// stay behind up to that many.
    /// </summary>
    private const int ShadowLayer = -95;
    private const int ArrivalMilliseconds = 10;

    /// <summary>
    /// The behaviour classes hold public fields, which the serializer skips unless IncludeFields is
    /// set; their lists would then stay empty.
    /// </summary>
    private static readonly JsonSerializerOptions BehaviorFormat = new() { IncludeFields = true, AllowTrailingCommas = true, ReadCommentHandling = JsonCommentHandling.Skip };

    private readonly Dictionary<string, CharacterBattleConfig> behaviors = [];

    /// <summary>Brings somebody into the battle; null when something is missing, or when the field was cleared or the devil taken off meanwhile.</summary>
    public async Task<Character?> AddCharacter(Arrival arrival)
    {
        // Taken before the first wait: ClearCharacters replaces the token source, so a token read
        // later would belong to the new field and not show the clearing.
        var cleared = Cleared;
        if (Create(arrival) is not { } character)
            return null;
        character.type = arrival.Type;
        character.standPoint = arrival.Side;
        character.m_id = arrival.Who;
        // Raised before the row is looked up or anything is loaded, so a listener can't count on
        // AddCharacter following.
        Raise(this, BattleNotifyEvent.StartAddCharacter, character);
        if (HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig(arrival.Who) is not { } row)
            return null;

        var figure = await Load(RoleFolder + row.path, row.path);
        if (figure is null || IsUnwanted() || m_CharacterBattleRoot is not { } ground)
            return null;
        var root = character.gameObject = new SceneObject(row.ID.ToString(CultureInfo.InvariantCulture), ground) { Layer = RenderLayers.Battle };
        // Must follow the making of the root, because the setter moves the root only if it exists.
        character.pos = arrival.Place;
        character.rot = arrival.Side == 1 ? new Vector3(0, -180, 0) : Vector3.Zero;
        character.body = PutUnder(figure, root, new Vector3(row.scale, row.scale, 0));
        character.body.SetLayerRecursively(RenderLayers.Battle);
        // Nobody is seen before they can move.
        character.body.SetActive(false);

        var shadow = await Load(ShadowFolder, "Shadow");
        string? effect = arrival.Effect switch
        {
            CharacterEnterEffectType.MyHero => "UI_fightchuzhan",
            CharacterEnterEffectType.Support => "UI_fightchuzhan2",
            _ => null,
        };
        var flourish = effect is null ? null : await Load(CommonEffect.Folder, effect);
        var behavior = await LoadBehavior(row.battleJson);
        // A missing flourish is tolerated, a missing shadow or behaviour is not. The root is asked
        // for again inside, as IsUnwanted may itself have destroyed it.
        if (shadow is null || behavior is null || !root.Exists() || IsUnwanted())
        {
            if (root.Exists())
                root.DestroyNow();
            return null;
        }
        if (PutUnder(shadow, root, new Vector3(ShadowScale)).GetComponent<Renderer>() is { } shade)
            shade.SortingOrder = ShadowLayer;
        if (flourish is not null)
            flourish.Clone(root).Transform.LocalPosition = Vector3.Zero;
        character.body.SetActive(true);
        // Nothing is awaited between the last check and this call, so the character enters the
        // same field that was checked.
        Enter(character, behavior, row, arrival);
        return character;

        // The last test is more than a question: on a match it resets the awaited guid, destroys
        // the root and raises DestroyCharacter. It therefore stands last and runs only when the
        // others are false.
        bool IsUnwanted() => isClose || cleared.IsCancellationRequested || CheckCHIsDestroyComplete(character);
    }

    /// <summary>
    /// The same, and a breath until the next, so that no frame has to make two figures. A fault in somebody's data costs the battle only
    /// this one: it is logged, and the answer is null.
    /// </summary>
    /// <param name="until">Ends the wait, and with it whoever brings the others.</param>
    public async Task<Character?> Bring(Arrival arrival, CancellationToken until)
    {
        Character? character = null;
        try
        {
            character = await AddCharacter(arrival);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Exception(error);
        }
        // Also waited after a failure, so a run of faulty arrivals is spaced like any other.
        await GameEngine.Current.Scheduler.Delay(ArrivalMilliseconds, until);
        return character;
    }

    private static Character? Create(Arrival arrival) => arrival.Type switch
    {
        CharacterType.LocalHero => new LocalHero(arrival.Hero),
        CharacterType.Monster => new Monster(),
        CharacterType.Boss => new Boss(),
        CharacterType.Enemy => new Enemy(arrival.Devil),
        _ => null,
    };

    private static SceneObject PutUnder(SceneObject template, SceneObject root, Vector3 scale)
    {
        var copy = template.Clone(root);
        copy.Transform.ResetLocal();
        copy.Transform.LocalScale = scale;
        return copy;
    }

    /// <summary>A template; at once when it has been loaded before.</summary>
    private static async Task<SceneObject?> Load(string folder, string name) =>
        HotFixMode.Resource.LoadAssetSync<SceneObject>(folder, name + TemplateFormat.Extension)
        ?? await HotFixMode.Resource.LoadAsset<SceneObject>(folder, name + TemplateFormat.Extension);

    private async Task<CharacterBattleConfig?> LoadBehavior(string name)
    {
        if (behaviors.TryGetValue(name, out var known))
            return known;
        if (await HotFixMode.Resource.LoadAsset<TextAsset>(BehaviorFolder, name + ".txt") is not { } text)
            return null;
        // Everybody who names the same text gets this one object, so a change to it reaches them
        // all. A text that wasn't found isn't remembered and is looked for again next time.
        return behaviors[name] = JsonSerializer.Deserialize<CharacterBattleConfig>(text.Text, BehaviorFormat)!;
    }

    private void Enter(Character character, CharacterBattleConfig behavior, CharacterConfig row, Arrival arrival)
    {
        try
        {
            character.OnInit(behavior, row, arrival);
        }
        catch
        {
            // OnInit may already have registered the state machines, which OnDestroy takes out
            // again along with the root.
            character.OnDestroy();
            throw;
        }
        // Listed only after OnInit has succeeded, so the manager doesn't tick a half-built
        // character, and listeners to AddCharacter find it on its side.
        sides[character.standPoint].Add(character);
        Raise(this, BattleNotifyEvent.AddCharacter, character);
    }
}
