using System.Collections;
using System.Globalization;
using System.Numerics;
using Engine;
using Venmora.Backend;

namespace Venmora;

// The user's own pictures in a design: on walls and products, and the photo behind the room.
public sealed partial class Repository
{
    /// <summary>How the photo's record says when it was saved: every device reads it, whatever its language.</summary>
    const string Time = "yyyy-MM-dd HH:mm:ss.fff";

    /// <summary>For a photo that counts whenever the design was changed.</summary>
    internal static readonly string Always = DateTime.MaxValue.ToString(Time, CultureInfo.InvariantCulture);

    /// <summary>Fetches the file of a picture in a design: nothing when it is not to be had now, an empty one when the backend has none.</summary>
    public async Steps<byte[]?> FetchPicture(string path, string name = DesignPictures.Surface)
    {
        var pictures = OwnPictures;
        var kept = await Task.Run(() => pictures.Read(path) is { } file && Pictures.SizeOf(file) is not null ? file : null).InFrame();
        if (kept is not null || !DesignPictures.IsSent(path)) return kept;
        var request = HttpRequest.Get(QVS_URL.baseURL + RoomDesignRepository.FileFolder + Uri.EscapeDataString(path[RoomDesignRepository.FileFolder.Length..]));
        await request;
        if (request.Failed) Log.Warning($"The picture \"{path}\" was not fetched: {request.Error}");
        return await Task.Run(byte[]? () =>
        {
            if (request.Failed || Pictures.SizeOf(request.Bytes) is null)
                return pictures.Unsent(path) is { } elsewhere && pictures.Read(elsewhere) is { } own ? own : request.Status is 404 or 410 ? [] : null;
            pictures.Note(path, pictures.Keep(request.Bytes, name));
            return request.Bytes;
        }).InFrame();
    }

    /// <summary>Brings the backend the pictures on walls and products that it does not have. Records name them by their new place. The last value tells whether there were any.</summary>
    IEnumerator SendPictures(CustomerRoomDTO room, RoomDesignDTO design)
    {
        var pictures = OwnPictures;
        var walls = (room.CustomerRoomWalls ?? []).Select(wall => (wall, state: StateText.Read<ObjectText_RoomWall>(wall.ObjectText))).Where(wall => !string.IsNullOrEmpty(wall.state?.WImgFileServerId)).ToList();
        var parts = (design.CustomerRoomProducts ?? []).SelectMany(product => product.CustomerRoomProductTextures ?? []).Where(texture => !string.IsNullOrEmpty(texture.ObjectText)).ToList();
        var failed = false;
        string[] all = [.. walls.Select(wall => wall.state!.WImgFileServerId).Concat(parts.Select(part => part.ObjectText!)).Distinct()];
        var finding = Task.Run(() =>
            all.Select(path => (Path: path, File: pictures.Unsent(path, picturesLost)!)).Where(picture => picture.File is not null).ToArray());
        yield return finding;
        foreach (var (path, name) in finding.Result)
        {
            var reading = Task.Run(() => pictures.Read(name));
            yield return reading;
            if (reading.Result is not { } file) continue;
            var sending = Run(RoomDesignRepository.SendPicture(QVS_URL.AddDesignImage, new AddDesignImageViewModel { RoomDesignId = design.Id, Title = "WallImageTexture", Notes = "Note" }, file));
            yield return sending;
            if (sending.Result is not { Length: > 0 } id)
            {
                failed = true;
                continue;
            }
            var sent = RoomDesignRepository.FileFolder + id;
            yield return Task.Run(() => pictures.Note(sent, name));
            foreach (var (wall, state) in walls.Where(wall => wall.state!.WImgFileServerId == path))
            {
                state!.WImgFileServerId = sent;
                (wall.ObjectText, room.WallsUnanswered) = (RecordJson.WritePlain(state), true);
            }
            foreach (var part in parts.Where(part => part.ObjectText == path)) part.ObjectText = sent;
            Designer?.PictureSent(path, sent);
        }
        picturesMissing |= failed;
        yield return finding.Result.Length > 0;
    }

