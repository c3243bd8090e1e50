using System.Collections;
using Engine;

namespace Venmora.Designer;

/// <remarks>Saving and the ways out.</remarks>
public sealed partial class GUIScript
{
    public required DesignSaving Saving { get; init; }

    public void OpenSaveOptionPanel() => Saving.OpenSaveOptionPanel();
    public void SavedSuccessfully() => Saving.SavedSuccessfully();
    public void SavedUnSuccessfully() => Saving.SavedUnSuccessfully();
    public void OpenFileBrowser() => Need<FileBrowser>().Open();

    /// <summary>Shows a message for a moment. It has been shown when the routine goes on.</summary>
    public IEnumerator DisplayMessage(string message)
    {
        Object.World!.Interface.Toast(message, "info");
        yield return Wait.Seconds(1.5);
    }

    /// <summary>Leaves the design. The session goes on: signing out has its place in the workspace.</summary>
    public void LogMeOut() => Leaving.Leave();

    /// <summary>Ends the program, after a question where something would be lost.</summary>
    public void ApplicationQuit()
    {
        if (Object.World!.MayClose?.Invoke() != false) YesToQuitApplication();
    }

    public void YesToQuitApplication() => Object.World!.End();
}
