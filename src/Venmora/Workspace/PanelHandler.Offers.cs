using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <remarks>What the ticked rooms of a project come to.</remarks>
public sealed partial class PanelHandler
{
    SceneObject? overview;

    /// <summary>Stands in the bar of the ticked rooms and shows their total.</summary>
    public SceneObject OfferButton { get; private set; } = null!;

    internal SceneObject MakeOfferButton()
    {
        OfferButton = Engine.Ui.Button("OfferButton", "", ButtonKind.Soft, "offer", OpenOfferPanel);
        RoomCards.SelectionChanged += () =>
        {
            var lines = TickedRooms().SelectMany(room => room).ToList();
            OfferButton.Shown = lines.Count > 0;
            OfferButton.Child("Text")!.Need<Text>().Content = Texts.Of("Toplam ", "Total ") + OfferDTO.Sum(lines);
        };
        return OfferButton.Hidden();
    }

    /// <summary>The lines of each room that has some.</summary>
    List<List<OfferDTO>> TickedRooms()
    {
        var session = Repository.Current;
        var rooms = session.SelectedProject?.CustomerRooms ?? [];
        // What the library does not know is not left out: it may not have arrived yet.
        static bool IsOffered(string code) => Repository.ProductOf(code)?.NodeObject is not { IncludeToProposal: false };
        return [.. RoomCards.Selected.Select(card => rooms.Find(room => room.Id == card.Selector.CardId)).OfType<CustomerRoomDTO>()
            .Select(room => OfferMapper.MapToOfferDTO(room, IsOffered)).Where(lines => lines.Count > 0)];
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
            foreach (var line in lines) cards.GenerateOfferItem(line);
        }
        overview = Ui.Dialog("OfferPanel", 600, CloseOfferPanel, Engine.Ui.Label("Title", Texts.Of("Seçili odalar", "Selected rooms"), TextStyle.Title), Engine.Ui.Gap(4),
            new SceneObject("OfferList", new ScrollView { KeepsBarFree = true }) { Rect = { Height = 360 }, Children = { content } }, Engine.Ui.Line(),
            Engine.Ui.Row("Total", 8, Engine.Ui.Label("Label", Texts.Of("Tüm Tutar", "Total"), TextStyle.Heading).Sized(grow: 1),
                new SceneObject("Amounts", new Column { Align = Align.End }).With(Engine.Ui.Amount("SumAllTotal", OfferDTO.Sum(all), TextStyle.Title), ListPrice.Make("ListTotal", OfferDTO.ListSum(all)))), Engine.Ui.Gap(4),
            FormPanel.Buttons(Engine.Ui.Button("Close", Texts.Of("Kapat", "Close"), clicked: CloseOfferPanel)));
    }

    public void CloseOfferPanel() => overview.OrNone()?.Destroy();
}
