using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>How a step looks: who speaks, what is said, and what the screen leaves light.</summary>
public sealed partial class GuideView
{
    private const string Idle = "idle";
    private const float ShadeTime = 0.2f;

    /// <summary>From the dialog to the finger of a step that points at nothing.</summary>
    private static readonly Vector2 FromDialog = new(195.3f, -62);

    private static readonly Vector2 UsualBubble = new(720, 250);

    /// <summary>
    /// Where the bubble stands, and how large it is. The fifth leaves the merge board and the battle places above it free; the last four
    /// belong to the talks about the whistle, the first arrival, the first fight and the first devil.
    /// </summary>
    private static readonly (Vector2 Place, Vector2 Size)[] DialogPlaces =
    [
        (new(-48.3f, 100), UsualBubble), (new(-48.3f, -123.6f), UsualBubble), (new(-100, -354), UsualBubble), (new(-100, -550), UsualBubble),
        (new(-48.3f, 372), UsualBubble),
        (new(-135, -230), new(630, 200)), (new(-165, 149), new(630, 210)), (new(-100, -45), new(760, 250)), (new(0, 826), new(780, 196)),
    ];

    /// <summary>Where the speaker's feet are. At the fourth she stands below the first row of a list in the panels; the others belong to the same talks.</summary>
    private static readonly Vector2[] SpeakerPlaces =
        [new(365, -590), new(365, -750), new(365, -300), new(365, -850), new(310, -600), new(340, -196), new(340, -680)];

    private readonly GuideMask guideMaskComponent;
    private readonly float shade;
    private readonly SceneObject targetArea;
    private readonly SceneObject targetClickArea;
    private readonly SceneObject dialog;
    private readonly SceneObject npc;
    private readonly SceneObject thumb;
    private readonly SceneObject thumbEffect;
    private readonly GuideFinger finger;

    /// <summary>Tells that a tap goes on.</summary>
    private readonly SceneObject more;

    private readonly SceneObject skip;

    /// <summary>The widget that is lit; null while there is none.</summary>
    private SceneObject? target;

    private void ShowSpeaker(GuideStepConfig step)
    {
        bool isUsual = !GuideTarget.IsSet(step.npc);
        var other = Find("OtherSkeleton");
        EXTool.TrySetActive(Find("DefaultSkeleton"), isUsual);
        EXTool.TrySetActive(other, !isUsual);
        if (isUsual)
            Name("Common_6", 482);
        else
            EXTool.LoadSkeletonIcon(other, step.npc, Idle);
        if (int.TryParse(step.npc, NumberStyles.None, CultureInfo.InvariantCulture, out int id) && id != 0
            && playerModel.GetTypeObjectConfigByID(id) is { } row)
            Name(row.name, 240);
        npc.SetActive(step.npcPosition != 0);
        // 0 leaves her where she is.
        if (SpeakerPlaces.ElementAtOrDefault(step.npcPosition - 1) is var place && place != default)
            npc.Transform.LocalPosition = new Vector3(place, 0);

        void Name(string key, float height)
        {
            EXTool.SetText(sceneObject, "NpcName", HotFixMode.Localization.Get(key));
            Find("NpcName")!.Transform.LocalPosition = new Vector3(0, height, 0);
        }
    }

    private void ShowTalk(GuideStepConfig step)
    {
        // Hidden first, so that it springs up anew.
        dialog.SetActive(false);
        if (DialogPlaces.ElementAtOrDefault(step.talkPosition - 1) is var (place, size) && size != default)
        {
            dialog.Transform.LocalPosition = new Vector3(place, 0);
            dialog.Transform.SizeDelta = size;
        }
        if (step.talk.Length == 0)
            return;
        EXTool.SetText(sceneObject, "TalkText", HotFixMode.Localization.Get(step.talk));
        // A tail that points at nobody would look as if somebody was missing.
        if (EXTool.GetReferceKey<Image>(sceneObject, "Bubble") is { } bubble)
            bubble.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, step.npcPosition == 0 ? "bubble_calm" : "bubble") ?? bubble.Sprite;
        dialog.SetActive(true);
    }

    /// <summary>Lets the player see in full light what the step has brought about.</summary>
    private void StepAside()
    {
        target = null;
        finger.Rest();
        foreach (var widget in (SceneObject[])[dialog, thumb, targetClickArea])
            widget.SetActive(false);
        guideMaskComponent.HideTargetArea();
        guideMaskComponent.FadeTo(0, ShadeTime).InRealTime();
    }

    /// <summary>Answers a touch beside the widget that counts.</summary>
    private void Beckon()
    {
        GameEngine.Current.Tweens.Stop(targetArea);
        targetArea.Transform.LocalScale = Vector3.One;
        targetArea.Sequence().Append(targetArea.Transform.ScaleTo(1.15f, 0.1f)).Append(targetArea.Transform.ScaleTo(1, 0.15f));
    }

    private void PointAt(GuideStepConfig step)
    {
        guideMaskComponent.FadeTo(shade, ShadeTime).InRealTime();
        finger.Rest();
        var spot = dialog.Transform.LocalPosition;
        thumb.Transform.LocalPosition = new Vector3(spot.X + FromDialog.X, spot.Y + FromDialog.Y, 0);
        thumb.SetActive(step.Thumb_show == 1);
        LookForTarget(step);
        FollowTarget();
    }

    private void LookForTarget(GuideStepConfig step)
    {
        target = GuideTarget.Has(step) ? GuideTarget.Find(step) : null;
        thumbEffect.SetActive(target is not null);
        if (target is null)
            guideMaskComponent.HideTargetArea();
        // What is only to be seen must not be pressed.
        targetClickArea.SetActive(target is not null && step.stepFinishedEvent is GuideStepConst.CLICK_GUIDE_LIGHT or GuideStepConst.CLICK_GUIDE);
        finger.Show(step.stepFinishedEvent);
    }

    private void FollowTarget()
    {
        if (!target.Exists() || currentGuideStep is not { } step)
            return;
        guideMaskComponent.Play(target.Transform);
        var hole = targetArea.Transform;
        var area = targetClickArea.Transform;
        area.Pivot = hole.Pivot;
        area.SetSize(hole.Width, hole.Height);
        area.Position = hole.Position;
        var point = GuideTarget.IsSet(step.Thumb_id) ? EXTool.GetReferceKey(target, step.Thumb_id) : null;
        if (point is not null)
            thumb.Transform.Position = point.Transform.Position;
        else
            thumb.Transform.LocalPosition = hole.LocalPosition + new Vector3(hole.Rect.Right - 50, hole.Rect.Center.Y, 0);
    }
}
