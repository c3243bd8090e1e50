/*
 * Deals with offers that the backend has stored. List fetches a customer's offers and either goes
 * straight on to Save, when there are none, or leaves the choice to the dialog. AddProposal turns
 * a stored offer back into rows and one sheet per currency, which the editor then shows. From
 * there an offer goes out by the backend's mail, as a shared PDF address, or as a mail written on
 * this device. The requests run as routines, so the editor or a dialog may have changed by the
 * time an answer comes; the code after each wait has to allow for that.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Shell;

namespace Venmora.Offers;

/// <remarks>Saved proposals: their lists, opening one again, its document and its mail.</remarks>
public sealed partial class OfferSystem
{
    /// <summary>
    /// Turkish whatever the language of the interface. SharePDF puts the address directly behind
    /// it, so the blank at the end has to stay.
    /// </summary>
    const string Greeting =
        "Sayın müşterimiz, bizi tercih ettiğiniz için teşekkür ederiz. Size özel fiyat teklifimizi paylaştığımız linkten indirebilirsiniz. Fiyat Teklifimiz :  ";

    /// <summary>
    /// The newest comes first, as List has sorted them. A failed request leaves the former list
    /// here, and OpenCustomerProposalListPanel shows it without asking the backend.
    /// </summary>
    List<ProposalShortList> proposals = [];

    /// <summary>
    /// Takes the id of a proposal, whereas GET_PROPOSALLIST expects that of a customer under the
    /// same parameter name. The caller has to wait for the request before it reads the result.
    /// </summary>
    static HttpRequest Ask(string path, int proposal) => QVSConnectionPool.Client.Get(path, $"?id={proposal}");

    /// <summary>The offers of the customer who was chosen.</summary>
    public void GetProposalList()
    {
        if (Customer is { Id: { } id })
            Begin(List(id));
    }

    /// <summary>The offers of the open project's customer.</summary>
    public void GetProposalListDesign()
    {
        if (ProjectCustomer is not { Id: { } id } customer)
            return;
        // Comes before the list, because List may go on to Save without another question.
        TakeCustomer(customer);
        Begin(List(id));
    }

    /// <summary>Whoever has no offer yet gets this one; otherwise the user sees first what there is.</summary>
    IEnumerator List(string customer)
    {
        Doing = Texts.Of("Teklifler yükleniyor.", "Loading proposal list.");
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSALLIST, $"?id={customer}");
        // Turns true only once the request has ended, well or badly. If the routine is disposed
        // while it still waits, the finally block runs with false and says that nothing was saved.
        var goesOn = false;
        try
        {
            yield return request;
            goesOn = true;
        }
        finally
        {
            // Whoever has closed the offer may believe that it is saved.
            if (!goesOn)
                Say("Teklif kaydedilmedi.", "The offer has not been saved.", "info");
        }
        // An empty list is a valid answer and leads to Save; only a missing result counts as
        // failure. Trying again starts at SaveOffer, not here.
        if (request.Result<List<ProposalShortList>>() is not { } found)
        {
            var problem = request.Failure("Teklif kaydedilmedi.", "The offer has not been saved.");
            TellCustomer(problem, problem, SaveOffer);
            yield break;
        }
        proposals = [.. found.OrderByDescending(proposal => proposal.OrderDate)];
        // With stored offers the routine ends at the open list without having saved anything.
        if (proposals.Count == 0)
            yield return Save(customer);
        else
            OpenCustomerProposalListPanel();
    }

    internal void OpenCustomerProposalListPanel()
    {
        // Nothing is saved before he has answered.
        Object.World!.Stay();
        customerDialog?.Close();
        // An open dialog is used again and only gets the new list; one that was closed is
        // replaced.
        if (proposalDialog is not { IsOpen: true })
            proposalDialog = new ProposalDialog(this);
        proposalDialog.ShowList(proposals);
    }

    public void GetProposalDetail(int proposalID) => Begin(ShowDetail(proposalID));

    IEnumerator ShowDetail(int id)
    {
        Doing = Texts.Of("Teklif bilgileri yükleniyor.", "Loading proposal.");
        var request = Ask(QVS_URL.GET_PROPOSAL, id);
        yield return request;
        if (request.Result<ProposalDetails>() is not { } details)
        {
            Say("Teklif bilgileri alınamadı.", "The offer cannot be read.", "cloud-off", error: true, () => GetProposalDetail(id));
            yield break;
        }
        // The names have to be in the details before the dialog shows them. It may have been
        // closed during either wait, and then the answer is dropped.
        yield return NameProducts(details);
        if (proposalDialog is { IsOpen: true } dialog)
            dialog.ShowLines(details);
    }

    /// <summary>Stored offers come back with Turkish names. For other languages each product is asked for once.</summary>
    static IEnumerator NameProducts(ProposalDetails stored)
    {
        if (Texts.InTurkish)
            yield break;
        // The code is what the catalogue is asked by, so products without one keep their stored
        // name.
        var products = (stored.ProposalItems ?? [])
            .Select(item => item.Product)
            .OfType<ProductShortDetails>()
            .Where(product => !string.IsNullOrEmpty(product.Code));
        // ToArray creates all requests before the first wait; left lazy, each would be created
        // only when the loop reached it. Rows with the codes A, A and B make two requests.
        var asked = products
            .GroupBy(product => product.Code)
            .Select(alike =>
                (Alike: alike, Request: QVSConnectionPool.Client.Get(QVS_URL.PRODUCT_RETRIEVE, $"?Id={alike.Key}&lang={Texts.Language}"))
            )
            .ToArray();
        foreach (var (alike, request) in asked)
        {
            yield return request;
            // Only the first product of the answer counts. A failed request, an empty list or an
            // empty title leaves the stored name as it is.
            if (request.Result<List<Product>>() is not [{ Title: { Length: > 0 } title } known, ..])
                continue;
            // Writes into the stored offer's own objects, so callers go on with the same details
            // and need no result from here.
            foreach (var product in alike)
                (product.Title, product.Description) = (title, known.Description);
        }
    }

    /// <summary>A saved proposal is on its way. What is added meanwhile comes behind its rows.</summary>
    bool isOpening;

    /// <summary>Brings a saved proposal back into the editor, amounts and discounts as they were.</summary>
    public IEnumerator AddProposal(int proposalID)
    {
        // Negative numbers belong to offers that OpenKept opens; the backend is not asked for
        // them.
        if (proposalID < 0)
        {
            OpenKept(proposalID);
            yield break;
        }
        (page.Waiting.Text, page.Waiting.Busy) = (Texts.Of("Teklif bilgileri yükleniyor.", "Loading proposal."), true);
        ShowRows();
        isOpening = true;
        var request = Ask(QVS_URL.GET_PROPOSAL, proposalID);
        yield return request;
        var answer = request.Result<ProposalDetails>();
        if (answer is not null)
            yield return NameProducts(answer);
        // Reset before the answer is judged, so that failure ends the waiting as well.
        page.Waiting.Busy = isOpening = false;
        if (answer is not { } stored)
        {
            ShowRows();
            Say("Teklif açılamadı.", "The offer cannot be opened.", "cloud-off", error: true, () => TryAgain(proposalID));
            yield break;
        }
        // Only now do the former rows go. Had the request failed, they would still be there, which
        // is why TryAgain may have to ask.
        ClearOffer();
        // The customer's id comes from the nested record or, without one, from the plain field.
        // OriginFor compares it before it tells the origin to anybody.
        opened = (OfferPlace.Read(stored.Description), stored.Customer?.Id ?? stored.CustomerId);
        var lines = (stored.ProposalItems ?? []).Where(item => item.ProductId != 0).Select(LineOf).ToArray();
        // An offer without rows keeps the present currency, so there is at least one sheet and
        // currencies[0] exists.
        var currencies = lines.Select(line => line.CurrencyCode).DefaultIfEmpty(currency).Distinct().ToArray();
        currency = currencies[0];
        foreach (var line in lines)
            AddRow(line);
        var discount = DiscountOf(lines, stored);
        // Others may have stored several currencies in one: each is an offer now, and none of these is stored yet.
        foreach (var sheet in currencies.Select(SheetOf))
        {
            // Runs after the rows were added, so that adding them does not count as a change. All
            // sheets get the same number and discount, which is why DiscountOf must give a share
            // when there are several currencies.
            sheet.Discount = discount;
            sheet.ProposalID = stored.Id;
            sheet.Number = stored.Code ?? $"{stored.Id}";
            sheet.SavedFor = stored.Customer?.Id;
            sheet.BegunEdits = sheet.Edits;
            // With one currency the sheet is as stored. With two, -1 matches no count of edits,
            // and ShowState then says that the offer was set apart by currency.
            sheet.SavedEdits = currencies.Length == 1 ? sheet.Edits : -1;
        }
        ShowCurrency(currency);
        TakeCustomer(stored.Customer);
        Run(DescribeChoices());
    }

    /// <summary>By now somebody may have begun another offer in the empty page.</summary>
    void TryAgain(int proposalID)
    {
        // Starts from the beginning with the same number, and replaces the rows only if the answer
        // comes this time.
        void Open() => Run(AddProposal(proposalID));
        if (!LosesSomething)
            Open();
        else
            Object.World!.Interface.Ask(
                Texts.Of("Kayıtlı teklif açılsın mı?", "Open the saved offer?"),
                Texts.Of("Kaydedilmemiş değişiklikler kaybolur.", "Unsaved changes will be lost."),
                Texts.Of("Vazgeç", "Cancel"),
                Texts.Of("Aç", "Open"),
                Open,
                danger: true
            );
    }

    /// <summary>
    /// Where amounts of several currencies were added up, their sum tells what share was taken off each. 0 stands for a sum that nobody has
    /// stored.
    /// </summary>
    static OfferDiscount DiscountOf(IReadOnlyCollection<OfferSceneItem> lines, ProposalDetails stored)
    {
        // A stored sum of 0 is replaced by the rows' own total, which gives no discount. Rows of
        // 100 and 300 in two currencies with 360 paid are 40 off 400: as 10 percent that leaves 90
        // and 270, whereas the amount of 40 would be taken off each currency in full.
        var (totals, paid) = (OfferTotals.Of(lines), stored.TotalSalesPrice);
        var discount = OfferDiscount.Between(totals, paid == 0 ? totals.Total : paid);
        return lines.DistinctBy(line => line.CurrencyCode).Count() > 1 ? discount.As(percent: true, totals)!.Value : discount;
    }

    /// <summary>What a stored offer comes to, apart for each currency.</summary>
    internal static string PaidFor(ProposalDetails stored)
    {
        var lines = (stored.ProposalItems ?? []).ConvertAll(LineOf);
        // Without rows no currency is known, so the bare stored sum is shown, or TotalPrice where
        // the sales sum is 0.
        if (lines.Count == 0)
            return Numbers.Amount(stored.TotalSalesPrice == 0 ? stored.TotalPrice : stored.TotalSalesPrice);
        var discount = DiscountOf(lines, stored);
        return string.Join(
            " + ",
            lines.GroupBy(line => line.CurrencyCode).Select(same => Numbers.Amount(OfferTotals.Of(same).After(discount), same.Key))
        );
    }

    /// <summary>
    /// Restore comes last because it works on the finished line. Its second argument is what the
    /// catalogue takes off: a price of 100 with a sales price of 80 gives 20, and a missing or zero
    /// sales price gives 0.
    /// </summary>
    static OfferSceneItem LineOf(ProposalItemDetails item) =>
        new OfferSceneItem(OfferedArticle.Of(item))
        {
            Fabrics = LineNotes.Read(item.Notes).Fabrics,
            Selections = item.ProposalItemProductSelections ?? [],
        }.Restore(item, item.Product is { SalesPrice: > 0 and var sale } product ? product.Price - sale : 0);

    /// <summary>Offers the ways to send it.</summary>
    public void OpenSendProposalPanel()
    {
        // A customer cannot save his own offer: what he makes himself he can only write about.
        if (!MayChange && !IsSaved)
        {
            SendOwnMail();
            return;
        }
        List<MenuItem> items =
        [
            new MenuItem(
                MayChange
                    ? Texts.Of("Müşteriye PDF olarak gönder", "Send to the customer as PDF")
                    : Texts.Of("Bana PDF olarak gönder", "Send it to me as PDF"),
                SendProposalMail
            )
            {
                // The backend sends by the proposal's id, so the offer must be saved as it stands,
                // and the customer must be one who gets mail.
                Icon = "document",
                Interactable = IsSaved && GetsMail(Customer),
            },
            new MenuItem(Texts.Of("İleti yaz…", "Write a mail…"), SendOwnMail) { Icon = "edit", Interactable = Lines.Any() },
        ];
        // The summary collects the products of the open design, so it needs some there. It stays
        // disabled while prices are still being fetched; an offer that was never filled from the
        // design does not block it.
        if (tekliflikUrunVarMi)
            items.Add(
                new MenuItem(Texts.Of("Özet yaz…", "Write a summary…"), LegacyShowOffer)
                {
                    Icon = "list-view",
                    Interactable = Lines.Any() && filling is not { Done: false },
                }
            );
        Object.World!.Interface.OpenMenu(page.Mail, [.. items]);
    }

    /// <summary>The rows as they are shown now, in a mail from this device.</summary>
    void SendOwnMail()
    {
        // Whoever cannot save an offer for each currency means all that he has chosen.
        string[] wanted = MayChange || IsSaved ? [currency] : [.. AllLines.Select(line => line.CurrencyCode).Distinct()];
        WriteMail([.. wanted.SelectMany(LinesIn).Select(InMail)], wanted);
    }

    /// <summary>
    /// Shared by the row-by-row mail and the grouped summary. The lines may span several
    /// currencies; the sum is then joined from one amount for each.
    /// </summary>
    void WriteMail(IReadOnlyList<Offer> lines, IReadOnlyList<string> currencies)
    {
        // Sheets and kept number are held in locals because the callbacks may run after the editor
        // has moved on to another offer. For those who may change offers the number is 0, so
        // nothing kept is removed.
        OfferSheet[] mailed = [.. currencies.Select(SheetOf)];
        var kept = MayChange ? 0 : keptAs;
        OutgoingMail.Current.WriteOffer(
            lines,
            string.Join(" + ", currencies.Select(code => Numbers.Amount(PaidIn(code), code))),
            IsSaved && currencies.Count == 1 ? Number : "",
            [.. currencies.SelectMany(SumsInMail)],
            IsAnonymous(Recipient) ? null : Recipient,
            goesOut =>
            {
                // Who cannot save his offer keeps it in the mail.
                if (!MayChange)
                    foreach (var sheet in mailed)
                        sheet.BegunEdits = goesOut ? sheet.Edits : -1;
            },
            () =>
            {
                // Removes the kept copy only for the currencies that this mail contained.
                if (kept != 0)
                    foreach (var code in currencies)
                        Repository.CurrentOrNone?.RemoveOffer(kept, code);
            }
        );
    }

    /// <summary>
    /// The rows' own discounts are already in the totals; the sheet's discount comes on top.
    /// </summary>
    decimal PaidIn(string code) => OfferTotals.Of(LinesIn(code)).After(SheetOf(code).Discount);

    static Offer InMail(OfferSceneItem line)
    {
        // A percentage is named if the row has one. Otherwise a total of 180 against a list amount
        // of 200 names the reduced unit price, and equal amounts add no text.
        var discount =
            line.Discount > 0 ? Texts.InMail($"{Percent(line.Discount)} iskonto", $"{Percent(line.Discount)} discount")
            : line.TotalPrice < line.ListTotal
                ? Texts.InMail(
                    $"indirimli birim fiyat {Numbers.Amount(line.SalesPrice)}",
                    $"reduced unit price {Numbers.Amount(line.SalesPrice)}"
                )
            : "";
        // The unit price is the one before discounts, since the text names the discount;
        // LegacyShowOffer passes SalesPrice instead. HasNoPrice tells a missing price from a real
        // 0.
        return new Offer
        {
            objeninIsmi = line.Name,
            aciklamasi = string.Join(" · ", new[] { line.Code, line.Sizes, line.Finishes, discount }.Where(text => text.Length > 0)),
            birimFiyat = line.Price ?? 0,
            HasNoPrice = line.Price is null,
            adet = line.Quantity,
            tutar = line.TotalPrice,
            liste = line.ListTotal,
            currency = line.CurrencyCode,
        };
    }

    /// <summary>The column of the summary, so that the customer can add it up too.</summary>
    IEnumerable<(string Label, string Amount)> SumsInMail(string code)
    {
        // A list amount of 1000, a total of 900 and 810 paid give four lines: 1000, − 100, 900 and
        // − 90. The 810 is not among them, as WriteMail passes it separately.
        var (totals, paid, discount) = (OfferTotals.Of(LinesIn(code)), PaidIn(code), SheetOf(code).Discount);
        if (totals.List > totals.Total)
        {
            yield return (Texts.InMail("Liste tutarı", "List price"), Numbers.Amount(totals.List, code));
            yield return (Texts.InMail("Ürün indirimi", "Product discounts"), "− " + Numbers.Amount(totals.List - totals.Total, code));
        }
        // Without an overall discount the subtotal would only repeat the final amount.
        if (totals.Total == paid)
            yield break;
        yield return (Texts.InMail("Ara toplam", "Subtotal"), Numbers.Amount(totals.Total, code));
        yield return (
            Texts.InMail("Genel iskonto", "Overall discount") + (discount.Percent ? " " + Percent(discount.Value) : ""),
            "− " + Numbers.Amount(totals.Total - paid, code)
        );
    }

    public void SendProposalMail()
    {
        if (IsSaved)
            SendProposalMail(ProposalID, Customer);
    }

    /// <summary>Has the backend send a stored offer to its customer, also one that is not open here.</summary>
    internal void SendProposalMail(int proposal, CustomerShort? to) => Begin(SendMail(proposal, to), outlasts: true);

    /// <summary>
    /// The customer is used for the messages alone; the request carries nothing but the proposal's
    /// id.
    /// </summary>
    IEnumerator SendMail(int proposal, CustomerShort? to)
    {
        CloseSavePanel();
        Say("Mail gönderiliyor.", "Sending mail.", "mail");
        var request = QVSConnectionPool.Client.Do(QVS_URL.SEND_PROPOSAL, $"?id={proposal}");
        yield return request;
        if (request.Failed)
            Say("Mail gönderilemedi.", "The mail was not sent.", "warning", error: true, () => SendProposalMail(proposal, to));
        else
            Say($"Teklif gönderildi: {to?.Email}", $"The offer was sent to {to?.Email}");
    }

    /// <summary>Has the backend write the document, and hands its address on.</summary>
    public void GetProposalPDF()
    {
        if (IsSaved)
            GetProposalPDF(ProposalID);
    }

    internal void GetProposalPDF(int proposal) => Begin(SharePDF(proposal), outlasts: true);

    IEnumerator SharePDF(int proposal)
    {
        Doing = Texts.Of("Teklif PDF'i hazırlanıyor.", "Preparing proposal PDF.");
        var request = Ask(QVS_URL.GET_PROPOSALPDF, proposal);
        yield return request;
        // An empty address is treated like a failed request, so that no greeting without a link is
        // shared.
        if (request.Result<string>() is { Length: > 0 } address)
            Device.Current.Sharing.Share(Greeting + address);
        else
            Say("Teklif PDF'i hazırlanamadı.", "The PDF cannot be prepared.", "cloud-off", error: true, () => GetProposalPDF(proposal));
    }

    /// <summary>Says beside the back button what is open, and which ways to send it there are.</summary>
    void ShowState()
    {
        var pdf = page.PDF.Need<Button>();
        (pdf.Interactable, page.PDF.Shown) = (IsSaved, IsSaved || MayChange);
        // Counts the rows of all currencies, so the button also works when the shown one is empty.
        page.Mail.Need<Button>().Interactable = AllLines.Any();
        // The order matters: a stored number without any edit since opening, yet not saved, means
        // an offer split by AddProposal. An offer that was kept here is excluded from that case
        // and counts as changed.
        var about =
            IsSaved ? Texts.Of("Kaydedildi", "Saved")
            : ProposalID == 0 ? Texts.Of("Kaydedilmedi", "Not saved")
            : Sheet.Edits == Sheet.BegunEdits && !Sheet.IsSaved && keptAs == 0
                ? Texts.Of("Para birimine göre ayrıldı, kaydedilmedi", "Apart by currency, not saved yet")
            : Texts.Of("Değişti, yeniden kaydedilmedi", "Changed since it was saved");
        if (!MayChange)
            about = "";
        // Comes last, so that running work is shown even to those who see no saved state.
        if (Doing.Length > 0)
            about = Doing;
        page.Name(Texts.Of("Teklif", "Offer") + (Number.Length > 0 ? " " + Number : ""), about);
        page.Summary.ShowCustomer(Recipient);
        page.Summary.ShowsDiscount = MayChange && DiscountVisible;
        page.Summary.Hide.Shown = MayChange;
        // Where the project has a customer, the offer is for that one and cannot be given another
        // here.
        page.Summary.Edit.Shown = MayChange && ProjectCustomer is null;
    }
}
