/*
 * Lets the player choose devils to use up and shows what the awakening would cost and bring.
 * InitData draws the devil as he is, keeps his numbers and sets up the choice; ShowPreview works
 * out the target level from the full steps chosen. Send passes the chosen guids to DevilModel, and
 * the answer arrives in HandleEventNotify, which replaces this view with DevilAwakeSuccessView.
 */
namespace HotFix.Kestrav;

/// <summary>Wakes a devil up, by one level for each full tub.</summary>
[UIView("Devil")]
public sealed class DevilAwakeView : MaterialView
{
    private long[] devilLeftArrtValue = [];

    public DevilAwakeView(SceneObject sceneObject) : base(sceneObject, "awake", "Devil_Awake_Title5") =>
        OnClick("inheritbtn", () => HotFixMode.UI.Open<DevilInheritView>(devilData));

    protected override bool IsOver => base.IsOver || devilData.awakeLv == HeroAwakeConfig.LastAwakening;

    protected override string Question => devilCardCostData.existHetied ? "Devil_Awake_Title15" : "Devil_Awake_Title3";

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        // Only an answer about this very devil closes the view; news of another one leaves it
        // open.
        if (!ViewNews.DevilAwake.TryRead(arg, out var answer) || answer.guid != devilData.guid)
            return;
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        HotFixMode.UI.Open<DevilAwakeSuccessView>(devilData, devilLeftArrtValue);
    }

    protected override void InitData()
    {
        bool isFinal = devilData.item.evolv is 1 or 3;
        SetText("titletxt", HotFixMode.Localization.Get(isFinal ? "Devil_Awake_Title2" : "Devil_Awake_Title1"));
        SetText("btntxt", HotFixMode.Localization.Get(isFinal ? "Devil_Awake_Title6" : "Devil_Detail_awake"));
        Show("inheritbtn", devilData.awakeLv != 0);

        long[] numbers = DevilNumbers.Read(devilData);
        // The awakening must stay last, since DevilAwakeSuccessView takes it from the end of the
        // array to work out the gain.
        devilLeftArrtValue = [.. numbers, devilData.awakeLv];
        ShowSide(left, devilData, devilData.awakeLv == 0 ? "" : FormattableString.Invariant($"+{devilData.awakeLv}"));
        DevilNumbers.Show(left, numbers, isGain: false);

        // One exchange cannot cross level 10: from 7 at most 3 steps are offered, from 10 on the
        // goal is 20, so 10 steps.
        int last = devilData.awakeLv < 10 ? 10 : 20;
        ShowMaterials(characterModel.GetAwakeConfig(devilData.item.evolv, devilData.awakeLv)?.card_cost ?? 0, last - devilData.awakeLv,
            devilData.item.evolv > 1 ? "Devil_Awake_tips2" : "Devil_Awake_tips1");
        ShowPreview();
    }

    protected override void ShowPreview()
    {
        // Only full steps count. With 2 devils a step, 5 chosen ones make 2 steps, and a devil at
        // level 7 is previewed at 9.
        int steps = devilCardCostData.Steps;
        int evolution = devilData.item.evolv;
        int target = devilData.awakeLv + steps;
        SetCurrency(0, (int)CoinEnum.Magina, characterModel.GetHeroAwakeCost(evolution, devilData.awakeLv, target, 0));
        SetCurrency(1, characterModel.GetAwakeConfig(evolution, devilData.awakeLv)?.object_id ?? 0,
            characterModel.GetHeroAwakeCost(evolution, devilData.awakeLv, target, 1));
        ShowOutcome(steps > 0);
        if (steps == 0)
            return;
        var next = Preview(devilData, devilData.id, evolution, target);
        ShowSide(right, next, FormattableString.Invariant($"{DevilNumbers.Green}+{target}</color>"));
        DevilNumbers.Show(right, DevilNumbers.Read(next), isGain: true);
    }

    protected override void Send(ulong[] guids) => devilModel.SendDevilAwake(new Msg_HeroAwakeReq { guid = devilData.guid, costguids = guids });
}
