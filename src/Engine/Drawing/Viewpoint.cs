using System.Numerics;

namespace Engine;

/// <summary>Where a picture is taken from and what of the world it takes in.</summary>
readonly record struct Viewpoint(
    Vector3 Position,
    Vector3 Right,
    Vector3 Up,
    Vector3 Forward,
    Vector2 HalfView,
    float Near,
    float Far,
    bool Parallel,
    int Layers
)
{
    /// <summary>How many pixels high the picture is; 0 for one in which nobody sees details.</summary>
    public int Height { get; init; }

    /// <summary>How many pixels a unit of the world takes up at a distance from the eye.</summary>
    public float PixelsAt(float distance) => Height / (2 * HalfView.Y * (Parallel ? 1 : MathF.Max(distance, Near)));

    /// <summary>A shift of the whole picture, in parts of half its size.</summary>
    public Vector2 Shift { get; init; }

    /// <summary>Only what lies on the inner side of this plane is seen; all zero for everything.</summary>
    public Vector4 Cut { get; init; }

    /// <summary>Seen in a mirror, triangles run the other way round.</summary>
    public bool Mirrored { get; init; }

    public static Viewpoint Of(Camera camera, float aspect)
    {
        var item = camera.Object;
        return new Viewpoint(
            item.Position,
            item.Right,
            item.Up,
            item.Forward,
            camera.HalfView(aspect),
            camera.Near,
            camera.Far,
            camera.Parallel,
            camera.Layers
        );
    }

    /// <summary>The same view as the mirror shows it.</summary>
    public Viewpoint In(Vector3 place, Vector3 normal)
    {
        Vector3 Turned(Vector3 way) => way - 2 * Vector3.Dot(way, normal) * normal;
        return this with
        {
            Position = place + Turned(Position - place),
            Right = Turned(Right),
            Up = Turned(Up),
            Forward = Turned(Forward),
            Cut = new Vector4(normal, -Vector3.Dot(normal, place)),
            Mirrored = !Mirrored,
        };
    }

    /// <summary>How distances become depths: depth = Z + W / distance, or Z × distance + W in a parallel view.</summary>
    public Vector2 DepthTerms =>
        Parallel
            ? new Vector2(2 / (Far - Near), -(Far + Near) / (Far - Near))
            : new Vector2((Far + Near) / (Far - Near), -2 * Far * Near / (Far - Near));

    /// <summary>From the world to OpenGL's clip space, where depth runs from −1 to 1.</summary>
    public Matrix4x4 ToClip
    {
        get
        {
            var toView = new Matrix4x4(
                Right.X,
                Up.X,
                Forward.X,
                0,
                Right.Y,
                Up.Y,
                Forward.Y,
                0,
                Right.Z,
                Up.Z,
                Forward.Z,
                0,
                -Vector3.Dot(Right, Position),
                -Vector3.Dot(Up, Position),
                -Vector3.Dot(Forward, Position),
                1
            );
            var depth = DepthTerms;
            return toView
                * (
                    Parallel
                        ? new Matrix4x4(1 / HalfView.X, 0, 0, 0, 0, 1 / HalfView.Y, 0, 0, 0, 0, depth.X, 0, Shift.X, Shift.Y, depth.Y, 1)
                        : new Matrix4x4(1 / HalfView.X, 0, 0, 0, 0, 1 / HalfView.Y, 0, 0, Shift.X, Shift.Y, depth.X, 1, 0, 0, depth.Y, 0)
                );
        }
    }
}
