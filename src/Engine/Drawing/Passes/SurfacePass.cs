using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws lists of surfaces, changing as little as possible from one to the next.</summary>
sealed class SurfacePass : IDisposable
{
    readonly GL gl;
    readonly PictureStore pictures;
    readonly PhotoPass photo;
    readonly Dictionary<Traits, ShaderProgram> programs = [];
    readonly PictureEdges edges;
    ShaderProgram? outlook;

    /// <summary>What a shader is made for; the names in capitals are those that it knows.</summary>
    [Flags]
    enum Traits
    {
        None = 0,
        Cutout = 1,
        SeeThrough = 2,
        Detailed = 4,
        Shaded = 8,
        Lamps = 16,
        Unlit = 32,
        Mirror = 64,
        Moving = 128,
        Matt = 256,
        Relief = 512,
    }

    public SurfacePass(GL gl, PictureStore pictures, PhotoPass photo)
    {
        (this.gl, this.pictures, this.photo) = (gl, pictures, photo);
        edges = new PictureEdges(gl);
        foreach (var traits in (ReadOnlySpan<Traits>)[Traits.None, Traits.Cutout, Traits.SeeThrough, Traits.Shaded])
            Program(traits);
    }

    // Without a graphics card both sides of every "if" are worked out. So what most surfaces don't need is left out of their shaders.
    ShaderProgram Program(Traits traits)
    {
        if (programs.TryGetValue(traits, out var program))
            return program;
        var choice = "";
        foreach (var trait in Enum.GetValues<Traits>())
            if ((traits & trait) != 0)
                choice += $"#define {trait.ToString().ToUpperInvariant()}\n";
        return programs[traits] = new(gl, "surface", SurfaceShader.Vertex, choice + SurfaceShader.Fragment, SurfaceShader.Pictures);
    }

    /// <param name="mirrored">The view is seen in a mirror.</param>
    public void DrawSolids(SurfaceList list, bool mirrored = false) => Draw(list, 0, list.Solids, mirrored);

    public void DrawSeeThrough(SurfaceList list, bool mirrored = false)
    {
        if (list.Solids == list.Count)
            return;
        gl.Enable(EnableCap.Blend);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        // The picture's own opacity tells how much of its light may be darkened in corners, and stays.
        gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.One);
        gl.DepthMask(false);
        Draw(list, list.Solids, list.Count, mirrored);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
    }

    ShaderProgram ProgramFor(in SurfaceList.Piece item, SurfaceList list, Vector3 eye)
    {
        if (item.Look.Outlook)
            return outlook ??= new(gl, "outlook", SurfaceShader.Vertex, SurfaceShader.Outlook);
        var look = item.Look;
        var traits = HasLamps ? Traits.Lamps : Traits.None;
        if (IsMoving)
            traits |= Traits.Moving;
        if (list.FaceInMirror(item, eye) is not null)
            return Program(traits | Traits.Lamps | Traits.Mirror);
        if (look.Coat != Coat.Solid)
            traits |= look.Coat == Coat.Cutout ? Traits.Cutout : Traits.SeeThrough;
        else if (item.Mesh.Ways[item.Part] is var way && way != Vector3.Zero && Vector3.Dot(way, TowardsSun) <= 0)
            traits |= Traits.Shaded;
        if (look.IsDetailed || item.Mesh.Mesh!.HasColours)
            traits |= Traits.Detailed;
        if (look.Unlit)
            traits |= Traits.Unlit;
        else if (IsMoving)
        {
            if (MirrorsRoom && look.SurroundingsCube == 0 && look.IsMatt(pictures))
                traits |= Traits.Matt;
            if (look.SurfaceIn(pictures) is { IsCoarse: true })
                traits |= Traits.Relief;
        }
        return Program(traits);
    }

    /// <summary>The picture is small and soon replaced: what nobody sees in it is left out.</summary>
    public bool IsMoving { get; set; }

    /// <summary>As a part of the whole one.</summary>
    public float Size { get; set; } = 1;

    public Vector3 TowardsSun { get; set; }
    public bool HasLamps { get; set; }

    /// <summary>What shiny things mirror that have no surroundings of their own.</summary>
    public uint Surroundings { get; set; }

    /// <summary>They are the room around.</summary>
    public bool MirrorsRoom { get; set; }

    /// <summary>Where the eye is, for telling which side of a mirror it sees.</summary>
    public Vector3 Eye { get; set; }

    unsafe void Draw(SurfaceList list, int from, int to, bool turned)
    {
        ShaderProgram? program = null;
        Look? look = null;
        DrawnMesh? mesh = null;
        GpuMesh? bound = null;
        var mirrored = false;
        var surroundings = 0u;
        var (placeAt, lookAt) = (0, 0);
        gl.FrontFace(turned ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        for (var i = from; i < to; i++)
        {
            ref readonly var item = ref list[i];
            var needed = item.ShowsPhoto ? photo.Surface : ProgramFor(item, list, Eye);
            if (needed != program)
            {
                program = needed;
                if (item.ShowsPhoto)
                {
                    edges.End();
                    photo.Use();
                }
                else
                    program.Use();
                (placeAt, lookAt) = (program.PlaceAt, program.LookAt);
                (look, mesh) = (null, null);
            }
            if (item.ShowsPhoto)
                photo.SetEdges(item.Mesh.Mesh!.PartBounds[0]);
            else if (!ReferenceEquals(item.Look, look))
            {
                look = item.Look;
                Bind(0, look.ColoursIn(pictures)?.Name ?? pictures.White);
                Bind(1, look.SurfaceIn(pictures)?.Name ?? pictures.Flat);
                edges.Use(0, look.Picture);
                edges.Use(1, look.Normals.Texture is null ? look.Finish : look.Normals);
                if (look.GlossIn(pictures) is { } gloss)
                {
                    Bind(2, gloss.Name);
                    edges.Use(2, look.Finish);
                }
                if (look.IsDetailed)
                {
                    Bind(8, look.GlowIn(pictures)?.Name ?? pictures.White);
                    Bind(9, look.OpennessIn(pictures)?.Name ?? pictures.White);
                    edges.Use(8, look.GlowPicture);
                    edges.Use(9, look.Openness);
                }
                var numbers = look.Numbers;
                (numbers.Openness.Y, numbers.Openness.Z) = look.MeanFinish(pictures);
                var cube = look.SurroundingsCube != 0 ? look.SurroundingsCube : Surroundings;
                if (cube != surroundings)
                {
                    surroundings = cube;
                    gl.ActiveTexture(TextureUnit.Texture6);
                    gl.BindTexture(TextureTarget.TextureCubeMap, cube);
                }
                if (look.SurroundingsCube != 0)
                    numbers.More.W = 2;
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
                    mirrored = mesh.Mirrored;
                    gl.FrontFace(mirrored != turned ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
                }
                fixed (SurfaceShader.Place* place = &mesh.Place)
                    gl.Uniform4(placeAt, SurfaceShader.Place.Vectors, (float*)place);
            }
            bound!.DrawPart(item.Part, IsMoving ? item.Pixels * Size : float.PositiveInfinity);
        }
        gl.FrontFace(FrontFaceDirection.CW);
        edges.End();
    }

    void Bind(int unit, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    public void Dispose()
    {
        outlook?.Dispose();
        foreach (var program in programs.Values)
            program.Dispose();
        edges.Dispose();
    }
}
