/*
 * Sets the heights of interface elements from a table by aspect ratio and by how the screen is
 * held. ChangeUI picks landscape or portrait, and Adjust writes the matching height straight into
 * each LayoutRect; this happens on enabling and at each ShapeChanged until disabling.
 */
using Engine;

namespace Venmora.Browsing;

/// <summary>The height of an element on screens of one shape, held either way.</summary>
public sealed record TransformSettingsViaAspectRatio(
    ProductManagement.AspectRatio AspectRatio,
    LayoutRect ObjectRect,
    float Landscape,
    float Portrait
);

/// <summary>Gives elements the size that fits the screen.</summary>
public sealed class AspectRatioControl : Component
{
    public required IReadOnlyList<TransformSettingsViaAspectRatio> SettingList { get; init; }

    /// <summary>
    /// Gives one element the same two heights on all known shapes.
    /// </summary>
    public static TransformSettingsViaAspectRatio[] ForAllScreens(LayoutRect rect, float landscape, float portrait) =>
        [.. ProductManagement.ScreenShapes.Select(shape => new TransformSettingsViaAspectRatio(shape, rect, landscape, portrait))];

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += ChangeUI;
        ChangeUI();
    }

    protected override void OnDisabled()
    {
        // The world may be gone already when this is called.
        if (Object.World is { } world)
            world.Interface.ShapeChanged -= ChangeUI;
    }

    public void ChangeUI()
    {
        // Only a tall window counts as portrait.
        if (Object.World!.Interface.Shape != WindowShape.Tall)
            AdjustToLandscape();
        else
            AdjustToPortrait();
    }

    public void AdjustToLandscape() => Adjust(landscape: true);

    public void AdjustToPortrait() => Adjust(landscape: false);

    void Adjust(bool landscape)
    {
        var size = Object.World!.WindowSize;
        var shape = ProductManagement.GetAspectRatio((int)size.X, (int)size.Y);
        // Doesn't stop at the first match, since several elements may have an entry for the same
        // shape. Elements without one keep their height.
        foreach (var setting in SettingList)
            if (setting.AspectRatio == shape)
                setting.ObjectRect.Height = landscape ? setting.Landscape : setting.Portrait;
    }
}
