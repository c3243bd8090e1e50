using System.Numerics;
using Engine;

namespace Venmora.Products;

/// <summary>
/// A product that hangs on a wall: a window, a door, a blind, an upper cabinet. Its forward axis points into the wall, its origin lies on
/// the wall's face.
/// </summary>
public partial class OnWall : ObjectProperties
{
    bool rend = true;

    /// <summary>Width, height and depth in metres.</summary>
    public Vector3 size
    {
        get;
        set
        {
            field = value;
            if (HasObject)
                StandInTheWay();
        }
    }

    /// <summary>The size with which it came.</summary>
    public Vector3 originalSize { get; set; }

    /// <summary>The wall is open behind it.</summary>
    public bool needHole { get; set; }

    /// <summary>Behind it lies another room: an inner door.</summary>
    public bool leadsIndoors { get; set; }

    /// <summary>It stands on the floor.</summary>
    public bool fromBot { get; set; }

    /// <summary>Roller blinds, sheer curtains and drapes hang before other things.</summary>
    public bool IsCurtain => Layer is "1" or "2" or "3";

    /// <summary>Cabinets and shelves are in the way of furniture; pictures, curtains, doors and windows are not.</summary>
    public bool IsInTheWay => size.Z > RoomPlan.Appartment.Deep && !needHole && !IsCurtain;

    void StandInTheWay()
    {
        if (Get<BoxCollider>() is { } box)
            box.Blocks = IsInTheWay;
    }

    /// <summary>Whether the whole product can be seen and touched.</summary>
    public bool rendering
    {
        get => rend;
        set
        {
            if (rend == value)
                return;
            rend = value;
            foreach (var part in Object.All<Component>(hiddenToo: true))
                if (part is MeshRenderer or ShadowProjector or BoxCollider)
                    part.Enabled = value;
        }
    }
}
