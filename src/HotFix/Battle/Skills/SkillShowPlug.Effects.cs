/*
 * Turns a skill's config into what is seen and heard of it: a release effect, a hit effect, two
 * sounds, a camera clip and effects that fly. LoadEffects fills two templates, and ShowAt puts
 * copies of them at characters. Release calls ShowRelease after the wind-up, Hit calls
 * ShowHitEffect, and OnUpdate calls UpdateFlyers. While a template is null, its show method
 * returns at once and the hits go on without it. Flyers also steer the course, since one that
 * arrives calls FlyerBeHit.
 */
using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>What is seen and heard of a skill.</summary>
public sealed partial class SkillShowPlug
{
    private const string specialEffectPath = "Assets/Game/Bundle/Template/Role/";
    private const string effectPath = "Assets/Game/Bundle/Template/Effect/Skill";
    private const int FromSkeleton = 0;
    private const int Raised = 1;

    /// <summary>How far before the owner an effect without targets appears.</summary>
    private static readonly Vector3 Ahead = new(3, 0, 0);

    /// <summary>
    /// WaitForFirstHit reads this too: a flying skill's hit waits as long as a flyer is in here,
    /// and falls by time once the list is empty.
    /// </summary>
    private readonly List<FlyerShowPlug> flyerPlugList = [];
    private readonly SceneObject? skillEffectRoot = EXTool.GetBattleCollectorObj("SkillEffect");
    private SceneObject? effectObj;
    private SceneObject? hitEffectObj;

    /// <summary>Whom a hit effect belongs to.</summary>
    private enum HitPlace
    {
        /// <summary>
        /// These numbers are compared with config.beHietType; a number outside them shows no hit
        /// effect but still plays the sound.
        /// </summary>
        Owner = 0,
        EveryTarget = 1,
        ClosestTarget = 2,
    }

    private async Task LoadEffects()
    {
        // One after the other, so the release effect can already be shown while the hit effect
        // loads.
        effectObj = await LoadEffect(config.effectPath, config.effectAtlas);
        hitEffectObj = await LoadEffect(config.beHitEffectPath, config.behitEffectAtlas);
    }

    private async Task<SceneObject?> LoadEffect(string name, int atlas)
    {
        if (IsNone(name))
            return null;
        string folder = atlas == 0 ? FormattableString.Invariant($"{specialEffectPath}{owner.m_id}") : effectPath;
        var effect = await HotFixMode.Resource.LoadAsset<SceneObject>(folder, name + TemplateFormat.Extension);
        effect?.SetLayerRecursively(RenderLayers.Battle);
        if (effect?.GetComponent<SequenceImage>() is { } sequence)
            sequence.autoDestroy = true;
        return effect;
    }

    /// <summary>Puts the release effect where the skill wants it.</summary>
    private void ShowRelease()
    {
        if (effectObj is null)
            return;
        SceneObject? last = null;
        switch ((ShowEffectType)config.effectType)
        {
            case ShowEffectType.Owner:
                last = Release(owner);
                break;
            case ShowEffectType.Target:
                foreach (var target in targets)
                    last = Release(target) ?? last;
                break;
            case ShowEffectType.ClosestTarget:
                if (FindClosest() is not { } closest || !closest.body.Exists())
                    return;
                last = Release(closest);
                break;
            // The copy is made inside the guard: if the owner is gone, no flyer is added, and with
            // an empty list the blow falls by time.
            case ShowEffectType.FlyToTarget when ShowAt(effectObj, owner, null, config.effectLocaltion, config.effectAtlasType, config.release_loop) is { } flying:
                flyerPlugList.Add(new FlyerShowPlug(targets, flying, FlyerBeHit, config.release_speed, EXTool.ToVector(config.release_location_fix), owner.Aside.X));
                last = flying;
                break;
            case ShowEffectType.TargetStandPoint when targets.Count > 0:
                // The middle one in list order: of five targets index 2, of four also index 2, of
                // one index 0. The guard keeps an empty list from being indexed.
                last = Release(targets[targets.Count / 2]);
                break;
        }
        // With an empty list, Target and TargetStandPoint have shown nothing, so one copy appears
        // 3 units from the owner along the root's x axis; ClosestTarget has returned before this.
        if (last is null && targets.Count == 0 && ShowAt(effectObj, owner, null, 0, config.effectAtlasType, 0) is { } ahead)
        {
            ahead.Transform.LocalPosition += Ahead;
            last = ahead;
        }
        SetEffectLayer(last);

        SceneObject? Release(Character at) => ShowAt(effectObj, at, config.release_follow != 0 ? at.gameObject : null, config.effectLocaltion, config.effectAtlasType, config.release_loop);
    }

