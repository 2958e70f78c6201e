namespace HotFix.Kestrav;

/// <summary>The dialogs: outside the stack, one of each class, always on the middle layer.</summary>
public sealed partial class UIManager
{
    private const int SoundDelay = 100;

    private readonly Dictionary<Type, UIView> dialogs = [];

    /// <summary>What was asked for and still loads, by class with its parameters.</summary>
    private readonly List<(Type Type, object?[] Parameters)> coming = [];

    public delegate void DialogButtonCallback(DialogButton button);

    public enum DialogType
    {
        AutoClose = 0,
        OK = 1,
        OKCancel = 2,
        Devil = 3,
        PassiveActivate = 4,
        Arena = 5,
        Success = 6,

        /// <summary>The till that takes no money.</summary>
        Till = 7,
    }

    public enum DialogButton
    {
        OK = 0,
        Cancel = 1,
    }

    /// <summary>Opens a dialog with its text as the first parameter, or gives an open one the new text and answer.</summary>
    public Task PushDialog(DialogType type, DialogButtonCallback? call, params object?[] parameters) => type switch
    {
        // A tip never covers a special one.
        DialogType.AutoClose => dialogs.ContainsKey(typeof(SpecialTipView))
            ? Task.CompletedTask
            : PushDialog<AutoTipView>(call, parameters, "tips.wav", isShownAnew: true),
        DialogType.OK => PushDialog<DialogOKView>(call, parameters, "tanchuang.wav", isShownAnew: true),
        DialogType.OKCancel => PushDialog<DialogOKCancelView>(call, parameters, "tanchuang.wav", isShownAnew: true),
        DialogType.Devil => PushDialog<SpecialTipView>(call, [parameters[0], type], "tips.wav", isShownAnew: false),
        DialogType.Arena or DialogType.Till => PushDialog<SpecialTipView>(call, [parameters[0], type], "tanchuang.wav", isShownAnew: false),
        DialogType.PassiveActivate => PushDialog<PassiveActivate>(call, parameters, "tips.wav", isShownAnew: false, UILayer.Low),
        DialogType.Success => PushDialog<SuccessView>(call, parameters, "tanchuang.wav", isShownAnew: false),
        _ => Task.CompletedTask,
    };

    /// <summary>Asks the player a question with two answers: the text of a key, or the text itself when it is none.</summary>
    public void Ask(string text, Action yes, Action? no = null, DialogOKCancelViewType buttons = DialogOKCancelViewType.Normal) =>
        PushDialog(DialogType.OKCancel, button => (button == DialogButton.OK ? yes : no)?.Invoke(), HotFixMode.Localization.Get(text), buttons).Forget();

    /// <summary>Takes a question back that has no sense any more, such as whether to leave a fight that is over. Another one stays open.</summary>
    /// <param name="text">As it was asked.</param>
    public void TakeBack(string text)
    {
        string question = HotFixMode.Localization.Get(text);
        coming.RemoveAll(dialog => dialog.Type == typeof(DialogOKCancelView) && question.Equals(dialog.Parameters[0]));
        if (GetUIView<DialogOKCancelView>()?.Question == question)
            CloseDialog<DialogOKCancelView>();
    }

    /// <summary>Tells the player something that he must confirm: the text of a key, or the text itself when it is none.</summary>
    public void Tell(string text, Action? confirmed = null) =>
        PushDialog(DialogType.OK, _ => confirmed?.Invoke(), HotFixMode.Localization.Get(text)).Forget();

    public void CloseDialog<T>() where T : UIView
    {
        coming.RemoveAll(static dialog => dialog.Type == typeof(T));
        if (!dialogs.Remove(typeof(T), out var view))
            return;
        view.OnExit();
        RemoveUpdate(view);
        view.depth = 0;
        view.sceneObject.SetActive(false);
    }

    /// <summary>Destroys every view that isn't stacked, open dialogs and hidden views alike.</summary>
    public void CloseAllDialog()
    {
        coming.Clear();
        foreach (var (config, view) in views.ToArray())
        {
            if (stack.Contains(config))
                continue;
            if (view.type is not null)
                dialogs.Remove(view.type);
            RemoveUpdate(view);
            view.isClose = true;
            Destroy(config, view);
        }
    }

    private async Task PushDialog<T>(DialogButtonCallback? call, object?[] parameters, string sound, bool isShownAnew, UILayer layer = UILayer.Middle) where T : UIView
    {
        var config = GetTemplate(typeof(T));
        if (config is null)
            return;
        coming.Add((typeof(T), parameters));
        var view = await GetOrLoad<T>(config);
        bool isWanted = coming.Remove((typeof(T), parameters));
        if (view is null)
            return;
        if (!isWanted)
        {
            // It was taken back while it loaded.
            view.sceneObject.SetActive(dialogs.ContainsKey(typeof(T)));
            return;
        }
        view.type = typeof(T);
        bool isNew = dialogs.TryAdd(typeof(T), view);
        if (!isNew)
            view.OnExit();
        view.sceneObject.SetActive(true);
        // What speaks on the low layer stays below the windows that were opened since.
        if (isNew || layer != UILayer.Low)
            SetUILayer(view, layer);
        if (parameters is [string text, ..])
            parameters[0] = text.Replace("\\n", "\n", StringComparison.Ordinal);
        view.OnEnter(parameters);
        view.SetCallBack(call);
        view.sceneObject.SetParent(uiCamera);
        if (isShownAnew)
            view.sceneObject.SetActive(false);
        view.sceneObject.SetActive(true);
        AddUpdate(view);
        await GameEngine.Current.Scheduler.Delay(SoundDelay);
        HotFixMode.Audio.PlayUISound(sound);
    }
}
