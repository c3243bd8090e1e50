/*
 * Binds sampler objects that override how textures wrap, one for each pair of edge kinds, made
 * when first needed. Use remembers what it bound to each unit and skips repeated calls, which
 * holds only while nothing else binds samplers to these units.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Tells the texture units what lies beyond the edges of pictures. Most repeat, as textures do by themselves.</summary>
sealed class PictureEdges(GL gl) : IDisposable
{
    readonly uint[] samplers = new uint[9];
    readonly uint[] used = new uint[10];

    public void Use(int unit, in TextureSlot slot)
    {
        // Sampler 0 means none is bound, so the texture's own settings apply.
        var sampler = slot.Sides == PictureEdge.Repeats && slot.Ends == PictureEdge.Repeats ? 0 : Of(slot.Sides, slot.Ends);
        if (used[unit] == sampler)
            return;
        used[unit] = sampler;
        gl.BindSampler((uint)unit, sampler);
    }

    uint Of(PictureEdge sides, PictureEdge ends)
    {
        // A reference into the array, so the assignment below also stores the new sampler. Edge
        // values must be 0 to 2: 1 and 2 give index 1 * 3 + 2 = 5.
        ref var sampler = ref samplers[(int)sides * 3 + (int)ends];
        if (sampler != 0)
            return sampler;
        sampler = gl.GenSampler();
        gl.SamplerParameter(sampler, SamplerParameterI.WrapS, (int)Mode(sides));
        gl.SamplerParameter(sampler, SamplerParameterI.WrapT, (int)Mode(ends));
        // A bound sampler replaces the texture's filters as well as its wrapping, so both are set
        // here.
        gl.SamplerParameter(sampler, SamplerParameterI.MinFilter, (int)TextureMinFilter.LinearMipmapLinear);
        gl.SamplerParameter(sampler, SamplerParameterI.MagFilter, (int)TextureMagFilter.Linear);
        return sampler;
    }

    static TextureWrapMode Mode(PictureEdge edge) =>
        edge switch
        {
            PictureEdge.Stays => TextureWrapMode.ClampToEdge,
            PictureEdge.Mirrors => TextureWrapMode.MirroredRepeat,
            _ => TextureWrapMode.Repeat,
        };

    /// <summary>Leaves the units as others expect them.</summary>
    public void End()
    {
        for (var unit = 0; unit < used.Length; unit++)
            Use(unit, TextureSlot.Empty);
    }

    public void Dispose()
    {
        foreach (var sampler in samplers)
            if (sampler != 0)
                gl.DeleteSampler(sampler);
    }
}
