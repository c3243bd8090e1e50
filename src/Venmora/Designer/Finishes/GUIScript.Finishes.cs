/*
 * Gives the designer's screen its finishing tools, all of which must be set when it is created,
 * and opens the company page in a web view.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <remarks>Textures, finishes and colours.</remarks>
public sealed partial class GUIScript
{
    public required Finishing Finishing { get; init; }
    public required MaterialPicker Picker { get; init; }
    public required FloorTurning Floor { get; init; }
    public required ColorPaletteScript Colours { get; init; }

    /// <summary>Opens the company's page.</summary>
    public void PlayVideo() => WebView.Show(Object.World!, WebView.CompanyPage ?? "");
}
