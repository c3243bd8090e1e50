using Engine;

namespace Venmora.Showroom;

/// <summary>Makes glass of an ordinary material. It keeps its picture and its colour.</summary>
public sealed class GlassEffectScript : Component
{
    const string Ordinary = "Standard",
        Glass = "Glass";

    protected override void OnCreated()
    {
        if (Get<MeshRenderer>()?.SharedMaterials.FirstOrDefault() is { Shader: Ordinary } old)
            Need<MeshRenderer>().Material = new Material(old.Name, Glass)
            {
                Picture = old.Picture,
                Colour = old.Colour,
                PictureScale = old.PictureScale,
                PictureOffset = old.PictureOffset,
            };
    }
}
