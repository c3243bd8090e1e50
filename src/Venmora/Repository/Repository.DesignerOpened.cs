using System.Collections;
using Engine;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>Tells a designer that has just been opened which project it works in.</summary>
    void PrepareDesigner()
    {
        if (Object.World!.Find<GUIScript>("SCRIPTS") is not { } designer) return;
        designer.ProjectNameText.Content = Project ? SelectedProject?.ProjectName ?? "" : "";
    }

    /// <summary>Each scene begins with the library as it is on the server now. The designer cannot furnish without any.</summary>
    IEnumerator LoadLibrary()
    {
        yield return DownloadCategories();
        if (!LibraryIsMissing || Object.World!.Find<GUIScript>("SCRIPTS") is not { } designer) yield break;
        Object.World.Interface.Ask(
            Texts.Of("Ürün kütüphanesi yüklenemedi", "The product library could not be loaded"),
            Texts.Of("Bağlantı yok ve bu cihazda kayıtlı bir kütüphane bulunmuyor.", "There is no connection, and no library is kept on this device."),
            Texts.Of("Projelere dön", "Back to the projects"), Texts.Of("Yeniden dene", "Try again"), () => Run(LoadLibrary()), refused: designer.CloseApplication);
    }
}
