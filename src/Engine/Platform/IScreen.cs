using static SDL.SDL3;

namespace Engine;

public enum ScreenTurning
{
    Free,
    AlwaysWide,
}

public interface IScreen
{
    /// <summary>
    /// Whether the picture turns with a device that is held upright. A desktop's window has the shape that its user gives it.
    /// </summary>
    ScreenTurning Turning { get; set; }

    /// <summary>Whether the screen stays on while nobody touches anything.</summary>
    bool KeepAwake { get; set; }
}

public sealed class SystemScreen : IScreen
{
    public ScreenTurning Turning { get; set; }

    public bool KeepAwake
    {
        get => !SDL_ScreenSaverEnabled();
        set
        {
            if (value)
                SDL_DisableScreenSaver();
            else
                SDL_EnableScreenSaver();
        }
    }
}
