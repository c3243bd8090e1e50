/*
 * Shows a customer's stored offers in one dialog that switches between two views: the list of
 * offers and the lines of a single one. The constructor builds the dialog once; ShowList and
 * ShowLines then refill the same content, and both go through Clear, which sets the open offer and
 * the buttons that suit the view. Clicking a card asks the OfferSystem for that offer's details,
 * and the back button asks it for the list again. Loading, saving, printing and mailing are the
 * OfferSystem's work; this class only displays what it is handed.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>"CustomerProposalListPanel": the offers that a customer has, and the lines of one of them.</summary>
sealed class ProposalDialog
{
    readonly OfferSystem offer;
    readonly SceneObject dialog,
        content,
        back,
        save,
        document,
        mail;
    readonly Text title,
        line;
    readonly Loading waiting = new();
    /// <summary>
    /// Null while the list is shown, otherwise the offer whose lines are shown. The PDF and mail
    /// buttons read it when clicked, not when they are built, so it must be set whenever they are
    /// visible.
    /// </summary>
    ProposalDetails? open;

    public ProposalDialog(OfferSystem offer)
    {
        this.offer = offer;
        content = new SceneObject("ProposalContent", new Column());
        var head = Ui.Row(
            "Head",
            8,
            Ui.IconButton(
                    "BackToProposalListButton",
                    "back",
                    Texts.Of("Tekliflere dön", "Back to the offers"),
                    offer.OpenCustomerProposalListPanel,
                    Ui.Small
                )
                .Keep(out back),
            Ui.Label("Title", "", TextStyle.Title).Keep(out title).Sized(grow: 1)
        );
        dialog = offer.Object.World!.Interface.Dialog(
            "CustomerProposalListPanel",
            560,
            Close,
            head,
            Ui.Label("Line", "", colour: Palette.Ink2, lines: 0).Keep(out line),
            new SceneObject("List", new ScrollView { KeepsBarFree = true, Overhang = 4 }, waiting)
            {
                Rect =
                {
                    MinHeight = 120,
                    MaxHeight = 320,
                    Yields = true,
                },
                Children = { content },
            },
            Ui.Gap(8),
            new SceneObject("Buttons", new Row { Spacing = 8 }).With(
                Ui.Button("StoredPDF", "PDF", ButtonKind.Quiet, "document", () => offer.GetProposalPDF(open!.Id)).Keep(out document),
                Ui.Button("SendStored", Texts.Of("E-posta gönder", "Send by mail"), ButtonKind.Quiet, "mail", () =>
                        offer.SendProposalMail(open!.Id, open.Customer)
                    )
                    .Keep(out mail),
                Ui.Space(),
                Ui.Button("Cancel", Texts.Of("Kapat", "Close"), clicked: Close),
                Ui.Button(
                        "SaveNew",
                        Texts.Of("Yeni teklif olarak kaydet", "Save as a new offer"),
                        ButtonKind.Primary,
                        "save",
                        offer.SaveProposalDesign
                    )
                    .Keep(out save)
            )
        );
    }

    /// <summary>
    /// Asks the scene object itself, so no separate flag has to be kept in step when the dialog is
    /// destroyed.
    /// </summary>
    public bool IsOpen => dialog.Exists();

    /// <summary>Says over the list what is being waited for; nothing any more when that is empty.</summary>
    public void Wait(string what)
    {
        // An answer or a message may come after the user has closed the dialog; then there is
        // nothing left to write on.
        if (IsOpen)
            (waiting.Text, waiting.Busy) = (what, what.Length > 0);
    }

    /// <summary>
    /// Switches the view: null prepares for the list, an offer for its lines. Saving as a new offer
    /// is possible only from the list, while back, PDF and mail need an open offer; mail also needs
    /// a customer for whom GetsMail holds.
    /// </summary>
    void Clear(ProposalDetails? shown)
    {
        open = shown;
        back.Shown = shown is not null;
        document.Shown = shown is not null;
        mail.Shown = shown is not null && OfferSystem.GetsMail(shown.Customer);
        save.Shown = shown is null;
        foreach (var old in content.Children)
            old.Destroy();
    }

    public void ShowList(IEnumerable<ProposalShortList> proposals)
    {
        // Has to run before the cards are added, since it destroys whatever the content holds.
        Clear(null);
        title.Content = Texts.Of("Bu müşterinin teklifleri var", "This customer has offers");
        line.Content = Texts.Of("Eskileri değişmeden kalır.", "The earlier ones stay as they are.");
        foreach (var proposal in proposals)
            content.Children.Add(ProposalListCardMapper(proposal));
    }

    public void ShowLines(ProposalDetails proposal)
    {
        Clear(proposal);
        // An offer without a code is named by its id: with no code and id 42 the title ends in 42.
        // The cards of the list do the same.
        title.Content = Texts.Of("Teklif ", "Offer ") + (proposal.Code ?? $"{proposal.Id}");
        line.Content = Texts.Of("Satış fiyatı ", "Sale price ") + OfferSystem.PaidFor(proposal);
        // Items without a product are left out, so fewer rows may appear than the offer has items;
        // an offer without an item list shows none.
        foreach (var item in proposal.ProposalItems ?? [])
            if (item.Product is not null)
                content.Children.Add(ProposalCardMapper(item));
    }

    public SceneObject ProposalListCardMapper(ProposalShortList proposal)
    {
        var button = new Button { Kind = ButtonKind.Row, Radius = 8 };
        button.Clicked += () => offer.GetProposalDetail(proposal.Id);
        // Place, creator and store may each be missing; empty ones are filtered out before
        // joining, so no stray dots appear between the names.
        string?[] about = [OfferPlace.Of(proposal), proposal.Creator?.FullName, proposal.Store?.Name];
        return new SceneObject("Proposal", button, new Row { Padding = (8, 0), Spacing = 12 })
        {
            Rect = { Height = 56 },
            Children =
            {
                Ui.Label("ProposalID", proposal.Code ?? $"{proposal.Id}", TextStyle.Body.Medium).Sized(width: 96),
                Ui.Column(
                        "Words",
                        0,
                        Ui.Label("CustomerName", proposal.Customer?.FullName ?? ""),
                        Ui.Label(
                            "CreaterName",
                            string.Join(" · ", about.Where(name => !string.IsNullOrEmpty(name))),
                            TextStyle.Compact,
                            Palette.Ink2
                        )
                    )
                    .Sized(grow: 1),
                Ui.Label("ProposalDate", Dates.Exact(proposal.OrderDate), TextStyle.Compact, Palette.Ink2),
                Ui.Icon("chevron-right", 18, Palette.Ink3),
            },
        };
    }

    public static SceneObject ProposalCardMapper(ProposalItemDetails item) =>
        new("ProposalItem", new Row { Padding = (8, 0), Spacing = 12 })
        {
            Rect = { Height = 40 },
            Children =
            {
                Ui.Amount("Quantity", $"{item.Quantity}").Sized(width: 40),
                Ui.Label("ProductName", item.Product?.Title ?? "").Sized(grow: 1),
                Ui.Label("ProductCode", item.Product?.Code ?? "", TextStyle.Compact, Palette.Ink2),
            },
        };

    /// <summary>
    /// May be called again after the dialog has gone; the second call does nothing.
    /// </summary>
    public void Close()
    {
        if (IsOpen)
            dialog.Destroy();
    }
}
