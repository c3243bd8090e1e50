using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Lets the user choose the folder in which this device keeps projects. The system's own dialog walks through the folders and makes new ones.</summary>
public sealed class FileBrowser : Component
{
    public void Open() => Run(Choose());

    IEnumerator Choose()
    {
        var (session, ui) = (Repository.Current, Object.World!.Interface);
        var choice = Device.Current.Dialogs.OpenFolder(Texts.Of("Projelerin klasörü", "Folder for projects"), session.LocalProjectPath);
        yield return choice;
        if (choice.Error.Length > 0)
            ui.Toast(Texts.Of("Klasör penceresi açılamadı.", "The dialog for folders could not be opened."), "warning", error: true);
        if (choice.Value is not { } chosen || chosen == session.LocalProjectPath) yield break;
        if (Submit(chosen)) ui.Toast(Texts.Of("Projeler bundan sonra burada durur. Öncekiler eski klasörde kalır.", "From now on projects are kept here. Earlier ones stay in the old folder."), "folder");
        else ui.Toast(Texts.Of("Bu klasöre yazılamıyor. Başka bir klasör seçin.", "Nothing can be written into this folder. Choose another one."), "warning", error: true);
    }

    /// <summary>Takes a folder, which is made where it is missing. False when nothing can be written there.</summary>
    public static bool Submit(string folder)
    {
        var trial = Path.Combine(folder, $".{Guid.NewGuid():N}");
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllText(trial, "");
            File.Delete(trial);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException) { return false; }
        Repository.Current.LocalProjectPath = folder;
        PreferenceStore.SetString("LocalProjectPath", folder);
        PreferenceStore.Flush();
        return true;
    }
}
