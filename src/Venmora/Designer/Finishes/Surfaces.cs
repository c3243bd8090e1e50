using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Dresses the surfaces of the room and of its products, and marks them, so that a saved design knows what they wear.</summary>
public static class Surfaces
{
    /// <summary>Puts a texture on a surface in place of everything that was applied to it before.</summary>
    /// <param name="tiling">How often the texture is repeated where its true size would show it once.</param>
    public static void ApplyTexture(SceneObject surface, SurfaceLook look, float tiling = 1, Vector2 offset = default)
    {
        var mark = MarkOf(surface);
        mark.TakeTexture(look.Code, look.Finish, tiling, offset, IsSeenInPhoto(surface));
        if (surface.Get<MeshRenderer>() is { } renderer)
            renderer.Material = Placed(surface, mark, look.Material);
        if (surface.Nearest<ObjectProperties>() is { } owner)
            owner.rengi = look.Code;
    }

    /// <summary>Paints a wall. The colour takes the place of a texture.</summary>
    public static void Paint(SceneObject wall, Colour colour)
    {
        var mark = MarkOf(wall);
        mark.TakeFrom(
            new MaterialChanged
            {
                Paint = colour,
                Changed = true,
                BeforePhoto = IsSeenInPhoto(wall),
            }
        );
        ShowPaint(wall, mark.Paint!.Value);
    }

    /// <summary>Tints a part of a product; its texture stays.</summary>
    public static void Tint(SceneObject part, Colour colour)
    {
        if (part.Get<MeshRenderer>() is not { SharedMaterials: [var worn, ..] } renderer)
            return;
        var tinted = worn.Copy();
        tinted.Colour = colour.WithOpacity(worn.Colour.A);
        renderer.Material = tinted;
        var mark = MarkOf(part);
        (mark.Changed, mark.Stored) = (true, null);
    }

    /// <summary>
    /// Gives a surface back what its <see cref="MaterialChanged"/> says, as a design that is opened again does. What cannot be fetched
    /// stays in the record, and the surface as it is.
    /// </summary>
    /// <param name="missing">Told when the texture or its finish is not to be had.</param>
    public static IEnumerator Restore(SceneObject surface, Action? missing = null)
    {
        if (
            surface.Get<MaterialChanged>() is not { Changed: true } mark
            || surface.Get<MeshRenderer>() is not { SharedMaterials: [var material, ..] }
        )
            yield break;
        var before = material;
        if (mark.Paint is { } colour)
        {
            ShowPaint(surface, colour);
            yield break;
        }
        mark.Awaited = true;
        if (mark.materialURL == SurfacePicture.Code)
        {
            yield return LoadWallImage(surface, mark, missing);
            mark.Awaited = false;
            yield break;
        }
        if (mark.materialURL is { Length: > 0 } code && code != RoomWallDTO.DefaultTexture)
        {
            var request = new SurfaceLookRequest(code, mark.normalMapName);
            yield return request;
            if (request.Look is null || request.LacksFinish)
                missing?.Invoke();
            if (request.Look is { } look && surface.Exists())
                material = Placed(surface, mark, look.Material);
            request.Release();
        }
        if (mark.QuarterTurns > 0)
        {
            var turning = Task.Run(() => TurnedMaterial.Of(material, mark.QuarterTurns));
            yield return turning;
            material = turning.Result;
        }
        mark.Awaited = false;
        // Whoever did not wait for it may have put something else there.
        if (surface.Exists() && surface.Need<MeshRenderer>().SharedMaterials.FirstOrDefault() == before)
            surface.Need<MeshRenderer>().Material = material;
    }

    /// <summary>What a surface has got from another one, or from a former state, may still have been on its way there.</summary>
    public static void GoOnWaiting(SceneObject surface)
    {
        if (surface.Get<MaterialChanged>() is { Awaited: true })
            Repository.CurrentOrNone?.Run(PartTextures.Dress(surface));
    }

    static IEnumerator LoadWallImage(SceneObject surface, MaterialChanged mark, Action? missing)
    {
        if (mark.WallImageCode is null && mark.WallImagePath is { Length: > 0 } path && Repository.CurrentOrNone is { } session)
        {
            var fetching = session.Run(session.FetchPicture(path));
            yield return fetching;
            mark.WallImageCode = fetching.Result is { Length: > 0 } found ? found : null;
        }
        if (mark.WallImageCode is not { } file)
        {
            missing?.Invoke();
            yield break;
        }
        var turns = mark.QuarterTurns;
        var reading = Task.Run(() =>
            Pictures.TryKeep(file, SurfacePicture.Code) is not { } picture ? null
            : turns == 0 ? SurfacePicture.MaterialOf(picture)
            : TurnedMaterial.Of(SurfacePicture.MaterialOf(picture), turns)
        );
        yield return reading;
        if (reading.Result is not { } material || !surface.Exists() || mark.WallImageCode != file)
            yield break;
        surface.Need<MeshRenderer>().Material = material;
        SurfacePicture.Fit(surface);
    }

