/*
 * Saves, lists, shows and mails offers, and serves them as PDF. Save creates or changes a proposal
 * and answers with Details, as the get call does, while List gives a shorter form for whichever
 * filter its route passes. Send draws the document and hands it to Letters, together with the
 * address that AddressOf builds. That address leads to the PDF route, which finds the proposal by
 * its document key and draws it again from the stored data.
 */
using LocalServer.Accounts;
using LocalServer.Documents;
using LocalServer.Http;
using LocalServer.Outbox;
using LocalServer.Records;
using Microsoft.AspNetCore.Builder;

namespace LocalServer.Sales;

static class ProposalCalls
{
    public static void Map(Api api)
    {
        api.Post<Proposal>("/api/Proposal/add", Save);
        api.Get("/api/Proposal/get", call => Details(call, call.Proposal(call.Number("id"))));
        api.Get("/api/Proposal/ProposalByCustomer", call => List(call, proposal => proposal.CustomerId == call.Text("id")));
        // Staff get the offers that they have made, customers those that were made for them.
        api.Get("/api/Proposal/MyProposals", call =>
            List(call, proposal => call.Caller.Id == (call.Caller.IsStaff ? proposal.CreatorId : proposal.CustomerId))
        );
        api.Get("/api/Proposal/SendProposal", Send);
        api.Get("/api/proposal/GetProposalPDF", call => AddressOf(call, call.Proposal(call.Number("id"))));
        api.Routes.MapGet("/proposals/{key}.pdf", context =>
        {
            // Everything needed from the store is read inside Run. The drawing comes after it and
            // works on that content alone.
            var content = api.Database.Run(store =>
            {
                var proposal = store.Of<Proposal>((string)context.Request.RouteValues["key"]!).FirstOrDefault()
                    ?? throw Failure.NotFound("offer");
                return OfferContent.Read(store, api.Products, proposal);
            });
            return Answers.WriteBytes(context, "application/pdf", OfferDocument.Draw(content));
        });
    }

    static string AddressOf(Call call, Proposal proposal) => $"{call.Host}/proposals/{proposal.DocumentKey}.pdf";

    static object Save(Call call, Proposal sent)
    {
        // A caller who is not staff becomes the customer himself, whatever customer was sent.
        var customer = call.Store.Find<Person>(call.Caller.IsStaff ? sent.CustomerId ?? "" : call.Caller.Id)
            ?? throw Failure.NotFound("customer");
        Proposal proposal;
        if (sent.Id == 0)
        {
            var id = call.Store.NextId<Proposal>();
            // The code is the year and the id with at least four digits, so the id 37 ends in
            // "-0037". The document key is made only here; later saves leave it alone, so an
            // address already given to a customer stays valid.
            proposal = new Proposal
            {
                Id = id,
                Code = $"{DateTime.Now.Year}-{id:0000}",
                OrderDate = DateTime.Now,
                StoreId = call.Caller.StoreId,
                DocumentKey = Guid.NewGuid().ToString("N"),
            };
            proposal.Created(call.Caller);
        }
        else
        {
            // This lookup also admits the customer. The check after it leaves his id out of the
            // question, so being the customer is not enough to change the offer.
            proposal = call.Proposal(sent.Id);
            // The customer reads an offer; changing it is for those who make offers.
            if (!call.Caller.MayOpen(proposal.StoreId, proposal.CreatorId))
                throw Failure.Forbidden();
            proposal.Changed(call.Caller);
        }

