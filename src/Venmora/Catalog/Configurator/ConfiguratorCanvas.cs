/*
 * Lays out the configurator's screen: a bar on top, the view of the product, and a panel with
 * property rows, values and price. The constructor builds the tree once and leaves it hidden until
 * Open shows it. Arrange sizes these areas; it runs when the component is enabled, when the
 * window's shape, the canvas's size or the language changes, and when ShowsValues switches. It
 * also gives the camera the part of the window that bar and panel leave free, then has the stage
 * fit the product into it.
 */
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>
/// "CatalogCanvas": the product on its stage, from left to right followed by its properties and the values of the open one.
/// </summary>
sealed class ConfiguratorCanvas : Component
{
    /// <summary>
    /// These share the units of Interface.Size, since Arrange compares and adds them. LeastBeside
    /// is the width from which a window that is not tall holds rows and values side by side.
    /// </summary>
    const float BarHeight = 52,
        LowBarHeight = 48,
        RowsWidth = 272,
        NarrowRowsWidth = 232,
        NarrowValuesWidth = 248,
        LeastBeside = 800;

    readonly Workbench bench;
    readonly ConfiguratorStage stage;
    readonly SceneObject top,
        view,
        side,
        rows,
        values,
        line = Ui.Line(upright: true);
    readonly PriceBar price;
    readonly StageCover cover = new(ConfiguratorStage.Ground);
    readonly Text name,
        code;

    public ConfiguratorCanvas(
        Workbench bench,
        ConfiguratorStage stage,
        PartsPanel parts,
        ValuesPanel choices,
        PriceBar price,
        SceneObject tools,
        SceneObject zoom,
        SceneObject selected,
        SceneObject lines,
        Action picture,
        Action close
    )
    {
        (this.bench, this.stage, this.price, rows, values) = (bench, stage, price, parts.Object, choices.Object);
        top = new SceneObject("Top", new Image { Colour = Palette.Surface, Catches = true }, new Row { Padding = (12, 0), Spacing = 8 })
        {
            Rect =
            {
                AnchorMin = new(0, 1),
                AnchorMax = new(1, 1),
                Pivot = new(0.5f, 1),
            },
            Children =
            {
                Ui.IconButton("CloseConfigurator", "close", "", close).Says("Odaya dön", "Back to the room"),
                Ui.Label("ProductName", "", TextStyle.Body.Strong).Keep(out name),
                Ui.Label("ProductCode", "", TextStyle.Compact, Palette.Ink3).Keep(out code).Sized(grow: 1),
                Ui.IconButton("TakePicture", "camera", "", picture).Says("Resmi kaydet", "Save as a picture"),
            },
        };
        tools.Rect.Pin(0.5f, 0, 0, 16);
        // The stage keeps this height free when it fits the product, so each change has to reach
        // it; setting Bar also fits again.
        tools.Rect.SizeChanged += () => stage.Bar = tools.Rect.Size.Y;
        zoom.Rect.Pin(1, 1, -16, -16);
        selected.Rect.Pin(0.5f, 1, 0, -16);
        view = new SceneObject("Stage", new Floating { LowerBar = tools }) { Children = { cover.Object, lines, tools, zoom, selected } };
        side = new SceneObject(
            "Side",
            new Image
            {
                Colour = Palette.Surface,
                Outline = Palette.Line,
                Catches = true,
            },
            new Column()
        )
        {
            Children =
            {
                new SceneObject("Columns", new Row { Align = Align.Stretch }) { Rect = { Grow = 1 }, Children = { rows, line, values } },
                Ui.Line(),
                price.Object,
            },
        };
        _ = new SceneObject("CatalogCanvas", new Canvas(), this) { Children = { view, side, top } }.Hidden();
    }

    /// <summary>The values of a property are shown beside the rows; a narrow window has them in their place.</summary>
    public bool ShowsValues
    {
        get => values.Shown;
        set
        {
            if (values.Shown == value)
                return;
            values.Shown = value;
            Arrange();
        }
    }

    public void Open()
    {
        Object.Shown = true;
        cover.Close();
    }

    public void SetNameAndIdText(string product, string? its) => (name.Content, code.Content) = (product, its ?? "");

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Arrange;
        Object.Rect.SizeChanged += Arrange;
        Translation.Changed += Arrange;
        Arrange();
    }

    protected override void OnDisabled()
    {
        Object.Rect.SizeChanged -= Arrange;
        Translation.Changed -= Arrange;
        if (Object.World is { } world)
            world.Interface.ShapeChanged -= Arrange;
    }

    void Arrange()
    {
        // ShowsValues can be set while there is no world to measure; OnEnabled arranges later.
        if (Object.World is not { } world)
            return;
        var ui = world.Interface;
        var (size, wide, tall) = (ui.Size, ui.Shape == WindowShape.Wide, ui.Shape == WindowShape.Tall);
        var bar = wide ? BarHeight : LowBarHeight;
        var one = !tall && size.X < LeastBeside;
        // In a window of 700 that is not tall, open values take the place of the rows. This must
        // be set before the width below, which counts the rows only if they are shown.
        rows.Shown = line.Shown = !one || !ShowsValues;
        // With values open, a wide window of 1600 gives 640, and 320 once they are closed. A
        // narrow one of 900 gives 232 + 248 = 480, one of 700 only 248.
        var width =
            tall ? size.X
            : wide ? MathF.Round(size.X * (ShowsValues ? 0.4f : 0.2f))
            : (rows.Shown ? NarrowRowsWidth : 0) + (ShowsValues ? NarrowValuesWidth : 0);
        var below = tall ? MathF.Round(size.Y / 2) : 0;
        top.Rect.Height = bar;
        (side.Rect.AnchorMin, side.Rect.AnchorMax, side.Rect.Pivot) = tall
            ? (Vector2.Zero, Vector2.UnitX, Vector2.Zero)
            : (Vector2.UnitX, Vector2.One, Vector2.UnitX);
        // Beside the view the panel spans the window's height less the bar. Below it, in a tall
        // window, it spans the width and gets a height of its own.
        side.Rect.RelativeSize = tall ? Vector2.Zero : new Vector2(0, -bar);
        (side.Rect.Width, side.Rect.Height) = (tall ? null : width, tall ? below : null);
        // Open values grow into what the rows leave: of 640 in a wide window, 272 go to the rows.
        // Without values the rows grow over the whole panel.
        rows.Rect.Width =
            !ShowsValues ? null
            : tall ? MathF.Round(size.X / 2)
            : wide ? RowsWidth
            : NarrowRowsWidth;
        rows.Rect.Grow = ShowsValues ? 0 : 1;
        values.Rect.Grow = 1;
        price.Arrange(width);
        var beside = tall ? 0 : width;
        view.Rect.Fill(top: bar, right: beside, bottom: below);
        // Fractions of the window: left, bottom, width, height. At 1600 by 900, wide and with
        // values open, they are 0, 0, 0.6 and about 0.94. A mirrored interface has the panel on
        // the left, so the picture starts after it.
        bench.Orbit.Need<Camera>().Viewport = new Vector4(
            ui.Mirrored ? beside / size.X : 0,
            below / size.Y,
            1 - beside / size.X,
            1 - (bar + below) / size.Y
        );
        // Comes last because fitting reads the camera's pixel size, which depends on the viewport
        // set above.
        stage.FitAgain();
    }
}
