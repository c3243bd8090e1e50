using Engine;
using Venmora.Designer.Measure;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Brings the camera closer or takes it away for as long as a button is held.</summary>
public sealed class ZoomBar : Component, IUpdate
{
    /// <summary>World units in a sixtieth of a second.</summary>
    const float Pace = 0.2f;

    readonly TBOrbit orbit;

    /// <param name="fit">Shows all there is, and how that is called.</param>
    public ZoomBar(TBOrbit orbit, Action fit, string turkish, string english)
    {
        this.orbit = orbit;
        Bars.Tools(
                "Zoom",
                upright: false,
                Hold("ZoomOut", "minus", 2).Says("Uzaklaş", "Farther"),
                Hold("ZoomIn", "plus", 1).Says("Yaklaş", "Closer"),
                Ui.IconButton("FitRoom", "fit", "", fit).Says(turkish, english)
            )
            .Add(this);
        Object.Rect.Pin(1, 0, -16, 16);
    }

    /// <summary>1 brings the camera closer, 2 takes it away, as long as <see cref="Active"/> is set.</summary>
    public int Direction { get; set; }
    public bool Active { get; set; } = true;

    SceneObject Hold(string name, string icon, int direction)
    {
        var button = Ui.IconButton(name, icon, "");
        button.Add(
            new PointerHandlers
            {
                Entries = { (PointerKind.Press, _ => (Direction, Active) = (direction, true)), (PointerKind.Release, _ => Active = false) },
            }
        );
        return button;
    }

    void IUpdate.Update()
    {
        if (!Active || Direction is not (1 or 2))
            return;
        var by = Pace * Object.World!.Clock.Delta * 60 * (Direction == 1 ? -1 : 1);
        if (orbit.isTopView)
            orbit.OrthographicDistance += by;
        else
            orbit.IdealDistance += by;
    }
}
