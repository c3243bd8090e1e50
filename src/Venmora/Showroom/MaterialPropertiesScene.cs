using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Offers;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>The tile of a product in a showroom's lists.</summary>
public sealed class MaterialPropertiesScene : Properties
{
    public static MaterialPropertiesScene Of(Product product)
    {
        var tile = new MaterialPropertiesScene();
        ProductManagement.AssignProperties(tile, product);
        return tile;
    }

    /// <summary>Puts the product on a surface and notes that it was looked at.</summary>
    public void Apply(SceneUserInterface showroom, MaterialChangerScript surface, string finish)
    {
        LogProductDisplayListAdd();
        showroom.Put(surface, productProperties!, finish);
    }

    public void LogProductDisplayListAdd() => ReportSystem.instance?.logProductDisplayList.Add(new LogProductDisplay
    {
        ProductId = ProductID, UserId = LoginConfiguration.UserID, EventType = "SHOW", Source = "ANDROID|SANAL_ODA", SourceSecondary = "-", SourceDetail1 = "-", EventDate = DateTime.Now
    });
}
