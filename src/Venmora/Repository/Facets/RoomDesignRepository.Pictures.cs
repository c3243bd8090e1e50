using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora;

// Pictures of a design are announced first, which gives their file on the backend, and their bytes follow.
public sealed partial class RoomDesignRepository
{
    /// <summary>Where the backend has a file, as records say it.</summary>
    public const string FileFolder = "/File/download/";

    /// <summary>Sends a picture of a design. The id of its file; empty after a failure.</summary>
    /// <param name="path">What kind of picture it is: <see cref="QVS_URL.AddDesignPreviewImage"/> or
    /// <see cref="QVS_URL.AddDesignImage"/>.</param>
    public static async Steps<string> SendPicture(string path, AddDesignImageViewModel record, byte[] jpeg)
    {
        var announcing = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + path, record.ToJSON());
        await announcing;
        if (announcing.Result<string>() is not { Length: > 0 } file)
            return "";
        var sending = QVSConnectionPool.Client.Upload(QVS_URL.FileUpload, $"{file}", jpeg);
        await sending;
        if (sending.Failed)
            Log.Warning($"A picture of the design was not sent: {sending.Error}");
        return sending.Failed ? "" : file;
    }

    /// <summary>Gives a stored design the picture that its cards show. Without it the cards keep the last one.</summary>
    internal static IEnumerator SendPreview(RoomDesignDTO design, Texture picture)
    {
        var packing = Task.Run(() => Pictures.EncodeJpeg(picture));
        yield return packing;
        var sending = Repository.Current.Run(
            SendPicture(
                QVS_URL.AddDesignPreviewImage,
                new AddDesignImageViewModel
                {
                    RoomDesignId = design.Id,
                    Title = "Vitrin",
                    Notes = "Note",
                },
                packing.Result
            )
        );
        yield return sending;
        if (sending.Result is { Length: > 0 } file)
            design.ImageUrl = FileFolder + file;
    }
}
