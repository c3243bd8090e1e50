using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Offers;

/// <remarks>The offer of what stands in the room.</remarks>
public sealed partial class OfferSystem
{
    Routine? filling;

    /// <summary>Follows when the offer is closed; the designer only goes on.</summary>
    public Action? Closed { get; set; }

    /// <summary>The designer's button. It is about all that stands in the room, whatever is selected.</summary>
    /// <param name="open">Guests sign in first.</param>
    public static SceneObject Tool(TouchControl touch, Action open) =>
        Ui.Button("OfferButton", "", icon: "offer", clicked: () =>
            {
                touch.DeselectObject();
                open();
            })
            .Says("Teklif", "Offer");

    /// <summary>Whether something of the open design is to be sold.</summary>
    public bool tekliflikUrunVarMi => Sold().Any();

    /// <summary>Opens the offer of the design. While a product is selected, its materials are shown instead.</summary>
    public void ShowOffer()
    {
        if (TouchControl.instance is { IsObjectSelected: true } && Get<TexturesOnMyObjectScript>() is { } materials)
        {
            materials.ShowSelectedObjectTextures();
            return;
        }
        var parts = Sold().ToList();
        if (parts.Count == 0)
        {
            CloseOfferPanel();
            OpenOfferWarningPanel();
            return;
        }
        ClearAllLists();
        offerSceneObjectList.AddRange(parts.Select(part => part.Object));
        page.SayMissing(NotLoaded);
        OpenOfferPanel();
        filling = Run(Fill(parts));
    }

    /// <summary>
    /// Products that offers take in, in the design's order: of a set its members, of a cabinet also what was put into it. What somebody has
    /// hidden to see what is behind it is sold all the same, but not what is still looking for a place.
    /// </summary>
    IEnumerable<ObjectProperties> Sold() =>
        from product in World.Current.Tagged(PlacedProducts.Tag, hiddenToo: true).Concat(Get<NewWalls>()?.Waiting ?? [])
        where product.Get<ObjectProperties>() is { teklifeDahilEdilecekMi: true } own && (product.Shown || own.positioned)
        where product.Parent?.Nearest<ObjectProperties>() is null
        from part in ProductPrice.PartsOf(product)
        let record = part.Need<ObjectProperties>()
        where record.teklifeDahilEdilecekMi || part.Parent?.Get<ObjectProperties>() is { GroupedObject: true }
        select record;

    /// <summary>Says what the design has and nobody could fetch: it stands in no room, so the offer lacks it. Empty where all came.</summary>
    static string NotLoaded
    {
        get
        {
            var records = Repository.CurrentOrNone?.SelectedDesign?.CustomerRoomProducts ?? [];
            var names = string.Join(
                ", ",
                OfferMapper
                    .Sold(records, Repository.ArticleOf)
                    .Where(sold => DesignRecords.IsMissing(sold.Placed, records))
                    .Select(sold => DesignRebuild.TitleOf(sold.Placed))
                    .Distinct()
            );
            return names.Length == 0
                ? ""
                : Texts.Of(
                    $"Yüklenemedi ve teklifte yok: {names}. Tasarımı yeniden açın.",
                    $"Could not be loaded and is not in the offer: {names}. Open the design again."
                );
        }
    }

    IEnumerator Fill(List<ObjectProperties> parts)
    {
        var offered = new OfferedChoices();
        var asking = BringUpToDate(parts, offered);
        yield return asking;
        var lines = parts.Where(part => part.Exists()).Select(LineOfPart).ToList();
        // Whoever leaves without having changed anything loses nothing.
        foreach (var line in lines)
            SheetOf(line.CurrencyCode).BegunEdits++;
        Add(lines, lines.GroupBy(line => line.CurrencyCode).MaxBy(same => same.Count())?.Key ?? currency);
        Run(DescribeChoices(offered));
        TellMissing(asking.Result);
    }

    /// <summary>Asks again for what did not come. The rows stay, with all that was changed in them meanwhile.</summary>
    IEnumerator FillUp()
    {
        var offered = new OfferedChoices();
        var asking = BringUpToDate([.. Sold()], offered);
        yield return asking;
        foreach (var row in AllLines.Where(line => line.Product.Exists()))
        {
            var before = (row.CurrencyCode, row.ListTotal, row.TotalPrice);
            row.TakeNews(LineOfPart(row.Product!));
            RowOf(row).Refresh();
            if (before == (row.CurrencyCode, row.ListTotal, row.TotalPrice))
                continue;
            foreach (var code in new[] { before.CurrencyCode, row.CurrencyCode }.Distinct())
                SheetOf(code).ChangeByItself();
        }
        ShowCurrency(currency);
        Run(DescribeChoices(offered));
        TellMissing(asking.Result);
    }

    /// <summary>Asks for what the products cost now. Tells whether all prices have come.</summary>
    async Steps<bool> BringUpToDate(List<ObjectProperties> parts, OfferedChoices offered)
    {
        page.Waiting.Text = Texts.Of("Fiyatlar alınıyor…", "Fetching the prices…");
        page.Waiting.Busy = true;
        ShowRows();
        await CurrentPrices.Take(this, parts, offered);
        page.Waiting.Busy = false;
        return !offered.HasFailed && !parts.Exists(part => part.Answer == DetailsAnswer.Failed);
    }

