/*
 * Shows the result of a valley fight and reports it to the server. OnEnter keeps the damage in the
 * model, pauses the battle, fills in the texts and sends the report at once, while the panel stays
 * hidden for a moment and then counts the damage up. The reward isn't known at that point: it
 * arrives as an event in HandleEventNotify and is written after a further wait.
 */
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>The end of a fight in the valley: what was done, and what it pays. Parameter: the damage, a double.</summary>
[UIView("MagicVally")]
public sealed class MagicVallyVictory : UIView
{
    private const int Magina = 3;
    private const int AppearMilliseconds = 75;
    private const float CountSeconds = 0.6f;

    private readonly MagicVallyModel maigcVallyModel = HotFixMode.GameModel.GetModel<MagicVallyModel>();
    private double finialDamage;

    public MagicVallyVictory(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("HelpBtn", static () => HotFixMode.UI.Open<MagicSoulRewardView>(true));
        OnClick("ConfirmBtn", static () => ToTarget(JumpTarget.MagicVallyView, 0).Forget());
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        sceneObject.SetActive(false);
        // The first parameter must be a boxed double, since unboxing any other number type throws.
        // The help button's MagicSoulRewardView reads lastHarm to mark its lines.
        maigcVallyModel.lastHarm = finialDamage = (double)parameters[0]!;
        HotFixMode.Audio.StopBakgroundMusic();
        var title = Find<Image>("win");
        title.Sprite = LocalizationSprite.LoadSprite("jiesuan");
        title.SetNativeSize();
        (HotFixMode.Battle.GetCurrentBattle() as MagicVallyBattle)?.PauseBattle();
        EXTool.SetObjectIconTexture(Find<Image>("MagicIcon"), Magina);
        SetText("SoulReward", "");
        SetText("lastRecord", EXTool.GetBigLongNumber(maigcVallyModel.magicServerData?.mostdmg ?? 0));
        // The server's total doesn't hold this fight yet, so it is added here: 1200 told and 300
        // done show 1500.
        SetText("dayDamage", EXTool.GetBigLongNumber(finialDamage + (maigcVallyModel.magicServerData?.totaldmg ?? 0)));
        Find<Canvas>("Mask").SortingOrder = depth - 2;
        SendFinishedToServer();
        Appear().Forget();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (ViewNews.MagicBattleFinished.TryRead(arg, out var pay))
            ShowReward(pay.Reward, pay.WithBonus).Forget();
    }

    private async Task Appear()
    {
        if (!await Wait(AppearMilliseconds))
            return;
        sceneObject.SetActive(true);
        HotFixMode.Audio.PlayUISound("win.wav");
        _ = sceneObject.Animate(0, 1, CountSeconds, done => SetText("finialDamage", EXTool.GetBigLongNumber(finialDamage * done)));
    }

    /// <summary>The reward lands when the damage has been counted.</summary>
    private async Task ShowReward(ulong reward, ulong reward2)
    {
        // The wait of 75 + 600 = 675 ms starts when the answer arrives, so even an immediate one
        // leaves time for the count.
        if (!await Wait(AppearMilliseconds + (int)(CountSeconds * 1000)))
            return;
        // The bonus is shown as a difference: 100 and 150 give 100(+50). Both are unsigned, so
        // without the Max a reward2 below reward would wrap round to a huge number; with it the
        // bonus is 0.
        SetText("SoulReward", $"{EXTool.GetBigLongNumber(reward)}(+{EXTool.GetBigLongNumber(Math.Max(reward, reward2) - reward)})");
        Land(Find("MagicIcon")!);
        Land(Find("SoulReward")!);
    }

    private static void Land(SceneObject widget) =>
        widget.Sequence().Append(widget.Transform.ScaleTo(1.3f, 0.1f)).Append(widget.Transform.ScaleTo(1, 0.2f));

    private void SendFinishedToServer()
    {
        var roster = HotFixMode.GameModel.GetModel<DevilModel>();
        // The model's health can be negative after a last hard blow, so it is reported as at least
        // 0. OfType drops keys for which the roster has no devil, and a negative fightServer
        // becomes 0 before the unsigned cast.
        var request = new Msg_MagickaFinishReq
        {
            level = (uint)maigcVallyModel.currentLevel, hp = Math.Max(0, maigcVallyModel.boosLeftHp), damage = finialDamage,
            battletime = (int)(GameEngine.Current.Clock.RealTime - maigcVallyModel.actualBattleTime),
            MyHeros = [.. HotFixMode.GameModel.GetModel<CompoundModel>().battleHero.Keys.Select(roster.GetDevil).OfType<DevilData>().Select(static devil => new BattleHero
            {
                pos = (uint)devil.pos, guid = devil.guid, propertys = devil.GetAllFinialAttributes(isServer: true), fightval = (ulong)Math.Max(0, devil.fightServer),
            })],
        };
        maigcVallyModel.SendMagicVallyFinished(request);
    }
}
