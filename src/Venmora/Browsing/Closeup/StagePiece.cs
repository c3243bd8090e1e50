using System.Numerics;
using Engine;

namespace Venmora.Browsing;

/// <summary>What stands on the stage, in metres.</summary>
/// <param name="Dressed">Wears the product.</param>
/// <param name="Rest">Belongs to it and keeps its own look.</param>
/// <param name="Yaw">From where it is seen at first, and how steeply.</param>
sealed record StagePiece(Mesh Dressed, Mesh? Rest, Vector3 Size, float Yaw, float Pitch)
{
    const float FloorThickness = 0.02f,
        DoorThickness = 0.045f;

    /// <summary>Stands upright, as wide and high as it is sold.</summary>
    /// <param name="across">Its picture lies on its side.</param>
    public static StagePiece Panel(Vector2 size, float thickness, bool across) =>
        new(
            new Boxes().Add(new(-size.X / 2, 0, -thickness / 2), new(size.X / 2, size.Y, thickness / 2), across: across).ToMesh(),
            null,
            new(size, thickness),
            336,
            4
        );

    public static StagePiece Door(Vector2 size) => Panel(size, DoorThickness, across: false);

    /// <summary>Lies on the ground.</summary>
    /// <param name="boards">Without them it is one plain board.</param>
    public static StagePiece Floor(Vector2 size, Mesh? boards) =>
        new(
            boards is not null
                ? FloorBoards.Stretch(boards, size)
                : new Boxes().Add(new(-size.X / 2, 0, -size.Y / 2), new(size.X / 2, FloorThickness, size.Y / 2)).ToMesh(),
            null,
            new(size.X, FloorThickness, size.Y),
            340,
            32
        );

    /// <summary>A sideboard whose body and fronts are made of the product.</summary>
    public static StagePiece Furniture()
    {
        const float width = 1.8f,
            height = 0.76f,
            depth = 0.45f,
            legs = 0.14f,
            board = 0.022f,
            gap = 0.004f;
        const int doors = 3;
        var (left, front) = (-width / 2, -depth / 2);
        var origin = new Vector3(left, legs, front);
        var body = new Boxes()
            .Add(new(left, height - board, front), new(-left, height, -front), origin, across: true)
            .Add(new(left, legs, front), new(left + board, height - board, -front), origin)
            .Add(new(-left - board, legs, front), new(-left, height - board, -front), origin);
        var (inside, door) = (left + board + gap, (width - 2 * board - gap) / doors);
        for (var i = 0; i < doors; i++)
            body.Add(
                new(inside + i * door, legs + gap, front),
                new(inside + (i + 1) * door - gap, height - board - gap, front + board),
                origin
            );
        // Behind the gaps it is dark.
        var rest = new Boxes().Add(new(left + board, legs, front + board + gap), new(-left - board, height - board, -front));
        foreach (var x in (ReadOnlySpan<float>)[left + 0.12f, -left - 0.12f - board])
        foreach (var z in (ReadOnlySpan<float>)[front + 0.05f, -front - 0.05f - board])
            rest.Add(new(x, 0, z), new(x + board, legs, z + board));
        return new(body.ToMesh(), rest.ToMesh(), new(width, height, depth), 25, 20);
    }
}
