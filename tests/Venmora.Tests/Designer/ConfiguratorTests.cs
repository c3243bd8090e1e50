using Engine;
using Venmora.Catalog;
using Venmora.Products;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

public sealed class ConfiguratorTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static CatalogHandler Open(FurnishingTests.Furnisher user, SceneObject product)
    {
        user.Touch.Select(product);
        user.Visitor.Frames(2);
        user.Visitor.Click("Yapılandır");
        return CatalogHandler.instance!;
    }

    [Fact]
    public void A_wardrobe_is_configured_and_its_price_counts_along()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var wardrobe = user.Place("govde_gardirop_200", 0, 1.9f);
        user.Visitor.Until(() => wardrobe.Need<ObjectProperties>().birimFiyat > 0);
        var before = Pose.Of(wardrobe);
        Open(user, wardrobe);
        user.Visitor.Until(() => user.Visitor.Sees("Kapak modeli") && user.Visitor.Sees("Çerçeveli"));
        user.Visitor.Click("Kapak modeli");
        user.Visitor.Until(() => user.Visitor.Sees("Aynalı"));
        user.Visitor.Click("Aynalı");
        // Sage is no colour for mirrors.
        user.Visitor.Until(() => user.Visitor.Sees("Seçin"));
        user.Visitor.Click("Kapak rengi");
        user.Visitor.Until(() => user.Visitor.Sees("Ayna"));
        user.Visitor.Click("Ayna");
        user.Visitor.Click("Derinlik");
        user.Visitor.Until(() => user.Visitor.Sees("65 cm"));
        user.Visitor.Click("65 cm");
        user.Visitor.Click("İç donanım ekle");
        user.Visitor.Until(() => user.Visitor.Sees("Çekmece bloğu"));
        user.Visitor.Click("Çekmece bloğu");
        user.Visitor.Until(() => user.Visitor.Sees("52.250,00 TRY") && ProductPrice.Of(wardrobe).Complete);
        user.Visitor.Click("Odaya uygula");
        Assert.Equal(before.Position.Z - 0.025f, wardrobe.LocalPosition.Z, 3);
        Assert.Equal((52250m, true), ((ProductPrice.Of(wardrobe)).Amount, ProductPrice.Of(wardrobe).Complete));
        Assert.Equal(wardrobe, user.Touch.selectedObject);
    }
}
