/*
 * Holds a store and a brand as separate records. The store repeats its brand's id, name and logo
 * address, so these can be read without a BrandDTO at hand. EmployeeDTO takes the logo and the
 * price visibility of its staff from the store.
 */
namespace Venmora.Backend;

public class StoreDTO
{
    public int Id { get; set; }
    public string? StoreName { get; set; }
    public bool IsActive { get; set; }
    public string? ShortDescription { get; set; }
    public string? FullDescription { get; set; }
    public string? Address { get; set; }
    public string? Phone { get; set; }
    public string? Fax { get; set; }
    public string? Email { get; set; }
    public int CityId { get; set; }
    public int BrandId { get; set; }
    public string? BrandName { get; set; }
    /// <summary>
    /// EmployeeDTO.GetBrandLogoUrl hands this on unchanged, null included.
    /// </summary>
    public string? BrandLogoUrl { get; set; }
    public bool HasAppointmentSystem { get; set; }
    public bool IsCrmExposed { get; set; }

    /// <summary>Decides whether the store's staff see prices.</summary>
    public bool IsPricesVisible { get; set; }
}

/// <summary>A brand with a catalogue of its own.</summary>
public class BrandDTO
{
    public int Id { get; set; }
    public string? BrandName { get; set; }
    public string? LogoUrl { get; set; }
    public string? CatalogUrl { get; set; }
    public int DisplayOrder { get; set; }
    public bool HasAppointmentSystem { get; set; }
    public bool IsCrmExposed { get; set; }
    /// <summary>
    /// Not consulted by EmployeeDTO, which asks the store's flag of the same name.
    /// </summary>
    public bool IsPricesVisible { get; set; }
    public DateTime CreateDate { get; set; }
}
