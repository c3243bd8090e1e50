using System.Numerics;

namespace LocalServer.Packing;

/// <summary>
/// A furnished room as the list rooms.json has it: metres, x to the right and z up the page of the plan, y above the floor.
/// </summary>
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

    public sealed record Show(ChangeableSurface[] Surfaces, Viewpoint[] Viewpoints, Thing[] Things);

    /// <param name="Of">"floor", "wall:2", "12/govde" for a part of product 12, or "12" for a door.</param>
    /// <param name="Accepts">Kinds of materials, "print" for pictures in frames, "door" for whole doors.</param>
    /// <param name="Startup">Shows a product that the visitor brings along.</param>
    public sealed record ChangeableSurface(string Id, Wording Label, string Of, string[] Accepts, string Default, bool Startup)
    {
        /// <summary>What changes along with it.</summary>
        public string[] With { get; init; } = [];

        public bool IsPicture => Accepts.Contains("print");
        public bool IsDoor => Accepts.Contains("door");
    }

    /// <summary>Something with a choice of its own colours, pictures or materials; without any, the lamp at its part is lit.</summary>
    /// <param name="Id">The visitor's choice is kept under this number.</param>
    public sealed record Thing(int Id, int Product, string Part, string[]? Colours, string[]? Pictures, string[]? Materials);

    public sealed record Viewpoint(Wording Name, float[] Position, float[] Target);

    /// <summary>
    /// From the plan to a package's space: the middle of the room is the origin, and x is turned round since files are right-handed.
    /// </summary>
    public Vector3 Place(float x, float y, float z) => new(Corners.Average(c => c[0]) - x, y, z - Corners.Average(c => c[1]));
}
