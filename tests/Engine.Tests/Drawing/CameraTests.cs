/*
 * Checks that a camera's rays through window points and its window positions of world points undo
 * each other, and that Camera.Main goes by object name and Enabled. Each test puts its cameras on
 * objects in a world with a window of 1000 by 500 pixels, which xunit makes anew for every case.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class CameraTests
{
    readonly World world = new() { WindowSize = new Vector2(1000, 500) };

    [Theory]
    [InlineData(false, 1f)]
    [InlineData(true, 1f)]
    [InlineData(false, 0.6f)]
    public void A_ray_through_a_point_of_the_screen_leads_to_what_is_seen_there(bool parallel, float width)
    {
        // With a width of 0.6 the view covers x from 400 to 1000, so the point at 640 still lies
        // in it.
        var camera = new Camera
        {
            Parallel = parallel,
            ParallelSize = 3,
            FieldOfView = 40,
            Viewport = new Vector4(1 - width, 0, width, 1),
        };
        world.Add(new SceneObject("Eye", camera) { LocalPosition = new Vector3(3, 2, -7), LocalAngles = new Vector3(12, 200, 0) });
        var ray = camera.ScreenRay(new Vector2(640, 130));
        Assert.Equal(1, ray.Direction.Length(), 4);
        var seen = camera.WorldToScreen(ray.At(9));
        Assert.Equal(640, seen.X, 1);
        Assert.Equal(130, seen.Y, 1);
    }

    [Fact]
    public void The_upper_edge_is_half_the_field_of_view_above_the_middle()
    {
        var camera = new Camera { FieldOfView = 60 };
        world.Add(new SceneObject("Eye", camera));
        // The direction has length one, so its height is sin 30 = 0.5. The window is twice as wide
        // as high, so the right edge leans out further than that.
        Assert.Equal(0.5f, camera.ScreenRay(new Vector2(500, 500)).Direction.Y, 4);
        Assert.True(camera.ScreenRay(new Vector2(1000, 250)).Direction.X > 0.5f);
        Assert.True(camera.WorldToScreen(new Vector3(0, 0, -3)).Z < 0, "What lies behind has a negative distance.");
    }

    [Fact]
    public void The_main_camera_is_the_enabled_one_on_the_object_of_that_name()
    {
        Assert.Null(Camera.Main);
        var main = new Camera();
        world.Add(new SceneObject("Another", new Camera()));
        world.Add(new SceneObject("Main Camera", main));
        Assert.Same(main, Camera.Main);
        main.Enabled = false;
        Assert.Null(Camera.Main);
    }
}
