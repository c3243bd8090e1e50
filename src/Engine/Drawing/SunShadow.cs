using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A picture of the distances that sunlight travels until it meets something.</summary>
sealed class SunShadow : IDisposable
{
    const int Size = 2048;

    // Farther things than this from the middle are not worth the shadow's sharpness.
    const float Reach = 60;

    // The sun's disc as it is seen through a little haze.
    const float Softness = 0.02f;

    /// <summary>How far the edge of a shadow is softened in a single picture, in the world.</summary>
    public const float Soft = 0.018f;

    const string Vertex = """
        layout(location = 0) in vec3 position;
        uniform vec4 place[3];
        uniform mat4 toLight;
        void main()
        {
            vec4 p = vec4(position, 1.0);
            gl_Position = toLight * vec4(dot(place[0], p), dot(place[1], p), dot(place[2], p), 1.0);
        }
        """;

    const float Lift = 0.1f;

    readonly GL gl;
    readonly ShaderProgram program;
    readonly uint frame;

    public uint Picture { get; }
    public Matrix4x4 ToShadow { get; private set; } = Matrix4x4.Identity;
    public float Texel { get; private set; }
    public float SoftEdge { get; private set; }

    public unsafe SunShadow(GL gl)
    {
        this.gl = gl;
        program = new ShaderProgram(gl, "sun shadow", Vertex, "void main() {}");
        Picture = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, Picture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, (int)InternalFormat.DepthComponent24, Size, Size, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, Picture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    /// <param name="shift">Where on the sun's disc the light comes from, from −1 to 1: pictures with many shifts add up to soft edges.</param>
    public unsafe void Draw(SceneContents contents, Vector3 towards, Vector2 shift)
    {
        var bounds = Bounds.None;
        foreach (var renderer in contents.Meshes)
            if (Casts(renderer)) bounds = bounds.With(renderer.Drawn!.Bounds);
        if (bounds.IsNone) bounds = Bounds.Around(Vector3.Zero, Vector3.One);
        var (middle, half) = (bounds.Centre, Vector3.Min(bounds.Size / 2, new Vector3(Reach)));

        var side = Vector3.Normalize(Vector3.Cross(MathF.Abs(towards.Y) > 0.95f ? Vector3.UnitX : Vector3.UnitY, towards));
        var top = Vector3.Cross(towards, side);
        towards = Vector3.Normalize(towards + (side * shift.X + top * shift.Y) * Softness);
        side = Vector3.Normalize(Vector3.Cross(top, towards));
        top = Vector3.Cross(towards, side);
        // What is lifted towards the sun must not be cut off there.
        var (width, height, depth) = (Along(side, half), Along(top, half), Along(towards, half) + 2 * Lift);
        var reach = MathF.Max(width, height) * 1.01f;

        // Depth grows away from the sun.
        var toLight = new Matrix4x4(
            side.X / reach, top.X / reach, -towards.X / depth, 0,
            side.Y / reach, top.Y / reach, -towards.Y / depth, 0,
            side.Z / reach, top.Z / reach, -towards.Z / depth, 0,
            -Vector3.Dot(middle, side) / reach, -Vector3.Dot(middle, top) / reach, Vector3.Dot(middle, towards) / depth, 1);
        ToShadow = toLight * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
        Texel = reach * 2 / Size;
        SoftEdge = Soft / reach / 2;

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, Size, Size);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        // Walls have one side only, but they keep the sun out from both.
        gl.Disable(EnableCap.CullFace);
        program.Use();
        program.Set("toLight", toLight);
        var placeAt = program.Place("place");
        GpuMesh? bound = null;
        foreach (var renderer in contents.Meshes)
        {
            if (!Casts(renderer)) continue;
            var drawn = renderer.Drawn!;
            if (drawn.Mesh != bound)
            {
                bound = drawn.Mesh!;
                bound.Bind();
            }
            var place = drawn.Shadow;
            if (Vector3.Dot(drawn.Facing, towards) < -0.05f)
            {
                // A ceiling has no lit side that it could shade: a little nearer to the sun, it closes the seam along the walls.
                place.X.W += towards.X * Lift;
                place.Y.W += towards.Y * Lift;
                place.Z.W += towards.Z * Lift;
            }
            gl.Uniform4(placeAt, 3, (float*)&place);
            var materials = renderer.SharedMaterials;
            for (var part = 0; part < drawn.Mesh!.Parts.Length; part++)
                if (materials[Math.Min(part, materials.Length - 1)].Look is { Coat: not Coat.SeeThrough, Unlit: false }) drawn.Mesh!.DrawPart(part);
        }
        gl.Enable(EnableCap.CullFace);
    }

    public static bool Casts(MeshRenderer renderer) =>
        renderer is { CastsShadows: true, Drawn: { Mesh: not null } drawn, SharedMaterials.Length: > 0 } && drawn.Bounds.Size.LengthSquared() < 1e6f;

    static float Along(Vector3 way, Vector3 half) => MathF.Max(Vector3.Dot(Vector3.Abs(way), half), 0.01f);

    public void Dispose()
    {
        program.Dispose();
        gl.DeleteFramebuffer(frame);
        gl.DeleteTexture(Picture);
    }
}
