/*
 * Lets the user paint into the mask of what lies in front in the photo, and builds the toolbar,
 * the button and the cursor for that. The constructor ties them to one Mode, and the update on
 * each frame does nothing unless that mode is current. A press over the photo starts a stroke,
 * later frames draw from the last point to the new one, and letting go or leaving the mode ends
 * it. Strokes and resets both tell the history that the design has changed.
 */
using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Photos;

/// <summary>
/// The numbers double as positions of the segment buttons: a click is cast to Tool, and the setter
/// finds the button by (int)value. Brush has to stay 0 and Eraser 1, in the order in which the
/// buttons are made.
/// </summary>
public enum Tool
{
    Brush,
    Eraser,
}

/// <summary>
/// What stands in front of the furniture in the photo is brought forward with a brush, and sent back with an eraser. It stays with the
/// photo.
/// </summary>
public sealed class Painter : Component, IUpdate
{
    readonly Workbench bench;
    readonly PhotoBackground photo;
    readonly Mode mode;
    /// <summary>
    /// This is a radius in interface units, not a diameter: at the starting 24 the cursor is 48
    /// wide. Hardness goes into the eraser's call only.
    /// </summary>
    readonly Slider width = new() { Least = 4, Most = 80 },
        hardness = new() { Least = 0.2f, Most = 6 };
    readonly SceneObject widthName,
        hardnessName,
        cursor;
    readonly Image shape = new()
    {
        Colour = Colour.Clear,
        Outline = Colour.White,
        OutlineWidth = 1.5f,
    };
    readonly Image edge = new()
    {
        Colour = Colour.Clear,
        Outline = Palette.Ink,
        OutlineWidth = 1,
    };
    /// <summary>
    /// The stroke's previous point in picture pixels, null before its first. The end of the mode
    /// clears it together with painting, since outside the mode the update returns before it could
    /// see the mouse button let go.
    /// </summary>
    Vector2? last;
    bool painting;

    /// <param name="rest">Closes what takes room from the photo, and gives the way to open it again.</param>
    public Painter(Workbench bench, PhotoBackground photo, Func<Action> rest)
    {
        (this.bench, this.photo) = (bench, photo);
        width.SetQuietly(24);
        hardness.SetQuietly(2);
        Action? open = null;
        var bar = new SceneObject(
            "PainterBar",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Flow { Padding = 6, Spacing = 8 },
            new AdjustScreen { Arrange = Fit }
        )
        {
            Children =
            {
                Ui.Segments("Tools", tool => Tool = (Tool)tool, 0, "Öne getir", "Sil").Keep(out SceneObject tools),
                Slide("SliderLineWidth", width, "Kalınlık", "Width", out widthName),
                Slide("SliderLineHardness", hardness, "Sertlik", "Hardness", out hardnessName),
                Ui.IconButton("ResetButton", "refresh", "", ResetImage).Says("Baştan", "Start anew"),
                Ui.Button("Done", "", ButtonKind.Soft, "check", () => bench.Modes.End()).Says("Tamam", "Done"),
            },
        };
        tools.Children[0].Says("Öne getir", "Bring forward");
        tools.Children[1].Says("Sil", "Erase");
        this.Tools = tools;
        // The button comes before the mode, which needs its tool. The lambda reads the field at
        // the click, when it has long been set.
        Button = Ui.IconButton("PainterModeButton", "edit", "", () => bench.Modes.Toggle(mode!))
            .Says("Fotoğraftakini öne getir", "Bring forward what is in the photo")
            .Keep(out Button tool);
        cursor = new SceneObject("PainterCursor", shape) { Children = { new SceneObject("Edge", edge).Filling() } }.Hidden();
        mode = new Mode
        {
            Tool = tool,
            Bar = bar,
            Pointer = CursorShape.Crosshair,
            WithoutSteps = true,
            Begun = () =>
            {
                TouchControl.instance?.DeselectObject();
                open = rest();
            },
            Ended = () =>
            {
                (painting, last, cursor.Shown) = (false, null, false);
                open?.Invoke();
            },
        };
        // Without its photo or its lock there is nothing to paint on.
        photo.Changed += () =>
        {
            // Checking the lock covers removal too: PhotoBackground.End unlocks a locked photo
            // first, and that raises Changed.
            if (PainterMode && !photo.Locked)
                bench.Modes.End();
        };
    }

    /// <summary>Opens the painter and closes it.</summary>
    public SceneObject Button { get; }

