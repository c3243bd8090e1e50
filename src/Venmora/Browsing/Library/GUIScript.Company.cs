using Venmora.Browsing;

namespace Venmora.Designer;

/// <remarks>The tab with the company's own products.</remarks>
public sealed partial class GUIScript
{
    public required DesignerScene designerScene { get; init; }

    public void SetRightPanelToCorvanLibrary() => Library.Panel.Open(designerScene.Tree);
}
