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
    /// <summary>What the backend says of articles whose stored prices are not clear, by their codes.</summary>
    readonly Dictionary<string, ObjectProperties> articles = [];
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
        OfferButton.Shown = TickedRooms().Count > 0;
        if (OfferButton.Shown)
            totalling = Run(Total());
    }

    /// <summary>Adds up what stands in the ticked rooms when all is known that it takes.</summary>
    IEnumerator Total()
    {
        Say("…");
        var session = Repository.Current;
        while (Ticked.Any(roomsToCome.Contains))
            yield return null;
        yield return session.LearnNumbers(Ticked.SelectMany(room => room.RoomDesigns?.FirstOrDefault()?.CustomerRoomProducts ?? []));
        var unclear = new HashSet<string>();
        TickedRooms(unclear);
        foreach (var code in unclear)
            if (articles.TryAdd(code, new ObjectProperties { kodu = code }))
                Run(articles[code].AskDetails(Texts.Language));
        while (unclear.Any(code => articles[code].Answer == DetailsAnswer.NotAsked))
            yield return null;
        Say(OfferDTO.Sum(TickedRooms().SelectMany(room => room)));
        // They are asked for again when rooms are ticked the next time.
        foreach (var code in unclear)
            if (articles[code].Answer is DetailsAnswer.Failed or DetailsAnswer.SignedOut)
                articles.Remove(code);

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

    /// <summary>The lines of each room that has some.</summary>
    /// <param name="unclear">Takes the codes of the articles that the backend has to be asked for.</param>
    List<List<OfferDTO>> TickedRooms(HashSet<string>? unclear = null)
    {
        Backend.Sales.Product? Asked(string code)
        {
            unclear?.Add(code);
            return articles.GetValueOrDefault(code)?.Details;
        }
        return [.. Ticked.Select(room => OfferMapper.MapToOfferDTO(room, Repository.ArticleOf, Asked)).Where(lines => lines.Count > 0)];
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
