using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// After a rebirth: the egg pays its souls and bursts, everybody is awake, and the first of them shows how fast it goes on now. It
/// ends by itself, or with a touch as soon as the souls are paid. Parameter: the souls.
/// </summary>
[UIView("Reborn")]
public sealed class RebornShowView(SceneObject sceneObject) : UIView(sceneObject)
{
    private const float PayStart = 0.4f;
    private const float PayTime = 1.1f;
    private const float Burst = 1.7f;
    private const float FirstHop = 2.36f;
    private const float HopInterval = 0.4f;
    private const int Hops = 3;
    private const float Length = 4;

    private readonly StageWay way = new(EXTool.GetReferceKey(sceneObject, "way")!);
    private bool isPaid;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        isPaid = false;
        double souls = parameters is [double paid, ..] ? paid : 0;
        var devils = HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros()
            .OrderBy(static hero => hero.pos).Select(static hero => FormattableString.Invariant($"{hero.heroid}")).ToList();
        if (LocalizationSprite.LoadSprite("chongsheng") is { } title)
            Find<Image>("title").Sprite = title;
        ShowDevils(devils);
        ShowSpeed(devils.FirstOrDefault(FormattableString.Invariant($"{CharacterConfig.AnyRascal}")));
        SetText("souls", "+0");
        sceneObject.Sequence()
            .Insert(PayStart, sceneObject.Animate(0, 1, PayTime, part => SetText("souls", "+" + EXTool.GetBigLongNumber(Math.Floor(souls * part)))))
            .CallAt(Burst, () =>
            {
                isPaid = true;
                HotFixMode.Audio.PlayUISound("success.wav");
            })
            .CallAt(Length, () => OnClickClose(sceneObject))
            .InRealTime();
    }

    protected override void OnClickClose(SceneObject go)
    {
        if (isPaid)
            base.OnClickClose(go);
    }

    /// <summary>All who fight sit in the egg; the more they are, the closer.</summary>
    private void ShowDevils(List<string> devils)
    {
        var seats = Find("devils")!;
        float step = Math.Min(195, 780f / Math.Max(1, devils.Count));
        for (int i = 0; i < seats.ChildCount; i++)
        {
            var seat = seats.GetChild(i);
            seat.SetActive(i < devils.Count);
            if (i >= devils.Count)
                continue;
            seat.Transform.LocalPosition = new Vector3((i - ((devils.Count - 1) / 2f)) * step, 0, 0);
            EXTool.LoadSkeletonIcon(seat, devils[i]);
        }
    }

    /// <summary>Far below the best stage a victory counts for several, so the way up is short.</summary>
    private void ShowSpeed(string devil)
    {
        int stages = HotFixMode.GameModel.GetModel<BattleModel>().CountStages(1);
        Show("speed", stages > 1);
        SetText("speed", EXTool.Format("Reborn_Strides", stages));
        way.Show(devil, 0);
        for (int i = 0; i < Hops; i++)
        {
            int tile = i * stages;
            if (tile < StageWay.Tiles - 1)
                way.Hop(tile, Math.Min(tile + stages, StageWay.Tiles - 1)).After(FirstHop + (i * HopInterval)).InRealTime();
        }
    }
}
