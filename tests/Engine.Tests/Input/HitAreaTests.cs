/*
 * Checks which hit areas a camera finds under a screen point, and in what order. AddCamera masks a
 * camera to one layer, AddArea places areas by layer, and FindAreas is asked directly, with no
 * pointer events or frames. xUnit builds a new instance for each test, so every test starts with
 * its own engine.
 */
using System.Numerics;

namespace EngineTests;

public sealed class HitAreaTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void A_ray_meets_areas_below_whatever_is_drawn_above_them()
    {
        var battle = AddCamera("Camera", RenderLayers.Battle, zoom: 100);
        var chest = AddArea("chest", RenderLayers.Battle, new Vector2(2, 1), new Vector2(1, 1));
        AddArea("board", RenderLayers.UI, Vector2.Zero, Screen.Size);
        var cover = new SceneObject("cover");
        cover.Transform.SizeDelta = Screen.Size;
        cover.AddComponent<Image>();

        // The chest spans 1.5 to 2.5 across and 0.5 to 1.5 up. At zoom 100 that is 150 to 250 and
        // 50 to 150 from the middle of the screen, so 240 hits and 260 misses. The board fills the
        // screen, but its layer isn't in the camera's mask.
        Assert.Equal([chest], battle.FindAreas(Screen.Center + new Vector2(240, 60)));
        Assert.Empty(battle.FindAreas(Screen.Center + new Vector2(260, 60)));
    }

    [Fact]
    public void The_nearest_area_comes_first_and_a_hidden_one_never()
    {
        var camera = AddCamera("Camera", RenderLayers.Battle, zoom: 1);
        camera.Transform.LocalPosition = new Vector3(0, 0, -10);
        var near = AddArea("near", RenderLayers.Battle, Vector2.Zero, new Vector2(10, 10));
        var far = AddArea("far", RenderLayers.Battle, Vector2.Zero, new Vector2(10, 10));
        // Seen from the camera at -10, this area is 15 away and the near one 10.
        far.Transform.LocalPosition = new Vector3(0, 0, 5);
        AddArea("hidden", RenderLayers.Battle, Vector2.Zero, new Vector2(10, 10)).SetActive(false);

        Assert.Equal([near, far], camera.FindAreas(Screen.Center));
    }

    private static Camera AddCamera(string name, int layer, float zoom)
    {
        var camera = new SceneObject(name).AddComponent<Camera>();
        camera.Mask = 1 << layer;
        camera.Zoom = zoom;
        return camera;
    }

    private static SceneObject AddArea(string name, int layer, Vector2 place, Vector2 size)
    {
        var owner = new SceneObject(name) { Layer = layer };
        owner.Transform.LocalPosition = new Vector3(place, 0);
        owner.AddComponent<HitArea>().Size = size;
        return owner;
    }
}
