using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>The sides of a product, in its own directions. The numbers are those that controls pass.</summary>
public enum Side
{
    Right = 1,
    Left = 2,
    Front = 3,
    Back = 4,
    Above = 5,
    Below = 6,
}

/// <summary>Puts one product against another one. All is measured by their boxes, along the directions of the other one.</summary>
public static class Beside
{
    /// <summary>World units that stay between the two.</summary>
    public const float Clearance = 0.001f;

    /// <summary>Where the product's front looks. What hangs on a wall has its own forward axis in there.</summary>
    public static Vector3 FrontOf(SceneObject product) => product.Get<OnWall>() is null ? product.Forward : -product.Forward;

    /// <summary>Turns a product so that its front looks there.</summary>
    public static void Face(SceneObject product, Vector3 front)
    {
        var (ahead, roll) = product.Get<OnWall>() is { zAngle: var turned } ? (-front, turned) : (front, 0);
        product.WorldAngles = new Vector3(0, float.RadiansToDegrees(MathF.Atan2(ahead.X, ahead.Z)), roll);
    }

    /// <summary>The way to one of the product's sides; level ones stay so when it leans.</summary>
    public static Vector3 WayTo(SceneObject product, Side side) =>
        side switch
        {
            Side.Right => Vector3.Normalize(Vector3.Cross(Vector3.UnitY, product.Forward)),
            Side.Left => -WayTo(product, Side.Right),
            Side.Front => product.Forward,
            Side.Back => -product.Forward,
            Side.Above => Vector3.UnitY,
            Side.Below => -Vector3.UnitY,
            _ => throw new ArgumentOutOfRangeException(nameof(side)),
        };

    /// <summary>Moves a product along one direction, to the face of the other one that lies there.</summary>
    /// <param name="share">1: outside, both touch. 0: its middle lies on the face. −1: inside, flush with the face.</param>
    /// <param name="gap">World units further out.</param>
    public static void Set(SceneObject product, SceneObject other, Vector3 way, float share, float gap = 0)
    {
        if (product.Get<BoxCollider>() is not { } own || other.Get<BoxCollider>() is not { } its)
            return;
        product.Position += way * (Vector3.Dot(its.Middle - own.Middle, way) + its.Reach(way) + share * own.Reach(way) + gap);
    }

    /// <summary>Moves a product along one direction until both middles are in line.</summary>
    public static void Centre(SceneObject product, SceneObject other, Vector3 way)
    {
        if (product.Get<BoxCollider>() is { } own && other.Get<BoxCollider>() is { } its)
            product.Position += way * Vector3.Dot(its.Middle - own.Middle, way);
    }

    /// <summary>
    /// The product looks where the other one does. At its sides both backs are in line; what stands keeps its height, what hangs is in line
    /// at the upper edge. On top of furniture it is in the middle.
    /// </summary>
    /// <param name="gap">Further world units between them.</param>
    /// <param name="turn">Otherwise the product keeps its turn.</param>
    public static void Put(SceneObject product, Side side, SceneObject other, float gap = 0, bool turn = true)
    {
        var (height, stands) = (product.Position.Y, product.Get<OnWall>() is null);
        var front = FrontOf(other);
        if (turn)
            Face(product, front);
        if (side is not (Side.Right or Side.Left))
            Centre(product, other, WayTo(other, Side.Right));
        if (side is Side.Above or Side.Below && other.Get<OnWall>() is null)
            Centre(product, other, front);
        else if (side is not (Side.Front or Side.Back))
            Set(product, other, -front, -1);
        Set(product, other, WayTo(other, side), 1, Clearance + gap);
        if (side < Side.Above && !stands)
            Set(product, other, Vector3.UnitY, -1);
        // Below something on a wall furniture stands where it stood.
        if (stands && (side < Side.Above || side == Side.Below && other.Get<OnWall>() is not null))
            product.Position = product.Position with { Y = height };
    }
}
