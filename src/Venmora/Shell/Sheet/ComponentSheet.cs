/*
 * Builds one scrolling page that holds the sections of the component sheet. Make sorts the
 * sections into three groups and hands them, with the empty page, to an Arrangement, which lays
 * them out when it is enabled and again whenever the window changes shape. The sections are built
 * once and only move between rows; the rows and columns around them are thrown away each time.
 * Beside, Section and Note are helpers for putting the content of sections together.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Every widget in every state on one page: how people who work on the program see the interface.</summary>
static partial class ComponentSheet
{
    public const string SceneName = "ComponentSheet";

    /// <summary>
    /// An iterator, so nothing is built until the result is walked, and walking it again builds
    /// another sheet.
    /// </summary>
    public static IEnumerable<SceneObject> Make()
    {
        var page = new SceneObject("Page", new Column { Padding = (24, 16), Spacing = 16 });
        var sheet = new SceneObject(
            "Sheet",
            new Canvas(),
            new Image { Colour = Palette.Page },
            new Arrangement
            {
                Page = page,
                Controls = [Buttons(), IconTable(), Beside(Rows(), Choices()), Marks(), Scripts()],
                Fields = [Inputs(), Beside(Menu(), Progress()), Cards(), Bars(), Marking()],
                Pieces = [Dialog(), Toasts(), EmptyState(), Colours(), Type()],
            }
        )
        {
            Children = { new SceneObject("View", new ScrollView()) { Children = { page } } },
        };
        sheet.Children[0].Rect.Fill();
        yield return sheet;
    }

    /// <summary>Puts the sections into as many columns as the window has room for.</summary>
    sealed class Arrangement : Component
    {
        public required SceneObject Page { get; init; }
        public required SceneObject[] Controls { get; init; }
        public required SceneObject[] Fields { get; init; }
        public required SceneObject[] Pieces { get; init; }

        protected override void OnEnabled()
        {
            // The event tells only of later changes, so the first layout has to be asked for here.
            Object.World!.Interface.ShapeChanged += Arrange;
            Arrange();
        }

        protected override void OnDisabled() => World.Current.Interface.ShapeChanged -= Arrange;

        void Arrange()
        {
            // The sections must leave their columns before the old rows are destroyed, or they
            // would go with them and be missing from the new layout.
            foreach (var section in Controls.Concat(Fields).Concat(Pieces))
                section.Parent = null;
            foreach (var row in Page.Children)
                row.Destroy();
            var shape = Object.World!.Interface.Shape;
            // Small has two columns, so Pieces is split by position: the first three (dialog,
            // toasts, empty state) go below Fields, the rest (colours, type) below Controls.
            // Reordering Pieces in Make changes which ones move.
            Page.Children.Add(
                shape switch
                {
                    WindowShape.Wide => Columns((560, Controls), (392, Fields), (392, Pieces)),
                    WindowShape.Small => Columns((560, [.. Controls, .. Pieces[3..]]), (392, [.. Fields, .. Pieces[..3]])),
                    _ => Columns((852, Controls)),
                }
            );
            // The switch gave Tall one full row for Controls; Fields and Pieces share a second row
            // below it in equal halves.
            if (shape == WindowShape.Tall)
                Page.Children.Add(Columns((1, Fields), (1, Pieces)));
        }

        static SceneObject Columns(params ReadOnlySpan<(float Share, SceneObject[] Sections)> columns)
        {
            var row = new SceneObject("Columns", new Row { Spacing = 24, Align = Align.Start });
            // Each column starts at width 1 and grows by its share, so the numbers are proportions
            // and not fixed widths: 560 beside 392 comes out about 1.43 times as wide.
            foreach (var (share, sections) in columns)
                row.Children.Add(Ui.Column("Column", 8, sections).Sized(width: 1, grow: share));
            return row;
        }
    }

    static SceneObject Beside(params ReadOnlySpan<SceneObject> sections)
    {
        var row = new SceneObject("Beside", new Row { Spacing = 16, Align = Align.Start });
        foreach (var section in sections)
            row.Children.Add(section.Sized(width: 1, grow: 1));
        return row;
    }

    static SceneObject Section(string title, params ReadOnlySpan<SceneObject> content)
    {
        var head = Ui.Row("Head", 8, Ui.Label("Title", title, TextStyle.Small.Strong), Ui.Line().Sized(grow: 1));
        return Ui.Column(title, 10, head).With(content);
    }

    static SceneObject Note(string text, TextAlign align = TextAlign.Start) =>
        Ui.Label("Note", text, TextStyle.Micro with { Weight = 400 }, Palette.Ink3, align);
}
