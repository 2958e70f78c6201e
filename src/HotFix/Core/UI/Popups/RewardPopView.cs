using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// What the player has just received. Boxes open first, and what was in them is shown. Parameters: the rewards, a list that is
/// emptied at the end; whether an advertisement paid them; the boxes among them; the box of the exchange that they came out of, if any.
/// </summary>
[UIView("RewardPop")]
public sealed class RewardPopView : UIView
{
    private const string NoEffect = "0";
    private const string ExchangeEffect = "UI_exchange_open";
    private const int ExchangeTime = 1450;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly RewardList rewards;
    private readonly KnownDevils devils;
    private readonly SceneObject? win;
    private readonly SceneObject? EffectsRoot;
    private List<ObjectItem> itemList = [];
    private bool isAds;

    /// <summary>How a box opens: an effect's template, its length in milliseconds, and the icon of a box that has no effect of its own.</summary>
    private sealed record Opening(string Effect, int Time, string Icon = "");

    public RewardPopView(SceneObject sceneObject) : base(sceneObject)
    {
        win = Find("Win");
        EffectsRoot = Find("EffectsRoot");
        rewards = new RewardList(sceneObject) { Decorate = ShowGrade };
        devils = new KnownDevils(Find("known")!);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        itemList = (List<ObjectItem>)parameters[0]!;
        isAds = parameters[1] is true;
        var opening = OpenBoxes((List<ObjectItem>)parameters[2]!) is { } own ? new Opening(own.effects, own.time)
            : parameters.ElementAtOrDefault(3) is ExchangeOfficeConfig box ? new Opening(ExchangeEffect, ExchangeTime, box.icon)
            : null;
        rewards.Clear();
        Reveal(opening, Shown).Forget();
        GuideManager.SendGuideStepEvent(GuideStepConst.OPEN_REWARD_POP_WIN);
        HotFixMode.Audio.PlayUISound(opening is { Effect: ExchangeEffect } ? "box.wav" : "tanchuang.wav");
    }

    public override void OnExit()
    {
        base.OnExit();
        rewards.Clear();
        itemList.Clear();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.SaveAdsRewaed })
            devils.Refresh();
    }

    protected override void OnClickClose(SceneObject go)
    {
        HotFixMode.UI.RemoveUI<RewardPopView>(isDestroy: false);
        RewardShow.TellClosed();
        if (isAds)
            SendViewEvent(UINotifyEventArg.UINotifyEvent.GetAdsRewaed);
    }

    /// <summary>Puts what was in the boxes in their place, and tells which effect opens them.</summary>
    private ObjectEffectsConfig? OpenBoxes(List<ObjectItem> boxes)
    {
        ObjectEffectsConfig? effect = null;
        foreach (var box in boxes)
        {
            // Most are open already, and the news of another one's contents aren't for them.
            if (itemList.Contains(box))
                RewardShow.Unpack(box, itemList);
            itemList.Remove(box);
            if (playerModel.BoxEffects.GetValueOrDefault(box.objectId) is { } own && own.effects != NoEffect)
                effect = own;
        }
        return effect;
    }

    private async Task Reveal(Opening? opening, CancellationToken shown)
    {
        if (opening is not null)
        {
            EXTool.TrySetActive(win, false);
            await PlayEffect(opening, shown);
            if (shown.IsCancellationRequested)
                return;
        }
        EXTool.TrySetActive(EffectsRoot, false);
        EXTool.TrySetActive(win, true);
        openWithAni(OpenAnimationEnum.Scale);
        var others = devils.Show(itemList);
        await rewards.Show(others, devils.Height);
    }

    private async Task PlayEffect(Opening opening, CancellationToken shown)
    {
        EXTool.TrySetActive(EffectsRoot, true);
        var template = await CommonEffect.Load(opening.Effect);
        if (template is null || shown.IsCancellationRequested)
            return;
        var effect = template.Clone(EffectsRoot);
        effect.Transform.LocalScale = Vector3.One;
        effect.Transform.LocalPosition = Vector3.Zero;
        if (opening.Icon.Length > 0)
            EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(effect, "box"), opening.Icon).Forget();
        await GameEngine.Current.Scheduler.Delay(opening.Time);
        if (effect.Exists())
            effect.Destroy();
    }

    private void ShowGrade(SceneObject cell, ObjectItem entry)
    {
        var grade = EXTool.GetReferceKey<Image>(cell, "pp");
        var artifact = artifactModel.artifactDic.GetValueOrDefault(entry.objectId);
        EXTool.TrySetActive(grade?.Owner, artifact is not null);
        if (artifact is not null)
            EXTool.ShowArtifactGrade(grade, artifact);
    }
}
