/*
 * Draws one line of an offer as a row of picture, words, amounts and buttons, and hands what the
 * user types or presses to OfferSystem. Make puts an empty row into the scene; Fill builds the
 * parts when the row is seen, and until then TakeAccount, Say, Arrange and Refresh return at once.
 * Typed text goes to the handler that MakeCell was given, and its answer, a reason or null, goes
 * to Say, which ends in Refresh. Refresh copies the values from the OfferSceneItem again, so the
 * row keeps no amounts of its own.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>Shows a line of the offer and lets the user change it. It makes its fields when it is first seen.</summary>
sealed class OfferRow : Component
{
    /// <summary>
    /// What the row takes up before Fill. Afterwards its content decides, with this less 1 as the
    /// least height of the cells while they are not stacked.
    /// </summary>
    public const float Height = 72;
    const float NoteHeight = 24;

    readonly OfferSystem offer;
    readonly OfferSceneItem line;
    /// <summary>
    /// Null until Fill has made them, so a method that touches them tests seen first.
    /// </summary>
    SceneObject picture = null!,
        words = null!,
        counter = null!,
        amounts = null!,
        top = null!,
        cells = null!;
    /// <summary>
    /// Stays null where rows may not be removed; Put then leaves it out.
    /// </summary>
    SceneObject? more;
    Cell count = null!,
        price = null!,
        discount = null!;
    Text name = null!,
        total = null!,
        before = null!,
        details = null!,
        note = null!;
    bool seen,
        selected;
    /// <summary>
    /// The Hush that was started last, kept so that Say can stop it.
    /// </summary>
    Routine? saying;

    /// <summary>Tells of the product what has no room beside the picture.</summary>
    Tooltip tip = null!;

    OfferRow(OfferSystem offer, OfferSceneItem line) => (this.offer, this.line) = (offer, line);

    public static SceneObject Make(OfferSystem offer, OfferSceneItem line)
    {
        var row = new OfferRow(offer, line);
        // Line and row become components of one object. That is how the line finds its row in
        // Describe, with Get<OfferRow>().
        return new SceneObject("offerSceneItem", line, row, new Image { Colour = Palette.Surface }, new Column(), new WhenSeen(row.Fill))
        {
            Rect = { Height = Height },
        };
    }

    public bool Selected
    {
        get => selected;
        set
        {
            selected = value;
            // Needs only the Image from Make, so a row can be selected before it is seen.
            Need<Image>().Colour = value ? Palette.AccentTint : Palette.Surface;
        }
    }

    /// <summary>
    /// Makes the parts with empty texts; Arrange at the end puts them in place and has Refresh
    /// write the values. TakeAccount runs this a second time.
    /// </summary>
    void Fill()
    {
        picture = new SceneObject(
            "OfferObjectTexture",
            new Image
            {
                Colour = line.Article.Picture is null ? Palette.Sunken : Colour.White,
                Radius = 8,
                Clips = true,
                Picture = line.Article.Picture,
                Catches = true,
            },
            tip = new Tooltip()
        )
        {
            Rect = { Width = 56, Height = 48 },
        };
        // A preview path from the library goes first. Otherwise the picture is fetched, with the
        // address that the repository has for the code as the second choice, or null if it knows
        // no such product.
        if (line.Article.LibraryPreview is { Length: > 0 } known)
            picture.Add(new PreviewPicture { Path = known });
        else
            picture.Add(new FetchedPicture(line.Article.PreviewURL) { Otherwise = Repository.ProductOf(line.Code)?.PreviewURL });
        // The same call as the menu's entry for selecting, and under the same condition as the
        // menu button.
        if (offer.MayRemove)
            picture.Add(new PointerHandlers { Entries = { (PointerKind.Press, _ => offer.SelectedOfferItem(line)) } });
        words = Ui.Column(
                "Words",
                2,
                Ui.Label("OfferObjectNameText", "", TextStyle.Body.Medium, lines: 0).Keep(out name),
                Ui.Label("OfferObjectAciklamaText", "", TextStyle.Compact, Palette.Ink2, lines: 0).Keep(out details)
            )
            .Sized(grow: 1);
        counter = Counter();
        price = MakeCell("OfferPriceText", OfferColumns.Price, text => offer.ChangeObjectPrice(line, text));
        discount = MakeCell("OfferObjectDiscount", OfferColumns.Discount, text => offer.ChangeObjectDiscount(line, text));
        amounts = new SceneObject("Amounts", new Column { Align = Align.End })
        {
            Rect = { Width = OfferColumns.Total, FixedDirection = true },
            Children =
            {
                Ui.Amount("OfferCountyPriceText", "", TextStyle.Body.Strong).Keep(out total),
                ListPrice.Make("Before", out before),
            },
        };
        if (offer.MayRemove)
            more = Ui.IconButton("More", "more", "", OpenMenu, Ui.Small).Says("Satır işlemleri", "More for this row");
        top = new SceneObject("Top", new Row { Padding = new Insets(12, 8, 12, 0), Spacing = 12 });
        cells = new SceneObject("Cells", new Row { Padding = (12, 8), Spacing = 12 });
        var reason = Ui.Label("Note", "", TextStyle.Small, Palette.Danger, TextAlign.End).Keep(out note).Hidden();
        reason.Rect.Height = NoteHeight;
        var indented = new SceneObject("NoteRow", new Row { Padding = (12, 0) }) { Children = { reason.Sized(grow: 1) } };
        Object.With(top, cells, indented, Ui.Line());
        Object.Rect.Height = null;
        // Must stand after the last part is made and before Arrange, which does nothing while this
        // is false.
        seen = true;
        Arrange(offer.Narrow, offer.Stacked);
    }

    /// <summary>Those who sell get their fields.</summary>
    public void TakeAccount()
    {
        // An input in the price cell means that the fields are there already, and an unseen row
        // gets them from Fill. What is left is a row filled with texts whose user may change the
        // offer by now.
        if (!seen || price.Input is not null || !offer.MayChange)
            return;
        // The cells hang below these children and go with them. The background stays on the
        // object, and with it the colour of a selected row.
        foreach (var part in Object.Children)
            part.Destroy();
        Fill();
    }

    SceneObject Counter()
    {
        // With 0 MakeCell sets no width. It is set below, on the text itself or on the frame
        // around field and buttons.
        count = MakeCell("OfferObjectCountText", 0, text => offer.ChangeObjectCount(line, text));
        if (count.Input is not { } field)
        {
            count.Label!.Align = TextAlign.Centre;
            return count.Object.Sized(width: OfferColumns.Count);
        }
        (field.Framed, field.Inset, field.Align) = (false, 0, TextAlign.Centre);
        // The quantity is read at the press, not when the button is made: at 3 pieces plus sends
        // "4" and minus "2", to the same method as typed text.
        SceneObject Step(string name, string icon, int by) =>
            Ui.IconButton(name, icon, "", () => offer.ChangeObjectCount(line, $"{line.Quantity + by}"), 30)
                .Says(by > 0 ? "Bir artır" : "Bir azalt", by > 0 ? "One more" : "One less");
        var frame = new SceneObject(
            "Count",
            new Image
            {
                Colour = Palette.Surface,
                Outline = Palette.Line2,
                Radius = 8,
            },
            new Row { Padding = (1, 0) }
        )
        {
            Rect = { Width = OfferColumns.Count, Height = Ui.Small },
        };
        return frame.With(Step("Minus", "minus", -1), count.Object.Sized(grow: 1), Step("Plus", "plus", 1));
    }

    /// <summary>A field for those who may change the offer; customers read a text.</summary>
    sealed record Cell(SceneObject Object, TextInput? Input, Text? Label)
    {
        /// <param name="placeholder">Stands there while there is no text.</param>
        public void Show(string text, string placeholder = "")
        {
            // A label shows the placeholder as its content; a field gets it apart from its text.
            if (Label is not null)
                Label.Content = text.Length > 0 ? text : placeholder;
            if (Input is null)
                return;
            // An answer may come while somebody types.
            if (!Input.IsBeingEdited)
                Input.SetQuietly(text);
            Input.Placeholder = placeholder;
        }
    }

    Cell MakeCell(string name, float width, Func<string, string?> take)
    {
        // Exactly one of Input and Label is set. TakeAccount and Counter tell by Input which kind
        // was made.
        var cell = offer.MayChange
            ? new Cell(Ui.Input(name, height: Ui.Small).Keep(out TextInput input), input, null)
            : new Cell(Ui.Amount(name, "").Keep(out Text label), null, label);
        if (width > 0)
            cell.Object.Rect.Width = width;
        if (cell.Input is { } field)
        {
            (field.Style, field.Align, field.MostCharacters, field.Inset) = (TextStyle.Body.Amount, TextAlign.Right, 20, 6);
            field.Whole = true;
            // The handler answers null or a reason. Say refreshes in both cases, so what was typed
            // gives way to what the line holds.
            field.Edited += text => Say(take(text));
        }
        return cell;
    }

    /// <summary>Says for a while why something typed was not taken; the field shows again what holds.</summary>
    public void Say(string? reason)
    {
        if (!seen)
            return;
        // Otherwise the earlier wait would hide the new reason too soon: given 5 seconds after
        // another, it would stand for 1 second instead of 6.
        saying?.Stop();
        note.Content = reason ?? "";
        note.Object.Shown = reason is not null;
        if (reason is not null)
            saying = Run(Hush());
        Refresh();
    }

    IEnumerator Hush()
    {
        yield return Wait.Seconds(6);
        note.Object.Shown = false;
    }

    /// <summary>Where there is little room the unit price stands below the name and what tells the product from others.</summary>
    /// <param name="stacked">There is so little that the name has a line of its own, above all amounts.</param>
    public void Arrange(bool narrow, bool stacked)
    {
        if (!seen)
            return;
        var field = price.Object;
        top.Shown = stacked;
        // An empty list moves nothing; the parts leave this line when the next Put gives them
        // cells as their parent.
        Put(top, stacked ? [picture, words, more] : []);
        Put(
            cells,
            stacked
                ? [counter, field, discount.Object, amounts]
                : [picture, words, counter, narrow ? null : field, discount.Object, amounts, more]
        );
        // The list for cells had null in its place. The price lands below name and details, until
        // a wide or stacked layout puts it back among the cells.
        if (narrow && !stacked)
            words.Children.Add(field);
        cells.Need<Row>().Spacing = OfferColumns.Spacing(narrow);
        cells.Rect.MinHeight = stacked ? 0 : Height - 1;
        // Stacked comes first: the price starts at 10 and grows into the free room. Narrow, it has
        // no set width but at most 128; otherwise it has 128.
        field.Rect.Width =
            stacked ? 10
            : narrow ? null
            : OfferColumns.Price;
        field.Rect.Grow = stacked ? 1 : 0;
        field.Rect.MaxWidth = narrow && !stacked ? OfferColumns.Price : null;
        price.Label?.Align = narrow && !stacked ? TextAlign.Start : TextAlign.Right;
        Refresh();
    }

    static void Put(SceneObject row, SceneObject?[] parts)
    {
        // Nulls are dropped before counting, so the places have no gaps: in a narrow row without a
        // menu, picture, words, counter, discount and amounts get 0 to 4.
        foreach (var (place, part) in parts.OfType<SceneObject>().Index())
        {
            part.Parent = row;
            part.Index = place;
        }
    }

    public void Refresh()
    {
        if (!seen)
            return;
        // Empty parts go together with their dot: "A", "" and "B" give "A · B".
        static string Joined(params IEnumerable<string> parts) => string.Join(" · ", parts.Where(text => text.Length > 0));
        name.Content = line.Name;
        // A narrow row drops the code, and the sizes too unless the article has its own. The
        // tooltip still has them.
        details.Content = offer.Narrow
            ? Joined(line.Article.HasOwnSize ? line.Sizes : "", line.Finishes)
            : Joined(line.Code, line.Sizes, line.Finishes);
        details.Object.Shown = details.Content.Length > 0;
        tip.Text = Joined(line.Name, line.Code, line.Sizes, line.Finishes, line.Article.Description);
        count.Show($"{line.Quantity}");
        price.Show(line.Price is { } known ? Numbers.Amount(known) : "", Texts.Of("Fiyat yok", "No price"));
        // Only an unknown price is marked; a price of 0 counts as known.
        price.Input?.Wrong = line.Price is null;
        discount.Show(line.Discount > 0 ? OfferSystem.Percent(line.Discount) : "", offer.MayChange ? OfferSystem.Percent(0) : "");
        total.Content = line.Price is null ? "–" : Numbers.Amount(line.TotalPrice);
        // For 3 pieces at 100 with 10 percent off, the list total is 300 and the total 270.
        before.ShowList(line.ListTotal, line.TotalPrice);
    }

    void OpenMenu()
    {
        List<MenuItem> items =
        [
            new MenuItem(selected ? Texts.Of("Seçimi kaldır", "Clear selection") : Texts.Of("Seç", "Select"), () =>
                offer.SelectedOfferItem(line)
            )
            {
                Icon = "check",
            },
            new MenuItem(Texts.Of("Satırı sil", "Delete the row"), () => offer.Remove([line])) { Icon = "trash", Danger = true },
        ];
        if (offer.MayChange)
            items.Insert(
                0,
                new MenuItem(Texts.Of("Stok numarasıyla fiyat al", "Price by stock number"), () => offer.Prices.Ask(line))
                {
                    Icon = "search",
                }
            );
        // Only the button in more opens this menu, so it is not null here.
        Object.World!.Interface.OpenMenu(more!, [.. items]);
    }
}

/// <summary>How wide the columns of amounts are.</summary>
static class OfferColumns
{
    public const float Count = 104,
        Price = 128,
        Discount = 76,
        Total = 124,
        More = 32;

    /// <summary>
    /// A wide row with a menu has seven cells and so six gaps, 72 in all; a narrow one has five
    /// gaps, 40 in all.
    /// </summary>
    public static float Spacing(bool narrow) => narrow ? 8 : 12;
}
