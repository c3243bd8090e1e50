using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>A point over the room that marks something which answers the touch, and stays where that is seen.</summary>
public abstract class RoomPoint : Control
{
    const float Beside = 8,
        Edge = 4;

    /// <summary>The buttons at the top of the window end here.</summary>
    const float BelowWays = SurfacePanel.Margin + Ui.Large + Edge;

    readonly float size;
    readonly Text name,
        info;

    /// <summary>The name beside it. It lies in a place of its own, above all points.</summary>
    readonly SceneObject tag;
    (int Pose, float Angle, Vector4 Part, Vector2 Window) seenFrom;
    bool active,
        isSeen;
    Vector2 seenAt;

    protected RoomPoint(SceneUserInterface showroom, float size)
    {
        (Showroom, this.size, LeastTarget) = (showroom, size, size);
        tag = new SceneObject("Tag", new Image { Colour = Palette.Ink, Radius = 8 }, new Column { Padding = (12, 7) })
        {
            Children =
            {
                Ui.Label("Name", "", TextStyle.Body.Medium, Colour.White).Keep(out name),
                Ui.Label("Info", "", TextStyle.Small, Colour.White.WithOpacity(0.75f)).Keep(out info),
            },
        }.Hidden();
        tag.Rect.AnchorMin = tag.Rect.AnchorMax = Vector2.Zero;
    }

    protected SceneUserInterface Showroom { get; }

    /// <summary>What it stands for.</summary>
    public abstract ITouched Marked { get; }

    /// <summary>Where in the world it can lie; the first one that is seen counts.</summary>
    protected abstract IEnumerable<Vector3> Places { get; }

    /// <summary>What was met on the way from the eye to the place does not hide it.</summary>
    protected abstract bool MayMeet(in RayHit hit, float distance);

    protected abstract string Title { get; }
    protected virtual string Line => "";

    /// <summary>What can be done with it is shown.</summary>
    protected abstract bool Opened { get; }

    /// <param name="names">Where its name is shown.</param>
    public SceneObject Make(SceneObject names)
    {
        names.Children.Add(tag);
        return new SceneObject("Point", this)
        {
            Rect =
            {
                Width = size,
                Height = size,
                Pivot = new Vector2(0.5f),
                AnchorMin = Vector2.Zero,
                AnchorMax = Vector2.Zero,
            },
        }.Hidden();
    }

    /// <summary>Below the panel the points have gone, and do not come back for the keyboard.</summary>
    public override bool TakesFocus
    {
        get => base.TakesFocus && !Showroom.IsCovered && !IsBesideView;
        set => base.TakesFocus = value;
    }

    /// <summary>The panel takes a side of the window.</summary>
    bool IsBesideView
    {
        get
        {
            var (corner, free) = Object.World!.Interface.PlaceOf(Showroom.Free);
            return Object.Rect.Position.X < corner.X || Object.Rect.Position.X > corner.X + free.X;
        }
    }

    protected override CursorShape? Cursor => CursorShape.Hand;

    /// <summary>Puts the point where what it marks is seen now, or hides it.</summary>
    /// <param name="awake">The pointer does not meet points that have faded.</param>
    public void Follow(Camera camera, bool awake)
    {
        var world = camera.Object.World!;
        var view = (camera.Object.PoseVersion, camera.FieldOfView, camera.Viewport, world.WindowSize);
        if (seenFrom != view)
        {
            seenFrom = view;
            isSeen = false;
            foreach (var place in Places)
                if (isSeen = Sees(camera, place, out var at))
                {
                    seenAt = at / world.Interface.Scale;
                    break;
                }
        }
        Object.Rect.Position = Showroom.AboveLocations(Showroom.BesideStick(seenAt, size), size, size);
        // The keyboard finds them all the same, and with that they come back.
        (Object.Shown, Catches) = (isSeen, awake);
        if (Object.Shown)
            Change(ref active, Opened);
        var named = active || Hovered || ShowsFocusRing || Showroom.Pointer.Under == Marked;
        var (corner, free) = world.Interface.PlaceOf(Showroom.Free);
        // The panel says it too, and may lie over the point.
        tag.Shown = Object.Shown && named && !IsBesideView && Title.Length > 0;
        if (!tag.Shown)
            return;
        (name.Content, info.Content) = (Title, Line);
        info.Object.Shown = info.Content.Length > 0;
        PlaceName(corner.X + Edge, corner.X + free.X - Edge);
    }

    /// <summary>The name stands where there is more room, and beside the stick; where neither side has enough, above the point or below.</summary>
    void PlaceName(float least, float most)
    {
        var (point, own) = (Object.Rect.Position, tag.Rect.Size);
        (tag.Rect.Pivot, tag.Rect.MaxWidth) = (new Vector2(0.5f), most - least);
        var away = (size + own.X) / 2 + Beside;
        var (before, behind) = (point.X - away, point.X + away);
        var end = point with { X = behind + own.X / 2 };
        var (fitsBefore, fitsBehind) = (before - own.X / 2 >= least, end.X <= most && Showroom.BesideStick(end, own.Y) == end);
        var middle = point;
        if (fitsBehind && (!fitsBefore || point.X < least + (most - least) * 0.7f))
            middle.X = behind;
        else if (fitsBefore)
            middle.X = before;
        else
        {
            var above = (size + own.Y) / 2 + Beside;
            var isLow = point.Y + above + own.Y / 2 < Object.World!.Interface.Size.Y - BelowWays;
            middle = new Vector2(Math.Clamp(point.X, least + own.X / 2, most - own.X / 2), point.Y + (isLow ? above : -above));
        }
        var (lowest, highest) = (Edge + own.Y / 2, Object.World!.Interface.Size.Y - Edge - own.Y / 2);
        middle.Y = Math.Clamp(Showroom.AboveLocations(middle, own.X, own.Y).Y, lowest, highest);
        tag.Rect.Position = middle;
    }

    bool Sees(Camera camera, Vector3 place, out Vector2 at)
    {
        var (eye, seen) = (camera.Object.Position, camera.WorldToScreen(place));
        at = new Vector2(seen.X, seen.Y);
        var rect = camera.PixelRect;
        if (seen.Z <= 0 || at.X <= rect.X || at.Y <= rect.Y || at.X >= rect.X + rect.Z || at.Y >= rect.Y + rect.W)
            return false;
        var distance = Vector3.Distance(eye, place);
        return !camera.Object.World!.Space.Cast(new Ray(eye, (place - eye) / distance), out var hit, reach: distance)
            || MayMeet(hit, distance);
    }

    protected override void OnPointer(PointerEvent happened)
    {
        // Who happens to begin on a point still looks around.
        if (happened.Kind == PointerKind.Drag)
            Showroom.PlayerObject?.Get<FlyCamera>()?.Look(happened.Movement / Object.World!.Interface.Scale * FlyCamera.DegreesForPixel);
        if (happened.Kind is PointerKind.Drag or PointerKind.BeginDrag or PointerKind.Click)
            happened.Handled = true;
        if (happened.Kind == PointerKind.Click)
            Marked.OnTouch();
    }

    protected override void Draw(Painter painter, Vector2 size)
    {
        var (centre, hover) = (size / 2, HoverShare(painter));
        painter.Circle(centre, size.X / 2, Palette.Surface.WithOpacity(0.38f + 0.2f * hover));
        painter.Circle(centre, size.X * 0.32f, active ? Palette.Accent : Palette.Surface);
        painter.Circle(centre, size.X * 0.115f, active ? Palette.Surface : Palette.Accent);
        FocusRing(painter, size, size.X / 2);
    }
}
