/*
 * Maps a key press to an editing key in two passes: shortcuts made with the command modifier come
 * first, then keys that edit by themselves. The platform is checked once and decides which
 * modifier plays which part, so callers pass on SDL's key and modifiers unchanged.
 */
using SDL;

namespace Engine.Desktop;

/// <summary>Turns the system's shortcuts into what the engine's text fields understand.</summary>
internal static class Keyboard
{
    private static readonly bool IsMac = OperatingSystem.IsMacOS();

    /// <summary>The editing key behind a pressed key, and whether it counts for whole words; null when it has no such meaning.</summary>
    public static (EditKey Key, bool ByWord)? Read(SDL_Keycode key, SDL_Keymod modifiers)
    {
        bool command = (modifiers & (IsMac ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL)) != 0;
        bool shift = (modifiers & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        bool byWord = (modifiers & (IsMac ? SDL_Keymod.SDL_KMOD_ALT : SDL_Keymod.SDL_KMOD_CTRL)) != 0;
        // Off the Mac, Ctrl is both the command and the whole-word modifier, so shortcuts must be
        // tried first. Ctrl+Left matches none there and falls through to (Left, true), while
        // Cmd+Left on a Mac ends here as (Home, false).
        if (command && ReadShortcut(key, shift) is { } shortcut)
            return (shortcut, false);
        EditKey? plain = key switch
        {
            SDL_Keycode.SDLK_LEFT => EditKey.Left,
            SDL_Keycode.SDLK_RIGHT => EditKey.Right,
            SDL_Keycode.SDLK_UP => EditKey.Up,
            SDL_Keycode.SDLK_DOWN => EditKey.Down,
            SDL_Keycode.SDLK_HOME => EditKey.Home,
            SDL_Keycode.SDLK_END => EditKey.End,
            SDL_Keycode.SDLK_BACKSPACE => EditKey.Backspace,
            SDL_Keycode.SDLK_DELETE => EditKey.Delete,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => EditKey.Enter,
            SDL_Keycode.SDLK_TAB => EditKey.Tab,
            _ => null,
        };
        return plain is { } edit ? (edit, byWord) : null;
    }

    /// <summary>
    /// Shift matters only for Z, where it turns undo into redo. Null sends the key on to the plain
    /// table in Read.
    /// </summary>
    private static EditKey? ReadShortcut(SDL_Keycode key, bool shift) => key switch
    {
        SDL_Keycode.SDLK_A => EditKey.SelectAll,
        SDL_Keycode.SDLK_C or SDL_Keycode.SDLK_INSERT => EditKey.Copy,
        SDL_Keycode.SDLK_X => EditKey.Cut,
        SDL_Keycode.SDLK_V => EditKey.Paste,
        SDL_Keycode.SDLK_Z => shift ? EditKey.Redo : EditKey.Undo,
        SDL_Keycode.SDLK_Y => EditKey.Redo,
        SDL_Keycode.SDLK_LEFT when IsMac => EditKey.Home,
        SDL_Keycode.SDLK_RIGHT when IsMac => EditKey.End,
        _ => null,
    };
}
