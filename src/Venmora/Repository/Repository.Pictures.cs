using System.Collections;
using System.Globalization;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;

namespace Venmora;

// The user's own pictures in a design: on walls and products, and the photo behind the room.
public sealed partial class Repository
{
    /// <summary>
    /// How the photo's record says when it was saved: every device reads it, whatever its language and its time zone, where the backend tells
    /// that.
    /// </summary>
    const string Time = "yyyy-MM-dd HH:mm:ss.fffK";

    /// <summary>For a photo that counts whenever the design was changed.</summary>
    internal static readonly string Always = DateTime.MaxValue.ToString(Time, CultureInfo.InvariantCulture);

    /// <summary>
    /// Fetches the file of a picture in a design: nothing when it is not to be had now, an empty one when the backend has none.
    /// </summary>
    /// <param name="name">How its file on this device begins. Absent for one that no surface wears: it is not kept.</param>
    public async Steps<byte[]?> FetchPicture(string path, string? name = DesignPictures.Surface)
    {
        var pictures = OwnPictures;
        var kept = await Task.Run(() => pictures.Read(path) is { } file && Pictures.SizeOf(file) is not null ? file : null).InFrame();
        if (kept is not null || !DesignPictures.IsSent(path))
            return kept;
        var request = HttpRequest.Get(
            QVS_URL.baseURL + RoomDesignRepository.FileFolder + Uri.EscapeDataString(path[RoomDesignRepository.FileFolder.Length..])
        );
        await request;
        if (request.Failed)
            Log.Warning($"The picture \"{path}\" was not fetched: {request.Error}");
        return await Task.Run(byte[]? () =>
            {
                if (request.Failed || Pictures.SizeOf(request.Bytes) is null)
                    return pictures.Unsent(path) is { } elsewhere && pictures.Read(elsewhere) is { } own ? own
                        : request.Status is 404 or 410 ? []
                        : null;
                if (name is not null)
                    pictures.Note(path, pictures.Keep(request.Bytes, name));
                return request.Bytes;
            })
            .InFrame();
    }

    /// <summary>The mark of a design as the backend has it. Its photo may be one that this device knows, sent once more.</summary>
    internal async Steps<string> MarkOf(RoomDesignDTO there)
    {
        var (pictures, photo) = (OwnPictures, PhotoOf(there)?.ImageUrl);
        var isNew = photo is not null && !await Task.Run(() => pictures.Knows(photo)).InFrame();
        // One that was announced and never came shows nothing.
        var hasPhoto = !isNew || await FetchPicture(photo!, DesignPictures.Photo) is not [];
        return await Task.Run(() => hasPhoto ? DesignMark.Of(there, pictures) : DesignMark.Of(there)).InFrame();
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

    /// <summary>
    /// What a design's cards show. The backend gets the picture of the last save when it has everything else, and may not be there.
    /// </summary>
    public string PictureOf(RoomDesignDTO design) =>
        design.ImageUrl is { Length: > 0 } path && !(IsNewerHere(design) && !HasCardPicture(design.Id))
            ? path
            : OwnPictures.CardOf(design.Id);

    bool IsNewerHere(RoomDesignDTO design) =>
        localProject || WaitsHere(design) ? OwnPictures.HasCard(design.Id) : IsSaving && SelectedDesign?.Id == design.Id;

    /// <summary>The picture of what the user goes on with in a project whose last state the backend lacks.</summary>
    public string? WaitingPictureOf(ProjectDTO project) =>
        WaitsHere(project) && LocalDesignList.IdIn(project.Id) is { } last && OwnPictures.HasCard(last) && !HasCardPicture(last)
            ? OwnPictures.CardOf(last)
            : null;

    /// <summary>The user has chosen the picture on a design's cards: saves leave it.</summary>
    internal static void KeepCardPicture(int design, bool chosen = true) =>
        DataFolder.Current.Values.Set(CardPicture + Keeper.Present.Own(design), chosen ? 1 : 0);

    internal static bool HasCardPicture(int design) => DataFolder.Current.Values.GetInt(CardPicture + Keeper.Present.Own(design)) == 1;

    const string CardPicture = "CardPictureOfDesign";

    /// <summary>
    /// The photo that a design was saved with: the last one that is newer than the design itself. This device keeps no others, and neither
    /// does what nobody has saved yet.
    /// </summary>
    public static AddDesignImageViewModel? PhotoOf(RoomDesignDTO design) =>
        design.RoomDesignImages?.FindLast(image =>
            image is { Notes: PhotoNote, ImageUrl: { Length: > 0 } path }
            && (
                !DesignPictures.IsSent(path)
                || design.ModifyDate == default
                || ReadTime(image.Title) is { } time && IsAfter(time, design.ModifyDate)
            )
        );

    public const string PhotoNote = "R3D";

    /// <summary>From where the room is seen before a photo.</summary>
    internal static PhotoPose PoseOf(AddDesignImageViewModel record) =>
        new(
            new Vector3(record.PositionX, record.PositionY, record.PositionZ),
            new Vector3(record.RotateX, record.RotateY, record.RotateZ),
            record.FieldOfView > 0 ? record.FieldOfView : PhotoPose.UsualFieldOfView
        );

    static bool IsAfter(DateTime photo, DateTime save) =>
        photo.Kind == DateTimeKind.Unspecified ? photo > save : photo.ToUniversalTime() > save.ToUniversalTime();

    /// <summary>Earlier versions wrote it as their device writes dates.</summary>
    static DateTime? ReadTime(string? text) =>
        DateTime.TryParseExact(text, Time, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var time)
        || DateTime.TryParse(text, CultureInfo.CurrentCulture, out time)
            ? time
            : null;
}
