using System.Numerics;
using Engine;
using Venmora.Backend.Sales;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>The compartments of a body, and where fittings go in them. Each is a child whose box says where it lies.</summary>
static class Compartments
{
    const string Left = "sol",
        Middle = "orta",
        MiddleLeft = "orta_sol",
        MiddleRight = "orta_sag",
        Right = "sag";
    static readonly string[] names = [Left, MiddleLeft, Middle, MiddleRight, Right];

    /// <summary>Metres by which rounding may make a fitting wider than its compartment.</summary>
    const float Tolerance = 0.001f;

    /// <summary>What lies lowest in a compartment stands so many metres above the body's own foot.</summary>
    const float Foot = 0.08f;

    /// <summary>These are made as wide as the compartment that they are put into.</summary>
    public static bool FillsItsOwn(SceneObject fitting) => fitting.Get<ObjectProperties>()?.kodu is "FGAK11" or "FGAK14";

    public static BoxCollider? Of(SceneObject body, string? name) =>
        string.IsNullOrEmpty(name) ? null : body.Child(name)?.Get<BoxCollider>();

    /// <summary>A body with two middles offers each of them. What is stored is the middle all the same.</summary>
    public static List<GetProductPropertySelectionList> Offered(List<GetProductPropertySelectionList> sides, SceneObject body) =>
        !HasTwoMiddles(body)
            ? sides
            :
            [
                .. sides.SelectMany(side =>
                    side.SelectionId != "N"
                        ? [side]
                        : new[] { MiddleLeft, MiddleRight }.Select(name => new GetProductPropertySelectionList
                        {
                            PropertyId = side.PropertyId,
                            SelectionId = name,
                            SelectionValue = side.SelectionValue,
                            SelectionText = NameOf(name),
                            PriceCalcualtionValue = side.PriceCalcualtionValue,
                        })
                ),
            ];

    static bool HasTwoMiddles(SceneObject body) =>
        Of(body, Middle) is null && Of(body, MiddleLeft) is not null && Of(body, MiddleRight) is not null;

    /// <summary>The body with the compartments: the product itself or, in a set, the one that the fittings stand in.</summary>
    public static SceneObject BodyOf(SceneObject product) =>
        !HasAny(product) && Fittings.Of(product).FirstOrDefault(HasAny) is { } body ? body : product;

    public static bool HasAny(SceneObject body) => names.Any(name => Of(body, name) is not null);

    /// <summary>The value that says where a fitting is. Members of a set say it by their place alone.</summary>
    public static string? ValueOf(SceneObject fitting, SceneObject body)
    {
        var name = fitting.Get<ObjectProperties>()?.aksesuarinBulunduguCollider;
        if (string.IsNullOrEmpty(name))
        {
            if (fitting.Parent == body)
                return null;
            var place = body.PointToLocal(fitting.Position);
            name = names.FirstOrDefault(name => Of(body, name) is { } room && Math.Abs(place.X - room.Centre.X) < room.Size.X / 2);
        }
        return name switch
        {
            Left => "L",
            Right => "R",
            Middle => "N",
            _ => name,
        };
    }

    public static string NameOf(string value) =>
        value switch
        {
            "L" => Texts.Of("Sol", "Left"),
            "R" => Texts.Of("Sağ", "Right"),
            MiddleLeft => Texts.Of("Orta sol", "Middle left"),
            MiddleRight => Texts.Of("Orta sağ", "Middle right"),
            _ => Texts.Of("Orta", "Middle"),
        };

    /// <summary>
    /// Puts a fitting on the left "L", on the right "R", into the middle "N" or into a compartment by its name. Returns why it cannot be.
    /// </summary>
    public static string? Put(SceneObject fitting, SceneObject body, string side)
    {
        var now = fitting.Get<ObjectProperties>()?.aksesuarinBulunduguCollider;
        string[] wishes = side switch
        {
            "L" => [Left],
            "R" => [Right],
            // Two halves take turns.
            "N" => now == MiddleLeft ? [Middle, MiddleRight, MiddleLeft] : [Middle, MiddleLeft, MiddleRight],
            _ => [side],
        };
        var found = wishes.Where(name => Of(body, name) is not null).ToArray();
        if (found.Any(name => PutInto(fitting, body, name)))
            return null;
        if (found.Length > 0)
            return Texts.Of("Ürünün boyutları bu göz için büyük.", "The product is too large for this compartment.");
        return side switch
        {
            "L" => Texts.Of("Sola yerleşim yapılamıyor.", "It cannot be placed on the left."),
            "R" => Texts.Of("Sağa yerleşim yapılamıyor.", "It cannot be placed on the right."),
            _ => Texts.Of("Ortaya yerleşim yapılamıyor.", "It cannot be placed in the middle."),
        };
    }

    /// <summary>Where a fitting is now, by the same letters; empty where nobody has said it.</summary>
    public static string SideOf(ObjectProperties fitting) =>
        fitting.aksesuarinBulunduguCollider switch
        {
            null or "" => "",
            Left => "L",
            Right => "R",
            _ => "N",
        };

