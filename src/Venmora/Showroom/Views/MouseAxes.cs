using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>The mouse as two axes that turn a camera.</summary>
static class MouseAxes
{
    /// <summary>Of an axis, for each pixel.</summary>
    const float Share = 0.05f;

    public static Vector2 Of(Input input) => input.PointerMovement * Share;

    /// <summary>Around the upright axis first, then up.</summary>
    public static Quaternion Rotation(float right, float up) => Angles.Rotation(new Vector3(-up, right, 0));
}
