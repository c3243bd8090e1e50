/*
 * Checks that updating a kept picture gives the same result as drawing everything again, and that
 * faults or elements outside the window don't spoil it. The main test grows a random tree with
 * Element, changes it with Disturb and compares the bytes that Pixels copies out. The other tests
 * draw through Ui and look at the reported changes, the errors written down or the bytes.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Tests.Interface;

/// <summary>The interface draws only what has changed. Whatever happens to it, the picture must be the same as one drawn anew.</summary>
public class PictureTests : InterfaceUser
{
    readonly Painter painter = new();

    /// <summary>
    /// One colour in three is half transparent, so that what lies beneath an element matters when
    /// its place is drawn again.
    /// </summary>
    static Colour Any(Random random) => Colour.Hex((uint)random.Next(0x1000000), random.Next(3) == 0 ? 0.5f : 1);

    /// <summary>
    /// Builds an element with four children at each further level, so depth 2 gives 1 + 4 + 16 = 21
    /// elements. Each one carries an Image and a Text, which Disturb relies on. Offsets may be
    /// negative, so elements overlap and reach beyond their parents.
    /// </summary>
    static SceneObject Element(Random random, int depth)
    {
        var item = new SceneObject(
            "Element" + random.Next(1000),
            new Image
            {
                Colour = Any(random),
                Radius = random.Next(3) * 8,
                Elevation = random.Next(4),
                Clips = random.Next(3) == 0,
                Outline = Any(random),
            },
            new Text("Yazı " + random.Next(100))
        );
        item.Rect.Pin(random.NextSingle(), random.NextSingle(), random.Next(-40, 40), random.Next(-40, 40));
        (item.Rect.Width, item.Rect.Height) = (random.Next(20, 200), random.Next(20, 120));
        for (var i = 0; depth > 0 && i < 4; i++)
            item.Children.Add(Element(random, depth - 1));
        return item;
    }

    /// <summary>
    /// Makes one random change to one element, possibly a hidden one. The root is left out, since
    /// it must outlive the test and has no Text. When fewer than five elements are left, a new tree
    /// of 21 is added instead, so that later steps still have something to change.
    /// </summary>
    static void Disturb(SceneObject root, Random random)
    {
        var all = root.Tree().Skip(1).ToList();
        if (all.Count < 5)
        {
            root.Children.Add(Element(random, 2));
            return;
        }
        var item = all[random.Next(all.Count)];
        switch (random.Next(12))
        {
            case 0:
                item.Rect.Position += new Vector2(random.Next(-30, 30), random.Next(-30, 30));
                break;
            case 1:
                item.Need<Image>().Colour = Any(random);
                break;
            case 2:
                item.Need<Text>().Content += "a";
                break;
            case 3:
                item.Shown = !item.Shown;
                break;
            case 4:
                item.Index = random.Next(4);
                break;
            case 5:
                item.Destroy();
                break;
            case 6:
                item.Parent!.Children.Add(Element(random, 1));
                break;
            case 7:
                item.Rect.Opacity = random.NextSingle();
                break;
            case 8:
                item.LocalAngles = new Vector3(0, 0, random.Next(90));
                break;
            case 9:
                item.Need<Image>().Radius = random.Next(20);
                break;
            case 10:
                item.Need<Image>().Enabled ^= true;
                break;
            case 11:
                item.Rect.Width = random.Next(20, 200);
                break;
        }
    }

    /// <summary>
    /// Copies the pixels into an array of their own, so that a later update of the same picture
    /// can't change what is being compared.
    /// </summary>
    static byte[] Pixels(InterfacePicture picture)
    {
        var bytes = new byte[picture.RowBytes * picture.Height];
        Marshal.Copy(picture.Pixels, bytes, 0, bytes.Length);
        return bytes;
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Drawing_the_changes_gives_the_whole_picture(int seed)
    {
        // The seed decides both the tree and the changes, so a step that fails can be repeated.
        var random = new Random(seed);
        var root = Show(new SceneObject("Root", new Image { Colour = Palette.Page }));
        root.Rect.Fill();
        for (var i = 0; i < 3; i++)
            root.Children.Add(Element(random, 2));
        var canvas = root.Parent!;
        var kept = new InterfacePicture(painter);
        for (var step = 0; step < 25; step++)
        {
            Frame();
            // The kept picture gets only what changed since its last update, whereas the new one
            // below has no earlier state to start from.
            kept.Update([canvas], 1000, 700, 1, 0);
            var seen = Pixels(kept);
            using var anew = new InterfacePicture(painter);
            anew.Update([canvas], 1000, 700, 1, 0);
            var expected = Pixels(anew);
            // Where a rounded corner is drawn in part, a few of its soft pixels differ slightly.
            var different = 0;
            // Small differences don't count: a byte must be off by more than 40, and fewer than
            // ten such bytes are accepted in the whole picture.
            for (var i = 0; i < seen.Length; i++)
                if (Math.Abs(seen[i] - expected[i]) > 40)
                    different++;
            Assert.True(different < 10, $"step {step}: {different} bytes");
            // An update with nothing changed must leave the picture ready for the one to three
            // changes that follow.
            kept.Update([canvas], 1000, 700, 1, 0);
            for (var i = random.Next(1, 4); i > 0; i--)
                Disturb(root, random);
        }
    }

    [Fact]
    public void A_change_draws_its_own_place_and_rest_draws_nothing()
    {
        var row = Show(
            new SceneObject("Row", new Row { Spacing = 50 })
            {
                Children =
                {
                    new SceneObject("A", new Image()) { Rect = { Width = 50, Height = 50 } },
                    new SceneObject("B", new Image()) { Rect = { Width = 50, Height = 50 } },
                },
            }
        );
        // The first drawing takes in everything that Show brought, so that the next one has no
        // changes to report.
        Ui.Draw();
        Assert.Empty(Ui.Draw().Changes);
        row.Children[1].Need<Image>().Colour = Palette.Accent;
        var change = Assert.Single(Ui.Draw().Changes);
        var (corner, _) = Ui.PlaceOf(row.Children[1]);
        // The changed place is the element's 50 with one pixel more on either side, hence 52 wide
        // from one pixel before its corner.
        Assert.Equal((corner.X - 1, 52f), (change.Left, change.Right - change.Left));
    }

    /// <summary>
    /// Throws after it has narrowed the drawing area to one by one and without undoing that, so a
    /// narrowing left in force would cut off what is drawn next.
    /// </summary>
    sealed class Failing : Graphic
    {
        protected internal override void Draw(Painter painter, Vector2 size)
        {
            _ = painter.Clipped(0, 0, 1, 1);
            throw new InvalidOperationException("on purpose");
        }
    }

    [Fact]
    public void A_fault_in_drawing_is_written_down_once_and_the_rest_is_drawn()
    {
        var after = new SceneObject("After", new Image { Colour = Palette.Accent });
        after.Rect.Fill();
        Show(
            new SceneObject("Both")
            {
                Children =
                {
                    new SceneObject("Bad", new Failing()) { Rect = { Width = 9, Height = 9 } },
                    after,
                },
            }
        )
            .Rect.Fill();
        Frame();
        Ui.Draw();
        Ui.Draw();
        // The element fails again whenever it is drawn, yet the error may be there only once.
        Assert.Single(errors, error => error.Contains("Screen/Both/Bad") && error.Contains("on purpose"));
        // The first and the last pixel must have the same colour, which shows that the later
        // element filled the whole window. The check below it rules out that both are merely
        // empty.
        Assert.Equal(Pixels(Ui.Draw())[..3], Pixels(Ui.Draw())[^4..^1]);
        Assert.NotEqual(0, Pixels(Ui.Draw())[3]);
    }

    [Fact]
    public void A_row_that_begins_just_below_the_window_shows_nothing_of_its_switch()
    {
        // The row begins at 704, only 4 below the window's 700, so anything the switch drew a
        // little outside its bounds would show up as a byte other than zero.
        var row = new SceneObject("Row", new Row()) { Children = { new SceneObject("Switch", new Toggle()) } };
        Show(
            new SceneObject("View", new ScrollView { HasBar = false })
            {
                Children =
                {
                    new SceneObject("List", new Column())
                    {
                        Children =
                        {
                            new SceneObject("Above") { Rect = { Height = 704 } },
                            row,
                        },
                    },
                },
            }.Filling()
        );
        Frame();
        Assert.All(Pixels(Ui.Draw()), part => Assert.Equal(0, part));
    }
}
