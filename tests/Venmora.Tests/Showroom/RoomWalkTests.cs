/*
 * Walks through three demo rooms from each place where a visitor may stand, driving the camera's
 * stick and keys directly and stepping the world by hand. After each walk the player must still be
 * within the floor's bounds and above nothing higher than a rug, and from each place some way must
 * lead more than a metre off.
 */
using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

public sealed class RoomWalkTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Theory, InlineData("mutfak_adacayi"), InlineData("salon_kiyi"), InlineData("yatak_ruya")]
    public void From_every_location_one_can_walk_but_not_through_walls_and_furniture(string room)
    {
        using var inside = new InShowroom(demo, room);
        var (showroom, world) = (inside.Showroom, inside.World);
        var (player, floor) = (showroom.PlayerObject!, world.Find("zemin")!.Need<BoxCollider>());
        var walker = player.Need<FlyCamera>();
        Assert.True(showroom.LocationObjects.Count >= 3);
        foreach (var location in showroom.LocationObjects)
        {
            var farthest = 0f;
            // Twelve ways, 30 degrees apart: way 0 gives the stick (0, 1), way 3 gives (1, 0).
            // Each starts again at the location, so one blocked way does not spoil the next.
            for (var way = 0; way < 12; way++)
            {
                showroom.StandAt(location);
                Assert.Equal(0, Vector3.Distance(location.Position, player.Position), 3);
                var (sin, cos) = MathF.SinCos(way * MathF.PI / 6);
                walker.Stick = new(sin, cos);
                // As slow as pictures may get.
                for (var i = 0; i < 20; i++)
                    world.Frame(0.2);
                // By now 20 frames of 0.2 seconds, four seconds of walking, have passed. The stick
                // is let go so that it does not push on into the next start.
                walker.Stick = default;
                farthest = Math.Max(farthest, Vector3.Distance(location.Position, player.Position));

                var bounds = floor.Bounds;
                Assert.InRange(player.Position.X, bounds.Min.X + 0.5f, bounds.Max.X - 0.5f);
                Assert.InRange(player.Position.Z, bounds.Min.Z + 0.5f, bounds.Max.Z - 0.5f);
                // Below him is the floor or a rug.
                Assert.True(world.Space.Cast(new Ray(player.Position, -Vector3.UnitY), out var below));
                // A ray straight down must hit something less than 45 cm above the floor; standing
                // on a table or a cupboard would fail here.
                Assert.True(below.Point.Y < bounds.Max.Y + 0.45f * RoomSpace.Metre, $"{location.Name}, {way}: on {below.Object.Path}");
            }
            // Furniture may block single ways, so only the farthest of the twelve has to pass one
            // metre.
            Assert.True(farthest > RoomSpace.Metre, $"{location.Name}: caught");
            // These keys start from where the last way ended, and Q from where E ended. The upward
            // ray must still meet something above the player, so neither key may carry him through
            // the ceiling or the floor.
            foreach (var key in (Key[])[Key.E, Key.Q])
            {
                world.Input.Add(new InputEvent(InputKind.KeyDown) { Key = key });
                for (var i = 0; i < 20; i++)
                    world.Frame(0.2);
                world.Input.Add(new InputEvent(InputKind.KeyUp) { Key = key });
                Assert.True(
                    world.Space.Cast(new Ray(player.Position, Vector3.UnitY), out _) && player.Position.Y > floor.Bounds.Max.Y,
                    $"{location.Name}, {key}: at {player.Position}"
                );
            }
        }
    }
}
