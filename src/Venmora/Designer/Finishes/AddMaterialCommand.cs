using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Surfaces wear something else, and their product may cost something else for it. Made just before that happens.</summary>
public sealed class AddMaterialCommand : Command
{
    /// <summary>What a step back and a step forward exchange.</summary>
    sealed record Worn(SurfaceState Look, string? Texture);

    readonly Appartment room;

    // The room may be built anew meanwhile: walls are known by their numbers.
    readonly (SceneObject Surface, int Wall)[] places;
    readonly Worn[] other;

    public AddMaterialCommand(Appartment room, IReadOnlyList<SceneObject> surfaces)
    {
        this.room = room;
        places = [.. surfaces.Select(surface => (surface, Array.IndexOf(room.walls3D ?? [], surface)))];
        other = [.. surfaces.Select(Look)];
    }

    static Worn Look(SceneObject surface) => new(new SurfaceState(surface), surface.Nearest<ObjectProperties>()?.rengi);

    public bool Undo() => Exchange();
    public bool Redo() => Exchange();

    bool Exchange()
    {
        var surfaces = places.Select(place => place.Wall < 0 ? place.Surface : room.walls3D?.ElementAtOrDefault(place.Wall)).ToArray();
        // Parts of one product share its record, so all are read before any is changed.
        var now = surfaces.Select((surface, i) => surface.Exists() ? Look(surface) : other[i]).ToArray();
        for (var i = 0; i < surfaces.Length; i++)
        {
            if (surfaces[i] is not { } surface || !surface.Exists()) continue;
            other[i].Look.Give(surface);
            if (surface.Nearest<ObjectProperties>() is { } owner) owner.rengi = other[i].Texture;
        }
        foreach (var owner in surfaces.Where(surface => surface.Exists()).Select(surface => surface!.Nearest<ObjectProperties>()).OfType<ObjectProperties>().Distinct()) owner.TakePriceOfParts();
        now.CopyTo(other, 0);
        return true;
    }
}
