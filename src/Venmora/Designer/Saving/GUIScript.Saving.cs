using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <remarks>Saving and the ways out.</remarks>
public sealed partial class GUIScript
{
    public required DesignSaving Saving { get; init; }

    public void OpenSaveOptionPanel() => Saving.OpenSaveOptionPanel();

    public void OpenFileBrowser()
    {
        if (Repository.Current.LocalProjectPath.Length == 0) Run(WarningMessage());
        Need<FileBrowser>().Open();
    }

    /// <summary>Nothing can be saved before this device has a folder for it.</summary>
    public IEnumerator WarningMessage() => DisplayMessage(Texts.Of("Lokal proje yolu belirledikten sonra tekrar deneyiniz.", "Please try again after select the local file directory."));

    /// <summary>Shows a message for a moment. It has been shown when the routine goes on.</summary>
    public IEnumerator DisplayMessage(string message)
    {
        Object.World!.Interface.Toast(message, "info");
        yield return Wait.Seconds(1.5);
    }
}