        // New and changed offers take the same members from here on. Approval, order date and
        // store are not among them, so sending them has no effect.
        proposal.Title = sent.Title;
        proposal.CustomerId = customer.Id;
        proposal.TotalPrice = sent.TotalPrice;
        proposal.TotalSalesPrice = sent.TotalSalesPrice;
        proposal.DueDate = sent.DueDate;
        // An empty code keeps the present one, which for a new offer is the one generated above.
        proposal.Code = string.IsNullOrEmpty(sent.Code) ? proposal.Code : sent.Code;
        proposal.Description = sent.Description;
        proposal.Notes = sent.Notes;
        proposal.ProposalItems = sent.ProposalItems;
        // Reserves the ids of all lines in one go: if the first is 50, three lines get 50, 51 and
        // 52. An offer without lines still asks for one id.
        var first = call.Store.NextId<ProposalItem>(Math.Max(1, sent.ProposalItems.Count));
        foreach (var (index, item) in proposal.ProposalItems.Index())
        {
            // Lines are numbered anew at each save, so nothing should hold on to a line's id.
            item.Id = first + index;
            item.ProposalId = proposal.Id;
            item.DisplayOrder = index;
            // Clears any product that came with the line before the offer is stored. Details looks
            // it up again for the answer.
            item.Product = null;
        }
        call.Store.Put(proposal);
        return Details(call, proposal);
    }

    /// <summary>
    /// Writes the products into the proposal's own lines, so call it after storing, not before. A
    /// product that the catalogue no longer has becomes null.
    /// </summary>
    static object Details(Call call, Proposal proposal)
    {
        foreach (var item in proposal.ProposalItems)
            item.Product = call.Products.Find(item.ProductId) is { } product ? call.Reachable(product) : null;
        return new
        {
            proposal.Id,
            proposal.Title,
            proposal.CustomerId,
            proposal.TotalPrice,
            proposal.TotalSalesPrice,
            proposal.OrderDate,
            proposal.DueDate,
            proposal.Code,
            proposal.Description,
            proposal.Notes,
            proposal.CreateDate,
            proposal.CreatorId,
            proposal.ModifyDate,
            proposal.ModifierId,
            proposal.IsApproved,
            Customer = Customer(call, proposal),
            proposal.ProposalItems,
        };
    }

    /// <summary>
    /// The filter only narrows the list; MayOpen still decides for each offer. Asking for another
    /// customer's id therefore gives just those that the caller may open. A creator, customer or
    /// store that is not found becomes null and does not drop the offer.
    /// </summary>
    static object List(Call call, Func<Proposal, bool> wanted) =>
        call
            .Store.All<Proposal>()
            .Where(proposal => wanted(proposal) && call.MayOpen(proposal))
            .OrderByDescending(proposal => proposal.OrderDate)
            .Select(proposal => new
            {
                proposal.Id,
                proposal.Title,
                proposal.CustomerId,
                proposal.TotalPrice,
                proposal.TotalSalesPrice,
                proposal.OrderDate,
                proposal.DueDate,
                proposal.Code,
                proposal.Description,
                isApproved = proposal.IsApproved,
                Customer = Customer(call, proposal),
                Creator = call.Store.Find<Person>(proposal.CreatorId ?? "") is { } maker
                    ? new
                    {
                        maker.Id,
                        Name = maker.FirstName,
                        maker.FullName,
                    }
                    : null,
                Store = Branch.All.FirstOrDefault(branch => branch.Id == proposal.StoreId),
            });

    static object? Customer(Call call, Proposal proposal) =>
        call.Store.Find<Person>(proposal.CustomerId ?? "") is { } customer
            ? new
            {
                customer.Id,
                customer.FirstName,
                customer.LastName,
                customer.FullName,
                customer.Corporate,
                customer.Email,
                customer.Phone,
                customer.PhoneMobile,
                customer.LoyaltyCardId,
            }
            : null;

    static object Send(Call call)
    {
        var proposal = call.Proposal(call.Number("id"));
        // Checked before the document is drawn, so that nothing is drawn or handed to Letters for
        // a customer whom no mail can reach.
        if (call.Store.Find<Person>(proposal.CustomerId ?? "") is not { } customer || !Letters.CanReach(customer))
            throw new Failure(409, "The customer has no e-mail address that a mail can reach.");
        var document = OfferDocument.Draw(OfferContent.Read(call.Store, call.Products, proposal));
        // The letter gets both the drawn document and its address. The document shows the offer as
        // it is now, while the address shows it as it is when opened.
        Letters.Offer(call.Store, customer, proposal.Code ?? "", AddressOf(call, proposal), document);
        return "True";
    }
}
