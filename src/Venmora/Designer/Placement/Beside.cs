using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>The sides of a product, in its own directions. The numbers are those that controls pass.</summary>
public enum Side { Right = 1, Left = 2, Front = 3, Back = 4, Above = 5, Below = 6 }

/// <summary>Puts one product flush against another one.</summary>
public static class Beside
{
    /// <summary>World units that stay between the two.</summary>
    const float Clearance = 0.001f;

    /// <summary>
    /// The product turns like the other one. At its sides both backs are in line; what stands keeps its height, what hangs is in line at the
    /// upper edge.
    /// </summary>
    /// <param name="gap">Further world units between them.</param>
    public static void Put(SceneObject product, Side side, SceneObject other, float gap = 0)
    {
        var (own, its) = (Box.Of(product), Box.Of(other));
        var hangs = other.Get<OnWall>() is not null;
        var apart = (own.Size + its.Size) / 2 + new Vector3(Clearance + gap);
        var height = product.Position.Y;
        product.Rotation = other.Rotation;

        // From the other one's box to the product's box, both by their middles.
        var backs = (hangs ? -1 : 1) * (own.Size.Z - its.Size.Z) / 2;
        var tops = (its.Size.Y - own.Size.Y) / 2;
        var way = side switch
        {
            Side.Right => new Vector3(apart.X, tops, backs),
            Side.Left => new Vector3(-apart.X, tops, backs),
            Side.Front => new Vector3(0, tops, apart.Z),
            Side.Back => new Vector3(0, tops, -apart.Z),
            Side.Above => new Vector3(0, apart.Y, backs),
            Side.Below => new Vector3(0, -apart.Y, backs),
            _ => throw new ArgumentOutOfRangeException(nameof(side))
        };
        product.Position = other.Position + other.DirectionToWorld(its.Middle + way - own.Middle);
        if (!hangs && side < Side.Above) product.Position = product.Position with { Y = height };
    }

    /// <summary>A product's box in its own directions and in world units, from its origin.</summary>
    readonly record struct Box(Vector3 Middle, Vector3 Size)
    {
        public static Box Of(SceneObject product)
        {
            var scale = product.WorldScale;
            return product.Get<BoxCollider>() is { } box ? new Box(box.Centre * scale, Vector3.Abs(box.Size * scale)) : new Box(default, default);
        }
    }
}
