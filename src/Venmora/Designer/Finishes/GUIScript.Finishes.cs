using Engine;
using Venmora.Backend;

namespace Venmora.Designer;

/// <remarks>Textures, finishes and colours, by the names under which other tools know what is done with them.</remarks>
public sealed partial class GUIScript
{
    public required Finishing Finishing { get; init; }
    public required MaterialPicker Picker { get; init; }
    public required FloorTurning Floor { get; init; }
    public required ColorPaletteScript Colours { get; init; }

    public void SetRightPanelToTextures() => Library.Panel.Open(Library.Textures);
    public bool TextureOpen => Library.Panel.Tree == Library.Textures;
    public void BackCategoryTexture() => StepBack(Library.Textures);
    public void SearchTexture(Text searchCriteria) => Search(Library.Textures, searchCriteria.Content);

    /// <param name="Lighting">The colours are for the room's light and not for its walls.</param>
    public void SetRightPanelToColorPalette(bool Lighting)
    {
        if (Lighting) Colours.OpenLight();
        else Library.Panel.Open(Colours.Colours);
    }

    public void ChangeLightingColor() => SetRightPanelToColorPalette(true);
    public bool ChangeLightColor => Colours.ChangeLightColor;

    /// <summary>The pointer takes along what a card stands for.</summary>
    public void TexturePreview(SceneObject card)
    {
        if (card.Get<TextureProperties>() is { } texture) Finishing.Drag(texture, card);
    }

    /// <summary>Puts a texture on a surface and on those that go with it.</summary>
    public void ApplySelectedTexture(SceneObject surface, SurfaceLook look, TextureProperties texture) => Finishing.Dress(Finishing.Together(surface), look, texture);

    /// <summary>The library's record of a texture, on an object of its own.</summary>
    public static SceneObject GetTexture(string? code) => new("Texture", MaterialPicker.GetTexture(code));

    public void CloseNormalMapSelectionPanel() => Finishing.CloseFinishMenu();
    public void CancelDownloading() => Finishing.CancelDownloads();
    public void CloseDetailPanel() => Library.Panel.CloseDetails();

    public void PickMaterialSelectedObject() => Picker.PickMaterialSelectedObject();
    public void GetMaterial() => Picker.GetMaterial();
    public void ClearPickMaterial() => Picker.ClearPickMaterial();

    public void RotateFloor() => Floor.RotateFloor();

    public float smoothness { get; private set; } = 0.99f;

    public void SetSmoothness(Text text)
    {
        if (Numbers.TryRead(text.Content, out float number)) smoothness = number;
    }

    /// <summary>The company's page on the web; without one the settings do not offer it.</summary>
    public static string? WebSite { get; set; }

    public void PlayVideo() => Device.Current.WebPages.Open(WebSite ?? "");
}
