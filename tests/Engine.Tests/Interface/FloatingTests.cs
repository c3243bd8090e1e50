/*
 * Checks how Floating places a lower bar between its neighbours and finds free places for items
 * that follow a wished point. The constructor shows the view with its bars, a label that marks a
 * box as taken, and two followers at harmless places. Tests then change a wish, the words or the
 * mirroring, run a frame and compare corners, which count from the upper left of the view. The
 * expected numbers rest on a gap of 8 between things.
 */
using System.Numerics;

namespace Engine.Tests.Interface;

/// <summary>A view of 600 × 400 with a bar at its left edge and one in each lower corner.</summary>
public sealed class FloatingTests : InterfaceUser
{
    /// <summary>Lines of 20 that break like a text.</summary>
    sealed class Words(float length) : Component, IMeasured
    {
        public float WantedWidth() => length;

        /// <summary>
        /// A width of 0 gives no height, which avoids dividing by it. 310 long in a width of 302
        /// takes two lines, so 40.
        /// </summary>
        public float WantedHeight(float width) => width > 0 ? 20 * MathF.Ceiling(length / width) : 0;
    }

    sealed class Label(Box place) : Component, IMarks
    {
        public void AddMarks(List<Box> marks) => marks.Add(place);
    }

    /// <summary>
    /// x and y choose the edge, with y = 1 at the top, and up counts upwards: −16 there means 16
    /// below the upper edge.
    /// </summary>
    static SceneObject Bar(float width, float height, float x, float y, float aside, float up)
    {
        var bar = new SceneObject("Bar") { Rect = { Width = width, Height = height } };
        bar.Rect.Pin(x, y, aside, up);
        return bar;
    }

    readonly SceneObject lower = new("Lower"),
        tools = new("Tools") { Rect = { Width = 100, Height = 40 } },
        handle = new("Handle") { Rect = { Width = 30, Height = 30 } };
    readonly Floating floating;

    public FloatingTests()
    {
        lower.Rect.Pin(0.5f, 0, 0, 16);
        floating = new Floating { LowerBar = lower };
        Show(
            new SceneObject("View", floating)
            {
                Rect = { Width = 600, Height = 400 },
                Children =
                {
                    new SceneObject("Lengths", new Label(new Box(300, 100, 340, 120))).Filling(),
                    Bar(40, 200, 0, 1, 16, -16),
                    Bar(150, 40, 0, 0, 16, 16),
                    Bar(100, 40, 1, 0, -16, 16),
                    lower,
                    handle,
                    tools,
                },
            }
        );
        floating.Follow(tools, new Vector2(400, 20));
        floating.Follow(handle, new Vector2(540, 20));
    }

    static (float, float, float, float) PlaceOf(SceneObject item) =>
        (item.Rect.Corner.X, item.Rect.Corner.Y, item.Rect.Size.X, item.Rect.Size.Y);

    /// <summary>
    /// The corner bars leave 174 to 476 free, which is 302 wide. 200 fits and is centred, 310
    /// breaks into two lines, and 2000 moves above the bars, where it gets 576 and four lines: 344
    /// − 8 − 80 = 256.
    /// </summary>
    [Theory]
    [InlineData(200, 200, 364, 200, 20)]
    [InlineData(310, 174, 344, 302, 40)]
    [InlineData(2000, 12, 256, 576, 80)]
    public void The_lower_bar_stands_between_its_neighbours_or_above_them(float words, float x, float y, float width, float height)
    {
        lower.Add(new Words(words));
        lower.Rect.Changed();
        Frame();
        Assert.Equal((x, y, width, height), PlaceOf(lower));
        // Messages stand 12 above the highest bar, measured from the lower edge of the window; 344
        // is the top of the corner bars.
        Assert.Equal(400 - Math.Min(y, 344) + 12 + Ui.Size.Y - 400 - Ui.PlaceOf(floating.Object).Corner.Y, Ui.MessagePlace.Y);
    }

    /// <summary>
    /// Worked with tools at 100 × 40: the left bar ends at 56, so x becomes 64; the lower one
    /// begins at 344, so y becomes 344 − 8 − 40 = 296. Mirrored, the side bar begins at 544, which
    /// gives 436.
    /// </summary>
    [Theory]
    [InlineData(false, 170, 150, 170, 150)]
    [InlineData(false, 20, 100, 64, 100)]
    [InlineData(false, 20, 380, 20, 296)]
    [InlineData(false, 290, 85, 290, 52)]
    [InlineData(true, 480, 100, 436, 100)]
    public void What_follows_gets_the_nearest_free_place(bool mirrored, float x, float y, float atX, float atY)
    {
        Ui.Mirrored = mirrored;
        floating.Follow(tools, new Vector2(x, y));
        Frame();
        Assert.Equal((atX, atY), (tools.Rect.Corner.X, tools.Rect.Corner.Y));
    }

    [Fact]
    public void The_topmost_comes_first_and_others_give_way_while_it_can_be_seen()
    {
        // The first wish touches the label, so the second is taken. That covers the handle's wish,
        // and the handle moves to 200 + 40 + 8 = 248, until tools is fully transparent and no
        // longer in the way.
        floating.Follow(tools, new Vector2(290, 85), new Vector2(200, 200));
        floating.Follow(handle, new Vector2(210, 230));
        Frame();
        Assert.Equal((new Vector2(200, 200), new Vector2(210, 248)), (tools.Rect.Corner, handle.Rect.Corner));
        tools.Rect.Opacity = 0;
        floating.Follow(tools, new Vector2(290, 85), new Vector2(200, 200));
        Frame();
        Assert.Equal(new Vector2(210, 230), handle.Rect.Corner);
    }
}
