namespace Engine;

/// <summary>Draws a mesh at its object's place. Materials are shared until one is asked for with <see cref="Material"/> or <see cref="Materials"/>: then they are this renderer's own.</summary>
public sealed class MeshRenderer : Component
{
    Material[] materials = [];
    bool own;

    public Mesh? Mesh { get; set; }

    /// <summary>The materials as they are, possibly shared with other renderers: for reading and for putting others in their place.</summary>
    public Material[] SharedMaterials
    {
        get => materials;
        set
        {
            materials = value;
            own = false;
            if (HasObject) Object.World?.RequestDraw();
        }
    }

    /// <summary>This renderer's own materials; changing them changes nothing else. Their names end in " (Instance)".</summary>
    public Material[] Materials
    {
        get
        {
            if (own) return materials;
            own = true;
            return materials = [.. materials.Select(material => material.Copy(material.Name + " (Instance)"))];
        }
        set => SharedMaterials = value;
    }

    /// <summary>The first of <see cref="Materials"/>.</summary>
    public Material? Material
    {
        get => Materials.FirstOrDefault();
        set => SharedMaterials = value is null ? [] : materials.Length < 2 ? [value] : [value, .. materials[1..]];
    }

    /// <summary>Laid over the surface, by its opacity; for marking without touching materials.</summary>
    public Colour Tint { get; set; } = Colour.Clear;
    public bool CastsShadows { get; set; } = true;
    public bool ReceivesShadows { get; set; } = true;
    public bool ReflectsSurroundings { get; set; } = true;

    // The copy shares the materials again until it asks for its own.
    protected internal override void OnCopied() => own = false;
}
