using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Copies of the selected product, or of the group, in a row. They are a trial until <see cref="Keep"/>: the next row takes their place,
/// and only what is kept is a step of the history.
/// </summary>
public sealed class ProductCopies(Workbench bench, ProductGroup group)
{
    /// <summary>World units between neighbours that touch.</summary>
    const float Clearance = 0.001f;

    readonly List<SceneObject> copiedObjects = [];

    /// <summary>
    /// What the last row was made by: where it leads, the metres between neighbours, how many, and the degrees by which they are turned.
    /// </summary>
    (Vector3 Way, float Gap, int Count, float Turned) row;

    /// <summary>The copies of the last row, while it is a trial.</summary>
    public IReadOnlyList<SceneObject> Made => copiedObjects;

    /// <summary>Makes a row in place of the one before. Returns why copies are missing.</summary>
    /// <param name="way">Where it leads, in the world.</param>
    /// <param name="gap">Metres between neighbours.</param>
    public string? Make(Vector3 way, float gap, int count)
    {
        row = (way, gap, count, 0);
        return Make();
    }

    string? Make()
    {
        Clear();
        var (way, gap, count, turned) = row;
        var (sources, intoWall) = (group.Targets.ToArray(), false);
        var item = sources is [var single] ? single.Get<OnWall>() : null;
        if (item is not null)
            HangRow(item, Vector3.Dot(way, item.Object.Right) < 0 ? -1 : 1, gap, count);
        else
        {
            var ((_, end), (from, to), between) = (Span(sources, way, 0), Span(sources, way, turned), gap * RoomSpace.Metre + Clearance);
            foreach (var source in sources)
                intoWall |= StandRow(source, way * (end - from + between), way * (to - from + between));
        }
        bench.History.Trying = copiedObjects.Count > 0;
        var wanted = sources.Length * count;
        return copiedObjects.Count == wanted ? null
            : copiedObjects.Count > 0
                ? Texts.Of(
                    $"{wanted} kopyadan {copiedObjects.Count} tanesine yer var.",
                    $"There is room for {copiedObjects.Count} of {wanted} copies."
                )
            : item is not null ? Texts.Of("Ürün yerleşimi yapılamadı.", "Product couldn't be placed.")
            : intoWall
                ? Texts.Of(
                    "Kopyaladığınız obje duvarın içine yerleştirildi, tekrar deneyiniz",
                    "Copied object is placed inside a wall. Please try again."
                )
            : Texts.Of("Bu yönde yer yok.", "There is no room in this direction.");
    }

