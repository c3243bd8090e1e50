using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The interface as a whole: its canvases, their layout and drawing, and who gets the pointer and the keyboard.</summary>
public sealed partial class Interface
{
    readonly World world;
    readonly List<Canvas> canvases = [];
    readonly Painter painter = new();
    float scale = 1;
    bool mirrored;

    internal Interface(World world) => this.world = world;

    /// <summary>Raised when the window has become wide, small or tall.</summary>
    public event Action? ShapeChanged;

    public WindowShape Shape { get; private set; }

    /// <summary>The display's scale: how many pixels one unit of the interface takes.</summary>
    public float Scale
    {
        get => scale;
        set
        {
            if (scale == value || !(value > 0)) return;
            scale = value;
            foreach (var canvas in canvases) canvas.Object.Rect.Changed();
        }
    }

    /// <summary>Whether the language is read from right to left: everything but plans and pictures lies the other way round.</summary>
    public bool Mirrored
    {
        get => mirrored;
        set
        {
            if (mirrored == value) return;
            mirrored = value;
            foreach (var canvas in canvases)
                foreach (var item in canvas.Object.Tree())
                    if (item.HasRect) item.Rect.Changed();
        }
    }

    /// <summary>The window's size in units of the interface.</summary>
    public Vector2 Size => world.WindowSize / scale;

    internal void Add(Canvas canvas)
    {
        var at = canvases.Count;
        while (at > 0 && canvases[at - 1].Layer > canvas.Layer) at--;
        canvases.Insert(at, canvas);
        _ = canvas.Object.Rect;
    }

    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    /// <summary>Brings the layout up to date; drawing does so by itself.</summary>
    public void Arrange()
    {
        var size = Size;
        var shape = size.Y > size.X ? WindowShape.Tall : size.X < 1200 || size.Y < 720 ? WindowShape.Small : WindowShape.Wide;
        if (shape != Shape)
        {
            Shape = shape;
            ShapeChanged?.Invoke();
        }
        // What reacts to a new size may change sizes again: a few rounds settle it within one picture.
        for (var round = 0; round < 4; round++)
        {
            var changed = false;
            foreach (var canvas in canvases.ToArray())
            {
                var root = canvas.Object;
                root.Rect.PlaceAsCanvas(size, scale);
                if (!root.Rect.Stale && !root.Rect.Deferred) continue;
                changed |= root.Rect.Stale;
                LayoutPass.Run(root, new Box(0, 0, size.X, size.Y), mirrored);
            }
            if (!changed) break;
        }
    }

    double drawAt = double.MaxValue;

    /// <summary>Asks for a picture at a later time, as for a caret that blinks.</summary>
    public void DrawAt(double time) => drawAt = Math.Min(drawAt, time);

    /// <summary>Where the caret stands, for the system's own helpers for writing.</summary>
    public Vector2 Caret { get; private set; }

    internal void CaretAt(SceneObject item, Vector2 place) => Caret = PlaceOf(item).Corner + place;

    internal void DrawIfDue()
    {
        if (world.Clock.RealNow < drawAt) return;
        drawAt = double.MaxValue;
        world.RequestDraw();
    }

    /// <summary>Draws all canvases, the lowest first.</summary>
    public void Draw(SKCanvas target)
    {
        Arrange();
        painter.Canvas = target;
        painter.Now = world.Clock.RealNow;
        painter.Ink = Palette.Ink;
        target.Save();
        target.Scale(scale);
        foreach (var canvas in canvases.ToArray()) Draw(canvas.Object);
        target.Restore();
    }

    void Draw(SceneObject item)
    {
        var rect = item.Rect;
        var size = rect.Size;
        if (!item.Shown || rect.Opacity <= 0) return;
        var target = painter.Canvas;
        target.Save();
        target.Translate(rect.Corner.X, rect.Corner.Y);
        Turn(item, target, size);
        var clip = item.Get<IClips>();
        var clips = clip is { Clips: true };
        var outside = target.QuickReject(new SKRect(-80, -80, size.X + 80, size.Y + 80));
        if (clips && outside)
        {
            target.Restore();
            return;
        }
        if (rect.Opacity < 1)
        {
            using var veil = new SKPaint { Color = SKColors.White.WithAlpha((byte)(rect.Opacity * 255)) };
            target.SaveLayer(veil);
        }

        var ink = painter.Ink;
        foreach (var component in item.Components)
        {
            if (component is ISetsInk { Ink: { } own }) painter.Ink = own;
            if (outside || component is not Graphic { Enabled: true } graphic) continue;
            try { graphic.Draw(painter, size); }
            catch (Exception error) { Log.Error(graphic, error); }
        }
        // What lies over the children, as an outline does, is not cut.
        if (clips)
        {
            target.Save();
            if (clip!.ClipRadius > 0) target.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, size.X, size.Y), clip.ClipRadius), antialias: true);
            else target.ClipRect(new SKRect(0, 0, size.X, size.Y));
        }
        // A long list's rows lie side by side in their parent: those out of sight cost one comparison each.
        var seen = target.LocalClipBounds;
        foreach (var child in item.Children)
        {
            if (!child.HasRect) continue;
            var corner = child.Rect.Corner;
            if (child.Children.Count > 0 && !child.IsTurned &&
                (corner.Y > seen.Bottom + 80 || corner.Y + child.Rect.Size.Y < seen.Top - 80) && child.Rect.Size.Y > 0 && clips) continue;
            Draw(child);
        }
        if (clips) target.Restore();
        painter.Ink = ink;
        foreach (var component in item.Components)
            if (component is IDrawsOver over && component.Enabled) over.DrawOver(painter, size);
        if (rect.Opacity < 1) target.Restore();
        target.Restore();
    }

    static void Turn(SceneObject item, SKCanvas target, Vector2 size)
    {
        if (!item.IsTurned) return;
        var centre = new Vector2(item.Rect.Pivot.X * size.X, (1 - item.Rect.Pivot.Y) * size.Y);
        target.Translate(centre.X, centre.Y);
        // The scene counts angles the other way round, since its y goes up.
        target.RotateDegrees(-item.LocalAngles.Z);
        target.Scale(item.LocalScale.X, item.LocalScale.Y);
        target.Translate(-centre.X, -centre.Y);
    }
}
