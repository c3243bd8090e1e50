using Engine;

namespace Venmora.Designer;

/// <remarks>Textures, finishes and colours.</remarks>
public sealed partial class GUIScript
{
    public required Finishing Finishing { get; init; }
    public required MaterialPicker Picker { get; init; }
    public required FloorTurning Floor { get; init; }
    public required ColorPaletteScript Colours { get; init; }

    /// <summary>The company's page on the web; without one the settings do not offer it.</summary>
    public static string? WebSite { get; set; }

    public void PlayVideo() => Device.Current.WebPages.Open(WebSite ?? "");
}
