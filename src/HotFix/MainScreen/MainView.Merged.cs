using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>What comes of a merge takes its place on the board. By hand that is at once; by itself the two slide together first.</summary>
public sealed partial class MainView
{
    private const float SlideTime = 0.6f;

    /// <summary>Figures that stand closer hide each other.</summary>
    private const float Crowded = 110;

    /// <summary>Outcomes of automatic merges that came while another pair was on its way.</summary>
    private readonly Queue<(HeroItem Item, CompoundHero First, CompoundHero Second, int Reward)> waiting = [];

    /// <summary>The outcome of the last merge by hand, or the devil that is being presented.</summary>
    private SceneObject? newHero;

    // A pair that slides together, and who comes of it.
    private SceneObject? comHero1Obj;
    private SceneObject? comHero2Obj;
    private SceneObject? autoNewHero;
    private SceneObject? curEffect1;
    private SceneObject? curEffect2;
    private Vector2 autoVector;
    private float moveSpeed;
    private int autoReward;
    private bool isTanslate;

    private bool IsSliding(SceneObject go) => isTanslate && (go == comHero1Obj || go == comHero2Obj);

    /// <summary>Shows the outcome of a merge that the server has answered.</summary>
    private void ShowMerged(Msg_HeroComAck answer, HeroItem item, int rewardID, int rewardNum, int pos, bool isHand)
    {
        merging.Remove(answer.guid1);
        merging.Remove(answer.guid2);
        if (heroes.ContainsKey(item.guid))
            return;
        heroes.Remove(answer.guid1, out var first);
        heroes.Remove(answer.guid2, out var second);
        if (first?.obj.Exists() != true || second?.obj.Exists() != true)
        {
            DestroyInputs(first?.obj, second?.obj);
            SummonHreoFigure(item, Refilled);
            if (pos != 0)
                compoundModel.SendAddPos(item.guid, (uint)pos, isDragBattleHero: false);
        }
        else if (isHand)
            CompoundHeroFigure(item, first.obj, second.obj, rewardID, rewardNum, pos);
        else if (isTanslate)
        {
            heroes.Add(item.guid, null);
            waiting.Enqueue((item, first, second, rewardNum));
        }
        else
            AutoCompoundHero(item, first.obj, second.obj, rewardNum);
        if (dragCompoundHero.Exists() && ReadFigure(dragCompoundHero) is { } held && compoundModel.heroes.TryGetValue(held.guid, out var dragged))
        {
            DestroyHints();
            TipHero(dragged);
        }
    }

    /// <summary>A merge came to nothing: both stand where they stood.</summary>
    private void ShowRefused(ulong guid1, ulong guid2)
    {
        merging.Remove(guid1);
        merging.Remove(guid2);
        ShowUnplaced();
    }

    private void CompoundHeroFigure(HeroItem item, SceneObject first, SceneObject second, int rewardID, int rewardNum, int pos)
    {
        newHero = LoadRoleFigure(item, CopyFigure(item.heroid), item.heroid).obj;
        // One that can't take its battle position will stand where the dragged one came from.
        newHero.Transform.LocalPosition = pos == 0 ? new Vector3(GetMiddle(first, second), 0) : beginPos;
        DestroyInputs(first, second);
        DevilCompound(newHero, rewardID, rewardNum, pos);
    }

    private void AutoCompoundHero(HeroItem item, SceneObject first, SceneObject second, int reward)
    {
        autoReward = reward;
        autoNewHero = LoadRoleFigure(item, CopyFigure(item.heroid), item.heroid).obj;
        autoVector = GetMiddle(first, second);
        autoNewHero.Transform.LocalPosition = new Vector3(autoVector, 0);
        (comHero1Obj, comHero2Obj) = (first, second);
        curEffect1 = PlayEffect(hcTipEffect, tips, Place(first));
        curEffect2 = PlayEffect(hcTipEffect, tips, Place(second));
        moveSpeed = Vector2.Distance(Place(first), Place(second)) / SlideTime;
        isTanslate = true;
        foreach (var figure in (SceneObject[])[first, second])
            figure.GetOrAddComponent<FigureMotion>().IsCalling = true;
    }

