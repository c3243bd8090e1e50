using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Showroom;

/// <summary>Puts up a furnished room with its saved design, and lets the sun in.</summary>
public sealed class ShownRoom : Component, ILateUpdate
{
    public required FurnishedRoom Room { get; init; }
    public required RoomDesignDTO Design { get; init; }
    public required Appartment Inside { get; init; }
    public required DesignRebuild Rebuild { get; init; }
    public required SceneObject Sun { get; init; }
    public required Camera Camera { get; init; }

    /// <summary>Everything that could be loaded stands in its place.</summary>
    public bool Finished { get; private set; }

    protected override void OnFirstFrame()
    {
        Inside.height = Room.Height;
        Inside.wallSet = Room.Outline;
        Run(Furnish());
    }

    // Trees belong behind the windows, not around a room that is looked at from outside.
    void ILateUpdate.LateUpdate() => Camera.ShowsOutside = Inside.Contains(Camera.Object.Position);

    IEnumerator Furnish()
    {
        Rebuild.Veil?.Cover("Oda hazırlanıyor", "Preparing the room");
        try
        {
            Rebuild.DressRoom(
                new CustomerRoomDTO { CustomerRoomWalls = [.. Room.Walls.Select(wall => new RoomWallDTO { TextureCode = wall.Material })] },
                Design,
                walls: true
            );
            yield return Rebuild.LoadObjects(Design);
            LetTheSunIn();
            if (Rebuild.Veil is { } veil)
                yield return veil.Finish();
        }
        finally
        {
            Rebuild.Veil?.Hide();
        }
        Finished = true;
    }

    /// <summary>The sun comes in through the largest window.</summary>
    void LetTheSunIn()
    {
        var window = Inside
            .Object.Parent!.All<OnWall>()
            .Where(item => item.needHole && item.Object.LocalPosition.Y > item.size.Y / 2 + 0.1f)
            .MaxBy(item => item.size.X * item.size.Y);
        Daylight.LetIn(Sun, window?.Object.WorldAngles.Y + 180, Camera.Object);
    }
}
