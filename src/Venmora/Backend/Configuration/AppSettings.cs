namespace Venmora.Backend;

/// <summary>Limits and server folders of project pictures.</summary>
public class AppSettings
{
    static AppSettings? settings;

    public static AppSettings Settings => settings ?? LoadSettings();

    public int MaxImageHeight { get; } = 1200;
    public int MaxImageWidht { get; } = 1200;
    public int MaxThumbHeight { get; } = 240;
    public int MaxThumbWidht { get; } = 240;
    public int[] PageSizeArray => [10, 20, 50, 100];

    public static AppSettings LoadSettings() => settings = new();

    public static class Urls
    {
        public const string BigImageUpload = "/Files/BigImageUpload";
        public const string ImageUpload = "/Files/ImageUpload";
        public const string ProjectImages = "/ProjectFiles/Images";
        public const string ThumbImages = "/ProjectFiles/Thumbs";
        public const string TempUploads = "/TempUploads";
        public const string NoImage = "/images/img-not-found.jpg";
        public const string NoImageThumb = "/images/img-not-found-thumb.jpg";
    }
}
