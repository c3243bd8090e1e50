using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What all shaders know about the picture being drawn. The layout is that of the block in <see cref="Glsl"/>.</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameData
{
    public const int MostLamps = 8;

    [InlineArray(MostLamps)]
    public struct Lamps
    {
        Vector4 first;
    }

    public Matrix4x4 ToClip;
    public Matrix4x4 ToShadow;

    /// <summary>Where the eye is; w: 1 in a parallel view.</summary>
    public Vector4 Eye;

    /// <summary>The direction of view; w: how many lamps there are.</summary>
    public Vector4 View;

    /// <summary>The direction towards the sun; w: the size of a shadow texel in the world.</summary>
    public Vector4 SunWay;

    /// <summary>w: the radius of the shadow's soft edge in the shadow picture.</summary>
    public Vector4 SunLight;

    /// <summary>
    /// The corner of the space whose light is known, and one over its size; w: how far to look off a surface; the shadow's soft edge.
    /// </summary>
    public Vector4 VolumeCorner;
    public Vector4 VolumeSize;

    /// <summary>What the light from all around is multiplied with; w: strength of reflections.</summary>
    public Vector4 Fill;

    /// <summary>Where the surroundings were pictured from; w: how often their picture can be halved.</summary>
    public Vector4 RoomEye;
    public Vector4 RoomMin;
    public Vector4 RoomMax;

    /// <summary>What the surroundings look like from far away.</summary>
    public Vector4 RoomMean;

    /// <summary>
    /// One over the picture's size; z: turns patterns from picture to picture; w: the part of the mirror's picture in use.
    /// </summary>
    public Vector4 Pixel;

    /// <summary>Only what lies on the inner side of this plane is seen.</summary>
    public Vector4 Cut;

    /// <summary>w: range.</summary>
    public Lamps LampPlaces;

    /// <summary>w: cosine of half the cone.</summary>
    public Lamps LampWays;
    public Lamps LampLights;

    public const string Glsl = """
        layout(std140) uniform Frame
        {
            mat4 toClip;
            mat4 toShadow;
            vec4 eye;
            vec4 view;
            vec4 sunWay;
            vec4 sunLight;
            vec4 volumeCorner;
            vec4 volumeSize;
            vec4 fill;
            vec4 roomEye;
            vec4 roomMin;
            vec4 roomMax;
            vec4 roomMean;
            vec4 pixel;
            vec4 cut;
            vec4 lampPlaces[8];
            vec4 lampWays[8];
            vec4 lampLights[8];
        };

        """;
}
