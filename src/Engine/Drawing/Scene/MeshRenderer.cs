namespace Engine;

/// <summary>
/// Draws a mesh at its object's place. Materials are shared until one is asked for with <see cref="Material"/> or <see cref="Materials"/>:
/// then they are this renderer's own.
/// </summary>
public sealed class MeshRenderer : DrawnComponent
{
    Mesh? mesh;
    Material[] materials = [];
    bool own;
    Colour tint = Colour.Clear,
        outline = Colour.Clear;
    bool castsShadows = true,
        stopsSun = true;
    bool receivesShadows = true;
    bool reflectsSurroundings = true;
    bool unseen,
        onlyFromFront,
        showsBackground;

    /// <summary>What the drawer worked out for this renderer.</summary>
    internal DrawnMesh? Drawn;

    public Mesh? Mesh
    {
        get => mesh;
        set => Change(ref mesh, value);
    }

    /// <summary>
    /// The materials as they are, possibly shared with other renderers: for reading and for putting others in their place.
    /// </summary>
    public Material[] SharedMaterials
    {
        get => materials;
        set
        {
            materials = value;
            own = false;
            Changed();
        }
    }

    /// <summary>This renderer's own materials; changing them changes nothing else. Their names end in " (Instance)".</summary>
    public Material[] Materials
    {
        get
        {
            if (own)
                return materials;
            own = true;
            materials = [.. materials.Select(material => material.Copy(material.Name + " (Instance)"))];
            Changed();
            return materials;
        }
        set => SharedMaterials = value;
    }

    /// <summary>The first of <see cref="Materials"/>.</summary>
    public Material? Material
    {
        get => Materials.FirstOrDefault();
        set =>
            SharedMaterials =
                value is null ? []
                : materials.Length < 2 ? [value]
                : [value, .. materials[1..]];
    }

    /// <summary>Laid over the surface, by its opacity; for marking without touching materials.</summary>
    public Colour Tint
    {
        get => tint;
        set => Mark(ref tint, value);
    }

    /// <summary>A line round everything that is marked with the same colour.</summary>
    public Colour Outline
    {
        get => outline;
        set => Mark(ref outline, value);
    }

    /// <summary>The line round it has gaps. It holds for all outlines of a picture.</summary>
    public bool Dashed
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Marks++;
            if (HasObject)
                Object.World?.RequestDraw();
        }
    }

    /// <summary>A mark changes neither light nor shadows, so it counts apart.</summary>
    internal int Marks { get; private set; }

    void Mark(ref Colour mark, Colour value)
    {
        if (mark == value)
            return;
        mark = value;
        Marks++;
        if (HasObject)
            Object.World?.RequestDraw();
    }

    /// <summary>Nobody sees it, but light, shadows and reflections stay as they are with it.</summary>
    public bool Unseen
    {
        get => unseen;
        set => Change(ref unseen, value);
    }

    /// <summary>
    /// Somebody who stands on the side to which its object's forward direction points looks through all of it: through a wall's face, which
    /// has no back, and through the faces inside its openings as well.
    /// </summary>
    public bool OnlyFromFront
    {
        get => onlyFromFront;
        set => Change(ref onlyFromFront, value);
    }

    /// <summary>
    /// A camera with a background picture shows that on it instead of the materials, with the shadows of what stands before it. Light,
    /// reflections and cameras without one go on with the materials.
    /// </summary>
    public bool ShowsBackground
    {
        get => showsBackground;
        set => Change(ref showsBackground, value);
    }

    public bool CastsShadows
    {
        get => castsShadows;
        set => Change(ref castsShadows, value);
    }

    /// <summary>Off for what surrounds a scene: it counts for the light that is spread, but not for the sharp shadows of the sun.</summary>
    public bool StopsSun
    {
        get => stopsSun;
        set => Change(ref stopsSun, value);
    }

    public bool ReceivesShadows
    {
        get => receivesShadows;
        set => Change(ref receivesShadows, value);
    }
    public bool ReflectsSurroundings
    {
        get => reflectsSurroundings;
        set => Change(ref reflectsSurroundings, value);
    }

    protected internal override void OnCopied()
    {
        base.OnCopied();
        // The copy shares the materials again until it asks for its own.
        own = false;
        Drawn = null;
    }
}
