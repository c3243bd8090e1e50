using System.Numerics;
using Engine;

namespace Venmora.Catalog;

/// <summary>
/// A floor that rises into a wall all around, so that nothing but its light is seen behind a product. From outside it is looked through.
/// </summary>
static class StageBackdrop
{
    /// <summary>In metres: the flat floor, the bend and the height.</summary>
    const float Floor = 5,
        Bend = 2.5f,
        Height = 6,
        Sight = 14;
    const int Corners = 48,
        Steps = 10;

    /// <summary>
    /// Exposed for the front of what stands upright, a light ground that is lit from above would be as white as white panels.
    /// </summary>
    public static readonly Colour BehindUpright = Colour.Hex(0xB8B3AB);

    public static SceneObject Make(Colour colour)
    {
        List<(float Out, float Up)> profile = [(0, 0), (Floor / 2, 0), (Floor, 0)];
        for (var step = 1; step <= Steps; step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.PI / 2 / Steps);
            profile.Add((Floor + Bend * sin, Bend * (1 - cos)));
        }
        profile.Add((Floor + Bend, Height));
        var material = new Material("stage") { Colour = colour };
        material.Set("_Glossiness", 0.05f);
        // A higher wall would keep the sun out: what is only there to be looked at lets it through.
        var above = new MeshRenderer
        {
            Mesh = Turned([(Floor + Bend, Height), (Floor + Bend, Sight)]),
            SharedMaterials = [material],
            CastsShadows = false,
            ReceivesShadows = false,
        };
        // Its own shadow would make the product's a coarse one.
        return new SceneObject(
            "Backdrop",
            new MeshRenderer
            {
                Mesh = Turned(profile),
                SharedMaterials = [material],
                StopsSun = false,
            }
        )
        {
            Children = { new SceneObject("Above", above) },
        };
    }

    static Mesh Turned(List<(float Out, float Up)> profile)
    {
        var (positions, normals, uvs, triangles) = (new List<Vector3>(), new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var ring = 0; ring < profile.Count; ring++)
        {
            var (from, to) = (profile[Math.Max(0, ring - 1)], profile[Math.Min(profile.Count - 1, ring + 1)]);
            var along = Vector2.Normalize(new Vector2(to.Out - from.Out, to.Up - from.Up));
            for (var corner = 0; corner <= Corners; corner++)
            {
                var (sin, cos) = MathF.SinCos(corner * MathF.Tau / Corners);
                positions.Add(new Vector3(profile[ring].Out * cos, profile[ring].Up, profile[ring].Out * sin));
                normals.Add(new Vector3(-along.Y * cos, along.X, -along.Y * sin));
                uvs.Add(new Vector2(positions[^1].X, positions[^1].Z));
                if (ring == 0 || corner == 0)
                    continue;
                var (here, below) = (ring * (Corners + 1) + corner, (ring - 1) * (Corners + 1) + corner);
                triangles.AddRange([below - 1, here, here - 1, below - 1, below, here]);
            }
        }
        return new Mesh
        {
            Positions = [.. positions],
            Normals = [.. normals],
            Uvs = [.. uvs],
            Parts =
            [
                [.. triangles],
            ],
        };
    }
}
