using System.Numerics;

namespace Engine;

/// <summary>How a surface is put on the picture.</summary>
enum Coat
{
    Solid,
    Cutout,
    SeeThrough,
}

/// <summary>What a material comes down to, whatever its shader is called: what the one shader needs to know. Colours are linear.</summary>
sealed record Look
{
    static int lastId;

    /// <summary>Brings things with the same look together when they are drawn.</summary>
    public readonly uint Id = (uint)Interlocked.Increment(ref lastId);

    /// <summary>The material's version that was read.</summary>
    public int Version { get; init; }
    public Coat Coat { get; init; }

    /// <summary>Shows its colour as it is, untouched by light.</summary>
    public bool Unlit { get; init; }

    /// <summary>Shows the world outside, as if it were not there.</summary>
    public bool Outlook { get; init; }
    public Vector3 Colour { get; init; } = Vector3.One;
    public float Opacity { get; init; } = 1;
    public TextureSlot Picture { get; init; } = TextureSlot.Empty;
    public float CutAt { get; init; } = 0.5f;

    public TextureSlot Normals { get; init; } = TextureSlot.Empty;
    public float NormalStrength { get; init; } = 1;

    /// <summary>Roughness in green and metal in blue, or gloss in grey when <see cref="ShowsGloss"/> is set.</summary>
    public TextureSlot Finish { get; init; } = TextureSlot.Empty;
    public bool ShowsGloss { get; init; }
    public float Roughness { get; init; } = 0.5f;

    /// <summary>Multiplies what is left to full roughness.</summary>
    public float Smoothing { get; init; } = 1;
    public float Metal { get; init; }
    public float Reflection { get; init; } = 1;
    public Texture? Surroundings { get; init; }

    /// <summary>The surroundings as they lie in the graphics memory; 0 until then.</summary>
    public uint SurroundingsCube { get; set; }
    public Vector3 Glow { get; init; }

    /// <summary>Where the surface glows, and in which colour.</summary>
    public TextureSlot GlowPicture { get; init; } = TextureSlot.Empty;

    /// <summary>How much of the light from all around reaches each place, in red.</summary>
    public TextureSlot Openness { get; init; } = TextureSlot.Empty;
    public float OpennessStrength { get; init; } = 1;

    /// <summary>Has pictures that few surfaces have, which cost time to look up.</summary>
    public bool IsDetailed => GlowPicture.Texture is not null || Openness.Texture is not null || GlossApart;
    public int Queue { get; init; }

    /// <summary>So smooth and metallic that a flat piece of it is a mirror.</summary>
    public bool Mirrors => mirrors ??= Metal > 0.9f && Coat == Coat.Solid && !Unlit && MeanRoughness < 0.06f;

    float MeanRoughness =>
        Finish.Texture is not { } texture ? Roughness
        : ShowsGloss ? 1 - (1 - Roughness) * texture.Average.G
        : Roughness * texture.Average.G;

    GpuPicture? colours,
        surface,
        gloss,
        glow,
        openness;
    bool? mirrors;
    SurfaceShader.Finish? finish;

    /// <summary>The mean colour, for light that the surface passes on.</summary>
    public Vector3 MeanColour => Picture.Texture is { } texture ? Colour * Linear(texture.Average) : Colour;

    float closest;

    /// <summary>Notes how large the surface is seen, so that its pictures are unpacked no larger than that.</summary>
    /// <param name="pixels">Those that one unit of its texture coordinates takes up in the view.</param>
    public void SeenAt(float pixels) => closest = Math.Max(closest, Math.Max(pixels, 1e-3f));

    /// <summary>How many pixels of the view the picture's longer side takes up. Where nobody has looked yet, it is needed whole.</summary>
    float WantedFor(in TextureSlot slot)
    {
        if (closest == 0 || slot.Texture is not { } texture)
            return float.PositiveInfinity;
        var (width, height) = (texture.Width * MathF.Abs(slot.Scale.X), texture.Height * MathF.Abs(slot.Scale.Y));
        return closest / MathF.Min(width, height) * Math.Max(texture.Width, texture.Height);
    }

    public GpuPicture? ColoursIn(PictureStore store) => ColoursOf(Picture, ref colours, store);

    public GpuPicture? GlowIn(PictureStore store) => ColoursOf(GlowPicture, ref glow, store);

    public GpuPicture? OpennessIn(PictureStore store) => ColoursOf(Openness, ref openness, store);

