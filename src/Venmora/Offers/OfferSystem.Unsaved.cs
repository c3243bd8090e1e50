using System.Collections;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Offers;

/// <remarks>
/// What nobody had saved when the desktop ended. It lies among the projects of this device, until somebody saves or removes it.
/// </remarks>
public sealed partial class OfferSystem
{
    /// <summary>The number by which this device knows the open offer; 0 where it doesn't.</summary>
    int keptAs;

    /// <summary>The program is ended from outside, and nobody can be asked about the open offer.</summary>
    public void KeepChanges()
    {
        if (LosesSomething && Repository.CurrentOrNone is { } session)
            KeepHere(session);
    }

    void KeepHere(Repository session)
    {
        if (keptAs == 0)
            keptAs = -Random.Shared.Next(1, int.MaxValue);
        session.KeepOffer(
            new ProjectVM
            {
                Id = keptAs,
                ProjectName = PlaceFor(Recipient?.Id),
                CustomerName = Recipient?.FullName,
                UnsavedOffers = [.. AllLines.GroupBy(line => line.CurrencyCode).Where(same => !SheetOf(same.Key).IsSaved).Select(Kept)],
            }
        );
    }

    ProposalDetails Kept(IGrouping<string, OfferSceneItem> lines)
    {
        var sheet = SheetOf(lines.Key);
        return new()
        {
            Id = sheet.ProposalID,
            Code = sheet.Number,
            Customer = Recipient,
            Unanswered = sheet.Unanswered,
            TypedDiscount = sheet.Discount,
            ProposalItems = [.. lines.Select(line => line.ToDetails())],
        };
    }

    /// <summary>Brings an offer of this device back into the editor.</summary>
    void OpenKept(int id)
    {
        ClearOffer();
        var kept = Repository.Current.FindLocalProject(id);
        foreach (var stored in kept?.UnsavedOffers ?? [])
        {
            if (stored.ProposalItems is not { Count: > 0 } items)
                continue;
            var lines = items.ConvertAll(LineOf);
            foreach (var (line, item) in lines.Zip(items))
            {
                // Nobody has said that it costs nothing.
                if (item is { Price: 0, Product.SalesPrice: null })
                    line.At(null);
                AddRow(line);
            }
            var sheet = SheetOf(currency = lines[0].CurrencyCode);
            (sheet.Discount, sheet.ProposalID, sheet.Number) = (
                stored.TypedDiscount ?? DiscountOf(lines, stored),
                stored.Id,
                stored.Code ?? ""
            );
            sheet.Unanswered = stored.Unanswered;
            opened = (kept!.ProjectName, stored.Customer?.Id);
            Customer = stored.Customer is { Id.Length: > 0 } known ? known : null;
        }
        keptAs = id;
        ShowCurrency(currency);
        Run(DescribeChoices());
        Run(FindProducts());
    }

    /// <summary>The present server may know by another number what was offered, or know it by now.</summary>
    IEnumerator FindProducts()
    {
        foreach (var same in AllLines.Where(line => line is { ProductId: 0, Code.Length: > 0 }).GroupBy(line => line.Code).ToArray())
        {
            var product = new ObjectProperties { kodu = same.Key };
            yield return product.AskDetails();
            foreach (var line in same)
                line.Article = line.Article with { ProductId = product.ProductId };
        }
    }
}
