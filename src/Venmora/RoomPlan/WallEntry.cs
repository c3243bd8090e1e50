using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>The field beside the chosen wall that takes its length, and the angle at which it leaves the wall before it.</summary>
public sealed class WallEntry : Component, ILateUpdate
{
    const float Away = 34, Margin = 12;

    readonly Dictionary<TextInput, string> written = [];
    bool stale = true, refused;
    Wall? shown;
    SceneObject? remark;

    public required AppBuilder Plan { get; init; }
    public required TextInput Length { get; init; }
    public required TextInput Angle { get; init; }

    /// <summary>The entry itself, which is hidden while no wall is chosen.</summary>
    public required SceneObject Panel { get; init; }

    protected override void OnCreated()
    {
        Plan.Changed += () => stale = true;
        Plan.View.Changed += () => stale = true;
        Panel.Rect.SizeChanged += () => stale = true;
        Length.Edited += text => Take(Length, shown?.SetSize(text) == true,
            $"Uzunluk {Wall.Shortest} ile {Wall.Longest} cm arasında olmalı.", $"The length must lie between {Wall.Shortest} and {Wall.Longest} cm.");
        Angle.Edited += text => Take(Angle, shown?.SetAngle(text) == true, "Açı 5 ile 180 derece arasında olmalı.", "The angle must lie between 5 and 180 degrees.");
        Length.Submitted += Accept;
        Angle.Submitted += Accept;
    }

    void Take(TextInput field, bool taken, string turkish, string english)
    {
        // What was drawn stays, and the field says again how it is.
        refused = !taken && shown.Exists() && field.Text.Length > 0;
        if (remark.Exists()) remark.Destroy();
        if (refused) remark = Object.World!.Interface.Toast(Texts.Of(turkish, english), "warning", error: true);
        Write(field, field == Length ? shown?.Length : AngleText);
        field.SelectAll();
    }

    /// <summary>Nothing has been typed that would be lost.</summary>
    public bool IsUntouched => Untouched(Length) && Untouched(Angle);

    string AngleText => shown?.Angle is { } angle ? $"{MathF.Round(angle, 1):0.#}" : "";

    void Write(TextInput field, string? text)
    {
        // Writing the same again would take the marking away, and what is typed would be added to it.
        if (field.Text != (text ??= "")) field.SetQuietly(text);
        written[field] = text;
    }

    bool Untouched(TextInput field) => written.GetValueOrDefault(field, "") == field.Text;

    /// <summary>Done with this wall, unless what was typed could not be taken.</summary>
    public void Accept()
    {
        if (!refused) Plan.Chosen = null;
        refused = false;
    }

    void ILateUpdate.LateUpdate()
    {
        if (!stale) return;
        stale = false;
        var wall = Plan.currentWall is null && Plan.Dragged is null ? Plan.Chosen : null;
        Panel.Shown = wall is not null;
        if (wall is null)
        {
            shown = null;
            return;
        }
        var other = shown != wall;
        shown = wall;
        Angle.Object.Shown = wall.Angle is not null;
        if (other || Untouched(Length)) Write(Length, wall.Length);
        if (other || Untouched(Angle)) Write(Angle, AngleText);
        Place(wall);
        if (!other) return;
        // Its length can be typed at once.
        Object.World!.Interface.Focus = Length.Object;
        Length.SelectAll();
    }

    /// <summary>Beside the wall's middle on its outer side; where the paper ends there, on the inner one.</summary>
    void Place(Wall wall)
    {
        var view = Plan.View;
        var (from, to) = (view.ToPaper(wall.position), view.ToPaper(wall.nextPoint));
        var way = to == from ? Vector2.UnitX : Vector2.Normalize(to - from);
        var corners = Plan.Corners;
        var outwards = new Vector2(-way.Y, way.X) * (BuildInsideApp.Area(Plan.building ? [.. corners, wall.nextPoint] : corners) > 0 ? 1 : -1);
        var size = Panel.Rect.Size;
        var away = outwards * (Away + (Math.Abs(outwards.X) * size.X + Math.Abs(outwards.Y) * size.Y) / 2);
        var least = new Vector2(view.Covered.Left, view.Covered.Top) + new Vector2(Margin);
        var most = Vector2.Max(least, view.Size - new Vector2(view.Covered.Right, view.Covered.Bottom) - size - new Vector2(Margin));
        var (outside, inside) = ((from + to - size) / 2 + away, (from + to - size) / 2 - away);
        var corner = Vector2.Clamp(outside, least, most);
        if (Vector2.Distance(corner, outside) > Away / 2 && Vector2.Clamp(inside, least, most) == inside) corner = inside;
        Panel.Rect.Pin(0, 1, corner.X, -corner.Y);
    }
}
