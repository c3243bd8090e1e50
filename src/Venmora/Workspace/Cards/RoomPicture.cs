using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>
/// How a project or a design is shown: by its picture, by the room's plan where there is none, and until then by an empty place.
/// </summary>
public sealed class RoomPicture : Component
{
    readonly ServerPicture picture = new();
    readonly PlanDrawing plan = new()
    {
        Squared = true,
        Margin = 26,
        WallThickness = 4,
    };

    /// <summary>There is something to see.</summary>
    public bool Arrived => plan.Object.Shown || picture.Need<Image>().Picture is not null;

    public static SceneObject Make(out RoomPicture picture)
    {
        picture = new RoomPicture();
        var made = new SceneObject("Picture", new Image { Colour = Palette.Sunken }, picture)
        {
            Children =
            {
                new SceneObject("Plan", picture.plan, new Row { Justify = Align.Centre })
                {
                    Children = { Ui.Icon("plan", 32, Palette.IconOff) },
                }.Hidden(),
                new SceneObject("BackGround", new Image { Colour = Colour.Clear }, picture.picture).Hidden(),
            },
        };
        foreach (var layer in made.Children)
            layer.Rect.Fill();
        picture.picture.Missing += picture.ShowPlan;
        return made;
    }

    public void Show(string? path, IReadOnlyList<Vector2> corners)
    {
        plan.Corners = corners;
        picture.Path = path;
        plan.Object.Shown = false;
        picture.Object.Shown = !string.IsNullOrEmpty(path);
        if (string.IsNullOrEmpty(path))
            ShowPlan();
    }

    /// <summary>There is no room, but something else with this icon.</summary>
    public void Show(string icon)
    {
        ShowPlan();
        var sign = plan.Object.Children[0].Need<Icon>();
        (sign.Name, sign.Colour) = (icon, Palette.Accent);
    }

    // A room that has not been drawn yet leaves the paper empty.
    void ShowPlan()
    {
        plan.Object.Shown = true;
        plan.Object.Children[0].Shown = plan.Corners.Count < 3;
    }
}

static class RoomOutline
{
    /// <summary>The corners of a room as one looks down on it, in metres.</summary>
    public static Vector2[] Corners(this IEnumerable<RoomWallDTO>? walls) =>
        [.. (walls ?? []).Select(wall => wall.PositionToVector()).Select(Extns.xz)];

    /// <summary>The floor's size in words; empty for a room without walls.</summary>
    public static string AreaText(IReadOnlyList<Vector2> corners) =>
        corners.Count < 3 ? "" : AppBuilder.AreaText(Math.Abs(BuildInsideApp.Area(corners)));
}
