using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// What the designer's panels and tools share: the room with its plan, the camera, the places of the window and the mode.
/// </summary>
public sealed class Workbench
{
    public Workbench(AppBuilder plan, TBOrbit orbit)
    {
        (Plan, Orbit) = (plan, orbit);
        LowerBar.Object.Rect.Pin(0.5f, 0, 0, 16);
        Modes = new Modes(LowerBar);
        History = new ApplicationHistoryStack(Products, Room);
        History.Leaving += Modes.FinishStep;
        Endings.Add(Ending.Mode, Modes.End);
        Endings.Add(Ending.Drawer, Drawer.EndTask);
    }

    public AppBuilder Plan { get; }
    public Appartment Room => Plan.Apartment;
    public TBOrbit Orbit { get; }

    /// <summary>At the right, below the room in a tall window: the library, and panels for one task each.</summary>
    public Place Drawer { get; } = new("Drawer", new Image { Colour = Palette.Surface, Catches = true });

    /// <summary>At the lower edge: what is selected, or what the pointer does and how that ends.</summary>
    public Place LowerBar { get; } = new("LowerBar", new Column { Align = Align.Centre, Justify = Align.End });

    /// <summary>What happens to the products in the room, and the way back.</summary>
    public PlacedProducts Products { get; } = new();
    public ApplicationHistoryStack History { get; }

    public Modes Modes { get; }
    public Endings Endings { get; } = new();

    /// <summary>The selected product is in the middle of something else: its tools and its bar are out of the way.</summary>
    public bool ToolsRest
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ToolsRested?.Invoke();
        }
    }

    public event Action? ToolsRested;

    /// <summary>Nothing ends inside a wall, outside the room or inside another product.</summary>
    public void SayNoRoom() =>
        Orbit.Object.World!.Interface.Toast(
            Texts.Of("Buraya sığmıyor. Odanın içinde boş bir yer seçin.", "It does not fit here. Choose a free place inside the room."),
            "warning",
            error: true
        );
}
