/*
 * Shows the showrooms as cards, either all of them or only those that take a product the visitor
 * has brought along. The product steers the heading line, the back button, the card filter and
 * where leaving leads. Setting it on a visible page redraws at once; on a hidden page it is only
 * stored, and the text and cards catch up when the page is shown.
 */
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The page from which showrooms are visited.</summary>
public sealed class ShowroomsPage : Component
{
    readonly ShowroomCards cards;
    readonly Text line;
    readonly SceneObject back;

    /// <param name="toProduct">Back to what the visitor has brought along.</param>
    public ShowroomsPage(Action leave, Action toProduct)
    {
        // Product is looked at when he leaves, not when the page is built, so the back button and
        // Escape lead to wherever fits at that moment.
        void Leave() => (Product is null ? leave : toProduct)();
        back = Ui.IconButton("Back", "back", " ", Leave, Ui.Large).Says("Geri", "Back").Hidden();
        // Returning null drops a room from the cards. The filter runs at each Show, so it follows
        // the current Product.
        cards = new ShowroomCards(() => List, room => Product is null || room.Takes(Product) ? room : null);
        var title = Ui.Label("Title", "", TextStyle.Headline).Says("Showroom", "Showroom");
        title.Add(new ClosesOnEscape { Close = Leave });
        var words = Ui.Label("Line", "", TextStyle.Large, Palette.Ink2, lines: 0).Keep(out line);
        var content = new SceneObject("Content", new Column { Spacing = 24 })
        {
            Children =
            {
                new SceneObject("Head", new Row { Spacing = 8 })
                {
                    Children = { back, Ui.Column("Words", 4, title, words).Sized(grow: 1) },
                },
                cards.Make(280),
            },
        };
        content.Add(
            new AdjustScreen
            {
                Arrange = shape =>
                {
                    // Must be set before Show, which picks the card height from it: on a wide
                    // window three rooms get high cards, four get the usual ones.
                    cards.HavePage = shape == WindowShape.Wide;
                    content.Need<Column>().Padding = cards.HavePage ? new Insets(32, 24) : new Insets(24, 20);
                    // Lays out the rooms already known, without fetching.
                    cards.Show(List.Rooms);
                },
            }
        );
        Page = new SceneObject("ScenePanel", this, new ScrollView()) { Children = { content } }.Hidden();
    }

    public SceneObject Page { get; }
    public ShowroomList List { get; } = new();

    /// <summary>Only showrooms that take it are shown; absent: all.</summary>
    public Product? Product
    {
        // Goes through ProductManagement.Current at each reading, so callers get its answer and
        // not simply the object that was set.
        get => ProductManagement.Current(field);
        set
        {
            field = value;
            // OnEnabled of this page and of the cards does the same work once the page is shown.
            if (!Page.ShownInTree)
                return;
            Write();
            cards.Refresh();
        }
    }

    protected override void OnEnabled()
    {
        Translation.Changed += Write;
        Write();
    }

    /// <summary>
    /// Undoes the subscription of OnEnabled; without this, showing the page again would make a
    /// language change call Write twice.
    /// </summary>
    protected override void OnDisabled() => Translation.Changed -= Write;

    void Write()
    {
        back.Shown = Product is not null;
        line.Content = Product is { } brought
            ? Texts.Of(
                $"{brought.Title} için uygun odalar. Girdiğinizde yerinde görürsünüz.",
                $"Rooms that take {brought.Title}. You see it in place when you step in."
            )
            : Texts.Of("Bir odaya girin, malzemeleri yerinde görün.", "Step into a room and see the materials in place.");
    }
}
