using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A compiled pair of shaders with the places of its uniforms.</summary>
sealed class ShaderProgram : IDisposable
{
    readonly GL gl;
    readonly uint program;
    readonly Dictionary<string, int> places = [];

    /// <param name="pictures">The samplers in the order of their texture units.</param>
    public ShaderProgram(GL gl, string name, string vertex, string fragment, params ReadOnlySpan<string> pictures)
    {
        this.gl = gl;
        program = gl.CreateProgram();
        var parts = (Compile(name, ShaderType.VertexShader, vertex), Compile(name, ShaderType.FragmentShader, fragment));
        gl.AttachShader(program, parts.Item1);
        gl.AttachShader(program, parts.Item2);
        gl.LinkProgram(program);
        gl.DeleteShader(parts.Item1);
        gl.DeleteShader(parts.Item2);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"The shader \"{name}\" does not link: {gl.GetProgramInfoLog(program)}");

        gl.UseProgram(program);
        for (var unit = 0; unit < pictures.Length; unit++)
            Set(pictures[unit], unit);
        var frame = gl.GetUniformBlockIndex(program, "Frame");
        if (frame != uint.MaxValue)
            gl.UniformBlockBinding(program, frame, 0);
        (PlaceAt, LookAt) = (Place("place"), Place("look"));
    }

    uint Compile(string name, ShaderType type, string source)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, "#version 330 core\n" + source);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"The {type} \"{name}\" does not compile: {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    /// <summary>Where a surface shader takes an object's place and a material's numbers.</summary>
    public int PlaceAt { get; }
    public int LookAt { get; }

    public void Use() => gl.UseProgram(program);

    public int Place(string uniform)
    {
        if (!places.TryGetValue(uniform, out var place))
            places[uniform] = place = gl.GetUniformLocation(program, uniform);
        return place;
    }

    public void Set(string uniform, int value) => gl.Uniform1(Place(uniform), value);

    public void Set(string uniform, int x, int y) => gl.Uniform2(Place(uniform), x, y);

    public void Set(string uniform, float value) => gl.Uniform1(Place(uniform), value);

    public void Set(string uniform, Vector2 value) => gl.Uniform2(Place(uniform), value.X, value.Y);

    public void Set(string uniform, Vector3 value) => gl.Uniform3(Place(uniform), value.X, value.Y, value.Z);

    public void Set(string uniform, Vector4 value) => gl.Uniform4(Place(uniform), value.X, value.Y, value.Z, value.W);

    public unsafe void Set(string uniform, Matrix4x4 value) => gl.UniformMatrix4(Place(uniform), 1, false, (float*)&value);

    public void Dispose() => gl.DeleteProgram(program);
}
