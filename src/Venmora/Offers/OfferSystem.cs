using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>
/// The offer that is being made: its rows, their prices and discounts, and what they come to. The designer and the offer's own scene have
/// one each.
/// </summary>
public sealed partial class OfferSystem : Component
{
    readonly OfferPage page;
    readonly Dictionary<string, OfferSheet> sheets = [];

    public OfferSystem()
    {
        page = new OfferPage(this);
        page.Object.Shown = false;
        Prices = page.Object.Add(new SalesPriceRepository(this));
    }

    internal SalesPriceRepository Prices { get; }

    /// <summary>The open scene's one.</summary>
    public static OfferSystem? instance => World.Current.Find<OfferSystem>("SCRIPTS");

    /// <summary>Lies over the scene while the offer is open.</summary>
    public SceneObject offerPanelGO => page.Object;

    /// <summary>The rows of the open offer.</summary>
    public IEnumerable<OfferSceneItem> Lines => LinesIn(currency);

    /// <summary>The rows of all currencies.</summary>
    IEnumerable<OfferSceneItem> AllLines => page.Rows.Children.Select(row => row.Need<OfferSceneItem>());

    IEnumerable<OfferSceneItem> LinesIn(string code) => AllLines.Where(line => line.CurrencyCode == code);

    /// <summary>That of the open offer. Products in another one wait in an offer of their own.</summary>
    public string currency { get; private set; } = "TRY";

    OfferSheet Sheet => SheetOf(currency);

    OfferSheet SheetOf(string code) => sheets.TryGetValue(code, out var known) ? known : sheets[code] = new OfferSheet();

    /// <summary>What the rows without and with a discount of their own come to, and what is paid for all of them.</summary>
    public decimal toplamFiyat { get; private set; }
    public decimal discountedToplamFiyat { get; private set; }
    public decimal discountedSalePrice { get; private set; }

    public bool DiscountVisible { get; private set; } = true;

    /// <summary>Customers see what things cost, and so do guests; changing it is for those who sell.</summary>
    internal bool MayChange => SalesAccount.IsStaff;

    internal bool Narrow => page.Narrow;
    internal bool Stacked => page.Stacked;

    internal static string Percent(decimal percent) =>
        Texts.InTurkish ? $"%{percent:0.##}".Replace('.', ',') : $"{percent:0.##}%".Replace('.', ',');

    /// <summary>Puts a product into the offer; an equal one is counted in its row. Of a set, its members are sold.</summary>
    public void AddObject(ObjectProperties product) => Run(product.GroupedObject ? AddGroup(product.GroupedObjects) : AddLine(product));

    /// <param name="wanted">The currency that a new offer opens with; absent: that of its first product.</param>
    internal void Add(IEnumerable<OfferSceneItem> lines, string? wanted = null)
    {
        var added = lines.ToList();
        if (!AllLines.Any())
            currency = wanted ?? added.FirstOrDefault()?.CurrencyCode ?? currency;
        foreach (var line in added)
        {
            SheetOf(line.CurrencyCode).Edits++;
            if (AllLines.FirstOrDefault(line.IsLike) is { } known)
            {
                known.Join(line);
                RowOf(known).Refresh();
            }
            else
                AddRow(line);
        }
        ShowCurrency(currency);
        if (wanted is null && added.Find(line => line.CurrencyCode != currency) is { } apart)
            Say($"{apart.Name} {apart.CurrencyCode} teklifine eklendi.", $"{apart.Name} was added to the offer in {apart.CurrencyCode}.");
    }

    void AddRow(OfferSceneItem line)
    {
        var row = OfferRow.Make(this, line);
        row.Shown = line.CurrencyCode == currency;
        page.Rows.Children.Add(row);
    }

    /// <summary>Opens the offer in this currency, or in another one when nothing is left in this; the others wait beside it.</summary>
    internal void ShowCurrency(string code)
    {
        if (!LinesIn(code).Any() && AllLines.FirstOrDefault() is { } waiting)
            code = waiting.CurrencyCode;
        if (code != currency)
            foreach (var line in OfferSelectedObjects.ToArray())
                RowOf(line).Selected = false;
        currency = code;
        foreach (var line in AllLines)
            line.Object.Shown = line.CurrencyCode == code;
        ShowSelection();
        ShowDiscount();
        ShowAmounts();
    }

    /// <summary>The line of a product that has a record of its own.</summary>
    internal static OfferSceneItem LineOf(ObjectProperties product)
    {
        var price = product.PlainPrice;
        return new OfferSceneItem(OfferedArticle.Of(product)).At(product.ProductId > 0 || price.List > 0 ? price.List : null, price.Amount);
    }

    static OfferRow RowOf(OfferSceneItem line) => line.Need<OfferRow>();

    // Each takes what was typed into a row and returns why it cannot be taken.
    public string? ChangeObjectCount(OfferSceneItem line, string typed)
    {
        if (!int.TryParse(WrittenNumber.Plain(typed).Trim(), out var pieces) || pieces is < 1 or > OfferSceneItem.MostPieces)
            return Texts.Of(
                $"1 ile {OfferSceneItem.MostPieces} arasında bir sayı yazın.",
                $"Type a number from 1 to {OfferSceneItem.MostPieces}."
            );
        line.Count(pieces);
        return Changed(line);
    }

    public string? ChangeObjectPrice(OfferSceneItem line, string typed)
    {
        if (!Numbers.TryReadAmount(typed.Replace(currency, ""), out var price) || price > OfferSceneItem.DearestPiece)
            return Texts.Of("Fiyatı 1.250,50 gibi yazın.", "Type a price such as 1.250,50.");
        line.Cost(price);
        return Changed(line);
    }

