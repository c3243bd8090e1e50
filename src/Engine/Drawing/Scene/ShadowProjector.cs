namespace Engine;

/// <summary>A soft dark patch under a product, where it meets the ground. It lies level at its object's place and turns with it.</summary>
public sealed class ShadowProjector : DrawnComponent
{
    Material? material;
    float size = 1;
    float aspectRatio = 1;

    /// <summary>Its colour and picture make the shadow; without a picture it is an even patch with soft edges.</summary>
    public Material? Material
    {
        get => material;
        set => Change(ref material, value);
    }

    /// <summary>The depth of the patch in the object's own units.</summary>
    public float Size
    {
        get => size;
        set => Change(ref size, value);
    }

    /// <summary>Width by depth.</summary>
    public float AspectRatio
    {
        get => aspectRatio;
        set => Change(ref aspectRatio, value);
    }
}
