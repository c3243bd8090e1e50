using System.Numerics;

namespace Engine;

/// <summary>What lies beyond a picture's edge: the picture again, its last row of pixels, or the picture turned round.</summary>
public enum PictureEdge
{
    Repeats,
    Stays,
    Mirrors,
}

/// <summary>A picture in a material with its place on the surface.</summary>
public readonly record struct TextureSlot(Texture? Texture, Vector2 Scale, Vector2 Offset)
{
    public static readonly TextureSlot Empty = new(null, Vector2.One, Vector2.Zero);

    /// <summary>At the left and right edge.</summary>
    public PictureEdge Sides { get; init; }

    /// <summary>At the upper and lower edge.</summary>
    public PictureEdge Ends { get; init; }

    /// <summary>Whether two pictures lie on a surface in the same way, so that they can be read as one.</summary>
    internal bool LiesLike(in TextureSlot other) => this with { Texture = null } == other with { Texture = null };
}

/// <summary>How a surface looks: a shader by name and its properties by name. The material's own name is stored data.</summary>
public sealed class Material(string name, string shader = "Standard")
{
    readonly Dictionary<string, float> numbers = [];
    readonly Dictionary<string, Colour> colours = [];
    readonly Dictionary<string, TextureSlot> textures = [];
    readonly HashSet<string> keywords = [];
    int queue;

    (string, string)? names;
    Look? look;

    public string Name { get; set; } = name;

    /// <summary>Properties stay when the shader is changed.</summary>
    public string Shader
    {
        get => shader;
        set
        {
            (shader, names) = (value, null);
            Changed();
        }
    }

    /// <summary>Higher numbers are drawn later, from 2451 on sorted from far to near; 0 lets the shader decide.</summary>
    public int Queue
    {
        get => queue;
        set
        {
            if (queue == value)
                return;
            queue = value;
            Changed();
        }
    }

    /// <summary>Counts changes, so that what was worked out from the properties is worked out anew.</summary>
    public int Version { get; private set; }

    public IReadOnlyDictionary<string, float> Numbers => numbers;
    public IReadOnlyDictionary<string, Colour> Colours => colours;
    public IReadOnlyDictionary<string, TextureSlot> Textures => textures;
    public IReadOnlySet<string> Keywords => keywords;

    // Shaders keep their colour and their picture under different names.
    (string Picture, string Colour) Names => names ??= ShaderTable.NamesOf(shader);

    public Colour Colour
    {
        get => GetColour(Names.Colour, Colour.White);
        set => Set(Names.Colour, value);
    }

    /// <summary>The picture that is seen, with its place.</summary>
    TextureSlot Shown
    {
        get => GetTexture(HasTexture("_MainTex") && !HasTexture(Names.Picture) ? "_MainTex" : Names.Picture);
        set
        {
            // Else the other one would show again as soon as this one is taken away.
            if (Names.Picture != "_MainTex")
                textures.Remove("_MainTex");
            Set(Names.Picture, value);
        }
    }

    public Texture? Picture
    {
        get => Shown.Texture;
        set => Shown = Shown with { Texture = value };
    }

    public Vector2 PictureScale
    {
        get => Shown.Scale;
        set => Shown = Shown with { Scale = value };
    }

    public Vector2 PictureOffset
    {
        get => Shown.Offset;
        set => Shown = Shown with { Offset = value };
    }

    public float GetNumber(string property, float absent = 0) => numbers.GetValueOrDefault(property, absent);

    public Colour GetColour(string property, Colour absent = default) => colours.GetValueOrDefault(property, absent);

    public TextureSlot GetTexture(string property) => textures.GetValueOrDefault(property, TextureSlot.Empty);

    public bool HasTexture(string property) => GetTexture(property).Texture is not null;

    public void Set(string property, float value)
    {
        numbers[property] = value;
        Changed();
    }

    public void Set(string property, Colour value)
    {
        colours[property] = value;
        Changed();
    }

    public void Set(string property, TextureSlot value)
    {
        textures[property] = value;
        Changed();
    }

    /// <summary>Changes the picture and leaves its scale and offset.</summary>
    public void SetTexture(string property, Texture? texture) => Set(property, GetTexture(property) with { Texture = texture });

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword))
            Changed();
    }

    public void CopyPropertiesFrom(Material other)
    {
        foreach (var (key, value) in other.numbers)
            numbers[key] = value;
        foreach (var (key, value) in other.colours)
            colours[key] = value;
        foreach (var (key, value) in other.textures)
            textures[key] = value;
        foreach (var keyword in other.keywords)
            keywords.Add(keyword);
        queue = other.queue;
        Changed();
    }

    public Material Copy(string? newName = null)
    {
        var copy = new Material(newName ?? Name, shader);
        copy.CopyPropertiesFrom(this);
        return copy;
    }

    /// <summary>What shader and properties come down to.</summary>
    internal Look Look
    {
        get
        {
            if (look is null || look.Version != Version)
                look = ShaderTable.Read(this);
            return look;
        }
    }

    void Changed()
    {
        Version++;
        World.RequestDrawOfCurrent();
    }
}
