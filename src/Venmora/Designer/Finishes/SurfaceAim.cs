using System.Numerics;
using Engine;
using Venmora.Catalog;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Which surfaces the pointer means. Nobody aims at what is too thin to be met, as handles, or at the gap between two fronts.</summary>
sealed class SurfaceAim(OfferedTextures offered)
{
    /// <summary>So near to a handle the pointer means it, as it is thinner than a hand is sure; in units of the interface.</summary>
    const float Reach = 8;

    /// <summary>Metres that a handle measures at most across, and by which it stands off.</summary>
    const float Thin = 0.06f;

    /// <summary>Half the width of a gap that nobody can aim at, in units of the interface, and how deep it is at least, in world units.</summary>
    const float Gap = 2,
        Recess = 0.05f;

    /// <summary>What takes the load: handles right beside the pointer for which it is offered, then what is below it.</summary>
    /// <param name="texture">Nothing for colours and pictures.</param>
    public SceneObject[] SurfacesAt(Vector2 pointer, Func<SceneObject, bool> fits, TextureProperties? texture)
    {
        if (Camera.Main is not { } camera || Meant(camera, pointer) is not { } met)
            return [];
        SceneObject[] below = fits(met.Object) ? [met.Object] : [];
        if (texture is null || offered.Has(met.Object, texture) != false)
            return below;
        var handles =
            from box in offered.PartsFor(texture).Select(part => part.Get<BoxCollider>()).OfType<BoxCollider>()
            where ((float[])[box.Size.X, box.Size.Y, box.Size.Z]).Order().ElementAt(1) < Thin
            let near = box.ClosestPoint(met.Point)
            where Vector3.Distance(near, met.Point) < Thin * RoomSpace.Metre
            let seen = camera.WorldToScreen(near)
            let far = Vector2.Distance(new Vector2(seen.X, seen.Y), pointer)
            where far < Reach * camera.Object.World!.Interface.Scale
            orderby far
            select box.Object;
        return [.. handles, .. below];
    }

    static RayHit? Meant(Camera camera, Vector2 pointer)
    {
        var world = camera.Object.World!;
        RayHit? At(Vector2 beside) => Sight.Meet(world, camera.ScreenRay(pointer + beside));
        var met = At(Vector2.Zero);
        foreach (var way in (ReadOnlySpan<Vector2>)[Vector2.UnitX, Vector2.UnitY])
        {
            var beside = way * Gap * world.Interface.Scale;
            if (At(beside) is { } one && At(-beside) is { } other && Math.Max(one.Distance, other.Distance) + Recess < met?.Distance)
                return one;
        }
        return met;
    }
}
