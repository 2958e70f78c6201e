using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>The chest by the road. It sleeps until somebody touches it, or until the camera comes by while chests open by themselves.</summary>
public sealed class BoxReward
{
    private const int OpenMilliseconds = 2000;

    /// <summary>Half as large as it was drawn: it must not hide who passes by.</summary>
    private const float Scale = 0.56f;

    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly SceneObject? camera = EXTool.GetBattleCollectorObj("CameraRoot");

    private SceneObject? box;
    private SceneObject? touchArea;
    private SkeletonAnimation? animation;
    private double rewardNumber;
    private DropItemAniType rewardType;
    private bool rewarded;

    private string Clips => rewardType switch
    {
        DropItemAniType.Gold => "jinbi",
        DropItemAniType.LingHun => "linghun",
        DropItemAniType.MoNeng => "moneng",
        DropItemAniType.ZhuanShi => "zhuanshi",
        _ => "",
    };

    public void OnInit(SceneObject obj, double number, DropItemAniType type)
    {
        (box, rewardNumber, rewardType) = (obj, number, type);
        animation = obj.GetComponent<SkeletonAnimation>();
        obj.Transform.LocalScale = new Vector3(Scale);
        if (animation is null)
            return;
        animation.Pace = Pace.Battle;
        animation.Player?.SetAnimation(0, Clips + "_idle", loop: true);
        // Its feet stand at its place, so what can be touched lies above.
        var size = animation.FigureBounds.Size;
        touchArea = new SceneObject("touch", obj) { Layer = obj.Layer };
        touchArea.Transform.LocalPosition = new Vector3(0, size.Y / 2, 0);
        touchArea.AddComponent<HitArea>().Size = size;
    }

    public void OnUpdate()
    {
        if (rewarded || !box.Exists())
            return;
        bool isPassed = camera.Exists() && camera.Transform.LocalPosition.X >= box.Transform.LocalPosition.X;
        if ((compoundModel.boxTime > 0 && isPassed) || IsTouched())
            ShowReward().Forget();
    }

    /// <summary>Pays at once, and then shows it.</summary>
    public async Task ShowReward()
    {
        if (rewarded || !box.Exists())
            return;
        rewarded = true;
        HotFixMode.GameModel.GetModel<PlayerModel>().ChangeCoinNmber((CoinEnum)rewardType, rewardNumber, DropOriType.Box);
        HotFixMode.Audio.PlayUISound("box.wav");
        animation?.Player?.SetAnimation(0, Clips + "_lingqu", loop: false);
        var place = box.Transform.Position;
        await GameEngine.Current.Scheduler.Delay(OpenMilliseconds, Pace.Battle);
        ViewNews.ShowDropItem.Raise(this, ((int)rewardType, place, rewardNumber, (int)DropOriType.Box));
        End();
    }

    public void End()
    {
        if (box.Exists())
            box.DestroyNow();
    }

    private bool IsTouched() =>
        touchArea is not null && GameEngine.Current.Pointer is { IsHeld: true } pointer && HotFixMode.Camera.IsAreaAt(pointer.Position, touchArea);
}
