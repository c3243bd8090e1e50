using System.Numerics;
using Engine;

namespace Venmora.Workspace;

/// <summary>Places a project's rooms beside the designs, and in a tall window as a strip above them.</summary>
public sealed class ProjectLayout : Group
{
    const float WideRooms = 328,
        SmallRooms = 292,
        LeastRooms = 264,
        LeastForSmallRooms = 700,
        RoomsHead = 60,
        RoomHeight = 84;

    public required SceneObject Rooms { get; init; }
    public required SceneObject RoomList { get; init; }
    public required SceneObject Designs { get; init; }

    public override float WantedWidth() => 0;

    public override float WantedHeight(float width) => 0;

    public override void Arrange(Vector2 size, bool mirrored)
    {
        // Without designs beside them, as for customers and in an empty project, the rooms have the whole page.
        var alone = !Designs.Shown;
        if (Object.World!.Interface.Shape == WindowShape.Tall)
        {
            var rows = Math.Clamp((RoomList.Children.Count + 2) / 3, 1, 2);
            var height = alone ? size.Y : RoomsHead + rows * RoomHeight;
            Rooms.Rect.Place(0, 0, size.X, height, size, mirrored);
            Designs.Rect.Place(0, height, size.X, size.Y - height, size, mirrored);
            return;
        }
        var width =
            alone ? size.X
            : Object.World.Interface.Shape == WindowShape.Wide ? WideRooms
            : size.X < LeastForSmallRooms ? LeastRooms
            : SmallRooms;
        Rooms.Rect.Place(0, 0, width, size.Y, size, mirrored);
        Designs.Rect.Place(width, 0, size.X - width, size.Y, size, mirrored);
    }
}
