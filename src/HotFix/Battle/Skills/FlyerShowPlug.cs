using System.Numerics;

namespace HotFix.Kestrav.Battle;

public sealed partial class SkillShowPlug
{
    /// <summary>An effect that flies straight ahead until it meets the nearest target, or has passed it.</summary>
    public sealed class FlyerShowPlug
    {
        private const float minDis = 0.5f;
        private const float flyMaxTime = 10;
        private const float Slowest = 0.3f, Quickest = 3;

        private readonly SceneObject flyObj;
        private readonly Action<FlyerShowPlug> del;
        private readonly float speed;
        private readonly float? targetX;
        private readonly bool rightDirection;

        /// <summary>How much quicker it is drawn than it flies, so that it is seen to arrive when it does.</summary>
        private readonly float pace = 1;

        /// <summary>Where the rules see it.</summary>
        private float x;

        private float tick;

        /// <param name="fixPos">Where it starts, relative to its object's place and in its own direction.</param>
        /// <param name="aside">How far from his place its sender is drawn.</param>
        public FlyerShowPlug(List<Character> targets, SceneObject flyObj, Action<FlyerShowPlug> onAttackDel, float flyerSpeed, Vector3 fixPos, float aside = 0)
        {
            (this.flyObj, del, speed) = (flyObj, onAttackDel, flyerSpeed);
            x = flyObj.Transform.Position.X - aside;
            var target = targets.MinBy(target => MathF.Abs(target.pos.X - x));
            targetX = target?.pos.X;
            rightDirection = flyObj.Transform.LocalEulerAngles.Y == 0;
            var way = rightDirection ? fixPos : fixPos with { X = -fixPos.X };
            flyObj.Transform.LocalPosition += way;
            x += way.X;
            if (target is not null && MathF.Abs(target.pos.X - x) > minDis)
                pace = Math.Clamp((target.worldPos.X - flyObj.Transform.Position.X) / (target.pos.X - x), Slowest, Quickest);
        }

        public bool IsGone => !flyObj.Exists();

        public void OnUpdate()
        {
            float step = GlobalVariable.battleDeltaTime;
            tick += step;
            float way = (rightDirection ? speed : -speed) * step;
            flyObj.Transform.LocalPosition += new Vector3(way * pace, 0, 0);
            x += way;
            if (targetX is { } goal && (MathF.Abs(goal - x) <= minDis || (rightDirection ? x > goal : x < goal)))
                Trigger();
            else if (tick >= flyMaxTime)
                OnDestroy();
        }

        public void OnDestroy()
        {
            if (flyObj.Exists())
                flyObj.DestroyNow();
        }

        private void Trigger()
        {
            del(this);
            OnDestroy();
        }
    }

    /// <summary>Plays an effect that is a skeleton. One that doesn't loop ends with its clip.</summary>
    private sealed class EffectSkeletonAni
    {
        private const string Clip = "animation";
        private const int Layer = 100;

        private readonly SceneObject obj;

        public EffectSkeletonAni(SceneObject obj, bool isLoop)
        {
            this.obj = obj;
            if (obj.GetComponent<SkeletonAnimation>() is not { Player: { } player } animation)
                return;
            animation.Pace = Pace.Battle;
            animation.SortingOrder = Layer;
            player.SetAnimation(0, Clip, isLoop);
            if (!isLoop)
                player.Completed += SkeletonPlayCompletedDestroy;
        }

        private void SkeletonPlayCompletedDestroy(SkeletonTrack track) => obj.Destroy();
    }
}
