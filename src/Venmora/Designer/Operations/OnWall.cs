using Engine;

namespace Venmora.Designer;

/// <summary>A product that hangs on a wall: a window, a door, a blind, an upper cabinet.</summary>
public partial class OnWall : ObjectProperties
{
    bool rend = true;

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
