using System.Collections;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>The tile of a product among its series. It notes that the product was looked at.</summary>
public sealed class MaterialProperties_Scene : MaterialPropertiesScene
{
    static readonly string[] gloss = ["PARLAK", "POLISHED", "GLOSSY"];

    public override void ApplyMaterial()
    {
        LogProductDisplayListAdd();
        base.ApplyMaterial();
    }

    /// <summary>Puts on the picture that was made for the surface, behind a pane where the product is glossy.</summary>
    public IEnumerator LoadTexture()
    {
        if (Surface is not { } surface)
            yield break;
        var pane = gloss.Any((productProperties!.UStr3 ?? "").ToUpperInvariant().Contains)
            ? surface.surfacePlanes.FirstOrDefault()?.Object.Name.ToLowerInvariant()
            : null;
        yield return Canvas.Dressing.PutPicture(surface, productProperties, pane ?? "", ofSeries: true);
    }

    public void LogProductDisplayListAdd() =>
        ReportSystem.instance?.logProductDisplayList.Add(
            new LogProductDisplay
            {
                ProductId = ProductID,
                UserId = LoginConfiguration.UserID,
                EventType = "SHOW",
                Source = "ANDROID|SANAL_ODA",
                SourceSecondary = "-",
                SourceDetail1 = "-",
                EventDate = DateTime.Now,
            }
        );
}
