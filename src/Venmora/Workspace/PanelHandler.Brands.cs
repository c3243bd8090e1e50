using Engine;

namespace Venmora.Workspace;

public sealed partial class PanelHandler
{
    /// <summary>Holds the cards of brands that have catalogues of their own; absent where there is one catalogue for all.</summary>
    public SceneObject? CatalogPanel { get; set; }

    public void OpenCatalogPanel() => ShowCatalogPanel(true);

    public void CloseCatalogPanel() => ShowCatalogPanel(false);

    public void ClearCatalogPanel()
    {
        if (CatalogPanel.OrNone()?.Child("Content") is { } content)
            foreach (var card in content.Children)
                card.Destroy();
    }

    void ShowCatalogPanel(bool shown)
    {
        if (CatalogPanel.Exists())
            CatalogPanel.Shown = shown;
    }
}
