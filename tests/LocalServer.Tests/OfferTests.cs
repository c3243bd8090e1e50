/*
 * Drives a running server over HTTP and SMTP to check offers, the mails they cause, and tasks. The
 * tests share one fixture, with callers for staff, a customer and nobody in particular, so records
 * and mails left by one test are still there for the next. NewOffer posts the offer that several
 * tests start from. The test of project addresses needs no server: it fills a database of its own
 * in a temporary folder and calls OfferContent directly.
 */
using System.Net.Mail;
using LocalServer.Catalogue;
using LocalServer.Documents;
using LocalServer.Records;
using LocalServer.Storage;

namespace LocalServer.Tests;

[Collection(RunningServer.Name)]
public class OfferTests(ServerFixture fixture)
{
    Caller Staff => fixture.Staff;

    /// <summary>
    /// Posts an offer of two pieces at 48900, so 97800 in all, with a sales total of 90000.25 that
    /// differs from it. Returns the Id the server gave, and hands back the customer's Id so that
    /// callers can ask for that customer's offers.
    /// </summary>
    int NewOffer(out string customer)
    {
        customer = (string)Staff.Get("/api/customer/FindByEmail/?id=selin@aksoy.example").Result["Id"]!;
        return (int)
            Staff
                .Post(
                    "/api/Proposal/add",
                    new
                    {
                        Title = "Teklif",
                        CustomerId = customer,
                        TotalPrice = 97800,
                        TotalSalesPrice = 90000.25m,
                        ProposalItems = new[]
                        {
                            new
                            {
                                ProductId = 1002,
                                Quantity = 2,
                                Price = 48900,
                                SalesPrice = 48900,
                                TotalPrice = 97800,
                                CurrencyCode = "TRY",
                            },
                        },
                    }
                )
                .Result["Id"]!;
    }

    [Fact]
    public void An_offer_is_listed_opened_and_replaced()
    {
        var id = NewOffer(out var customer);
        // Other tests add offers for the same customer to the shared server, so index 0 holds this
        // one only if the newest comes first.
        Assert.Equal(id, (int)Staff.Get($"/api/Proposal/ProposalByCustomer/?id={customer}").Result[0]!["Id"]!);
        Assert.Equal("Selin Aksoy", (string?)Staff.Get("/api/Proposal/MyProposals/").Result[0]!.SelectToken("Customer.FullName"));

        // The Id makes this post replace the stored offer instead of adding another.
        Staff
            .Post(
                "/api/Proposal/add",
                new
                {
                    Id = id,
                    CustomerId = customer,
                    TotalSalesPrice = 5,
                    ProposalItems = new[] { new { ProductId = 2001, Quantity = 1 } },
                }
            )
            .Expect();
        var offer = Staff.Get($"/api/Proposal/get/?id={id}").Result;
        // TotalPrice was left out of the second post, so it must read 0 and not keep the 97800 of
        // the first.
        Assert.Equal((5m, 0m), ((decimal)offer["TotalSalesPrice"]!, (decimal)offer["TotalPrice"]!));
        // Exactly one item may remain: the line for product 1002 has to go, not be joined by the
        // new one.
        Assert.Equal(Article.LightOakPanel, (string?)Assert.Single(offer["ProposalItems"]!).SelectToken("Product.Code"));
    }

    [Fact]
    public void An_offer_reaches_its_customer_with_the_document()
    {
        var id = NewOffer(out _);
        Staff.Get($"/api/Proposal/SendProposal/?id={id}").Expect();

        // Earlier tests may have mailed the same address, so the last match is taken.
        var mail = fixture.Server.Outbox.Last(message => message.To.Contains("selin@aksoy.example"));
        // A PDF file starts with these four characters, which is enough to tell it from an error
        // page.
        Assert.StartsWith("%PDF", fixture.Nobody.Get($"/outbox/{mail.Id}/files/0").Text);
        var address = (string)Staff.Get($"/api/proposal/GetProposalPDF/?id={id}").Result!;
        // The customer opens the document from the mail, so the mail must carry the same address
        // that staff are given, and that address must work for Nobody too.
        Assert.Contains(address, mail.Text);
        Assert.StartsWith("%PDF", fixture.Nobody.Get(address).Text);
    }

    /// <summary>
    /// Address 7 is reached by its own title in the description, by the project name "Kır Evi (2)"
    /// whose CustomerAddressId is 7, or by the offer's title when there is no description. In the
    /// last case nothing matches, and the result is address 8, which has the higher Id and was
    /// stored last.
    /// </summary>
    [Theory]
    [InlineData("Vesk Teklif", "Kır Evi · Salon", "Dere Yolu 3")]
    [InlineData("Vesk Teklif", "Kır Evi (2) · Salon", "Dere Yolu 3")]
    [InlineData("Kır Evi", null, "Dere Yolu 3")]
    [InlineData("Vesk Teklif", null, "Çarşı 1")]
    public void The_document_has_the_address_of_the_project_that_was_offered(string title, string? description, string street)
    {
        // Each case gets its own folder, so no case sees the records of another.
        var folder = Directory.CreateTempSubdirectory("venmora-offer");
        using (var database = Database.Open(Path.Combine(folder.FullName, "server.db"), reset: false))
        {
            // Fill puts in the records that the lookup needs; there is nothing to upgrade.
            database.Prepare(reset: false, Fill, upgrade: _ => { });
            var offer = new Proposal
            {
                CustomerId = "ada",
                Title = title,
                Description = description,
            };
            // The offer is never stored: Read gets it as an argument and takes only the person,
            // project and addresses from the store.
            Assert.Equal(street, database.Run(store => OfferContent.Read(store, new SalesCatalogue(""), offer)).Address?.Address1);
        }
        // Must come after the using block, since the database file may still be held open until
        // then.
        folder.Delete(recursive: true);

        static void Fill(RecordStore store)
        {
            // All records carry the customer Id "ada", the same as the offer's CustomerId.
            store.Put(new Person { Id = "ada" });
            // A copy has another name, and the same address.
            store.Put(
                new Project
                {
                    Id = 1,
                    CustomerId = "ada",
                    ProjectName = "Kır Evi (2)",
                    CustomerAddressId = 7,
                }
            );
            // The order and the Ids both matter to the case without a match, which expects the
            // second address.
            foreach (var (id, name, street) in new[] { (7, "Kır Evi", "Dere Yolu 3"), (8, "Dükkân", "Çarşı 1") })
                store.Put(
                    new Address
                    {
                        Id = id,
                        CustomerId = "ada",
                        AddressTitle = name,
                        Address1 = street,
                    }
                );
        }
    }

