/*
 * Checks that repainting only a changed panel gives the same window as a fresh loop drawing
 * everything.
 */
using Engine.Tests.Drawing;

namespace Engine.Tests.Application;

public class LoopTests
{
    /// <summary>
    /// Steps in rounds of five, 1.5 seconds of loop time each, until a whole round adds no picture,
    /// then reads the screen.
    /// </summary>
    static byte[] Finished(Loop loop)
    {
        long before;
        do
        {
            before = loop.Pictures;
            for (var i = 0; i < 5; i++)
                loop.Step(0.3);
        } while (loop.Pictures != before);
        return loop.ReadScreen().Pixels;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.5f)]
    public void A_changed_panel_over_a_room_at_rest_leaves_the_window_as_if_it_were_drawn_anew(float opacity) =>
        Stage.Act(stage =>
        {
            var image = new Image { Colour = Palette.Accent.WithOpacity(0.5f), Radius = 6 };
            var item = new SceneObject("Panel", image) { Rect = { Width = 40, Height = 20 } };
            stage.World.Add(new SceneObject("Screen", new Canvas()) { Children = { item } });
            byte[] before,
                after;
            // Disposed before the second loop opens on the same window.
            using (var loop = new Loop(stage.World, stage.Window))
            {
                before = Finished(loop);
                image.Colour = Colour.White;
                (item.Rect.Position, item.Rect.Width, item.Rect.Height) = (new(10, 0), 200, 150);
                // Nothing of the room is drawn below it any more.
                Finished(loop);
                // At 1 the panel stays opaque; at 0.5 the room beneath must reappear.
                image.Colour = Colour.White.WithOpacity(opacity);
                after = Finished(loop);
            }
            stage.World.RequestDraw();
            using var other = new Loop(stage.World, stage.Window);
            // Proves that the change was visible at all; otherwise the comparison below would say
            // little. That one allows each byte a difference of 2.
            Assert.NotEqual(before, after);
            Assert.All(after.Zip(Finished(other)), pair => Assert.InRange(pair.First - pair.Second, -2, 2));
        });
}
