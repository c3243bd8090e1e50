using System.Collections;
using System.Numerics;
using Engine;
using LocalServer.Content;
using Venmora;
using Venmora.Designer;
using Venmora.RoomPlan;
using Venmora.Showroom;

namespace Pictures;

/// <summary>A drawn room over the photo of a real one, from where the photo was taken.</summary>
static class PhotoScreens
{
    public static readonly Screen[] All =
    [
        new("photo-grid", app => Open(app, "salon_kiyi", _ => { })),
        new("photo-painter", Painted),
        new("photo-textures", app => LibraryScreens.Open(app, library =>
            {
                library.Textures.Picture!.File = PictureFile.Read(Path.Combine(Folder, "salon_kiyi.jpg"));
                library.Panel.Open(library.Textures);
            })),
        new("photo-kitchen", app =>
            Furnished(
                app,
                "mutfak_adacayi",
                [
                    .. RoomOf("mutfak_adacayi")
                        .Products.Where(item => item.OnWall is null && item.Y == 0)
                        .Select(item => (item.Code, item.X, item.Z, item.Yaw)),
                ]
            )
        ),
    ];

    static IEnumerator Furnished(App app, string code, params (string Code, float X, float Z, float Yaw)[] products)
    {
        yield return Open(app, code, photo => photo.LockOrUnlock());
        var gui = app.World.Find<GUIScript>("SCRIPTS")!;
        foreach (var (product, x, z, yaw) in products)
        {
            var place = RoomOf(code).Place(x, 0, z);
            yield return FurnishingScreens.Put(gui, (product, place.X, place.Z));
            if (gui.Object.World!.Tagged("SceneObject") is [.., var put])
                (put.Position, put.LocalAngles) = (gui.Room.Object.PointToWorld(place), new Vector3(0, yaw, 0));
        }
        gui.Bench.Modes.End();
        TouchControl.instance!.DeselectObject();
    }

    /// <summary>The plant stands before a new cabinet.</summary>
    static IEnumerator Painted(App app)
    {
        yield return Furnished(app, "salon_kiyi", (Article.DisplayCabinet, 0.65f, 4.95f, 180));
        var gui = app.World.Find<GUIScript>("SCRIPTS")!;
        app.World.Interface.Click(gui.SketchPainter.Button);
        Drawer.PaintLine(new Vector2(195, 370), new Vector2(200, 560), 45, gui.Photo.Photo!.Front);
        Drawer.PaintLine(new Vector2(120, 330), new Vector2(120, 600), 25, 0, 3, gui.Photo.Photo.Front);
        app.World.Input.Add(new InputEvent(InputKind.Move) { Position = new Vector2(420, 420) });
    }

    static string Folder => Path.Combine(ContentFolder.Find(), "rooms");

    static FurnishedRoom RoomOf(string code) => FurnishedRoom.ReadAll(LocalServer.Server.DemoRooms).Single(room => room.Code == code);

    static IEnumerator Open(App app, string code, Action<PhotoBackground> then)
    {
        var room = RoomOf(code);
        yield return Screens.Home(app);
        yield return DesignerScreens.Open(app, room.Outline, designer =>
        {
            designer.Plan.Apartment.height = room.Height;
            designer.Plan.CreateApp();
        });
        var gui = app.World.Find<GUIScript>("SCRIPTS")!;
        while (gui.Library.Objects.Root.Count == 0 || gui.Library.OtherObjects.Root.Count == 0)
            yield return null;
        yield return null;
        var (from, to) = (room.Camera.Position, room.Camera.Target);
        var inside = gui.Room.Object;
        var (eye, aim) = (inside.PointToWorld(room.Place(from[0], from[1], from[2])), inside.PointToWorld(room.Place(to[0], to[1], to[2])));
        var way = Vector3.Normalize(aim - eye);
        var angles = new Vector3(-float.RadiansToDegrees(MathF.Asin(way.Y)), float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0);
        var file = PictureFile.Read(Path.Combine(Folder, $"{code}.jpg"));
        gui.Photo.Photo = new RoomPhoto(file.Picture!, file.Bytes) { Pose = new PhotoPose(eye, angles, room.Camera.FieldOfView) };
        gui.Photo.Begin();
        then(gui.Photo);
        yield return null;
    }
}
