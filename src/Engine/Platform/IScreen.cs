using static SDL.SDL3;

namespace Engine;

public interface IScreen
{
    /// <summary>Whether the screen stays on while nobody touches anything.</summary>
    bool KeepAwake { get; set; }
}

public sealed class SystemScreen : IScreen
{
    public bool KeepAwake
    {
        get => !SDL_ScreenSaverEnabled();
        set
        {
            if (value) SDL_DisableScreenSaver();
            else SDL_EnableScreenSaver();
        }
    }
}
