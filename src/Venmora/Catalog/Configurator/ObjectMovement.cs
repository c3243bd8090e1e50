using System.Numerics;
using Engine;
using Venmora.Designer.Measure;

namespace Venmora.Catalog;

/// <summary>A handle on the configurator's stage: a drag on it moves the product along its direction, within its range.</summary>
public sealed class ObjectMovement : Component, ITapped, IDragged
{
    static readonly Colour picked = Colour.Hex(0x0000FF);

    /// <summary>Hundredths of a world unit for each pixel.</summary>
    public float MovementSpeed { get; set; } = 1;

    /// <summary>How much a drag counts along each axis; what goes up in the picture also goes into the depth.</summary>
    public Vector3 MovementDirection { get; set; }

    /// <summary>At first how far the range reaches from where the handle stands, then its upper corner in the world.</summary>
    public Vector3 MovementRangeMax { get; set; }
    public Vector3 MovementRangeMin { get; private set; }

    /// <summary>The range lies on the other side of the handle.</summary>
    public bool InvertMinMax { get; set; }

    public bool Selected { get; private set; }

    /// <summary>The product that it moves.</summary>
    public SceneObject? ParentObject { get; private set; }

    protected override void OnFirstFrame()
    {
        ParentObject = CatalogHandler.instance?.targetObject;
        var (here, there) = (Object.Position, Object.Position + MovementRangeMax);
        (MovementRangeMin, MovementRangeMax) = InvertMinMax ? (there, here) : (here, there);
        Object.Add(new TapRecogniser());
    }

    public void OnTap(TapGesture tap)
    {
        if (tap.Over == Object)
            Take();
    }

    void Take()
    {
        Selected = true;
        if (Get<MeshRenderer>()?.Material is { } material)
            material.Colour = picked;
    }

    public void OnDrag(DragGesture drag)
    {
        if (!Selected)
        {
            Take();
            return;
        }
        if (Camera.Main is not { } camera || !ParentObject.Exists())
            return;
        if (camera.Get<TBOrbit>() is { } orbit)
            orbit.Locked = true;
        // Seen from behind, right is left.
        var side = camera.Object.Position.Z > Object.Position.Z ? -1 : 1;
        var way = new Vector3(drag.Movement.X, drag.Movement.Y, drag.Movement.Y) * MovementDirection * (side * MovementSpeed / 100);
        ParentObject.Position = Vector3.Min(Vector3.Max(ParentObject.Position + way, MovementRangeMin), MovementRangeMax);
    }
}
