using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Figures of the board in the player's hand: where they may go, and what a drop means.</summary>
public sealed partial class MainView
{
    private const int LastMergeOnPosition = 9;

    /// <summary>A figure in the hand is drawn above everything that it may be carried over.</summary>
    private const int HandOrder = 30;

    /// <summary>The figure in the hand.</summary>
    private SceneObject? dragCompoundHero;

    /// <summary>The figure that a refused placement sends back, with the place that it came from.</summary>
    private SceneObject? dragHero;

    private SceneObject? curParent;
    private Vector3 beginPos;

    /// <summary>The figure that was dropped last, and the point of the world where.</summary>
    private ulong guid;

    private Vector3 endPos;

    private static Camera UICamera => GameEngine.Current.Scene.Find("UICamera")!.GetComponent<Camera>()!;

    private void BindDrag(CompoundHero figure)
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
        if (FindFigure(unit) is { } figure)
            (dragHero, beginPos, curParent) = (figure, figure.Transform.LocalPosition, figure.Parent);
    }

    private void OnDragStart(SceneObject go, PointerEventData data)
    {
        if (IsBusy(go) || ReadFigure(go) is not { } figure || !compoundModel.heroes.TryGetValue(figure.guid, out var item))
            return;
        SetBeginPos(figure.guid);
        beginPos.Y = MathF.Min(beginPos.Y, winRect.Height / 2 - 100);
        dragCompoundHero = go;
        go.SetAsLastSibling();
        figure.Motion.Hold();
        figure.Motion.Raise(m_depth + HandOrder);
        figure.Motion.Dangle();
        HotFixMode.Audio.PlayUISound("naqi.wav");
        Follow(go, data.Position);
        TipHero(item);
    }

    private void OnDrag(SceneObject go, PointerEventData data)
    {
        if (go != dragCompoundHero || ReadFigure(go) is not { } figure)
            return;
        Follow(go, data.Position);
        ShowClosest(figure);
        BattleTip(figure.guid, FindPosition(FindDropArea(go)));
    }

    private void OnDragEnd(SceneObject go, PointerEventData data)
    {
        if (go != dragCompoundHero)
            return;
        EndDrag();
        if (ReadFigure(go) is not { } figure)
            return;
        (endPos, guid) = (go.Transform.Position, figure.guid);
        DevilLayer(go);
        var area = FindDropArea(go);
        int position = FindPosition(area);
        if (position > 0)
            DropOnPosition(figure, position);
        else if (area?.Name != "compoundBG")
            SendViewEvent(UINotifyEvent.Back);
        else if (!GetClosestHero(figure, type: 1))
            HotFixMode.Audio.PlayUISound("fangxia.wav");
    }

    private void EndDrag()
    {
        dragCompoundHero = null;
        DestroyHints();
    }

    private void DropOnPosition(CompoundHero figure, int position)
    {
        if (EXTool.GetReferceKey(FindSlot(position), "gotoBattleCDMask") is { ActiveSelf: true })
        {
            Refuse("MainView_15");
            return;
        }
        if (!isUpdateBattle)
        {
            SendViewEvent(UINotifyEvent.Back);
            return;
        }
        var row = characterModel.GetCharcterConfig(figure.heroId);
        if (row?.kind != 0 || FindModel(position) is not { } model || ReadFigure(model) is not { } placed || placed.heroId != figure.heroId)
        {
            AddBattle(figure);
            return;
        }
        if (row.grade > LastMergeOnPosition)
        {
            Refuse("MainView_6");
            return;
        }
        figure.obj.SetActive(false);
        model.SetActive(false);
        HotFixMode.Audio.PlayUISound("hecheng.wav");
        PlayEffect(hcEffect, effects, Vector2.Zero, 1.2f).Transform.Position = model.Transform.Position + new Vector3(0, 20, 0);
        CompoundNew(figure, placed, position, type: 1);
    }

    private void Refuse(string reason)
    {
        SendViewEvent(UINotifyEvent.Back);
        EXTool.TextTips(reason);
    }

    /// <summary>Sends a unit home whose placement came to nothing: to its position, or to where it stood on the board.</summary>
    private void Return(bool isFromPosition)
    {
        if (isFromPosition)
            SendViewEvent(UINotifyEvent.BattleHeroLeaveFail, dragHero, curParent);
        else if (dragHero.Exists() && curParent.Exists())
        {
            var from = dragHero.Transform.Position;
            if (dragHero.Parent != curParent)
                dragHero.SetParent(curParent);
            dragHero.Transform.LocalPosition = beginPos;
            if (dragHero.Parent == allHero)
            {
                ShowUnplaced();
                WalkHome(dragHero, from);
            }
        }
        isUpDateBattleInfor = true;
        EXTool.CloseMask();
    }

    /// <summary>Lets a figure that stands at its place already be seen walking there from a point of the world.</summary>
    private void WalkHome(SceneObject figure, Vector3 fromWorld)
    {
        figure.GetOrAddComponent<FigureMotion>().WalkFrom(allHero.Transform.InverseTransformPoint(new Vector2(fromWorld.X, fromWorld.Y)));
        DevilLayer(figure);
    }

    private void Follow(SceneObject go, Vector2 pointer) => go.Transform.LocalPosition = DragRangeLimit(new Vector3(pointer * screenRatio, 0));

    /// <summary>What lies under the figure: the board, a battle position or nothing.</summary>
    private SceneObject? FindDropArea(SceneObject go) => UICamera.FindAreas(Place(go) / screenRatio) is [var first, ..] ? first : null;

    private int FindPosition(SceneObject? area) =>
        area is not null && area.Parent == uIBattlePlace?.sceneObject && int.TryParse(area.Name, CultureInfo.InvariantCulture, out int position) ? position : 0;

    /// <summary>What shows the unit of a battle position.</summary>
    private SceneObject? FindSlot(int position) =>
        uIBattlePlace?.GetWidget(position).Children.FirstOrDefault(static child => EXTool.GetReferceKey(child, "heroModelRoot") is not null);

    /// <summary>The figure of the unit on a battle position, or null.</summary>
    private SceneObject? FindModel(int position) =>
        EXTool.GetReferceKey(FindSlot(position), "heroModelRoot") is { ChildCount: > 0 } root ? root.GetChild(0) : null;

    /// <summary>The board's entry for an object that is named after its unit.</summary>
    private CompoundHero? ReadFigure(SceneObject go) =>
        ulong.TryParse(go.Name, CultureInfo.InvariantCulture, out ulong unit) ? heroes.GetValueOrDefault(unit) : null;

    /// <summary>A merge has the figure, so the hand can't.</summary>
    private bool IsBusy(SceneObject go) => IsSliding(go) || ReadFigure(go) is { } figure && merging.Contains(figure.guid);
}
