using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Hands on to the engine what the player does with mouse, keyboard and window.</summary>
internal sealed unsafe class WindowInput : IDisposable
{
    private readonly GameEngine engine;
    private readonly GameWindow window;
    private string composed = "";
    private bool isAway;

    public WindowInput(GameEngine engine, GameWindow window)
    {
        this.engine = engine;
        this.window = window;
        engine.TextInput.ReadClipboard = static () => SDL_GetClipboardText() ?? "";
        engine.TextInput.WriteClipboard = static text => SDL_SetClipboardText(text);
        engine.TextInput.ReceiverChanged += FollowReceiver;
    }

    /// <summary>Keeps the windows of input methods beside the caret.</summary>
    public void FollowCaret()
    {
        if (engine.TextInput.Receiver is null)
            return;
        var area = window.FromScreen(engine.TextInput.CaretArea);
        SDL_SetTextInputArea(window.Handle, &area, 0);
    }

    public void Handle(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                engine.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                isAway = false;
                KeepComposed();
                engine.ChangeFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                isAway = true;
                engine.ChangeFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                engine.Pointer.Move(window.ToScreen(happened.motion.x, happened.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                engine.Pointer.Press(window.ToScreen(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                engine.Pointer.Release(window.ToScreen(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                engine.Pointer.Scroll(window.ToScreen(happened.wheel.mouse_x, happened.wheel.mouse_y), happened.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                composed = "";
                engine.TextInput.Write(happened.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING when !isAway:
                Compose(happened.edit.GetText() ?? "", happened.edit.start);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                PressKey(happened.key);
                break;
        }
    }

    public void Dispose() => engine.TextInput.ReceiverChanged -= FollowReceiver;

    /// <summary>Not every input method says where its caret is; then it stands at the end.</summary>
    private void Compose(string text, int caret)
    {
        composed = text;
        engine.TextInput.Compose(text, caret < 0 ? text.Length : Math.Min(caret, text.Length));
    }

    /// <summary>An input method forgets its work when the player goes to another window, whether it tells or not; the field still shows it.</summary>
    private void KeepComposed()
    {
        if (composed.Length > 0)
            engine.TextInput.Write(composed);
        composed = "";
    }

    private void PressKey(in SDL_KeyboardEvent pressed)
    {
        // Some systems tell of the keys that an input method takes, too: its escape key mustn't close a window of the game.
        if (composed.Length > 0)
            return;
        if (pressed.key is SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK)
        {
            if (!pressed.repeat)
                engine.PressBack();
        }
        else if (Keyboard.Read(pressed.key, pressed.mod) is var (key, byWord))
            engine.TextInput.Press(key, (pressed.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0, byWord);
    }

    private void FollowReceiver()
    {
        composed = "";
        // An input method forgets its work only when it is stopped.
        SDL_StopTextInput(window.Handle);
        if (engine.TextInput.Receiver is not null)
            SDL_StartTextInput(window.Handle);
    }
}
