using System.Numerics;

namespace Engine;

/// <summary>The interface as a whole: its canvases, their layout and drawing, and who gets the pointer and the keyboard.</summary>
public sealed partial class Interface
{
    readonly World world;
    readonly List<Canvas> canvases = [];
    readonly List<SceneObject> roots = [];
    readonly Painter painter = new();
    readonly InterfacePicture picture;
    float scale = 1;
    bool mirrored,
        arranging;
    int wholeChanges;
    int layoutChanges;
    WindowShape? lastShape;
    double drawAt = double.MaxValue;

    internal Interface(World world)
    {
        this.world = world;
        picture = new InterfacePicture(painter);
    }

    /// <summary>Raised when the window has become wide, small or tall.</summary>
    public event Action? ShapeChanged;

    public WindowShape Shape =>
        Size.Y > Size.X ? WindowShape.Tall
        : Size.X < 1200 || Size.Y < 720 ? WindowShape.Small
        : WindowShape.Wide;

    /// <summary>The display's scale: how many pixels one unit of the interface takes.</summary>
    public float Scale
    {
        get => scale;
        set
        {
            if (scale == value || !(value > 0))
                return;
            scale = value;
            ArrangeAll();
        }
    }

    /// <summary>Some pictures are still shown in another size than they should be, or not at all.</summary>
    internal bool AwaitsPictures => painter.WaitsForPictures;

    /// <summary>Whether the language is read from right to left: everything but plans and pictures lies the other way round.</summary>
    public bool Mirrored
    {
        get => mirrored;
        set
        {
            if (mirrored == value)
                return;
            mirrored = value;
            ArrangeAll();
        }
    }

    void ArrangeAll()
    {
        wholeChanges++;
        foreach (var canvas in canvases)
            ArrangeWhole(canvas);
    }

    void ArrangeWhole(Canvas canvas)
    {
        canvas.ArrangedFor = wholeChanges;
        foreach (var item in canvas.Object.Tree())
            if (item.HasRect)
                item.Rect.ContentsMoved();
    }

    /// <summary>The window's size in units of the interface.</summary>
    public Vector2 Size => world.WindowSize / scale;

    /// <summary>Where messages stand, from the middle of the lower edge. Screens with bars there move them.</summary>
    public Vector2 MessagePlace { get; set; } = usualMessagePlace;
    static readonly Vector2 usualMessagePlace = new(0, 24);

    /// <summary>How wide they may be there; 0: as far as the window's edges allow.</summary>
    public float MessageRoom { get; set; }
    internal float MessageWidth => Math.Max(200, MessageRoom > 0 ? MessageRoom : Size.X - 2 * Math.Abs(MessagePlace.X) - 48);

    /// <summary>Raised when a message has come or gone.</summary>
    internal event Action? MessagesChanged;

    internal void TellMessages() => MessagesChanged?.Invoke();

    public void UseUsualMessagePlace() => (MessagePlace, MessageRoom) = (usualMessagePlace, 0);

    internal void Add(Canvas canvas)
    {
        var at = canvases.Count;
        while (at > 0 && canvases[at - 1].Layer > canvas.Layer)
            at--;
        canvases.Insert(at, canvas);
        // It may have been hidden when everything was turned round.
        if (canvas.ArrangedFor != wholeChanges)
            ArrangeWhole(canvas);
        else
            canvas.Object.Rect.ContentsMoved();
    }

    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    internal void LayoutChanged() => layoutChanges++;

    /// <summary>Brings the layout up to date; drawing does so by itself.</summary>
    public void Arrange()
    {
        if (arranging)
            return;
        arranging = true;
        try
        {
            if (lastShape is { } before && before != Shape)
                TellShape();
            lastShape = Shape;
            // What reacts to a new size may change sizes again: a few rounds settle it within one picture.
            for (var round = 0; round < 4; round++)
            {
                var changes = layoutChanges;
                for (var i = 0; i < canvases.Count; i++)
                    Arrange(canvases[i].Object);
                if (changes == layoutChanges)
                    break;
            }
        }
        finally
        {
            arranging = false;
        }
    }

    void Arrange(SceneObject root)
    {
        var size = Size;
        root.Rect.PlaceAsCanvas(size, scale);
        if (root.Rect.Stale)
            placesChanged = true;
        if (root.Rect.Stale || root.Rect.StaleInside)
            LayoutPass.Run(root, new Box(0, 0, size.X, size.Y), mirrored);
    }

    void TellShape()
    {
        foreach (var listener in ShapeChanged?.GetInvocationList() ?? [])
        {
            try
            {
                ((Action)listener)();
            }
            catch (Exception error)
            {
                Log.Error("the window's shape", error);
            }
        }
    }

    /// <summary>How much room a text takes in one line.</summary>
    public Vector2 SizeOf(string text, TextStyle style) => painter.SizeOf(text, style);

    /// <summary>Asks for a picture at a later time, as for a caret that blinks.</summary>
    public void DrawAt(double time) => drawAt = Math.Min(drawAt, time);

    /// <summary>Where the caret stands, for the system's own helpers for writing.</summary>
    public Vector2 Caret { get; private set; }

    internal void CaretAt(SceneObject item, Vector2 place) => Caret = PlaceOf(item).Corner + place;

    void DrawIfDue()
    {
        if (world.Clock.RealNow < drawAt)
            return;
        drawAt = double.MaxValue;
        world.RequestDraw();
    }

    /// <summary>Brings layout and picture up to date; the picture's changes say where it differs from the last one.</summary>
    internal InterfacePicture Draw()
    {
        Arrange();
        painter.NextPicture();
        var size = world.WindowSize;
        roots.Clear();
        foreach (var canvas in canvases)
            roots.Add(canvas.Object);
        picture.Update(roots, (int)size.X, (int)size.Y, scale, world.Clock.RealNow, mirrored);
        if (AwaitsPictures)
            world.RequestDraw();
        return picture;
    }
}
