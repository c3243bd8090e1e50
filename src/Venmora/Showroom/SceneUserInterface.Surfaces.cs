using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <remarks>Changing what was touched.</remarks>
public sealed partial class SceneUserInterface
{
    readonly RoomPoints points;
    readonly SurfacePanel panel;

    public ScenePointer Pointer { get; } = new();
    public SurfaceDressing Dressing { get; }

    /// <summary>The buttons for lamps, vases and rugs.</summary>
    public TextureManager Things { get; }

    /// <summary>What the panel leaves of the window.</summary>
    internal SceneObject Free => room;

    /// <summary>The surfaces of the room that can change.</summary>
    public List<SceneObject> TextureChangers { get; } = [];

    /// <summary>The surface that was touched last.</summary>
    public SceneObject? activeMaterialChanger { get; private set; }

    public bool LeftPanelOpened => panel.Object.Shown;

    /// <summary>The panel lies over the room and has to be closed before anything else is touched.</summary>
    internal bool IsCovered => LeftPanelOpened && IsTall;

    bool IsTall => Object.World!.Interface.Shape == WindowShape.Tall;

    internal void Join(MaterialChangerScript surface)
    {
        TextureChangers.Add(surface.Object);
        points.Add(surface);
        if (surface.ChangeOnStartup && ProjectManagement.projectInstance?.ProductToShow is { } brought && ProductManagement.SearchSceneProducts(surface.Materials).Contains(brought))
            Put(surface, brought, SurfaceDressing.FinishesOf(brought).FirstOrDefault() ?? "");
    }

    internal void Join(Thing thing) => points.Add(thing);

    /// <summary>Shows what a surface takes. Where the panel lies over the whole room, it has to be closed first.</summary>
    public void Open(MaterialChangerScript surface)
    {
        if (IsCovered) return;
        Things.Close();
        activeMaterialChanger = surface.Object;
        panel.Object.Shown = true;
        panel.Show(surface);
        Arrange();
    }

    public void ClosePanel()
    {
        panel.Object.Shown = false;
        Arrange();
    }

    /// <summary>A product was put on: where the panel hides the room, it makes way.</summary>
    public void CloseLeftPanel()
    {
        if (IsCovered) ClosePanel();
    }

    public void OpenCloseLeftPanel()
    {
        if (LeftPanelOpened) ClosePanel();
        else if (activeMaterialChanger.OrNone()?.Get<MaterialChangerScript>() is { } surface) Open(surface);
    }

    /// <summary>Gives up what is still on its way.</summary>
    public void CloseMaterialDownloadPanel() => Dressing.Cancel();

    /// <param name="finish">Empty: as the product comes.</param>
    public Routine Put(MaterialChangerScript surface, Product product, string finish) => Dressing.Put(surface, product, finish);
}
