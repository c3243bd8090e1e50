using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;

namespace Venmora.Shell;

/// <summary>The catalogue backend's addresses and the session of its signed-in user.</summary>
public static class LoginConfiguration
{
    public const string LOGIN = "/token";
    public const string RECOVER_PASSWORD = "/api/account/ForgotPassword";
    public const string CURRENT_USER = "/api/account/current";
    public const string GET_CITYLIST = "/api/common/Cities/";
    public const string GET_COUNTRY_LIST = "/api/common/Countries/";
    public const string GET_PRODUCTS = "/api/catalog/products";
    public const string GET_CATEGORIES = "/api/catalog/Categories";
    public const string GET_CATEGORIES_BY_LANGUAGE = "/api/catalog/CategoriesByLang";
    public const string GET_PRODUCTINFO = "/api/catalog/ProductWCodeDetailOnly/";
    public const string GET_CUSTOMERTYPES = "/api/common/CustomerTypes/";
    public const string CREATE_USER = "/api/account/createuser";
    public const string FACEBOOK_LOGIN = "/api/Account/ExchangeFBAccessToken?accessToken=";
    public const string ADD_FAVORITE = "/api/customer/AddFavorite/";
    public const string GET_FAVORITES = "/api/customer/favorites/";
    public const string REMOVE_FAVORITE = "/api/customer/DeleteFavorite/";
    public const string SHARE_FAVORITE = "/api/customer/AddMultipleFavorites/";
    public const string ADD_CUSTOMER_FAVORITE = "/api/Customer/ShareFavorites";
    public const string GET_CUSTOMER = "/api/customer/FindByEmail/";
    public const string CREATE_CUSTOMER = "/api/customer/add";
    public const string SHARE_LINK = "/favorites/downloadpdf/";
    public const string SEND_SMS = "/api/common/sendsms";
    public const string GET_ALL_CATALOGS = "/api/catalog/Catalogs";
    public const string GET_CATALOGS_BY_LANG = "/api/catalog/CatalogsByLangId/";
    public const string GET_CATALOGS_BY_PRODUCT = "/api/catalog/CatalogsByProduct/Id/";
    public const string GET_PRODUCTS_BY_CATALOG = "/api/catalog/CategoriesByCatalogCountryLang/";
    public const string LOG_ACCOUNT_ACTIVITY = "/api/Account/LogAccountActivity";
    public const string LOG_PRODUCT_DISPLAY = "/api/Catalog/LogProductDisplay";

    /// <summary>Scheme and host of the catalogue backend, which serves the content too.</summary>
    public static string loginURL { get; private set; } = "https://catalogue.venmora.example";

    /// <summary>Sends requests in the user's name.</summary>
    public static BackendClient Client { get; } = new(() => loginURL, () => AccessToken);

    /// <summary>False for guests.</summary>
    public static bool LoggedIn { get; set; }

    /// <summary>The session was restored without asking the backend.</summary>
    public static bool LoggedInOffline { get; set; }

    /// <summary>A customer's account, not one of the staff.</summary>
    public static bool Customer { get; set; }

    /// <summary>Absent until the first sign-in, empty after signing out.</summary>
    public static string? AccessToken { get; set; }

    public static string? UserID { get; set; }
    public static string? Email { get; set; }
    public static string? FirstName { get; set; }
    public static string? LastName { get; set; }
    public static string? PhoneNumber { get; set; }

    /// <summary>The first of the account's roles; without one nobody counts as signed in.</summary>
    public static string? UserType { get; set; }

    /// <summary>Takes the address from the program's settings.</summary>
    public static void Configure(string server) => loginURL = server.TrimEnd('/');

    /// <summary>Makes an account. The status 406 says that it exists already.</summary>
    public static HttpRequest Register(LoginCreateUserViewModel user) =>
        Client.PostForm(
            CREATE_USER,
            new Form
            {
                { "grant_type", "password" },
                { "Email", user.Email },
                { "Password", user.Password },
                { "PhoneNumber", user.PhoneNumber },
                { "FirstName", user.FirstName },
                { "LastName", user.LastName },
                { "Lang", user.Lang },
            }
        );

    /// <summary>Signs out. The e-mail address and the kind of account stay, to be offered at the next sign-in.</summary>
    public static void ResetLogin()
    {
        LoggedIn = false;
        AccessToken = UserID = FirstName = LastName = PhoneNumber = UserType = "";
    }
}