    /// <summary>The photo of a design counts only when it is newer than the design, so it follows every save. The last value tells whether the backend has it.</summary>
    /// <param name="file">Empty when the photo could not be fetched yet.</param>
    IEnumerator SendPhoto(RoomDesignDTO stored, AddDesignImageViewModel record, byte[] file)
    {
        if (record is { ImageUrl: { } photo, Painted: { } painted })
        {
            var pictures = OwnPictures;
            yield return Task.Run(() => pictures.NotePainted(stored.Id, photo, painted));
        }
        if (file.Length == 0)
        {
            var fetching = Run(FetchPicture(record.ImageUrl!, DesignPictures.Photo));
            yield return fetching;
            if (fetching.Result is not { Length: > 0 } found)
            {
                picturesMissing = true;
                yield return false;
                yield break;
            }
            file = found;
        }
        var sending = Run(RoomDesignRepository.SendPicture(QVS_URL.AddDesignImage, PhotoFor(stored, record), file));
        yield return sending;
        var isThere = sending.Result is { Length: > 0 };
        picturesMissing |= !isThere;
        yield return isThere;
    }

    /// <summary>The design as this device keeps it until its photo has arrived too: whoever opens it before that is asked.</summary>
    static RoomDesignDTO WithoutPhoto(RoomDesignDTO stored)
    {
        var own = stored.Twin();
        own.Unanswered = [DesignMark.Of(stored), "photo"];
        return own;
    }

    internal static AddDesignImageViewModel PhotoFor(RoomDesignDTO stored, AddDesignImageViewModel record)
    {
        (record.RoomDesignId, record.ImageUrl, record.Painted) = (stored.Id, null, null);
        // Some backends give times in whole seconds.
        record.Title = stored.ModifyDate.AddSeconds(1).ToString(Time, CultureInfo.InvariantCulture);
        return record;
    }

    /// <summary>Those beside the projects of whoever works here.</summary>
    public DesignPictures OwnPictures => new(LocalProjectPath, Keeper.Present);

    /// <summary>What a design's cards show. The backend gets the picture of the last save when it has everything else, and may not be there.</summary>
    public string PictureOf(RoomDesignDTO design) =>
        design.ImageUrl is { Length: > 0 } path && !(IsNewerHere(design) && !HasCardPicture(design.Id)) ? path : OwnPictures.CardOf(design.Id);

    bool IsNewerHere(RoomDesignDTO design) => localProject ? OwnPictures.HasCard(design.Id) : IsSaving && SelectedDesign?.Id == design.Id;

    /// <summary>The user has chosen the picture on a design's cards: saves leave it.</summary>
    internal static void KeepCardPicture(int design) => DataFolder.Current.Values.Set(CardPicture + Keeper.Present.Own(design), 1);

    /// <summary>The cards of this device's projects show it without a connection too.</summary>
    Task KeepCard(int design, Texture picture)
    {
        var pictures = OwnPictures;
        return HasCardPicture(design) ? Task.CompletedTask : Task.Run(() => pictures.WriteCard(design, Pictures.EncodeJpeg(picture)));
    }

    static bool HasCardPicture(int design) => DataFolder.Current.Values.GetInt(CardPicture + Keeper.Present.Own(design)) == 1;

    const string CardPicture = "CardPictureOfDesign";

    /// <summary>The last save has reached the backend without some of its pictures.</summary>
    bool picturesMissing;

    void TellMissingPictures()
    {
        if (picturesMissing) Designer?.Tell("Tasarım kaydedildi, resimleri gönderilemedi. Bir sonraki kayıtta yeniden denenir.", "The design was saved, but not its pictures. The next save tries it again.");
    }

    /// <summary>The photo that a design was saved with: the last one that is newer than the design itself. This device keeps no others, and neither does what nobody has saved yet.</summary>
    public static AddDesignImageViewModel? PhotoOf(RoomDesignDTO design) => design.RoomDesignImages?.FindLast(image =>
        image is { Notes: PhotoNote, ImageUrl: { Length: > 0 } path } && (!DesignPictures.IsSent(path) || design.ModifyDate == default || ReadTime(image.Title) is { } time && time > design.ModifyDate));

    /// <summary>Whether two states of a design are seen before the same photo, as far as their records tell.</summary>
    static bool HaveSamePhoto(RoomDesignDTO one, RoomDesignDTO other)
    {
        static Vector3 Place(AddDesignImageViewModel photo) => new(photo.PositionX, photo.PositionY, photo.PositionZ);
        return (PhotoOf(one), PhotoOf(other)) is var (own, theirs) && (own is null || theirs is null ? own == theirs : Vector3.Distance(Place(own), Place(theirs)) < 0.01f);
    }

    public const string PhotoNote = "R3D";

    /// <summary>Earlier versions wrote it as their device writes dates.</summary>
    static DateTime? ReadTime(string? text) =>
        DateTime.TryParseExact(text, Time, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) || DateTime.TryParse(text, CultureInfo.CurrentCulture, out time) ? time : null;
}
