/*
 * Checks that cloning a branch of the scene redirects references within the branch to the copied
 * objects and leaves references to the outside as they were. The one test builds a row with a
 * button inside and a list outside, links them through reference tables and through the properties
 * of Links, and then compares the copy with both.
 */
using System.Numerics;

namespace EngineTests;

public sealed class CloneTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void A_copy_refers_to_its_own_parts_and_keeps_what_lies_outside()
    {
        var list = new SceneObject("list");
        var row = new SceneObject("row", list);
        row.SetActive(false);
        row.Transform.AnchoredPosition = new Vector2(3, 4);
        var button = new SceneObject("button", row);
        button.AddComponent<ReferenceCollector>().Add("row", row);
        // The key ends in a space, which the copy has to keep for the lookup below to succeed.
        row.AddComponent<ReferenceCollector>().Add("button ", button);
        var links = row.AddComponent<Links>();
        links.Inner = button;
        links.Outer = list;
        // One list holds an inner and an outer object, so the copy must decide element by element.
        links.Both = [button.Transform.Owner, list];
        links.Enabled = false;

        var copy = row.Clone();

        Assert.Equal("row(Clone)", copy.Name);
        // The copy joins the same parent, right behind its source at index 0.
        Assert.Same(copy, list.GetChild(1));
        Assert.False(copy.ActiveSelf);
        Assert.Equal(new Vector2(3, 4), copy.Transform.AnchoredPosition);
        var twin = copy.GetComponent<ReferenceCollector>()!.Get<SceneObject>("button ")!;
        Assert.Same(copy.GetChild(0), twin);
        Assert.Same(copy, twin.GetComponent<ReferenceCollector>()!.GetObject("row"));
        var copied = copy.GetComponent<Links>()!;
        Assert.Same(twin, copied.Inner);
        Assert.Same(list, copied.Outer);
        Assert.Equal([twin, list], copied.Both);
        Assert.False(copied.Enabled);
        // The copy is complete when its components hear of their creation.
        Assert.Same(twin, copied.InnerWhenCreated);
    }

    private sealed class Links : Component
    {
        public SceneObject? Inner { get; set; }
        public SceneObject? Outer { get; set; }
        public List<SceneObject> Both { get; set; } = [];
        public SceneObject? InnerWhenCreated { get; private set; }

        /// <summary>
        /// Keeps what Inner was at this moment. Were references redirected only after this call,
        /// the copy would hold something other than its own button here.
        /// </summary>
        protected override void OnCreated() => InnerWhenCreated = Inner;
    }
}
