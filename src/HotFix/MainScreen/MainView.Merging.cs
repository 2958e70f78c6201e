using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Two figures become one: partners glow, the nearest is found, and the server is asked.</summary>
public sealed partial class MainView
{
    private const float MergeDistance = 100;

    /// <summary>Units whose merge the server hasn't answered yet.</summary>
    private readonly HashSet<ulong> merging = [];

    private readonly List<SceneObject> hints = [];
    private readonly List<CompoundHero> callers = [];

    private SceneObject hcEffect = null!;
    private SceneObject hcTipEffect = null!;
    private SceneObject compoundLine = null!;
    private CompoundHero? closest;
    private float autoCompoundUpdateTimeStamp = 1;

    private void FindMerging()
    {
        (hcEffect, hcTipEffect, compoundLine) = (Find("UI_hecheng")!, Find("UI_hechengtips")!, Find("compoundLine")!);
        hcEffect.SetActive(false);
        hcTipEffect.SetActive(false);
    }

    /// <summary>Lets everybody glow who could merge with the dragged unit, also those in battle.</summary>
    private void TipHero(HeroItem dragged)
    {
        if (characterModel.GetCharcterConfig(dragged.heroid) is not { kind: 0 } row)
            return;
        foreach (var item in compoundModel.heroes.Values)
        {
            if (item == dragged || item.heroid != dragged.heroid || merging.Contains(item.guid) || heroes.GetValueOrDefault(item.guid) is not { } figure)
                continue;
            if (item.pos == 0 && !IsSliding(figure.obj))
            {
                hints.Add(PlayEffect(hcTipEffect, tips, Place(figure.obj)));
                callers.Add(figure);
                figure.Motion.IsCalling = true;
            }
            else if (item.pos != 0 && row.grade <= LastMergeOnPosition && FindModel(item.pos) is { } model)
            {
                var hint = PlayEffect(hcTipEffect, tips, Vector2.Zero);
                hint.Transform.Position = model.Transform.Position + new Vector3(0, model.Transform.Height / 2, 0);
                hints.Add(hint);
            }
        }
    }

    private void DestroyHints()
    {
        hints.ForEach(static hint => hint.DestroyNow());
        hints.Clear();
        foreach (var caller in callers)
            if (caller.obj.Exists())
                caller.Motion.IsCalling = false;
        callers.Clear();
        closest = null;
    }

    /// <summary>Whoever would merge if the hand let go now stretches towards it.</summary>
    private void ShowClosest(CompoundHero dragged)
    {
        var partner = FindPartner(dragged, MergeDistance);
        if (partner == closest)
            return;
        if (closest?.obj.Exists() == true)
            closest.Motion.IsReaching = false;
        closest = partner;
        if (partner is not null)
            partner.Motion.IsReaching = true;
    }

    /// <summary>The nearest figure on the board with which another one can merge.</summary>
    private CompoundHero? FindPartner(CompoundHero figure, float reach)
    {
        if (characterModel.GetCharcterConfig(figure.heroId)?.kind != 0)
            return null;
        var (partner, distance) = (default(CompoundHero), reach);
        foreach (var other in heroes.Values)
        {
            if (other is null || other == figure || other.heroId != figure.heroId || !IsFree(other))
                continue;
            float its = Vector2.Distance(Place(other.obj), Place(figure.obj));
            if (its < distance || its == distance && partner is null)
                (partner, distance) = (other, its);
        }
        return partner;
    }

    /// <summary>The figure is seen on the board, and neither the hand nor a merge has it.</summary>
    private bool IsFree(CompoundHero figure) => figure.obj.Exists() && figure.obj.ActiveSelf && figure.obj.Parent == allHero && figure.obj != dragCompoundHero
        && !compoundModel.battleHero.ContainsKey(figure.guid) && !merging.Contains(figure.guid) && !IsSliding(figure.obj);

    /// <summary>Merges a figure with its nearest partner, if it has one.</summary>
    /// <param name="type">1 when the player dropped the figure, 0 when the game merges by itself.</param>
    /// <returns>Whether there was one.</returns>
    private bool GetClosestHero(CompoundHero figure, int type)
    {
        if (FindPartner(figure, type == 1 ? MergeDistance : float.MaxValue) is not { } partner)
            return false;
        if (type == 1 && characterModel.GetCharcterConfig(figure.heroId)?.grade <= LastMergeOnPosition)
        {
            figure.obj.SetActive(false);
            partner.obj.SetActive(false);
            HotFixMode.Audio.PlayUISound("hecheng.wav");
            PlayBurst(figure.heroId, GetMiddle(figure.obj, partner.obj));
        }
        CompoundNew(partner, figure, 0, type);
        return true;
    }

    /// <summary>Lets a merge burst; the higher the grade, the larger.</summary>
    private void PlayBurst(int heroId, Vector2 place) => PlayEffect(hcEffect, effects, place - new Vector2(0, 30), 1.2f).Transform.LocalScale =
        new Vector3(0.8f + 0.06f * characterModel.GetCharcterConfig(heroId)?.grade ?? 1);

    private void CompoundNew(CompoundHero partner, CompoundHero figure, int comPos, int type)
    {
        if (!compoundModel.compoundController.isAuto)
            EXTool.OpenMask();
        merging.Add(figure.guid);
        merging.Add(partner.guid);
        compoundModel.SendHeroCom(figure.guid, partner.guid, comPos, type);
    }

    private void AutoCompoundUpdate()
    {
        if (!compoundModel.compoundController.isAuto || heroes.Count < 2)
            return;
        autoCompoundUpdateTimeStamp += GameEngine.Current.Clock.DeltaTime;
        if (autoCompoundUpdateTimeStamp >= 1 && !isTanslate)
            AutoCompound();
    }

    /// <summary>Merges one pair, of the highest grade that has two.</summary>
    private void AutoCompound()
    {
        autoCompoundUpdateTimeStamp -= 1;
        var pair = heroes.Values.OfType<CompoundHero>()
            .Where(IsFree)
            .GroupBy(figure => characterModel.GetCharcterConfig(figure.heroId) is { kind: 0 } row ? row.grade : 0)
            .Where(static grade => grade.Key is > 0 and <= LastMergeOnPosition && grade.Skip(1).Any())
            .MaxBy(static grade => grade.Key);
        if (pair is not null)
            GetClosestHero(pair.ElementAt(1), type: 0);
    }

    private static Vector2 GetMiddle(SceneObject one, SceneObject other) => (Place(one) + Place(other)) / 2;
}
