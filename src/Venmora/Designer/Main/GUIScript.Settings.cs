using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <remarks>The settings panel, by the names under which other tools know what it does.</remarks>
public sealed partial class GUIScript
{
    public required SettingsPanel Settings { get; init; }

    /// <summary>A texture that is dropped on one wall covers them all.</summary>
    public bool ApplyToAllWalls => Settings.AllWalls.On;

    public void OpenSettingsPanel() => Settings.Open();

    public void DefaultLightingSettings() => Settings.UseUsualLight();

    public void ToggleCollision(bool on) => Settings.Collision.On = on;
    public void ToggleWireFrame(bool on) => Settings.Edges.On = on;
    public void ToggleApplyToAllWalls(bool on) => Settings.AllWalls.On = on;

    /// <summary>The patch below a product, and the shadow that it throws in the light.</summary>
    internal static void ShowShadow(SceneObject product, bool on)
    {
        if (product.Get<ObjectProperties>() is { ShadowedObject: true } record && record.ChildIndex < product.Children.Count)
            product.Children[record.ChildIndex].Shown = on;
        foreach (var part in product.All<MeshRenderer>(hiddenToo: true)) part.CastsShadows = on;
    }
}
