using Engine;
using LocalServer.Content;
using Newtonsoft.Json.Linq;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>
/// Designs as earlier versions stored them, in a catalogue where articles share packages and are sold in five currencies.
/// </summary>
public sealed class EarlierDesignsTests : IDisposable
{
    /// <summary>An article that looks like another one, and what was stored of it.</summary>
    sealed record Case(string Code, string Twin, string Name, decimal Price, string Currency, Action<DesignObjectDTO> Age);

    static readonly Case[] cases =
    [
        // The object's name stood for the code of what hangs on a wall; it may be another article's code.
        new("VN-9001", Article.RoundMirror, "Deniz aynası", 6736.87m, "TRY", record =>
            (record.ProductCode, record.ObjectText) = (record.ClientObjectId, Without(record, "Code", "Prices", "Currency", "Unit"))
        ),
        new("VN-9002", Article.RoundMirror, "Göl aynası", 158, "EUR", record =>
        {
            record.ClientObjectId = record.ProductCode = Article.RoundMirror;
            record.ObjectText = Without(record, "Code", "Prices", "Currency", "Unit");
        }),
        // Its package has another name by now.
        new("VN-9003", Article.Armchair, "Rüzgâr koltuk", 1299.99m, "USD", record => record.ObjectText = Without(record, "Currency")),
        // Nothing but a name tells what it is, and that in another language.
        new("VN-9004", Article.Pouf, "Yosun puf", 310.40m, "GBP", record =>
            (record.ProductCode, record.ProductTitle, record.ObjectText) = ("BOŞ", "EN Yosun puf", null)
        ),
        // The price was in the record alone.
        new("VN-9005", Article.Pouf, "Çakıl puf", 275.05m, "CHF", record => record.ObjectText = Without(record, "Prices", "Unit")),
    ];

    readonly string content = Directory.CreateTempSubdirectory("venmora-").FullName;

    public void Dispose() => Directory.Delete(content, recursive: true);

    static string Without(DesignObjectDTO record, params string[] known)
    {
        var state = JObject.Parse(record.ObjectText!);
        foreach (var name in known)
            state.Remove(name);
        return state.ToString();
    }

    /// <summary>The demo's content with the further articles in its lists.</summary>
    string Catalogue()
    {
        var demo = ContentFolder.Find();
        foreach (var folder in Directory.GetDirectories(demo))
            if (Path.GetFileName(folder) is var name and not "server")
                Directory.CreateSymbolicLink(Path.Combine(content, name), folder);
        var lists = Directory.GetFiles(Path.Combine(demo, "server", "files"), "*", SearchOption.AllDirectories);
        foreach (var file in Directory.GetFiles(demo).Concat(lists))
        {
            var copy = Path.Combine(content, Path.GetRelativePath(demo, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        Extend("Bundles/Android/nesneler.txt", "ID", (item, one) =>
            (item["Name"], item["Name_EN"], item["ID_EN"]) = (one.Name, $"EN {one.Name}", "")
        );
        foreach (var language in (string[])["TR", "EN"])
            Extend($"sales/products.{language}.json", "Code", (item, one) =>
            {
                (item["Id"], item["Title"]) = (int.Parse(one.Code[3..]), one.Name);
                (item["Price"], item["SalesPrice"], item["CurrencyCode"]) = (one.Price, null, one.Currency);
            });
        return content;
    }

    void Extend(string list, string key, Action<JToken, Case> change)
    {
        var file = Path.Combine(content, "server", "files", list);
        var items = JArray.Parse(File.ReadAllText(file));
        foreach (var one in cases)
        {
            var item = items.First(item => (string?)item[key] == one.Twin).DeepClone();
            item[key] = one.Code;
            change(item, one);
            items.Add(item);
        }
        File.WriteAllText(file, items.ToString());
    }

    [Fact]
    public void Each_product_stays_the_article_that_it_was_at_its_price()
    {
        using var demo = new DemoServer(Catalogue());
        using var user = new Furnisher(demo);
        foreach (var (at, one) in cases.Index())
            user.Place(one.Code, at - 2, at % 2);
        var (room, design) = SavedRoomTests.Saved(user);
        foreach (var (one, record) in cases.Zip(design.CustomerRoomProducts!))
            one.Age(record);
        user.Session.VenmoraObjectLibraryTree.findNode("VN-9003")!.NodeObject!.ObjectURL = "yeni_paket";
        (string, string, decimal, string)[] expected = [.. cases.Select(one => (one.Code, one.Name, one.Price, one.Currency))];

        // What is saved again is no more in doubt.
        for (var visit = 0; visit < 2; visit++)
        {
            SavedRoomTests.Reopen(user, room, design);
            user.Visitor.Until(() => user.Products.All(item => item.Need<ObjectProperties>().currencyCode is not null));
            Assert.Equal(
                expected,
                user.Products.Select(item => item.Need<ObjectProperties>())
                    .Select(item => (item.kodu!, item.ShownName, ProductPrice.Of(item.Object).Amount, item.currencyCode!))
            );
            (room, design) = SavedRoomTests.Saved(user, room, design);
        }

        var offer = OfferSystem.instance!;
        user.Touch.DeselectObject();
        offer.ShowOffer();
        user.Visitor.Until(() => offer.Lines.Any());
        var stored = new List<ProposalItemDetails>();
        foreach (var one in cases)
        {
            offer.ShowCurrency(one.Currency);
            if (offer.Customer is null)
                offer.SaveProposalAnonymously();
            else
                offer.SaveProposal();
            user.Visitor.Until(() => offer.IsSaved);
            var reading = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSAL, $"?id={offer.ProposalID}");
            user.Visitor.Until(() => reading.Done);
            stored.AddRange(reading.Result<ProposalDetails>()!.ProposalItems!);
        }
        Assert.Equal(expected, stored.Select(item => (item.Product!.Code!, item.Product.Title!, item.TotalPrice, item.CurrencyCode!)));
    }
}
