using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>Shows a line of the offer and lets the user change it. It makes its fields when it is first seen.</summary>
sealed class OfferRow : Component
{
    public const float Height = 72;
    const float NoteHeight = 24;

    readonly OfferSystem offer;
    readonly OfferSceneItem line;
    SceneObject words = null!, cells = null!;
    TextInput count = null!, price = null!, discount = null!;
    Text total = null!, before = null!, details = null!, note = null!;
    bool seen, selected;

    /// <summary>Tells of the product what has no room beside the picture.</summary>
    readonly Tooltip tip = new();

    OfferRow(OfferSystem offer, OfferSceneItem line) => (this.offer, this.line) = (offer, line);

    public static SceneObject Make(OfferSystem offer, OfferSceneItem line)
    {
        var row = new OfferRow(offer, line);
        return new SceneObject("offerSceneItem", line, row, new Image { Colour = Palette.Surface }, new Column(), new WhenSeen(row.Fill)) { Rect = { Height = Height } };
    }

    public bool Selected
    {
        get => selected;
        set
        {
            selected = value;
            Need<Image>().Colour = value ? Palette.AccentTint : Palette.Surface;
        }
    }

    void Fill()
    {
        var picture = new SceneObject("OfferObjectTexture", new Image { Colour = line.Picture is null ? Palette.Sunken : Colour.White, Radius = 8, Clips = true, Picture = line.Picture, Catches = true }, tip) { Rect = { Width = 56, Height = 48 } };
        if (line.LibraryPreview is { Length: > 0 } known) picture.Add(new PreviewPicture { Path = known });
        else picture.Add(new FetchedPicture(line.PreviewURL));
        if (offer.MayChange) picture.Add(new PointerHandlers { Entries = { (PointerKind.Press, _ => offer.SelectedOfferItem(line)) } });
        words = Ui.Column("Words", 2, Ui.Label("OfferObjectNameText", line.Name, TextStyle.Body.Medium), Ui.Label("OfferObjectAciklamaText", "", TextStyle.Compact, Palette.Ink2).Keep(out details)).Sized(grow: 1);
        cells = new SceneObject("Cells", new Row { Padding = (12, 0), Spacing = 12 })
        {
            Rect = { Height = Height - 1 },
            Children =
            {
                picture, words, Counter(),
                Field("OfferPriceText", OfferColumns.Price, text => offer.ChangeObjectPrice(line, text), out price),
                Field("OfferObjectDiscount", OfferColumns.Discount, text => offer.ChangeObjectDiscount(line, text), out discount),
                new SceneObject("Amounts", new Column { Align = Align.End })
                {
                    Rect = { Width = OfferColumns.Total },
                    Children = { Ui.Amount("OfferCountyPriceText", "", TextStyle.Body.Strong).Keep(out total), Struck(Ui.Amount("Before", "", TextStyle.Compact, Palette.Ink3).Keep(out before)) }
                }
            }
        };
        if (offer.MayChange) cells.Children.Add(Ui.IconButton("More", "more", "", OpenMenu, Ui.Small).Says("Satır işlemleri", "More for this row"));
        var reason = Ui.Label("Note", "", TextStyle.Small, Palette.Danger, TextAlign.End).Keep(out note).Hidden();
        reason.Rect.Height = NoteHeight;
        var indented = new SceneObject("NoteRow", new Row { Padding = (12, 0) }) { Children = { reason.Sized(grow: 1) } };
        Object.With(cells, indented, Ui.Line());
        seen = true;
        Arrange(offer.Narrow);
        Refresh();
    }

