/*
 * Keeps a grid of light in three 3D textures, one for each colour, which the graphics card blends
 * between grid points. The constructor fills them through Take, so Bind has something to offer
 * before the first real grid arrives; each later Take replaces all three.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The light that arrives at points all over a room from all around: its colour and, for each colour, the direction it mostly comes from.</summary>
sealed class LightField : IDisposable
{
    readonly GL gl;
    readonly uint[] textures = new uint[3];

    public Vector3 Corner { get; private set; }
    public Vector3 Size { get; private set; } = Vector3.One;

    public LightField(GL gl)
    {
        this.gl = gl;
        for (var i = 0; i < 3; i++)
        {
            textures[i] = gl.GenTexture();
            gl.ActiveTexture(TextureUnit.Texture0);
            gl.BindTexture(TextureTarget.Texture3D, textures[i]);
            // Only level 0 is ever filled, and GL's default filter would want mipmaps and find the
            // texture incomplete.
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapR, (int)TextureWrapMode.ClampToEdge);
        }
        Take(Vector3.Zero, Vector3.One, 1, 1, 1, [new(1, 0, 0.12f, 0)], [new(0.98f, 0, 0.12f, 0)], [new(0.95f, 0, 0.12f, 0)]);
    }

    /// <summary>
    /// Each of the three arrays needs width × height × depth entries, x running fastest, then y,
    /// then z. The grid may change its dimensions from call to call, as the storage is specified
    /// anew. This leaves the last texture bound on unit 0.
    /// </summary>
    public void Take(Vector3 corner, Vector3 size, int width, int height, int depth, params ReadOnlySpan<Vector4[]> colours)
    {
        (Corner, Size) = (corner, size);
        for (var i = 0; i < 3; i++)
        {
            gl.ActiveTexture(TextureUnit.Texture0);
            gl.BindTexture(TextureTarget.Texture3D, textures[i]);
            gl.TexImage3D<Vector4>(TextureTarget.Texture3D, 0, (int)InternalFormat.Rgba16f, (uint)width, (uint)height, (uint)depth, 0, PixelFormat.Rgba, PixelType.Float, colours[i]);
        }
    }

    /// <summary>
    /// Takes up three units in a row: 4 gives 4, 5 and 6, and 6 stays active.
    /// </summary>
    public void Bind(int unit)
    {
        for (var i = 0; i < 3; i++)
        {
            gl.ActiveTexture(TextureUnit.Texture0 + unit + i);
            gl.BindTexture(TextureTarget.Texture3D, textures[i]);
        }
    }

    public void Dispose() => gl.DeleteTextures(textures);
}