    GpuPicture? ColoursOf(in TextureSlot slot, ref GpuPicture? known, PictureStore store)
    {
        if (slot.Texture is not { } texture)
            return null;
        var wanted = WantedFor(slot);
        if (known is null || known.Version != texture.Version || known.IsTooSmallFor(wanted))
            known = store.Colours(texture, wanted);
        return known;
    }

    /// <summary>The relief, together with the finish when both lie in the same place.</summary>
    public GpuPicture? SurfaceIn(PictureStore store)
    {
        if (Normals.Texture is null && Finish.Texture is null)
            return null;
        var wanted = WantedFor(Normals.Texture is null ? Finish : Normals);
        if (
            surface is null
            || surface.IsTooSmallFor(wanted)
            || surface.Version != VersionOf(Normals.Texture) + (GlossApart ? 0 : VersionOf(Finish.Texture))
        )
            surface = store.Surface(Normals.Texture, GlossApart ? null : Finish.Texture, ShowsGloss, wanted);
        return surface;
    }

    public GpuPicture? GlossIn(PictureStore store)
    {
        if (!GlossApart)
            return null;
        var wanted = WantedFor(Finish);
        if (gloss is null || gloss.IsTooSmallFor(wanted) || gloss.Version != VersionOf(Finish.Texture))
            gloss = store.Surface(null, Finish.Texture, ShowsGloss, wanted);
        return gloss;
    }

    /// <summary>What the pictures of its finish say on the whole: the factors for roughness, or the gloss, and for metal.</summary>
    public (float Roughness, float Metal) MeanFinish(PictureStore store) =>
        (GlossIn(store) ?? SurfaceIn(store))?.Mean is { } mean ? (mean.Z, mean.W) : (1, 1);

    /// <summary>So rough that nobody can tell what it mirrors.</summary>
    public bool IsMatt(PictureStore store)
    {
        var (finish, metal) = MeanFinish(store);
        var rough = ShowsGloss ? 1 - (1 - Roughness) * finish : Roughness * finish;
        return 1 - (1 - rough) * Smoothing > 0.42f && Metal * metal < 0.1f;
    }

    /// <summary>Keeps the pictures from being forgotten.</summary>
    public void UseAt(int time)
    {
        if (colours is not null)
            colours.UsedAt = time;
        if (surface is not null)
            surface.UsedAt = time;
        if (gloss is not null)
            gloss.UsedAt = time;
        if (glow is not null)
            glow.UsedAt = time;
        if (openness is not null)
            openness.UsedAt = time;
    }

    bool GlossApart => Normals.Texture is not null && Finish.Texture is not null && !Normals.LiesLike(Finish);

    static int VersionOf(Texture? texture) => texture?.Version ?? 0;

    /// <summary>Counts changes of the pictures.</summary>
    public int PicturesVersion =>
        VersionOf(Picture.Texture)
        + VersionOf(Normals.Texture)
        + VersionOf(Finish.Texture)
        + VersionOf(Surroundings)
        + VersionOf(GlowPicture.Texture)
        + VersionOf(Openness.Texture);

    /// <summary>Whether nothing stands in for one of its pictures.</summary>
    public bool IsComplete =>
        colours is null or { Arrived: true }
        && surface is null or { Arrived: true }
        && gloss is null or { Arrived: true }
        && glow is null or { Arrived: true }
        && openness is null or { Arrived: true };

    /// <summary>The numbers as the shader takes them.</summary>
    public SurfaceShader.Finish Numbers =>
        finish ??= new SurfaceShader.Finish
        {
            Colour = new Vector4(Colour, Opacity),
            PicturePlace = Place(Picture),
            SurfacePlace = Place(Normals.Texture is null ? Finish : Normals),
            GlossPlace = Place(Finish),
            GlowPlace = Place(GlowPicture),
            OpennessPlace = Place(Openness),
            Openness = new Vector4(OpennessStrength, 0, 0, 0),
            Numbers = new Vector4(Roughness, Metal, Reflection, NormalStrength),
            Glow = new Vector4(Glow, CutAt),
            More = new Vector4(Smoothing, ShowsGloss ? 1 : 0, GlossApart ? 1 : 0, Unlit ? 1 : 0),
        };

    static Vector4 Place(TextureSlot slot) => new(slot.Scale, slot.Offset.X, slot.Offset.Y);

    /// <summary>From the colours people see and files store to amounts of light.</summary>
    public static Vector3 Linear(Colour colour) => new(Linear(colour.R), Linear(colour.G), Linear(colour.B));

    public static float Linear(float shown) => shown <= 0.04045f ? shown / 12.92f : MathF.Pow((shown + 0.055f) / 1.055f, 2.4f);
}
