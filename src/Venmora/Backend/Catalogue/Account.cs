namespace Venmora.Backend.Catalogue;

/// <summary>The signed-in user of the catalogue, kept for signing in without a network.</summary>
public class LoggedUserInfo
{
    public string? UserID { get; set; }

    /// <summary>The first of the user's roles.</summary>
    public string? UserType { get; set; }

    public bool Customer { get; set; }
    public string? Email { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? PhoneNumber { get; set; }
}

/// <summary>A registration.</summary>
public class LoginCreateUserViewModel
{
    public string? Email { get; set; }
    public string? Password { get; set; }
    public string? PhoneNumber { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? Lang { get; set; }
    public string? CompanyName { get; set; }
    public int CityId { get; set; }
    public int CountryId { get; set; }
    public int CustomerTypeId { get; set; }
}

public class ForgotPasswordViewModel
{
    public string? Email { get; set; }
}

public class FaceBookUser
{
    public string? id { get; set; }
    public string? name { get; set; }
    public string? email { get; set; }
}
