using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <remarks>The settings panel, by the names under which other tools know what it does.</remarks>
public sealed partial class GUIScript
{
    public required SettingsPanel Settings { get; init; }

    /// <summary>How fast products follow the pointer; new ones take it over.</summary>
    public float MovementSpeed => Settings.Speed.Value;

    /// <summary>A texture that is dropped on one wall covers them all.</summary>
    public bool ApplyToAllWalls => Settings.AllWalls.On;

    public void OpenSettingsPanel() => Settings.Open();
    public void CloseSettingsPanel() => Settings.Close();

    // Language and light have no panels of their own: they are lines of the settings.
    public void OpenLanguagePanel() => Settings.OpenLanguages();
    public void OpenLightingPanel() => Settings.Open();

    /// <summary>The language is chosen where the program begins.</summary>
    public void OpenLanguageScene()
    {
        Shell.PreferenceStore.Flush();
        Object.World!.OpenScene(0);
    }

    public void ApplyLightingValues1() => Settings.Light.SetSun(Settings.Sun.Value);
    public void ApplyLightingValues2() => Settings.Light.SetFill(Settings.Fill.Value);
    public void ChangeLightingText() => Settings.TellValues();
    public void DefaultLightingSettings() => Settings.UseUsualLight();
    public void ChangeMovementSpeed() => Settings.SetSpeed(MovementSpeed);

    // The first of each two is the user's choice and is kept, the second only changes what is seen.
    public void ToggleShadow(bool on) => Settings.Shadows.On = on;
    public void ToggleShadowBool(bool on) => Settings.ShowShadows(on);
    public void ToggleCollision(bool on) => Settings.Collision.On = on;
    public void ToggleCollisionBool(bool on) => Need<ProductCollisions>().Set(on);
    public void ToggleWireFrame(bool on) => Settings.Edges.On = on;
    public void ToggleWireFrameBool(bool on) => Settings.ShowEdges(on);
    public void ToggleApplyToAllWalls(bool on) => Settings.AllWalls.On = on;
    public void ToggleApplyToAllWallsBool(bool on) => Settings.AllWalls.SetQuietly(on);

    /// <summary>The patch below a product, and the shadow that it throws in the light.</summary>
    internal static void ShowShadow(SceneObject product, bool on)
    {
        if (product.Get<ObjectProperties>() is { ShadowedObject: true } record && record.ChildIndex < product.Children.Count)
            product.Children[record.ChildIndex].Shown = on;
        foreach (var part in product.All<MeshRenderer>(hiddenToo: true)) part.CastsShadows = on;
    }
}
