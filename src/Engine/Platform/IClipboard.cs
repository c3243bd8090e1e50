/*
 * Passes text to and from the system's clipboard through SDL; a refused write is logged and raises
 * no exception.
 */
using static SDL.SDL3;

namespace Engine;

public interface IClipboard
{
    /// <summary>Empty when it holds no text.</summary>
    string Text { get; set; }
}

public sealed class SystemClipboard : IClipboard
{
    public string Text
    {
        get => SDL_GetClipboardText() ?? "";
        set
        {
            if (!SDL_SetClipboardText(value))
                Log.Warning($"The clipboard took no text: {SDL_GetError()}");
        }
    }
}
