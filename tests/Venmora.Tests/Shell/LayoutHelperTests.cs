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
        Assert.Equal(MathF.Tan(MathF.PI / 6) * more, MathF.Tan(float.DegreesToRadians(deep.FieldOfView) / 2), 3);
    }

    [Theory]
    [InlineData(10, 132)]
    [InlineData(20, 200)]
    public void A_background_follows_the_letters_up_to_the_room_there_is(int letters, float width)
    {
        var text = new Text(new string('a', letters));
        var background = new SceneObject("Background", new Image()) { Children = { new SceneObject("Text", text) } };
        background.Rect.Pin(0, 1);
        var label = new SceneObject("Label", new AdjustText { Background = background, TextField = text, LandscapeMultiplier = 12, LandscapeHeight = 30 }) { Children = { background } };
        label.Rect.Pin(0, 1);
        (label.Rect.Width, label.Rect.Height) = (200, 40);
        world.Add(new SceneObject("Canvas", new Canvas()) { Children = { label } });
        Resize(1440, 900);
        Assert.Equal(width, background.Rect.Size.X);
    }

    [Fact]
    public void An_open_panel_changes_its_place_with_the_window_and_a_closed_one_stays_closed()
    {
        var (wide, tall) = (new SceneObject("Wide"), new SceneObject("Tall").Hidden());
        world.Add(new SceneObject("Canvas", new Canvas(), new AdjustScreen_SettingsPanel { LandscapePanel = wide, PortraitPanel = tall }) { Children = { wide, tall } });
        Resize(1440, 900);
        Assert.True(wide.Shown && !tall.Shown);
        Resize(900, 1440);
        Assert.True(tall.Shown && !wide.Shown);
        tall.Shown = false;
        Resize(1440, 900);
        Assert.False(wide.Shown || tall.Shown);
    }
}
