using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>Makes the lines of the offer overview.</summary>
public static class OfferMapper
{
    /// <summary>One line for each product of the room's first design. Parts of the room itself, as its doors, are no products.</summary>
    public static List<OfferDTO> MapToOfferDTO(CustomerRoomDTO room)
    {
        var lines = new List<OfferDTO>();
        foreach (var placed in room.RoomDesigns?.FirstOrDefault()?.CustomerRoomProducts ?? [])
        {
            if (lines.Find(line => line.ProductCode == placed.ProductCode) is { } known)
            {
                known.Tane++;
                known.TotalFiyat = known.Tane * (known.ObjectIskontoFiyati != 0 ? known.ObjectIskontoFiyati : known.ObjectPrice ?? 0);
            }
            else if (placed.ObjectType != 1 && !string.IsNullOrEmpty(placed.ClientObjectId))
                lines.Add(new OfferDTO(room.Description + " ")
                {
                    ProductCode = placed.ProductCode,
                    ObjectName = placed.ProductTitle,
                    Tane = 1,
                    ObjectPrice = placed.Price,
                    ObjectIskontoFiyati = placed.SalesPrice,
                    TotalFiyat = placed.SalesPrice > 0 ? placed.SalesPrice : placed.Price
                });
        }
        return lines;
    }
}
