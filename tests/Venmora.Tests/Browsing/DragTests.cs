/*
 * Plays a drag from a panel into the room with raw pointer events in a world without a server. The
 * constructor builds camera, touches and panel, presses on the panel and starts the preview, so
 * each test begins in the middle of a drag. The tests then move, release or press Escape, and read
 * the counter of drops and the locks on view and touches.
 */
using System.Numerics;
using Engine;
using Venmora.Browsing;
using Venmora.Designer.Measure;
using Venmora.Shell;

namespace Venmora.Tests.Browsing;

public class DragTests
{
    readonly World world = new();
    readonly TBOrbit orbit = new();
    readonly GestureManager touches = new();
    readonly DesignerSceneScript drag = new();
    int drops;

    public DragTests()
    {
        // The panel catches the pointer at the right edge, 300 wide. OnPanel lies 100 from that
        // edge and so on it; InRoom at 200 lies beside it in any window wider than 500.
        var panel = new SceneObject("Panel", new Image { Catches = true });
        panel.Rect.Pin(1, 1);
        (panel.Rect.Width, panel.Rect.Height) = (300, world.WindowSize.Y);
        world.Add(new SceneObject("Main Camera", new Camera(), orbit));
        world.Add(new SceneObject("EventSystem", touches));
        world.Add(new SceneObject("Canvas", new Canvas()) { Children = { panel, drag.Object } });
        Pointer(InputKind.Press, OnPanel);
        drag.ObjectPreview(new SceneObject("Picture", new Image()), () => drops++);
    }

    Vector2 OnPanel => new(world.WindowSize.X - 100, 100);
    Vector2 InRoom => new(200, 300);

    /// <summary>
    /// One event, then three frames. The interface is arranged before each frame, so that hits are
    /// tested against current places.
    /// </summary>
    void Pointer(InputKind kind, Vector2 place)
    {
        world.Input.Add(new InputEvent(kind) { Position = place });
        for (var i = 0; i < 3; i++)
        {
            world.Interface.Arrange();
            world.Frame(1 / 60.0);
        }
    }

    [Fact]
    public void The_picture_follows_into_the_room_and_view_and_touches_rest_until_the_release()
    {
        // Over the panel the picture exists but is invisible; it shows only once the pointer has
        // left for the room.
        Assert.Equal((true, false, 0f), (orbit.Locked, touches.TouchEnabled, drag.InstantiatedPreviewImg!.Rect.Opacity));
        Pointer(InputKind.Move, InRoom);
        Assert.Equal(1, drag.InstantiatedPreviewImg.Rect.Opacity);
        // Asking for touches in the middle of a drag must not unlock the view.
        drag.EnableTouch(true);
        Assert.True(orbit.Locked);
        // Nothing lies under the pointer here, and still the view is free again.
        Pointer(InputKind.Release, InRoom);
        Assert.Equal((1, false, true, false), (drops, orbit.Locked, touches.TouchEnabled, drag.DraggingObject));
        Assert.Null(drag.InstantiatedPreviewImg);
    }

    [Fact]
    public void Back_on_the_panel_or_after_Escape_nothing_is_dropped()
    {
        Pointer(InputKind.Move, InRoom);
        Pointer(InputKind.Release, OnPanel);
        Assert.Equal((0, false), (drops, orbit.Locked));

        Pointer(InputKind.Press, OnPanel);
        drag.ObjectPreview(new SceneObject("Picture", new Image()), () => drops++);
        Pointer(InputKind.Move, InRoom);
        // Escape ends the drag while the pointer is still down, so the release that follows in the
        // room must not count as a drop.
        world.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.Escape });
        world.Frame(1 / 60.0);
        Assert.False(drag.DraggingObject);
        Pointer(InputKind.Release, InRoom);
        Assert.Equal((0, false), (drops, orbit.Locked));
    }

    [Fact]
    public void A_list_stays_still_while_something_from_it_is_outside()
    {
        var list = new ScrollView();
        var rest = new DragDropAndScrollRect { rect = list };
        var panel = new SceneObject("MaterialPanel", new Image { Catches = true })
        {
            Children = { new SceneObject("List", list, rest).Filling() },
        };
        world.Find<Image>("Canvas/Panel")!.Object.Children.Add(panel.Filling());
        // Out, back and out again: the list has to come back to life over the panel, and the last
        // round leaves it disabled so that the release has something to undo.
        foreach (var (place, outside) in new[] { (InRoom, true), (OnPanel, false), (InRoom, true) })
        {
            Pointer(InputKind.Move, place);
            Assert.Equal((outside, outside, !outside), (rest.oneShot, drag.InstantiatedPreviewImg!.Shown, list.Enabled));
        }
        Pointer(InputKind.Release, InRoom);
        Assert.True(list.Enabled);
    }
}
