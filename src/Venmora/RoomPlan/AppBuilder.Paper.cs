using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

public sealed partial class AppBuilder
{
    /// <summary>How much two fingers change the scale for each pixel that they come apart.</summary>
    const float ZoomSpeed = 0.005f,
        ZoomOfNotch = 1.15f;

    /// <summary>What shows the plan.</summary>
    public SceneObject Paper { get; }

    public PlanView View => view;

    internal Vector2 ToPaper(Vector2 pixels) => Object.World!.Interface.ToElement(Paper, pixels);

    internal Vector2 ToPlan(Vector2 pixels) => view.ToPlan(ToPaper(pixels));

    internal Vector2 PointerOnPlan => ToPlan(Object.World!.Input.Pointer);

    /// <summary>
    /// Two fingers move and zoom the paper unless they could be drawing. The mouse has buttons and a wheel of its own for that.
    /// </summary>
    void MoveAndZoom()
    {
        var world = Object.World!;
        var (input, ui) = (world.Input, world.Interface);
        if (input.Wheel.Y != 0 && ui.ElementAt(input.Pointer) == Paper)
            Zoom(view.Scale * MathF.Pow(ZoomOfNotch, input.Wheel.Y), ToPaper(input.Pointer));

        var byMouse = input.Held(MouseButton.Right) || input.Held(MouseButton.Middle);
        if (input.Touches.Count != 2 || DrawMode && !byMouse || ui.Pressed is not null && ui.Pressed != Paper)
            return;
        var (one, other) = (input.Touches[0], input.Touches[1]);
        var apart =
            Vector2.Distance(one.Position, other.Position) - Vector2.Distance(one.Position - one.Movement, other.Position - other.Movement);
        var movement = (one.Movement + other.Movement) / 2 / ui.Scale;
        if (apart > -10 && movement != Vector2.Zero)
        {
            view.Move(new Vector2(movement.X, -movement.Y));
            Change();
        }
        if (apart != 0)
            Zoom(view.Scale + apart * ZoomSpeed, ToPaper((one.Position + other.Position) / 2));
    }

    void Zoom(float to, Vector2 around)
    {
        view.Zoom(to, around);
        Change();
    }

    /// <summary>Zooms about the middle of the plan, as with a button.</summary>
    public void ZoomBy(float factor) => Zoom(view.Scale * factor, view.Size / 2);

    /// <summary>Shows the whole plan.</summary>
    public void ShowAll()
    {
        if (Walls.Count == 0)
            view.Reset();
        else
        {
            var points = Corners.Append(Walls[^1].nextPoint).ToArray();
            view.Fit(points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));
        }
        Change();
    }
}
