using System.Numerics;
using Newtonsoft.Json;

namespace Venmora.Showroom;

/// <summary>
/// A furnished room as a plan: metres, x to the right, z up the page, y above the floor. Yaw is where a front looks, clockwise from above.
/// </summary>
public sealed record FurnishedRoom(
    string Code,
    float Height,
    float[][] Corners,
    FurnishedRoom.Wall[] Walls,
    string Floor,
    string Ceiling,
    FurnishedRoom.Product[] Products,
    FurnishedRoom.View Camera
)
{
    public sealed record Wall(string Material);

    /// <param name="Y">The lower edge.</param>
    /// <param name="Materials">Part by part, where they differ from the product's own.</param>
    public sealed record Product(
        string Code,
        float X,
        float Z,
        float Yaw,
        float Y,
        [property: JsonProperty("wall")] int? OnWall,
        Dictionary<string, string>? Materials
    );

    /// <param name="FieldOfView">The height of the view in degrees.</param>
    public sealed record View(float[] Position, float[] Target, float FieldOfView);

    public static FurnishedRoom[] ReadAll(string json) => JsonConvert.DeserializeObject<FurnishedRoom[]>(json) ?? [];

    /// <summary>The middle of the corners, which stands at the origin in the built room.</summary>
    [JsonIgnore]
    public Vector3 Middle => new(Corners.Average(corner => corner[0]), 0, Corners.Average(corner => corner[1]));

    /// <summary>The corners as the demo's projects store them: the room lies around the origin by its outer edges.</summary>
    [JsonIgnore]
    public List<Vector3> Outline
    {
        get
        {
            var (x, z) = (Corners.Select(corner => corner[0]), Corners.Select(corner => corner[1]));
            var middle = new Vector3((x.Min() + x.Max()) / 2, 0, (z.Min() + z.Max()) / 2);
            return [.. Corners.Select(corner => new Vector3(corner[0], 0, corner[1]) - middle)];
        }
    }

    public Vector3 Place(float x, float y, float z) => new Vector3(x, y, z) - Middle;
}