    /// <summary>
    /// The first place of a new fitting: in the first compartment, as low as it may hang and above what is there already.
    /// </summary>
    public static void PutFirst(SceneObject fitting, SceneObject body)
    {
        var name = Of(body, Left) is not null ? Left : Middle;
        if (Of(body, name) is not { } place)
            return;
        if (FillsItsOwn(fitting))
            ProductSize.Set(fitting, place.Size.X * 100, 0, 0);
        fitting.Need<ObjectProperties>().aksesuarinBulunduguCollider = name;
        var (lowest, highest) = LimitsOf(fitting, body)!.Value;
        fitting.LocalPosition = place.Centre with { Y = lowest };
        foreach (var (low, high) in OthersBeside(fitting, body).OrderBy(other => other.Low))
        {
            var own = Reach(fitting);
            if (low < own.High - Tolerance && high > own.Low + Tolerance)
                fitting.LocalPosition += new Vector3(0, high - own.Low, 0);
        }
        // Where all is full the user sees it at the bottom and finds it a place.
        if (fitting.LocalPosition.Y > highest)
            fitting.LocalPosition = fitting.LocalPosition with { Y = lowest };
    }

    /// <summary>What the other fittings in its compartment take up.</summary>
    static IEnumerable<(float Low, float High)> OthersBeside(SceneObject fitting, SceneObject body)
    {
        static string? Place(SceneObject item) => item.Get<ObjectProperties>()?.aksesuarinBulunduguCollider;
        return Fittings.Of(body).Where(other => other != fitting && Place(other) == Place(fitting)).Select(Reach);
    }

    /// <summary>The compartment into which a ray leads, and how high there, in metres.</summary>
    public static (string Compartment, float Height)? MetBy(Ray ray, SceneObject body)
    {
        var from = body.PointToLocal(ray.Origin);
        var way = body.PointToLocal(ray.At(1)) - from;
        foreach (var name in names)
        {
            if (Of(body, name) is not { } place)
                continue;
            var at = from + way * ((place.Centre.Z - from.Z) / way.Z) - place.Centre;
            if (Math.Abs(at.X) < place.Size.X / 2 && Math.Abs(at.Y) < place.Size.Y / 2)
                return (name, at.Y + place.Centre.Y);
        }
        return null;
    }

    /// <summary>
    /// Its middle goes to that height, as far as its compartment lets it. Who points at where it would be if it stood on the ground, or on
    /// another fitting, wants it to stand there.
    /// </summary>
    public static void Lift(SceneObject fitting, SceneObject body, float height)
    {
        if (LimitsOf(fitting, body) is not var (lowest, highest))
            return;
        var (low, high) = Reach(fitting);
        float[] grounds = [low + lowest - fitting.LocalPosition.Y, .. OthersBeside(fitting, body).Select(other => other.High)];
        var foot = grounds
            .Where(ground => ground <= height && height < ground + high - low)
            .DefaultIfEmpty(height - (high - low) / 2)
            .Max();
        fitting.LocalPosition += new Vector3(0, foot - low, 0);
        fitting.LocalPosition = fitting.LocalPosition with { Y = Math.Max(lowest, Math.Min(fitting.LocalPosition.Y, highest)) };
    }

    static (float Low, float High) Reach(SceneObject fitting)
    {
        if (fitting.Get<BoxCollider>() is not { } box)
            return (fitting.LocalPosition.Y, fitting.LocalPosition.Y);
        var (middle, half) = (fitting.LocalPosition.Y + box.Centre.Y * fitting.LocalScale.Y, box.Size.Y * fitting.LocalScale.Y / 2);
        return (middle - half, middle + half);
    }

    static bool PutInto(SceneObject fitting, SceneObject body, string name)
    {
        if (Of(body, name) is not { } place || fitting.Get<ObjectProperties>() is not { } record)
            return false;
        if (FillsItsOwn(fitting))
            ProductSize.Set(fitting, place.Size.X * 100, 0, 0);
        if (ProductSize.Of(fitting).X / 100 > place.Size.X + Tolerance)
            return false;
        var (centre, height) = (place.Centre, fitting.LocalPosition.Y);
        if (fitting.Parent != body)
            centre = fitting.Parent!.PointToLocal(body.PointToWorld(centre));
        fitting.LocalPosition = centre with { Y = height };
        record.aksesuarinBulunduguCollider = name;
        return true;
    }

    /// <summary>How low and how high a fitting may hang in its compartment, in metres. Nothing when it is in none.</summary>
    public static (float Lowest, float Highest)? LimitsOf(SceneObject fitting, SceneObject body)
    {
        if (fitting.Get<ObjectProperties>() is not { } record || Of(body, record.aksesuarinBulunduguCollider) is not { } place)
            return null;
        var (room, own) = (place.Size.Y, ProductSize.Of(fitting).Y / 100);
        if (!record.aksesuarYukariAsagiKisitlamaVarMi)
            return (place.Object.Name == Right ? record.aksesuarMinY : Foot, room - own + Foot);
        var highest =
            record.aksesuarMaxYNegatifMi ? room - record.aksesuarMaxY + Foot
            : record.aksesuarMaxY != Foot ? record.aksesuarMaxY
            : record.aksesuarMinY == Foot ? Foot
            : room - own + Foot;
        return (record.aksesuarMinY, highest);
    }
}
