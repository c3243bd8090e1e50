using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>The field beside the chosen wall that takes its length, and the angle at which it leaves the wall before it.</summary>
public sealed class WallEntry : Component, ILateUpdate
{
    const float Away = 34;

    readonly Dictionary<TextInput, string> written = [];
    readonly AppBuilder plan;
    readonly TextInput length,
        angle;

    bool stale = true,
        refused;
    Wall? shown;
    SceneObject? remark;

    public WallEntry(AppBuilder plan)
    {
        this.plan = plan;
        Panel = new SceneObject(
            "LengthEntry",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 10,
                Elevation = 2,
                Catches = true,
            },
            new Row { Padding = 6, Spacing = 6 },
            new ClosesOnEscape { Close = () => plan.Chosen = null }
        )
        {
            Children =
            {
                Field("Length", "cm", 104).Keep(out length),
                Field("Angle", "°", 88).Keep(out angle),
                Ui.IconButton("Done", "check", "", Accept, 34).Says("Tamam", "Done"),
            },
        }.Hidden();
        _ = new SceneObject("WallEntry", this).Filling();
    }

    /// <summary>The entry itself, which is hidden while no wall is chosen. It floats over the plan.</summary>
    public SceneObject Panel { get; }

    static SceneObject Field(string name, string unit, float width) =>
        new(
            name,
            new TextInput
            {
                Unit = unit,
                Whole = true,
                Style = TextStyle.Body.Strong.Amount,
                MostCharacters = 8,
            }
        )
        {
            Rect = { Width = width, Height = 34 },
        };

    protected override void OnCreated()
    {
        plan.Changed += () => stale = true;
        plan.View.Changed += () => stale = true;
        Panel.Rect.SizeChanged += () => stale = true;
        plan.LengthWanted += TakeKeyboard;
        length.Edited += text =>
            Take(
                length,
                shown?.SetSize(text) == true,
                $"Uzunluk {Wall.Shortest} ile {Wall.Longest} cm arasında olmalı.",
                $"The length must lie between {Wall.Shortest} and {Wall.Longest} cm."
            );
        angle.Edited += text =>
            Take(
                angle,
                shown?.SetAngle(text) == true,
                "Açı 5 ile 180 derece arasında olmalı.",
                "The angle must lie between 5 and 180 degrees."
            );
        length.Submitted += Accept;
        angle.Submitted += Accept;
    }

    void Take(TextInput field, bool taken, string turkish, string english)
    {
        // What was drawn stays, and the field says again how it is.
        refused = !taken && shown.Exists() && field.Text.Length > 0;
        if (remark.Exists())
            remark.Destroy();
        if (refused)
            remark = Object.World!.Interface.Toast(Texts.Of(turkish, english), "warning", error: true);
        Write(field, field == length ? shown?.Length : AngleText);
        field.SelectAll();
    }

    /// <summary>Nothing has been typed that would be lost.</summary>
    public bool IsUntouched => Untouched(length) && Untouched(angle);

    string AngleText => shown?.Angle is { } degrees ? $"{MathF.Round(degrees, 1):0.#}" : "";

    void Write(TextInput field, string? text)
    {
        // Writing the same again would take the marking away, and what is typed would be added to it.
        if (field.Text != (text ??= ""))
            field.SetQuietly(text);
        written[field] = text;
    }

    bool Untouched(TextInput field) => written.GetValueOrDefault(field, "") == field.Text;

    /// <summary>Done with this wall, unless what was typed could not be taken.</summary>
    public void Accept()
    {
        if (!refused)
            plan.Chosen = null;
        refused = false;
    }

    void ILateUpdate.LateUpdate()
    {
        if (!stale)
            return;
        stale = false;
        var wall = plan.currentWall is null && plan.Dragged is null ? plan.Chosen : null;
        Panel.Shown = wall is not null;
        if (wall is null)
        {
            shown = null;
            return;
        }
        var other = shown != wall;
        shown = wall;
        angle.Object.Shown = wall.Angle is not null;
        if (other || Untouched(length))
            Write(length, wall.Length);
        if (other || Untouched(angle))
            Write(angle, AngleText);
        Place(wall);
        if (!other)
            return;
        // Its length can be typed at once.
        TakeKeyboard();
    }

    void TakeKeyboard()
    {
        if (!Panel.Shown)
            return;
        Object.World!.Interface.Focus = length.Object;
        length.SelectAll();
    }

    /// <summary>Beside the wall's middle on its outer side; where that is not free, on the inner one.</summary>
    void Place(Wall wall)
    {
        var view = plan.View;
        var (from, to) = (view.ToPaper(wall.position), view.ToPaper(wall.nextPoint));
        var way = to == from ? Vector2.UnitX : Vector2.Normalize(to - from);
        var corners = plan.Corners;
        var outwards =
            new Vector2(-way.Y, way.X) * (BuildInsideApp.Area(plan.building ? [.. corners, wall.nextPoint] : corners) > 0 ? 1 : -1);
        var size = Panel.Rect.Size;
        var middle = (from + to - size) / 2;
        var away = outwards * (Away + (Math.Abs(outwards.X) * size.X + Math.Abs(outwards.Y) * size.Y) / 2);
        Panel.Parent!.Need<Floating>().Follow(Panel, middle + away, middle - away);
    }
}