    [Fact]
    public void Offers_are_for_those_who_make_or_get_them()
    {
        // This offer belongs to Selin, while the caller refused below is another customer.
        var id = NewOffer(out var customer);
        foreach (var path in new[] { "get", "SendProposal", "GetProposalPDF" })
            fixture.Customer.Get($"/api/Proposal/{path}/?id={id}").Refused(403);
        // The list answers with nothing instead of a refusal, unlike the three paths above.
        Assert.Empty(fixture.Customer.Get($"/api/Proposal/ProposalByCustomer/?id={customer}").Result);

        // Mert may read the offer made for him, but not change it.
        var his = (int)fixture.Customer.Get("/api/Proposal/MyProposals/").Result[0]!["Id"]!;
        // Needs at least one offer for him in the server's data, as taking index 0 of an empty
        // list would throw.
        fixture.Customer.Post("/api/Proposal/add", new { Id = his, TotalSalesPrice = 1 }).Refused(403);
    }

    [Fact]
    public void Mails_of_the_program_are_caught()
    {
        // Sent with the ordinary mail client straight to the server's mail port, and not through
        // its API.
        using var mail = new MailMessage(
            "elif@venmora.example",
            "su@akin.example",
            "Numuneler",
            "<p>Ceviz & meşe<script>alert(1)</script></p>"
        )
        {
            IsBodyHtml = true,
        };
        using (var client = new SmtpClient("127.0.0.1", fixture.Server.MailPort))
            client.Send(mail);

        // Send returns only after the server has accepted the message, so it can be looked up at
        // once. Last relies on no other mail arriving in between.
        var caught = fixture.Server.Outbox.Last();
        Assert.Equal(("Numuneler", "su@akin.example"), (caught.Subject, caught.To));
        // The ampersand is compared as it was sent, not as an entity.
        Assert.Contains("Ceviz & meşe", fixture.Nobody.Get($"/outbox/{caught.Id}/body").Text);
    }

    [Fact]
    public void Tasks_reach_the_people_they_are_given_to()
    {
        // The search term runs across the gap between first name and surname: "keremus" must find
        // "Kerem Uslu", and nobody else.
        var people = Staff.Get("/api/employee/Search/keremus").Result;
        Assert.Equal("Kerem Uslu", (string?)Assert.Single(people)["FullName"]);
        var me = (string?)Staff.Get("/api/account/current").Result["Id"];

        // AssignedTo is a single string of Ids parted by commas, here Kerem's and then the
        // caller's own.
        var task = Staff
            .Post(
                "/api/Task/add",
                new
                {
                    Title = "Numune götür",
                    AssignedTo = $"{people[0]!["Id"]},{me}",
                    StartDate = "2026-03-02T00:00:00",
                    DueDate = "2026-03-09T00:00:00",
                }
            )
            .Result;
        // The people come back resolved to records, in the order in which their Ids were given.
        Assert.Equal(["Kerem Uslu", "Elif Karaca"], task["Assigned"]!.Select(person => (string)person["FullName"]!));
        // Looks at the raw text because a parsed result could turn the date into another form; the
        // format without zone or fraction is what is checked.
        Assert.Contains("\"DueDate\":\"2026-03-09T00:00:00\"", Staff.Get($"/api/Task/get/{task["Id"]}").Text);

        // Leaves the caller out of AssignedTo and sets the state to 4, so the two checks below
        // each have a change to see.
        Staff
            .Post(
                "/api/Task/update",
                new
                {
                    Id = task["Id"],
                    Title = "Numune götürüldü",
                    AssignedTo = $"{people[0]!["Id"]}",
                    StartDate = "2026-03-02T00:00:00",
                    TaskStateId = 4,
                }
            )
            .Expect();
        Assert.DoesNotContain((string?)task["Id"], Staff.Get("/api/Task/MyTaskList").Result.Select(mine => (string?)mine["Id"]));
        // The task has left the caller's own list but must stay in the list of all, with state 4
        // resolved to its title.
        Assert.Equal(
            "Tamamlandı",
            (string?)
                Staff
                    .Get("/api/Task/AllTaskList")
                    .Result.Single(one => (string?)one["Id"] == (string?)task["Id"])
                    .SelectToken("TaskState.Title")
        );
        fixture.Customer.Post("/api/Task/update", new { Id = task["Id"] }).Refused(403);
    }
}
