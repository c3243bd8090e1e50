/*
 * Draws flat quads in the world, blended over the picture: shadows from the projectors, and texts.
 * Both ways run alike: Begin sets the blending and binds buffer and program, AddQuad gathers
 * corners in a shared array, Flush uploads and draws them with one picture, and End closes. Flush
 * relies on what Begin has bound, so it must stay between the two. The shader multiplies colour by
 * opacity itself, and the blend functions count on that.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws what has no body: texts and the shadows that products leave on the ground.</summary>
sealed class FlatPass : IDisposable
{
    /// <summary>
    /// Goes to the graphics memory as it is. Order and sizes of the fields fix the offsets in the
    /// constructor: 12 bytes, then 8, then 16, together 36.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly record struct Corner(Vector3 Position, Vector2 Uv, Vector4 Colour);

    const string Vertex =
        FrameData.Glsl
        + """
            layout(location = 0) in vec3 position;
            layout(location = 1) in vec2 uv;
            layout(location = 2) in vec4 colour;
            out vec2 spot;
            out vec4 shade;
            void main()
            {
                spot = uv;
                shade = colour;
                gl_Position = toClip * vec4(position, 1.0);
                gl_ClipDistance[0] = dot(cut, vec4(position, 1.0));
            }
            """;

    /// <summary>
    /// Turns v over, as the quads count it upwards. A soft above zero fades the edges: with 0.5, a
    /// spot an eighth of the way in has a distance of 0.25 and half its opacity.
    /// </summary>
    const string Fragment =
        PictureStore.Glsl
        + """
            in vec2 spot;
            in vec4 shade;
            uniform sampler2D picture;
            uniform float soft;
            out vec4 result;
            void main()
            {
                vec4 colour = shade * amounts(texture(picture, vec2(spot.x, 1.0 - spot.y)));
                if (soft > 0.0)
                {
                    vec2 in_ = 1.0 - abs(spot * 2.0 - 1.0);
                    vec2 edge = smoothstep(0.0, soft, in_);
                    colour.a *= edge.x * edge.y;
                }
                result = vec4(colour.rgb * colour.a, colour.a);
            }
            """;

    readonly GL gl;
    readonly PictureStore pictures;
    readonly ShaderProgram program;
    readonly uint vertices;
    readonly uint buffer;
    Corner[] corners = new Corner[256];
    int count;

    public unsafe FlatPass(GL gl, PictureStore pictures)
    {
        (this.gl, this.pictures) = (gl, pictures);
        program = new ShaderProgram(gl, "flat", Vertex, Fragment, "picture");
        vertices = gl.GenVertexArray();
        buffer = gl.GenBuffer();
        gl.BindVertexArray(vertices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        var stride = (uint)sizeof(Corner);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, stride, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, stride, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.Float, false, stride, (void*)20);
        for (var i = 0u; i < 3; i++)
            gl.EnableVertexAttribArray(i);
        gl.BindVertexArray(0);
    }

    /// <summary>Shadows come before whatever can be seen through.</summary>
    public void DrawShadows(SceneContents contents, in Viewpoint view)
    {
        if (contents.Projectors.Count == 0)
            return;
        Begin();
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(-2, -4);
        foreach (var projector in contents.Projectors)
        {
            if (!IsSeen(projector, view))
                continue;
            var item = projector.Object;
            var scale = Vector3.Abs(item.WorldScale);
            // The heading laid flat on the ground. A squared length under 0.01 means less than
            // about 6 degrees from the vertical, too little to give a direction.
            var ahead = new Vector3(item.Forward.X, 0, item.Forward.Z);
            // One that looks straight down turns with its upper side.
            if (ahead.LengthSquared() < 0.01f)
                ahead = new Vector3(item.Up.X, 0, item.Up.Z);
            ahead = Vector3.Normalize(ahead);
            // A quarter turn on the ground: ahead (0, 0, 1) gives side (1, 0, 0).
            var side = new Vector3(ahead.Z, 0, -ahead.X);
            var half = projector.Size / 2;
            var look = projector.Material?.Look;
            var colour = projector.Material is { } material ? material.Look.Colour : Vector3.Zero;
            // An opaque material without a picture would make a solid black patch, so it gets
            // 0.45, as does a missing one. Otherwise the material's opacity counts.
            var strength = look is null || look.Opacity >= 1 && look.Picture.Texture is null ? 0.45f : look.Opacity;
            // Lifted a little and, by the polygon offset, shifted in depth, so that it does not
            // flicker with the ground it lies on.
            AddQuad(
                item.Position + new Vector3(0, 0.01f, 0),
                side * half * projector.AspectRatio * scale.X,
                ahead * half * scale.Z,
                new Vector4(look?.Picture.Texture is null ? Vector3.Zero : colour, strength)
            );
            // Without a picture the shadow is black with soft edges; with one, the picture gives
            // the shape and the edges stay hard. Each projector is drawn by itself, since picture
            // and softness hold for a whole draw.
            Flush(look?.ColoursIn(pictures)?.Name ?? pictures.White, look?.Picture.Texture is null ? 0.5f : 0);
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
        End();
    }

    public void DrawTexts(SceneContents contents, in Viewpoint view)
    {
        if (contents.Texts.Count == 0)
            return;
        Begin();
        // Where they cover a surface, its dark corners do not show through.
        gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
        foreach (var text in contents.Texts)
        {
            if (!IsSeen(text, view) || text.Picture is not { } letters)
                continue;
            var (toWorld, corner, size) = (text.Object.ToWorld, text.Corner, text.Size);
            var middle = Vector3.Transform(new Vector3(corner + size / 2, 0), toWorld);
            // The halves are directions, so they take the object's turn and scale but not its
            // place, which is already in the middle.
            AddQuad(
                middle,
                Vector3.TransformNormal(new Vector3(size.X / 2, 0, 0), toWorld),
                Vector3.TransformNormal(new Vector3(0, size.Y / 2, 0), toWorld),
                new Vector4(Tones.LightFor(text.Colour), text.Colour.A)
            );
            // Letters that are still on their way would be a grey bar.
            if (pictures.Colours(letters) is { Arrived: true } arrived)
                Flush(arrived.Name, 0);
            // Drops a quad that was not drawn. Otherwise the next text's Flush would draw it too,
            // with the wrong letters.
            count = 0;
        }
        End();
    }

    /// <summary>
    /// Layers is a set of bits: an object on layer 3 is seen when the bit worth 8 is set.
    /// </summary>
    static bool IsSeen(DrawnComponent component, in Viewpoint view) =>
        !component.IsLeftOut && (view.Layers >> component.Object.Layer & 1) != 0;

    /// <summary>
    /// Side and top reach from the middle to the edges, so they are half the width and height. The
    /// two triangles share the diagonal from a to c.
    /// </summary>
    void AddQuad(Vector3 middle, Vector3 side, Vector3 top, Vector4 colour)
    {
        if (count + 6 > corners.Length)
            Array.Resize(ref corners, corners.Length * 2);
        var a = new Corner(middle - side - top, new Vector2(0, 0), colour);
        var b = new Corner(middle - side + top, new Vector2(0, 1), colour);
        var c = new Corner(middle + side + top, new Vector2(1, 1), colour);
        var d = new Corner(middle + side - top, new Vector2(1, 0), colour);
        (corners[count], corners[count + 1], corners[count + 2]) = (a, b, c);
        (corners[count + 3], corners[count + 4], corners[count + 5]) = (a, c, d);
        count += 6;
    }

    void Begin()
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        // The colour arrives already multiplied by its opacity, hence One for the source. The
        // target's alpha stays as it is.
        gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.One);
        // The quads are still tested against the depth but leave none, so they cannot hide what is
        // drawn later. Without culling they show from both sides.
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        gl.BindVertexArray(vertices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        program.Use();
    }

    unsafe void Flush(uint picture, float soft)
    {
        if (count == 0)
            return;
        program.Set("soft", soft);
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, picture);
        // OpenGL copies the corners during the call, so the array may be filled again right after.
        // Only the used part is sent.
        fixed (Corner* data = corners)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * sizeof(Corner)), data, BufferUsageARB.StreamDraw);
        gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)count);
        count = 0;
    }

    /// <summary>
    /// Sets fixed values rather than those found by Begin, so the passes that follow can count on
    /// culling, depth writing and no blending.
    /// </summary>
    void End()
    {
        gl.Enable(EnableCap.CullFace);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
    }

    /// <summary>
    /// The picture store is only borrowed and stays with its owner.
    /// </summary>
    public void Dispose()
    {
        program.Dispose();
        gl.DeleteBuffer(buffer);
        gl.DeleteVertexArray(vertices);
    }
}
