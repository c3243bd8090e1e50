/*
 * Describes a staff member and answers what the employee type and the store allow. The type checks
 * sort people into head office, field and store groups; price visibility combines the first of
 * these with the store's own flag. The two derived records add a narrower type for store and field
 * staff.
 */
namespace Venmora.Backend;

/// <summary>A staff member with the rights that follow from the employee type.</summary>
public class EmployeeDTO
{
    /// <summary>
    /// Null until IsPricesVisible is first read, so EmployeeType and Store must be filled before
    /// that. A false is kept just as a true is.
    /// </summary>
    bool? pricesVisible;

    public int Id { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? FullName { get; set; }
    public string? Email { get; set; }
    public string? ImageUrl { get; set; }
    public string? Phone { get; set; }
    public string? PhoneMobile { get; set; }
    public bool IsActive { get; set; }
    public DateTime? InactivateDate { get; set; }
    public EmployeeType EmployeeType { get; set; }
    public int StoreId { get; set; }
    public StoreDTO? Store { get; set; }
    public DateTime CreateDate { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? CatalogUrl { get; set; }

    /// <summary>The first answer stays, even when the type or the store change afterwards.</summary>
    public bool IsPricesVisible => pricesVisible ??= IsHeadOfficeEmployee() || Store is { IsPricesVisible: true };

    public bool IsHeadOfficeEmployee() => EmployeeType is EmployeeType.Admin or EmployeeType.HeadOfficeEmployee or EmployeeType.CallCenter;

    public bool IsFieldEmployee() => EmployeeType is EmployeeType.FieldLeader or EmployeeType.Fitter or EmployeeType.Measurer;

    public bool IsStoreEmployee() => EmployeeType is EmployeeType.StoreSupervisor or EmployeeType.StoreClerk;

    /// <summary>
    /// The fixed logo stands in only for a missing store; a store without a logo address gives
    /// null.
    /// </summary>
    public string? GetBrandLogoUrl() => Store is null ? "/images/logo_valko.png" : Store.BrandLogoUrl;
}

public class StoreEmployeeDTO : EmployeeDTO
{
    /// <summary>
    /// Kept apart from the inherited EmployeeType, which alone decides the group checks.
    /// </summary>
    public StoreEmployeeType StoreEmployeeType { get; set; }
    public string? StoreName { get; set; }
}

public class FieldEmployeeDTO : EmployeeDTO
{
    public FieldEmployeeType FieldEmployeeType { get; set; }
}
