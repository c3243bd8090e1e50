/*
 * Lists the library textures that lie on the selected product, with the product's picture and
 * particulars, in a panel that opens in the shared drawer. The constructor builds the panel once;
 * after that only its texts and rows are replaced. The tool button calls
 * ShowSelectedObjectTextures, which reads the selection, refills textureObjects and the rows, and
 * opens the drawer. Follow hears each change of the selection and refills or closes a panel that
 * is open. Sending mail reads the same textureObjects, so that list and the rows have to be filled
 * and emptied together.
 */
using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// "objectTexturesPanel": what the selected product is, and which textures of the library are on it. From here they are mailed.
/// </summary>
public sealed class TexturesOnMyObjectScript : Component
{
    const float Picture = 56;

    readonly Place drawer;
    readonly TouchControl touch;
    /// <summary>
    /// These stay for as long as the component does: rows takes one child for each texture, none
    /// stands in when there are no textures, and panel is the key by which the drawer is asked.
    /// </summary>
    readonly SceneObject panel,
        rows,
        none;
    readonly PreviewPicture preview = new();
    readonly Text name,
        line,
        description;
    readonly Button mail;

    public TexturesOnMyObjectScript(Place drawer, TouchControl touch)
    {
        (this.drawer, this.touch) = (drawer, touch);
        // Begins hidden, and nothing in this class shows it; Follow only decides whether it can be
        // pressed.
        Tool = Ui.Button("ObjectTextures", "", ButtonKind.Quiet, "swatches", ShowSelectedObjectTextures)
            .Says("Malzemeler", "Materials")
            .Hidden();
        Tool.Add(new Tooltip { WhyOff = () => Texts.Of("Malzemeleri için bir ürün seçin", "Select a product to see its materials") });
        var shown = new SceneObject("ObjPreviewRawImg", new Image { Colour = Palette.Sunken, Radius = 12 }, preview)
        {
            Rect = { Width = 96, Height = 72 },
        };
        var product = Ui.Row(
            "Product",
            12,
            shown,
            Ui.Column(
                    "Words",
                    2,
                    Ui.Label("ObjDetailUrunAdiText", "", TextStyle.Heading, lines: 2).Keep(out name),
                    Ui.Label("ObjDetailLine", "", TextStyle.Compact, Palette.Ink2, lines: 2).Keep(out line)
                )
                .Sized(grow: 1)
        );
        rows = new SceneObject("SelectedObjectTexturesContent", new Column { Spacing = 12 });
        none = Ui.Empty("NoTextures", "swatches", "", "");
        // The names looked up here must be those of the children that Ui.Empty makes, for a
        // missing child would end the constructor with a null reference.
        none.Child("Title")!.Says("Kitaplıktan malzeme yok", "Nothing from the library");
        none.Child("Line")!
            .Says(
                "Kitaplıktaki bir dokuyu ürüne uygulayın; burada listelenir.",
                "Put a texture of the library on the product, and it is listed here."
            );
        var content = new SceneObject("Content", new Column { Padding = 16, Spacing = 16 })
        {
            Children =
            {
                product,
                Ui.Label("ObjDetailAciklamaText", "", TextStyle.Compact, Palette.Ink2, lines: 0).Keep(out description),
                Ui.Line(),
                rows,
                none,
            },
        };
        panel = new SceneObject("objectTexturesPanel", new Column())
        {
            Children =
            {
                DrawerHead.Make("Malzemeler", "Materials", Close),
                Ui.Line(),
                new SceneObject("ScrollRect", new ScrollView()) { Rect = { Grow = 1 }, Children = { content } },
                Ui.Line(),
                new SceneObject("Buttons", new Row { Padding = 12, Justify = Align.End })
                {
                    Children =
                    {
                        Ui.Button("SendMail", "", ButtonKind.Soft, "mail", Send).Says("E-postayla gönder", "Send by mail").Keep(out mail),
                    },
                },
            },
        }.Filling();
        // Comes last because Follow needs both Tool and panel. The direct call sets the button for
        // the present selection, without waiting for the first change.
        touch.Changed += Follow;
        Follow();
    }

    /// <summary>Of use while a product is selected.</summary>
    public SceneObject Tool { get; }

    /// <summary>The textures in the panel; none while it is closed.</summary>
    public List<Node> textureObjects { get; } = [];

