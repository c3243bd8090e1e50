/*
 * Builds the address of a picture from its stored name by joining a base from AppSettings.Urls, a
 * slash and the name, with a placeholder picture for a null or empty name.
 */
namespace Venmora.Backend;

/// <summary>Something with a picture, named as the server stores it.</summary>
public interface IImageUrl
{
    string? ImageUrl { get; set; }
}

public static class ImageUrlExtension
{
    public static string GetThumbUrl(this IImageUrl picture) =>
        string.IsNullOrEmpty(picture.ImageUrl) ? AppSettings.Urls.NoImageThumb : AppSettings.Urls.ThumbImages + "/" + picture.ImageUrl;

    /// <summary>
    /// The name "a.jpg" gives ProjectImages + "/a.jpg" here, and ThumbImages + "/a.jpg" in
    /// GetThumbUrl.
    /// </summary>
    public static string GetImageFullUrl(this IImageUrl picture) =>
        string.IsNullOrEmpty(picture.ImageUrl) ? AppSettings.Urls.NoImage : AppSettings.Urls.ProjectImages + "/" + picture.ImageUrl;
}
