using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>What a surface wears, with the record of it: to give it back, or to dress another part in the same way.</summary>
public sealed class SurfaceState
{
    readonly Material[] materials;
    readonly MaterialChanged? mark;

    public SurfaceState(SceneObject surface)
    {
        materials = surface.Need<MeshRenderer>().SharedMaterials;
        if (surface.Get<MaterialChanged>() is not { } worn)
            return;
        mark = new MaterialChanged();
        mark.TakeFrom(worn);
    }

    /// <param name="neighbour">Parts of a product mostly wear the same: then its state serves for both.</param>
    public static SurfaceState Of(SceneObject surface, SurfaceState? neighbour) =>
        neighbour?.IsWornBy(surface) == true ? neighbour : new SurfaceState(surface);

    public bool IsWornBy(SceneObject surface) =>
        surface.Need<MeshRenderer>().SharedMaterials.AsSpan().SequenceEqual(materials)
        && (surface.Get<MaterialChanged>() is { } worn ? mark?.IsLike(worn) == true : mark is null);

    public void Give(SceneObject surface)
    {
        if (mark is null)
            surface.Get<MaterialChanged>()?.Destroy();
        else
            MaterialChanged.Of(surface).TakeFrom(mark);
        surface.Need<MeshRenderer>().SharedMaterials = materials;
        // It may have another shape than the one that wore this.
        SurfacePicture.Fit(surface);
        Surfaces.GoOnWaiting(surface);
    }
}
