/*
 * Checks that clicking a brand's card takes over that brand: its id and logo go to LoginScript,
 * the panel hides, and downloads turn to the brand's catalogue. The panel is built by hand with a
 * single card from CatalogCardMapper and hung into the running world.
 */
using Engine;
using Venmora.Backend;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

public sealed class BrandTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void The_card_of_a_brand_takes_its_catalogue()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        var panels = PanelHandler.Current!;
        panels.CatalogPanel = new SceneObject("CatalogPanel")
        {
            Children =
            {
                CatalogCardMapper.MapFromCustomerRoom(
                    new BrandDTO
                    {
                        Id = 7,
                        BrandName = "Brisol",
                        LogoUrl = "/brisol.png",
                        CatalogUrl = "http://brisol.example/paketler/",
                    },
                    panels
                ),
            },
        };
        visitor.World.Find("RepoCanvas")!.Children.Add(panels.CatalogPanel.Filling());
        try
        {
            visitor.Click("Brisol");
            Assert.Equal(
                (7, "/brisol.png", false),
                (panels.Need<LoginScript>().SelectedBrandId, panels.Need<LoginScript>().BrandLogoUrl, panels.CatalogPanel.Shown)
            );
            // The object location is the brand's CatalogUrl with ZAV/nesne/ behind it, while the
            // preference keeps the plain address.
            Assert.Equal(
                ("http://brisol.example/paketler/ZAV/nesne/", "http://brisol.example/paketler/"),
                (VenmoraConfiguration.ASSETBUNDLE_OBJECT_DOWNLOAD_LOCATION, PreferenceStore.GetString("KatalogAdi"))
            );
        }
        finally
        {
            // The base address is static, so it is put back even after a failed check; later tests
            // would otherwise download from the brand's address.
            VenmoraConfiguration.SetBaseUrl(VenmoraConfiguration.DOWNLOAD_LOCATION);
        }
    }
}
