using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Figures of the board in the player's hand: where they may go, and what a drop means.</summary>
internal sealed partial class BoardHand : UIPart
{
    /// <summary>A figure in the hand is drawn above everything that it may be carried over.</summary>
    private const int HandOrder = 30;

    /// <summary>Seconds in which the body gets to the finger.</summary>
    private const float CatchTime = 0.12f;

    private readonly MergeBoard board;
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly CharacterModel characterModel = HotFixMode.GameModel.GetModel<CharacterModel>();

    /// <summary>The figure that a refused placement sends back, with the place that it came from.</summary>
    private SceneObject? dragHero;

    private SceneObject? curParent;

    /// <summary>The point of the world where a figure was dropped last.</summary>
    private Vector3 endPos;

    /// <summary>The next drop on a position may ask the server.</summary>
    private bool isUpDateBattleInfor = true;

    public BoardHand(MergeBoard board)
    {
        this.board = board;
        sceneObject = board.sceneObject;
    }

    /// <summary>The figure in the hand.</summary>
    public SceneObject? dragCompoundHero { get; private set; }

    /// <summary>Where that figure stood before, and where one stays whose placement comes to nothing.</summary>
    public Vector3 beginPos { get; private set; }

    private static Camera UICamera => GameEngine.Current.Scene.Find("UICamera")!.GetComponent<Camera>()!;

    public void BindDrag(CompoundHero figure)
    {
        var listener = UIEventListener.Get(figure.obj, ClickSound);
        listener.onDown = go =>
        {
            if (!IsBusy(go))
                figure.Motion.Hold();
        };
        listener.onUp = _ => figure.Motion.Release();
        listener.onClick = _ => figure.Motion.Poke();
        listener.onDragStart = OnDragStart;
        listener.onDrag = OnDrag;
        listener.onDragEnd = OnDragEnd;
    }

    /// <summary>A placement that wasn't dragged starts from the unit's place on the board.</summary>
    public void SetBeginPos(ulong unit)
    {
        if (board.FindFigure(unit) is { } figure)
            (dragHero, beginPos, curParent) = (figure, figure.Transform.LocalPosition, figure.Parent);
    }

    private void OnDragStart(SceneObject go, PointerEventData data)
    {
        if (IsBusy(go) || board.ReadFigure(go) is not { } figure || !compoundModel.heroes.TryGetValue(figure.guid, out var item))
            return;
        SetBeginPos(figure.guid);
        beginPos = beginPos with { Y = MathF.Min(beginPos.Y, board.Area.Height / 2 - 100) };
        dragCompoundHero = go;
        go.SetAsLastSibling();
        figure.Motion.Hold();
        figure.Motion.Raise(board.Depth + HandOrder);
        figure.Motion.Dangle();
        HotFixMode.Audio.PlayUISound("naqi.wav");
        var seen = figure.Motion.Seen;
        Follow(go, data.Position);
        // The finger may have taken it by its hat, or on its way home.
        figure.Motion.LeapFrom(seen, CatchTime, 0);
        board.Merges.TipHero(item);
    }

    private void OnDrag(SceneObject go, PointerEventData data)
    {
        if (go != dragCompoundHero || board.ReadFigure(go) is not { } figure)
            return;
        Follow(go, data.Position);
        board.Merges.ShowClosest(figure);
        BattleTip(figure.guid, FindPosition(FindDropArea(go)));
    }

    private void OnDragEnd(SceneObject go, PointerEventData data)
    {
        if (go != dragCompoundHero)
            return;
        EndDrag();
        if (board.ReadFigure(go) is not { } figure)
            return;
        endPos = go.Transform.Position;
        board.DevilLayer(go);
        var area = FindDropArea(go);
        int position = FindPosition(area);
        if (position > 0)
            DropOnPosition(figure, position);
        else if (area?.Name != "compoundBG")
            SendViewEvent(UINotifyEvent.Back);
        else if (!board.Merges.GetClosestHero(figure, type: 1))
        {
            HotFixMode.Audio.PlayUISound("fangxia.wav");
            board.MakeRoom(go);
        }
    }

    /// <summary>Lets go of the figure without a drop.</summary>
    public void EndDrag()
    {
        dragCompoundHero = null;
        board.Merges.DestroyHints();
    }

