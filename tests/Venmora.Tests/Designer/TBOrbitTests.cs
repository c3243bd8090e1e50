/*
 * Drives a TBOrbit camera through a small world with pointer and wheel events, frame by frame, and
 * checks where it wants to go and where it is. The Ideal values are goals that input changes at
 * once, while Yaw, Pitch and the camera's position follow over later frames; tests of the final
 * position therefore run some hundred frames first. xUnit makes a new instance for each test, so
 * the constructor opens a fresh scene and folder and Dispose removes them. The scene's name
 * matters, because zooming follows other rules outside the designer.
 */
using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Tests.Designer;

public sealed class TBOrbitTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("orbit").FullName;
    readonly DataFolder data;
    readonly World world = new() { WindowSize = new(1000, 800) };
    /// <summary>
    /// The middle of the window, which leaves drags up to 400 pixels of height in either direction.
    /// </summary>
    readonly Vector2 pointer = new(500, 400);
    TBOrbit orbit = null!;
    Camera camera = null!;
    SceneObject target = null!;
    readonly BackgroundImage photo = new() { Shown = true };

    public TBOrbitTests()
    {
        data = new DataFolder(folder);
        Open("Non_AR_Venmora");
    }

    /// <summary>
    /// The values are closed before their folder is removed, so that nothing of theirs is still in
    /// use there.
    /// </summary>
    public void Dispose()
    {
        data.Values.Dispose();
        TestFolder.Remove(folder);
    }

    /// <summary>
    /// Replaces target, camera and orbit with new ones, so a test may call it again for another
    /// scene. The frame at the end lets the new objects run once before the test touches them.
    /// </summary>
    void Open(string scene)
    {
        target = new SceneObject("room") { LocalPosition = new(1, 2, 3) };
        var zoom = new Slider { Least = 20, Most = 100 };
        camera = new Camera();
        orbit = new TBOrbit
        {
            target = target,
            insider = photo,
            zoomSlider = zoom,
        };
        world.OpenScene(scene, () => [target, new SceneObject("zoom", zoom), new SceneObject("Main Camera", camera, orbit)]);
        Frames(1);
    }

    /// <summary>
    /// Steps have a fixed length, so results depend on the number of frames and not on the speed of
    /// the machine.
    /// </summary>
    void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            world.Frame(World.StepLength);
    }

    void Do(InputEvent item)
    {
        world.Input.Add(item);
        Frames(1);
    }

    /// <summary>
    /// The first move of 10 pixels only gets the drag going and is not counted: Drag(50, -100)
    /// turns the yaw by 10 and Drag(100, 0) by 20, which is 0.2 for each pixel of x. Each event has
    /// a frame of its own, four in all.
    /// </summary>
    void Drag(float x, float y, MouseButton button = MouseButton.Left)
    {
        Do(new InputEvent(InputKind.Press) { Position = pointer, Button = button });
        Do(new InputEvent(InputKind.Move) { Position = pointer + new Vector2(10, 0) });
        Do(new InputEvent(InputKind.Move) { Position = pointer + new Vector2(10 + x, y) });
        Do(new InputEvent(InputKind.Release) { Position = pointer + new Vector2(10 + x, y), Button = button });
    }

    /// <summary>
    /// One unit of the wheel brings the goal 2 closer, so from the starting distance of 10 a pinch
    /// of 1 leads to 8. Negative values zoom out.
    /// </summary>
    void Pinch(float change) => Do(new InputEvent(InputKind.Wheel) { Wheel = new(0, change) });

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} instead of {expected}");

    /// <summary>
    /// A turn is added or taken off only beyond 360 degrees either way. So 370 becomes 10 and -370
    /// becomes -10, but 350 stays 350 and is cut to 80.
    /// </summary>
    [Theory]
    [InlineData(350, -20, 80, 80)]
    [InlineData(-370, -20, 80, -10)]
    [InlineData(370, -75, 75, 10)]
    [InlineData(90, -20, 80, 80)]
    public void An_angle_loses_one_turn_and_is_cut_at_the_limits(float angle, float least, float most, float clamped) =>
        Assert.Equal(clamped, TBOrbit.ClampAngle(angle, least, most));

    [Fact]
    public void Drags_turn_about_the_target_and_the_picture_comes_to_rest()
    {
        Drag(50, -100);
        Assert.Equal((10, 20), (orbit.IdealYaw, orbit.IdealPitch));
        // One frame after the last move the camera has set off, but is at most half way to 10.
        Assert.InRange(orbit.Yaw, 0.1f, 5);
        Frames(400);
        AssertNear(target.Position - 10 * Vector3.Transform(Vector3.UnitZ, Angles.Rotation(20, 10, 0)), camera.Object.Position);
        // Once the camera rests, a further frame must not ask for a new picture.
        world.BeginDrawing();
        Frames(1);
        Assert.False(world.NeedsDrawing);
    }

    [Fact]
    public void Yaw_goes_the_long_way_and_pitch_the_short_one()
    {
        (orbit.Yaw, orbit.Pitch) = (350, 350);
        // Yaw runs down through the numbers from 350 to 0, nearly a whole turn. Pitch is taken as
        // -10 first and has only 10 degrees to go.
        orbit.IdealYaw = orbit.IdealPitch = 0;
        Frames(10);
        Assert.InRange(orbit.Yaw, 90, 300);
        Assert.InRange(orbit.Pitch, -10, 0);
    }

    [Fact]
    public void Pinching_zooms_within_the_limits_and_holds_drags_back_for_a_moment()
    {
        Pinch(2);
        Assert.Equal(6, orbit.IdealDistance);
        // Comes right after the pinch and is ignored, though its own moves are spread over several
        // frames. Fifteen more frames are enough to end the hold.
        Drag(100, 0);
        Assert.Equal(0, orbit.IdealYaw);
        Frames(15);
        Drag(100, 0);
        Assert.Equal(20, orbit.IdealYaw);
        // From 6 this would lead to -12, and is cut at the least distance of 1.
        Pinch(9);
        Assert.Equal(1, orbit.IdealDistance);
    }

    [Theory]
    [InlineData(true, false, false, -2, 0.4f)]
    [InlineData(true, false, true, 2, -0.4f)]
    [InlineData(false, false, false, 0, 0)]
    [InlineData(true, true, false, 0, 0)]
    public void Two_fingers_pan_when_they_may(bool allowed, bool locked, bool inverted, float x, float y)
    {
        (orbit.allowPanning, orbit.Locked, orbit.invertPanningDirections) = (allowed, locked, inverted);
        // The right button stands in for two fingers. The offset goes against the drag by 0.02 for
        // each pixel, so (100, -20) gives (-2, 0.4), and inverting flips both signs.
        Drag(100, -20, MouseButton.Right);
        AssertNear(new(x, y, 0), orbit.IdealPanOffset);
    }

    [Fact]
    public void However_it_is_dragged_the_camera_stays_above_the_ground()
    {
        (orbit.Ground, orbit.allowPanning) = (1, true);
        Drag(0, 390);
        Frames(200);
        Assert.InRange(orbit.Object.Position.Y, 0.99f, 1.2f);
        // Without a limit these would add up to a pan of 3 × 390 × 0.02 = 23.4 downwards. The drag
        // of 50 pixels further below is worth only 1 upwards, so it lifts the camera visibly only
        // if that sum was never kept.
        for (var i = 0; i < 3; i++)
            Drag(0, 390, MouseButton.Right);
        Frames(200);
        Assert.InRange(orbit.Object.Position.Y, 0.99f, 1.2f);
        // Nothing has piled up that would have to be dragged back first.
        Drag(0, -50, MouseButton.Right);
        Frames(200);
        Assert.True(orbit.Object.Position.Y > 1.5f);
    }

    [Fact]
    public void Locked_the_camera_keeps_its_direction_and_only_comes_closer()
    {
        orbit.LockUnlockView();
        // Neither the drag nor the pinch may move a goal while the view is locked.
        Drag(100, 0);
        Pinch(1);
        Assert.Equal((0, 10), (orbit.IdealYaw, orbit.IdealDistance));
        orbit.ResetView();
        Assert.Equal((0, 10, 10), (orbit.IdealPitch, orbit.IdealDistance, orbit.maxDistance));
        (orbit.IdealYaw, orbit.IdealDistance) = (90, 4);
        // Goals set directly are followed only in part: the distance goes to 4, while the yaw of
        // 90 has no effect on the position.
        Frames(400);
        AssertNear(target.Position - new Vector3(0, 0, 4), camera.Object.Position);
        orbit.Enabled = false;
        // The same call locks and unlocks. Unlocking also switches a disabled orbit on again and
        // raises the greatest distance from 10 to 100.
        orbit.LockUnlockView();
        Assert.Equal((false, true, 100), (orbit.Locked, orbit.Enabled, orbit.maxDistance));
    }

    [Fact]
    public void Outside_the_designer_a_pinch_zooms_even_when_locked()
    {
        // In this scene neither the lock nor the forbidden pinch zoom counts, and the distance
        // goes from 10 to 8 as usual.
        Open("ProductInformationScene");
        (orbit.Locked, orbit.allowPinchZoom) = (true, false);
        Pinch(1);
        Assert.Equal(8, orbit.IdealDistance);
    }

    /// <summary>
    /// Five pinches at a sensitivity of 0.1 add 0.5 to the width, but only 0.25 to the height. A
    /// mirrored object with a width of -1 grows to -1.5, so the size changes and the sign stays.
    /// </summary>
    [Theory]
    [InlineData(1, true, false, 1.5f, 2)]
    [InlineData(-1, true, false, -1.5f, 2)]
    [InlineData(1, false, true, 1, 2.25f)]
    public void In_size_mode_a_pinch_goes_on_from_the_objects_own_scale(float scaleX, bool width, bool height, float x, float y)
    {
        target.LocalScale = new(scaleX, 2, 1);
        // The gestures sit on the camera's object and name the object to resize. Pinches must
        // reach it although the orbit itself is disabled.
        camera.Object.Add(
            new ObjectGestures
            {
                IsObjectSelected = true,
                IsObjectWidth = width,
                IsObjectHeight = height,
                Resized = target,
            }
        );
        (orbit.Enabled, orbit.allowPinchZoom, orbit.ObjectSizeSensivity) = (false, false, 0.1f);
        var before = camera.Object.Position;
        for (var i = 0; i < 5; i++)
            Pinch(1);
        AssertNear(new(x, y, 1), target.LocalScale);
        Assert.Equal(before, camera.Object.Position);
        // Shrinking far past zero must not mirror the object.
        Pinch(-100);
        Assert.Equal(width ? Math.Sign(scaleX) : 1, Math.Sign(target.LocalScale.X));
    }

    [Fact]
    public void The_top_view_looks_down_without_perspective_until_the_view_is_reset()
    {
        orbit.TopView();
        Assert.Equal((20, 80, 0, 20), (orbit.IdealDistance, orbit.IdealPitch, orbit.yawSensitivity, camera.ParallelSize));
        Assert.True(camera.Parallel && orbit.isTopView);
        Pinch(-1);
        Frames(1);
        // Zooming out ends at 12, below the 20 set on entering, so the pinch does not count from
        // that 20.
        Assert.Equal(12, camera.ParallelSize);
        Drag(100, 0);
        Assert.Equal(0, orbit.IdealYaw);
        Pinch(100);
        Assert.Equal(5, orbit.OrthographicDistance);

        // This stored flag decides where a reset leads. With an object selected the yaw stays
        // switched off; without one the wide view with its pan offset and a yaw sensitivity of 10
        // comes back.
        data.Values.Set("IsObjectSelected", 1);
        orbit.ResetView();
        Assert.Equal((20, 13.9f, 0), (orbit.IdealDistance, orbit.IdealPitch, orbit.yawSensitivity));
        Assert.False(camera.Parallel || orbit.isTopView);
        data.Values.Set("IsObjectSelected", 0);
        orbit.maxDistance = 100;
        orbit.ResetView();
        Assert.Equal((30, 10, new Vector3(-3.5f, 7, 0)), (orbit.IdealDistance, orbit.yawSensitivity, orbit.IdealPanOffset));
    }

    [Fact]
    public void Over_a_photo_the_top_view_hides_it_and_gives_the_viewpoint_back()
    {
        orbit.backgroundActive = true;
        orbit.BackgroundView();
        orbit.zoomSlider!.Value = 45;
        orbit.ResetView();
        Assert.Equal((17, -57, 45), (orbit.Distance, orbit.Yaw, orbit.zoomSlider.Value));
        orbit.TopView();
        Assert.False(photo.Shown);
        // Gives the camera time to leave the photo's viewpoint, so that the reset really has to
        // bring it back.
        Frames(20);
        orbit.ResetView();
        Assert.True(photo.Shown);
        Assert.Equal((17, -57, 0.7f, 45, 10), (orbit.Distance, orbit.Yaw, orbit.Pitch, orbit.zoomSlider.Value, orbit.yawSensitivity));
        // No frame has run since the reset, so it must have turned the camera itself and not just
        // set goals.
        AssertNear(Vector3.Transform(Vector3.UnitZ, Angles.Rotation(0.7f, -57, 0)), camera.Object.Forward);
    }

    [Fact]
    public void Saved_viewpoints_come_round_with_their_photos()
    {
        orbit.ChangePosition(true);
        Assert.Null(orbit.SavedPositions);
        var notice = orbit.PositionSavedPanel = world.Add(new SceneObject("notice") { Shown = false });
        var photos = Enumerable.Range(0, 3).Select(_ => new RoomPhoto(new Texture(1, 1, new byte[4]), [])).ToArray();
        for (var i = 0; i < 3; i++)
        {
            photo.Photo = photos[i];
            orbit.Distance = 5 + i;
            orbit.SavePosition();
        }
        Assert.True(notice.Shown);
        Frames(40);
        Assert.False(notice.Shown);
        // Hidden on purpose: going to a saved viewpoint has to show the photo again.
        photo.Shown = false;
        var seen = new List<(float, RoomPhoto?)>();
        // Stepping begins from the first viewpoint, so the first step shows the second one, with
        // distance 6. It wraps round at both ends: 6, 7, 5, and one back from 5 is 7.
        foreach (var next in (bool[])[true, true, true, false])
        {
            orbit.ChangePosition(next);
            seen.Add((orbit.Distance, photo.Photo));
        }
        Assert.Equal([(6, photos[1]), (7, photos[2]), (5, photos[0]), (7, photos[2])], seen);
        Assert.True(photo.Shown);
    }

    [Fact]
    public void The_configurator_looks_from_the_front_and_gives_the_designers_view_back()
    {
        (orbit.IdealYaw, orbit.Yaw, orbit.maxDistance) = (33, 33, 100);
        // Must come before the reset, which sets the yaw to 0. At the end both the yaw and its
        // goal are back at 33, so the camera does not have to swing there.
        orbit.SavePosition_ObjConf();
        orbit.ResetView_ObjConf();
        Assert.Equal((25, 0, 0), (orbit.IdealDistance, orbit.IdealYaw, orbit.IdealPitch));
        orbit.FrontView_ObjConf();
        Assert.Equal((true, 13, false), (camera.Parallel, camera.ParallelSize, orbit.isTopView));
        orbit.ResetView_ObjConf();
        Assert.False(camera.Parallel);
        orbit.ChangePosition_ObjConf();
        Assert.Equal((33, 33), (orbit.Yaw, orbit.IdealYaw));
    }

    [Theory]
    [InlineData(1000, 800, 12)]
    [InlineData(800, 1000, 17)]
    public void The_preview_with_furniture_starts_where_the_window_has_room(float width, float height, float distance)
    {
        // Only the starting distance depends on the window's shape: 12 when it is wide, 17 when it
        // is tall. Both then head for 15, one moving out and the other in.
        world.WindowSize = new(width, height);
        orbit.InitialCameraState();
        Assert.Equal((12, 4, 32), (orbit.Distance, orbit.minDistance, orbit.maxDistance));
        orbit.FurnitureCameraState();
        Assert.Equal((distance, 15, 25, 20), (orbit.Distance, orbit.IdealDistance, orbit.Yaw, orbit.Pitch));
    }

    [Fact]
    public void Without_its_target_the_camera_stays_where_it_looked()
    {
        // The camera has to be at rest first, or its remaining movement would be mistaken for an
        // effect of the missing target.
        Frames(200);
        var before = camera.Object.Position;
        target.DestroyNow();
        Frames(2);
        Drag(100, 0);
        Assert.Equal(before, camera.Object.Position);
    }
}
