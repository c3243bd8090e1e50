using System.Collections;
using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Begins with a photo and with what was painted in front of it, from two files of the data folder.</summary>
public sealed class LoadImage(PhotoBackground photo) : Component
{
    /// <summary>The photo's parts that lie in front, by the opacity of this picture; and the photo.</summary>
    public string url { get; set; } = "";
    public string url2 { get; set; } = "";

    protected override void OnFirstFrame() => Run(Load());

    IEnumerator Load()
    {
        var folder = DataFolder.Current;
        var (front, behind) = (url, url2);
        var reading = Task.Run(() =>
        {
            if (behind.Length == 0 || PictureFile.Read(Files.Inside(folder.Path, behind)) is not { Picture: { } picture } file)
                return null;
            var made = new RoomPhoto(picture, file.Bytes);
            if (
                front.Length > 0
                && Files.ReadBytes(Files.Inside(folder.Path, front)) is { } bytes
                && Pictures.TryDecode(bytes) is { } painted
                && painted.Width == picture.Width
                && painted.Height == picture.Height
            )
                made.Front = new PictureMask(
                    picture.Width,
                    picture.Height,
                    [.. Enumerable.Range(0, picture.Width * picture.Height).Select(i => painted.Pixels[i * 4 + 3])]
                );
            return made;
        });
        yield return reading;
        if (reading.Result is not { } found)
            yield break;
        photo.Photo = found;
        photo.Begin();
    }
}
