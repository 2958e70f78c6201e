namespace HotFix.Kestrav.Battle;

public sealed class BoxReward
{
    private SceneObject? box;

    public void OnInit(SceneObject obj, double rewardNumber, DropItemAniType rewardType) => box = obj;

    public void OnUpdate() { }

    public void End()
    {
        if (box.Exists())
            box.DestroyNow();
    }
}
