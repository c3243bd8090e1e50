/*
 * Keeps the picture that the user brought and builds its library card, which has two forms.
 * Without a picture the card shows an upload icon and a click raises Wanted; with one it shows the
 * picture, and clicking or dragging raises Chosen or Dragged. A card keeps the form it was built
 * with, so whoever shows it has to call CardOf again after Changed.
 */
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>A picture that the user brings along for walls and frames: the first card among the textures.</summary>
public sealed class OwnPicture
{
    /// <summary>Its place in the library.</summary>
    public static readonly VenmoraTreeNode Node = new(
        SurfacePicture.Code,
        new Node
        {
            Type = "item",
            Name = "Kendi resminiz",
            Name_EN = "A picture of your own",
        }
    );

    public PictureFile? File
    {
        get;
        set
        {
            // Stored before Changed is raised, so listeners already read the new file. Setting the
            // same file, or null, raises it too.
            field = value;
            Changed?.Invoke();
        }
    }

    public event Action? Changed;

    // What its card tells.
    public event Action? Wanted;
    public event Action? Chosen;
    public event Action<SceneObject>? Dragged;

    public LibraryCard CardOf(string name)
    {
        // A file whose Picture is null counts as none.
        if (File?.Picture is not { } picture)
            return new LibraryCard
            {
                Title = name,
                Chosen = () => Wanted?.Invoke(),
                Marked = card =>
                    card.Children.Add(
                        new SceneObject("Upload", new Middle()) { Children = { Ui.Icon("upload", 32, Palette.Ink3) } }.Filling()
                    ),
            };
        // This one object is both shown on the card and handed to Dragged.
        var shown = new SceneObject("FileTexture", new Image { Picture = picture }).Filling();
        return new LibraryCard
        {
            Title = name,
            Chosen = () => Chosen?.Invoke(),
            Dragged = _ => Dragged?.Invoke(shown),
            Marked = card =>
            {
                // A click on the card now chooses the picture, so replacing it needs a button of
                // its own.
                var another = new SceneObject("Another", new Image { Colour = Palette.Surface, Radius = 8 }, new Row())
                {
                    Children =
                    {
                        Ui.IconButton("Upload", "upload", "", () => Wanted?.Invoke(), Ui.Small).Says("Başka bir resim", "Another picture"),
                    },
                };
                another.Rect.Pin(1, 1, -6, -6);
                card.With(shown, another);
            },
        };
    }
}