    public string? ChangeObjectDiscount(OfferSceneItem line, string typed)
    {
        if (!TryReadPercent(typed, out var percent))
            return Texts.Of("İskonto 0 ile 100 arasında olur.", "A discount is from 0 to 100.");
        line.Reduce(percent);
        return Changed(line);
    }

    /// <summary>The price comes from somewhere else than the row's field.</summary>
    internal void Price(OfferSceneItem line, decimal price)
    {
        line.Cost(price);
        Changed(line);
    }

    static bool TryReadPercent(string typed, out decimal percent)
    {
        typed = typed.Replace("%", "").Trim();
        return Numbers.TryRead(typed.Length == 0 ? "0" : typed, out percent) && percent is >= 0 and <= 100;
    }

    string? Changed(OfferSceneItem line)
    {
        // A price may arrive when the offer in another currency is open.
        Change(line.CurrencyCode);
        RowOf(line).Say(null);
        return null;
    }

    /// <summary>The rows have changed: what was saved is another offer.</summary>
    void Change(string? code = null)
    {
        SheetOf(code ?? currency).Edits++;
        if (Lines.Any())
            ShowAmounts();
        else
            ShowCurrency(currency);
    }

    void ShowRows()
    {
        // Delivery, say, stands in no room.
        if (MayChange && Search is null)
            AddSearch();
        page.ShowRows(MayChange, MayRemove);
    }

    /// <summary>Whoever turns out to sell goes on in the offer that is open.</summary>
    void TakeAccount()
    {
        if (!page.Object.Shown)
            return;
        ShowAmounts();
        foreach (var line in AllLines)
            RowOf(line).TakeAccount();
    }

    void ShowAmounts()
    {
        CalculateDiscountedPrice();
        ShowRows();
        page.ShowCurrencies(
            [.. AllLines.GroupBy(line => line.CurrencyCode).Select(same => (same.Key, same.Sum(line => line.Quantity)))],
            currency,
            ShowCurrency
        );
        ShowState();
    }

    public void CalculateTotalPrice()
    {
        var totals = OfferTotals.Of(Lines);
        (toplamFiyat, discountedToplamFiyat) = (totals.Plain, totals.Reduced);
    }

    public void CalculateDiscountedPrice()
    {
        CalculateTotalPrice();
        var totals = OfferTotals.Of(Lines);
        discountedSalePrice = totals.After(Sheet.Discount);
        page.Summary.Show(totals, Sheet.Discount, discountedSalePrice, currency);
        page.Summary.SayTooMuch(!Sheet.Discount.Percent && Sheet.Discount.Value > totals.Plain ? TooMuch : null);
    }

    string TooMuch =>
        Texts.Of(
            $"İskontosuz satırların toplamı {Numbers.Amount(toplamFiyat)}; daha fazlası düşülemez.",
            $"Rows without a discount come to {Numbers.Amount(toplamFiyat)}; no more can be taken off."
        );

    public void OpenCloseDiscountText()
    {
        if (!MayChange)
            return;
        page.Summary.ShowsDiscount = DiscountVisible = !DiscountVisible;
    }

    internal void SetDiscountType(bool percent)
    {
        if (percent == Sheet.Discount.Percent)
            return;
        var same = Sheet.Discount.As(percent, OfferTotals.Of(Lines));
        if (same is { } other)
            Sheet.Discount = other;
        else
            Object.World!.Interface.Toast(TooMuch, "info");
        ShowDiscount();
        ShowAmounts();
    }

    /// <summary>Takes the typed discount on the whole offer, or returns why not.</summary>
    internal string? TakeDiscount(string typed)
    {
        decimal value;
        if (Sheet.Discount.Percent)
        {
            if (!TryReadPercent(typed, out value))
                return Texts.Of("İskonto 0 ile 100 arasında olur.", "A discount is from 0 to 100.");
        }
        else if (!Numbers.TryReadAmount(typed.Trim().Length == 0 ? "0" : typed.Replace(currency, ""), out value))
            return Texts.Of("Tutarı 1.250,50 gibi yazın.", "Type an amount such as 1.250,50.");
        else if ((value = Money.ToCent(value)) > toplamFiyat)
            return TooMuch;
        Sheet.Discount = Sheet.Discount with { Value = value };
        ShowDiscount();
        Change();
        return null;
    }

    void ShowDiscount() => page.Summary.ShowDiscount(Sheet.Discount, currency);

    // Selected rows can be deleted together.
    public void SelectedOfferItem(OfferSceneItem line) => SelectDeselectObject(line, !RowOf(line).Selected);

    public void SelectDeselectObject(OfferSceneItem line, bool select)
    {
        RowOf(line).Selected = select;
        ShowSelection();
    }

    public IEnumerable<OfferSceneItem> OfferSelectedObjects => Lines.Where(line => RowOf(line).Selected);

    void ShowSelection()
    {
        page.Selection.Shown = OfferSelectedObjects.Any();
        page.Tools.Shown = page.Selection.Shown || Search is not null;
    }

    public void RemoveSelected() => Remove([.. OfferSelectedObjects]);

    internal void Remove(IReadOnlyList<OfferSceneItem> lines)
    {
        foreach (var line in lines)
            line.Object.Destroy();
        ShowSelection();
        Change();
    }

    public void ClearOffer()
    {
        foreach (var row in page.Rows.Children)
            row.Destroy();
        page.SayMissing("");
        sheets.Clear();
        (opened, keptAs) = (default, 0);
        ShowCurrency(currency);
    }

    public void ClearAllLists()
    {
        ClearOffer();
        offerList.Clear();
        offerSceneObjectList.Clear();
        Search?.Close();
    }
}
