using System.Numerics;

namespace EngineTests;

/// <summary>
/// An engine driven by hand: a test moves its clock, points at objects and types. Pointing at something that the player couldn't
/// reach, because it is hidden or lies under something else, fails the test.
/// </summary>
public sealed class EngineDriver : IDisposable
{
    /// <summary>Exact in binary, so that sums of frames meet the times that tests name.</summary>
    public const double FrameTime = 1 / 64.0;

    private readonly List<string> errors = [];

    /// <summary>Drives a new engine, or one that the game under test made.</summary>
    public EngineDriver(GameEngine? engine = null)
    {
        Log.Written += NoteError;
        Engine = engine ?? new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        Root = Engine.Scene.Find("UICamera") ?? CreateCamera();
    }

    public GameEngine Engine { get; }

    /// <summary>The object "UICamera", which fills the screen.</summary>
    public SceneObject Root { get; }

    /// <summary>What was logged as an error or exception; a test that expects some clears the list.</summary>
    public IList<string> Errors => errors;

    /// <summary>Called before each frame, to let others keep up with the game's clock.</summary>
    public Action? BeforeFrame { get; init; }

    public void Frames(int count = 1)
    {
        for (int i = 0; i < count; i++)
            RunFrame(FrameTime);
    }

    /// <summary>Runs a frame that took so many seconds.</summary>
    public void RunFrame(double time)
    {
        BeforeFrame?.Invoke();
        Engine.RunFrame(time);
        Engine.EndFrame();
    }

    public void Seconds(double seconds) => Frames((int)Math.Round(seconds / FrameTime));

    /// <summary>Runs frames until work that also uses files and other threads is done, and returns its outcome or throws its error.</summary>
    public T Finish<T>(Task<T> work)
    {
        for (int frames = 0; !work.IsCompleted; frames++)
        {
            if (frames > 10_000)
                throw new TimeoutException("The work doesn't end");
            Frames();
            if (!work.IsCompleted)
                Thread.Sleep(1);
        }
        return work.GetAwaiter().GetResult();
    }

    public void Click(SceneObject target)
    {
        Press(target);
        Release();
    }

    public void Press(SceneObject target)
    {
        var point = GetReachablePoint(target);
        Engine.Pointer.Move(point);
        Engine.Pointer.Press(point);
        Frames();
    }

    public void Release()
    {
        Engine.Pointer.Release(Engine.Pointer.Position);
        Frames();
    }

    /// <summary>Presses on the object, moves that way in several frames, and lets go.</summary>
    public void Drag(SceneObject target, Vector2 way, int frames = 10) => Drag(GetReachablePoint(target), GetPoint(target) + way, frames);

    public void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        Engine.Pointer.Move(from);
        Engine.Pointer.Press(from);
        Frames();
        MovePointer(to, frames);
        Release();
    }

    public void MovePointer(Vector2 to, int frames = 1)
    {
        var from = Engine.Pointer.Position;
        for (int i = 1; i <= frames; i++)
        {
            Engine.Pointer.Move(Vector2.Lerp(from, to, i / (float)frames));
            Frames();
        }
    }

    /// <summary>Types into the field that has the keyboard.</summary>
    public void Type(string text)
    {
        if (Engine.TextInput.Receiver is null)
            throw new InvalidOperationException($"Nobody takes the text \"{text}\"");
        Engine.TextInput.Write(text);
        Frames();
    }

    public void PressKey(EditKey key, bool selects = false, bool byWord = false)
    {
        Engine.TextInput.Press(key, selects, byWord);
        Frames();
    }

    /// <summary>The middle of the object as a point of the screen.</summary>
    public Vector2 GetPoint(SceneObject target)
    {
        var camera = Engine.DrawList.GetCamera(target) ?? throw new InvalidOperationException($"No camera shows \"{target.Name}\"");
        var middle = target.Transform.TransformPoint(target.Transform.Rect.Center);
        return camera.WorldToScreen(new Vector3(middle, target.Transform.WorldDepth));
    }

    /// <summary>Writes what the player sees to a PNG file, to be looked at.</summary>
    public void SavePicture(string path)
    {
        using var picture = new Picture(Engine);
        picture.Save(path);
    }

    public void Dispose()
    {
        Engine.Dispose();
        Log.Written -= NoteError;
        if (errors.Count > 0)
            throw new InvalidOperationException("Errors were logged: " + string.Join("\n", errors));
    }

    private Vector2 GetReachablePoint(SceneObject target)
    {
        if (!target.ActiveInHierarchy)
            throw new InvalidOperationException($"\"{target.Name}\" is hidden");
        var point = GetPoint(target);
        var touched = Engine.DrawList.Pick(point)?.Owner;
        for (var current = touched; current is not null; current = current.Parent)
            if (current == target)
                return point;
        throw new InvalidOperationException($"A touch on \"{target.Name}\" meets {(touched is null ? "nothing" : $"\"{touched.Name}\"")}");
    }

    private void NoteError(LogLine line)
    {
        if (line.Kind is LogKind.Error or LogKind.Exception)
            errors.Add($"{line.Message}\n{line.Stack}");
    }

    private static SceneObject CreateCamera()
    {
        var camera = new SceneObject("UICamera");
        camera.Transform.SizeDelta = Screen.Size;
        camera.AddComponent<Camera>();
        return camera;
    }
}
