/*
 * Checks that AutoStretchSprite widens the view of a parallel and of a perspective camera in a
 * narrow window, after a few frames at the new size.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Tests.Shell;

public sealed class LayoutHelperTests
{
    readonly World world = new();

    void Frames(int count)
    {
        for (var i = 0; i < count; i++)
        {
            world.Frame(0.02);
            world.Interface.Arrange();
        }
    }

    void Resize(int width, int height)
    {
        world.WindowSize = new Vector2(width, height);
        Frames(3);
    }

    /// <summary>
    /// 1600 to 900 is the measure, and wider windows change nothing. At 800 to 600 the factor is
    /// (16/9) / (4/3) = 4/3, so size 5 becomes 6.667.
    /// </summary>
    [Theory]
    [InlineData(1600, 900, 1)]
    [InlineData(2000, 900, 1)]
    [InlineData(800, 600, 4 / 3f)]
    public void In_a_narrow_window_a_camera_sees_as_much_from_side_to_side(int width, int height, float more)
    {
        var (parallel, deep) = (new Camera { Parallel = true, ParallelSize = 5 }, new Camera { FieldOfView = 60 });
        world.Add(new SceneObject("Parallel", parallel, new AutoStretchSprite()));
        world.Add(new SceneObject("Deep", deep, new AutoStretchSprite()));
        Resize(width, height);
        Assert.Equal(5 * more, parallel.ParallelSize, 3);
        // The tangent of half the angle grows, not the angle: 60 degrees become about 75.
        Assert.Equal(MathF.Tan(MathF.PI / 6) * more, MathF.Tan(float.DegreesToRadians(deep.FieldOfView) / 2), 3);
    }
}
