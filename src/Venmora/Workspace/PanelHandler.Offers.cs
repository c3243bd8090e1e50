using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <remarks>What the ticked rooms of a project come to.</remarks>
public sealed partial class PanelHandler
{
    /// <summary>What the backend says of the articles in these rooms, by their codes, and of what was chosen for them.</summary>
    readonly Dictionary<string, ObjectProperties> articles = [];
    readonly OfferedChoices offered = new();
    readonly Queue<ObjectProperties> unasked = [];
    int asking;

    /// <summary>What the library knows of what stands there: it is long, and gone through for each product.</summary>
    readonly Dictionary<DesignObjectDTO, VenmoraTreeNode?> known = new(ReferenceEqualityComparer.Instance);

    SceneObject? overview;
    Routine? totalling;

    /// <summary>Stands in the bar of the ticked rooms and shows their total.</summary>
    public SceneObject OfferButton { get; private set; } = null!;

    internal SceneObject MakeOfferButton()
    {
        OfferButton = Engine.Ui.Button("OfferButton", "", ButtonKind.Soft, "offer", OpenOfferPanel);
        RoomCards.SelectionChanged += ShowTotal;
        return OfferButton.Hidden();
    }

    void ShowTotal()
    {
        totalling?.Stop();
        OfferButton.Shown = Ticked.Any(room => OfferMapper.MapToOfferDTO(room, Repository.ArticleOf).Count > 0);
        if (OfferButton.Shown)
            totalling = Run(Total());
        else
        {
            // Prices may be others the next time.
            articles.Clear();
            unasked.Clear();
            offered.Forget();
            known.Clear();
        }
    }

    /// <summary>Adds up what stands in the ticked rooms when all is known that it takes.</summary>
    IEnumerator Total()
    {
        Say("…");
        var session = Repository.Current;
        while (Ticked.Any(roomsToCome.Contains))
            yield return null;
        yield return session.LearnNumbers(Ticked.SelectMany(room => room.RoomDesigns?.FirstOrDefault()?.CustomerRoomProducts ?? []));
        known.Clear();
        // Those that did not come are asked for again.
        foreach (var (code, article) in articles.ToArray())
            if (article.Answer is DetailsAnswer.Failed or DetailsAnswer.SignedOut)
                articles.Remove(code);
        // What the articles are called there tells what to ask about their choices, and that tells which of them decide about prices.
        for (var step = 0; step < 3; step++)
        {
            TickedRooms();
            while (offered.IsWaiting || articles.Values.Any(article => article.Answer == DetailsAnswer.NotAsked))
                yield return null;
        }
        Say(OfferDTO.Sum(TickedRooms().SelectMany(room => room)));

        void Say(string sum)
        {
            OfferButton.Need<Button>().Busy = sum == "…";
            OfferButton.Child("Text")!.Need<Text>().Content = Texts.Of("Toplam ", "Total ") + sum;
        }
    }

    IEnumerable<CustomerRoomDTO> Ticked =>
        RoomCards
            .Selected.Select(card => Repository.Current.SelectedProject?.CustomerRooms.Find(room => room.Id == card.Selector.CardId))
            .OfType<CustomerRoomDTO>();

    /// <summary>The lines of each room that has some, with the prices that are known by now.</summary>
    List<List<OfferDTO>> TickedRooms() =>
        [.. Ticked.Select(room => OfferMapper.MapToOfferDTO(room, ArticleOf, Ask, offered)).Where(lines => lines.Count > 0)];

    VenmoraTreeNode? ArticleOf(DesignObjectDTO placed) =>
        known.TryGetValue(placed, out var article) ? article : known[placed] = Repository.ArticleOf(placed);

    Backend.Sales.Product? Ask(string code)
    {
        if (!articles.TryGetValue(code, out var article))
        {
            unasked.Enqueue(articles[code] = article = new ObjectProperties { kodu = code });
            // The session goes on with it when the user has left the page.
            if (asking < CurrentPrices.AtOnce)
                Repository.Current.Run(AskInTurn());
        }
        return article.Details;
    }

    IEnumerator AskInTurn()
    {
        asking++;
        try
        {
            while (unasked.TryDequeue(out var article))
                yield return article.AskDetails();
        }
        finally
        {
            asking--;
        }
    }

    /// <summary>Lists what stands in the ticked rooms, with a total for each and for all.</summary>
    public void OpenOfferPanel()
    {
        CloseOfferPanel();
        var content = new SceneObject("Content", new Column());
        var (cards, rooms) = (new OfferCardGenerator(content), TickedRooms());
        var all = rooms.SelectMany(lines => lines).ToList();
        foreach (var lines in rooms)
        {
            cards.GenerateOfferItemSeperator(lines);
            foreach (var line in lines)
                cards.GenerateOfferItem(line);
        }
        overview = Ui.Dialog(
            "OfferPanel",
            600,
            CloseOfferPanel,
            Engine.Ui.Label("Title", Texts.Of("Seçili odalar", "Selected rooms"), TextStyle.Title),
            Engine.Ui.Gap(4),
            new SceneObject("OfferList", new ScrollView { KeepsBarFree = true })
            {
                Rect =
                {
                    Height = 360,
                    MinHeight = 120,
                    Yields = true,
                },
                Children = { content },
            },
            Engine.Ui.Line(),
            Engine.Ui.Row(
                "Total",
                8,
                Engine.Ui.Label("Label", Texts.Of("Tüm Tutar", "Total"), TextStyle.Heading).Sized(grow: 1),
                new SceneObject("Amounts", new Column { Align = Align.End }).With(
                    Engine.Ui.Amount("SumAllTotal", OfferDTO.Sum(all), TextStyle.Title),
                    ListPrice.Make("ListTotal", OfferDTO.ListSum(all))
                )
            ),
            Engine.Ui.Gap(4),
            FormPanel.Buttons(Engine.Ui.Button("Close", Texts.Of("Kapat", "Close"), clicked: CloseOfferPanel))
        );
    }

    public void CloseOfferPanel() => overview.OrNone()?.Destroy();
}
