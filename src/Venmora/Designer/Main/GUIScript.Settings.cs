using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <remarks>The settings, and the shadows that they switch.</remarks>
public sealed partial class GUIScript
{
    public required SettingsPanel Settings { get; init; }

    /// <summary>The patch below a product, and the shadow that it throws in the light.</summary>
    internal static void ShowShadow(SceneObject product, bool on)
    {
        if (product.Get<ObjectProperties>() is { ShadowedObject: true } record && record.ChildIndex < product.Children.Count)
            product.Children[record.ChildIndex].Shown = on;
        foreach (var part in product.All<MeshRenderer>(hiddenToo: true))
            part.CastsShadows = on;
    }
}
