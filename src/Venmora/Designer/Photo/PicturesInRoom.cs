using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>The user's own pictures in the open room, as a save finds them and an opened design gets them back.</summary>
public sealed class PicturesInRoom
{
    const string PhotoName = "RoomPhoto";

    readonly Workbench bench;
    readonly PhotoBackground background;

    public PicturesInRoom(Workbench bench, PhotoBackground background)
    {
        (this.bench, this.background) = (bench, background);
        bench.Plan.Built += () =>
        {
            foreach (var wall in bench.Room.walls3D ?? []) SurfacePicture.Fit(wall);
        };
    }

    IEnumerable<MaterialChanged> Marks => bench.Room.Object.Parent!.All<MaterialChanged>(hiddenToo: true).Where(mark => mark.materialURL == SurfacePicture.Code);

    /// <summary>Gives each a place on this device.</summary>
    public IEnumerator Keep(DesignPictures pictures)
    {
        foreach (var mark in Marks.Where(mark => mark is { WallImageCode: not null, WallImagePath: null }).ToArray())
        {
            var file = mark.WallImageCode!;
            var keeping = Task.Run(() => pictures.Keep(file));
            yield return keeping;
            if (mark.WallImageCode == file) mark.WallImagePath = keeping.Result;
        }
        if (background.Photo is not { } photo) yield break;
        var (front, version) = (photo.PaintedFront, photo.PaintedFront?.Version ?? 0);
        var writing = Task.Run(() =>
        {
            var path = photo.KeptAs ?? pictures.Keep(photo.File, PhotoName);
            if (front is not null && version != photo.KeptFront) pictures.Write(FrontOf(path), Pictures.EncodeMask(front));
            return path;
        });
        yield return writing;
        (photo.KeptAs, photo.KeptFront) = (writing.Result, version);
    }

    /// <summary>What was painted lies beside its photo.</summary>
    static string FrontOf(string photo) => Path.ChangeExtension(photo, ".png");

    public void Sent(string path, string sent)
    {
        foreach (var mark in Marks)
            if (mark.WallImagePath == path) mark.WallImagePath = sent;
    }

    public byte[] PhotoFile => background.Photo?.File ?? [];

    /// <summary>The photo with the camera that it fits, not the one that looks from above at the moment.</summary>
    public AddDesignImageViewModel? PhotoRecord() => background.Photo is not { Pose: var (place, angles, lens) } photo ? null : new AddDesignImageViewModel
    {
        Notes = Repository.PhotoNote, ImageUrl = photo.KeptAs, FieldOfView = lens,
        PositionX = place.X, PositionY = place.Y, PositionZ = place.Z, RotateX = angles.X, RotateY = angles.Y, RotateZ = angles.Z
    };

    /// <summary>Shows the photo that a design was saved with, in place of that of the room before.</summary>
    public IEnumerator RestorePhoto(RoomDesignDTO design)
    {
        background.End();
        if (Repository.PhotoOf(design) is { } record) yield return Show(record);
    }

    public IEnumerator Show(AddDesignImageViewModel record)
    {
        if (Repository.CurrentOrNone is not { } session) yield break;
        var fetching = session.Run(session.FetchPicture(record.ImageUrl!, PhotoName));
        yield return fetching;
        if (fetching.Last is not byte[] file) yield break;
        var pictures = new DesignPictures(session.LocalProjectPath);
        var reading = Task.Run(() =>
        {
            if (Pictures.TryKeep(file, PhotoName) is not { } picture) return null;
            var path = pictures.Keep(file, PhotoName);
            var front = pictures.Read(FrontOf(path)) is { } painted ? Pictures.TryDecodeMask(painted, picture.Width, picture.Height) : null;
            var photo = new RoomPhoto(picture, file) { KeptAs = path };
            if (front is not null) (photo.Front, photo.KeptFront) = (front, front.Version);
            return photo;
        });
        yield return reading;
        if (reading.Result is not { } found) yield break;
        found.Pose = new PhotoPose(new Vector3(record.PositionX, record.PositionY, record.PositionZ), new Vector3(record.RotateX, record.RotateY, record.RotateZ),
            record.FieldOfView > 0 ? record.FieldOfView : PhotoPose.UsualFieldOfView);
        background.Photo = found;
        background.Begin();
        background.LockOrUnlock();
    }
}
