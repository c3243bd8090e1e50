using LocalServer.Catalogue;
using LocalServer.Records;
using LocalServer.Storage;

namespace LocalServer.Documents;

/// <param name="Choices">What was chosen for a product that can be configured: nobody else would know what was sold.</param>
sealed record OfferLine(string Title, string Details, IReadOnlyList<string> Choices, string Picture, int Quantity, decimal Price, decimal Total)
{
    public decimal ListTotal => Price * Quantity;
}

/// <summary>What an offer's document says.</summary>
sealed record OfferContent(
    bool Turkish, string Number, DateTime Date, DateTime? ValidUntil, Person Customer, Address? Address, Person? Seller, Branch Branch,
    IReadOnlyList<OfferLine> Lines, decimal Total, string Currency, string? Notes)
{
    public decimal ListTotal => Lines.Sum(line => line.ListTotal);
    public decimal LinesTotal => Lines.Sum(line => line.Total);

    public static OfferContent Read(RecordStore store, SalesCatalogue products, Proposal proposal)
    {
        var customer = store.Find<Person>(proposal.CustomerId ?? "") ?? new Person();
        var language = customer.SpeaksTurkish ? "TR" : "EN";
        var lines = proposal.ProposalItems.ConvertAll(item =>
        {
            var product = products.Find(item.ProductId, language) ?? new Product { Title = $"{item.ProductId}" };
            return new OfferLine(
                product.Title, string.Join(" · ", product.Code, string.IsNullOrEmpty(item.Notes) ? product.ShortDescription : item.Notes), [.. ChoicesOf(item, products, language)], products.PictureOf(product), item.Quantity, item.Price, item.TotalPrice);
        });
        return new OfferContent(
            customer.SpeaksTurkish, proposal.Code ?? $"{proposal.Id}", proposal.OrderDate, proposal.DueDate, customer,
            store.Of<Address>(customer.Id).LastOrDefault(), store.Find<Person>(proposal.CreatorId ?? ""),
            Branch.All.FirstOrDefault(branch => branch.Id == proposal.StoreId) ?? Branch.All[0], lines,
            proposal.TotalSalesPrice,
            proposal.ProposalItems.Select(item => item.CurrencyCode).FirstOrDefault(code => !string.IsNullOrEmpty(code)) ?? "TRY", proposal.Notes);
    }

    /// <summary>By the names that people saw.</summary>
    static IEnumerable<string> ChoicesOf(ProposalItem item, SalesCatalogue products, string language) =>
        from choice in item.ProposalItemProductSelections ?? []
        let value = products.ValuesOf(item.ProductId, choice.CatalogPropertyId, 0, null, language).FirstOrDefault(value => value.SelectionValue == choice.SelectionValue)
        let property = products.PropertiesOf(item.ProductId, language).FirstOrDefault(property => property.Id == choice.CatalogPropertyId)
        where value is not null
        select property is null ? value.SelectionText : $"{property.Name}: {value.SelectionText}";
}
