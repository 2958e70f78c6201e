using System.Numerics;

namespace HotFix.Kestrav.Battle;

public sealed partial class SkillShowPlug
{
    /// <summary>An effect that flies straight ahead until it meets the nearest target, or has passed it.</summary>
    public sealed class FlyerShowPlug
    {
        private const float minDis = 0.5f;
        private const float flyMaxTime = 10;

        private readonly SceneObject flyObj;
        private readonly Action<FlyerShowPlug> del;
        private readonly float speed;
        private readonly float? targetX;
        private readonly bool rightDirection;
        private float tick;

        /// <param name="fixPos">Where it starts, relative to its object's place and in its own direction.</param>
        public FlyerShowPlug(List<Character> targets, SceneObject flyObj, Action<FlyerShowPlug> onAttackDel, float flyerSpeed, Vector3 fixPos)
        {
            (this.flyObj, del, speed) = (flyObj, onAttackDel, flyerSpeed);
            float start = flyObj.Transform.Position.X;
            targetX = targets.MinBy(target => MathF.Abs(target.worldPos.X - start))?.worldPos.X;
            rightDirection = flyObj.Transform.LocalEulerAngles.Y == 0;
            flyObj.Transform.LocalPosition += rightDirection ? fixPos : fixPos with { X = -fixPos.X };
        }

        public bool IsGone => !flyObj.Exists();

        public void OnUpdate()
        {
            float step = GlobalVariable.battleDeltaTime;
            tick += step;
            flyObj.Transform.LocalPosition += new Vector3((rightDirection ? speed : -speed) * step, 0, 0);
            float x = flyObj.Transform.Position.X;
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
