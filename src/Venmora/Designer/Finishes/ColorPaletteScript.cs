/*
 * Builds two pages in the constructor: a library tab with ready and self-mixed colours, and a
 * panel for the colour of the light. Swatches hand their colour to Finishing by drag or click,
 * while the light panel writes to the RoomLight at once. Each page has a ColourChooser of its own,
 * so mixing a paint leaves the light alone. OpenLight loads the light's present colour and shows
 * the panel in the drawer; CloseLight takes it away.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// The library's colours for walls and doors: ready ones, and one that the user mixes. The colour of the room's light is chosen in the same
/// way, from the settings.
/// </summary>
public sealed class ColorPaletteScript : Component
{
    /// <summary>
    /// One swatch is made for each entry, in this order, so a new paint needs only a line here. The
    /// number holds red, green and blue with two hex digits each: 0xB5613F is 181, 97, 63.
    /// </summary>
    static readonly (uint Hex, string Turkish, string English)[] paints =
    [
        (0xF7F4EE, "Kar beyazı", "Snow white"),
        (0xEFE6D6, "Krem", "Cream"),
        (0xDDCDB4, "Kum", "Sand"),
        (0xB9B4AB, "Taş grisi", "Stone grey"),
        (0x7E8287, "Duman", "Smoke"),
        (0x46494D, "Antrasit", "Anthracite"),
        (0x26282A, "Gece siyahı", "Night black"),
        (0xC5D3C4, "Nane", "Mint"),
        (0x8FA58C, "Adaçayı", "Sage"),
        (0x5E6B4A, "Zeytin", "Olive"),
        (0x2F4A3C, "Orman", "Forest"),
        (0x6F93A3, "Deniz", "Sea"),
        (0x2D5563, "Petrol", "Petrol"),
        (0x27364F, "Gece mavisi", "Night blue"),
        (0xE7CDC3, "Pudra", "Powder"),
        (0xC98B7B, "Gül kurusu", "Dusty rose"),
        (0xB5613F, "Kiremit", "Terracotta"),
        (0xD9A441, "Hardal", "Mustard"),
    ];

    readonly Place drawer;
    readonly RoomLight light;
    readonly ColourChooser mixed = new(),
        lighting = new();
    /// <summary>
    /// Its value is used up in ShowMixed. Finishing gets one blended colour and is told nothing of
    /// a coverage.
    /// </summary>
    readonly Slider opacitySlider = new();
    readonly SceneObject lightPanel;
    /// <summary>
    /// The first is more than a preview: its swatch reads this image's colour when clicked or
    /// dragged, so what ShowMixed puts here is what a surface gets. The second only displays the
    /// light's colour.
    /// </summary>
    readonly Image ColorItemRawImg,
        LightColorRawImg = new() { Radius = 12, Outline = Palette.Line };

    public ColorPaletteScript(Place drawer, RoomLight light, Finishing finishing)
    {
        (this.drawer, this.light) = (drawer, light);
        var ready = new SceneObject(
            "ColorPickerButtons",
            new Grid
            {
                SmallestCell = 44,
                Spacing = 8,
                HeightShare = 1,
            }
        );
        foreach (var (hex, turkish, english) in paints)
        {
            // Make ties click and drag to whatever colour the image has at that moment, so it is
            // enough to set the colour afterwards.
            var swatch = ColourSwatch.Make("Colour", finishing, out var shown);
            shown.Colour = Colour.Hex(hex);
            swatch.Add(new Tooltip());
            ready.Children.Add(swatch.Says(turkish, english));
        }
        // Fills the image field through the out parameter, so it has to run before ShowMixed,
        // which writes to that image.
        var own = ColourSwatch.Make("ColorItemRawImg", finishing, out ColorItemRawImg);
        (own.Rect.Width, own.Rect.Height) = (64, 64);
        opacitySlider.SetQuietly(1);
        opacitySlider.Changed += _ => ShowMixed();
        mixed.Chosen += _ => ShowMixed();
        // Show does not raise Chosen, so the handler above stays silent and the swatch needs the
        // call that follows.
        mixed.Show(Colour.Hex(0x8FA58C));
        ShowMixed();
        var view = new ScrollView();
        var page = new SceneObject("ColorPalettePanel", view, new DragDropAndScrollRect { rect = view })
        {
            Children =
            {
                new SceneObject("Content", new Column { Padding = 16, Spacing = 14 })
                {
                    Children =
                    {
                        Ui.Label("Hint", "", TextStyle.Compact, Palette.Ink2, lines: 0)
                            .Says("Bir rengi duvara ya da kapıya sürükleyin.", "Drag a colour onto a wall or a door."),
                        ready,
                        Ui.Line(),
                        Ui.Row(
                            "Own",
                            12,
                            own,
                            Ui.Column(
                                    "Opacity",
                                    2,
                                    Ui.Label("Text", "").Says("Kendi renginiz: örtücülük", "Your own colour: coverage"),
                                    new SceneObject("opacitySlider", opacitySlider)
                                )
                                .Sized(grow: 1)
                        ),
                        mixed.Object,
                    },
                },
            },
        };
        Colours = new PageTab(page)
        {
            Name = "Colours",
            Icon = "palette",
            Turkish = "Renkler",
            English = "Colours",
        };

        // Nothing has to be confirmed: each move on the wheel or the brightness slider reaches the
        // light straight away.
        lighting.Chosen += UseLight;
        // Stands apart from the library tab. It is made once and handed to the drawer at each
        // opening, so the fields that refer to its parts stay valid.
        lightPanel = new SceneObject("LightColourPanel", new Column())
        {
            Children =
            {
                new SceneObject("Head", new Row { Padding = (8, 10), Spacing = 4 })
                {
                    Children =
                    {
                        Ui.IconButton("BackToSettings", "back", "", CloseLight).Says("Ayarlara dön", "Back to the settings"),
                        Ui.Label("Title", "", TextStyle.Heading).Says("Işığın rengi", "Colour of the light"),
                    },
                },
                Ui.Line(),
                new SceneObject("View", new ScrollView())
                {
                    Rect = { Grow = 1 },
                    Children =
                    {
                        new SceneObject("Content", new Column { Padding = 16, Spacing = 16 })
                        {
                            Children =
                            {
                                new SceneObject("LightColorRawImg", LightColorRawImg) { Rect = { Height = 48 } },
                                lighting.Object,
                            },
                        },
                    },
                },
            },
        }.Filling();
    }

    public LibraryTree Colours { get; }

    /// <summary>A colour that does not cover lets the white wall through.</summary>
    void ShowMixed() => ColorItemRawImg.Colour = Colour.Blend(Colour.White, mixed.Colour, opacitySlider.Value);

    public void OpenLight()
    {
        // Read anew at each opening, as the light may have another colour by now. Show raises no
        // Chosen, so opening the panel does not set the light, and the preview has to be filled by
        // hand.
        lighting.Show(light.Colour);
        LightColorRawImg.Colour = light.Colour;
        // The drawer gets the same closing method as the back button, so both ways out do the
        // same.
        drawer.Open(lightPanel, CloseLight);
    }

    /// <summary>
    /// Puts nothing back: the colour chosen last is on the light already.
    /// </summary>
    public void CloseLight() => drawer.Close(lightPanel);

    void UseLight(Colour colour)
    {
        LightColorRawImg.Colour = colour;
        light.SetColour(colour);
    }
}
