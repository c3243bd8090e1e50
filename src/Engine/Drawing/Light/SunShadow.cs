using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The sun's shadow map: a picture of the distances that its light travels until it meets something. What stands still keeps its shadow:
/// only the part around things that have changed is drawn anew.
/// </summary>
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

    /// <summary>What the picture holds of a thing: the version of its place and shape, and the part it takes up, from −1 to 1.</summary>
    record struct Cast(ulong Version, Vector4 Part, int Time);

    readonly Dictionary<DrawnMesh, Cast> casts = [];
    int time;
    (Vector3 Towards, Vector2 Shift) known;
    Bounds frameBounds = Bounds.None;
    Matrix4x4 toLight;
    Vector3 sunWay;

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
        gl.TexImage2D(
            TextureTarget.Texture2D,
            0,
            (int)InternalFormat.DepthComponent16,
            Size,
            Size,
            0,
            PixelFormat.DepthComponent,
            PixelType.UnsignedShort,
            null
        );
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

    /// <param name="shift">Where on the sun's disc the light comes from, from −1 to 1: pictures with many shifts add up to soft
    /// edges.</param>
    public void Draw(SceneContents contents, Vector3 towards, Vector2 shift)
    {
        var bounds = Bounds.None;
        foreach (var renderer in contents.Meshes)
            if (Stops(renderer))
                bounds = bounds.With(renderer.Drawn!.Bounds);
        if (bounds.IsNone)
            bounds = Bounds.Around(Vector3.Zero, Vector3.One);
        if (known != (towards, shift) || !frameBounds.Holds(bounds) || frameBounds.Size.Length() > bounds.Size.Length() * 1.5f + 4)
        {
            known = (towards, shift);
            // With a little room to move in.
            frameBounds = new Bounds(Floor(bounds.Min), -Floor(-bounds.Max));
            Aim(frameBounds, towards, shift);
            Forget();
        }
        if (FindChanged(contents) is var part && part.X < part.Z && part.Y < part.W)
            Draw(contents, part);
    }

    /// <summary>Draws everything the next time.</summary>
    public void Forget() => casts.Clear();

    static Vector3 Floor(Vector3 place) => new(MathF.Floor(place.X), MathF.Floor(place.Y), MathF.Floor(place.Z));

    void Aim(Bounds bounds, Vector3 towards, Vector2 shift)
    {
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
        toLight = new Matrix4x4(
            side.X / reach,
            top.X / reach,
            -towards.X / depth,
            0,
            side.Y / reach,
            top.Y / reach,
            -towards.Y / depth,
            0,
            side.Z / reach,
            top.Z / reach,
            -towards.Z / depth,
            0,
            -Vector3.Dot(middle, side) / reach,
            -Vector3.Dot(middle, top) / reach,
            Vector3.Dot(middle, towards) / depth,
            1
        );
        sunWay = towards;
        ToShadow = toLight * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
        Texel = reach * 2 / Size;
        SoftEdge = Soft / reach / 2;
    }

    /// <summary>The part of the picture where something has come, gone or changed; empty when nothing has.</summary>
    Vector4 FindChanged(SceneContents contents)
    {
        var changed = casts.Count == 0 ? new Vector4(-1, -1, 1, 1) : new Vector4(1, 1, -1, -1);
        time++;
        foreach (var renderer in contents.Meshes)
        {
            if (!Stops(renderer))
                continue;
            var drawn = renderer.Drawn!;
            var version = new Stamp(drawn.Changes);
            foreach (var material in renderer.SharedMaterials)
                version.Add(Throws(material.Look) ? 1 : 0);
            var cast = casts.GetValueOrDefault(drawn);
            var isKnown = cast.Time > 0;
            if (isKnown && cast.Version == version.Value)
            {
                casts[drawn] = cast with { Time = time };
                continue;
            }
            if (isKnown)
                changed = With(changed, cast.Part);
            casts[drawn] = cast = new Cast(version.Value, PartOf(drawn.Bounds), time);
            changed = With(changed, cast.Part);
        }
        foreach (var (mesh, cast) in casts)
        {
            if (cast.Time == time)
                continue;
            changed = With(changed, cast.Part);
            casts.Remove(mesh);
        }
        return changed;
    }

    static Vector4 With(Vector4 part, Vector4 other) =>
        new(MathF.Min(part.X, other.X), MathF.Min(part.Y, other.Y), MathF.Max(part.Z, other.Z), MathF.Max(part.W, other.W));

    static bool Overlap(Vector4 a, Vector4 b) => a.X <= b.Z && b.X <= a.Z && a.Y <= b.W && b.Y <= a.W;

    Vector4 PartOf(in Bounds bounds)
    {
        var middle = Vector3.Transform(bounds.Centre, toLight);
        var half = bounds.Size / 2;
        // Boards are drawn a little larger than they are.
        var margin = 2 * Soft / (Texel * Size / 2) + 4f / Size;
        var (x, y) = (new Vector3(toLight.M11, toLight.M21, toLight.M31), new Vector3(toLight.M12, toLight.M22, toLight.M32));
        var (width, height) = (Vector3.Dot(Vector3.Abs(x), half) + margin, Vector3.Dot(Vector3.Abs(y), half) + margin);
        return new Vector4(middle.X - width, middle.Y - height, middle.X + width, middle.Y + height);
    }

    static int Pixel(float place) => Math.Clamp((int)((place + 1) / 2 * Size), 0, Size);

    /// <summary>Finds what the sun shines on in a space. False when nothing does.</summary>
    /// <param name="corners">Become a square across the way of the light, around all of it.</param>
    public unsafe bool FindLit(in Bounds bounds, Span<Vector3> corners)
    {
        var part = PartOf(bounds);
        var (left, bottom) = (Pixel(part.X), Pixel(part.Y));
        var (width, height) = (Pixel(part.Z) - left, Pixel(part.W) - bottom);
        if (width <= 0 || height <= 0 || !Matrix4x4.Invert(toLight, out var toWorld))
            return false;
        var away = new Vector3(toLight.M13, toLight.M23, toLight.M33);
        var (middle, half) = (Vector3.Transform(bounds.Centre, toLight).Z, Vector3.Dot(Vector3.Abs(away), bounds.Size / 2));
        // What lies flat on the floor ends where the floor begins.
        var (near, far) = ((middle - half) / 2 + 0.5f, (middle + half * 0.9f) / 2 + 0.5f);
        if (depths.Length < width * height)
            depths = new float[width * height];
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        fixed (float* to = depths)
            gl.ReadPixels(left, bottom, (uint)width, (uint)height, PixelFormat.DepthComponent, PixelType.Float, to);
        var (low, high) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        for (var y = 0; y < height; y++)
        {
            var row = depths.AsSpan(y * width, width);
            var (first, last) = (0, width - 1);
            while (first < width && (row[first] < near || row[first] > far))
                first++;
            if (first == width)
                continue;
            while (row[last] < near || row[last] > far)
                last--;
            (low, high) = (Vector2.Min(low, new Vector2(first, y)), Vector2.Max(high, new Vector2(last + 1, y + 1)));
        }
        if (low.X > high.X)
            return false;
        for (var i = 0; i < 4; i++)
        {
            var pixel = new Vector2((i & 1) == 0 ? low.X : high.X, (i & 2) == 0 ? low.Y : high.Y) + new Vector2(left, bottom);
            corners[i] = Vector3.Transform(new Vector3(pixel / Size * 2 - Vector2.One, middle - half), toWorld);
        }
        return true;
    }

    float[] depths = [];

    unsafe void Draw(SceneContents contents, Vector4 part)
    {
        var (left, bottom) = (Pixel(part.X), Pixel(part.Y));
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, Size, Size);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(left, bottom, (uint)(Math.Min(Size, Pixel(part.Z) + 1) - left), (uint)(Math.Min(Size, Pixel(part.W) + 1) - bottom));
        gl.Clear(ClearBufferMask.DepthBufferBit);
        // Walls have one side only, but they keep the sun out from both.
        gl.Disable(EnableCap.CullFace);
        program.Use();
        program.Set("toLight", toLight);
        var placeAt = program.Place("place");
        GpuMesh? bound = null;
        foreach (var renderer in contents.Meshes)
        {
            if (!Stops(renderer))
                continue;
            var drawn = renderer.Drawn!;
            if (!Overlap(casts[drawn].Part, part))
                continue;
            if (drawn.Mesh != bound)
            {
                bound = drawn.Mesh!;
                bound.Bind();
            }
            var place = drawn.Shadow;
            if (Vector3.Dot(drawn.Facing, sunWay) < -0.05f)
            {
                // A ceiling has no lit side that it could shade: a little nearer to the sun, it closes the seam along the walls.
                place.X.W += sunWay.X * Lift;
                place.Y.W += sunWay.Y * Lift;
                place.Z.W += sunWay.Z * Lift;
            }
            gl.Uniform4(placeAt, 3, (float*)&place);
            var materials = renderer.SharedMaterials;
            for (var i = 0; i < drawn.Mesh!.Parts.Length; i++)
                if (Throws(materials[Math.Min(i, materials.Length - 1)].Look))
                    drawn.Mesh!.DrawPart(i);
        }
        gl.Enable(EnableCap.CullFace);
        gl.Disable(EnableCap.ScissorTest);
    }

    static bool Throws(Look look) => look is { Coat: not Coat.SeeThrough, Unlit: false };

    static bool Stops(MeshRenderer renderer) => renderer is { StopsSun: true, IsLeftOut: false } && Casts(renderer);

    public static bool Casts(MeshRenderer renderer) =>
        renderer is { CastsShadows: true, Drawn: { Mesh: not null } drawn, SharedMaterials.Length: > 0 }
        && !drawn.Bounds.IsNone
        && drawn.Bounds.Size.LengthSquared() < 1e6f;

    static float Along(Vector3 way, Vector3 half) => MathF.Max(Vector3.Dot(Vector3.Abs(way), half), 0.01f);

    public void Dispose()
    {
        program.Dispose();
        gl.DeleteFramebuffer(frame);
        gl.DeleteTexture(Picture);
    }
}
