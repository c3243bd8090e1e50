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

    public void SetRightPanelToObjects() => Library.Panel.Open(Library.Objects);
    public void SetRightPanelToOtherObjects() => Library.Panel.Open(Library.OtherObjects);

    /// <summary>All lists begin with their categories again.</summary>
    public void SetRightPanelToDefaults()
    {
        var open = Library.Panel.Tree;
        foreach (var tree in (LibraryTree[])[Library.Textures, Library.Objects, Library.OtherObjects]) Library.Panel.Begin(tree);
        Library.Panel.Open(open);
    }

    /// <summary>From the textures to the objects, and from anything else to the textures.</summary>
    public void SwitchButtons()
    {
        if (Library.Panel.Tree == Library.Textures) SetRightPanelToObjects();
        else SetRightPanelToTextures();
    }

    // A terminal in a shop shows the same library over the whole window.
    public void OpenFullScreenLibrary()
    {
        Library.Open();
        SortProductsBy_KIOSMod();
    }

    public void SortProductsBy_KIOSMod() => SetRightPanelToObjects();
}
