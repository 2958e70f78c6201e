namespace HotFix.Kestrav;

public sealed partial class ArenaFightView
{
    /// <summary>One side of a fight: who it is, and how much health all of its devils have left. A second bar follows the first.</summary>
    public sealed class ArenaHpItem
    {
        private const float changeTime = 0.5f;
        private const int Robot = 1;

        private readonly SceneObject go;
        private readonly UISlicedFilledImage? hp;
        private readonly UISlicedFilledImage? floor;
        private readonly int type;

        /// <summary>What the second bar still has to show, and when.</summary>
        private readonly Queue<(float Time, float Fill)> trail = new();

        private long maxHp;
        private long curHp;
        private float startFill = 1;
        private float lastFill = 1;
        private float curFill = 1;
        private float time;
        private float clock;
        private bool mUpdate;

        /// <param name="type">0 for the player's side, 1 for the rival's.</param>
        public ArenaHpItem(SceneObject go, int type, Msg_ArenaOpenAck data)
        {
            (this.go, this.type) = (go, type);
            hp = EXTool.GetReferceKey<UISlicedFilledImage>(go, "hp");
            floor = EXTool.GetReferceKey<UISlicedFilledImage>(go, "floor");
            EXTool.SetText(go, "name", type == 0 ? HotFixMode.GameModel.GetModel<PlayerModel>().roleName
                : (data.robot == Robot ? data.robotdata?.name : data.playerdata?.name) ?? "");
            EXTool.SetText(go, "ranking", ArenaWidgets.GetRank(type == 0 ? data.rank : data.ranktarget, ArenaWidgets.CountPeople(data)));
            ShowAtOnce();
        }

        /// <summary>Reckons the side anew and shows it at once.</summary>
        /// <param name="lessVal">1 at the start of a fight, else the part of everybody's health that was taken away.</param>
        public void CalculationHpParameter(float lessVal)
        {
            maxHp = lessVal < 1 && maxHp > 0 ? (long)((1 - lessVal) * maxHp) : HotFixMode.Character.GetCharactersListStandPoint(type).Sum(static who => Math.Max(0, who.m_MaxHp));
            curFill = GetFill();
            ShowAtOnce();
        }

        /// <summary>Somebody of this side was hit or healed.</summary>
        public void HandleHpChange()
        {
            (startFill, curFill, time, mUpdate) = (lastFill, GetFill(), 0, true);
        }

        public void OnUpdate()
        {
            float passed = GameEngine.Current.Clock.DeltaTime;
            clock += passed;
            while (trail.TryPeek(out var next) && next.Time <= clock)
                floor?.fillAmount = trail.Dequeue().Fill;
            if (!mUpdate)
                return;
            time += passed;
            mUpdate = time < changeTime;
            lastFill = mUpdate ? startFill + ((curFill - startFill) * time / changeTime) : curFill;
            RefreshHp();
            trail.Enqueue((clock + changeTime, lastFill));
        }

        private float GetFill()
        {
            curHp = HotFixMode.Character.GetCharactersListStandPoint(type).Sum(static who => Math.Max(0, who.hp));
            return maxHp == 0 ? 0 : (float)((double)curHp / maxHp);
        }

        private void ShowAtOnce()
        {
            (lastFill, startFill, mUpdate) = (curFill, curFill, false);
            trail.Clear();
            RefreshHp();
            floor?.fillAmount = lastFill;
        }

        private void RefreshHp()
        {
            hp?.fillAmount = lastFill;
            EXTool.SetText(go, "hptxt", ArenaWidgets.ToPercent(Math.Clamp(lastFill, 0, 1), 1));
        }
    }
}
