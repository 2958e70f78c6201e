namespace HotFix.Kestrav.Battle;

/// <summary>Lets numbers of one kind pulse, stand and rise.</summary>
/// <param name="scaleTime">Battle seconds from pulse to pulse, and how long each takes.</param>
/// <param name="stopInterval">Battle seconds that a number stands after its last pulse.</param>
/// <param name="scaleCircleTimes">How often it pulses.</param>
/// <param name="scaleAfterTime">The size of every second pulse.</param>
internal sealed class DamageShowController(float scaleTime, float stopInterval, int scaleCircleTimes, float scaleAfterTime)
{
    private const float Rise = 120;
    private const float RiseSeconds = 1.5f;

    private readonly List<DamageShowItem> transList = [];

    /// <summary>Numbers that don't rise yet.</summary>
    public int Count => transList.Count;

    public void AddItem(SceneObject number) => transList.Add(new DamageShowItem(number));

    public void OnUpdate()
    {
        float step = GlobalVariable.battleDeltaTime;
        for (int i = transList.Count - 1; i >= 0; i--)
            if (!transList[i].Obj.Exists() || !Pulse(transList[i], step))
                transList.RemoveAt(i);
    }

    public void OnDestroy()
    {
        foreach (var item in transList)
            if (item.Obj.Exists())
                item.Obj.DestroyNow();
        transList.Clear();
    }

    /// <summary>False once the number rises by itself.</summary>
    private bool Pulse(DamageShowItem item, float step)
    {
        var place = item.Obj.Transform;
        if (item.Index >= scaleCircleTimes)
        {
            item.StopTime += step;
            if (item.StopTime < stopInterval)
                return true;
            place.MoveLocalY(place.LocalPosition.Y + Rise, RiseSeconds);
            return false;
        }
        item.Time += step;
        if (item.Time < scaleTime)
            return true;
        item.Time = 0;
        item.Index++;
        place.ScaleTo(item.Index % 2 == 1 ? 1 : scaleAfterTime, scaleTime);
        return true;
    }

    private sealed class DamageShowItem(SceneObject obj)
    {
        public SceneObject Obj { get; } = obj;

        public float Time { get; set; }

        public float StopTime { get; set; }

        public int Index { get; set; }
    }
}
