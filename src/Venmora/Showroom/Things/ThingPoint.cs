/*
 * Marks a thing at the places it offers, titled with its purpose until the buttons for it are
 * open.
 */
using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>Marks a small thing.</summary>
public sealed class ThingPoint(SceneUserInterface showroom, Thing thing) : RoomPoint(showroom, 30)
{
    public override ITouched Marked => thing;
    protected override IEnumerable<Vector3> Places => thing.Exists() ? thing.Places : [];

    protected override bool MayMeet(in RayHit hit, float distance) => hit.Object.IsIn(thing.Object);

    // Its buttons say it then.
    protected override string Title => Opened ? "" : thing.Purpose;
    /// <summary>
    /// Current is null while the buttons are hidden, so closing them brings the title back.
    /// </summary>
    protected override bool Opened => Showroom.Things.Current == thing.Object;
}