    /// <summary>Who can merge with the held figure may have changed.</summary>
    public void RenewHints()
    {
        if (!dragCompoundHero.Exists() || board.ReadFigure(dragCompoundHero) is not { } held || !compoundModel.heroes.TryGetValue(held.guid, out var dragged))
            return;
        board.Merges.DestroyHints();
        board.Merges.TipHero(dragged);
    }

    public void OnUpdate()
    {
        if (dragCompoundHero is not null && !dragCompoundHero.Exists())
            EndDrag();
    }

    private void DropOnPosition(CompoundHero figure, int position)
    {
        if (EXTool.GetReferceKey(FindSlot(position), "gotoBattleCDMask") is { ActiveSelf: true })
        {
            Refuse("MainView_15");
            return;
        }
        if (!board.isUpdateBattle)
        {
            Refuse("MainView_BetweenStages");
            return;
        }
        var row = characterModel.GetCharcterConfig(figure.heroId);
        if (row is not { IsMergeUnit: true } || FindModel(position) is not { } model || board.ReadFigure(model) is not { } placed || placed.heroId != figure.heroId)
        {
            AddBattle(figure);
            return;
        }
        if (row.grade > BoardMerges.LastMergeOnPosition)
        {
            Refuse("MainView_6");
            return;
        }
        board.Merges.MergeOnPosition(figure, placed, model, position);
    }

    private void Refuse(string reason)
    {
        SendViewEvent(UINotifyEvent.Back);
        EXTool.TextTips(reason);
    }

    /// <summary>Sends a unit home whose placement came to nothing: to its position, or to where it stood on the board.</summary>
    public void Return(bool isFromPosition)
    {
        if (isFromPosition)
            SendBack();
        else if (dragHero.Exists() && curParent == board.allHero)
        {
            // A merged unit that can't take its position was never in the hand; whoever was there last may stand on another one.
            var from = dragHero.Transform.Position;
            if (dragHero.Parent != curParent)
                dragHero.SetParent(curParent);
            dragHero.Transform.LocalPosition = beginPos;
            board.ShowUnplaced();
            WalkHome(dragHero, from);
        }
        isUpDateBattleInfor = true;
        EXTool.CloseMask();
    }

    /// <summary>Lets a figure that stands at its place already be seen walking there from a point of the world.</summary>
    private void WalkHome(SceneObject figure, Vector3 fromWorld)
    {
        figure.GetOrAddComponent<FigureMotion>().WalkFrom(board.allHero.Transform.InverseTransformPoint(new Vector2(fromWorld.X, fromWorld.Y)));
        board.MakeRoom(figure);
    }

    private static void Follow(SceneObject go, Vector2 pointer) =>
        go.Transform.LocalPosition = DragRangeLimit(new Vector3(pointer * MainView.screenRatio, 0));

    private static Vector3 DragRangeLimit(Vector3 position) => BoardLayout.DragRangeLimit(position, Screen.Size * MainView.screenRatio);

    /// <summary>What lies under the figure: the board, a battle position or nothing.</summary>
    private static SceneObject? FindDropArea(SceneObject go) => UICamera.FindAreas(MergeBoard.Place(go) / MainView.screenRatio) is [var first, ..] ? first : null;

    private int FindPosition(SceneObject? area) =>
        area is not null && area.Parent == board.uIBattlePlace?.sceneObject && int.TryParse(area.Name, CultureInfo.InvariantCulture, out int position) ? position : 0;

    /// <summary>What shows the unit of a battle position.</summary>
    private SceneObject? FindSlot(int position) =>
        board.uIBattlePlace?.GetWidget(position).Children.FirstOrDefault(static child => EXTool.GetReferceKey(child, "heroModelRoot") is not null);

    /// <summary>The figure of the unit on a battle position, or null.</summary>
    public SceneObject? FindModel(int position) =>
        EXTool.GetReferceKey(FindSlot(position), "heroModelRoot") is { ChildCount: > 0 } root ? root.GetChild(0) : null;

    /// <summary>A merge has the figure, so the hand can't.</summary>
    private bool IsBusy(SceneObject go) => board.Merges.IsSliding(go) || board.ReadFigure(go) is { } figure && board.Merges.IsAsked(figure.guid);
}
