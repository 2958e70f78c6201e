using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Two figures become one: partners glow, the nearest is found, and the server is asked.</summary>
internal sealed partial class BoardMerges : UIPart
{
    /// <summary>On a battle position nobody hatches.</summary>
    public const int LastMergeOnPosition = 9;

    private const float MergeDistance = 100;

    private readonly MergeBoard board;
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly CharacterModel characterModel = HotFixMode.GameModel.GetModel<CharacterModel>();

    /// <summary>All merges that aren't over yet. At most one slides, and at most one is presented.</summary>
    private readonly List<Merge> merges = [];

    private readonly List<SceneObject> hints = [];
    private readonly List<CompoundHero> callers = [];

    private readonly SceneObject tips;
    private readonly SceneObject hcEffect;
    private readonly SceneObject hcTipEffect;
    private readonly SceneObject compoundLine;
    private CompoundHero? closest;
    private float autoCompoundUpdateTimeStamp = 1;

    public BoardMerges(MergeBoard board)
    {
        this.board = board;
        sceneObject = board.sceneObject;
        (tips, hcEffect) = (Find("EffectsTips")!, Find("UI_hecheng")!);
        (hcTipEffect, compoundLine) = (Find("UI_hechengtips")!, Find("compoundLine")!);
        hcEffect.SetActive(false);
        hcTipEffect.SetActive(false);
    }

    private Merge? Sliding => merges.Find(static merge => merge.Stage == MergeStage.Sliding);

    private Merge? Presented => merges.Find(static merge => merge.Stage == MergeStage.Presented);

    /// <summary>The server is being asked about a unit.</summary>
    public bool IsAsked(ulong guid) => merges.Exists(merge => merge.Stage == MergeStage.Asked && merge.Has(guid));

    /// <summary>The figure is on its way to its partner.</summary>
    public bool IsSliding(SceneObject go) => Sliding?.Has(go) == true;

    /// <summary>A merge's outcome whose entrance is still to come.</summary>
    public bool IsExpected(SceneObject figure) => figure == Sliding?.Outcome?.obj || figure == Presented?.Outcome?.obj;

    /// <summary>Nobody hears of a merge's answer while the screen is closed.</summary>
    public void Forget() => merges.RemoveAll(static merge => merge.Stage == MergeStage.Asked);

    public void OnUpdate()
    {
        AutoCompoundUpdate();
        TanslateUpdate();
    }

    /// <summary>Lets everybody glow who could merge with the dragged unit, also those in battle.</summary>
    public void TipHero(HeroItem dragged)
    {
        if (characterModel.GetCharcterConfig(dragged.heroid) is not { IsMergeUnit: true } row)
            return;
        foreach (var item in compoundModel.heroes.Values)
        {
            if (item == dragged || item.heroid != dragged.heroid || IsAsked(item.guid) || board.heroes.GetValueOrDefault(item.guid) is not { } figure)
                continue;
            if (item.pos == 0 && !IsSliding(figure.obj))
            {
                hints.Add(MergeBoard.PlayEffect(hcTipEffect, tips, MergeBoard.Place(figure.obj)));
                callers.Add(figure);
                figure.Motion.IsCalling = true;
            }
            else if (item.pos != 0 && row.grade <= LastMergeOnPosition && board.Hand.FindModel(item.pos) is { } model)
            {
                var hint = MergeBoard.PlayEffect(hcTipEffect, tips, Vector2.Zero);
                hint.Transform.Position = model.Transform.Position + new Vector3(0, model.Transform.Height / 2, 0);
                hints.Add(hint);
            }
        }
    }

    public void DestroyHints()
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
    public void ShowClosest(CompoundHero dragged)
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

    /// <summary>Merges a figure with its nearest partner, if it has one.</summary>
    /// <param name="type">1 when the player dropped the figure, 0 when the game merges by itself.</param>
    /// <returns>Whether there was one.</returns>
    public bool GetClosestHero(CompoundHero figure, int type)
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

    /// <summary>Merges a figure with the unit on a battle position.</summary>
    /// <param name="model">What shows that unit.</param>
    public void MergeOnPosition(CompoundHero figure, CompoundHero placed, SceneObject model, int position)
    {
        figure.obj.SetActive(false);
        model.SetActive(false);
        HotFixMode.Audio.PlayUISound("hecheng.wav");
        Burst(Vector2.Zero).Transform.Position = model.Transform.Position + new Vector3(0, 20, 0);
        CompoundNew(figure, placed, position, type: 1);
    }

    /// <summary>The nearest figure on the board with which another one can merge.</summary>
    private CompoundHero? FindPartner(CompoundHero figure, float reach)
    {
        if (characterModel.GetCharcterConfig(figure.heroId) is not { IsMergeUnit: true })
            return null;
        var (partner, distance) = (default(CompoundHero), reach);
        foreach (var other in board.heroes.Values)
        {
            if (other is null || other == figure || other.heroId != figure.heroId || !IsFree(other))
                continue;
            float its = Vector2.Distance(MergeBoard.Place(other.obj), MergeBoard.Place(figure.obj));
            if (its < distance || its == distance && partner is null)
                (partner, distance) = (other, its);
        }
        return partner;
    }

    /// <summary>The figure is seen on the board, and neither the hand nor a merge nor a battle position has it.</summary>
    private bool IsFree(CompoundHero figure) => figure.obj.Exists() && figure.obj.ActiveSelf && figure.obj.Parent == board.allHero
        && figure.obj != board.Hand.dragCompoundHero && !compoundModel.battleHero.ContainsKey(figure.guid) && !compoundModel.IsOnTheWay(figure.guid)
        && !IsAsked(figure.guid) && !IsSliding(figure.obj);

    /// <summary>Lets a merge burst; the higher the grade, the larger.</summary>
    private void PlayBurst(int heroId, Vector2 place) =>
        Burst(place - new Vector2(0, 30)).Transform.LocalScale = new Vector3(0.8f + 0.06f * characterModel.GetCharcterConfig(heroId)?.grade ?? 1);

    private SceneObject Burst(Vector2 place) => board.PlayEffect(hcEffect, place, 1.2f);

    private void CompoundNew(CompoundHero partner, CompoundHero figure, int comPos, int type)
    {
        merges.Add(new Merge(figure.guid, partner.guid));
        compoundModel.SendHeroCom(figure.guid, partner.guid, comPos, type);
    }

    private void AutoCompoundUpdate()
    {
        if (!compoundModel.compoundController.isAuto || board.heroes.Count < 2)
            return;
        autoCompoundUpdateTimeStamp += GameEngine.Current.Clock.DeltaTime;
        if (autoCompoundUpdateTimeStamp >= 1 && Sliding is null)
            AutoCompound();
    }

    /// <summary>Merges one pair, of the highest grade that has two.</summary>
    private void AutoCompound()
    {
        autoCompoundUpdateTimeStamp -= 1;
        var pair = board.heroes.Values.OfType<CompoundHero>()
            .Where(IsFree)
            .GroupBy(figure => characterModel.GetCharcterConfig(figure.heroId) is { IsMergeUnit: true } row ? row.grade : 0)
            .Where(static grade => grade.Key is > 0 and <= LastMergeOnPosition && grade.Skip(1).Any())
            .MaxBy(static grade => grade.Key);
        if (pair is not null)
            GetClosestHero(pair.ElementAt(1), type: 0);
    }

    private static Vector2 GetMiddle(SceneObject one, SceneObject other) => (MergeBoard.Place(one) + MergeBoard.Place(other)) / 2;
}
