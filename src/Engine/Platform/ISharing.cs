namespace Engine;

/// <summary>Hands a text or a picture to other programs and people.</summary>
public interface ISharing
{
    void Share(string text, Texture? picture = null);
}

public sealed record SharedItem(string Text, Texture? Picture);

/// <summary>Without a share sheet of the system, a panel of the program shows what is shared and lets the user copy and save it.</summary>
public sealed class PanelSharing(IClipboard clipboard, IGallery gallery) : ISharing
{
    /// <summary>Tells the panel that it has something to show; absent: nothing any more.</summary>
    public event Action<SharedItem?>? Changed;

    public SharedItem? Item { get; private set; }

    public void Share(string text, Texture? picture = null) => Show(new SharedItem(text, picture));

    public void CopyText()
    {
        if (Item is not null)
            clipboard.Text = Item.Text;
    }

    /// <summary>Puts the picture into an album and gives its path.</summary>
    public string? SavePicture(string album) => Item?.Picture is { } picture ? gallery.Save(picture, album, "{0}.png") : null;

    public void Close() => Show(null);

    void Show(SharedItem? item)
    {
        Item = item;
        Changed?.Invoke(item);
    }
}
