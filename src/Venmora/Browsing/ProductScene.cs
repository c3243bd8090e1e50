using Engine;

namespace Venmora.Browsing;

/// <summary>Shows a single product with the information about it.</summary>
public sealed partial class ProductScene : Component
{
    /// <summary>The information is open, in a wide window and in a tall one.</summary>
    public bool InfoPanelOpened { get; private set; }
    public bool PortraitInfoPanelOpened { get; private set; }

    public void OpenCloseInfoPanel() => InfoPanelOpened = !InfoPanelOpened;
    public void OpenCloseInfoPanelPortrait() => PortraitInfoPanelOpened = !PortraitInfoPanelOpened;
}
