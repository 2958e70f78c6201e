/*
 * Moves the disc of the wheel and what goes with it: the whirl, the light on the pointed sector,
 * the hopping rewards and the lamps. Turn starts the rotation and waits for its end, while
 * OnUpdate reads the disc's angle in between and derives the effects from it; isPlay joins the
 * two. The resting angle is kept in the model, so a window opened later starts where the last spin
 * ended.
 */
namespace HotFix.Kestrav;

public sealed partial class TurntableView
{
    /// <summary>Turns the disc in the middle until the devil's horn points at a sector. Lights and rewards follow the horn.</summary>
    private sealed class TurnLaunch
    {
        private const string EffectFolder = "Assets/Game/Bundle/Template/Effect/UI";
        private const int LoadingTime = 100;
        private const float launchDuration = 2.8f;
        private const float FullTurns = 3 * 360;

        /// <summary>He never points closer than this to the next sector.</summary>
        private const float Reach = WheelSector.Angle / 2f - 5;

        private const float LampAngle = 15;
        private const float FastestSpeed = 900;

        private readonly TurntableView view;
        private readonly SceneObject go;
        private readonly SceneObject pointed;
        private readonly Image whirl;
        private readonly SceneObject lamps;
        /// <summary>
        /// Null until LoadTurnEffect has put the figure in place, which the constructor doesn't
        /// wait for.
        /// </summary>
        private SkeletonGraphic? zhuanpanAni;
        private bool isPlay;
        private float lastAngle;
        private int sector;
        private float lampTime;

        public TurnLaunch(TurntableView view, SceneObject go)
        {
            (this.view, this.go) = (view, go);
            (pointed, whirl, lamps) = (view.Find("pointed")!, view.Find<Image>("whirl"), view.Find("lamps")!);
            go.Transform.Rotation = view.mTurntableModel.lastAngleZ;
            LoadTurnEffect(view.Find("UI_mowangzhuanpan")!).Forget();
        }

        /// <summary>He knows what is coming.</summary>
        public void Breathe() => EXTool.SkeletonAnimationCut(zhuanpanAni, "animation1", "animation2");

        /// <returns>False when the window was left meanwhile.</returns>
        public async Task<bool> Turn(int location)
        {
            // Locations count from 1 and the first is centred on angle 0. If a sector had 60
            // degrees, location 3 would lie at 120 and the random part would move the stop by up
            // to 25 either way.
            float angle = WheelSector.Angle * (location - 1) + (Random.Shared.NextSingle() * 2 - 1) * Reach;
            HotFixMode.Audio.PlayUISound("zhuanpan.wav");
            isPlay = true;
            // Measuring starts from where the disc stands, so the first speed holds nothing of an
            // earlier position.
            lastAngle = go.Transform.Rotation;
            whirl.Owner.SetActive(true);
            pointed.SetActive(true);
            if (!await go.Transform.RotateTo(angle + FullTurns, launchDuration))
                return false;
            // The full turns are taken off again. If they stayed, the next target, which adds the
            // same turns, could lie close to the resting angle and the disc would hardly move.
            view.mTurntableModel.lastAngleZ = go.Transform.Rotation = angle;
            isPlay = false;
            whirl.Owner.SetActive(false);
            Flash();
            EXTool.SkeletonAnimationCut(zhuanpanAni, "animation3", "idle");
            return true;
        }

        public void OnUpdate()
        {
            float time = GameEngine.Current.Clock.DeltaTime;
            // Speed is a share of FastestSpeed: 15 degrees in 0.02 seconds are 750 a second, or
            // about 0.83. A frame without time counts as standing still, which avoids a division
            // by zero.
            float speed = isPlay && time > 0 ? (go.Transform.Rotation - lastAngle) / time / FastestSpeed : 0;
            lastAngle = go.Transform.Rotation;
            // Comes before the return below, so that the lamps also blink while the disc rests.
            Blink(time, speed);
            if (!isPlay)
                return;
            whirl.Color = whirl.Color.WithAlpha(Math.Clamp(speed, 0, 1));
            // Rounding picks the sector whose centre is nearest, and the remainder drops whole
            // rounds. A resting angle may be slightly negative at the first sector, but stays
            // within half a sector and so rounds to 0.
            int passed = (int)MathF.Round(lastAngle / WheelSector.Angle) % TurntableConfig.Sectors;
            // Without this the reward would hop anew in each frame and not once per sector.
            if (passed == sector)
                return;
            sector = passed;
            pointed.Transform.Rotation = WheelSector.Angle * sector;
            view.turnMainRewards[sector].Hop(1.25f, 0.3f);
        }

        /// <summary>The lamps blink faster the faster he turns.</summary>
        private void Blink(float time, float speed)
        {
            // At rest the lamps change about every 0.6 seconds; at full speed time counts
            // sevenfold, which makes it about 0.09.
            lampTime += time * (1 + 6 * Math.Max(0, speed));
            if (lampTime < 0.6f)
                return;
            lampTime = 0;
            // Swaps between two positions: 0 becomes 15, and 15 becomes 0 again.
            lamps.Transform.Rotation = LampAngle - lamps.Transform.Rotation;
        }

        /// <summary>Lets the sector blink that was hit.</summary>
        private void Flash()
        {
            var light = pointed.GetComponent<Image>()!;
            light.FadeTo(0.1f, 0.16f).Swing(3).OnFinished(() => pointed.SetActive(false));
        }

        private async Task LoadTurnEffect(SceneObject effectRoot)
        {
            await GameEngine.Current.Scheduler.Delay(LoadingTime);
            var template = await HotFixMode.Resource.LoadAsset<SceneObject>(EffectFolder, "UI_mowangzhuanpan" + TemplateFormat.Extension);
            // The window may have gone during the delay or the loading, so the root is checked
            // before anything is put into it.
            if (template is null || !effectRoot.Exists())
                return;
            var effect = template.Clone(effectRoot);
            EXTool.SetDefaultState(effect);
            zhuanpanAni = EXTool.GetReferceKey<SkeletonGraphic>(effect, "figure");
        }
    }
}