    void TellMissing(bool complete)
    {
        void Again()
        {
            if (page.Object.Shown)
                filling = Run(FillUp());
            else
                ShowOffer();
        }
        if (!complete)
            Say("Bazı fiyatlar güncellenemedi.", "Some prices could not be brought up to date.", "cloud-off", error: true, Again);
        else if (NotFound(priced: true) is { Length: > 0 } gone)
            Say(
                $"Artık katalogda yok, eski fiyatıyla duruyor: {gone}",
                $"No longer in the catalogue, offered at its old price: {gone}",
                "info"
            );
        else if (NotFound(priced: false) is { Length: > 0 } unpriced)
            Say($"Katalogda yok, fiyatını siz yazın: {unpriced}", $"Not in the catalogue, type its price yourself: {unpriced}", "info");
    }

    string NotFound(bool priced) =>
        NamesOf(AllLines.Where(line => line.Product?.Answer == DetailsAnswer.NotFound && line.Price is not null == priced));

    static OfferSceneItem LineOfPart(ObjectProperties part)
    {
        var price = ProductPrice.OfPart(part.Object);
        var chosen = (CatalogSelection.HolderOf(part.Object)?.ChoicesOf(part.Object) ?? [])
            .Where(choice => !string.IsNullOrEmpty(choice.SelectionValue))
            .OrderBy(choice => choice.CatalogPropertyId);
        // Nobody sells for an amount in a currency that he does not know.
        var isPriced = price.Complete && !string.IsNullOrEmpty(part.currencyCode);
        return new OfferSceneItem(OfferedArticle.Of(part))
        {
            Product = part,
            Fabrics = part.ActivateCatalogBus ? "" : LineNotes.Join(part.PutOn.Select(texture => texture.Name ?? texture.ID!)),
            Selections =
            [
                .. chosen.Select(choice => new ProposalItemProductSelection
                {
                    CatalogPropertyId = choice.CatalogPropertyId,
                    SelectionId = choice.SelectionId,
                    SelectionValue = ProductShape.Seen(part.Object, choice.CatalogPropertyId, choice.SelectionValue),
                    SelectionText = choice.SelectionText,
                }),
            ],
        }.At(isPriced ? price.List : null, price.Amount);
    }

    public void OpenOfferPanel()
    {
        page.Object.Shown = true;
        page.UncoverRows();
        ShowRows();
        ShowDiscount();
        CalculateDiscountedPrice();
        ShowState();
    }

    public void CloseOfferPanel()
    {
        filling?.Stop();
        GiveUp();
        closings++;
        page.Waiting.Busy = false;
        CloseSavePanel();
        ClearAllLists();
        Customer = null;
        page.Object.Shown = false;
        Closed?.Invoke();
    }

    bool LosesSomething => page.Object.Shown && MayRemove && Unsaved.Any();

    /// <summary>The currencies in which something was changed by hand and not saved.</summary>
    IEnumerable<string> Unsaved =>
        sheets
            .Where(sheet => !sheet.Value.IsSaved && sheet.Value.Edits != sheet.Value.BegunEdits && LinesIn(sheet.Key).Any())
            .Select(sheet => sheet.Key);

    ClosingQuestion Closing =>
        field ??= new(
            Object.World!,
            () => LosesSomething,
            () =>
                (
                    Texts.Of("Teklif kaydedilmedi.", "The offer has not been saved."),
                    Texts.Of("Teklife dön", "Back to the offer"),
                    Texts.Of("Kaydetmeden kapat", "Close without saving")
                )
        );

    protected override void OnEnabled()
    {
        Object.World!.MayClose += Closing.MayClose;
        SalesAccount.Known += TakeAccount;
    }

    protected override void OnDisabled()
    {
        Object.World!.MayClose -= Closing.MayClose;
        SalesAccount.Known -= TakeAccount;
        GiveUp();
    }

    /// <summary>Back to where the offer was opened. What was changed by hand is not given up without a question.</summary>
    internal void AskClose()
    {
        // The offer that is open may be saved.
        var elsewhere = string.Join(", ", Unsaved.Where(code => code != currency));
        if (!LosesSomething)
            CloseOfferPanel();
        else
            Object.World!.Interface.Ask(
                Texts.Of("Tekliften çıkılsın mı?", "Leave the offer?"),
                elsewhere.Length > 0 && !Unsaved.Contains(currency)
                    ? Texts.Of($"{elsewhere} teklifi kaydedilmedi.", $"The offer in {elsewhere} has not been saved.")
                    : Texts.Of("Kaydedilmemiş değişiklikler kaybolur.", "Unsaved changes will be lost."),
                Texts.Of("Teklife dön", "Back to the offer"),
                Texts.Of("Çık", "Leave"),
                CloseOfferPanel,
                danger: true
            );
    }

    public void OpenOfferWarningPanel()
    {
        if (NotLoaded is { Length: > 0 } why)
            Say(why, why, "cloud-off", error: true);
        else
            Say("Tasarımda teklife girecek ürün yok.", "The design has nothing to offer yet.", "info");
    }
}
