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
    private const float FadeSeconds = 0.6f;

    private readonly List<DamageShowItem> transList = [];

    /// <param name="text">Fades when the number rises.</param>
    /// <param name="ceiling">The height above which the battle ends.</param>
    public void AddItem(SceneObject number, Text text, float ceiling) => transList.Add(new DamageShowItem(number, text, ceiling));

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
            place.MoveLocalY(Math.Max(place.LocalPosition.Y, Math.Min(place.LocalPosition.Y + Rise, item.Ceiling)), RiseSeconds);
            item.Text.FadeTo(0, FadeSeconds).At(Pace.Battle);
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

    private sealed class DamageShowItem(SceneObject obj, Text text, float ceiling)
    {
        public SceneObject Obj { get; } = obj;

        public Text Text { get; } = text;

        public float Ceiling { get; } = ceiling;

        public float Time { get; set; }

        public float StopTime { get; set; }

        public int Index { get; set; }
    }
}
