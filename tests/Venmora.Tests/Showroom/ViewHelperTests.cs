/*
 * Checks the small scripts that steer the camera, turn objects and keep a single background, in a
 * bare World without a showroom or server. A test adds objects that carry a script, feeds pointer
 * and key events through Frame and Hold, and reads the result from the object or the script. The
 * scripts do their work during World.Frame, so a change to the input or to a position shows after
 * the next frame. xUnit builds the class anew for each test, so worlds are not shared.
 */
using System.Numerics;
using Engine;
using Venmora.Showroom;

namespace Venmora.Tests.Showroom;

public sealed class ViewHelperTests
{
    readonly World world = new();

    /// <summary>
    /// Sends a pointer position with each frame. Leaving it out puts the pointer at (0, 0) rather
    /// than where it was, so a test that wants it to rest must repeat the position.
    /// </summary>
    void Frame(float elapsed, Vector2 pointer = default)
    {
        world.Input.Add(new InputEvent(InputKind.Move) { Position = pointer });
        world.Frame(elapsed);
    }

    /// <summary>
    /// Sends key presses without releases, so keys from earlier calls are still down in later
    /// frames.
    /// </summary>
    void Hold(params Key[] keys)
    {
        foreach (var key in keys)
            world.Input.Add(new InputEvent(InputKind.KeyDown) { Key = key });
    }

    [Fact]
    public void A_flying_camera_moves_fastest_with_shift_and_looks_no_farther_than_straight_up()
    {
        var camera = world.Add(new SceneObject("Eye", new CameraMove()));
        Frame(0.1f);
        Hold(Key.LeftShift);
        Frame(0.1f);
        Hold(Key.LeftControl);
        Frame(0.1f);
        Hold(Key.W);
        Frame(0.1f);
        // W was down for one frame of 0.1, so 3 means a speed of 30 with both Shift and Control
        // held: Shift's speed wins.
        Assert.Equal(3, camera.Position.Z, 3);
        // A jump of 5000 would turn the camera far past the top; the angle stops at 90.
        Frame(0.1f, new(0, 5000));
        Assert.Equal(90, camera.Need<CameraMove>().rotationY);
    }

    [Fact]
    public void A_smooth_look_waits_for_its_permission_and_evens_out_the_last_19_frames()
    {
        var look = new SmoothMouseLook { sensitivityX = 20, maximumX = 1000 };
        world.Add(new SceneObject("Eye", look));
        Frame(0.1f);
        Frame(0.1f, new(10, 0));
        // The pointer moved by 10, but without SetTouch(true) the move is dropped. It is not made
        // up for later either: the next frame counts just 10 to 20.
        Assert.Equal(0, look.rotationX);
        look.SetTouch(true);
        Frame(0.1f, new(20, 0));
        Assert.Equal((10, 10), (look.rotationX, look.rotAverageX));
        Frame(0.1f, new(40, 0));
        // The pointer went from 20 to 40, which adds 20 to the 10 so far. The average is taken
        // over the frames since permission: (10 + 30) / 2 = 20.
        Assert.Equal((30, 20), (look.rotationX, look.rotAverageX));
        // Eighteen more frames at 30 make twenty in total. The early 10 has then left the window
        // of 19; were it still counted, the average would be 29.
        for (var i = 0; i < 18; i++)
            Frame(0.1f, new(40, 0));
        Assert.Equal(30, look.rotAverageX, 3);
        // 370 and -370 are first brought back by a full turn, then held within the limits. With
        // the limits the wrong way round, the first one is the answer.
        Assert.Equal(
            (10, -10, 60, 60),
            (
                SmoothMouseLook.ClampAngle(370, -360, 360),
                SmoothMouseLook.ClampAngle(-370, -360, 360),
                SmoothMouseLook.ClampAngle(100, -60, 60),
                SmoothMouseLook.ClampAngle(0, 60, -60)
            )
        );
    }

    [Fact]
    public void Things_face_the_camera_or_stay_as_they_are()
    {
        var camera = world.Add(new SceneObject("Main Camera", new Camera()) { Tag = "MainCamera", LocalPosition = new(0, 0, 20) });
        var card = new SceneObject("Card", new LookAtMe());
        var sign = new SceneObject("Sign", new Billboard());
        var label = new SceneObject("Label", new LookAtCamera(), new WorldText { FontSize = 10 });
        var still = new SceneObject("Still", new FixRotation());
        var parent = world.Add(new SceneObject("Parent") { Children = { still } });
        foreach (var item in new[] { card, sign, label })
            world.Add(item);
        // Lets the scripts run once while the parent is still unturned, so that Still has a
        // direction to hold on to.
        Frame(0.1f);
        camera.Position = new Vector3(20, 0, 0);
        parent.LocalAngles = new Vector3(0, 40, 0);
        Frame(0.1f);
        foreach (var item in new[] { card, sign })
            Assert.True(Vector3.Distance(Vector3.UnitX, item.Forward) < 1e-3f, item.Name);
        // The parent has turned by 40 degrees, yet its child still looks along Z in the world.
        Assert.True(Vector3.Distance(Vector3.UnitZ, still.Forward) < 1e-3f);
        // The size is twice the distance to the camera, 2 × 20 = 40, whatever FontSize was set at
        // the start.
        Assert.Equal(40, label.Need<WorldText>().FontSize);
        // Twice the distance is 54: one step too far.
        camera.Position = new Vector3(27, 0, 0);
        Frame(0.1f);
        // A size beyond the limit is dropped, not cut down to it, so the last accepted 40 stands.
        Assert.Equal(40, label.Need<WorldText>().FontSize);
    }

    [Fact]
    public void A_second_background_gives_way_to_the_first()
    {
        var first = world.Add(new SceneObject("Background", new SceneBackgroundScript()));
        SceneBackgroundScript.KeepOne(world);
        var second = world.Add(new SceneObject("Background", new SceneBackgroundScript()));
        // KeepOne has already run with the first background alone, so the newcomer is the one to
        // go. Leave then removes the survivor too.
        SceneBackgroundScript.KeepOne(world);
        Assert.True(first.Exists() && !second.Exists());
        SceneBackgroundScript.Leave(world);
        Assert.False(first.Exists());
    }
}