    /// <summary>The brush's outline at the pointer.</summary>
    public SceneObject Cursor => cursor;

    SceneObject Tools { get; }

    public bool PainterMode => bench.Modes.Current == mode;

    public Tool Tool
    {
        get;
        set
        {
            field = value;
            Tools.Children[(int)value].Need<Toggle>().SetQuietly(true);
        }
    }

    /// <summary>
    /// The slider carries the same words with a Tooltip, because Fit hides the label in a small
    /// window.
    /// </summary>
    static SceneObject Slide(string name, Slider slider, string turkish, string english, out SceneObject label) =>
        Ui.Row(
            name,
            6,
            Ui.Label("Text", "", TextStyle.Compact, Palette.Ink2).Says(turkish, english).Keep(out label),
            new SceneObject("Slider", slider, new Tooltip()) { Rect = { Width = 88 } }.Says(turkish, english)
        );

    void Fit(WindowShape window) => widthName.Shown = hardnessName.Shown = window != WindowShape.Small;

    /// <summary>Nothing of the photo is in front any more.</summary>
    public void ResetImage()
    {
        if (photo.Photo?.PaintedFront is not { } front)
            return;
        void Become(byte[] opacity)
        {
            opacity.CopyTo(front.Opacity, 0);
            front.Change(0, 0, front.Width, front.Height);
            bench.History.TellChanged();
        }
        // The copy must be taken before the mask is zeroed in place. Undo writes all of it back
        // into this same mask, so strokes made in between are replaced as well.
        var before = front.Opacity.ToArray();
        Become(new byte[before.Length]);
        Object.World!.Interface.Toast(
            Texts.Of("Öne getirilenler silindi.", "Everything is sent back."),
            "refresh",
            action: Texts.Of("Geri al", "Undo"),
            act: () => Become(before),
            owner: Object
        );
    }

    void IUpdate.Update()
    {
        if (!PainterMode || photo.Photo is not { } shown || Camera.Main is not { } camera)
            return;
        var (input, ui) = (Object.World!.Input, Object.World.Interface);
        ShowCursor(ui, input.Pointer);
        // Decided only at the press: a drag that starts on the toolbar never paints, and one that
        // starts on the photo goes on when it passes over the toolbar.
        if (input.Pressed(MouseButton.Left))
            painting = !ui.HasPointer && Contains(camera.PixelRect, input.Pointer);
        if (!input.Held(MouseButton.Left))
            (painting, last) = (false, null);
        if (!painting)
            return;
        // Beyond the edge the stroke goes on along it.
        var (place, scale) = camera.OnBackground(input.Pointer);
        // OnBackground gives the place as a fraction of the picture. In one of 4000 by 3000, (1.1,
        // 0.5) becomes (4400, 1500) and is held at (4000, 1500).
        var at = Vector2.Clamp(
            place * new Vector2(shown.Picture.Width, shown.Picture.Height),
            Vector2.Zero,
            new Vector2(shown.Picture.Width, shown.Picture.Height)
        );
        // The first frame of a stroke has no earlier point and only stores one. A pointer at rest
        // draws nothing and does not report a change on every frame.
        if (last is { } before && before != at)
        {
            // From interface units to screen pixels by ui.Scale, then to picture pixels by scale:
            // 24 × 1.5 × 2 gives 72.
            var radius = width.Value * ui.Scale * scale;
            if (Tool == Tool.Brush)
                Drawer.PaintLine(before, at, radius, shown.Front);
            else
                Drawer.PaintLine(before, at, radius, 0, hardness.Value, shown.Front);
            bench.History.TellChanged();
        }
        last = at;
    }

    /// <summary>
    /// Z and W are width and height, and the far edges are outside: in (0, 0, 800, 600) an X of 799
    /// counts and 800 does not.
    /// </summary>
    static bool Contains(Vector4 rect, Vector2 at) => at.X >= rect.X && at.Y >= rect.Y && at.X < rect.X + rect.Z && at.Y < rect.Y + rect.W;

    void ShowCursor(Interface ui, Vector2 pointer)
    {
        cursor.Shown = !ui.Covers(pointer);
        // Half the side as corner radius makes the eraser's outline a circle; the brush's stays a
        // square with slightly rounded corners.
        shape.Radius = edge.Radius = Tool == Tool.Eraser ? width.Value : 2;
        if (cursor.Parent is { } parent)
            ui.PutAt(cursor, ui.ToElement(parent, pointer) - new Vector2(width.Value), 2 * width.Value, 2 * width.Value);
    }
}
