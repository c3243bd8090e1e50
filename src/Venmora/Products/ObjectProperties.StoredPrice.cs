using Venmora.Backend;

namespace Venmora.Products;

public partial class ObjectProperties
{
    /// <summary>
    /// Takes back the price that its record tells. The product that comes back into its room asks here, and so do sums of rooms that nobody
    /// has opened.
    /// </summary>
    public void TakePrice(BaseRoomObject record, tovakDTO? state)
    {
        (ProductId, birimFiyat, fiyat1) = (record.ProductId, record.Price, record.SalesPrice);
        currencyCode = state?.Currency ?? currencyCode;
        SalesType = state?.Unit ?? SalesType;
        if (state?.Prices is [var first, var second, var third, var fourth, var fifth])
            (fiyat1, fiyat2, fiyat3, fiyat4, fiyat5) = (first, second, third, fourth, fifth);
        OwnPrice = state?.OwnPriceOf(birimFiyat) ?? birimFiyat;
    }
}
