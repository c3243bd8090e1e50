using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The pages on the catalogue's server that show a product in the browser. Each large series has a kind of its own.</summary>
static class ProductViewer
{
    static string? KindOf(int series) =>
        series switch
        {
            6 => "KapiPaneli",
            7 => "Panel",
            8 => "KapakPanel",
            9 => "LacPanel",
            10 => "PrintPanel",
            11 => "Parke",
            12 => "Kapi",
            _ => null,
        };

    /// <summary>Absent when there is no page for such products.</summary>
    public static string? AddressOf(Product product, string? finish)
    {
        if (string.IsNullOrEmpty(product.Code))
            return null;
        for (var series = ProductManagement.FindParentCategory(product); series is not null; series = ProductManagement.Around(series))
            if (KindOf(series.Id) is { } kind)
                return $"{LoginConfiguration.loginURL}/WebGL/{kind}/?Texture={Uri.EscapeDataString(product.Code)}"
                    + (string.IsNullOrEmpty(finish) ? "" : $"&Bump={Uri.EscapeDataString(finish)}");
        return null;
    }
}
