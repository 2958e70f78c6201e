using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>What comes of a merge takes its place on the board. By hand that is at once; by itself the two slide together first.</summary>
internal sealed partial class BoardMerges
{
    private const float SlideTime = 0.6f;

    /// <summary>Figures that stand closer hide each other.</summary>
    private const float Crowded = 110;

    /// <summary>Shows the outcome of a merge that the server has answered.</summary>
    public void ShowMerged(Msg_HeroComAck answer, HeroItem item, int rewardID, int rewardNum, int pos, bool isHand)
    {
        EndAsked(answer.guid1, answer.guid2);
        var heroes = board.heroes;
        if (heroes.ContainsKey(item.guid))
            return;
        heroes.Remove(answer.guid1, out var first);
        heroes.Remove(answer.guid2, out var second);
        var merge = new Merge(answer.guid1, answer.guid2) { First = first, Second = second, Item = item, Reward = rewardNum };
        if (first?.obj.Exists() != true || second?.obj.Exists() != true)
        {
            DestroyInputs(first?.obj, second?.obj);
            board.SummonHreoFigure(item);
            if (pos != 0)
                compoundModel.SendAddPos(item.guid, (uint)pos, isDragBattleHero: false);
        }
        else if (isHand)
            CompoundHeroFigure(merge, rewardID, pos);
        else if (Sliding is null)
            AutoCompoundHero(merge);
        else
        {
            heroes.Add(item.guid, null);
            merge.Stage = MergeStage.Waiting;
            merges.Add(merge);
        }
        board.Hand.RenewHints();
    }

    /// <summary>A merge came to nothing: both stand where they stood.</summary>
    public void ShowRefused(ulong guid1, ulong guid2)
    {
        EndAsked(guid1, guid2);
        board.ShowUnplaced();
        board.MakeRoom();
    }

    /// <summary>The presented devil comes to the board, and joins the others.</summary>
    /// <param name="below">How far below his middle he bursts in.</param>
    public void Welcome(Vector2 below)
    {
        if (Presented is not { } merge)
            return;
        merges.Remove(merge);
        if (merge.Outcome is not { } devil || !devil.obj.Exists())
            return;
        var middle = MergeBoard.Place(devil.obj);
        Burst(middle - below);
        devil.obj.Transform.LocalPosition = new Vector3(board.FindDevilPlace(), 0);
        devil.obj.SetActive(true);
        board.MakeRoom(devil.obj);
        devil.Motion.Burst();
        devil.Motion.WalkFrom(middle);
    }

    private void EndAsked(ulong guid1, ulong guid2) =>
        merges.RemoveAll(merge => merge.Stage == MergeStage.Asked && (merge.Has(guid1) || merge.Has(guid2)));

    private void CompoundHeroFigure(Merge merge, int rewardID, int pos)
    {
        var (first, second) = (merge.First!.obj, merge.Second!.obj);
        merge.Outcome = board.LoadRoleFigure(merge.Item!);
        // One that can't take its battle position will stand where the dragged one came from.
        merge.Outcome.obj.Transform.LocalPosition = pos == 0 ? new Vector3(GetMiddle(first, second), 0) : board.Hand.beginPos;
        DestroyInputs(first, second);
        DevilCompound(merge, rewardID, pos);
    }

    private void AutoCompoundHero(Merge merge)
    {
        var (first, second) = (merge.First!, merge.Second!);
        merge.Outcome = board.LoadRoleFigure(merge.Item!);
        merge.Middle = GetMiddle(first.obj, second.obj);
        merge.Outcome.obj.Transform.LocalPosition = new Vector3(merge.Middle, 0);
        merge.Light1 = MergeBoard.PlayEffect(hcTipEffect, tips, MergeBoard.Place(first.obj));
        merge.Light2 = MergeBoard.PlayEffect(hcTipEffect, tips, MergeBoard.Place(second.obj));
        merge.Speed = Vector2.Distance(MergeBoard.Place(first.obj), MergeBoard.Place(second.obj)) / SlideTime;
        merge.Stage = MergeStage.Sliding;
        merges.Add(merge);
        first.Motion.IsCalling = second.Motion.IsCalling = true;
    }

