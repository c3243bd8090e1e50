namespace Venmora.Backend.Catalogue;

/// <summary>A customer with whom favourites are shared.</summary>
public class Customer
{
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? Email { get; set; }
    public string? PhoneNumber { get; set; }
    public string? Lang { get; set; }
    public string? CompanyName { get; set; }
    public int CityId { get; set; }
    public int CountryId { get; set; }
    public int CustomerTypeId { get; set; }
}

/// <summary>A customer's line of work.</summary>
public class CustomerType
{
    public int Id { get; set; }
    public string? Name { get; set; }
}

public class CityList
{
    public int Id { get; set; }
    public int CountryId { get; set; }
    public string? Name { get; set; }
    public int? DisplayOrder { get; set; }
    public string? ErpCode { get; set; }
}

public class CountryList
{
    public int Id { get; set; }
    public string? Name { get; set; }
    public bool AllowsBilling { get; set; }
    public bool AllowsShipping { get; set; }
    public string? TwoLetterIsoCode { get; set; }
    public string? ThreeLetterIsoCode { get; set; }
    public int? NumericIsoCode { get; set; }
    public bool SubjectToVat { get; set; }
    public bool Published { get; set; }
    public int? DisplayOrder { get; set; }
}
