/*
 * Builds the panel with the customer, the overall discount and the sums, and lays it out beside
 * the rows or below them. The constructor makes each part once; Arrange hangs them into upright or
 * flat, so the fields outlive a change of layout. A typed discount goes to OfferSystem, and Say
 * shows the answer below the field. ShowCustomer, ShowDiscount and Show write what the caller
 * hands in. Layout and amounts change independently, so below, tight and reduced remember the last
 * state, and ShowSums runs after either change.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>Beside the rows: for whom the offer is, the discount on all of it, and what it comes to.</summary>
sealed class OfferSummary
{
    /// <summary>
    /// One of upright and flat is shown at a time, and Arrange moves the parts into it. The edge
    /// stays on Object beside them.
    /// </summary>
    readonly SceneObject upright,
        flat,
        customer,
        discount,
        sums,
        sale,
        edge = new("Edge", new Image { Colour = Palette.Line });
    /// <summary>
    /// In upright, 0 stands after customer, 1 after discount and 2 before sale. The last one also
    /// parts discount and sale in a tight flat layout.
    /// </summary>
    readonly SceneObject[] between = [Ui.Line(), Ui.Line(), Ui.Space()];
    readonly Text name,
        mail,
        phone,
        list,
        lines,
        total,
        whole,
        wholeLabel,
        price,
        reason;
    readonly TextInput value;
    readonly Toggle inPercent,
        inMoney;
    /// <summary>
    /// While tooMuch is set, the reason came from SayTooMuch and typing does not clear it.
    /// ShowsDiscount hands below and tight to Arrange again; ShowSums reads reduced.
    /// </summary>
    bool tooMuch,
        below,
        tight,
        reduced;

    /// <summary>The width in which the sums stand in pairs.</summary>
    const float LeastForSums = 420;

    public OfferSummary(OfferSystem offer)
    {
        Edit = Ui.IconButton("EditCustomer", "edit", "", () => offer.OpenCreateCustomerPanel(), Ui.Small)
            .Says("Müşteriyi seç", "Choose the customer");
        customer = Ui.Column(
            "Customer",
            4,
            Ui.Row("Head", 8, Ui.Label("Title", "", TextStyle.Heading).Says("Müşteri", "Customer").Sized(grow: 1), Edit),
            Ui.Label("Name", "", TextStyle.Body.Strong).Keep(out name),
            Ui.Label("Mail", "", TextStyle.Compact, Palette.Ink2).Keep(out mail),
            Ui.Label("Phone", "", TextStyle.Compact, Palette.Ink2).Keep(out phone)
        );

        // Percent is the first segment, so way 0 gives true. The toggles are taken from the
        // children in the same order, which must change in both places or not at all.
        var modes = Ui.Segments("ChangeDiscountType", way => offer.SetDiscountType(way == 0), 0, "%", "TRY");
        (inPercent, inMoney) = (modes.Children[0].Need<Toggle>(), modes.Children[1].Need<Toggle>());
        var field = Ui.Input("DiscountAmountText").Keep(out value);
        (value.Style, value.MostCharacters, value.Whole) = (TextStyle.Body.Amount, 20, true);
        value.Edited += text => Say(offer.TakeDiscount(text));
        // Typing clears the refusal of an earlier text, but leaves a reason that SayTooMuch gave.
        value.Changed += _ =>
        {
            if (!tooMuch)
                Say(null);
        };
        discount = Ui.Column(
            "DiscountTexts",
            8,
            Ui.Row("Head", 8, Ui.Label("Title", "", TextStyle.Heading).Says("Genel iskonto", "Overall discount").Sized(grow: 1), modes),
            field,
            Ui.Label("Reason", "", TextStyle.Small, Palette.Danger, lines: 0).Keep(out reason).Hidden()
        );

        // In two columns the order makes the pairs: with the separator hidden, List stands beside
        // Lines and Total beside Whole.
        sums = new SceneObject("Sums", new Grid { Spacing = 24 }).With(
            Line("List", "Liste tutarı", "List price", out list),
            Line("Lines", "Ürün indirimi", "Product discounts", out lines),
            Ui.Line(),
            Line("Total", "Toplam", "Total", out total, TextStyle.Body.Strong),
            Line("Whole", "", "", out whole)
        );
        // Line hands out only the amount, so its label is found through the row by the name
        // "Label". Show needs it to write the percentage there.
        wholeLabel = whole.Object.Parent!.Child("Label")!.Need<Text>();
        whole.Colour = wholeLabel.Colour = Palette.Accent;
        Hide = Ui.IconButton("HideDiscount", "eye", "", offer.OpenCloseDiscountText, Ui.Small)
            .Says("Genel iskontoyu gizle veya göster", "Hide or show the overall discount");
        sale = Ui.Column(
            "Sale",
            0,
            Ui.Row("Head", 8, Ui.Label("Label", "", colour: Palette.Ink2).Says("Satış fiyatı", "Sale price").Sized(grow: 1), Hide),
            new SceneObject("DiscountedPriceText", new Text("", TextStyle.Price.Amount)).Keep(out price)
        );

        upright = new SceneObject("Upright", new Column { Padding = (24, 20), Spacing = 16 }) { Rect = { Grow = 1 } };
        flat = new SceneObject("Flat", new Flow { Padding = (24, 14), Spacing = 12 }).Hidden();
        edge.Rect.Free = true;
        Object = new SceneObject("Summary", new Image { Colour = Palette.Surface, Catches = true }, new EscapeEndsTyping(), new Column())
        {
            Children = { upright, flat, edge },
        };
        // Until now the parts have no container. This comes last because it uses the sums, the
        // price and both containers.
        Arrange(below: false, tight: false);
    }

    public SceneObject Object { get; }

    /// <summary>Who makes an offer for a project has its customer already.</summary>
    public SceneObject Edit { get; }

    /// <summary>Takes the fields for a discount away while the customer looks on.</summary>
    public SceneObject Hide { get; }

    /// <summary>Whether the fields for a discount on all of it are there.</summary>
    public bool ShowsDiscount
    {
        set
        {
            // Set before Arrange, which chooses the order of the parts by discount.Shown.
            discount.Shown = between[1].Shown = value;
            Arrange(below, tight);
            Hide.FirstBelow<Icon>(hiddenToo: true)!.Name = value ? "eye" : "eye-off";
        }
    }

    static SceneObject Line(string name, string turkish, string english, out Text amount, TextStyle? style = null)
    {
        var label = Ui.Label("Label", "", style, style is null ? Palette.Ink2 : null).Sized(grow: 1);
        // Whole passes empty texts: its label stays blank until Show writes it.
        if (turkish.Length > 0)
            label.Says(turkish, english);
        return Ui.Row(name, 8, label, Ui.Amount("Amount", "", style).Keep(out amount));
    }

    /// <summary>Below the rows there is only room for the amounts.</summary>
    /// <param name="tight">They stand close together there.</param>
    public void Arrange(bool below, bool tight)
    {
        (this.below, this.tight) = (below, tight);
        // Reads the field tight, so it must follow the assignment above.
        StylePrice();
        (upright.Shown, flat.Shown, customer.Shown) = (!below, below, !below);
        // Tight and with a discount, sale moves up beside the discount and the sums follow. In the
        // other flat case the sums come before sale. The customer is in neither, and is hidden
        // below the rows.
        SceneObject[] parts =
            tight && discount.Shown ? [discount, between[2], sale, sums]
            : below ? [discount, sums, sale]
            : [customer, between[0], discount, between[1], sums, between[2], sale];
        foreach (var (place, part) in parts.Index())
        {
            part.Parent = below ? flat : upright;
            part.Index = place;
        }
        // Towards the rows.
        (edge.Rect.AnchorMin, edge.Rect.AnchorMax, edge.Rect.Pivot) = below
            ? (Vector2.UnitY, Vector2.One, Vector2.One)
            : (Vector2.Zero, Vector2.UnitY, Vector2.Zero);
        (edge.Rect.Width, edge.Rect.Height) = (below ? null : 1, below ? 1 : null);
        // In flat the discount keeps 240 and the sums grow into what is left.
        discount.Rect.Width = below ? 240 : null;
        // Where they stand close together, the sums have a line of their own.
        (sums.Rect.Grow, sums.Rect.MinWidth) = (below ? 1 : 0, tight ? LeastForSums : 0);
        (sums.Need<Grid>().Columns, sums.Need<Grid>().RowSpacing) = (tight ? 2 : 1, below ? 4 : 8);
        // The separator depends on tight, so it must be set again although no amount has changed.
        ShowSums();
    }

    // An amount that is cut off looks like another one.
    void StylePrice() => price.Style = (tight || price.Content.Length > 16 ? TextStyle.Title : TextStyle.Price).Amount;

    public void ShowCustomer(CustomerShort? who)
    {
        name.Content = who?.FullName ?? Texts.Of("Henüz seçilmedi", "Not chosen yet");
        name.Colour = who is null ? Palette.Ink3 : null;
        (mail.Content, phone.Content) = (AccountName.Mail(who?.Email) ?? "", Contacts.PhoneInGroups(who?.Phone ?? who?.PhoneMobile) ?? "");
        // A line without text is hidden, so a customer without a phone number leaves no empty
        // line.
        foreach (var line in (Text[])[name, mail, phone])
            line.Object.Shown = line.Content.Length > 0;
    }

    /// <summary>The discount that seems to stand there was not taken, or not all of it.</summary>
    public bool IsRefused => value.Wrong;

    public void GoToRefused()
    {
        Object.World!.Interface.Focus = value.Object;
        // With all of it selected, the next key replaces the refused text.
        value.SelectAll();
    }

    /// <summary>Says that less can be taken off than was typed before; nothing when all of it can.</summary>
    public void SayTooMuch(string? why)
    {
        // A reason that stands there while tooMuch is false came from typed text, and a null from
        // here must not wipe it.
        if (why is null && !tooMuch)
            return;
        tooMuch = why is not null;
        Say(why);
    }

    void Say(string? why)
    {
        // Text, mark and IsRefused change together, because IsRefused reads value.Wrong.
        reason.Content = why ?? "";
        (reason.Object.Shown, value.Wrong) = (why is not null, why is not null);
    }

    /// <summary>
    /// A percentage is written without trailing zeros and with a comma, 12.50 as "12,5". A value of
    /// 0 leaves the field empty, so that the placeholder shows.
    /// </summary>
    public void ShowDiscount(OfferDiscount now, string currency)
    {
        (now.Percent ? inPercent : inMoney).SetQuietly(true);
        inMoney.Object.Child("Text")!.Need<Text>().Content = currency;
        value.Unit = now.Percent ? "%" : currency;
        // An answer may come while somebody types.
        if (!value.IsBeingEdited)
            value.SetQuietly(
                now.Value == 0 ? ""
                : now.Percent ? $"{now.Value:0.##########}".Replace('.', ',')
                : Numbers.Amount(now.Value)
            );
        value.Placeholder = "0";
        // Clears the reason but leaves tooMuch as it is. A reason from SayTooMuch that still holds
        // has to be given again after this.
        Say(null);
    }

    /// <summary>
    /// With a list price of 1000, a total of 900 and 810 paid, the product discounts show 100, the
    /// overall discount 90 and the sale price 810.
    /// </summary>
    public void Show(OfferTotals totals, OfferDiscount off, decimal paid, string currency)
    {
        list.Content = Numbers.Amount(totals.List);
        lines.Content = "− " + Numbers.Amount(totals.List - totals.Total);
        total.Content = Numbers.Amount(totals.Total, currency);
        wholeLabel.Content =
            Texts.Of("Genel iskonto", "Overall discount") + (off.Percent && off.Value > 0 ? " " + OfferSystem.Percent(off.Value) : "");
        whole.Content = "− " + Numbers.Amount(totals.Total - paid);
        price.Content = Numbers.Amount(paid, currency);
        // Comes after the new content, because a price of more than 16 characters takes the Title
        // style even where there is room.
        StylePrice();
        // What takes nothing away is not worth a line.
        reduced = totals.List > totals.Total;
        whole.Object.Parent!.Shown = totals.Total != paid;
        ShowSums();
    }

    void ShowSums()
    {
        // Without product discounts the list price equals the total, so both rows go and Total
        // stands alone.
        list.Object.Parent!.Shown = lines.Object.Parent!.Shown = reduced;
        // In two columns the separator would take a cell and break the pairs, so it shows only in
        // one column.
        sums.Child("Line")!.Shown = reduced && !tight;
    }
}
