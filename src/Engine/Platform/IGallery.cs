namespace Engine;

public sealed record GalleryPicture(string Path, Texture? Picture);

/// <summary>The user's pictures.</summary>
public interface IGallery
{
    /// <summary>Lets the user choose one picture.</summary>
    /// <param name="longestSide">Larger ones are made smaller. The file stays as it is.</param>
    Choice<GalleryPicture> Pick(string title, int longestSide = int.MaxValue);

    /// <summary>Puts a picture into an album; "{0}" in the name becomes a number of its own. Gives the path, or nothing when it could not be written.</summary>
    string? Save(Texture picture, string album, string name);

    /// <summary>Shows the user where a saved picture lies.</summary>
    void Show(string path);
}

/// <summary>Pictures are chosen with the file dialog and saved as files; an album is a folder.</summary>
public sealed class FolderGallery(IFileDialogs dialogs, string folder) : IGallery
{
    public Choice<GalleryPicture> Pick(string title, int longestSide = int.MaxValue) =>
        dialogs.OpenFiles(title, FileKind.Pictures).Then(paths => new GalleryPicture(paths[0], Read(paths[0], longestSide)));

    public void Show(string path)
    {
        if (Path.GetDirectoryName(path) is { } place && !SDL.SDL3.SDL_OpenURL(new Uri(place).AbsoluteUri)) Log.Warning($"\"{place}\" could not be opened.");
    }

    static Texture? Read(string path, int longestSide)
    {
        try { return Pictures.TryDecode(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path), longestSide); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return null; }
    }

    public string? Save(Texture picture, string album, string name)
    {
        try
        {
            var place = Files.Inside(folder, album);
            var number = 1;
            string path;
            do path = Files.Inside(place, name.Replace("{0}", number++.ToString()));
            while (name.Contains("{0}") && File.Exists(path));
            Files.WriteBytes(path, Pictures.EncodePng(picture));
            return path;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The picture was not saved: {error.Message}");
            return null;
        }
    }
}