    /// <summary>Moves a pair on towards each other, with a light between them.</summary>
    private void TanslateUpdate()
    {
        if (Sliding is not { First.obj: var first, Second.obj: var second } merge)
            return;
        float step = merge.Speed * GameEngine.Current.Clock.DeltaTime;
        bool hasArrived = Slide(first, merge.Light1, merge.Middle, step) & Slide(second, merge.Light2, merge.Middle, step);
        if (first.Exists() && second.Exists())
        {
            var way = MergeBoard.Place(first) - MergeBoard.Place(second);
            compoundLine.Transform.LocalPosition = new Vector3(merge.Middle - new Vector2(0, 40), 0);
            compoundLine.Transform.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
            compoundLine.Transform.SetSize(way.Length(), 10);
        }
        if (!hasArrived)
            return;
        merges.Remove(merge);
        compoundLine.Transform.SetSize(0, 10);
        DestroyInputs(merge.Light1, merge.Light2, first, second);
        if (merge.Outcome!.obj.Exists())
        {
            DevilCompound(merge, rewardID: 0, pos: 0);
            StepAside(merge.Outcome);
        }
        if (merges.Find(static next => next.Stage == MergeStage.Waiting) is { } next)
        {
            merges.Remove(next);
            AutoCompoundHero(next);
        }
    }

    /// <summary>All middles lie near the board's own, so without this merged units would soon hide each other there.</summary>
    private void StepAside(CompoundHero figure)
    {
        var place = MergeBoard.Place(figure.obj);
        if (!board.allHero.Children.Any(other => other != figure.obj && other.ActiveSelf && Vector2.Distance(MergeBoard.Place(other), place) < Crowded))
            return;
        figure.obj.Transform.LocalPosition = new Vector3(board.PickSpot(0.4f), 0);
        figure.Motion.WalkFrom(place);
        board.MakeRoom(figure.obj);
    }

    /// <returns>Whether the figure has arrived; one that is gone has.</returns>
    private static bool Slide(SceneObject? figure, SceneObject? light, Vector2 middle, float step)
    {
        if (!figure.Exists())
            return true;
        var way = middle - MergeBoard.Place(figure);
        bool arrives = way.Length() <= step;
        figure.Transform.LocalPosition = new Vector3(arrives ? middle : MergeBoard.Place(figure) + Vector2.Normalize(way) * step, 0);
        if (light.Exists())
            light.Transform.LocalPosition = figure.Transform.LocalPosition - new Vector3(0, 20, 0);
        return arrives;
    }

    /// <summary>Gives a merged unit its place: a devil is presented first, one that was merged on a battle position goes there.</summary>
    private void DevilCompound(Merge merge, int rewardID, int pos)
    {
        if (merge.Outcome is not { } entry || characterModel.GetCharcterConfig(entry.heroId) is not { } row)
            return;
        // One that hatches while another is being presented just joins the others.
        if (!row.IsMergeUnit && Presented is null)
        {
            merge.Stage = MergeStage.Presented;
            merges.Add(merge);
            board.Panel.DevilInformationShow(entry.guid, rewardID, merge.Reward, row).Forget();
            return;
        }
        if (pos != 0)
        {
            entry.obj.SetActive(false);
            compoundModel.SendAddPos(entry.guid, (uint)pos, isDragBattleHero: false);
            return;
        }
        if (compoundModel.compoundController.isAuto)
        {
            HotFixMode.Audio.PlayUISound("hecheng.wav");
            PlayBurst(entry.heroId, MergeBoard.Place(entry.obj));
        }
        entry.obj.SetActive(true);
        board.DevilLayer(entry.obj);
        entry.Motion.Burst();
        BoardLabels.ShowReward(entry.obj, merge.Reward);
        board.ShowUnplaced();
        board.MakeRoom(entry.obj);
    }

    private static void DestroyInputs(params ReadOnlySpan<SceneObject?> gone)
    {
        foreach (var figure in gone)
            if (figure.Exists())
                figure.DestroyNow();
    }
}
