/*
 * Checks the sizes and places that the layout components give their children, with numbers small
 * enough to work out by hand. Most tests build parts of a known content size with Part, put them
 * on the screen with Show and compare their rectangles. Corners count from the parent's own
 * corner, so they don't depend on where the container stands. Tests that change something after
 * Show call Frame before they look again.
 */
using System.Numerics;

namespace Engine.Tests.Interface;

public class LayoutTests : InterfaceUser
{
    /// <summary>
    /// Stands in for real contents by reporting fixed sizes. The height ignores the width it is
    /// asked for, so nothing wraps and only the container's rules decide the result.
    /// </summary>
    sealed class Content(float width, float height = 20) : Component, IMeasured
    {
        public float WantedWidth() => width;

        public float WantedHeight(float atWidth) => height;
    }

    /// <summary>
    /// A null width leaves the width to the content and the container, while a number fixes it. A
    /// null maximum sets no upper limit.
    /// </summary>
    static SceneObject Part(float content, float grow = 0, float? width = null, float min = 0, float? max = null) =>
        new("Part", new Content(content))
        {
            Rect =
            {
                Grow = grow,
                Width = width,
                MinWidth = min,
                MaxWidth = max,
            },
        };

    /// <summary>
    /// Each row gives the rule, the row's width, its parts and the widths expected. In the sixth,
    /// the contents want 250 of 100: the growing part first shrinks from 150 to its least 10, then
    /// the other from 100 to 90, still above its least 60.
    /// </summary>
    public static TheoryData<string, float, (float Content, float Grow, float? Width, float Min, float? Max)[], float[]> Rows =>
        new()
        {
            { "what grows takes the rest", 300, [(50, 0, null, 0, null), (20, 1, null, 0, null)], [50, 250] },
            { "growing parts are equal whatever they hold", 300, [(20, 1, null, 0, null), (120, 1, null, 0, null)], [150, 150] },
            { "unless one needs more", 300, [(20, 1, null, 0, null), (200, 1, null, 0, null)], [100, 200] },
            { "or may not have so much", 300, [(20, 1, null, 0, 60f), (20, 2, null, 0, null)], [60, 240] },
            { "what grows gives way first", 200, [(100, 0, null, 0, null), (150, 1, null, 0, null)], [100, 100] },
            { "then the others, down to their least width", 100, [(100, 0, null, 60, null), (150, 1, null, 10, null)], [90, 10] },
            { "a width that was told stays", 100, [(0, 0, 80f, 0, null), (100, 0, null, 0, null)], [80, 20] },
        };

    [Theory, MemberData(nameof(Rows))]
    public void A_row_shares_its_width(
        string rule,
        float width,
        (float Content, float Grow, float? Width, float Min, float? Max)[] parts,
        float[] expected
    )
    {
        var row = new SceneObject("Row", new Row()) { Rect = { Width = width, Height = 40 } };
        foreach (var (content, grow, told, min, max) in parts)
            row.Children.Add(Part(content, grow, told, min, max));
        Show(row);
        // The rule and the real widths go into the message, because a bare comparison would not
        // tell which case broke.
        Assert.True(
            expected.SequenceEqual(row.Children.Select(part => part.Rect.Size.X)),
            rule + ": " + string.Join(", ", row.Children.Select(part => part.Rect.Size.X))
        );
        // Without spacing the second part must begin exactly where the first ends, so the places
        // are checked as well as the widths.
        Assert.Equal(expected[0], row.Children[1].Rect.Corner.X);
    }

    /// <summary>Lists of one, two and five cards that are at least 100 wide, 20 apart.</summary>
    [Theory]
    [InlineData(600, 104, 228, 600)]
    [InlineData(330, 155, 330, 330)]
    [InlineData(90, 90, 90, 90)]
    public void Lists_side_by_side_share_their_columns(float width, float one, float two, float five)
    {
        // At 600 wide, five columns of at least 100 with gaps of 20 fit, each (600 - 80) / 5 = 104
        // wide. Two cards then take 2 * 104 + 20 = 228. At 330 two columns of 155 fit, and the
        // list of five is held to the full width. At 90 a single column remains, narrower than the
        // smallest wanted.
        var lists = new SceneObject("Lists", new SharedColumns { SmallestColumn = 100, Spacing = 20 })
        {
            Rect = { Width = width, Height = 400 },
        };
        // A list of n cards asks for n * 100 plus the gaps between them, which is n * 120 - 20.
        foreach (var cards in (int[])[1, 2, 5])
            lists.Children.Add(Part(0, width: cards * 120 - 20));
        Show(lists);
        Assert.Equal([one, two, five], lists.Children.Select(list => list.Rect.Size.X));
        Assert.All(lists.Children, list => Assert.InRange(list.Rect.Corner.X + list.Rect.Size.X, 0, width));
    }

    [Theory, InlineData(300, 150, 100), InlineData(200, 100, 100)]
    public void What_yields_gives_way_first_and_takes_no_free_room(float width, float yielding, float other)
    {
        var row = new SceneObject("Row", new Row()) { Rect = { Width = width, Height = 40 }, Children = { Part(150), Part(100) } };
        // At 300 the parts need 250 and the spare 50 goes to nobody. At 200 the 50 that are
        // missing come from this part alone.
        row.Children[0].Rect.Yields = true;
        Show(row);
        Assert.Equal([yielding, other], row.Children.Select(part => part.Rect.Size.X));
    }

