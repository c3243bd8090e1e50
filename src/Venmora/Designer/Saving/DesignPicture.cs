using System.Numerics;
using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// The picture by which a design is known on its cards: the room as the user looks at it, without the emptiness around it, and with all
/// that he has only hidden to work.
/// </summary>
public sealed class DesignPicture(Workbench bench, HiddenWalls walls, ProductLayers layers)
{
    /// <summary>As large as a card is on a large screen, and of its shape.</summary>
    const int Width = 800;
    const float Shape = 16 / 9f,
        Margin = 1.06f;

    public Texture? Take()
    {
        var camera = bench.Orbit.Need<Camera>();
        var part = PartWith(camera, bench.Room);
        var picture = camera.CopyPicture(part, Width);
        // What is shown while a photo is being fitted has a grid over it.
        return picture is not null && (camera.BackgroundLines > 0 || walls.On || layers.Hidden.Any())
            ? Whole(() => camera.DrawToPicture(picture.Width, picture.Height, part))
            : picture;
    }

    /// <summary>Does something while all of the room is shown.</summary>
    public T Whole<T>(Func<T> act)
    {
        var (open, hidden) = (walls.On, layers.Hidden.ToArray());
        walls.ShowAgain();
        layers.ShowAll();
        try
        {
            return act();
        }
        finally
        {
            foreach (var item in hidden)
                item.Shown = false;
            if (open)
                walls.Toggle();
        }
    }

    static Vector4 PartWith(Camera camera, Appartment room)
    {
        var view = camera.PixelRect;
        // The walls hang at half their height.
        var half = new Vector3(0, room.height / 2, 0);
        var corners = room
            .Corners.SelectMany(corner => (Vector3[])[corner - half, corner + half])
            .Select(corner => camera.WorldToScreen(room.wallsGO!.PointToWorld(corner)))
            .ToList();
        // From inside the room fills the view, and a photo behind it does so anyway.
        if (corners.Count == 0 || camera.BackgroundPicture is not null || corners.Exists(corner => corner.Z <= 0))
            return view;
        var (least, most) = (corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max));
        var size = new Vector2(most.X - least.X, most.Y - least.Y) * Margin;
        size = Vector2.Min(new(Math.Max(size.X, size.Y * Shape), Math.Max(size.Y, size.X / Shape)), new(view.Z, view.W));
        var place = Vector2.Clamp(
            new Vector2(least.X + most.X, least.Y + most.Y) / 2 - size / 2,
            new(view.X, view.Y),
            new Vector2(view.X + view.Z, view.Y + view.W) - size
        );
        return new Vector4(place, size.X, size.Y);
    }
}
