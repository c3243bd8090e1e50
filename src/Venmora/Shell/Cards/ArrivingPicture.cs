using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>Shows a picture that has to be fetched, on the image beside it. It is fetched when the element is shown.</summary>
public abstract class ArrivingPicture : Component
{
    string? path;

    /// <summary>Raised when there is no such picture.</summary>
    public event Action? Missing;

    public event Action? Arrived;

    /// <summary>What the picture is known by.</summary>
    public string? Path
    {
        get => path;
        set
        {
            if (path == value)
                return;
            path = value;
            if (!HasObject)
                return;
            (Need<Image>().Picture, Need<Image>().Colour) = (null, Ground);
            StopRoutines();
            if (Object.ShownInTree)
                Begin();
        }
    }

    /// <summary>What is seen until the picture arrives.</summary>
    protected virtual Colour Ground => Colour.Clear;

    protected override void OnEnabled() => Begin();

    void Begin()
    {
        if (!string.IsNullOrEmpty(path) && Need<Image>().Picture is null)
            Run(Fetch(path));
    }

    /// <summary>Ends with <see cref="Show"/>.</summary>
    protected abstract IEnumerator Fetch(string wanted);

    protected void Show(Texture? picture)
    {
        if (picture is null)
        {
            Missing?.Invoke();
            return;
        }
        (Need<Image>().Picture, Need<Image>().Colour) = (picture, Colour.White);
        Arrived?.Invoke();
    }

    /// <summary>Absent when the file is no picture. It stays packed until it is drawn.</summary>
    public static Texture? Read(byte[] file, string name)
    {
        try
        {
            return Texture.FromFile(file, name);
        }
        catch (InvalidDataException error)
        {
            Log.Warning(error.Message);
            return null;
        }
    }
}
