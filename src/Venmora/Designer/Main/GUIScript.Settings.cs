using System.Globalization;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    /// <summary>A warm white, as lamps have it at home.</summary>
    static readonly Colour usualLight = Colour.Hex(0xFFF4D6);

    const float UsualFirstLight = 0.5f, UsualSecondLight = 0.15f;

    /// <summary>What is left of the daylight in a room while the first light is off.</summary>
    const float LeastDaylight = 0.4f;

    readonly List<ChangeShader> ObjectShaderList = [];

    /// <summary>A shader that the edge view has replaced, found again by names.</summary>
    sealed record ChangeShader(string GameObjectName, string MaterialName, string ShaderName);

    public SceneObject SettingsPanel { get; set; } = null!;
    public SceneObject LanguagePanel { get; set; } = null!;
    public SceneObject LightingPanel { get; set; } = null!;

    public List<Sun> DirectionalLights { get; init; } = [];
    public Sun DirectionalLight2 { get; set; } = null!;

    /// <summary>Follows the first light: the sun alone never gets into a room without windows.</summary>
    public SkyLight Daylight { get; set; } = null!;
    public Slider LightValue1 { get; set; } = null!;
    public Slider LightValue2 { get; set; } = null!;
    public Slider MovementValue { get; set; } = null!;
    public Text FirstLightSliderValue { get; set; } = null!;
    public Text SecondLightSliderValue { get; set; } = null!;
    public Text MovementSpeedSliderValue { get; set; } = null!;
    public Toggle ShadowToggle { get; set; } = null!;
    public Toggle CollisionToggle { get; set; } = null!;
    public Toggle WireFrameToggle { get; set; } = null!;
    public Toggle ApplyAllWallsToggle { get; set; } = null!;

    /// <summary>How fast products follow the pointer; new ones take it over.</summary>
    public float MovementSpeed { get; set; } = 60;

    /// <summary>A texture that is dropped on one wall covers them all.</summary>
    public bool ApplyToAllWalls { get; private set; }

    public void OpenSettingsPanel()
    {
        SettingsPanel.Shown = true;
        LanguagePanel.Shown = LightingPanel.Shown = false;
    }

    public void CloseSettingsPanel() => SettingsPanel.Shown = false;
    public void OpenLanguagePanel() => LanguagePanel.Shown = true;
    public void CloseLanguagePanel() => LanguagePanel.Shown = false;
    public void OpenLightingPanel() => LightingPanel.Shown = true;
    public void CloseLightingPanel() => LightingPanel.Shown = false;

    public void OpenLanguageScene()
    {
        PreferenceStore.Flush();
        Object.World!.OpenScene(0);
    }

    public void ApplyLightingValues1()
    {
        foreach (var light in DirectionalLights) light.Intensity = LightValue1.Value;
        // Eyes get used to bright light, and white walls stay white.
        Daylight.Intensity = float.Lerp(LeastDaylight, 1, MathF.Sqrt(LightValue1.Value / UsualFirstLight));
        ChangeLightingText();
        OptionCache.instance?.SetFirstLightSettingsPrefs(LightValue1.Value);
    }

    public void ApplyLightingValues2()
    {
        DirectionalLight2.Intensity = LightValue2.Value;
        ChangeLightingText();
        OptionCache.instance?.SetSecondLightSettingsPrefs(LightValue2.Value);
    }

    public void ChangeLightingText()
    {
        FirstLightSliderValue.Content = WithTwoDecimals(LightValue1.Value);
        SecondLightSliderValue.Content = WithTwoDecimals(LightValue2.Value);
    }

    static string WithTwoDecimals(float value) => value.ToString("0.00", CultureInfo.CurrentCulture);

    /// <summary>The light of a friendly afternoon.</summary>
    public void DefaultLightingSettings()
    {
        foreach (var light in DirectionalLights.Append(DirectionalLight2)) light.Colour = usualLight;
        LightValue1.SetQuietly(UsualFirstLight);
        LightValue2.SetQuietly(UsualSecondLight);
        ApplyLightingValues1();
        ApplyLightingValues2();
    }

    public void ChangeMovementSpeed()
    {
        MovementSpeed = MovementValue.Value;
        MovementSpeedSliderValue.Content = WithTwoDecimals(MovementSpeed);
        foreach (var product in Products)
            if (product.Get<TBDragToMove>() is { } drag) drag.MovementSpeed = MovementSpeed;
        OptionCache.instance?.SetMovementSpeedPrefs(MovementSpeed);
    }

    List<SceneObject> Products => Object.World!.Tagged("SceneObject");

    public void ToggleShadow(bool on)
    {
        ToggleShadowBool(on);
        OptionCache.instance?.SetShadowTogglePrefs(on);
    }

    public void ToggleShadowBool(bool on)
    {
        foreach (var product in Products) ShowShadow(product, on);
    }

    /// <summary>The patch below a product, and the shadow that it throws in the light.</summary>
    static void ShowShadow(SceneObject product, bool on)
    {
        if (product.Get<ObjectProperties>() is { ShadowedObject: true } record && record.ChildIndex < product.Children.Count)
            product.Children[record.ChildIndex].Shown = on;
        foreach (var part in product.All<MeshRenderer>(hiddenToo: true)) part.CastsShadows = on;
    }

    public void ToggleCollision(bool on)
    {
        ToggleCollisionBool(on);
        OptionCache.instance?.SetCollisionTogglePrefs(on);
    }

    /// <summary>Walls stop products in any case.</summary>
    public void ToggleCollisionBool(bool on)
    {
        var space = Object.World!.Space;
        for (var one = 0; one < CheckedLayers; one++)
            for (var other = 0; other < CheckedLayers; other++)
                if (one != RoomPlan.RoomObjects.WallLayer && other != RoomPlan.RoomObjects.WallLayer)
                    space.Ignore(one, other, !on || CollisionMatrix[one][other]);
    }

    public void ToggleWireFrame(bool on)
    {
        ToggleWireFrameBool(on);
        OptionCache.instance?.SetWireFrameTogglePrefs(on);
    }

    /// <summary>Shows the edges of everything; glass gets some too.</summary>
    public void ToggleWireFrameBool(bool on)
    {
        orbitScript.Need<Camera>().EdgeView = on;
        ShadowToggle.SetQuietly(!on);
        ToggleShadow(!on);
        if (on) ObjectShaderList.Clear();
        foreach (var product in Products)
            foreach (var renderer in product.All<MeshRenderer>())
                foreach (var material in renderer.Materials)
                    if (on) MakeSolid(renderer.Object, material);
                    else MakeAsBefore(renderer.Object, material);
    }

    void MakeSolid(SceneObject part, Material material)
    {
        if (!material.Shader.Contains("Transparent")) return;
        ObjectShaderList.Add(new ChangeShader(part.Name, material.Name, material.Shader));
        material.Shader = "Standard";
    }

    void MakeAsBefore(SceneObject part, Material material)
    {
        if (ObjectShaderList.Find(old => old.MaterialName == material.Name && old.GameObjectName == part.Name) is { } before)
            material.Shader = before.ShaderName;
    }

    public void ToggleApplyToAllWalls(bool on)
    {
        ToggleApplyToAllWallsBool(on);
        OptionCache.instance?.SetWallTogglePrefs(on);
    }

    public void ToggleApplyToAllWallsBool(bool on) => ApplyToAllWalls = on;
}
