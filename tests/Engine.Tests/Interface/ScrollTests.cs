/*
 * Checks how a ScrollView limits, lays out, hits and moves its content, by wheel, drag, bar and
 * code; the last two tests turn to menus. A test builds a tree of SceneObjects, passes it to Show,
 * sends input through the inherited helpers and runs Frame where the effect needs time, then reads
 * Offset, Farthest or a place. Lists made by List have rows 40 high, so the farthest offset is
 * rows × 40 less the view's height. Clicks and PlaceOf count y down from the top, ElementAt counts
 * it up from the bottom, hence the 700 - y.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Tests.Interface;

public class ScrollTests : InterfaceUser
{
    /// <summary>
    /// Static, so that the counters in all rows add to one sum. Other tests build such rows too, so
    /// a test that reads it has to set it to zero first.
    /// </summary>
    static int arranged;

    sealed class CountsLayouts : Component, IArranges
    {
        void IArranges.Arrange(Vector2 size, bool mirrored) => arranged++;
    }

    /// <summary>
    /// Returns the object that holds the view and hands out the view itself, so that a test can
    /// size the one and read the other. The rows hang in a Column, which is the view's one child
    /// and its Content.
    /// </summary>
    static SceneObject List(int rows, float height, out ScrollView view)
    {
        var content = new SceneObject("Rows", new Column());
        for (var i = 0; i < rows; i++)
            content.Children.Add(
                new SceneObject("Row" + i, new Button { Kind = ButtonKind.Row }, new CountsLayouts()) { Rect = { Height = height } }
            );
        return new SceneObject("List", view = new ScrollView()) { Children = { content } };
    }

    /// <summary>
    /// The count follows from the window's height: 700 / 40 is 17.5, so 18 rows are at least partly
    /// in sight, and up to two more are allowed.
    /// </summary>
    [Fact]
    public void Of_5000_rows_only_those_in_sight_are_laid_out()
    {
        arranged = 0;
        var list = List(5000, 40, out var view);
        list.Rect.Fill();
        Show(list);
        Assert.InRange(arranged, 18, 20);
        view.Offset = 100_000;
        Frame();
        // The count was not reset, so this is the sum of both places: about 18 rows at the top and
        // as many after the jump.
        Assert.InRange(arranged, 35, 40);
        // 130 below the top edge is 100,130 in the content, and 100,130 / 40 is 2503.25, which
        // lies in Row2503.
        Assert.Equal("Row2503", Ui.ElementAt(new Vector2(500, 700 - 130))!.Name);
    }

    /// <summary>
    /// Four rows and the room take 160 + 30 = 190 of 200, so nothing scrolls. Five rows alone fill
    /// the 200 exactly, and the room then adds its 30 to the way.
    /// </summary>
    [Theory]
    [InlineData(4, 0)]
    [InlineData(5, 30)]
    public void Room_below_the_content_scrolls_only_where_it_does_not_fit(int rows, float farthest)
    {
        var list = List(rows, 40, out var view);
        (list.Rect.Width, list.Rect.Height) = (300, 200);
        view.RoomAtEnd = 30;
        Show(list);
        Assert.Equal(farthest, view.Farthest);
    }

    /// <summary>The list stands between 100 pixels of something else and 36 of buttons; edges and spaces take 64.</summary>
    [Theory]
    [InlineData(700, 300, 0)]
    [InlineData(400, 168, 0)]
    [InlineData(300, 120, 52)]
    public void In_a_low_window_a_dialogs_list_gives_way_then_all_but_its_buttons_scrolls(float window, float list, float farthest)
    {
        // The dialog may be 32 less than the window. At 700 the list gets its greatest height,
        // 300. At 400 there are 368 for everything, and 368 - 200 leaves it 168. At 300 there are
        // 268, but the list stops at its least height, 120, so 320 are needed and 52 must scroll.
        Show(new SceneObject("Behind"));
        var rows = List(20, 40, out _);
        (rows.Rect.MaxHeight, rows.Rect.MinHeight, rows.Rect.Yields) = (300, 120, true);
        var buttons = Engine.Ui.Row("Buttons", 8, Engine.Ui.Button("Yes", "Yes", height: 36));
        var dialog = Ui.Dialog("Dialog", 400, () => { }, new SceneObject("Form") { Rect = { Height = 100 } }, rows, buttons);
        world.WindowSize = new Vector2(1000, window);
        Frame();
        // The first ScrollView in the dialog is the one around its content, not the list's own,
        // which could scroll in all three cases, as its rows take 800.
        Assert.Equal((list, farthest), (rows.Rect.Size.Y, dialog.All<ScrollView>().First().Farthest));
        var (corner, size) = Ui.PlaceOf(buttons);
        // The lower edge of the buttons stays at least 40 above the window's bottom, so they are
        // in sight even where the rest scrolls.
        Assert.InRange(corner.Y + size.Y, 0, window - 40);
    }

    [Fact]
    public void The_wheel_scrolls_and_what_is_out_of_sight_is_not_hit()
    {
        var list = List(20, 40, out var view);
        list.Rect.Pin(0, 1);
        (list.Rect.Width, list.Rect.Height) = (300, 200);
        Show(list);
        var clicked = "";
        // Names are appended rather than stored, so a second or a wrong click would show in the
        // text.
        foreach (var row in view.Content!.Children)
            row.Need<Button>().Clicked += () => clicked += row.Name;
        MoveTo(100, 100);
        Wheel(-1);
        // One notch is worth 90 pixels, and the frames give the movement time to end.
        Frame(60);
        Assert.Equal(90, view.Offset);
        Assert.Equal(90, view.Content.Rect.Position.Y);
        // With 90 scrolled away, 100 below the top is 190 in the content: 190 / 40 is 4.75, so
        // Row4. The click at 230 is below the view, which ends at 200; Row8 would lie there if
        // hits were not bounded by it.
        Click(100, 100);
        Click(100, 230);
        Assert.Equal("Row4", clicked);

        // The bar lies over the rows: a press on it is none of theirs.
        Click(294, 190);
        Frame(60);
        Assert.Equal("Row4", clicked);
        // Rows of 800 in a view of 200 leave 600 to scroll; a press near the bar's lower end goes
        // most of that way.
        Assert.True(view.Offset > 400, $"{view.Offset}");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_bar_of_a_resting_view_stays_only_where_it_shall(bool stays)
    {
        var list = new SceneObject("List", new ScrollView { KeepsBarShown = stays })
        {
            // The content has nothing to draw, so a byte other than zero in the picture can come
            // from the bar alone.
            Children = { new SceneObject("Rows") { Rect = { Height = 800 } } },
        };
        (list.Rect.Width, list.Rect.Height) = (300, 200);
        Show(list);
        // Runs without input, so that a bar that does not stay has time to vanish.
        Frame(180);
        var picture = Ui.Draw();
        var bytes = new byte[picture.Width * picture.Height * 4];
        Marshal.Copy(picture.Pixels, bytes, 0, bytes.Length);
        Assert.Equal(stays, bytes.Any(part => part != 0));
    }

    /// <summary>
    /// Shares run against the offset: 1 is the top and 0 the end. With 800 of rows in 200 the end
    /// is at 600, and an offset of 150 is 1 - 150 / 600 = 0.75.
    /// </summary>
    [Fact]
    public void Code_scrolls_by_the_contents_position_or_by_shares()
    {
        var list = List(20, 40, out var view);
        (list.Rect.Width, list.Rect.Height) = (300, 200);
        Show(list);
        var moved = 0;
        view.Moved += () => moved++;
        view.NormalisedPosition = 0;
        Assert.Equal((600, 1), (view.Offset, moved));
        // A positive y lifts the content, so its corner then stands 150 above the view's top. The
        // frame is run before the view is asked for its share.
        view.Content!.Rect.Position = new Vector2(0, 150);
        Frame();
        Assert.Equal(0.75f, view.NormalisedPosition);
        Assert.Equal(-150, view.Content.Rect.Corner.Y);
    }

    [Fact]
    public void At_its_end_an_inner_view_hands_the_wheel_on_and_a_view_that_is_off_stays()
    {
        var inner = List(10, 40, out var innerView);
        inner.Rect.Height = 200;
        var outer = new SceneObject("Outer", new ScrollView())
        {
            Children =
            {
                new SceneObject("Page", new Column())
                {
                    Children =
                    {
                        inner,
                        new SceneObject("Rest") { Rect = { Height = 900 } },
                    },
                },
            },
        };
        outer.Rect.Fill();
        Show(outer);
        MoveTo(100, 100);
        // Three notches ask for 270, but the inner view has 400 - 200 = 200 to give. The 70 left
        // over do not reach the outer view; only a notch that begins at the end does.
        for (var i = 0; i < 3; i++)
            Wheel(-1);
        Frame(60);
        Assert.Equal((200, 0), (innerView.Offset, outer.Need<ScrollView>().Offset));
        Wheel(-1);
        Frame(60);
        Assert.Equal(90, outer.Need<ScrollView>().Offset);
        outer.Need<ScrollView>().Enabled = false;
        Wheel(-1);
        Frame(60);
        Assert.Equal(90, outer.Need<ScrollView>().Offset);
    }

    [Fact]
    public void Over_pictures_that_go_sideways_the_wheel_scrolls_the_page()
    {
        var pictures = new SceneObject("Pictures", new ScrollView { Horizontal = true })
        {
            Rect = { Height = 200 },
            Children = { new SceneObject("Picture") { Rect = { Width = 3000 } } },
        };
        var page = new SceneObject("Page", new ScrollView())
        {
            Children = { Engine.Ui.Column("Content", 0, pictures, new SceneObject("Rest") { Rect = { Height = 900 } }) },
        };
        page.Rect.Fill();
        Show(page);
        MoveTo(100, 100);
        Wheel(-1);
        Frame(60);
        // Proves that the pictures could move sideways, so that their offset of 0 below means that
        // they let the wheel pass.
        Assert.True(pictures.Need<ScrollView>().Farthest > 0);
        Assert.Equal((0, 90), (pictures.Need<ScrollView>().Offset, page.Need<ScrollView>().Offset));
    }

    [Fact]
    public void Dragging_a_row_moves_the_list_and_clicks_nothing()
    {
        var list = List(50, 40, out var view);
        list.Rect.Fill();
        Show(list);
        var clicked = false;
        foreach (var row in view.Content!.Children)
            row.Need<Button>().Clicked += () => clicked = true;
        Press(100, 300);
        // The drag counts from the press, not from where it was recognised: 300 - 200 gives the
        // full 100.
        MoveTo(100, 290);
        MoveTo(100, 200);
        Assert.Equal(100, view.Offset);
        Release(100, 200);
        Assert.False(clicked);
        Frame(200);
        // The list may glide on after the release, but not back and not past its end at 50 × 40 -
        // 700 = 1300.
        Assert.InRange(view.Offset, 100, 1300);
    }

    [Fact]
    public void A_long_menu_shows_and_takes_nothing_beyond_its_panel()
    {
        var opener = new SceneObject("Opener", new Button()) { Rect = { Width = 200, Height = 36 } };
        opener.Rect.Pin(0, 1);
        Show(opener);
        Ui.OpenMenu(opener, [.. Enumerable.Range(0, 40).Select(i => new MenuItem($"{i}", () => { }))]);
        Frame();
        // Nine rows and a half below the button.
        Assert.Equal("Option", Ui.ElementAt(new Vector2(100, 700 - 380))!.Name);
        // Forty options would reach far below this point, so the hit on the menu itself shows that
        // those outside the panel are not found.
        Assert.Equal("Menu", Ui.ElementAt(new Vector2(100, 700 - 400))!.Name);
    }

    [Fact]
    public void A_menu_stays_beside_its_element_when_the_window_changes()
    {
        var opener = new SceneObject("Opener", new Button()) { Rect = { Width = 200, Height = 36 } };
        opener.Rect.Pin(1, 1);
        Show(opener);
        var menu = Ui.OpenMenu(opener, [new MenuItem("One", () => { })]);
        world.WindowSize = new Vector2(700, 500);
        for (var frame = 0; frame < 3; frame++)
            Frame();
        // In the window of 700 the opener begins at 500 and is 36 high, so the panel has followed
        // it and starts 4 below it.
        Assert.Equal((492, 40), (Ui.PlaceOf(menu.Children[0]).Corner.X, Ui.PlaceOf(menu.Children[0]).Corner.Y));
    }
}
