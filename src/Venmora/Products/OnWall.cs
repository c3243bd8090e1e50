using System.Numerics;
using Engine;

namespace Venmora.Products;

/// <summary>A product that hangs on a wall: a window, a door, a blind, an upper cabinet.</summary>
public partial class OnWall : ObjectProperties
{
    bool rend = true;

    /// <summary>Width, height and depth in metres.</summary>
    public Vector3 size { get; set; }

    /// <summary>The wall is open behind it.</summary>
    public bool needHole { get; set; }

    /// <summary>Whether the whole product can be seen and touched.</summary>
    public bool rendering
    {
        get => rend;
        set
        {
            if (rend == value) return;
            rend = value;
            foreach (var part in Object.All<Component>(hiddenToo: true))
                if (part is MeshRenderer or ShadowProjector or BoxCollider) part.Enabled = value;
        }
    }
}
