/*
 * Checks the life of scene objects and their components: which callbacks come, in which order, and
 * what happens when objects are hidden or destroyed at awkward moments. Probe writes its callbacks
 * into a list, while Shy and Killer cause trouble from within their own callbacks. Starting and
 * ticking need RunFrame, whereas creation, enabling and immediate destruction are heard without
 * it.
 */
namespace EngineTests;

public sealed class SceneObjectTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void Components_hear_of_inherited_activity_once()
    {
        var root = new SceneObject("root");
        var child = new SceneObject("child", root);
        var probe = child.AddComponent<Probe>();

        // Only changes of the effective state are told. Hiding the root disables the child; hiding
        // the child too changes nothing, nor does showing the root while the child is still
        // hidden. Showing the child enables it again. Its start waits for the first frame and
        // comes just before its first update.
        root.SetActive(false);
        child.SetActive(false);
        root.SetActive(true);
        child.SetActive(true);
        engine.RunFrame(0.1);
        child.DestroyNow();

        Assert.Equal("created enabled disabled enabled start update disabled destroyed", string.Join(' ', probe.Calls));
        Assert.False(probe.Exists());
    }

    [Fact]
    public void Destroying_at_once_frees_the_name_and_destroying_later_keeps_it_for_the_frame()
    {
        var root = new SceneObject("root");
        var now = new SceneObject("0", root);
        var later = new SceneObject("1", root);

        now.DestroyNow();
        later.Destroy();

        Assert.Null(root.Find("0"));
        Assert.Same(later, root.Find("1"));
        // An object destroyed with Destroy can still be found by name until the frame has been run
        // and ended.
        engine.RunFrame(0.1);
        engine.EndFrame();
        Assert.Null(root.Find("1"));
    }

    [Fact]
    public void A_component_that_destroys_its_neighbour_while_ticking_stops_its_tick()
    {
        var root = new SceneObject("root");
        var victim = new SceneObject("victim", root);
        // The killer's component is added before the probe, so it ticks first. Both have started
        // by then, which is why the probe hears its start but no update.
        var killer = new SceneObject("killer", root).AddComponent<Killer>();
        killer.Victim = victim;
        var probe = victim.AddComponent<Probe>();

        engine.RunFrame(0.1);
        // The killer destroys its victim again in this frame; the second time must neither throw
        // nor repeat the callbacks.
        engine.RunFrame(0.1);

        Assert.Equal("created enabled start disabled destroyed", string.Join(' ', probe.Calls));
    }

    [Fact]
    public void A_component_that_hides_itself_at_its_start_keeps_no_other_from_starting()
    {
        // Added first, so its hiding falls in the middle of the round of starts. The next
        // component must still start and update within that same frame.
        new SceneObject("shy").AddComponent<Shy>();
        var probe = new SceneObject("next").AddComponent<Probe>();

        engine.RunFrame(0.1);

        Assert.Equal("created enabled start update", string.Join(' ', probe.Calls));
    }

    private sealed class Probe : Component, IUpdate
    {
        public List<string> Calls { get; } = [];

        protected override void OnCreated() => Calls.Add("created");
        protected override void OnEnabled() => Calls.Add("enabled");
        protected internal override void OnStart() => Calls.Add("start");
        public void OnUpdate() => Calls.Add("update");
        protected override void OnDisabled() => Calls.Add("disabled");
        protected override void OnDestroyed() => Calls.Add("destroyed");
    }

    private sealed class Shy : Component
    {
        protected internal override void OnStart() => Owner.SetActive(false);
    }

    private sealed class Killer : Component, IUpdate
    {
        public SceneObject Victim { get; set; } = null!;

        public void OnUpdate() => Victim.DestroyNow();
    }
}
