using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The user's own pictures in the open room, as a save finds them and an opened design gets them back.</summary>
public sealed class PicturesInRoom
{
    readonly Workbench bench;
    readonly PhotoBackground background;

    /// <summary>The design's photo where it could not be fetched. It stays in the design until another one takes its place.</summary>
    AddDesignImageViewModel? missing;

    readonly OwnPicture next;

    /// <param name="next">What the user puts on the next surface.</param>
    public PicturesInRoom(Workbench bench, PhotoBackground background, OwnPicture next)
    {
        (this.bench, this.background, this.next) = (bench, background, next);
        bench.Plan.Built += () =>
        {
            foreach (var surface in (bench.Room.walls3D ?? []).Append(bench.Room.floor).Append(bench.Room.ceiling).OfType<SceneObject>())
                SurfacePicture.Fit(surface);
        };
        background.Changed += () =>
        {
            if (background.Photo is not null)
                missing = null;
        };
    }

    IEnumerable<MaterialChanged> Marks =>
        bench.Room.Object.Parent!.All<MaterialChanged>(hiddenToo: true).Where(mark => mark.materialURL == SurfacePicture.Code);

    /// <summary>Gives each a place on this device. What has one is looked for there: the user may have chosen another folder.</summary>
    public IEnumerator Keep(DesignPictures pictures)
    {
        foreach (
            var mark in Marks
                .Where(mark => mark.WallImageCode is not null && (mark.WallImagePath is null || !DesignPictures.IsSent(mark.WallImagePath)))
                .ToArray()
        )
        {
            var file = mark.WallImageCode!;
            var keeping = Task.Run(() => pictures.Keep(file));
            yield return keeping;
            if (mark.WallImageCode == file)
                mark.WallImagePath = keeping.Result;
        }
        if (background.Photo is not { } photo)
            yield break;
        var (front, version) = (photo.PaintedFront, photo.PaintedFront?.Version ?? 0);
        var writing = Task.Run(() =>
        {
            var painted = photo.KeptFront.Name;
            if (front is not null && (version != photo.KeptFront.Version || pictures.Read(painted) is null))
                painted = pictures.Keep(Pictures.EncodeMask(front), DesignPictures.Photo, ".png");
            return (pictures.Keep(photo.File, DesignPictures.Photo), painted);
        });
        yield return writing;
        (photo.KeptAs, photo.KeptFront) = (writing.Result.Item1, (writing.Result.painted, version));
    }

    /// <summary>The picture that has come with the design last can be put on further surfaces.</summary>
    public void OfferLoaded()
    {
        if (
            Marks.LastOrDefault(mark => mark is { WallImageCode: not null, QuarterTurns: 0 }) is { WallImageCode: { } file } mark
            && mark.Get<MeshRenderer>()?.SharedMaterials is [{ Picture: { } picture }, ..]
        )
            next.File = new PictureFile(picture, file);
    }

    public void Sent(string path, string sent)
    {
        foreach (var mark in Marks)
            if (mark.WallImagePath == path)
                mark.WallImagePath = sent;
    }

    public byte[] PhotoFile => background.Photo?.File ?? [];

    /// <summary>The photo with the camera that it fits, not the one that looks from above at the moment.</summary>
    public AddDesignImageViewModel? PhotoRecord() =>
        background.Photo is not { Pose: var (place, angles, lens) } photo
            ? missing?.Twin()
            : new AddDesignImageViewModel
            {
                Notes = Repository.PhotoNote,
                ImageUrl = photo.KeptAs,
                Painted = photo.KeptFront.Name,
                FieldOfView = lens,
                PositionX = place.X,
                PositionY = place.Y,
                PositionZ = place.Z,
                RotateX = angles.X,
                RotateY = angles.Y,
                RotateZ = angles.Z,
            };

    /// <summary>Shows the photo that a design was saved with, in place of that of the room before.</summary>
    public IEnumerator LoadBackgroundImage(RoomDesignDTO design)
    {
        background.End();
        missing = null;
        if (Repository.PhotoOf(design) is not { } record)
            yield break;
        yield return Show(record);
        if (missing is not null)
            Tell("Fotoğraf yüklenemedi. Tasarımda duruyor.", "The photo could not be loaded. The design keeps it.");
        else if (!background.On)
        {
            // It may still be on its way from a colleague. A save that finds it then has not gone on from it.
            design.RoomDesignImages = [];
            Tell("Bu tasarımın fotoğrafı sunucuda yok.", "The photo of this design is not on the server.");
        }
    }

    void Tell(string turkish, string english) =>
        bench.Room.Object.World!.Interface.Toast(Texts.Of(turkish, english), "cloud-off", error: true);

    /// <summary>The same photo, whenever the design is saved.</summary>
    static AddDesignImageViewModel Lasting(AddDesignImageViewModel record)
    {
        var own = record.Twin();
        own.Title = Repository.Always;
        return own;
    }

    public IEnumerator Show(AddDesignImageViewModel record)
    {
        if (Repository.CurrentOrNone is not { } session)
            yield break;
        var fetching = session.Run(session.FetchPicture(record.ImageUrl!, DesignPictures.Photo));
        yield return fetching;
        if (fetching.Result is not { } file)
        {
            missing = Lasting(record);
            yield break;
        }
        var (pictures, design) = (session.OwnPictures, session.SelectedDesign?.Id ?? 0);
        var reading = Task.Run(() =>
        {
            if (Pictures.TryKeep(file, DesignPictures.Photo) is not { } picture)
                return null;
            var photo = new RoomPhoto(picture, file) { KeptAs = pictures.Keep(file, DesignPictures.Photo) };
            if (
                (record.Painted ?? pictures.PaintedOn(photo.KeptAs, design)) is { Length: > 0 } painted
                && pictures.Read(painted) is { } mask
                && Pictures.TryDecodeMask(mask, picture.Width, picture.Height) is { } front
            )
                (photo.Front, photo.KeptFront) = (front, (painted, front.Version));
            return photo;
        });
        yield return reading;
        if (reading.Result is not { } found)
            yield break;
        found.Pose = Repository.PoseOf(record);
        background.Photo = found;
        background.Begin();
        background.LockOrUnlock();
    }
}
