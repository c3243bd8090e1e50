/*
 * Checks that a change of reading direction reaches elements that were hidden at the time, and
 * that directional icons turn with it while others don't. Both tests build their own World, so the
 * direction they set stays with that world.
 */
namespace Engine.Tests.Interface;

public class MirroringTests
{
    [Fact]
    public void What_was_hidden_when_the_reading_direction_changed_follows_when_it_is_shown()
    {
        var world = new World { WindowSize = new(400, 300) };
        var first = Ui.Gap(20);
        var canvas = world.Add(
            new SceneObject("Canvas", new Canvas())
            {
                Children = { new SceneObject("Row", new Row()) { Children = { first, Ui.Gap(20) } } },
            }
        );
        canvas.Children[0].Rect.Fill();
        float Left() => world.Interface.PlaceOf(first).Corner.X;
        Assert.Equal(0, Left());
        canvas.Shown = false;
        world.Interface.Mirrored = true;
        // Arranging while the canvas is hidden gives the change a chance to be missed. Afterwards
        // the row starts at the right, at 400 - 20 = 380.
        world.Interface.Arrange();
        canvas.Shown = true;
        Assert.Equal(380, Left());
    }

    [Fact]
    public void An_arrow_points_back_in_either_reading_direction()
    {
        // Measures how much of the icon lies in the left half by adding up the fourth byte, the
        // opacity, of pixels in columns 0 to 11.
        static int Left(string icon, bool mirrored)
        {
            var world = new World { WindowSize = new(24, 24) };
            world.Add(new SceneObject("Canvas", new Canvas(), new Icon(icon, 24, Colour.Black)));
            world.Interface.Mirrored = mirrored;
            var picture = world.Interface.Draw();
            var bytes = new byte[picture.RowBytes * picture.Height];
            System.Runtime.InteropServices.Marshal.Copy(picture.Pixels, bytes, 0, bytes.Length);
            return Enumerable.Range(0, bytes.Length / 4).Where(i => i % 24 < 12).Sum(i => bytes[i * 4 + 3]);
        }
        Assert.True(Left("back", false) > Left("forward", false));
        // A tolerance is needed because soft edges need not mirror exactly.
        Assert.Equal(Left("forward", false), Left("back", true), 200.0);
        Assert.Equal(Left("search", false), Left("search", true));
    }
}
