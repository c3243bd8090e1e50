using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>A point over the room that marks a surface which can change, and stays where the surface is seen.</summary>
public sealed class SurfacePoint : Control
{
    const float Size = 44, Beside = 8;

    /// <summary>The marker sticks out of its surface by this, in world units.</summary>
    const float Thick = 0.3f;

    readonly SceneUserInterface showroom;
    readonly Text name, info;
    readonly SceneObject tag;
    int seenFrom = -1;
    Vector2 window;
    bool active, isSeen;

    public SurfacePoint(SceneUserInterface showroom, MaterialChangerScript surface)
    {
        (this.showroom, Surface, LeastTarget) = (showroom, surface, Size);
        tag = new SceneObject("Tag", new Image { Colour = Palette.Ink, Radius = 8 }, new Column { Padding = (12, 7) })
        {
            Children = { Ui.Label("Name", "", TextStyle.Body.Medium, Colour.White).Keep(out name), Ui.Label("Info", "", TextStyle.Small, Colour.White.WithOpacity(0.75f)).Keep(out info) }
        }.Hidden();
    }

    public MaterialChangerScript Surface { get; }

    public static SceneObject Make(SceneUserInterface showroom, MaterialChangerScript surface)
    {
        var point = new SurfacePoint(showroom, surface);
        var made = new SceneObject("Point", point) { Rect = { Width = Size, Height = Size, Pivot = new Vector2(0.5f), AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero } }.With(point.tag);
        return made.Hidden();
    }

    protected override CursorShape? Cursor => CursorShape.Hand;

    /// <summary>Puts the point where its surface is seen now, or hides it.</summary>
    /// <param name="awake">The pointer does not meet points that have faded.</param>
    public void Follow(Camera camera, bool awake)
    {
        var world = camera.Object.World!;
        if (!Surface.Exists() || Surface.Label is not { } label)
        {
            Object.Shown = false;
            return;
        }
        if (seenFrom != camera.Object.PoseVersion || window != world.WindowSize)
        {
            (seenFrom, window) = (camera.Object.PoseVersion, world.WindowSize);
            var (eye, place) = (camera.Object.Position, label.Position);
            var at = camera.WorldToScreen(place);
            var distance = Vector3.Distance(eye, place);
            var seen = at.Z > 0 && at.X > 0 && at.Y > 0 && at.X < window.X && at.Y < window.Y &&
                !world.Space.Cast(new Ray(eye, Vector3.Normalize(place - eye)), out _, reach: distance - Thick);
            isSeen = seen;
            if (seen) Object.Rect.Position = new Vector2(at.X, at.Y) / world.Interface.Scale;
        }
        // The keyboard finds them all the same, and with that they come back.
        (Object.Shown, Catches) = (isSeen, awake);
        if (!Object.Shown) return;
        var open = showroom.LeftPanelOpened && showroom.activeMaterialChanger == Surface.Object;
        Change(ref active, open);
        var named = open || Hovered || ShowsFocusRing || showroom.Pointer.Under == Surface;
        tag.Shown = named;
        if (!named) return;
        (name.Content, info.Content) = (Surface.ShownName, Surface.ProductInfo);
        info.Object.Shown = info.Content.Length > 0;
        // The name stands where there is more room.
        var right = Object.Rect.Position.X < world.Interface.Size.X * 0.7f;
        (tag.Rect.AnchorMin, tag.Rect.AnchorMax, tag.Rect.Pivot) = (new Vector2(right ? 1 : 0, 0.5f), new Vector2(right ? 1 : 0, 0.5f), new Vector2(right ? 0 : 1, 0.5f));
        tag.Rect.Position = new Vector2(right ? Beside : -Beside, 0);
    }

    protected override void OnPointer(PointerEvent happened)
    {
        // Who happens to begin on a point still looks around.
        if (happened.Kind == PointerKind.Drag) showroom.PlayerObject?.Get<FlyCamera>()?.Look(happened.Movement / Object.World!.Interface.Scale * FlyCamera.DegreesForPixel);
        if (happened.Kind is PointerKind.Drag or PointerKind.BeginDrag or PointerKind.Click) happened.Handled = true;
        if (happened.Kind == PointerKind.Click) ((ITouched)Surface).OnTouch();
    }

    protected override void Draw(Painter painter, Vector2 size)
    {
        var (centre, hover) = (size / 2, HoverShare(painter));
        painter.Circle(centre, size.X / 2, Palette.Surface.WithOpacity(0.38f + 0.2f * hover));
        painter.Circle(centre, 14, active ? Palette.Accent : Palette.Surface);
        painter.Circle(centre, 5, active ? Palette.Surface : Palette.Accent);
        FocusRing(painter, size, size.X / 2);
    }
}
