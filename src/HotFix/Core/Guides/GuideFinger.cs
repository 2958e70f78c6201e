using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The hand that shows how devils are dragged on the merge board, again and again, as soon as there are devils to drag.</summary>
public sealed class GuideFinger(SceneObject hand)
{
    private const float Pause = 1;
    private const float DragTime = 1.2f;

    // The fingertip is at the upper left of the picture.
    private static readonly Vector2 FromTip = new(50, -100);

    private SceneObject? from;
    private SceneObject? to;

    /// <summary>Takes the hand away.</summary>
    public void Rest()
    {
        from = to = null;
        GameEngine.Current.Tweens.Stop(hand);
        hand.SetActive(false);
    }

    /// <summary>Shows the drag that ends a step. Call it now and then: the devils come, merge and leave.</summary>
    public void Show(string stepFinishedEvent)
    {
        var (newFrom, newTo) = stepFinishedEvent switch
        {
            GuideStepConst.BATTLE_POS1 => (FindDevils().MaxBy(ReadKind), FindPlace()),
            GuideStepConst.COMPOUND_DEVIL => FindPair(),
            _ => (null, null),
        };
        if (newFrom is null || newTo is null)
        {
            Rest();
            return;
        }
        if (newFrom == from && newTo == to)
            return;
        (from, to) = (newFrom, newTo);
        Drag(GetPlace(from), GetPlace(to));
    }

    private void Drag(Vector3 start, Vector3 end)
    {
        GameEngine.Current.Tweens.Stop(hand);
        hand.SetActive(true);
        hand.Sequence().Call(() => hand.Transform.LocalPosition = start).Wait(Pause).Append(hand.Transform.MoveLocal(end, DragTime)).Repeat();
    }

    private Vector3 GetPlace(SceneObject target)
    {
        var place = target.Transform.TransformPoint(Vector2.Zero);
        return new Vector3((hand.Transform.Parent?.InverseTransformPoint(place) ?? place) + FromTip, 0);
    }

    /// <summary>The devils of the merge board; each is named by its id.</summary>
    private static IEnumerable<SceneObject> FindDevils()
    {
        var board = EXTool.GetReferceKey(HotFixMode.UI.GetUIView<MainView>()?.sceneObject, "allHero");
        return board?.Children.Where(static child => child.ActiveSelf && ulong.TryParse(child.Name, out _)) ?? [];
    }

    /// <summary>Two that merge. Whoever comes back in the middle of the guide has others on the board, too.</summary>
    private static (SceneObject?, SceneObject?) FindPair()
    {
        var pair = FindDevils().GroupBy(ReadKind).FirstOrDefault(static kind => kind.Skip(1).Any());
        return (pair?.First(), pair?.ElementAt(1));
    }

    /// <summary>What a devil is; the stronger ones have higher numbers.</summary>
    private static int ReadKind(SceneObject devil) =>
        HotFixMode.GameModel.GetModel<CompoundModel>().heroes.GetValueOrDefault(ulong.Parse(devil.Name, CultureInfo.InvariantCulture))?.heroid ?? 0;

    private static SceneObject? FindPlace() => HotFixMode.UI.GetUIView<MainView>()?.uiComponentList
        .Where(static piece => piece.type == UIComponentEnum.BattlePosCom)
        .Select(static piece => EXTool.GetReferceKey(piece.sceneObject, "GuidePos1"))
        .FirstOrDefault(static place => place is not null);
}
