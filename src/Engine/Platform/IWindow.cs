namespace Engine;

/// <summary>The program's window, for system dialogs that stand in front of it.</summary>
public interface IWindow
{
    /// <summary>The address of its SDL_Window.</summary>
    nint Handle { get; }
}
