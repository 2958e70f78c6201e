namespace HotFix.Kestrav;

using static UINotifyEventArg;

public sealed partial class CompoundModel
{
    /// <summary>The summon energy, which fills up point by point, and the helpers of the merge board.</summary>
    public sealed class CompoundController(CompoundModel compoundModel)
    {
        private const float AutoInterval = 0.6f;

        /// <summary>Seconds that have gone towards the next point.</summary>
        public float currentTime;

        /// <summary>Seconds that a point takes.</summary>
        public float compoundTime;

        /// <summary>How much faster points grow while the summons are sped up.</summary>
        public float accelerSpeedEffectValue;

        public float accelerSpeedNormalValue = 1;
        public float accelerSpeed = 1;

        /// <summary>The points that are there.</summary>
        public int curCount;

        public int compoundMax;

        /// <summary>The game summons and merges by itself.</summary>
        public bool isAuto;

        /// <summary>Seconds for which it still does.</summary>
        public long remainingTime;

        /// <summary>The summons are sped up.</summary>
        public bool isAccelerate;

        /// <summary>Seconds for which they still are.</summary>
        public long accelerateTime;

        /// <summary>The first summon goes out at once.</summary>
        private float interval = AutoInterval;
        private float autoCompoundUpdateTime;
        private float createAccelerateUpdateTime;

        public bool isMax => curCount >= compoundMax;

        public void Compound() => compoundModel.SendHeroCall();

        public void OnUpdate()
        {
            if (isAuto && TimedFunction.IsOver(ref remainingTime, ref autoCompoundUpdateTime))
                compoundModel.SendChangeTime(TimedFunction.Automatic, 0);
            if (isAccelerate && TimedFunction.IsOver(ref accelerateTime, ref createAccelerateUpdateTime))
                compoundModel.SendChangeTime(TimedFunction.FasterSummons, 0);
            Summon();
            Refill();
        }

        /// <summary>The switch and the pace that it stands for.</summary>
        internal void SetAccelerate(bool isOn)
        {
            isAccelerate = isOn;
            accelerSpeed = isOn ? accelerSpeedEffectValue : accelerSpeedNormalValue;
        }

        /// <summary>With room for more, a bar that stood full begins to fill for the new point.</summary>
        internal void SetMaximum(int count)
        {
            if (compoundMax != 0 && compoundMax < count && currentTime == compoundTime)
                currentTime = 0;
            compoundMax = count;
        }

        private void Summon()
        {
            if (!isAuto || curCount <= 0)
                return;
            interval += GameEngine.Current.Clock.DeltaTime;
            if (interval < AutoInterval)
                return;
            interval -= AutoInterval;
            if (compoundModel.capCurNum < compoundModel.heroMaxSize)
                compoundModel.SendHeroCall();
        }

        private void Refill()
        {
            if (isMax || !compoundModel.isUnlock)
                return;
            currentTime += GameEngine.Current.Clock.DeltaTime * accelerSpeed;
            if (currentTime < compoundTime)
                return;
            curCount++;
            compoundModel.SendViewEvent(UINotifyEvent.CompoundEnergyBarCurCountChange);
            currentTime = isMax ? compoundTime : 0;
            if (!isMax)
                compoundModel.SendViewEvent(UINotifyEvent.EffectPlay);
        }
    }
}
