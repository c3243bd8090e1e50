/*
 * Checks small parts of the designer one by one: turning and marking objects, a colour command,
 * the walker's camera, geometry, texture turns, photo loading and the layout of configured
 * products. Most need no more than a bare World or a single call, and where time matters input is
 * queued and World.Frame is called by hand. The photo test alone opens a whole designer, because
 * its files arrive over several frames.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Tests.Designer;

public sealed class SmallHelpersTests
{
    /// <summary>
    /// The tint is there as soon as the object is added, before any frame, and goes when the mark
    /// is destroyed. The arrow alone turns nothing. Once the button is pressed the key still counts
    /// as held, and one frame of a sixtieth of a second turns the object 10 degrees about Y.
    /// </summary>
    [Fact]
    public void An_object_turns_with_the_arrows_while_the_button_is_held_and_is_red_while_it_is_marked()
    {
        var world = new World();
        var part = new MeshRenderer();
        var mark = new ObjectSelection();
        var thing = world.Add(new SceneObject("thing", part, new ObjectRotation(), mark));
        Assert.Equal(new Colour(1, 0, 0, 1), part.Tint);
        mark.Destroy();
        world.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.Up });
        world.Frame(1 / 60.0);
        Assert.Equal((Colour.Clear, Quaternion.Identity), (part.Tint, thing.LocalRotation));
        world.Input.Add(new InputEvent(InputKind.Press));
        world.Frame(1 / 60.0);
        Assert.Equal(10, thing.LocalAngles.Y, 2);
        ObjectFunctionalities.objectPositionProperty(0.05f, 0.1f, -0.2f, thing);
        // X and Z arrive with their signs reversed while Y stays as given.
        Assert.Equal(new Vector3(-0.05f, 0.1f, 0.2f), thing.LocalPosition);
    }

    [Fact]
    public void A_colour_is_taken_back_and_given_again()
    {
        var part = new MeshRenderer { SharedMaterials = [new Material("paint", "Standard") { Colour = Colour.White }] };
        // The old colour comes before the new one. The part is white already, so the command
        // describes a change that has been made.
        var step = new ChangeColorCommand(new World().Add(new SceneObject("part", part)), Colour.Hex(0x336699), Colour.White);
        step.Undo();
        Assert.Equal(Colour.Hex(0x336699), part.Material!.Colour);
        step.Redo();
        Assert.Equal(Colour.White, part.Material!.Colour);
    }

    /// <summary>
    /// Each call to switchCamera swaps the two views, so exactly one of them is active after either
    /// call.
    /// </summary>
    [Fact]
    public void The_walker_changes_to_his_own_eyes_and_back()
    {
        var world = new World();
        var main = world.Add(new SceneObject("Main Camera", new Camera()) { LocalPosition = new(1, 2, 3) });
        var own = new SceneObject("Eyes", new Camera()).Hidden();
        var walker = new FlyCamera { defaultCam = main };
        world.Add(new SceneObject("Walker", walker) { Children = { own } });
        foreach (var walks in (bool[])[true, false])
        {
            walker.switchCamera();
            Assert.Equal((walks, !walks, walks), (walker.isEnabled, main.Need<Camera>().Enabled, own.Shown));
        }
        // The walker was added without a position, so it must have taken over the main camera's.
        Assert.Equal(main.Position, walker.Object.Position);
    }

    /// <summary>
    /// The line runs from 0 to 10 on the X axis. A point at 4 lands on 4, while -3 and 12 are held
    /// at the ends, 0 and 10.
    /// </summary>
    [Theory]
    [InlineData(-3, 1, 0)]
    [InlineData(4, 5, 4)]
    [InlineData(12, 0, 10)]
    public void The_nearest_point_lies_on_the_line(float x, float y, float nearest) =>
        Assert.Equal(new Vector2(nearest, 0), Mathfx.NearestPointStrict(Vector2.Zero, new(10, 0), new(x, y)));

    /// <summary>
    /// Four quarter turns make a full one, so only the remainder counts: 2,000,000,001 leaves 1.
    /// For -1 the result is 3, where C#'s own remainder would be -1.
    /// </summary>
    [Theory]
    [InlineData(2_000_000_001, 1)]
    [InlineData(-1, 3)]
    public void No_record_turns_a_texture_for_minutes(int stored, int turns)
    {
        var mark = new MaterialChanged();
        new TextureLay { Turns = stored }.Give(mark);
        Assert.Equal(turns, mark.QuarterTurns);
    }

    [Fact]
    public void A_photo_and_what_was_painted_in_front_of_it_come_from_two_files()
    {
        using var designer = new OpenDesigner();
        // Two grey pixels, the first opaque and the second with the given opacity, so the front
        // file alone has a transparent pixel.
        byte[] Picture(byte opacity) => Pictures.EncodePng(new Texture(2, 1, [9, 9, 9, 255, 9, 9, 9, opacity]));
        File.WriteAllBytes(DataFolder.Current.File("room.png"), Picture(255));
        File.WriteAllBytes(DataFolder.Current.File("front.png"), Picture(0));
        designer.World.Add(new SceneObject("Photo", new LoadImage(designer.Gui.Photo) { url = "front.png", url2 = "room.png" }));
        // Loading goes on only while frames run, so the condition itself drives them, for a minute
        // at most.
        Assert.True(
            SpinWait.SpinUntil(
                () =>
                {
                    designer.Frames();
                    return designer.Gui.Photo.Photo is not null;
                },
                TimeSpan.FromMinutes(1)
            )
        );
        Assert.Equal((2, 1), (designer.Gui.Photo.Photo!.Picture.Width, designer.Gui.Photo.Photo.Picture.Height));
        Assert.Equal([255, 0], designer.Gui.Photo.Photo.Front.Opacity);
    }

    [Fact]
    public void A_configured_product_knows_how_its_parts_stand_to_the_first()
    {
        var world = new World();
        SceneObject[] parts =
        [
            new("body") { LocalPosition = new(1, 0, 0) },
            new("shelf") { LocalPosition = new(1, 2, 0), LocalAngles = new(0, 90, 0) },
        ];
        var holder = new CatalogSelection
        {
            SelectionList = [.. parts.Select(part => new CatalogSelection.SelectionHoldList { selectionObject = part })],
        };
        world.Add(new SceneObject("wardrobe", holder).With(parts));
        // Ending the edit twice must not add entries twice, which Assert.Single would catch. The
        // shelf at (1, 2, 0) less the body at (1, 0, 0) gives (0, 2, 0), and the body itself gets
        // no entry.
        for (var i = 0; i < 2; i++)
            holder.endEditing();
        Assert.Equal(new Vector3(0, 2, 0), Assert.Single(holder.positions));
        Assert.Equal(90, Assert.Single(holder.rots).Y, 2);
    }
}