    [Theory]
    [InlineData(60, 40, 80, 60, 130)]
    [InlineData(60, 40, 160, 60, 100)]
    [InlineData(150, 40, 80, 130, 130)]
    [InlineData(150, 40, 160, 100, 100)]
    public void What_stands_in_the_middle_stays_there_unless_the_last_side_needs_more(
        float first,
        float middle,
        float last,
        float firstWidth,
        float middleStart
    )
    {
        // The middle part is centred at (300 - 40) / 2 = 130. A last part of 160 begins at 140,
        // which pushes the middle back to 100. The first part is cut where the middle begins, so
        // 150 becomes 130 or 100.
        var bar = new SceneObject("Bar", new Sides())
        {
            Rect = { Width = 300, Height = 40 },
            Children = { Part(first), Part(middle), Part(last) },
        };
        Show(bar);
        Assert.Equal(
            (firstWidth, middleStart, 300 - last),
            (bar.Children[0].Rect.Size.X, bar.Children[1].Rect.Corner.X, bar.Children[2].Rect.Corner.X)
        );
    }

    [Theory]
    [InlineData(300, 200, 100, 0)]
    [InlineData(170, 70, 100, 0)]
    [InlineData(160, 160, 100, 20)]
    public void What_grows_fills_its_line_and_gives_way_before_the_line_breaks(float width, float first, float second, float secondTop)
    {
        // At 170 the first part shrinks to its least 70 and both still fit. At 160 they would need
        // 170, so the line breaks: the first fills all 160 and the second starts 20 lower, the
        // height of one line.
        var flow = new SceneObject("Flow", new Flow()) { Rect = { Width = width }, Children = { Part(90, grow: 1, min: 70), Part(100) } };
        Show(flow);
        Assert.Equal(
            (first, second, secondTop),
            (flow.Children[0].Rect.Size.X, flow.Children[1].Rect.Size.X, flow.Children[1].Rect.Corner.Y)
        );
    }

    [Fact]
    public void Mirrored_everything_lies_the_other_way_round_but_plans_stay()
    {
        var plan = new SceneObject("Plan", new Row())
        {
            Rect =
            {
                Width = 100,
                Height = 20,
                FixedDirection = true,
            },
            Children = { Part(30), Part(30) },
        };
        var row = Show(new SceneObject("Row", new Row { Padding = (10, 0) }) { Children = { Part(50), plan } });
        row.Rect.Fill();
        Ui.Mirrored = true;
        Frame();
        // The screen is 1000 wide, so the first part ends at the padding of 10 and begins at 1000
        // - 10 - 50 = 940. The plan follows to its left at 940 - 100 = 840.
        Assert.Equal(940, row.Children[0].Rect.Corner.X);
        Assert.Equal(840, plan.Rect.Corner.X);
        // FixedDirection keeps the plan's own children running from left to right, though the plan
        // itself has moved with the row.
        Assert.Equal([0f, 30f], plan.Children.Select(part => part.Rect.Corner.X));
    }

    [Fact]
    public void Hidden_panels_hear_of_a_new_window_size_and_an_error_there_harms_nobody()
    {
        var inner = new SceneObject("Inner");
        inner.Rect.Fill();
        var panel = new SceneObject("Panel") { Shown = false, Children = { inner } };
        panel.Rect.Fill(left: 100);
        Show(panel);
        var heard = new List<Vector2>();
        // The failing handler is added first on purpose: the one after it must still be called.
        inner.Rect.SizeChanged += () => throw new InvalidOperationException("on purpose");
        inner.Rect.SizeChanged += () => heard.Add(inner.Rect.Size);
        world.WindowSize = new Vector2(600, 800);
        Frame();
        // The panel leaves 100 free on the left, so 600 becomes 500. The handlers were added after
        // Show, so the first arrangement is not in the list.
        Assert.Equal([new Vector2(500, 800)], heard);
        Assert.Contains(errors, error => error.Contains("Screen/Panel/Inner") && error.Contains("on purpose"));
    }

    [Fact]
    public void Cells_of_a_row_are_equally_high_and_a_picture_keeps_its_shape()
    {
        var picture = new SceneObject("Picture") { Rect = { Aspect = 2 } };
        var grid = Show(
            new SceneObject("Grid", new Grid { SmallestCell = 90, Spacing = 10 })
            {
                Rect = { Width = 310, Height = 300 },
                Children = { Part(10), new SceneObject("High", new Content(10, 70)), Part(10), Engine.Ui.Column("Cell", 0, picture) },
            }
        );
        // Three columns of at least 90 fit into 310. Whole cells of 96 take 288, and the other 22
        // make two gaps of 11, so the last cell ends exactly at 310.
        Assert.Equal([(0f, 96f), (107f, 96f), (214f, 96f)], grid.Children.Take(3).Select(cell => (cell.Rect.Corner.X, cell.Rect.Size.X)));
        Assert.All(grid.Children.Take(3), cell => Assert.Equal(70, cell.Rect.Size.Y));
        // The first line is as high as its highest cell, 70, and the spacing adds 10.
        Assert.Equal(80, grid.Children[3].Rect.Corner.Y);
        // The height is half the width, rounded to whole pixels with halves going up: a width of
        // 97 would give 49.
        Assert.Equal(MathF.Floor(picture.Rect.Size.X / 2 + 0.5f), picture.Rect.Size.Y);
    }
}
