namespace Engine;

/// <summary>A kind of file by name and its extensions without dots.</summary>
public sealed record FileKind(string Name, params string[] Extensions)
{
    public static readonly FileKind Pictures = new("Image Files", "png", "jpg", "jpeg");
}

/// <summary>The system's own dialogs for files.</summary>
public interface IFileDialogs
{
    Choice<string[]> OpenFiles(string title, FileKind kind, bool several = false);
}
