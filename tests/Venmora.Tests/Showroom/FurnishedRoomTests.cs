/*
 * Checks the demo's furnished rooms against the designs saved for them, first as data and then as
 * a scene. The first test compares each room's plan with the design record read for its code. The
 * second opens one kitchen with its design, waits until the room has finished building, and looks
 * at products, walls, windows and sun.
 */
using System.Numerics;
using Engine;
using LocalServer;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

public sealed class FurnishedRoomTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static readonly FurnishedRoom[] rooms = FurnishedRoom.ReadAll(Server.DemoRooms);

    static RoomDesignDTO DesignOf(FurnishedRoom room) => RecordJson.Read<RoomDesignDTO>(Server.DemoDesign(room.Code))!;

    [Fact]
    public void Every_saved_design_holds_what_its_plan_says() => Assert.All(rooms, room =>
        {
            var design = DesignOf(room);
            // Both lists are sorted, so only the codes and how often each occurs must agree.
            // Records with an owner are left out, as the plan does not list them.
            Assert.Equal(
                room.Products.Select(product => product.Code).Order(),
                design.CustomerRoomProducts!.Where(record => record.Owner is null).Select(record => record.ProductUrl).Order()
            );
            Assert.Equal((room.Floor, room.Ceiling), (design.FloorTextureCode, design.CeilingTextureCode));
            // Only a record that belongs to another may go without a price.
            Assert.All(design.CustomerRoomProducts!, record =>
                Assert.True(record.Price > 0 || record.Owner is not null, record.ProductUrl)
            );
            // Zip pairs by position, so the records without an owner must also stand in the plan's
            // order. It would stop at the shorter list, but the comparison above has already shown
            // equal lengths.
            foreach (var (product, record) in room.Products.Zip(design.CustomerRoomProducts!.Where(record => record.Owner is null)))
            {
                // Saved positions are in the room's units; divided by Metre they can be held
                // against the plan. Only x and z are compared, to within 2 cm, and the height is
                // left out.
                var at = record.PositionToVector() / RoomSpace.Metre;
                Assert.True(
                    Vector2.Distance(new(at.X, at.Z), new(room.Place(product.X, 0, product.Z).X, room.Place(product.X, 0, product.Z).Z))
                        < 0.02f,
                    $"{product.Code} is at {at}"
                );
            }
        });

    [Fact]
    public void A_room_is_shown_with_its_saved_design()
    {
        using var visitor = new Visitor(demo);
        var room = rooms.Single(room => room.Code == "mutfak_adacayi");
        visitor.World.OpenScene("room", () => FurnishedRoomScene.Make(room, DesignOf(room)));
        visitor.Frames(2);
        var shown = visitor.World.Find("SceneObjects")!.Need<ShownRoom>();
        visitor.Until(() => shown.Finished);
        visitor.Frames(2);

        // Only tagged objects directly under a parent tagged "Scene" are counted, so parts nested
        // in a product do not raise the number.
        Assert.Equal(room.Products.Length, visitor.World.Tagged(PlacedProducts.Tag).Count(item => item.Parent?.Tag == "Scene"));
        // Walls are compared by index, so the plan must list exactly four, in the order of the
        // built room.
        Assert.Equal(
            room.Walls.Select(wall => wall.Material),
            Enumerable.Range(0, 4).Select(i => shown.Inside.GetWallByIndex(i).Need<MeshRenderer>().SharedMaterials[0].Name)
        );
        var windows = room
            .Products.Where(product => product.Code is Article.SingleWindow or Article.DoubleWindow or Article.TripleWindow)
            .ToList();
        Assert.All(windows, window => Assert.NotEmpty(shown.Inside.GetWallByIndex(window.OnWall!.Value).Need<BuiltWall>().Openings));
        Assert.True(Camera.Main!.ShowsOutside);
        // The sun shines through a window into the room.
        var inwards = -shown.Inside.GetWallByIndex(windows[0].OnWall!.Value).Forward;
        // The sun must point downwards and lie within 60 degrees of the inward direction of the
        // first window's wall, as the cosine of 60 degrees is 0.5. The plan therefore needs at
        // least one window.
        Assert.True(shown.Sun.Forward.Y < 0 && Vector3.Dot(shown.Sun.Forward, inwards) > 0.5f);
    }
}
