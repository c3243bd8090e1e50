using LocalServer.Catalogue;
using LocalServer.Records;
using LocalServer.Storage;

namespace LocalServer.Documents;

/// <param name="Choices">What was chosen for a product that can be configured: nobody else would know what was sold.</param>
sealed record OfferLine(
    string Title,
    string Details,
    IReadOnlyList<string> Choices,
    string Picture,
    int Quantity,
    decimal Price,
    decimal Total,
    string Currency
)
{
    public decimal ListTotal => Price * Quantity;
}

/// <summary>What the lines in one currency come to.</summary>
sealed record OfferSum(string Currency, decimal ListTotal, decimal LinesTotal, decimal Total);

/// <summary>What an offer's document says.</summary>
sealed record OfferContent(
    bool Turkish,
    string Number,
    DateTime Date,
    DateTime? ValidUntil,
    Person Customer,
    Address? Address,
    Person? Seller,
    Branch Branch,
    IReadOnlyList<OfferLine> Lines,
    IReadOnlyList<OfferSum> Sums,
    string? Notes
)
{
    public static OfferContent Read(RecordStore store, SalesCatalogue products, Proposal proposal)
    {
        var customer = store.Find<Person>(proposal.CustomerId ?? "") ?? new Person();
        var language = customer.SpeaksTurkish ? "TR" : "EN";
        var lines = proposal.ProposalItems.ConvertAll(item =>
        {
            var product = products.Find(item.ProductId, language) ?? new Product { Title = $"{item.ProductId}" };
            return new OfferLine(
                product.Title,
                string.Join(" · ", NotesIn(item.Notes, product, products, language).Prepend(product.Code).Where(text => text.Length > 0)),
                [.. ChoicesOf(item, products, language)],
                products.PictureOf(product),
                item.Quantity,
                item.Price,
                item.TotalPrice,
                string.IsNullOrEmpty(item.CurrencyCode) ? "TRY" : item.CurrencyCode
            );
        });
        return new OfferContent(
            customer.SpeaksTurkish,
            proposal.Code ?? $"{proposal.Id}",
            proposal.OrderDate,
            proposal.DueDate,
            customer,
            AddressOf(store, customer, proposal),
            store.Find<Person>(proposal.CreatorId ?? ""),
            Branch.All.FirstOrDefault(branch => branch.Id == proposal.StoreId) ?? Branch.All[0],
            lines,
            [.. SumsOf(lines, proposal.TotalSalesPrice)],
            proposal.Notes
        );
    }

    /// <summary>That of the project that was offered: an offer names it first. The address of one that has gone is called so too.</summary>
    static Address? AddressOf(RecordStore store, Person customer, Proposal proposal)
    {
        var offered = (proposal.Description ?? proposal.Title ?? "").Split(" · ")[0];
        var project = store.All<Project>().FindLast(project => project.CustomerId == customer.Id && project.ProjectName == offered);
        var addresses = store.Of<Address>(customer.Id);
        return addresses.Find(address => address.Id == project?.CustomerAddressId)
            ?? addresses.FindLast(address => address.AddressTitle == offered)
            ?? addresses.LastOrDefault();
    }

    /// <summary>
    /// Where somebody has added up several currencies, the sum tells what share was taken off each. Some programs store none: 0 takes
    /// nothing off.
    /// </summary>
    static IEnumerable<OfferSum> SumsOf(List<OfferLine> lines, decimal paid)
    {
        var (currencies, all) = (lines.GroupBy(line => line.Currency).ToList(), lines.Sum(line => line.Total));
        if (currencies.Count == 0)
            return [new OfferSum("TRY", 0, 0, paid)];
        if (paid == 0)
            paid = all;
        return currencies.Select(same =>
        {
            var total = same.Sum(line => line.Total);
            return new OfferSum(
                same.Key,
                same.Sum(line => line.ListTotal),
                total,
                currencies.Count == 1 ? paid
                    : all == 0 ? 0
                    : Math.Round(total * paid / all, 2, MidpointRounding.AwayFromZero)
            );
        });
    }

    /// <summary>
    /// The size, from the notes where it is another than the catalogue's, and the fabrics, which stand there by their Turkish names.
    /// </summary>
    static IEnumerable<string> NotesIn(string? notes, Product product, SalesCatalogue products, string language)
    {
        var parts = (notes ?? "").Split(" · ", StringSplitOptions.RemoveEmptyEntries);
        if (!parts.Any(part => part.EndsWith(" cm", StringComparison.Ordinal)))
            yield return product.ShortDescription;
        foreach (var part in parts)
            yield return string.Join(", ", part.Split(", ").Select(text => products.Say(text, language)));
    }

    /// <summary>By the names that people saw.</summary>
    static IEnumerable<string> ChoicesOf(ProposalItem item, SalesCatalogue products, string language) =>
        from choice in item.ProposalItemProductSelections ?? []
        let value = products.FindValue(item.ProductId, choice.CatalogPropertyId, choice.SelectionValue, language)
        let property = products.PropertiesOf(item.ProductId, language).FirstOrDefault(property => property.Id == choice.CatalogPropertyId)
        where value is not null || !string.IsNullOrEmpty(choice.SelectionValue)
        // Somebody may have put on what is not offered there.
        let text = value?.SelectionText ?? products.Find(choice.SelectionValue, language)?.Title ?? choice.SelectionValue
        select property is null ? text : $"{property.Name}: {text}";
}
