using System.Numerics;

namespace Engine;

/// <summary>A place and the way that a surface there faces, whose light a picture is exposed for.</summary>
/// <param name="Brightness">1 shows colours as they are.</param>
public readonly record struct LightMeter(Vector3 Place, Vector3 Normal, float Brightness = 1);