    /// <summary>Moves a pair on towards each other, with a light between them.</summary>
    private void TanslateUpdate()
    {
        if (!isTanslate)
            return;
        float step = moveSpeed * GameEngine.Current.Clock.DeltaTime;
        bool hasArrived = Slide(comHero1Obj, curEffect1, step) & Slide(comHero2Obj, curEffect2, step);
        if (comHero1Obj.Exists() && comHero2Obj.Exists())
        {
            var way = Place(comHero1Obj) - Place(comHero2Obj);
            compoundLine.Transform.LocalPosition = new Vector3(autoVector - new Vector2(0, 40), 0);
            compoundLine.Transform.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
            compoundLine.Transform.SetSize(way.Length(), 10);
        }
        if (!hasArrived)
            return;
        isTanslate = false;
        compoundLine.Transform.SetSize(0, 10);
        DestroyInputs(curEffect1, curEffect2);
        DestroyInputs(comHero1Obj, comHero2Obj);
        if (autoNewHero.Exists())
        {
            DevilCompound(autoNewHero, 0, autoReward, 0);
            StepAside(autoNewHero);
        }
        if (waiting.TryDequeue(out var next))
            AutoCompoundHero(next.Item, next.First.obj, next.Second.obj, next.Reward);
    }

    /// <summary>All middles lie near the board's own, so without this merged units would soon hide each other there.</summary>
    private void StepAside(SceneObject figure)
    {
        var place = Place(figure);
        if (!allHero.Children.Any(other => other != figure && other.ActiveSelf && Vector2.Distance(Place(other), place) < Crowded))
            return;
        figure.Transform.LocalPosition = new Vector3(PickSpot(0.4f), 0);
        ReadFigure(figure)?.Motion.WalkFrom(place);
        DevilLayer(figure);
    }

    /// <returns>Whether the figure has arrived; one that is gone has.</returns>
    private bool Slide(SceneObject? figure, SceneObject? effect, float step)
    {
        if (!figure.Exists())
            return true;
        var way = autoVector - Place(figure);
        bool arrives = way.Length() <= step;
        figure.Transform.LocalPosition = new Vector3(arrives ? autoVector : Place(figure) + Vector2.Normalize(way) * step, 0);
        if (effect.Exists())
            effect.Transform.LocalPosition = figure.Transform.LocalPosition - new Vector3(0, 20, 0);
        return arrives;
    }

    /// <summary>Gives a merged unit its place: a devil is presented first, one that was merged on a battle position goes there.</summary>
    private void DevilCompound(SceneObject figure, int rewardID, int rewardNum, int pos)
    {
        if (ReadFigure(figure) is not { } entry || characterModel.GetCharcterConfig(entry.heroId) is not { } row)
            return;
        // One that hatches while another is being presented just joins the others.
        if (row.kind != 0 && presented is null)
        {
            newHero = presented = figure;
            DevilInformationShow(entry.guid, rewardID, rewardNum, row).Forget();
            return;
        }
        if (pos != 0)
        {
            figure.SetActive(false);
            compoundModel.SendAddPos(entry.guid, (uint)pos, isDragBattleHero: false);
            return;
        }
        if (compoundModel.compoundController.isAuto)
        {
            HotFixMode.Audio.PlayUISound("hecheng.wav");
            PlayBurst(entry.heroId, Place(figure));
        }
        figure.SetActive(true);
        DevilLayer(figure);
        entry.Motion.Burst();
        ShowReward(figure, rewardNum);
        ShowUnplaced();
    }

    private static void DestroyInputs(params ReadOnlySpan<SceneObject?> gone)
    {
        foreach (var figure in gone)
            if (figure.Exists())
                figure.DestroyNow();
    }
}
