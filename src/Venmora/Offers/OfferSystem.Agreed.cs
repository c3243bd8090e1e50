using Engine;
using Venmora.Backend;

namespace Venmora.Offers;

/// <remarks>What was agreed on with a project's customer holds for the next offer of the design too, when the room has changed.</remarks>
public sealed partial class OfferSystem
{
    /// <summary>Whoever has had so many offers since waits for no older ones.</summary>
    const int MostAsked = 12;

    /// <summary>That of the stored offer that is open, and for whom it was.</summary>
    OfferOrigin? opened;
    string? openedFor;

    /// <summary>Absent where the backend has no project.</summary>
    OfferOrigin? Origin
    {
        get
        {
            if (opened is not null || ProjectCustomer is null)
                return opened;
            var session = Repository.Current;
            string?[] names = [session.SelectedProject!.ProjectName, session.SelectedRoom?.Description];
            return new(
                string.Join(" · ", names.Where(name => !string.IsNullOrWhiteSpace(name))),
                Math.Max(0, session.SelectedDesign?.Id ?? 0)
            );
        }
    }

    /// <summary>Nobody reads how somebody else's project is called.</summary>
    OfferOrigin? OriginFor(string? customer) => opened is null || openedFor == customer ? Origin : null;

    /// <summary>The latest stored offer of the open design in each currency; absent when the backend cannot tell.</summary>
    async Steps<List<ProposalDetails>?> FindAgreed()
    {
        if (!MayChange || ProjectCustomer is not { } customer || Origin is not { } design)
            return [];
        var list = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSALLIST, $"?id={customer.Id}");
        await list;
        if (list.Result<List<ProposalShortList>>() is not { } known)
            return null;
        bool IsOfDesign(string? description) => OfferOrigin.Read(description)?.IsOf(design) == true;
        // A backend's list may leave the descriptions out.
        var told = known.Exists(proposal => proposal.Description is not null);
        var latest = known
            .Where(proposal => !told || IsOfDesign(proposal.Description))
            .OrderByDescending(proposal => proposal.OrderDate)
            .Take(MostAsked);
        var asked = latest.Select(proposal => Ask(QVS_URL.GET_PROPOSAL, proposal.Id)).ToArray();
        foreach (var request in asked)
            await request;
        if (asked.Any(request => request.Failed))
            return null;
        var found = asked
            .Select(request => request.Result<ProposalDetails>())
            .OfType<ProposalDetails>()
            .Where(stored => IsOfDesign(stored.Description) && stored.ProposalItems is { Count: > 0 })
            .DistinctBy(stored => stored.ProposalItems![0].CurrencyCode)
            .ToList();
        foreach (var stored in found)
            await NameProducts(stored);
        return found;
    }

    /// <summary>Gives the products of the design the prices, discounts and numbers that they had.</summary>
    static void TakeAgreed(List<OfferSceneItem> lines, List<ProposalDetails> agreed)
    {
        // Only the latest one that says something of a product counts.
        var open = lines.ToList();
        foreach (var stored in agreed)
        {
            var (origin, known) = (OfferOrigin.Read(stored.Description)!, RowsOf(stored).Where(line => line.IsInDesign).ToArray());
            // Whoever has another fabric put on a sofa keeps its discount. One that comes beside it has none.
            var altered = Array.FindAll(known, old => !lines.Exists(old.IsSame));
            open.RemoveAll(line =>
            {
                var before = Array.Find(known, line.IsSame) ?? origin.WithoutAny(line) ?? Array.Find(altered, line.IsSameProduct);
                if (before is not null)
                    line.TakeAgreed(before);
                return before is not null;
            });
        }
    }

    /// <summary>What stands in this room and is not offered in any currency.</summary>
    IEnumerable<OfferSceneItem> NotOffered =>
        sheets
            .Values.SelectMany(sheet => sheet.LeftOut)
            .Select(one => one.Line)
            .OfType<OfferSceneItem>()
            .Where(line => line.Product.Exists());

    /// <summary>What the offer in a currency says of itself. It speaks for those in which nothing is left, too.</summary>
    string Describe(OfferOrigin origin, string code) =>
        origin.Write(
            LinesIn(code),
            SheetOf(code).Discount,
            sheets.Where(sheet => sheet.Key == code || !LinesIn(sheet.Key).Any()).SelectMany(sheet => sheet.Value.LeftOut)
        );

    void LeaveOut(IEnumerable<OfferSceneItem> lines)
    {
        foreach (var line in lines)
            SheetOf(line.CurrencyCode).LeftOut.Add(new(line.Mark, line.InDesign, line));
    }

    void PutBack()
    {
        var lines = NotOffered.Select(line => LineOfPart(line.Product!).Standing(line.InDesign)).ToList();
        foreach (var sheet in sheets.Values)
            sheet.LeftOut.Clear();
        foreach (var line in lines)
            line.Count(line.InDesign);
        Add(lines, currency);
        Run(DescribeChoices());
    }

    /// <summary>
    /// Gives the whole the discounts that it had, unless somebody has typed another one meanwhile. Returns the rows that did not come from
    /// the design.
    /// </summary>
    List<OfferSceneItem> TakeRest(List<ProposalDetails> agreed)
    {
        List<OfferSceneItem> added = [];
        foreach (var stored in agreed)
        {
            var rows = RowsOf(stored);
            foreach (var (row, item) in rows.Zip(stored.ProposalItems!.Where(item => item.ProductId != 0)))
                if (!row.IsInDesign)
                    added.Add(RenewedLineOf(item, row));
            var sheet = SheetOf(rows[0].CurrencyCode);
            if (sheet.Discount.Value == 0)
                sheet.Discount = DiscountOf(rows, stored);
        }
        return added;
    }
}
