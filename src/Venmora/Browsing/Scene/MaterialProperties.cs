using System.Collections;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The tile of a product on the product pages.</summary>
public sealed class MaterialProperties : Properties
{
    /// <summary>The product may only lie on its side.</summary>
    public bool OnlyHorizontal { get; set; }

    public static MaterialProperties Of(Product product)
    {
        var tile = new MaterialProperties();
        ProductManagement.AssignProperties(tile, product);
        return tile;
    }

    /// <summary>Puts the product on the stage and ends when it stands there.</summary>
    public IEnumerator LoadMaterial(ProductScene scene) =>
        scene.Closeup?.Load(this, anew: false) ?? Enumerable.Empty<object>().GetEnumerator();

    /// <summary>The same for a floor, with its boards taken anew.</summary>
    public IEnumerator DownloadAndApplyParquet(ProductScene scene) =>
        scene.Closeup?.Load(this, anew: true) ?? Enumerable.Empty<object>().GetEnumerator();

    /// <summary>Notes that the product was looked at.</summary>
    public void LogProductDisplayListAdd() =>
        ReportSystem.instance?.logProductDisplayList.Add(
            new LogProductDisplay
            {
                ProductId = ProductID,
                UserId = LoginConfiguration.UserID,
                EventType = "SHOW",
                Source = "ANDROID|3D_KARTELA",
                SourceSecondary = "-",
                SourceDetail1 = "-",
                EventDate = DateTime.Now,
            }
        );
}
