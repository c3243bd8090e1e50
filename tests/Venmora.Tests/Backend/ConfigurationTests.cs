/*
 * Checks settings that are static and so shared by the whole process: the address of the sales
 * backend, the places packages are downloaded from, and the login. Each test first configures what
 * it reads. The two address tests also put back the selector or the package address that they
 * moved.
 */
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Tests.Backend;

public class ConfigurationTests
{
    [Fact]
    public void The_selector_picks_the_sales_backends_address()
    {
        QVS_URL.Configure("https://sales.example/", "http://localhost:1");
        try
        {
            // All three share the first configured address, which loses its trailing slash.
            foreach (var type in new[] { UrlType.TestServer, UrlType.Development, UrlType.Production })
            {
                QVS_URL.SelectedBaseURL = type;
                Assert.Equal("https://sales.example", QVS_URL.baseURL);
            }
            QVS_URL.SelectedBaseURL = UrlType.LocalDevEnv;
            Assert.Equal("http://localhost:1", QVS_URL.baseURL);
            // A value without an address makes the getter throw instead of falling back to one of
            // the others.
            QVS_URL.SelectedBaseURL = (UrlType)4;
            Assert.Equal("baseURL could not detected!", Assert.ThrowsAny<Exception>(() => QVS_URL.baseURL).Message);
        }
        finally
        {
            QVS_URL.SelectedBaseURL = UrlType.Production;
        }
    }

    [Fact]
    public void Another_catalogue_moves_the_packages_but_not_the_standard_address()
    {
        LoginConfiguration.Configure("https://catalogue.example");
        Assert.Equal("https://catalogue.example/Bundles/Android/ZAV/doku/", VenmoraConfiguration.ASSETBUNDLE_TEXTURE_DOWNLOAD_LOCATION);
        VenmoraConfiguration.SetBaseUrl("https://other.example/9/");
        // The package locations follow the new base, while DOWNLOAD_LOCATION stays derived from
        // the configured catalogue and so can serve to undo the move.
        Assert.Equal("https://other.example/9/ZAV/nesne/", VenmoraConfiguration.ASSETBUNDLE_OBJECT_DOWNLOAD_LOCATION);
        Assert.Equal("https://catalogue.example/Bundles/Android/", VenmoraConfiguration.DOWNLOAD_LOCATION);
        VenmoraConfiguration.SetBaseUrl(VenmoraConfiguration.DOWNLOAD_LOCATION);
    }

    [Fact]
    public void Signing_out_keeps_the_address_to_offer_it_again()
    {
        (LoginConfiguration.LoggedIn, LoginConfiguration.Customer) = (true, true);
        (LoginConfiguration.AccessToken, LoginConfiguration.Email, LoginConfiguration.UserType) = ("t", "a@b", "User");
        // Token, user type and the logged-in flag are cleared; Customer survives along with the
        // address.
        LoginConfiguration.ResetLogin();
        Assert.Equal((false, "", ""), (LoginConfiguration.LoggedIn, LoginConfiguration.AccessToken, LoginConfiguration.UserType));
        Assert.Equal(("a@b", true), (LoginConfiguration.Email, LoginConfiguration.Customer));
    }
}
