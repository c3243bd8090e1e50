using System.Numerics;

namespace LocalServer.Packing;

/// <summary>A furnished room as the list rooms.json has it: metres, x to the right and z up the page of the plan, y above the floor.</summary>
sealed record Room
{
    public required string Code { get; init; }
    public required float Height { get; init; }
    /// <summary>The walls' inner faces; wall n runs from corner n to the next.</summary>
    public required float[][] Corners { get; init; }
    public required WallFace[] Walls { get; init; }
    public required string Floor { get; init; }
    public required string Ceiling { get; init; }
    public required Placed[] Products { get; init; }
    public required View Camera { get; init; }
    public Show? Showroom { get; init; }

    public sealed record WallFace(string Material);

    /// <param name="Yaw">Where the front looks, in degrees clockwise from above; 0 is up the page.</param>
    /// <param name="Y">The lower edge over the floor.</param>
    public sealed record Placed(string Code, float X, float Z, float Yaw, float Y, int? Wall, Dictionary<string, string>? Materials);

    public sealed record View(float[] Position, float[] Target, float FieldOfView);

    public sealed record Show(ChangeableSurface[] Surfaces, Viewpoint[] Viewpoints);

    /// <param name="Of">"floor", "wall:2" or "12/govde": a part of product 12.</param>
    /// <param name="With">What changes along with it.</param>
    /// <param name="Accepts">Kinds of materials.</param>
    public sealed record ChangeableSurface(string Id, string Of, string[]? With, string[] Accepts, string Default);

    public sealed record Viewpoint(Wording Name, float[] Position, float[] Target);

    /// <summary>From the plan to a package's space: the middle of the room is the origin, and x is turned round since files are right-handed.</summary>
    public Vector3 Place(float x, float y, float z) => new(Corners.Average(c => c[0]) - x, y, z - Corners.Average(c => c[1]));
}
