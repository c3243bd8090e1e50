using Engine;

namespace Venmora.Designer;

/// <remarks>Textures, finishes and colours, by the names under which other tools know what is done with them.</remarks>
public sealed partial class GUIScript
{
    public required Finishing Finishing { get; init; }
    public required MaterialPicker Picker { get; init; }
    public required FloorTurning Floor { get; init; }
    public required ColorPaletteScript Colours { get; init; }

    public void SetRightPanelToTextures() => Library.Panel.Open(Library.Textures);

    /// <param name="Lighting">The colours are for the room's light and not for its walls.</param>
    public void SetRightPanelToColorPalette(bool Lighting)
    {
        if (Lighting) Colours.OpenLight();
        else Library.Panel.Open(Colours.Colours);
    }

    public void ClearPickMaterial() => Picker.ClearPickMaterial();

    /// <summary>The company's page on the web; without one the settings do not offer it.</summary>
    public static string? WebSite { get; set; }

    public void PlayVideo() => Device.Current.WebPages.Open(WebSite ?? "");
}
