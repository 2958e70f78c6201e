namespace HotFix.Kestrav;

public sealed partial class CompoundModel
{
    /// <summary>Counts for how long battles still run faster. Whether they do is <see cref="GlobalVariable.isOpenTimeScale"/>.</summary>
    public sealed class BattleAccelerate(CompoundModel compoundModel)
    {
        /// <summary>Seconds that are left.</summary>
        public long battleAcceleTime;

        private float timeSecond;

        /// <summary>The time is over; the server hears of it a second later.</summary>
        private bool delaySend;

        public void OnUpdate()
        {
            if (!GlobalVariable.isOpenTimeScale)
                return;
            if (battleAcceleTime > 0)
                delaySend = false;
            if (!delaySend && !TimedFunction.IsOver(ref battleAcceleTime, ref timeSecond))
                return;
            delaySend = true;
            timeSecond += GameEngine.Current.Clock.DeltaTime;
            if (timeSecond < 1)
                return;
            timeSecond -= 1;
            delaySend = false;
            compoundModel.SendChangeTime(TimedFunction.FasterBattles, 0);
        }
    }
}