    /// <summary>
    /// The direction that the user sees as right 1, left 2, behind 3 or in front 4: one of the product's own, for a group one of the
    /// room's.
    /// </summary>
    public Vector3 WaySeen(int side)
    {
        var first = group.Targets is [var single] ? single : null;
        if (first?.Get<OnWall>() is not null)
            return side == 1 ? first.Right : -first.Right;
        // One rounding for all four, so that no two are the same.
        var (own, behind) = (first?.WorldAngles.Y ?? 0, SidePad.AngleOf(3));
        var angle = float.DegreesToRadians(own + 90 * MathF.Round((behind - own) / 90) + SidePad.AngleOf(side) - behind);
        return new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle));
    }

    /// <summary>From where to where products reach along a direction, all together, if each of them were turned on its feet.</summary>
    static (float From, float To) Span(SceneObject[] products, Vector3 way, float turned)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(turned));
        var seen = Vector3.Transform(way, Quaternion.Inverse(turn));
        var reaches = products
            .Select(product => product.Get<BoxCollider>())
            .OfType<BoxCollider>()
            .Select(box =>
                (
                    Middle: Vector3.Dot(box.Object.Position + Vector3.Transform(box.Middle - box.Object.Position, turn), way),
                    Half: box.Reach(seen)
                )
            )
            .ToList();
        return reaches.Count == 0
            ? default
            : (reaches.Min(reach => reach.Middle - reach.Half), reaches.Max(reach => reach.Middle + reach.Half));
    }

    /// <summary>Places that are taken stay free of copies; behind them the row goes on. Returns whether it meets a wall.</summary>
    /// <param name="first">From the product to the first place.</param>
    /// <param name="step">From each place to the next one.</param>
    bool StandRow(SceneObject source, Vector3 first, Vector3 step)
    {
        var (next, intoWall) = ((SceneObject?)null, false);
        // What stands on a table does not go on beside it, in the air.
        var borne = Standing.IsBorne(source);
        for (var i = 0; i < row.Count; i++)
        {
            if (next is null)
                (next = Add(source)).Turn(new Vector3(0, row.Turned, 0));
            next.Position = source.Position + first + step * i;
            intoWall |= !Standing.IsInside(next, bench.Room);
            if (!IsFree(next) || borne && !Standing.IsBorne(next))
                continue;
            copiedObjects.Add(next);
            next = null;
        }
        next?.DestroyNow();
        return intoWall;
    }

    bool IsFree(SceneObject product) => Standing.IsFree(product, bench.Room);

    /// <summary>On a wall the row ends where something is in the way.</summary>
    void HangRow(OnWall item, int way, float gap, int count)
    {
        if (bench.Room.PlaceOf(item) is not { } place)
            return;
        for (var i = 0; i < count; i++)
        {
            place = place with { X = place.X + way * (item.Extent.X + gap) };
            if (!IsFree(item, place))
                return;
            var copy = Add(item.Object);
            copy.Position = place.Point;
            copiedObjects.Add(copy);
        }
    }

    bool IsFree(OnWall item, WallPlace place) =>
        bench.Room.FreePlace(item, place, clear: true) is { } free
        && Math.Abs(free.X - place.X) < 1e-3f
        && Math.Abs(free.Y - place.Y) < 1e-3f;

    static SceneObject Add(SceneObject source)
    {
        var copy = ProductTwin.Of(source);
        source.Parent!.Children.Add(copy);
        return copy;
    }

    /// <summary>
    /// Each on its own feet, by 45 degrees or as many more as it takes: the row leaves them the room that they need, and none of them goes.
    /// False when they stay as they were.
    /// </summary>
    public bool RotateCopiedObjects()
    {
        if (copiedObjects is not [var one, ..] || one.Get<OnWall>() is not null)
            return false;
        var (stood, before) = (copiedObjects.Count, row);
        for (var turned = 45; turned < 360; turned += 45)
        {
            row = before with { Turned = (before.Turned + turned) % 360 };
            Make();
            if (copiedObjects.Count >= stood)
                return true;
        }
        row = before;
        Make();
        return false;
    }

    /// <summary>The copies stay, as one step of the history.</summary>
    public void Keep()
    {
        if (copiedObjects.Count == 0)
            return;
        var kept = copiedObjects.Where(copy => copy.Exists()).ToArray();
        copiedObjects.Clear();
        bench.History.AsOne(() =>
        {
            foreach (var copy in kept)
            {
                bench.Products.TellPlaced(copy);
                // A set counts its members, and goes with the last one.
                if (copy.Parent?.Get<ObjectProperties>() is { GroupedObject: true } set && copy.Get<ObjectProperties>()?.kodu is { } code)
                    set.GroupedObjects.Add(code);
            }
        });
        bench.History.Trying = false;
    }

    void Clear()
    {
        foreach (var copy in copiedObjects)
            if (copy.Exists())
                copy.DestroyNow();
        copiedObjects.Clear();
        bench.History.Trying = false;
    }

    /// <summary>
    /// Repeats the selected wall product to its right until the pieces, stretched a little, fill a length exactly. Returns why it cannot
    /// be. All in metres.
    /// </summary>
    /// <param name="overlap">By how much each piece covers the one before.</param>
    public string? Repeat(float length, float overlap)
    {
        if (group.Targets is not [var first] || first.Get<OnWall>() is not { } item || bench.Room.PlaceOf(item) is not { } place)
            return Texts.Of("Duvarda bir ürün seçin.", "Select a product on a wall.");
        if (overlap < 0 || overlap >= item.size.X)
            return Texts.Of("Bindirme üründen dar olmalı.", "The overlap has to be less than the product's width.");
        if (Math.Abs(item.Extent.X - item.size.X) > 1e-3f)
            return Texts.Of("Ürünü önce dik çevirin.", "Turn the product upright first.");
        var count = (int)(length / (item.size.X - overlap) + 1e-3f);
        if (count < 1)
            return Texts.Of("Uzunluk üründen kısa.", "The length is less than the product's width.");
        // An overlap that leaves a hair of each would fill the memory with pieces.
        if (count > TypedCount.Most)
            return Texts.Of(
                $"Bunun için {count} parça gerekir, en çok {TypedCount.Most} olabilir. Bindirmeyi azaltın.",
                $"This takes {count} pieces, and {TypedCount.Most} is the most. Type a smaller overlap."
            );
        var (width, left, before) = ((length + (count - 1) * overlap) / count, place.X - item.size.X / 2, Pose.Of(first));

        // The whole length has to be free, as for one product of that width.
        ProductSize.Set(first, length * 100, 0, 0);
        var free = IsFree(item, place with { X = left + length / 2 });
        if (!free)
        {
            ProductSize.Scale(first, before.Scale);
            return Texts.Of("Duvarda bu uzunluk için yer yok.", "The wall has no room for this length.");
        }
        Clear();
        ProductSize.Set(first, width * 100, 0, 0);
        for (var i = 0; i < count; i++)
        {
            var piece = i == 0 ? first : Add(first);
            piece.Position = (place with { X = left + width / 2 + i * (width - overlap) }).Point;
            if (i > 0)
                copiedObjects.Add(piece);
        }
        bench.History.AsOne(() =>
        {
            bench.Products.TellMoved(first, before);
            Keep();
        });
        return null;
    }
}
