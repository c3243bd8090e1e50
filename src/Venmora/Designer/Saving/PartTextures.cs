using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>What the parts of a product wear, as the product's record tells it.</summary>
static class PartTextures
{
    const string ColourOnly = "00";

    /// <summary>Adds what the texture records have no room for.</summary>
    public static void Complete(DesignObjectDTO record, tovakDTO state)
    {
        var textures = record.CustomerRoomProductTextures!;
        foreach (var (i, mark) in BaseRoomObject.MarksOn(record.SceneObject!).Index())
        {
            textures[i].MaterialAddress = mark.Stored ?? textures[i].MaterialAddress;
            if (mark.materialURL == SurfacePicture.Code)
                textures[i].ObjectText = mark.WallImagePath;
            var lay = TextureLay.Of(mark);
            var twin = Parts(record.SceneObject!, mark.Object.Name, mark.Object.Parent?.Name).IndexOf(mark.Object);
            if (lay is not null || twin > 0)
                (state.Textures ??= []).Add(new PartTexture(lay) { Record = i, Twin = twin });
        }
    }

    /// <summary>Marks the parts as they were saved. What comes back gives them their looks, side by side with others.</summary>
    /// <param name="records">All of the design. What stands in the product has a record of its own, and comes later: its parts may be
    /// called like the product's.</param>
    public static IEnumerable<IEnumerator> Restore(
        SceneObject product,
        DesignObjectDTO record,
        IEnumerable<DesignObjectDTO>? records = null
    )
    {
        var inside = (records ?? []).Where(other => other.Owner == record.ClientObjectId).Select(other => other.ClientObjectId).ToHashSet();
        var more = ProductRecord.StateOf(record)?.Textures?.ToLookup(part => part.Record);
        foreach (var (i, texture) in (record.CustomerRoomProductTextures ?? []).Index())
        {
            var names = (texture.ElementName ?? "").Split('|');
            if (names.Length > 1 && inside.Contains(names[1]))
                continue;
            var lay = more?[i].FirstOrDefault();
            var parts = Parts(product, names[0], names.ElementAtOrDefault(1));
            if (parts.ElementAtOrDefault(lay?.Twin ?? 0) is not { } part || part.Nearest<ObjectProperties>()?.Object != product)
                continue;
            var mark = MaterialChanged.Of(part);
            mark.materialURL = CodeOf(texture);
            mark.normalMapName = names.ElementAtOrDefault(2) is { Length: > 0 } finish ? finish : null;
            (mark.Changed, mark.Stored) = (true, texture.MaterialAddress);
            if (mark.materialURL == SurfacePicture.Code)
                (mark.WallImagePath, mark.WallImageCode) = (texture.ObjectText, null);
            lay?.Give(mark);
            yield return Dress(part);
        }
    }

    /// <summary>Gives a surface its look back as <see cref="Surfaces.Restore"/> does, and the colour with which it was saved.</summary>
    public static IEnumerator Dress(SceneObject part)
    {
        var (fetched, stored) = (true, part.Get<MaterialChanged>()?.Stored);
        yield return Surfaces.Restore(part, () => fetched = false);
        // Somebody may have put something else on it, in its own colour.
        if (!fetched || stored is null || !part.Exists() || part.Get<MaterialChanged>() is not { } mark || mark.Stored != stored)
            yield break;
        mark.Stored = null;
        if (
            part.Get<MeshRenderer>() is { SharedMaterials: [var worn, ..] } renderer
            && stored.Split('|') is [_, var written, ..]
            && written != ColourText.Write(worn.Colour)
            && ColourText.TryRead(written, out var colour)
        )
        {
            var tinted = worn.Copy();
            tinted.Colour = colour;
            renderer.Material = tinted;
        }
    }

    internal static string? CodeOf(CustomerRoomProductTexture texture) =>
        texture.MaterialAddress?.Split('|')[0].Split(' ')[0] is { Length: > 0 } code and not ColourOnly ? code : null;

    /// <summary>
    /// The parts of this name whose parent has that one. Where the parent goes by another name now, the part's own is enough.
    /// </summary>
    static List<SceneObject> Parts(SceneObject product, string name, string? parent)
    {
        List<SceneObject> named = [.. product.Tree().Where(part => part.Name == name)];
        List<SceneObject> found = [.. named.Where(part => part.Parent?.Name == parent)];
        return found.Count > 0 ? found : named;
    }
}
