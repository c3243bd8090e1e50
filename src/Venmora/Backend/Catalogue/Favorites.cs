namespace Venmora.Backend.Catalogue;

/// <summary>Gives products to a customer as favourites.</summary>
public class Favorites
{
    public string? UserId { get; set; }
    public List<int>? ProductIds { get; set; }
}

/// <summary>Removes a favourite.</summary>
public class ProductFavorite
{
    public string? UserId { get; set; }
    public int ProductId { get; set; }
}

public class CustomerFavorite
{
    public string? Email { get; set; }
    public string? Password { get; set; }
    public string? PhoneNumber { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? Lang { get; set; }
    public string? CompanyName { get; set; }
    public int CityId { get; set; }
    public int CustomerTypeId { get; set; }
}

public class SMS
{
    public string? PhoneNumber { get; set; }
    public string? Smstext { get; set; }
}
