/*
 * Moves one scene object, a frame at a time, from where it stood at construction to the target.
 * The owner calls OnUpdate until it returns true; by then End has marked the flight finished and
 * destroyed the flyer, so OnUpdate must not be called again. The way picks FlyStraight or
 * FlyCurve, while droptype, oriType and number are only carried along for the owner.
 */
using System.Numerics;

namespace HotFix.Kestrav;

public sealed partial class MainView
{
    /// <summary>Something that flies from the fight to where it is counted: straight, or in one of three curves that fan out and meet.</summary>
    public sealed class DropItemFlyShow(SceneObject flyer, Vector2 target, DropItemAniType droptype, DropOriType oriType, double number, DropItemFlyShow.DropFlyAniType way)
    {
        private const float speed = 700;
        private const float Near = 2;
        private const float CurveTime = 1.5f;
        private const float Rest = 0.2f;

        private readonly Vector2 oriPos = new(flyer.Transform.Position.X, flyer.Transform.Position.Y);
        private float tick;

        public enum DropFlyAniType
        {
            /// <summary>
            /// FlyCurve computes with these numbers: value minus 2 is the starting sideways speed,
            /// so -2, -1 and 0.
            /// </summary>
            LeftFly = 0,
            MiddleFly = 1,
            RightFly = 2,
            Line = 3,
        }

        public DropItemAniType droptype { get; } = droptype;

        public DropOriType oriType { get; } = oriType;

        public double number { get; } = number;

        public bool isFinished { get; private set; }

        /// <summary>Moves on by a frame; true when it has arrived.</summary>
        public bool OnUpdate()
        {
            tick += GameEngine.Current.Clock.DeltaTime;
            if (way == DropFlyAniType.Line ? !FlyStraight() : !FlyCurve())
                return false;
            End();
            return true;
        }

        public void End()
        {
            isFinished = true;
            if (flyer.Exists())
                flyer.Destroy();
        }

        private bool FlyStraight()
        {
            var place = new Vector2(flyer.Transform.Position.X, flyer.Transform.Position.Y);
            var left = target - place;
            float step = speed * GameEngine.Current.Clock.DeltaTime;
            // The last step lands on the target instead of overshooting, which also keeps
            // Normalize from a zero vector.
            place = left.Length() <= step ? target : place + Vector2.Normalize(left) * step;
            flyer.Transform.Position = new Vector3(place, 0);
            return Vector2.Distance(place, target) < Near;
        }

        /// <summary>Steadily up, and to the side ever faster; the three start with different sideways speeds.</summary>
        private bool FlyCurve()
        {
            if (tick < CurveTime)
            {
                float sideways = (int)way - 2;
                // Solved so that the sideways way is complete at CurveTime. With the target 300 to
                // the right, LeftFly gets (300 + 3) * 2 / 2.25, about 269; at 1.5 seconds that
                // makes -3 + 303 = 300.
                float acceleration = (target.X - oriPos.X - CurveTime * sideways) * 2 / CurveTime / CurveTime;
                flyer.Transform.Position = new Vector3(
                    oriPos.X + tick * sideways + tick * tick * acceleration / 2, oriPos.Y + tick * (target.Y - oriPos.Y) / CurveTime, 0);
            }
            // It is no longer moved during Rest, and finishes at 1.7 seconds.
            return tick >= CurveTime + Rest;
        }
    }
}