    private void ShowHitEffect()
    {
        if (hitEffectObj is null)
            return;
        SceneObject? last = null;
        switch ((HitPlace)config.beHietType)
        {
            case HitPlace.Owner:
                last = Hit(owner);
                break;
            case HitPlace.EveryTarget:
                foreach (var target in targets)
                    last = Hit(target) ?? last;
                break;
            case HitPlace.ClosestTarget:
                last = FindClosest() is { } closest ? Hit(closest) : null;
                break;
        }
        SetEffectLayer(last);
        PlayBeHitSound().Forget();

        SceneObject? Hit(Character at) => ShowAt(hitEffectObj, at, null, config.beHitLocaltion, config.beHitAtlasType, config.hit_loop);
    }

    /// <summary>Shows a copy of an effect at a character, turned as he is; null when he is gone.</summary>
    /// <param name="follow">What the effect goes along with; nothing lets it stay where it appears.</param>
    private SceneObject? ShowAt(SceneObject effect, Character at, SceneObject? follow, int location, int atlasType, int loop)
    {
        // A copy needs a parent: the one it follows, else the shared root. Without either, nothing
        // is shown.
        if (!at.gameObject.Exists() || (follow ?? skillEffectRoot) is not { } parent)
            return null;
        var shown = effect.Clone(parent);
        // A location of 1 lifts the copy by half the character's height, so a bound.Y of 1.8 gives
        // 0.9; other values leave it at worldPos.
        shown.Transform.Position = at.worldPos + new Vector3(0, location == Raised ? at.bound.Y / 2 : 0, 0);
        // A copy that follows is a child of the character and turns with him, so it needs no
        // angles of its own; a free one takes his once.
        shown.Transform.LocalEulerAngles = follow is null ? at.rot : Vector3.Zero;
        if (atlasType == FromSkeleton)
            _ = new EffectSkeletonAni(shown, loop == 1);
        return shown;
    }

    private static void SetEffectLayer(SceneObject? effect)
    {
        if (effect?.GetComponent<SpriteRenderer>() is { } look)
            look.SortingLayer = SortingLayers.Effect;
    }

    /// <summary>The target nearest to the owner; the first of equally near ones.</summary>
    private Character? FindClosest() => targets.MinBy(target => MathF.Abs(target.pos.X - owner.pos.X));

    private void PlayReleaseSound()
    {
        if (!IsNone(config.release_sound))
            HotFixMode.Audio.PlaySoundEffect(config.release_sound);
    }

    private async Task PlayBeHitSound()
    {
        if (IsNone(config.hit_sound))
            return;
        if (config.hit_sound_time > 0)
            await HotFixMode.Character.Wait((int)(config.hit_sound_time * 10));
        HotFixMode.Audio.PlaySoundEffect(config.hit_sound);
    }

    private void PlayShake() => EXTool.GetBattleCollectorObj("Camera")?.GetComponent<ClipAnimation>()?.Play(config.shake);

    private void UpdateFlyers()
    {
        // One that arrives leaves the list by itself, and an answer to its blow can end the owner with all the others.
        for (int i = flyerPlugList.Count - 1; i >= 0; i--)
        {
            // If a blow at index 2 empties the list, indexes 1 and 0 are skipped here instead of
            // being read out of range.
            if (i >= flyerPlugList.Count)
                continue;
            if (flyerPlugList[i].IsGone)
                flyerPlugList.RemoveAt(i);
            else
                flyerPlugList[i].OnUpdate();
        }
    }

    private void DestroyFlyers()
    {
        // No flyer may call FlyerBeHit from its OnDestroy, because removing itself would change
        // the list during this loop.
        foreach (var flyer in flyerPlugList)
            flyer.OnDestroy();
        flyerPlugList.Clear();
    }

    private static bool IsNone(string name) => name is "" or "0";
}
