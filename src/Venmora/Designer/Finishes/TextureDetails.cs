using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>"TextureDetailPanel": what a texture is, and how large it is shown when the user does not want its true size.</summary>
public sealed class TextureDetails : Component
{
    const float UsualTiling = 10;

    readonly PreviewPicture preview = new();
    readonly Text name,
        code,
        description;
    readonly SceneObject rows = Ui.Column("Rows", 6);
    readonly Toggle useTilingToggle;
    readonly SceneObject sliders,
        link;
    readonly (Slider Slider, Text Value) tiling,
        offsetX,
        offsetY;
    TextureProperties? shown;

    public TextureDetails(Action close, Action<TextureProperties> choose)
    {
        var picture = new SceneObject("TextureImage", new Image { Colour = Palette.Sunken, Radius = 12 }, preview);
        picture.Rect.Aspect = 4 / 3f;
        tiling = (new Slider { Least = 1, Most = 40 }, new Text("", TextStyle.Body.Amount, Palette.Ink2));
        offsetX = (new Slider { Least = 0, Most = 1 }, new Text("", TextStyle.Body.Amount, Palette.Ink2));
        offsetY = (new Slider { Least = 0, Most = 1 }, new Text("", TextStyle.Body.Amount, Palette.Ink2));
        foreach (var (slider, _) in (ReadOnlySpan<(Slider, Text)>)[tiling, offsetX, offsetY])
            slider.Changed += _ => Take();
        sliders = Ui.Column(
            "TilingSliders",
            10,
            Line("TilingSlider", "Tekrar", "Repeats", tiling),
            Line("OffsetXSlider", "Yana kaydır", "Shift sideways", offsetX),
            Line("OffsetYSlider", "Yukarı kaydır", "Shift up", offsetY)
        );
        var own = Ui.Row(
            "OwnSize",
            12,
            Ui.Label("Text", "").Says("Boyutu elle ayarla", "Set its size by hand").Sized(grow: 1),
            Ui.Toggle("UseTilingToggle", ToggleKind.Switch, "", _ => Take()).Keep(out useTilingToggle)
        );
        link = Ui.Button("LinkToURL", "", icon: "external", clicked: () => shown?.GoToURL()).Says("Ürün sayfası", "Product page");
        var content = new SceneObject(
            "Content",
            new Grid
            {
                SmallestCell = 250,
                MostColumns = 2,
                Spacing = 20,
                RowSpacing = 12,
                Padding = new Insets(16, 12, 16, 16),
            }
        )
        {
            Children =
            {
                picture,
                Ui.Column(
                    "Words",
                    14,
                    Ui.Column(
                        "Names",
                        2,
                        Ui.Label("DokuAdiText", "", TextStyle.Title, lines: 0).Keep(out name),
                        Ui.Label("KoduText", "", TextStyle.Small, Palette.Ink3).Keep(out code)
                    ),
                    rows,
                    Ui.Label("AciklamaText", "", TextStyle.Body, Palette.Ink2, lines: 0).Keep(out description),
                    Ui.Line(),
                    own,
                    sliders,
                    link
                ),
            },
        };
        _ = new SceneObject("TextureDetailPanel", this, new Column(), new ClosesOnEscape { Close = close })
        {
            Children =
            {
                new SceneObject("Head", new Row { Padding = (8, 10), Spacing = 4 })
                {
                    Children =
                    {
                        Ui.IconButton("CloseDetails", "back", "", close).Says("Kitaplığa dön", "Back to the library"),
                        Ui.Label("Title", "", TextStyle.Heading).Says("Doku bilgisi", "About this texture"),
                    },
                },
                Ui.Line(),
                new SceneObject("View", new ScrollView()) { Rect = { Grow = 1 }, Children = { content } },
                Ui.Line(),
                new SceneObject("Buttons", new Row { Padding = 12, Justify = Align.End })
                {
                    Children =
                    {
                        Ui.Button("Apply", "", ButtonKind.Soft, "swatches", () => choose(shown!)).Says("Yüzey seç", "Choose a surface"),
                    },
                },
            },
        };
    }

    static SceneObject Line(string name, string turkish, string english, (Slider Slider, Text Value) value) =>
        Ui.Column(
            name,
            2,
            Ui.Row("Head", 8, Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), new SceneObject("Value", value.Value)),
            new SceneObject("Slider", value.Slider)
        );

    public void Show(TextureProperties texture)
    {
        shown = null;
        preview.Path = texture.PreviewURL;
        (name.Content, code.Content, description.Content) = (texture.ShownName, texture.kodu ?? "", texture.ShownDescription);
        description.Object.Shown = description.Content.Length > 0;
        foreach (var old in rows.Children.ToArray())
            old.Destroy();
        foreach (var (label, value) in TextureLines.Of(texture))
            rows.Children.Add(
                Ui.Row(
                    "Line",
                    8,
                    Ui.Label("Label", label, colour: Palette.Ink2),
                    Ui.Label("Value", value, align: TextAlign.End, lines: 0).Sized(grow: 1)
                )
            );
        link.Shown = !string.IsNullOrEmpty(texture.urunSayfaURL);
        useTilingToggle.SetQuietly(texture.useTilingToggle);
        tiling.Slider.SetQuietly(texture.useTilingToggle ? texture.defaultTilingDegeri * UsualTiling : UsualTiling);
        (offsetX.Slider.Value, offsetY.Slider.Value) = (texture.OffsetX, texture.OffsetY);
        shown = texture;
        Take();
    }

    /// <summary>The controls say how the texture is put on surfaces from now on.</summary>
    void Take()
    {
        if (shown is not { } texture)
            return;
        sliders.Shown = texture.useTilingToggle = useTilingToggle.On;
        texture.defaultTilingDegeri = tiling.Slider.Value / UsualTiling;
        texture.OffsetX = offsetX.Slider.Value;
        texture.OffsetY = offsetY.Slider.Value;
        tiling.Value.Content = $"{texture.defaultTilingDegeri:0.00} ×";
        (offsetX.Value.Content, offsetY.Value.Content) = ($"{texture.OffsetX:0.0}", $"{texture.OffsetY:0.0}");
    }
}
