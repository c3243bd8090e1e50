namespace Engine;

/// <summary>The user's pictures.</summary>
public interface IGallery
{
    /// <summary>
    /// Puts a picture into an album; "{0}" in the name becomes a number of its own. Gives the path, or nothing when it could not be
    /// written.
    /// </summary>
    string? Save(Texture picture, string album, string name);

    /// <summary>Shows the user where a saved picture lies.</summary>
    void Show(string path);
}

/// <summary>Pictures are saved as files; an album is a folder.</summary>
public sealed class FolderGallery(string folder) : IGallery
{
    public void Show(string path)
    {
        if (Path.GetDirectoryName(path) is not { } place)
            return;
        // Windows finds no folder whose name has other letters than English ones in an address.
        var address = OperatingSystem.IsWindows() ? place : new Uri(place).AbsoluteUri;
        if (!SDL.SDL3.SDL_OpenURL(address))
            Log.Warning($"\"{place}\" could not be opened.");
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
