using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Lies over the workspace while something loads, and tells what went wrong.</summary>
public sealed class LoadingAndError : Component
{
    public SceneObject Loading { get; set; } = null!;
    public SceneObject Error { get; set; } = null!;
    public string ErrorMessage { get; set; } = "";
    public string LoadingMessage { get; set; } = "";

    /// <summary>Raised when an error is shown, so that it stays long enough to be read.</summary>
    public event Action? ErrorShown;

    public void LoadingPanelActive()
    {
        Loading.Shown = true;
        Loading.Child("LoadingMessage")!.Need<Text>().Content = LoadingMessage;
    }

    public void ErrorPanelActive()
    {
        Error.Shown = true;
        Error.FirstBelow<Text>(hiddenToo: true)!.Content = ErrorMessage;
        ErrorShown?.Invoke();
    }

    public void DeActiveAll()
    {
        Loading.Shown = Error.Shown = false;
        ErrorMessage = "";
        Object.Shown = false;
    }

    /// <summary>Says what is being waited for, unless the overlay tells so already.</summary>
    public void ShowLoading(string turkish, string english)
    {
        if (Object.Shown) return;
        DeActiveAll();
        Object.Shown = true;
        LoadingMessage = Texts.Of(turkish, english);
        LoadingPanelActive();
    }

    public void ShowError(string turkish, string english)
    {
        DeActiveAll();
        Object.Shown = true;
        ErrorMessage = Texts.Of(turkish, english);
        Error.Child("ErrorHeader")!.Need<Text>().Content = Texts.Of("Uyarı", "Error");
        ErrorPanelActive();
    }
}
