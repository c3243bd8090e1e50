using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>A line of the offer overview, made from a room's placed objects.</summary>
public class OfferDTO(string? roomName)
{
    public string? RoomName { get; set; } = roomName;
    public string? RoomType { get; set; }

    /// <summary>The design that is counted, where the room has several.</summary>
    public string DesignName { get; set; } = "";

    public string? ObjectName { get; set; }
    public decimal? ObjectPrice { get; set; }
    public string? ObjectIskontoType { get; set; }

    /// <summary>The unit price after discount.</summary>
    public decimal ObjectIskontoFiyati { get; set; }

    public int ProductId { get; set; }

    /// <summary>How many equal products the line stands for.</summary>
    public int Tane { get; set; }

    public string? ProductCode { get; set; }
    public decimal TotalFiyat { get; set; }

    /// <summary>What they come to without the discounts.</summary>
    public decimal ListTotal { get; set; }
    public string CurrencyCode { get; set; } = "TRY";

    /// <summary>
    /// What lines come to. Amounts of different currencies stand beside each other, and nobody adds up what is in a currency that he does
    /// not know.
    /// </summary>
    public static string Sum(IEnumerable<OfferDTO> lines) => Sum(lines, line => line.TotalFiyat);

    /// <summary>The same at list prices; empty where nothing is taken off.</summary>
    public static string ListSum(IReadOnlyCollection<OfferDTO> lines) =>
        lines.Any(line => line.TotalFiyat < line.ListTotal) ? Sum(lines, line => line.ListTotal) : "";

    static string Counted(int products) => Texts.Of($"{products} ürün", $"{products} products");

    static string Sum(IEnumerable<OfferDTO> lines, Func<OfferDTO, decimal> amount) =>
        string.Join(
            " + ",
            lines
                .DefaultIfEmpty(new OfferDTO(null))
                .GroupBy(line => line.CurrencyCode)
                .OrderBy(alike => alike.Key.Length == 0)
                .Select(alike =>
                    alike.Key.Length > 0 || alike.Count() == 1
                        ? Numbers.Amount(alike.Sum(amount), alike.Key)
                        : Counted(alike.Sum(line => line.Tane))
                )
        );
}
