/*
 * Binds the buttons of the settings once, in the constructor, and marks the choices in force on
 * each OnEnter. Buttons are looked up in two steps under "rows", first the toggle and then the
 * choice, and Check moves the mark for all settings alike. Sound and idle time are read back from
 * the audio and the offline mask, the frame rate from the stored settings. Derived views add their
 * own buttons and use the two models held here.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>What both settings screens share: sound, pictures a second, and after how long the game may doze off. Every change counts at once.</summary>
public abstract class SettingViewBase : UIView
{
    /// <summary>
    /// The order matters: OnEnter falls back to the last entry.
    /// </summary>
    private static readonly (string Button, int Parameter)[] FrameRates =
        [("20Btn", GameParameter.LowFrameRate), ("30Btn", GameParameter.UsualFrameRate), ("60Btn", GameParameter.HighFrameRate)];

    /// <summary>Idle seconds by the number of the choice; the first is none.</summary>
    private static readonly int[] IdleTimes = [0, GameParameter.ShortIdleTime, GameParameter.LongIdleTime];

    protected readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    protected readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject? rows;

    protected SettingViewBase(SceneObject sceneObject) : base(sceneObject)
    {
        rows = Find("rows");
        OnClickBeside("mask");
        BindSwitch("bgmToggle", HotFixMode.Audio.SetBGMActive);
        BindSwitch("musicToggle", HotFixMode.Audio.SetSoundEffectActive);
        foreach (var (button, parameter) in FrameRates)
        {
            // The label shows the rate from the parameter table, so the number in the button's
            // name is only a key.
            EXTool.SetText(Choice("fpsToggle", button), "Text", FormattableString.Invariant($"{playerModel.defaultParam[parameter]}"));
            Bind("fpsToggle", button, () => ChangeFPS(button));
        }
        for (int i = 0; i < IdleTimes.Length; i++)
            BindIdleTime(i);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        EXTool.SetText(sceneObject, "versions", EXTool.Format("Setting_Versions", accountModel.clientVerion));
        Check("bgmToggle", HotFixMode.Audio.BGMActive ? "onBtn" : "offBtn");
        Check("musicToggle", HotFixMode.Audio.SoundEffectActive ? "onBtn" : "offBtn");
        ShowIdleTime();
        int stored = GameEngine.Current.Settings.GetInt(GlobalVariable.saveFPSKey);
        // The rate itself is stored, not the button. If it equals the table's UsualFrameRate,
        // known is 1 and "30Btn" is marked; if it matches no entry, known is -1 and ^1 picks
        // "60Btn", which is then stored as well.
        int known = Array.FindIndex(FrameRates, rate => playerModel.defaultParam[rate.Parameter] == stored);
        ChangeFPS(FrameRates[known < 0 ? ^1 : known].Button);
    }

    protected void Close() => OnClickClose(sceneObject);

    private static void ShowCheck(SceneObject? choice, bool isChecked) => EXTool.TrySetActive(EXTool.GetReferceKey(choice, "checkedImage"), isChecked);

    private SceneObject? Choice(string toggle, string button) => EXTool.GetReferceKey(EXTool.GetReferceKey(rows, toggle), button);

    private void Bind(string toggle, string button, Action action)
    {
        if (Choice(toggle, button) is { } choice)
            UIEventListener.Get(choice, "button.wav").onClick = _ => action();
    }

    /// <summary>
    /// The mark moves first, then the change is passed on with true for "onBtn" and false for
    /// "offBtn".
    /// </summary>
    private void BindSwitch(string toggle, Action<bool> change)
    {
        Bind(toggle, "onBtn", () => Switch("onBtn", true));
        Bind(toggle, "offBtn", () => Switch("offBtn", false));

        void Switch(string button, bool isOn)
        {
            Check(toggle, button);
            change(isOn);
        }
    }

    private void BindIdleTime(int index)
    {
        string button = index.ToString(CultureInfo.InvariantCulture);
        // Choice 0 has no time and keeps its own label. The others show whole minutes: 600 seconds
        // become 10, and 90 would become 1.
        if (index > 0)
            EXTool.SetText(Choice("offlineMaskToggle", button), "Text", FormattableString.Invariant($"{playerModel.defaultParam[IdleTimes[index]] / 60}"));
        Bind("offlineMaskToggle", button, () =>
        {
            // Pressing the current choice again doesn't set it anew.
            if (index == HotFixMode.OfflineMask.curIndex)
                return;
            HotFixMode.OfflineMask.SetCurrentOfflineMaskSelect(index);
            ShowIdleTime();
        });
    }

    private void ShowIdleTime() => Check("offlineMaskToggle", HotFixMode.OfflineMask.curIndex.ToString(CultureInfo.InvariantCulture));

    /// <summary>Marks one choice of a setting, and no other.</summary>
    private void Check(string toggle, string button)
    {
        // The choices of one toggle must share a parent, as the marks of all its children are set
        // here. If the button isn't found, no mark changes.
        var chosen = Choice(toggle, button);
        foreach (var choice in chosen?.Parent?.Children ?? [])
            ShowCheck(choice, choice == chosen);
    }

    /// <summary>
    /// The button must be a name from FrameRates, since Array.Find would otherwise return an entry
    /// with parameter 0. The rate is stored and applied in the same step.
    /// </summary>
    private void ChangeFPS(string button)
    {
        Check("fpsToggle", button);
        int rate = playerModel.defaultParam[Array.Find(FrameRates, entry => entry.Button == button).Parameter];
        GameEngine.Current.Settings.SetInt(GlobalVariable.saveFPSKey, rate);
        GameEngine.Current.TargetFrameRate = rate;
    }
}