    /// <summary>
    /// Fills the panel from the present selection and then opens it. Without a selected product it
    /// returns before anything is cleared, so an open panel keeps what it shows.
    /// </summary>
    public void ShowSelectedObjectTextures()
    {
        if (touch.selectedObject.OrNone() is not { } product)
            return;
        // This also runs while the panel is open, when another product is selected. Without
        // clearing, the new rows would be added below those of the product before.
        Clear();
        textureObjects.AddRange(ShownTextures.On(product, Repository.Current.VenmoraTextureLibraryTree));
        foreach (var texture in textureObjects)
            rows.Children.Add(Row(texture));
        (rows.Shown, none.Shown, mail.Interactable) = (textureObjects.Count > 0, textureObjects.Count == 0, textureObjects.Count > 0);

        // Need is used because the panel has nothing to tell about a product without this record;
        // single fields of it may still be null, as the next lines allow.
        var record = product.Need<ObjectProperties>();
        preview.Path = record.PreviewURL;
        name.Content = record.ShownName;
        line.Content = Joined(record.markaAdi, record.model, record.kodu);
        description.Content = record.aciklamasi ?? "";
        // A missing description has become an empty text above, and its label is then hidden; a
        // product with a description brings it back.
        description.Object.Shown = description.Content.Length > 0;
        Open();
    }

    /// <summary>
    /// Builds one entry from a library node: the picture comes from the node itself, the words from
    /// the properties read out of it.
    /// </summary>
    static SceneObject Row(Node node)
    {
        var texture = TextureProperties.Of(node);
        var words = Ui.Column(
            "Words",
            0,
            Ui.Label("Name", texture.ShownName, TextStyle.Body.Medium),
            Ui.Label("Code", texture.kodu ?? "", TextStyle.Compact, Palette.Ink2),
            Ui.Gap(4)
        );
        // Adds one line for each pair of label and value, so how tall an entry gets depends on its
        // texture.
        foreach (var (label, value) in TextureLines.Of(texture))
            words.Children.Add(
                Ui.Row(
                    "Line",
                    8,
                    Ui.Label("Label", label, TextStyle.Compact, Palette.Ink2),
                    Ui.Label("Value", value, TextStyle.Compact, align: TextAlign.End, lines: 0).Sized(grow: 1)
                )
            );
        // Textures without a page get no link at all, rather than a button that leads nowhere.
        if (!string.IsNullOrEmpty(texture.Page))
            words.Children.Add(
                new SceneObject("Link", new Row { Padding = new Insets(-14, 0, 0, 0) })
                {
                    Children =
                    {
                        Ui.Button(
                            "TextureURL",
                            Texts.Of("Ürün sayfası", "Product page"),
                            ButtonKind.Quiet,
                            "external",
                            texture.GoToURL,
                            height: Ui.Small
                        ),
                    },
                }
            );
        return new SceneObject("TextureDetailItem", new Row { Spacing = 12, Align = Align.Start })
        {
            Children =
            {
                new SceneObject(
                    "TexturePreviewRawImg",
                    new Image { Colour = Palette.Sunken, Radius = 8 },
                    new PreviewPicture { Path = node.PreviewURL }
                )
                {
                    Rect = { Width = Picture, Height = Picture },
                },
                words.Sized(grow: 1),
            },
        };
    }

    /// <summary>
    /// Leaves out parts that are null or blank, so no separator stands alone: "A", null, "B" gives
    /// "A · B", and three blanks give an empty text.
    /// </summary>
    static string Joined(params ReadOnlySpan<string?> parts)
    {
        var known = new List<string>();
        foreach (var part in parts)
            if (!string.IsNullOrWhiteSpace(part))
                known.Add(part);
        return string.Join(" · ", known);
    }

    /// <summary>Has them mailed to somebody.</summary>
    public void Send() => OutgoingMail.Current.WriteTextures([.. textureObjects.Select(MailedTexture.Of)]);

    /// <summary>
    /// Shows the panel as it was last filled. After Close it has no rows, so use
    /// ShowSelectedObjectTextures to show a product.
    /// </summary>
    public void Open() => drawer.Open(panel, Close);

    public void Close()
    {
        drawer.Close(panel);
        Clear();
    }

    void Clear()
    {
        // Goes through a copy, since destroying a row may change the collection of children during
        // the loop.
        foreach (var row in rows.Children.ToArray())
            row.Destroy();
        textureObjects.Clear();
    }

    /// <summary>
    /// Sets the button on each change, but goes no further while the panel is not in the drawer, so
    /// that selecting a product never opens it unasked.
    /// </summary>
    void Follow()
    {
        Tool.Need<Button>().Interactable = touch.IsObjectSelected;
        if (!drawer.Has(panel))
            return;
        if (touch.IsObjectSelected)
            ShowSelectedObjectTextures();
        else
            Close();
    }
}
