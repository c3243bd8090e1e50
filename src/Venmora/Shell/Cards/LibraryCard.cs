using Engine;

namespace Venmora.Shell;

/// <summary>A card to choose from: a picture, a name and perhaps a line below it. Only its frame is made before it is seen.</summary>
public sealed class LibraryCard : Component, IPointer
{
    /// <summary>The picture's height as a part of the card's width.</summary>
    public const float PictureShare = 0.72f;

    SceneObject? picture,
        mark;

    public required string Title { get; init; }
    public string Line { get; init; } = "";

    public CardLook Look { get; init; } = CardLook.Panel;

    /// <summary>The proportions to which the picture is cut. 0: it takes the room that the words leave.</summary>
    public float Share { get; init; }

    /// <summary>Tells a product's card from others.</summary>
    public string? Code { get; init; }

    /// <summary>The id of the card's preview.</summary>
    public string? Preview { get; init; }

    /// <summary>What it stands for can be used without a connection.</summary>
    public Func<bool>? OnThisDevice { get; init; }

    /// <summary>Without it the card is only looked at.</summary>
    public Action? Chosen { get; init; }

    /// <summary>The pointer takes the card along; told with the element that shows its picture.</summary>
    public Action<SceneObject>? Dragged { get; init; }

    /// <summary>It may be chosen or dragged next.</summary>
    public Action? Pressed { get; init; }

    /// <summary>Tells more about what the card stands for; without it there is no button for that.</summary>
    public Action? Explain { get; init; }

    /// <summary>Puts marks on the picture, once it is seen.</summary>
    public Action<SceneObject>? Marked { get; set; }

    public SceneObject Make(string name)
    {
        var frame = new Card { Framed = Look.Framed, TakesFocus = Chosen is not null || Explain is not null };
        if (Chosen is not null)
            frame.Clicked += Chosen;
        return new SceneObject(name, frame, this, new WhenSeen(Fill), new Column());
    }

    void Fill()
    {
        picture = PreviewPicture.Make("Texture", Preview).Filling();
        if (!Look.Framed)
            picture.Need<Image>().Radius = 12;
        var upper = new SceneObject("Picture") { Children = { picture } };
        if (Share > 0)
            upper.Rect.Aspect = 1 / Share;
        else
            upper.Rect.Grow = 1;
        // A long name takes the room for its second line from the picture, where that may shrink.
        var words = new SceneObject("Words", new Column { Padding = Look.Room, Spacing = 1 })
        {
            Rect = { MinHeight = Look.WordsHeight },
            Children = { Ui.Label("Text", Title, Look.Title, lines: Line.Length > 0 && Share > 0 ? 1 : 2) },
        };
        if (Line.Length > 0)
            // An amount that is cut off looks like another one.
            words.Children.Add(Ui.Label("Line", Line, Look.Line, Palette.Ink3, lines: Share > 0 ? 1 : 2));
        Object.With(upper, words);
        Marked?.Invoke(upper);

        if (OnThisDevice is not null)
        {
            // Pictures are as dark as wenge and as light as linen.
            mark = new SceneObject(
                "OnThisDevice",
                new Image
                {
                    Colour = Palette.Surface,
                    Radius = 6,
                    Catches = true,
                },
                new Tooltip { Text = Texts.Of("Bu cihazda", "On this device") },
                new Row { Padding = 4 }
            )
            {
                Children = { Ui.Icon("device", 14, Palette.Ink2) },
            };
            mark.Rect.Pin(1, 0, -6, 6);
            upper.Children.Add(mark);
            ShowWhereItIs();
        }
        if (Explain is null)
            return;
        var more = new SceneObject("More", new Image { Colour = Palette.Surface, Radius = 8 }, new Row())
        {
            Children = { Ui.IconButton("Info", "info", "", Explain, Ui.Small).Says("Ürün bilgisi", "About this product") },
        };
        more.Rect.Pin(1, 1, -6, -6);
        upper.Children.Add(more.Hidden());
        Need<Card>().Actions = more;
    }

    /// <summary>It may have been fetched since the card was made.</summary>
    public void ShowWhereItIs()
    {
        if (mark is not null)
            mark.Shown = OnThisDevice!();
    }

    // The list may go on with the drag: what the pointer carries shows itself outside of it.
    void IPointer.OnPointer(PointerEvent happened)
    {
        if (happened is { Kind: PointerKind.Press, Button: MouseButton.Left })
            Pressed?.Invoke();
        if (happened is { Kind: PointerKind.BeginDrag, Button: MouseButton.Left } && picture is not null)
            Dragged?.Invoke(picture);
    }
}
