/*
 * Picks the card size, spacing and column count of a list from the window's proportions and hands
 * them to its ContentCreator, which then arranges the cards again. It does so when enabled and at
 * each ShapeChanged while it is enabled.
 */
using System.Numerics;
using Engine;

namespace Venmora.Browsing;

/// <summary>How a list's cards stand.</summary>
/// <param name="ConstraintCount">The number of columns; 0: as many as fit.</param>
public sealed record ContentSettings(Vector2 CellSize, Vector2 Spacing, int ConstraintCount = 0);

/// <summary>
/// One entry of the table that ChangeUI searches: the settings for one aspect ratio, held either
/// way.
/// </summary>
public sealed record ContentSettingsViaAspectRatio(
    ProductManagement.AspectRatio AspectRatio,
    ContentSettings Landscape,
    ContentSettings Portrait
);

/// <summary>Gives the cards of a list the size that fits the screen.</summary>
public sealed class AdjustContent : Component
{
    public required IReadOnlyList<ContentSettingsViaAspectRatio> SettingList { get; init; }
    public required ContentCreator ContentCreatorInstance { get; init; }

    /// <summary>How the screen was held last.</summary>
    public bool Landscape { get; private set; }

    /// <summary>
    /// Repeats the same pair for each known shape, so that the lookup in ChangeUI finds an entry
    /// whichever of them the window has.
    /// </summary>
    public static ContentSettingsViaAspectRatio[] ForAllScreens(ContentSettings landscape, ContentSettings portrait) =>
        [.. ProductManagement.ScreenShapes.Select(shape => new ContentSettingsViaAspectRatio(shape, landscape, portrait))];

    protected override void OnEnabled()
    {
        // Changes are not heard while disabled, so the current shape is applied at once.
        Object.World!.Interface.ShapeChanged += ChangeUI;
        ChangeUI();
    }

    protected override void OnDisabled()
    {
        if (Object.World is { } world)
            world.Interface.ShapeChanged -= ChangeUI;
    }

    public void ChangeUI()
    {
        var size = Object.World!.WindowSize;
        Landscape = Object.World.Interface.Shape != WindowShape.Tall;
        var shape = ProductManagement.GetAspectRatio((int)size.X, (int)size.Y);
        // Without an entry the cards keep their settings, though Landscape is already up to date.
        if (SettingList.FirstOrDefault(entry => entry.AspectRatio == shape) is not { } known)
            return;
        var settings = Landscape ? known.Landscape : known.Portrait;
        ContentCreatorInstance.CellSize = settings.CellSize;
        ContentCreatorInstance.CellSpace = settings.Spacing;
        ContentCreatorInstance.ColumnCount = settings.ConstraintCount;
        ContentCreatorInstance.ArrangeChildObjectsBySceneIndex(Object.World.SceneNumber);
    }
}
