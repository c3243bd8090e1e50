using Engine;
using Venmora.Catalog;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Surfaces wear something else, and their product may cost something else for it. Made just before that happens.</summary>
public sealed class AddMaterialCommand : Command
{
    /// <summary>What a step back and a step forward exchange.</summary>
    readonly record struct Worn(SurfaceState Look, string? Texture);

    readonly Appartment room;

    // The room may be built anew meanwhile: walls are known by their numbers.
    readonly (SceneObject Surface, int Wall)[] places;
    readonly Worn[] other;
    bool done = true;

    public AddMaterialCommand(Appartment room, IReadOnlyList<SceneObject> surfaces)
    {
        this.room = room;
        places = new (SceneObject, int)[surfaces.Count];
        other = new Worn[surfaces.Count];
        for (var i = 0; i < places.Length; i++)
        {
            places[i] = (surfaces[i], Array.IndexOf(room.walls3D ?? [], surfaces[i]));
            other[i] = Look(surfaces[i], i > 0 ? other[i - 1].Look : null);
        }
    }

    static Worn Look(SceneObject surface, SurfaceState? neighbour = null) =>
        new(SurfaceState.Of(surface, neighbour), surface.Nearest<ObjectProperties>()?.rengi);

    public bool Undo()
    {
        Exchange();
        CatalogHandler.instance?.Complete([
            .. Places().Select(surface => surface.OrNone()?.Nearest<ObjectProperties>()?.Object).OfType<SceneObject>().Distinct(),
        ]);
        return true;
    }

    public bool Redo() => Exchange();

    /// <summary>It has dressed this surface and was not taken back.</summary>
    public bool Dresses(SceneObject surface) => done && Places().Contains(surface);

    SceneObject?[] Places() => [.. places.Select(place => place.Wall < 0 ? place.Surface : room.walls3D?.ElementAtOrDefault(place.Wall))];

    bool Exchange()
    {
        done = !done;
        var surfaces = Places();
        // Parts of one product share its record, so all are read before any is changed.
        var now = surfaces.Select((surface, i) => surface.Exists() ? Look(surface) : other[i]).ToArray();
        for (var i = 0; i < surfaces.Length; i++)
        {
            if (surfaces[i] is not { } surface || !surface.Exists())
                continue;
            other[i].Look.Give(surface);
            if (surface.Nearest<ObjectProperties>() is { } owner)
                owner.rengi = other[i].Texture;
        }
        Surfaces.TakePrices(surfaces);
        now.CopyTo(other, 0);
        return true;
    }
}
