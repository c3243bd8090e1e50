using System.Numerics;

namespace Engine;

/// <summary>
/// Shows a part of its content and moves it by wheel, by dragging and with its bar. The content is the first child; its position's y is
/// how far the view has gone down, negative when it was pulled beyond the top. Switched off, the view stays where it is.
/// </summary>
public partial class ScrollView : Graphic, IArranges, IMeasured, IClips, IPointer, IUpdate, IDrawsOver, ICatchesOver
{
    float offset,
        speed,
        target = float.NaN;
    float contentLength,
        viewLength,
        roomAtEnd;
    Vector2? placed;
    bool dragging;

    public ScrollView() => Catches = true;

    bool IClips.Clips => true;
    float IClips.ClipRadius => 0;

    /// <summary>For a view whose content begins at its edges: how far focus rings and shadows may reach beyond them.</summary>
    public float Overhang { get; init; }

    /// <summary>Raised when the visible part has changed.</summary>
    public event Action? Moved;

    /// <summary>Whether the content is wider than the view and moves sideways.</summary>
    public bool Horizontal { get; set; }

    /// <summary>Whether a bar shows how far the view has gone.</summary>
    public bool HasBar { get; init; } = true;

    /// <summary>Whether the bar stays for as long as something lies outside the view: for a form whose end nobody would miss.</summary>
    public bool KeepsBarShown { get; init; }

    /// <summary>For a list whose rows end at the view's edge: while it scrolls, they keep clear of the bar.</summary>
    public bool KeepsBarFree { get; init; }

    /// <summary>Whether the content goes on after a drag and springs back at its ends.</summary>
    public bool Elastic { get; set; } = true;

    /// <summary>How far one notch of the wheel goes.</summary>
    public float Sensitivity { get; set; } = 90;

    /// <summary>Room for the content below its end, as for a bar that floats there.</summary>
    public float RoomAtEnd
    {
        get => roomAtEnd;
        set => Change(ref roomAtEnd, value, resizes: true);
    }

    public SceneObject? Content => Object.Children.Count > 0 ? Object.Children[0] : null;

    /// <summary>How far the view has gone from the start.</summary>
    public float Offset
    {
        get => offset;
        set
        {
            (speed, target) = (0, float.NaN);
            // What was added in this frame counts.
            if (HasObject && Object.World is { } world)
                world.Interface.PlaceOf(Object);
            Go(Math.Clamp(value, 0, Farthest));
        }
    }

    /// <summary>The offset at the end of the content.</summary>
    public float Farthest => Math.Max(0, contentLength - viewLength + roomAtEnd);

    /// <summary>Of a list 1 is the top and 0 the end; sideways 0 is the start and 1 the end.</summary>
    public float NormalisedPosition
    {
        get =>
            Farthest <= 0 ? (Horizontal ? 0 : 1)
            : Horizontal ? offset / Farthest
            : 1 - offset / Farthest;
        set
        {
            if (HasObject && Object.World is { } world)
                world.Interface.PlaceOf(Object);
            Offset = (Horizontal ? value : 1 - value) * Farthest;
        }
    }

    void Go(float to)
    {
        if (to == offset)
            return;
        offset = to;
        ShowBar();
        if (HasObject)
            Object.Rect.ContentsMoved();
        Moved?.Invoke();
    }

    // A view that grows takes what there is: measuring all that it could show would be for nothing.
    float IMeasured.WantedWidth() => Object.Rect.Grow <= 0 && Content is { Shown: true } content ? content.Rect.WantedWidth() : 0;

    float IMeasured.WantedHeight(float width) =>
        Object.Rect.Grow <= 0 && Content is { Shown: true } content ? content.Rect.WantedHeight(width) : 0;

    void IArranges.Arrange(Vector2 size, bool mirrored)
    {
        if (Content is not { } content)
            return;
        // Its upper left corner makes the content's position the way it has gone; whoever sets that position scrolls.
        content.Rect.Pivot = new Vector2(0, 1);
        if (placed is { } before && content.Rect.Position != before)
            offset = Horizontal ? -content.Rect.Position.X : content.Rect.Position.Y;
        (contentLength, viewLength) = Horizontal ? (content.Rect.WantedWidth(), size.X) : (HeightOf(content, size), size.Y);
        var width = Horizontal ? Math.Max(size.X, contentLength) : size.X;
        if (KeepsBarFree && Farthest > 0)
        {
            width -= BarRoom;
            contentLength = HeightOf(content, size with { X = width });
        }
        var height = Horizontal ? size.Y : Math.Max(size.Y, contentLength);
        if (!dragging && speed == 0 && offset > Farthest)
            offset = Farthest;
        content.Rect.Place(Horizontal ? -offset : 0, Horizontal ? 0 : -offset, width, height, size, mirrored);
        placed = content.Rect.Position;
    }

    /// <summary>What yields in the content becomes lower before anything has to be scrolled.</summary>
    static float HeightOf(SceneObject content, Vector2 room)
    {
        var wanted = content.Rect.WantedHeight(room.X);
        return wanted > room.Y && content.Get<Column>() is { } column ? Math.Max(room.Y, wanted - column.Slack(room.X)) : wanted;
    }

    /// <summary>Scrolls so far that an element of the content can be seen.</summary>
    public void Show(SceneObject item)
    {
        const float margin = 12;
        var place = Vector2.Zero;
        var at = item;
        for (; at is not null && at != Object; at = at.Parent)
            place += at.Rect.Corner;
        if (at is null)
            return;
        var (from, length) = Horizontal ? (place.X, item.Rect.Size.X) : (place.Y, item.Rect.Size.Y);
        if (from < margin)
            GoSmoothly(offset + from - margin);
        else if (from + length > viewLength - margin)
            GoSmoothly(offset + Math.Min(from - margin, from + length - viewLength + margin));
    }

    public void GoSmoothly(float to)
    {
        speed = 0;
        target = Math.Clamp(to, 0, Farthest);
        if (target == offset)
            target = float.NaN;
    }

    void IUpdate.Update()
    {
        var world = Object.World!;
        var delta = world.Clock.RealDelta;
        if (!float.IsNaN(target))
        {
            target = Math.Clamp(target, 0, Farthest);
            var next = offset + (target - offset) * (1 - MathF.Exp(-delta * 18));
            if (Math.Abs(target - next) < 0.5f)
                (next, target) = (target, float.NaN);
            Go(next);
        }
        else if (!dragging && (offset < 0 || offset > Farthest))
        {
            speed = 0;
            var end = Math.Clamp(offset, 0, Farthest);
            var next = offset + (end - offset) * (1 - MathF.Exp(-delta * 12));
            Go(Math.Abs(end - next) < 0.5f ? end : next);
        }
        else if (!dragging && speed != 0)
        {
            var next = offset + speed * delta;
            Go(Elastic ? next : Math.Clamp(next, 0, Farthest));
            speed *= MathF.Exp(-delta * 4);
            if (Math.Abs(speed) < 12)
                speed = 0;
        }
        UpdateBar(world);
    }

    protected internal override void Draw(Painter painter, Vector2 size) { }

    protected internal override void OnCopied()
    {
        (speed, target, placed) = (0, float.NaN, null);
        dragging = barDragging = false;
    }
}
