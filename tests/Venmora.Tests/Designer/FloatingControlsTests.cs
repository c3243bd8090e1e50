/*
 * Puts the designer into one state after another with a Furnisher and finds out whether something
 * lies over a control that is to be pressed. Look goes through two languages and six window sizes
 * and asks Cover about the controls it meets, leaving out those that CanBeScrolled excuses.
 * Findings are only collected in a list, so a test that uses Look has to end with Check, or it
 * would pass whatever was found. Other tests assert directly on places, tips and what is shown.
 * The tests share the demo server, but xUnit makes a new instance for each, so the list starts
 * empty.
 */
using System.Numerics;
using Engine;
using LocalServer.Content;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>Whatever is open over the plan, the room, the photo and the configurator's stage: every control there can be pressed.</summary>
public sealed class FloatingControlsTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Wide, tall and small windows. One Look goes through 2 languages × 6 sizes = 12 layouts.
    /// </summary>
    static readonly Vector2[] sizes = [new(640, 480), new(700, 520), new(520, 900), new(1024, 640), new(1440, 900), new(800, 1200)];

    /// <summary>
    /// Collected instead of asserted on the spot, so that one run names every covered control and
    /// not just the first.
    /// </summary>
    readonly List<string> covered = [];

    /// <summary>Looks at what is open in windows of all shapes, in both directions of reading.</summary>
    void Look(Furnisher user, string mode)
    {
        var ui = user.World.Interface;
        foreach (var language in (string[])["AR", "TR"])
        {
            // TR comes last and is still chosen when Look returns. Furnisher.Place waits for a
            // Turkish word and is called between two looks, so the order matters.
            Translation.Choose(language);
            user.Visitor.Until(() => ui.Mirrored == (language == "AR"));
            foreach (var size in sizes)
            {
                // The frames after it let the layout follow the new size; places read at once
                // could still belong to the old one.
                user.World.WindowSize = size;
                user.Visitor.Frames(4);
                // Takes the parents of the floating views, so what stands beside such a view under
                // the same parent is examined too. Distinct keeps a parent of several views from
                // being reported several times.
                var screens = user
                    .World.All<Floating>()
                    .Where(view => view.Object.ShownInTree)
                    .Select(view => view.Object.Parent!)
                    .Distinct()
                    .ToArray();
                // With no screen open the loops below would find nothing, and the look would pass
                // without having examined anything.
                Assert.NotEmpty(screens);
                var controls = screens
                    .SelectMany(screen => screen.Tree())
                    .Where(item => item.ShownInTree && item.Get<Control>() is not null)
                    .ToArray();
                foreach (var control in controls.Where(item => !CanBeScrolled(ui, item)))
                    if (Cover(ui, control, size) is { } cover)
                        covered.Add($"{mode}, {size.X}×{size.Y} {language}: {control.Path} under {cover}");
            }
        }
    }

    /// <summary>What is partly out of sight in a list comes into view by itself or by the wheel.</summary>
    static bool CanBeScrolled(Interface ui, SceneObject control)
    {
        // Compares the control with each scroll view around it; one edge that sticks out is
        // enough. In a list that begins at x = 0 and is 200 wide, a control at 150 that is 100
        // wide ends at 250 and is excused. One that lies wholly inside is examined like the
        // others.
        var (corner, size) = ui.PlaceOf(control);
        for (var item = control.Parent; item is not null; item = item.Parent)
        {
            if (item.Get<ScrollView>() is null)
                continue;
            var (from, room) = ui.PlaceOf(item);
            if (corner.X < from.X || corner.Y < from.Y || corner.X + size.X > from.X + room.X || corner.Y + size.Y > from.Y + room.Y)
                return true;
        }
        return false;
    }

    /// <summary>What lies over the control's middle or near one of its corners.</summary>
    static string? Cover(Interface ui, SceneObject control, Vector2 window)
    {
        // What is transparent itself, or lies in something transparent, cannot be seen and so does
        // not count as covered.
        for (var item = control; item is not null; item = item.Parent)
            if (item.HasRect && item.Rect.Opacity <= 0)
                return null;
        var (corner, size) = ui.PlaceOf(control);
        // The middle and four points a tenth of the size in from the corners. A control of 100×40
        // at (200, 100) is tried at (250, 120), (210, 104), (290, 136), (210, 136) and (290, 104).
        // An overlap narrower than that tenth stays unnoticed.
        foreach (var share in (Vector2[])[new(0.5f), new(0.1f), new(0.9f), new(0.1f, 0.9f), new(0.9f, 0.1f)])
        {
            var at = corner + size * share;
            if (at.X < 0 || at.Y < 0 || at.X >= window.X || at.Y >= window.Y)
                return "the window's edge";
            // PlaceOf counts downwards from the window's top and ElementAt upwards from its
            // bottom: in a window 480 high, 120 becomes 360. Meeting something inside the control,
            // or something that contains it, counts as meeting the control itself.
            var met = ui.ElementAt(new Vector2(at.X, window.Y - at.Y));
            if (met is null || met != control && !Interface.LiesIn(met, control) && !Interface.LiesIn(control, met))
                return met?.Path ?? "nothing";
        }
        return null;
    }

    /// <summary>
    /// Fails with one line for each finding. It comes after the last look of a test.
    /// </summary>
    void Check() => Assert.True(covered.Count == 0, string.Join("\n", covered));

    [Fact]
    public void Names_and_states_keep_their_room_in_the_upper_bar()
    {
        // Looks at neighbours only: the parts are sorted by their left edge and each is compared
        // with the next. A part that begins at 100 and is 90 wide ends at 190 and so meets one
        // that begins at 180.
        using var user = new Furnisher(demo);
        var (ui, bar) = (user.World.Interface, user.World.All<TopBar>().Single());
        user.Session.Saved = new SaveState(SavePlace.Backend, DateTime.Now);
        user.Touch.Select(user.Place(Article.Armchair, 1.5f, 0));
        foreach (var language in (string[])["AR", "EN", "TR"])
        {
            Translation.Choose(language);
            user.Visitor.Frames(2);
            bar.Name("Demirtaş Evi", "Salon", "Pencere önünde yemek masası");
            foreach (var size in sizes.Append(new(860, 560)))
            {
                // One more size than Look uses makes 7 sizes in 3 languages, 21 layouts.
                user.World.WindowSize = size;
                user.Visitor.Frames(4);
                // The switch is no part of the "Design" row taken here and is added by hand.
                // Sorting by place is needed because the order of the children need not be the
                // order on the screen, least of all when the interface is mirrored.
                var parts = bar
                    .Object.Child("Design")!
                    .Children.Where(part => part.Shown)
                    .Append(bar.Switch)
                    .Select(part => (part.Name, Place: ui.PlaceOf(part)))
                    .OrderBy(part => part.Place.Corner.X)
                    .ToArray();
                foreach (var (left, right) in parts.Zip(parts.Skip(1)))
                    if (left.Place.Corner.X + left.Place.Size.X > right.Place.Corner.X)
                        covered.Add($"{size.X}×{size.Y} {language}: {left.Name} meets {right.Name}");
                // The pattern binds the width only when it is below 60. Single also fails when the
                // name is not shown at all.
                if (parts.Single(part => part.Name == "DesignName").Place.Size.X is < 60 and var width)
                    covered.Add($"{size.X}×{size.Y} {language}: {width} for the name");
            }
        }
        Check();
        // In a narrow window the settings are reached through "MoreTools". The Turkish word can be
        // clicked because TR was the last language of the loop.
        user.World.WindowSize = new(520, 900);
        user.Visitor.Frames(4);
        ui.Click(bar.Object.Tree().Single(item => item.Name == "MoreTools"));
        user.Visitor.Click("Ayarlar");
        Assert.Equal("SettingsPanel", user.Gui.Bench.Drawer.Content?.Name);
    }

    [Fact]
    public void What_is_in_the_upper_bar_keeps_its_place_whatever_is_selected()
    {
        using var user = new Furnisher(demo);
        // Place leaves the new product selected, so the first reading is taken with a selection
        // and the second without one.
        user.Place(Article.Armchair, 1.5f, 0);
        (string, Vector2)[] Places()
        {
            // Names and corners are compared in order, so a button that comes, goes or changes its
            // turn fails the test as well as one that shifts.
            user.Visitor.Frames(2);
            var buttons = user.World.All<TopBar>().Single().Object.All<Button>();
            return [.. buttons.Select(button => (button.Object.Name, user.World.Interface.PlaceOf(button.Object).Corner))];
        }
        var before = Places();
        user.Touch.DeselectObject();
        Assert.Equal(before, Places());
    }

    [Fact]
    public void Materials_that_no_product_is_selected_for_say_so_beside_the_pointer()
    {
        using var user = new Furnisher(demo);
        var ui = user.World.Interface;
        user.Touch.Select(user.Place(Article.Armchair, 1.5f, 0));
        string[] Said()
        {
            // The pointer goes elsewhere first and then onto the middle of the tool. Without that
            // detour the second call would begin with the pointer already resting there and would
            // not enter the tool anew.
            user.Visitor.Frames(2);
            var (corner, size) = ui.PlaceOf(user.Gui.Textures.Tool);
            foreach (var place in (Vector2[])[new(700, 450), corner + size / 2])
            {
                // Input positions count from the bottom, the places here from the top.
                user.World.Input.Add(new InputEvent(InputKind.Move) { Position = new(place.X, user.World.WindowSize.Y - place.Y) });
                user.Visitor.Frames(2);
            }
            user.Visitor.Stay(0.7);
            return [.. ui.Overlay.Children.Where(item => item.Name == "Tip").Select(tip => tip.FirstBelow<Text>()!.Content)];
        }
        // The same movement over the same tool, so only the selection can make the difference
        // between no tip and exactly one.
        Assert.Empty(Said());
        user.Touch.DeselectObject();
        Assert.Equal(["Malzemeleri için bir ürün seçin"], Said());
    }

    [Fact]
    public void Over_the_plan()
    {
        using var user = new Furnisher(demo);
        user.World.Interface.Click(user.World.Find("InGameUI")!.Tree().First(item => item.Name == "SwitchDesignMode").Children[0]);
        user.Visitor.Frames(2);
        Look(user, "plan");
        var plan = user.Gui.Bench.Plan;
        // Goes through a copy, because looking runs frames of the program while the loop is still
        // under way.
        foreach (var wall in plan.Walls.ToArray())
        {
            plan.Chosen = wall;
            Look(user, $"wall {wall.Length}");
        }
        Check();
    }

    [Fact]
    public void Over_the_room()
    {
        using var user = new Furnisher(demo);
        var (gui, modes) = (user.Gui, user.Gui.Bench.Modes);
        var sofa = user.Place(Article.Sofa, -1, 1);
        var chair = user.Place(Article.Armchair, 1.5f, 0);
        void During(string name, Action begin, Action? end = null)
        {
            // Begins a state, looks at it and leaves it again, so that the next one starts from
            // the bare room. Without an end of its own a state is taken to be a mode, which
            // Modes.End finishes.
            begin();
            user.Visitor.Frames(2);
            Look(user, name);
            if (end is null)
                modes.End();
            else
                end();
            user.Visitor.Frames(2);
        }
        // The armchair is still selected from being placed; "nothing" means a room without a
        // selection.
        user.Touch.DeselectObject();
        During("nothing", () => { });
        During("without the library", gui.Library.Close, gui.Library.Open);
        During("walking", gui.Walking.Toggle);
        During("moving walls", gui.WallMoving.Toggle);
        During("picking a material", gui.Picker.GetMaterial);
        During("placing", () =>
        {
            // The mode begins only when the card is ready, so it is awaited before the message
            // about missing room is added to it.
            gui.Placing.Choose(user.Card(Article.Pouf));
            user.Visitor.Until(() => modes.Current is not null);
            gui.Bench.SayNoRoom();
        });
        // The window is placed while the array is being built, before the first round, so it hangs
        // in the room during all three.
        foreach (var product in (SceneObject[])[sofa, chair, user.Place(Article.DoubleWindow, 0, 1.9f)])
        {
            user.Touch.Select(product);
            During($"sizes of {product.Name}", () => gui.ProductBar.InfoPanelHandler(false));
            During($"steps of {product.Name}", () => gui.ProductBar.InfoPanelHandler(true));
        }
        // The loop ended with the window selected; the chair has to be chosen anew.
        user.Touch.Select(chair);
        During("size by the wheel", () => gui.ByWheel.Toggle(height: true));
        During("a group", gui.Group.Toggle);
        user.Touch.Select(chair);
        During("choosing beside what", gui.Need<ObjectFunctionalities>().PositionObject);
        During("painting a wall", () => gui.Finishing.Choose(new Colour(0.2f, 0.4f, 0.3f, 1)));
        During("copying", gui.CopyPanel.Open, gui.CopyPanel.Close);
        user.Touch.Select(chair);
        During("from above", gui.Views.ShowFromAbove, gui.Views.ShowUsual);
        Check();
    }

    [Fact]
    public void The_selected_products_tools_make_way_for_what_the_pointer_does_unless_it_chooses_a_group()
    {
        using var user = new Furnisher(demo);
        // Searched among the hidden too, because nothing is selected yet and the tools need not be
        // shown.
        var (gui, tools) = (user.Gui, user.World.All<ObjectTools>(hiddenToo: true).Single().Object);
        user.Touch.Select(user.Place(Article.Armchair, 1.5f, 0));
        Assert.True(tools.Shown);
        // The selection outlives the mode: when it ends, the tools come back without another
        // Select.
        gui.WallMoving.Toggle();
        Assert.False(tools.Shown);
        gui.Bench.Modes.End();
        Assert.True(tools.Shown);
        gui.Group.Toggle();
        Assert.True(tools.Shown);
    }

    [Fact]
    public void Words_leave_the_floor_free_for_the_click_they_ask_for()
    {
        using var user = new Furnisher(demo);
        var (gui, ui) = (user.Gui, user.World.Interface);
        // Found while it is shown, and kept, because in the narrow window it is hidden and this
        // search would miss it.
        var zoom = user.World.All<ZoomBar>().First(bar => bar.Object.ShownInTree).Object;
        foreach (var (size, narrow) in (ReadOnlySpan<(Vector2, bool)>)[(new(640, 480), true), (new(1440, 900), false)])
        {
            user.World.WindowSize = size;
            user.Visitor.Frames(4);
            gui.Finishing.Choose(new Colour(0.2f, 0.4f, 0.3f, 1));
            user.Visitor.Frames(4);
            // The window's height less the bar's upper edge is how far the bar reaches up from the
            // bottom. It must fit its own height and may not exceed 90: at 480 high it begins at
            // 390 or lower.
            var (corner, own) = ui.PlaceOf(gui.Bench.LowerBar.Object);
            Assert.InRange(size.Y - corner.Y, own.Y, 90);
            Assert.Equal(!narrow, zoom.ShownInTree);
            gui.Bench.Modes.End();
            Assert.True(zoom.ShownInTree);
        }
    }

    [Fact]
    public void Over_a_photo()
    {
        using var user = new Furnisher(demo);
        var gui = user.Gui;
        // Four bytes for each pixel, 240,000 in all.
        var pixels = new byte[300 * 200 * 4];
        var picture = new Texture(300, 200, pixels);
        // The photo has to be there before Begin. The states below build on each other and none is
        // undone in between: fitted, saved, locked, painted.
        gui.Photo.Photo = new RoomPhoto(picture, Pictures.EncodePng(picture));
        gui.Photo.Begin();
        Look(user, "fitting the photo");
        user.World.All<PhotoBar>().Single().Save();
        Look(user, "with a saved viewpoint");
        gui.Photo.LockOrUnlock();
        Look(user, "locked");
        user.World.Interface.Click(gui.SketchPainter.Button);
        Look(user, "painting");
        Check();
    }

    [Fact]
    public void Over_the_configurator()
    {
        using var user = new Furnisher(demo);
        var wardrobe = user.Place(Article.Wardrobe200, 0, 1.9f);
        var configurator = CatalogHandler.instance!;
        configurator.ActivateCatalogCanvas(wardrobe);
        // The values arrive some frames after the canvas is opened, so the word is awaited before
        // it is clicked.
        user.Visitor.Until(() => user.Visitor.Sees("Kapak rengi"));
        user.Visitor.Click("Kapak rengi");
        Look(user, "values");
        configurator.CloseCatalogPropertiesPanel();
        configurator.HideDoor();
        configurator.InstantiateInnerObject(
            user.Session.VenmoraObjectLibraryTree.findNode("Gardrop İçi Aksesuarları")!.findNode(Article.DrawerBlock)!
        );
        // The fitting is there when the selection has passed from the wardrobe to another object;
        // its measures are switched on only then.
        user.Visitor.Until(() => user.Touch.selectedObject.OrNone() is { } part && part != wardrobe);
        configurator.SetAksesuarMeasures(true);
        Look(user, "a fitting");
        Check();
    }
}
