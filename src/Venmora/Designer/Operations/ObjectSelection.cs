using Engine;

namespace Venmora.Designer;

/// <summary>Shows its object in red for as long as it lies on it.</summary>
public sealed class ObjectSelection : Component
{
    protected override void OnEnabled() => Tint(new Colour(1, 0, 0, 1));

    protected override void OnDisabled() => Tint(Colour.Clear);

    void Tint(Colour colour)
    {
        foreach (var part in Object.All<MeshRenderer>(hiddenToo: true))
            part.Tint = colour;
    }
}
