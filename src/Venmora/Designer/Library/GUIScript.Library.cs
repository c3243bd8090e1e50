using Engine;
using Venmora.Backend;

namespace Venmora.Designer;

/// <remarks>The product library, by the names under which other tools know what it does.</remarks>
public sealed partial class GUIScript
{
    public required ProductLibrary Library { get; init; }

    public void OpenRightPanel()
    {
        if (ModuleConfiguration.KIOSK_Mod) OpenFullScreenLibrary();
        else Library.Open();
    }

    public void CloseRightPanel() => Library.Close();
    public void SetRightPanelToObjects() => Library.Panel.Open(Library.Objects);
    public void SetRightPanelToOtherObjects() => Library.Panel.Open(Library.OtherObjects);

    public void SelectedButton() => Library.Panel.MarkTab();

    /// <summary>All lists begin with their categories again.</summary>
    public void SetRightPanelToDefaults()
    {
        var open = Library.Panel.Tree;
        foreach (var tree in (LibraryTree[])[Library.Textures, Library.Objects, Library.OtherObjects]) Library.Panel.Begin(tree);
        Library.Panel.Open(open);
    }

    /// <summary>From the objects to the other objects, and from anything else to the objects.</summary>
    public void ChangeCategory()
    {
        if (Library.Panel.Tree == Library.Objects) SetRightPanelToOtherObjects();
        else SetRightPanelToObjects();
    }

    /// <summary>From the textures to the objects, and from anything else to the textures.</summary>
    public void SwitchButtons()
    {
        if (Library.Panel.Tree == Library.Textures) SetRightPanelToObjects();
        else SetRightPanelToTextures();
    }

    public void BackCategoryObject() => StepBack(Library.Objects);
    public void BackCategoryOtherObject() => StepBack(Library.OtherObjects);
    public void SearchObject(Text searchCriteria) => Search(Library.Objects, searchCriteria.Content);
    public void SearchOtherObject(Text searchCriteria) => Search(Library.OtherObjects, searchCriteria.Content);

    void StepBack(LibraryTree tree)
    {
        Library.Panel.Open(tree);
        Library.Panel.GoBack();
    }

    void Search(LibraryTree tree, string text)
    {
        Library.Panel.Open(tree);
        Library.Panel.Find(text);
    }

    // A terminal in a shop shows the same library over the whole window.
    public void OpenFullScreenLibrary()
    {
        Library.Open();
        SortProductsBy_KIOSMod();
    }

    public void CloseFullScreenLibrary() => Library.Close();
    public void SortProductsBy_KIOSMod() => SetRightPanelToObjects();
    public void SortOtherItemsBy_KIOSMod() => SetRightPanelToOtherObjects();

    /// <summary>The details of a product are open.</summary>
    public bool infoMode => Library.Panel.ShowsDetails;
}