    static SceneObject Struck(SceneObject amount)
    {
        var line = new SceneObject("Line", new Image { Colour = Palette.Ink3 }) { Rect = { Free = true, Height = 1 } };
        (line.Rect.AnchorMin, line.Rect.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        return amount.With(line);
    }

    SceneObject Counter()
    {
        var number = Field("OfferObjectCountText", 0, text => offer.ChangeObjectCount(line, text), out count).Sized(grow: 1);
        (count.Framed, count.Inset, count.Align) = (false, 0, TextAlign.Centre);
        SceneObject Step(string name, string icon, int by) => Ui.IconButton(name, icon, "", () => offer.ChangeObjectCount(line, $"{line.Quantity + by}"), 30)
            .Says(by > 0 ? "Bir artır" : "Bir azalt", by > 0 ? "One more" : "One less");
        var frame = new SceneObject("Count", new Image { Colour = Palette.Surface, Outline = Palette.Line2, Radius = 8 }, new Row { Padding = (1, 0) }) { Rect = { Width = OfferColumns.Count, Height = Ui.Small } };
        if (!offer.MayChange) return frame.With(number);
        return frame.With(Step("Minus", "minus", -1), number, Step("Plus", "plus", 1));
    }

    SceneObject Field(string name, float width, Func<string, string?> take, out TextInput input)
    {
        var field = Ui.Input(name, height: Ui.Small).Keep(out input);
        if (width > 0) field.Rect.Width = width;
        (input.Style, input.Align, input.MostCharacters, input.ReadOnly, input.Inset) = (TextStyle.Body.Amount, TextAlign.End, 20, !offer.MayChange, 10);
        input.Edited += text => Say(take(text));
        return field;
    }

    /// <summary>Says why something typed was not taken; the field shows again what holds.</summary>
    public void Say(string? reason)
    {
        if (!seen) return;
        note.Content = reason ?? "";
        note.Object.Shown = reason is not null;
        Object.Rect.Height = reason is null ? Height : Height + NoteHeight;
        Refresh();
    }

    /// <summary>Where there is little room the unit price stands below the name.</summary>
    public void Arrange(bool narrow)
    {
        if (!seen) return;
        var field = price.Object;
        if (narrow) words.Children.Add(field);
        else if (field.Parent != cells)
        {
            cells.Children.Add(field);
            field.Index = 3;
        }
        details.Object.Shown = !narrow;
        field.Rect.Width = narrow ? null : OfferColumns.Price;
        field.Rect.MaxWidth = narrow ? OfferColumns.Price : null;
    }

    public void Refresh()
    {
        if (!seen) return;
        static string Joined(params IEnumerable<string> parts) => string.Join(" · ", parts.Where(text => text.Length > 0));
        details.Content = Joined(line.Code, line.Sizes, line.Choices);
        tip.Text = Joined(line.Name, line.Code, line.Sizes, line.Choices, line.Description);
        count.SetQuietly($"{line.Quantity}");
        price.SetQuietly(line.Price is { } known ? Numbers.Amount(known) : "");
        price.Placeholder = Texts.Of("Fiyat yok", "No price");
        price.Wrong = line.Price is null;
        discount.SetQuietly(line.Discount > 0 ? OfferSystem.Percent(line.Discount) : "");
        discount.Placeholder = OfferSystem.Percent(0);
        total.Content = line.Price is null ? "–" : Numbers.Amount(line.TotalPrice);
        before.Content = line.TotalPrice < line.ListTotal ? Numbers.Amount(line.ListTotal) : "";
        before.Object.Shown = before.Content.Length > 0;
    }

    void OpenMenu() => Object.World!.Interface.OpenMenu(cells.Child("More")!,
        new MenuItem(Texts.Of("Stok numarasıyla fiyat al", "Price by stock number"), () => offer.Prices.Ask(line)) { Icon = "search" },
        new MenuItem(selected ? Texts.Of("Seçimi kaldır", "Clear selection") : Texts.Of("Seç", "Select"), () => offer.SelectedOfferItem(line)) { Icon = "check" },
        new MenuItem(Texts.Of("Satırı sil", "Delete the row"), () => offer.Remove([line])) { Icon = "trash", Danger = true });
}

/// <summary>How wide the columns of amounts are.</summary>
static class OfferColumns
{
    public const float Count = 104, Price = 128, Discount = 76, Total = 124, More = 32;
}
