using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Devils that are dragged from their battle positions, and what a placement changes on the screen.</summary>
internal sealed partial class BoardHand
{
    /// <summary>Where a devil was let go that leaves its position.</summary>
    private Vector3 endPostion;

    /// <summary>Lets the figure of a battle position be dragged.</summary>
    public void BindPosition(SceneObject figure)
    {
        var listener = UIEventListener.Get(figure, ClickSound);
        listener.onDragStart = BattleHeroDragStart;
        listener.onDrag = BattleHeroDrag;
        listener.onDragEnd = BattleHeroDragEnd;
    }

    /// <summary>The server has answered the last placement.</summary>
    public void AllowPlacing() => isUpDateBattleInfor = true;

    private void BattleHeroDragStart(SceneObject go, PointerEventData eventData)
    {
        if (!ulong.TryParse(go.Name, CultureInfo.InvariantCulture, out ulong unit) || !compoundModel.heroes.TryGetValue(unit, out var item))
        {
            go.DestroyNow();
            return;
        }
        curParent = go.Parent?.Parent?.Parent;
        (dragHero, beginPos) = (go, go.Transform.LocalPosition);
        if (go.Parent != board.allHero)
            go.SetParent(Find("curHeroItem"));
        FollowFromPosition(go, eventData.Position);
        go.Sequence().Append(go.Transform.ScaleTo(1.15f, 0.08f));
        ViewNews.BattleHeroStartDrag.Raise(this, item.pos);
    }

    private void BattleHeroDrag(SceneObject go, PointerEventData eventData)
    {
        if (go != dragHero)
            return;
        FollowFromPosition(go, eventData.Position);
        BattleTip(ulong.Parse(go.Name, CultureInfo.InvariantCulture), FindPosition(FindDropArea(go)));
    }

    private void BattleHeroDragEnd(SceneObject go, PointerEventData eventData)
    {
        if (go != dragHero)
            return;
        endPos = go.Transform.Position;
        ulong guid = ulong.Parse(go.Name, CultureInfo.InvariantCulture);
        go.Sequence().Append(go.Transform.ScaleTo(1, 0.08f));
        var area = FindDropArea(go);
        if (FindPosition(area) > 0 && board.heroes.GetValueOrDefault(guid) is { } figure)
            AddBattle(figure);
        else if (area?.Name != "compoundBG")
            SendBack();
        else if (!board.isUpdateBattle)
        {
            EXTool.TextTips("MainView_BetweenStages");
            SendBack();
        }
        else if (IsNeeded(guid))
        {
            EXTool.TextTips("MainView_1");
            SendBack();
        }
        else
        {
            compoundModel.SendAddPos(guid, 0, isDragBattleHero: true);
            // It hung below the finger by half of its height; the board places figures by their middle.
            endPostion = go.Transform.LocalPosition + new Vector3(0, go.Transform.Height / 2, 0);
        }
    }

    private static void FollowFromPosition(SceneObject go, Vector2 pointer) =>
        go.Transform.LocalPosition = DragRangeLimit(new Vector3(pointer * MainView.screenRatio - new Vector2(0, go.Transform.Height / 2), 0));

    private void SendBack()
    {
        if (dragHero is not null && curParent is not null)
            ViewNews.BattleHeroLeaveFail.Raise(this, (dragHero, curParent));
    }

    /// <summary>Somebody has to stand in front, and be awake.</summary>
    private bool IsNeeded(ulong unit)
    {
        bool IsFallen(ulong other) => board.uIBattlePlace?.bpDataDic.Values.Any(place => place.guid == other && place.IsDie) == true;
        return compoundModel.battleHero.Count <= 1 || !IsFallen(unit) && compoundModel.battleHero.Keys.Count(other => !IsFallen(other)) == 1;
    }

    /// <summary>Shows on the empty positions what a drop would do.</summary>
    private void BattleTip(ulong tipGuid, int tipPos) => ViewNews.BattlePosTip.Raise(this, (tipGuid, tipPos));

    /// <summary>Asks the server for the position that lies nearest to where the figure was dropped.</summary>
    private void AddBattle(CompoundHero ch)
    {
        int position = FindNearestPosition();
        bool isFromPosition = dragHero.Exists() && dragHero.Parent != board.allHero;
        if (position == 0 || isFromPosition && curParent?.Name == position.ToString(CultureInfo.InvariantCulture))
        {
            Decline(isFromPosition);
            return;
        }
        if (!isFromPosition && characterModel.CheckIsDevil(ch.heroId)
            && compoundModel.GetBattleHeros().Exists(other => other.heroid == ch.heroId && other.guid != ch.guid && other.pos != position))
        {
            Decline(isFromPosition);
            EXTool.TextTips("MainView_3");
            return;
        }
        if (!isUpDateBattleInfor)
        {
            Decline(isFromPosition);
            return;
        }
        isUpDateBattleInfor = false;
        compoundModel.SendAddPos(ch.guid, (uint)position, isFromPosition);
    }

    private void Decline(bool isFromPosition)
    {
        if (isFromPosition)
            SendBack();
        else
            SendViewEvent(UINotifyEvent.Back);
    }

    private int FindNearestPosition()
    {
        int nearest = 0;
        float distance = 10000;
        for (int i = 1; i <= BattlePlacesConfig.Count && board.uIBattlePlace is not null; i++)
        {
            float way = Vector3.Distance(board.uIBattlePlace.GetWidget(i).Transform.Position, endPos);
            if (way < distance)
                (nearest, distance) = (i, way);
        }
        return nearest;
    }

    /// <summary>Brings the screen in line with a placement that the server has agreed to.</summary>
    public void ChangePosition(ulong changeGuid, ulong guid, int beforePos, int battlePos)
    {
        switch (beforePos, battlePos)
        {
            case (not 0, not 0):
                ViewNews.SwitchBattlePlace.Raise(this, (beforePos, battlePos, dragHero));
                break;
            case (not 0, 0) when changeGuid == 0:
                // Whoever was in the hand last may be another one, who stands on his position again.
                bool isDropped = dragHero.Exists() && dragHero.Name == guid.ToString(CultureInfo.InvariantCulture) && dragHero.Parent != board.allHero;
                ShowOnBoard(guid, endPostion, isDropped && dragHero!.Parent == Find("curHeroItem"));
                if (isDropped)
                    dragHero!.DestroyNow();
                BattleEventArg.RaiseRemoveHero(board, guid);
                break;
            case (0, not 0):
                if (changeGuid != 0)
                    ShowOnBoard(changeGuid, beginPos);
                if (board.FindFigure(guid) is { } figure)
                {
                    figure.SetActive(false);
                    figure.Transform.LocalPosition = beginPos;
                }
                ViewNews.CloneNewHero.Raise(this, (changeGuid, guid));
                break;
        }
        board.Summons.UpdateHeroSizeView();
    }

    /// <param name="isDropped">The hand has put it there, so it merges with a partner in reach.</param>
    private void ShowOnBoard(ulong unit, Vector3 place, bool isDropped = false)
    {
        if (board.FindFigure(unit) is not { } figure)
            return;
        figure.SetActive(true);
        // After a broken line nobody was dragged, and the place isn't one of the board's.
        figure.Transform.LocalPosition = DragRangeLimit(place);
        board.ShowKind(unit);
        if (!isDropped || board.ReadFigure(figure) is not { } dropped || !board.Merges.GetClosestHero(dropped, type: 1))
            board.MakeRoom(figure);
    }
}
