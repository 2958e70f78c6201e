using SDL;
using static SDL.SDL3;

namespace Bench;

/// <summary>Does to the game's window what a player does who has something else to do.</summary>
internal sealed unsafe class OwnWindow
{
    private readonly SDL_Window* window = Find();
    private SDL_Window* other;

    /// <summary>Works in another window, which leaves the game in sight.</summary>
    public void LoseFocus()
    {
        other = SDL_CreateWindow("other", 100, 100, 0);
        SDL_RaiseWindow(other);
    }

    public void Hide() => SDL_HideWindow(window);

    public void Show()
    {
        SDL_DestroyWindow(other);
        SDL_ShowWindow(window);
        SDL_RaiseWindow(window);
    }

    private static SDL_Window* Find()
    {
        int count;
        var all = SDL_GetWindows(&count);
        var first = all[0];
        SDL_free(all);
        return first;
    }
}
