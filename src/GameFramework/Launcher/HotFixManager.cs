using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Runtime.Loader;

namespace GameFramework.Kestrav;

/// <summary>
/// Hosts the game logic: a code module that comes in a bundle, so that an update can replace it. It runs in a load context of
/// its own and hears of frames, focus, platform events and the end through the callbacks that it installs here.
/// </summary>
public sealed class HotFixManager : GameFrameworkModule, IUpdate, IFixedUpdate, ILateUpdate
{
    private const string EntryClass = "HotFix.Kestrav.HotFixMode";

    private readonly Lock logGate = new();
    private Assembly? module;
    private object? entity;
    private List<Type>? types;
    private string? lastLogString;

    public Action? Update;
    public Action? FixedUpdate;
    public Action? LateUpdate;
    public Action? Close;
    public Action<bool>? OnApplicationFocusAction;
    public Action<string>? SdkEventNotifyAction;

    /// <summary>Takes the message, stack and <see cref="LogKind"/> of each error, on the thread that logged it.</summary>
    public Action<string, string, int>? LogStack;

    /// <summary>Turns the module's bytes and symbols into code. A host that has the game logic compiled in answers with that.</summary>
    public static Func<byte[], byte[]?, Assembly> LoadModule { get; set; } = LoadIntoOwnContext;

    /// <summary>Every type of the game logic, from which it makes its models and states; empty before it is loaded.</summary>
    public IReadOnlyList<Type> GetHotFixTypes => module is null ? [] : types ??= [.. module.GetTypes()];

    /// <summary>Loads the module and makes its entry object, which starts the game logic.</summary>
    public void LoadHotfixAssembly(byte[] dllDatas, byte[]? pdbDatas)
    {
        module = LoadModule(dllDatas, pdbDatas);
        TemplateElements.Register(module);
        var entry = module.GetType(EntryClass) ?? throw new VarnokException("热更新实例化失败:" + EntryClass);
        entity = Activator.CreateInstance(entry, nonPublic: true);
        if (GameMode.Instance.SubmitLog)
            Log.Written += EngineLogHandler;
    }

    public void OnUpdate() => Update?.Invoke();

    public void OnFixedUpdate() => FixedUpdate?.Invoke();

    public void OnLateUpdate() => LateUpdate?.Invoke();

    public void OnApplicationFocus(bool focus) => OnApplicationFocusAction?.Invoke(focus);

    public void SDKEventNotify(string notify) => SdkEventNotifyAction?.Invoke(notify);

    public override void OnClose()
    {
        Log.Written -= EngineLogHandler;
        Guard.Run(this, static m => m.Close?.Invoke());
        entity = null;
        module = null;
        types = null;
    }

    private void EngineLogHandler(LogLine line)
    {
        lock (logGate)
        {
            if (line.Message == lastLogString)
                return;
            lastLogString = line.Message;
        }
        if (line.Kind is LogKind.Warning or LogKind.Info)
            return;
        LogStack?.Invoke(line.Message, line.Stack, (int)line.Kind);
    }

    private static Assembly LoadIntoOwnContext(byte[] dll, byte[]? symbols)
    {
        var context = new AssemblyLoadContext("HotFix");
        // The server that came with the program brings the same module, compiled in advance. After an update it is another one.
        string compiled = Path.Combine(AppContext.BaseDirectory, "server", "HotFix.dll");
        if (File.Exists(compiled) && ReadIdentity(File.OpenRead(compiled)) == ReadIdentity(new MemoryStream(dll)))
            return context.LoadFromAssemblyPath(compiled);
        using var code = new MemoryStream(dll);
        using var debug = symbols is null ? null : new MemoryStream(symbols);
        return context.LoadFromStream(code, debug);
    }

    /// <summary>The number that the compiler gives to a module: another one for any other code.</summary>
    private static Guid ReadIdentity(Stream module)
    {
        using var file = new PEReader(module);
        var content = file.GetMetadataReader();
        return content.GetGuid(content.GetModuleDefinition().Mvid);
    }
}
