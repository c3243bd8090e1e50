using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>Sky and sun for a showroom, whose package brings neither.</summary>
static class Daylight
{
    const float Height = 36, Slant = 24;

    public static void Add(World world, SceneObject camera)
    {
        if (!world.All<SkyLight>().Any()) world.Add(new SceneObject("Sky", new SkyLight()));
        if (world.All<Sun>().Any()) return;
        var ahead = camera.WorldAngles.Y;
        var inwards = InwardsFromWindow(world) ?? ahead;
        // It slants towards what the visitor sees first.
        world.Add(new SceneObject("Sun", new Sun()) { LocalAngles = new Vector3(Height, inwards + MathF.CopySign(Slant, Angles.Difference(inwards, ahead)), 0) });
    }

    /// <summary>The way that light takes through the largest pane that stands at the room's edge.</summary>
    static float? InwardsFromWindow(World world)
    {
        var seen = world.All<BoxCollider>().Select(collider => (collider.Bounds, Glass: collider.Object.Get<MeshRenderer>()?.SharedMaterials.Any(material => material?.Shader == "Transparent") ?? false)).ToList();
        if (seen.Count == 0) return null;
        var (least, most) = (seen.Select(item => item.Bounds.Min).Aggregate(Vector3.Min), seen.Select(item => item.Bounds.Max).Aggregate(Vector3.Max));
        var middle = (least + most) / 2;
        var panes = seen.Where(item => item.Glass).Select(item => item.Bounds).Where(pane => pane.Size.Y > 1).ToList();
        if (panes.Count == 0) return null;
        var window = panes.MaxBy(pane => pane.Size.Y * Math.Max(pane.Size.X, pane.Size.Z));
        var way = middle - window.Centre;
        return window.Size.X > window.Size.Z ? way.Z > 0 ? 0 : 180 : way.X > 0 ? 90 : 270;
    }
}
