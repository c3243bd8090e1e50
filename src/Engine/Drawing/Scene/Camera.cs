using System.Numerics;

namespace Engine;

/// <summary>Looks along its object's forward direction and shows what it sees in its part of the window.</summary>
public sealed class Camera : DrawnComponent
{
    float fieldOfView = 50;
    bool parallel;
    float parallelSize = 5;
    float near = 0.1f;
    float far = 500;
    Vector4 viewport = new(0, 0, 1, 1);
    int layers = -1;
    int drawOrder;
    Colour above = Colour.Hex(0xF1EDE6);
    Colour below = Colour.Hex(0xE6E0D6);
    Texture? backgroundPicture;
    PictureMask? foregroundMask;
    float backgroundLines;
    bool showsOutside;
    bool bloom;
    bool edgeView;
    ColourGrading grading = ColourGrading.None;
    LightMeter? meter;

    /// <summary>The enabled camera on the object named "Main Camera".</summary>
    public static Camera? Main
    {
        get
        {
            var camera = World.Current.Find<Camera>("Main Camera");
            return camera is { Enabled: true } ? camera : null;
        }
    }

    /// <summary>The height of the view in degrees.</summary>
    public float FieldOfView
    {
        get => fieldOfView;
        set => Change(ref fieldOfView, Math.Clamp(value, 1, 170));
    }

    /// <summary>Without perspective: equal things look equal at every distance.</summary>
    public bool Parallel
    {
        get => parallel;
        set => Change(ref parallel, value);
    }

    /// <summary>Half the height that a parallel view shows, in world units.</summary>
    public float ParallelSize
    {
        get => parallelSize;
        set => Change(ref parallelSize, Math.Max(value, 0.001f));
    }

    public float Near
    {
        get => near;
        set => Change(ref near, Math.Max(value, 0.001f));
    }
    public float Far
    {
        get => far;
        set => Change(ref far, value);
    }

    /// <summary>Left, lower edge, width and height as parts of the window.</summary>
    public Vector4 Viewport
    {
        get => viewport;
        set => Change(ref viewport, value);
    }

    /// <summary>One bit for each layer that is seen.</summary>
    public int Layers
    {
        get => layers;
        set => Change(ref layers, value);
    }

    /// <summary>Cameras with higher numbers draw over those with lower ones.</summary>
    public int DrawOrder
    {
        get => drawOrder;
        set => Change(ref drawOrder, value);
    }

    /// <summary>The colour behind everything at the upper edge; it blends into <see cref="BackgroundBelow"/>.</summary>
    public Colour BackgroundAbove
    {
        get => above;
        set => Change(ref above, value);
    }
    public Colour BackgroundBelow
    {
        get => below;
        set => Change(ref below, value);
    }

    /// <summary>One colour behind everything; with opacity 0 a picture drawn with the camera stays see-through there.</summary>
    public Colour Background
    {
        get => above;
        set => BackgroundAbove = BackgroundBelow = value;
    }

    /// <summary>
    /// A photo behind everything, filling the view. It was taken with <see cref="FieldOfView"/>: what a view of another shape cuts off the
    /// photo, it cuts off the scene as well.
    /// </summary>
    public Texture? BackgroundPicture
    {
        get => backgroundPicture;
        set => Change(ref backgroundPicture, value);
    }

    /// <summary>The parts of the photo that lie in front of everything.</summary>
    public PictureMask? ForegroundMask
    {
        get => foregroundMask;
        set => Change(ref foregroundMask, value);
    }

    /// <summary>Metres between the lines that are drawn on surfaces which show the photo; 0 for none.</summary>
    public float BackgroundLines
    {
        get => backgroundLines;
        set => Change(ref backgroundLines, value);
    }

    /// <summary>Shows sky and trees behind everything, as seen through the windows from inside a room.</summary>
    public bool ShowsOutside
    {
        get => showsOutside;
        set => Change(ref showsOutside, value);
    }

    /// <summary>Lets bright places glow.</summary>
    public bool Bloom
    {
        get => bloom;
        set => Change(ref bloom, value);
    }

    /// <summary>Draws the edges of things as lines.</summary>
    public bool EdgeView
    {
        get => edgeView;
        set => Change(ref edgeView, value);
    }

    /// <summary>
    /// Where a white surface is to look white: whatever lies there shows the colours of its own pictures. Absent where the room's light
    /// decides.
    /// </summary>
    public LightMeter? Meter
    {
        get => meter;
        set => Change(ref meter, value);
    }

    public ColourGrading Grading
    {
        get => grading;
        set => Change(ref grading, value);
    }

