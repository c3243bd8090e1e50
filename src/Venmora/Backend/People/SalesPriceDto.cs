namespace Venmora.Backend;

/// <summary>An entry of the ERP system's price list.</summary>
public class SalesPriceDto
{
    public int ID { get; set; }
    public string? FiyatTipiKodu { get; set; }
    public int StokNo { get; set; }

    /// <summary>The price, as number text.</summary>
    public string? SatisFiyati { get; set; }

    public bool GecerliFlg { get; set; }
    public bool DovizKodu { get; set; }
    public bool KDVliFlg { get; set; }
    public string? SubeKodu { get; set; }
    public string? DegistirilmeTarihi { get; set; }
}
