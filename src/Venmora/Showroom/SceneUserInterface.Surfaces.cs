using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.RoomPlan;

namespace Venmora.Showroom;

/// <remarks>Changing what was touched.</remarks>
public sealed partial class SceneUserInterface
{
    /// <summary>Seconds for which a shine says how far the touched surface reaches. Then it is seen as it is.</summary>
    const double Highlighted = 1.5;

    /// <summary>From here a whole door is seen, in world units; and so thick are doors and what hangs on walls.</summary>
    const float StepBack = 2.2f * RoomSpace.Metre,
        Thick = 0.1f * RoomSpace.Metre;

    readonly RoomPoints points;
    readonly SurfacePanel panel;
    Routine? highlight;

    /// <summary>Where the keyboard was before it went into the panel.</summary>
    SceneObject? focusBefore;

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

    /// <summary>What the list shows.</summary>
    public IReadOnlyList<Product> CurrentProductList => panel.Found;

    public bool LeftPanelOpened => panel.Object.Shown;

    /// <summary>The panel lies over the room and has to be closed before anything else is touched.</summary>
    internal bool IsCovered => LeftPanelOpened && IsTall;

    /// <summary>The settings of the view fit beside the panel, or above it.</summary>
    bool HasRoomForBoth => IsTall || Object.World!.Interface.Size.X >= SurfacePanel.Width + ViewSettings.Width + 3 * SurfacePanel.Margin;

    bool IsTall => Object.World!.Interface.Shape == WindowShape.Tall;

    internal void Join(MaterialChangerScript surface)
    {
        TextureChangers.Add(surface.Object);
        points.Add(surface);
        // What comes back may be there at once, and counts as tried then.
        var expected = !Dressing.HasTried(surface);
        Dressing.Restore(surface);
        if (expected)
            PutBrought(surface);
    }

    /// <summary>Puts on what the visitor has brought along, where the surface is meant for that and takes it.</summary>
    internal void PutBrought(MaterialChangerScript surface)
    {
        if (!surface.ChangeOnStartup || ProjectManagement.projectInstance?.ProductToShow is not { } brought)
            return;
        // The catalogue may have been fetched anew since then.
        if (ProductManagement.SearchSceneProducts(surface.Materials).Exists(product => product.Code == brought.Code))
            Put(surface, brought, SurfaceDressing.FinishesOf(brought).FirstOrDefault() ?? "");
    }

    /// <summary>Lets him see it.</summary>
    internal void TurnToBrought()
    {
        if (ProjectManagement.projectInstance?.ProductToShow is { } brought && PlaceFor(brought) is { } surface)
            TurnTo(surface);
    }

    internal void Join(Thing thing) => points.Add(thing);

    /// <summary>Shows what a surface takes. Where the panel lies over the whole room, it has to be closed first.</summary>
    public void Open(MaterialChangerScript surface)
    {
        if (IsCovered)
            return;
        Things.Close();
        var ui = Object.World!.Interface;
        if (ui.ShowsFocus)
            (focusBefore, ui.Focus) = (ui.Focus, null);
        activeMaterialChanger = surface.Object;
        panel.Object.Shown = true;
        panel.CreateMaterialList(surface);
        Arrange();
        highlight?.Stop();
        highlight = Run(Highlight([.. surface.Parts]));
    }

    static IEnumerator Highlight(MeshRenderer[] parts)
    {
        foreach (var part in parts)
            part.Tint = Palette.AccentLine.WithOpacity(0.3f);
        try
        {
            yield return Wait.Seconds(Highlighted);
        }
        finally
        {
            foreach (var part in parts)
                part.Tint = Colour.Clear;
        }
    }

    /// <summary>
    /// Lets the visitor look at a surface of which he sees nothing, such as the door behind him. Where he stands too close, he steps back.
    /// </summary>
    internal void TurnTo(MaterialChangerScript surface)
    {
        if (
            PlayerObject is not { } player
            || Camera.Main is not { } eyes
            || surface.Parts.Where(part => part.Mesh is not null).ToArray() is not [var first, ..] parts
            || parts.Any(part => IsInView(eyes, Reach(part)))
        )
            return;
        var middle = Reach(first).Centre;
        player.Position = LocationObjects
            .Select(marker => marker.Position)
            .Prepend(player.Position)
            .Where(SeesAll)
            .Append(player.Position)
            .First();
        Facing.Turn(player, middle);

        bool SeesAll(Vector3 place)
        {
            var distance = Vector3.Distance(place, middle);
            return distance > StepBack
                && !Object.World!.Space.Cast(new Ray(place, (middle - place) / distance), out _, reach: distance - Thick);
        }
    }

    static Bounds Reach(MeshRenderer part) => part.Mesh!.Bounds.Transformed(part.Object.ToWorld);

    internal static bool IsInView(Camera eyes, Bounds bounds)
    {
        var view = eyes.PixelRect;
        // Corners, middles of edges and sides, and the middle.
        for (var i = 0; i < 27; i++)
        {
            var seen = eyes.WorldToScreen(bounds.Min + bounds.Size * new Vector3(i % 3, i / 3 % 3, i / 9) / 2);
            if (seen.Z > 0 && seen.X > view.X && seen.Y > view.Y && seen.X < view.X + view.Z && seen.Y < view.Y + view.W)
                return true;
        }
        return false;
    }

    public void ClosePanel()
    {
        highlight?.Stop();
        panel.Object.Shown = false;
        Arrange();
        var ui = Object.World!.Interface;
        if (ui.ShowsFocus && ui.Focus is not { ShownInTree: true } && focusBefore.OrNone() is { ShownInTree: true })
            ui.Focus = focusBefore;
        focusBefore = null;
    }

    /// <summary>A product was put on: where the panel hides the room, it makes way.</summary>
    public void CloseLeftPanel()
    {
        if (IsCovered)
            ClosePanel();
    }

    /// <param name="finish">Empty: as the product comes.</param>
    public Routine Put(MaterialChangerScript surface, Product product, string finish) => Dressing.Put(surface, product, finish);
}