    /// <summary>The camera's part of the window in pixels: left, lower edge, width, height.</summary>
    public Vector4 PixelRect => PixelRectIn(WindowSize);

    internal Vector4 PixelRectIn(Vector2 size)
    {
        var (left, bottom) = (MathF.Round(viewport.X * size.X), MathF.Round(viewport.Y * size.Y));
        return new Vector4(
            left,
            bottom,
            Math.Max(1, MathF.Round((viewport.X + viewport.Z) * size.X) - left),
            Math.Max(1, MathF.Round((viewport.Y + viewport.W) * size.Y) - bottom)
        );
    }

    Vector2 WindowSize => HasObject && Object.World is { } world ? world.WindowSize : new Vector2(1440, 900);

    /// <summary>The line of sight through a point of the window, counted in pixels from the lower left.</summary>
    public Ray ScreenRay(Vector2 pixel)
    {
        var rect = PixelRect;
        var x = (pixel.X - rect.X) / rect.Z * 2 - 1;
        var y = (pixel.Y - rect.Y) / rect.W * 2 - 1;
        var reach = HalfView(rect.Z / rect.W);
        var rotation = Object.Rotation;
        if (parallel)
        {
            var start = new Vector3(x * reach.X, y * reach.Y, near);
            return new Ray(Object.Position + Vector3.Transform(start, rotation), Vector3.Transform(Vector3.UnitZ, rotation));
        }
        var direction = Vector3.Transform(Vector3.Normalize(new Vector3(x * reach.X, y * reach.Y, 1)), rotation);
        return new Ray(Object.Position, direction);
    }

    /// <summary>
    /// Where a point of the world is seen, in pixels from the lower left; z is its distance along the view, negative behind the camera.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var rect = PixelRect;
        var reach = HalfView(rect.Z / rect.W);
        var seen = Vector3.Transform(point - Object.Position, Quaternion.Inverse(Object.Rotation));
        var depth =
            parallel ? 1
            : seen.Z == 0 ? float.Epsilon
            : seen.Z;
        return new Vector3(
            rect.X + (seen.X / (reach.X * depth) + 1) / 2 * rect.Z,
            rect.Y + (seen.Y / (reach.Y * depth) + 1) / 2 * rect.W,
            seen.Z
        );
    }

    /// <summary>Half the width and height of the view: at the distance 1, or anywhere in a parallel view.</summary>
    internal Vector2 HalfView(float aspect)
    {
        var half = parallel ? parallelSize : MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);
        if (!parallel && backgroundPicture is not null)
            half *= PhotoPass.SeenPart(backgroundPicture, aspect).Y;
        return new Vector2(half * aspect, half);
    }

    /// <summary>
    /// A small copy of what the camera shows in the window, without marks of selection. It costs next to nothing; absent before anything is
    /// shown.
    /// </summary>
    /// <param name="part">In pixels, as <see cref="PixelRect"/>.</param>
    public Texture? CopyPicture(Vector4 part, int longestSide) => Object.World?.Drawer?.CopyPicture(this, part, longestSide);

    /// <summary>
    /// Which place of the background picture is seen at a point of the window: from 0 to 1, counted from its upper left; and how many of
    /// its pixels a pixel of the window shows.
    /// </summary>
    public (Vector2 Place, float Scale) OnBackground(Vector2 pixel)
    {
        if (backgroundPicture is not { } photo)
            return default;
        var rect = PixelRect;
        var part = PhotoPass.SeenPart(photo, rect.Z / rect.W);
        var at = (pixel - new Vector2(rect.X, rect.Y)) / new Vector2(rect.Z, rect.W) - new Vector2(0.5f);
        return (new Vector2(0.5f) + at * part * new Vector2(1, -1), photo.Width * part.X / rect.Z);
    }

    /// <summary>
    /// Draws what the camera sees now into a picture of its own, with the greatest care. The lines over a photo are for whoever fits it, and no
    /// part of the picture.
    /// </summary>
    /// <param name="part">What the picture shows of the view, in pixels as <see cref="PixelRect"/>; all of it when left out.</param>
    public Texture DrawToPicture(int width, int height, Vector4? part = null)
    {
        var drawer = Object.World?.Drawer ?? throw new InvalidOperationException($"{Object.Path} cannot draw: no window is open.");
        var lines = BackgroundLines;
        BackgroundLines = 0;
        try
        {
            return drawer.DrawToPicture(this, width, height, part);
        }
        finally
        {
            BackgroundLines = lines;
        }
    }
}
