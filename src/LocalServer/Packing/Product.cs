namespace LocalServer.Packing;

/// <summary>A product as the list products.json has it; lengths ending in Cm are centimetres, all others metres.</summary>
sealed record Product
{
    public required string Code { get; init; }
    public required string Kind { get; init; }
    public required Wording Name { get; init; }

    /// <summary>Width, height and depth.</summary>
    public required float[] SizeCm { get; init; }

    /// <summary>In Turkish, from the general to the special.</summary>
    public required string[] Category { get; init; }
    public float FloorHeightCm { get; init; }
    public Part[] Parts { get; init; } = [];
    public DoorPlace[] Doors { get; init; } = [];
    public Compartment[] Compartments { get; init; } = [];
    public Member[] Members { get; init; } = [];
    public Movement[] Motion { get; init; } = [];

    /// <param name="Takes">"object": any texture for furniture, "listed": only those listed for the product, null: none.</param>
    public sealed record Part(string Node, string Material, string? Takes);

    public sealed record DoorPlace(string Place, string Hinge, DoorVariant[] Variants);

    public sealed record DoorVariant(string Node, string Name);

    public sealed record Compartment(string Name, float[] Centre, float[] Size);

    /// <param name="Yaw">Degrees about the vertical axis.</param>
    public sealed record Member(string Code, float[] Position, float Yaw);

    /// <param name="Axis">"rx", "ry": turns by degrees; "x", "z": slides by metres.</param>
    public sealed record Movement(string Node, string Axis, float From, float To, Wording Name);
}

sealed record Wording(string Tr, string En);
