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
        Assert.Equal(new Vector3(-0.05f, 0.1f, 0.2f), thing.LocalPosition);
    }

    [Fact]
    public void A_colour_is_taken_back_and_given_again()
    {
        var part = new MeshRenderer { SharedMaterials = [new Material("paint", "Standard") { Colour = Colour.White }] };
        var step = new ChangeColorCommand(new World().Add(new SceneObject("part", part)), Colour.Hex(0x336699), Colour.White);
        step.Undo();
        Assert.Equal(Colour.Hex(0x336699), part.Material!.Colour);
        step.Redo();
        Assert.Equal(Colour.White, part.Material!.Colour);
    }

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
        Assert.Equal(main.Position, walker.Object.Position);
    }

    [Theory]
    [InlineData(-3, 1, 0)]
    [InlineData(4, 5, 4)]
    [InlineData(12, 0, 10)]
    public void The_nearest_point_lies_on_the_line(float x, float y, float nearest) =>
        Assert.Equal(new Vector2(nearest, 0), Mathfx.NearestPointStrict(Vector2.Zero, new(10, 0), new(x, y)));

    [Theory]
    [InlineData(2_000_000_001, 1)]
    [InlineData(-1, 3)]
    public void No_record_turns_a_texture_for_minutes(int stored, int turns)
    {
        var mark = new MaterialChanged();
        new TextureLay { Turns = stored }.Give(mark);
        Assert.Equal(turns, mark.QuarterTurns);
    }
}
