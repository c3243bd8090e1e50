/*
 * Fetches a price from the firm's price list for one offer row. Ask opens a small dialog for the
 * stock number, checks it and passes it on to a coroutine that posts the request and waits for the
 * answer. A usable price goes back through OfferSystem.Price, which also renews the totals;
 * otherwise a toast tells the user why nothing came.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>Gives a row of the offer the price that the firm's own price list has for a stock number.</summary>
public sealed class SalesPriceRepository(OfferSystem offer) : Component
{
    SceneObject? dialog;

    /// <summary>Asks for the stock number.</summary>
    public void Ask(OfferSceneItem line)
    {
        var ui = Object.World!.Interface;
        var field = Ui.Field(Texts.Of("Stok numarası", "Stock number"), Ui.Input("AlternativeCode").Keep(out TextInput number));
        number.MostCharacters = 10;
        // Reads the field when it runs, so it can be handed to the dialog before that dialog has
        // been assigned.
        void Close() => dialog.OrNone()?.Destroy();
        void Go()
        {
            // Zero covers empty text, letters and numbers too large for an int, such as
            // 9999999999, which still fits the ten characters; negative numbers are refused here
            // too. The dialog stays open for another try.
            if (StockCardToStockDto(number.Text).StokNo <= 0)
            {
                field.Need<Field>().Error = Texts.Of("Yalnızca rakam yazın.", "Type digits only.");
                return;
            }
            Close();
            RetrieveStockListPricebById(line, number.Text);
        }
        number.Submitted += Go;
        dialog = ui.Dialog(
            "StockNumber",
            400,
            Close,
            Ui.Label("Title", line.Name, TextStyle.Title, lines: 2),
            Ui.Gap(4),
            field,
            Ui.Gap(8),
            new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End }).With(
                Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), clicked: Close),
                Ui.Button("Fetch", Texts.Of("Fiyatı al", "Fetch the price"), ButtonKind.Primary, clicked: Go)
            )
        );
        ui.Focus = number.Object;
    }

    public void RetrieveStockListPricebById(OfferSceneItem line, string number) =>
        Run(RetrieveStockPriceRequest(StockCardToStockDto(number), line));

    /// <summary>What is no number stands for no stock at all.</summary>
    public static SalesPriceDto StockCardToStockDto(string number) =>
        new() { StokNo = int.TryParse(number.Trim(), out var stock) ? stock : 0 };

    /// <summary>A number without a price leaves the row as it is.</summary>
    public IEnumerator RetrieveStockPriceRequest(SalesPriceDto stock, OfferSceneItem line)
    {
        // Remembered before the wait, to notice a change during it: if the row stood at 100 and
        // someone types 120 meanwhile, a fetched 90 is dropped without a message.
        var before = line.Price;
        var request = QVSConnectionPool.Client.PostEmpty(QVS_URL.GET_SELLS_PRICE_LIST, $"/?StokNoList={stock.StokNo}");
        yield return request;
        var rows = request.BareResult<List<SalesPriceDto>>();
        var ui = Object.World!.Interface;
        // No readable answer at all, unlike an answer without a price; only this case offers a
        // retry, which starts afresh and remembers the row's price anew.
        if (rows is null)
            ui.Toast(
                Texts.Of("Fiyat alınamadı.", "The price cannot be fetched."),
                "cloud-off",
                error: true,
                Texts.Of("Yeniden dene", "Try again"),
                () => Run(RetrieveStockPriceRequest(stock, line)),
                owner: Object
            );
        else if (rows is [{ SatisFiyati: { } text }, ..] && Numbers.TryRead(text, out decimal price) && price >= 0)
        {
            // Somebody who has typed one meanwhile means that.
            if (line.Exists() && line.Price == before)
                offer.Price(line, price);
        }
        else
            ui.Toast(Texts.Of($"{stock.StokNo} numarasının fiyatı yok.", $"There is no price for {stock.StokNo}."), "info");
    }
}
