/*
 * Turns a scene's meshes into a sorted list of parts and draws it with three variants of one
 * shader. Gather must run first for each view: it drops what the view doesn't see, adds an item
 * per remaining mesh part and sorts by a 64-bit key that puts everything see-through last.
 * DrawSolids then draws the front of the list, and DrawSeeThrough blends the rest over it. Both go
 * through Draw, which changes GL state only where neighbouring items differ.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws the meshes that a view sees: solid ones from near to far, then what can be seen through from far to near.</summary>
sealed class SurfacePass : IDisposable
{
    readonly record struct Item(DrawnMesh Mesh, int Part, Look Look);

    readonly GL gl;
    readonly PictureStore pictures;
    readonly ShaderProgram solid, cutout, seeThrough;
    /// <summary>
    /// Key i belongs to item i, so both arrays grow and are sorted together; entries from count on
    /// are left over from earlier views.
    /// </summary>
    Item[] items = new Item[256];
    ulong[] keys = new ulong[256];
    int count;
    /// <summary>
    /// Cutouts count too. Once sorted, this is the index where the see-through items begin.
    /// </summary>
    int solids;

    public SurfacePass(GL gl, PictureStore pictures)
    {
        (this.gl, this.pictures) = (gl, pictures);
        solid = Make("surface", "");
        cutout = Make("cutout surface", "#define CUTOUT\n");
        seeThrough = Make("see-through surface", "#define SEETHROUGH\n");
    }

    ShaderProgram Make(string name, string choice) =>
        new(gl, name, SurfaceShader.Vertex, choice + SurfaceShader.Fragment, SurfaceShader.Pictures);

    public void Gather(SceneContents contents, in Matrix4x4 toClip, Vector3 eye, Vector3 view, int layers)
    {
        var frustum = new Frustum(toClip);
        count = solids = 0;
        foreach (var renderer in contents.Meshes)
        {
            if (renderer.Drawn?.Mesh is not { } mesh || (layers >> renderer.Object.Layer & 1) == 0 || !frustum.Sees(renderer.Drawn.Bounds)) continue;
            var bounds = renderer.Drawn.Bounds;
            // Depth along the view direction to the middle of the bounds, shared by all parts.
            // What lies behind the eye gets 0, because Key needs a number that isn't negative.
            var distance = Math.Max(0, Vector3.Dot(bounds.Centre - eye, view));
            var materials = renderer.SharedMaterials;
            // Without materials nothing is listed. Parts beyond the last material share it: with 2
            // materials, part 3 takes materials[1].
            for (var part = 0; part < mesh.Parts.Length && materials.Length > 0; part++)
            {
                if (mesh.Parts[part].Count == 0) continue;
                var look = materials[Math.Min(part, materials.Length - 1)].Look;
                if (count == items.Length)
                {
                    Array.Resize(ref items, count * 2);
                    Array.Resize(ref keys, count * 2);
                }
                items[count] = new Item(renderer.Drawn, part, look);
                keys[count++] = Key(look, distance);
                if (look.Coat != Coat.SeeThrough) solids++;
            }
        }
        Array.Sort(keys, items, 0, count);
    }

    /// <summary>
    /// For solids and cutouts the shift by 21 keeps only two bits of the distance's fraction: 4 up
    /// to 5 is one step, 8 up to 10 another. Within a step the look's id decides.
    /// </summary>
    static ulong Key(Look look, float distance)
    {
        // The bits of floats that aren't negative rise with their value, so they sort as whole
        // numbers; inverted, they put the farthest first.
        var far = BitConverter.SingleToUInt32Bits(distance);
        // Thirteen bits keep the queue in bits 48 to 60, clear of the coat's bits 62 and 63.
        var queue = (ulong)Math.Clamp(look.Queue, 0, 8191);
        if (look.Coat == Coat.SeeThrough) return 1ul << 63 | queue << 48 | ~far;
        // Near before far saves the light on what is hidden; among about equally far ones the same material comes together.
        return (look.Coat == Coat.Cutout ? 1ul << 62 : 0) | queue << 48 | (ulong)(far >> 21) << 32 | look.Id;
    }

    public void DrawSolids() => Draw(0, solids);

    public void DrawSeeThrough()
    {
        if (solids == count) return;
        gl.Enable(EnableCap.Blend);
        // The source colour is added unscaled: at an alpha of 0.25, three quarters of the colour
        // behind remain.
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        // The picture's own opacity tells how much of its light may be darkened in corners, and stays.
        gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.One);
        // Without depth writes, see-through surfaces can't hide one another. They must be on again
        // afterwards, since clearing the depth obeys this mask too.
        gl.DepthMask(false);
        Draw(solids, count);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
    }

    unsafe void Draw(int from, int to)
    {
        ShaderProgram? program = null;
        Look? look = null;
        DrawnMesh? mesh = null;
        GpuMesh? bound = null;
        var mirrored = false;
        var (placeAt, lookAt) = (0, 0);
        gl.FrontFace(FrontFaceDirection.CW);
        for (var i = from; i < to; i++)
        {
            ref readonly var item = ref items[i];
            var needed = item.Look.Coat switch { Coat.Solid => solid, Coat.Cutout => cutout, _ => seeThrough };
            if (needed != program)
            {
                // Uniform values and their locations belong to a program, so look and place must
                // be set again; the bound mesh stays valid.
                program = needed;
                program.Use();
                (placeAt, lookAt) = (program.Place("place"), program.Place("look"));
                (look, mesh) = (null, null);
            }
            if (item.Look != (object?)look)
            {
                look = item.Look;
                Bind(0, look.ColoursIn(pictures)?.Name ?? pictures.White);
                Bind(1, look.SurfaceIn(pictures)?.Name ?? pictures.Flat);
                if (look.GlossIn(pictures) is { } gloss) Bind(2, gloss.Name);
                var numbers = look.Numbers;
                gl.Uniform4(lookAt, SurfaceShader.Finish.Vectors, (float*)&numbers);
            }
            if (item.Mesh != mesh)
            {
                mesh = item.Mesh;
                if (mesh.Mesh != bound)
                {
                    bound = mesh.Mesh!;
                    bound.Bind();
                }
                if (mesh.Mirrored != mirrored)
                {
                    // Mirroring reverses the winding of triangles, so the other side has to count
                    // as the front.
                    mirrored = mesh.Mirrored;
                    gl.FrontFace(mirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
                }
                fixed (SurfaceShader.Place* place = &mesh.Place) gl.Uniform4(placeAt, SurfaceShader.Place.Vectors, (float*)place);
            }
            bound!.DrawPart(item.Part);
        }
        gl.FrontFace(FrontFaceDirection.CW);
    }

    void Bind(int unit, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    public void Dispose()
    {
        solid.Dispose();
        cutout.Dispose();
        seeThrough.Dispose();
    }
}
