using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>Marks a surface that can change.</summary>
public sealed class SurfacePoint(SceneUserInterface showroom, MaterialChangerScript surface) : RoomPoint(showroom, 44)
{
    /// <summary>The label sticks out of its surface by this, in world units.</summary>
    const float Thick = 0.3f;

    public MaterialChangerScript Surface => surface;
    public override ITouched Marked => surface;
    protected override IEnumerable<Vector3> Places => surface.Exists() && surface.Label is { } label ? [label.Position] : [];

    protected override bool MayMeet(in RayHit hit, float distance) => hit.Distance > distance - Thick;

    protected override string Title => surface.ShownName;
    protected override string Line => surface.ProductInfo;
    protected override bool Opened => Showroom.LeftPanelOpened && Showroom.activeMaterialChanger == surface.Object;
}
