namespace Engine;

/// <summary>
/// Says what the shader names in materials mean to the one shader there is, and under which names they keep their properties.
/// Unknown names are treated as "Standard".
/// </summary>
static class ShaderTable
{
    /// <param name="NameHas">Part of the shader's name; the first row that fits holds.</param>
    sealed record Row(string NameHas)
    {
        public string Picture { get; init; } = "_MainTex";
        public string Colour { get; init; } = "_Color";
        public bool Unlit { get; init; }
        public bool Outlook { get; init; }
        public bool SeeThrough { get; init; }

        /// <summary>The opacity that remains of a solid colour.</summary>
        public float MostOpacity { get; init; } = 1;

        /// <summary>Layered materials say how glossy they are with pictures and strengths of their own.</summary>
        public bool Layered { get; init; }

        /// <summary>Plain surfaces do not shine.</summary>
        public bool Plain { get; init; }
    }

    static readonly Row standard = new("Standard");

    static readonly Row[] rows =
    [
        new("LayeredPBR")
        {
            Picture = "_Albedo",
            Colour = "_SecondaryAlbedoColor",
            Layered = true,
        },
        new("Lusor") { Layered = true },
        new("TransparentUnlit") { Unlit = true, SeeThrough = true },
        new("Unlit/Transparent") { Unlit = true, SeeThrough = true },
        new("Unlit/Outlook") { Unlit = true, Outlook = true },
        new("Unlit") { Unlit = true },
        new("Transparent") { SeeThrough = true },
        new("Glass") { SeeThrough = true, MostOpacity = 0.3f },
        new("Diffuse") { Plain = true },
        standard,
    ];

    static Row RowOf(string shader) =>
        Array.Find(rows, row => shader.Contains(row.NameHas, StringComparison.OrdinalIgnoreCase)) ?? standard;

    /// <summary>The properties under which a shader keeps its picture and its colour.</summary>
    public static (string Picture, string Colour) NamesOf(string shader) => RowOf(shader) is var row ? (row.Picture, row.Colour) : default;

    public static Look Read(Material material)
    {
        var row = RowOf(material.Shader);
        var colour = material.GetColour(row.Colour, Colour.White);
        // A layered material that was given a plain picture or colour by one of the general rules shows that.
        var picture = material.GetTexture(row.Picture);
        if (picture.Texture is null)
            picture = material.GetTexture("_MainTex");
        var glow = material.GetColour("_Emission", Colour.Clear);
        var mode = material.GetNumber("_Mode");
        var seeThrough =
            row.SeeThrough
            || mode >= 2
            || material.Queue > 2500
            || material.Keywords.Contains("_ALPHABLEND_ON")
            || material.Keywords.Contains("_ALPHAPREMULTIPLY_ON");
        var cutout = !seeThrough && (mode == 1 || material.Keywords.Contains("_ALPHATEST_ON"));

        var look = new Look
        {
            Version = material.Version,
            Coat =
                seeThrough ? Coat.SeeThrough
                : cutout ? Coat.Cutout
                : Coat.Solid,
            Unlit = row.Unlit,
            Outlook = row.Outlook,
            Colour = Look.Linear(colour),
            Opacity = seeThrough || cutout ? Math.Clamp(colour.A, 0, row.MostOpacity) : 1,
            Picture = picture,
            CutAt = material.GetNumber("_Cutoff", 0.5f),
            Normals = material.GetTexture("_NormalMap"),
            NormalStrength = material.GetNumber("_DetailNormalMapScale", 1),
            Reflection = material.GetNumber("_EnvReflectionStrength", 1),
            Surroundings = material.GetTexture("_Cubemap").Texture,
            Glow = Look.Linear(glow) * glow.A,
            GlowPicture = material.GetTexture("_EmissionMap"),
            Openness = material.GetTexture("_OcclusionMap"),
            OpennessStrength = material.GetNumber("_OcclusionStrength", 1),
            Queue =
                material.Queue != 0 ? material.Queue
                : seeThrough ? 3000
                : cutout ? 2450
                : 2000,
        };
        if (row.Unlit)
            return look;
        if (row.Plain)
            return look with { Roughness = 1, Reflection = 0 };
        if (row.Layered)
        {
            // Without a gloss picture the strength alone says how smooth the surface is.
            var gloss = material.GetTexture("_GlossMap");
            var smoothness = material.GetNumber("_SmoothnessStrength", 0.5f) * material.GetNumber("_GlossMapScale", 1);
            if (gloss.Texture is not null)
            {
                var tint = material.GetColour("_GlossMapColor", Colour.White);
                smoothness *= material.GetNumber("_GlossMapStrength", 1) * (tint.R + tint.G + tint.B) / 3;
            }
            return look with
            {
                Finish = gloss,
                ShowsGloss = true,
                Roughness = 1 - Math.Clamp(smoothness, 0, 1),
                Metal = Math.Clamp(material.GetNumber("_MetallicStrength"), 0, 1),
            };
        }
        return look with
        {
            Finish = material.GetTexture("_SurfaceMap"),
            Smoothing = material.GetNumber("_GlossMapScale", 1),
            Roughness = 1 - Math.Clamp(material.GetNumber("_Glossiness", 0.5f), 0, 1),
            Metal = Math.Clamp(material.GetNumber("_Metallic"), 0, 1),
        };
    }
}
