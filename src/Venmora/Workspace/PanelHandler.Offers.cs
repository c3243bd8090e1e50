using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <remarks>What the ticked rooms of a project come to.</remarks>
public sealed partial class PanelHandler
{
    /// <summary>What the backend says of articles whose prices were stored without a currency, by their codes.</summary>
    readonly Dictionary<string, ObjectProperties> articles = [];
    SceneObject? overview;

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
        var lines = TickedRooms().SelectMany(room => room).ToList();
        OfferButton.Shown = lines.Count > 0;
        var unclear = lines.Where(line => line.CurrencyCode.Length == 0).Select(line => line.ProductCode!).Distinct().ToList();
        var unasked = unclear
            .Where(code => articles.TryAdd(code, new ObjectProperties { kodu = code }))
            .Select(code => articles[code])
            .ToList();
        if (unasked.Count > 0)
            Run(AskArticles(unasked));
        var waits = unclear.Exists(code => articles.GetValueOrDefault(code) is { Answer: DetailsAnswer.NotAsked });
        OfferButton.Need<Button>().Busy = waits;
        OfferButton.Child("Text")!.Need<Text>().Content = Texts.Of("Toplam ", "Total ") + (waits ? "…" : OfferDTO.Sum(lines));
    }

    IEnumerator AskArticles(List<ObjectProperties> unasked)
    {
        foreach (var asked in unasked.ConvertAll(article => Run(article.AskDetails(Texts.Language))))
            yield return asked;
        ShowTotal();
        // They are asked for again when rooms are ticked the next time.
        foreach (var article in unasked)
            if (article.Answer is DetailsAnswer.Failed or DetailsAnswer.SignedOut)
                articles.Remove(article.kodu!);
    }

    /// <summary>An article that costs something else by now may be sold in another currency too.</summary>
    string? CurrencyOf(string code, decimal price) =>
        articles.GetValueOrDefault(code) is { Answer: DetailsAnswer.Known } article
        && (article.OwnPrice == price || article.GroupPrices.Contains(price))
            ? article.currencyCode
            : null;

    /// <summary>The lines of each room that has some.</summary>
    List<List<OfferDTO>> TickedRooms()
    {
        var session = Repository.Current;
        var rooms = session.SelectedProject?.CustomerRooms ?? [];
        return
        [
            .. RoomCards
                .Selected.Select(card => rooms.Find(room => room.Id == card.Selector.CardId))
                .OfType<CustomerRoomDTO>()
                .Select(room => OfferMapper.MapToOfferDTO(room, Repository.ArticleOf, CurrencyOf))
                .Where(lines => lines.Count > 0),
        ];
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