    /// <summary>Turns a surface's texture by a quarter.</summary>
    /// <param name="turned">What it wears, turned, where that was made before.</param>
    public static void Turn(SceneObject surface, Material? turned = null)
    {
        if (surface.Get<MeshRenderer>() is not { SharedMaterials: [var worn, ..] } renderer)
            return;
        renderer.Material = turned ?? TurnedMaterial.Of(worn, 1);
        SurfacePicture.Fit(surface);
        var mark = MarkOf(surface);
        (mark.QuarterTurns, mark.Changed) = ((mark.QuarterTurns + 1) % 4, true);
        // On a surface that nobody has dressed yet, the material is called like its texture.
        mark.materialURL ??= worn.Name.Split(' ')[0];
    }

    /// <summary>What products cost may hang on what their parts wear.</summary>
    internal static void TakePrices(IReadOnlyList<SceneObject?> parts)
    {
        ObjectProperties? last = null;
        foreach (var part in parts)
        {
            if (!part.Exists() || part.Nearest<ObjectProperties>() is not { } owner || owner == last)
                continue;
            owner.TakePriceOfParts();
            last = owner;
        }
    }

    /// <summary>
    /// What parts have in common that are dressed together: their layer. Those that do not take just any texture share theirs with quite
    /// other things, so that the property counts which they show.
    /// </summary>
    public static (bool Particular, int) KindOf(SceneObject part) =>
        SurfaceRules.IsParticular(part) && part.Get<CatologProperties>() is { CatalogProp: var property }
            ? (true, property)
            : (false, part.Layer);

    /// <summary>
    /// The parts that are dressed together: those of the same kind in the same product, or in the group that it belongs to. Parts on layer
    /// 9 stand for themselves.
    /// </summary>
    public static IReadOnlyList<SceneObject> Alike(SceneObject part)
    {
        if (part.Tag == "Wall" || part.Layer == SinglePart || part.Nearest<ObjectProperties>() is not { } owner)
            return [part];
        var root = owner.Object.Parent is { } parent && parent.Name.Contains("Group") ? parent : owner.Object;
        var kind = KindOf(part);
        return [.. root.All<MeshRenderer>(hiddenToo: true).Select(renderer => renderer.Object).Where(other => KindOf(other) == kind)];
    }

    const int SinglePart = 9;

    /// <summary>Whoever dresses a surface of the room in a photo wants to see it there.</summary>
    internal static bool IsSeenInPhoto(SceneObject surface) =>
        surface.Get<MaterialChanged>() is { BeforePhoto: true } || surface.Get<MeshRenderer>() is { ShowsBackground: true };

    static MaterialChanged MarkOf(SceneObject surface) => MaterialChanged.Of(surface);

    /// <summary>The material with its pictures in the size and place that they have on this surface.</summary>
    static Material Placed(SceneObject surface, MaterialChanged mark, Material material)
    {
        // A product on a wall that was made wider shows more of the picture, not a wider one.
        var size = surface.Nearest<ObjectProperties>() is OnWall { Object.LocalScale: var scale }
            ? Vector2.Abs(new Vector2(scale.X, scale.Y))
            : Vector2.One;
        size *= mark.Tiling;
        // What is as its package has it may be shared: whoever changes a renderer's materials gets copies.
        if (size == Vector2.One && mark.Offset == Vector2.Zero)
            return material;
        var placed = material.Copy();
        foreach (var (name, slot) in material.Textures)
            placed.Set(name, slot with { Scale = slot.Scale * size, Offset = slot.Offset + mark.Offset });
        return placed;
    }

    static void ShowPaint(SceneObject wall, Colour colour)
    {
        if (wall.Get<MeshRenderer>() is not { } renderer)
            return;
        // Nothing of a wallpaper's relief is left below the paint.
        var plain = wall.Nearest<Appartment>()?.WallTemplate.Get<MeshRenderer>()?.SharedMaterials[0]
            ?? new Material(RoomWallDTO.DefaultTexture);
        var paint = plain.Copy();
        paint.Colour = colour;
        renderer.Material = paint;
    }
}
