namespace LocalServer.Packing;

/// <summary>What follows from a product's kind: where it hangs or stands, and the layers by which the program tells things apart.</summary>
static class Kinds
{
    /// <summary>Layers of whole products: usual ones, those that may stand on or under others, sets. Seats go under tables.</summary>
    const int Seats = 6,
        Tables = 7,
        Products = 8,
        Loose = 23,
        Sets = 24;

    /// <summary>
    /// Layers of parts. Those on one layer take a texture together, except on "alone"; the last two take only listed ones or none.
    /// </summary>
    const int Alone = 9,
        Bodies = 11,
        Fronts = 12,
        Worktops = 13,
        Fixed = 18,
        ListedOnly = 20;

    public const int Untouchable = 2,
        Handles = 17,
        Untinted = 31;

    public static bool OnWall(Product product) => product.Kind is "kitchenWall" or "hood" or "door" or "window" or "blind" or "wallDecor";

    public static bool NeedsHole(Product product) => product.Kind is "door" or "window";

    public static bool LeadsIndoors(Product product) => product is { Kind: "door", Category: not [_, "Giriş kapıları"] };

    public static int Layer(Product product) =>
        product switch
        {
            { Kind: "group" } => Sets,
            { Kind: "floor", Category: ["Dekorasyon", ..] or [_, "Halılar" or "Lambaderler ve masa lambaları"] } => Loose,
            { Category: [_, "Sandalyeler ve banklar"] } or { Code: "ofis_koltugu" or "puf_yuvarlak" or "bank_yatak" } => Seats,
            { Category: [_, "Yemek masaları" or "Adalar"] } or { Code: "calisma_masasi" or "makyaj_masasi" } => Tables,
            _ => Products,
        };

    public static bool CastsSoftShadow(Product product) =>
        !OnWall(product) && product.Kind is not ("ceiling" or "group" or "accessory") && product.SizeCm[1] > 3;

    public static int PartLayer(Product.Part part, int? property) =>
        (part.Takes, property) switch
        {
            ("listed", _) => ListedOnly,
            (not "object", _) => Fixed,
            (_, 14) => Bodies,
            (_, 23) => Fronts,
            (_, 37) => Worktops,
            _ when part.Node.Contains("_ici") => Bodies,
            _ when part.Node.StartsWith("kapak", StringComparison.Ordinal) || part.Node.StartsWith("cekmece", StringComparison.Ordinal) =>
                Fronts,
            _ => Alone,
        };

    public static bool IsHandle(Product.Part part) => part.Node.StartsWith("kulp", StringComparison.Ordinal);

    /// <summary>The handle of a kitchen unit with a single door: the designer puts it on the other side on request.</summary>
    public static Product.Part? HandleThatSwapsSides(Product product) =>
        product.Kind is "kitchenFloor" or "kitchenWall"
        && product.Parts.Where(IsHandle).ToList() is [{ Node: "kulp_sol" or "kulp_sag" } only]
            ? only
            : null;

    /// <summary>Models stand before the wall; the frames of doors and windows belong into it.</summary>
    public static float DepthInWall(Product product, ProductModel model) => NeedsHole(product) ? -model.Bounds(["kasa"]).Low.Z : 0;
}
