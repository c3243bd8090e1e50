using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;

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
