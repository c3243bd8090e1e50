using LocalServer.Records;
using LocalServer.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace LocalServer.Sales;

/// <summary>Turns a design into a room that can be opened without its project.</summary>
static class ShowcaseMaker
{
    /// <summary>
    /// What stands first in the address of a part that lies inside another product: this, its owner, its package, its name.
    /// </summary>
    const string InnerPart = "ConfigObject/";

    /// <summary>The same of what has no package: members of sets, and what designs tell of floor and ceiling.</summary>
    const string GroupMember = "NotDownloadable/";

    /// <summary>Materials that are no texture of the library: a colour alone, or a picture of the room itself.</summary>
    static readonly string[] noTextures = ["", "00", "WallTexture"];

    /// <summary>Where the state of a product, which only the program reads, names amounts.</summary>
    static readonly string[] prices = ["Prices", "Own", "ChoicePrices"];

    public static Showcase Make(RecordStore store, Room room, Design design, string? title)
    {
        var id = store.NextId<Showcase>();
        return new Showcase
        {
            Id = id,
            SceneType = 1,
            RoomTypeId = room.RoomTypeId,
            // The design's description stays with its customer and the staff.
            Title = title,
            FloorTextureCode = design.FloorTextureCode,
            CeilingTextureCode = design.CeilingTextureCode,
            ImageUrl = design.ImageUrl,
            SceneWalls = room.CustomerRoomWalls.ConvertAll(wall => new ShowcaseWall(
                wall.WallId,
                id,
                wall.DisplayOrder,
                wall.Width,
                wall.Height,
                wall.Notes,
                wall.TextureCode,
                wall.PositionX,
                wall.PositionY,
                wall.PositionZ,
                wall.ObjectText
            )),
            SceneSurfaces = design
                .CustomerRoomProducts.FindAll(placed => placed.ProductUrl?.StartsWith(GroupMember, StringComparison.Ordinal) == true)
                .ConvertAll(WithoutPrices),
            SceneProducts = design
                .CustomerRoomProducts.Where(placed =>
                    !string.IsNullOrEmpty(placed.ProductUrl) && !placed.ProductUrl.StartsWith(GroupMember, StringComparison.Ordinal)
                )
                .Select(placed => Product(id, placed, design))
                .ToList(),
            SceneImages = design
                .RoomDesignImages.Where(image => image.Notes == DesignImage.Background && image.CreateDate > design.ModifyDate)
                .TakeLast(1)
                .Select(image => new ShowcaseImage(
                    1,
                    id,
                    image.ImageUrl,
                    image.PositionX,
                    image.PositionY,
                    image.PositionZ,
                    image.RotateX,
                    image.RotateY,
                    image.RotateZ,
                    image.FieldOfView
                ))
                .ToList(),
        };
    }

    static ShowcaseProduct Product(int showcaseId, PlacedObject placed, Design design)
    {
        var (url, scale) = (placed.ProductUrl!, 1f);
        if (url.StartsWith(InnerPart, StringComparison.Ordinal))
        {
            // In a showcase the part stands by itself, so it takes over the scale of what it was inside.
            var pieces = url.Split('/');
            url = string.Join('/', pieces[2..^1]);
            scale = (design.CustomerRoomProducts.Find(owner => owner.ClientObjectId == pieces[1])?.ScaleX ?? 1000) / 1000f;
        }
        return new ShowcaseProduct(
            placed.Id,
            showcaseId,
            placed.ProductId,
            placed.ProductCode,
            url,
            placed.ProductTitle,
            placed.ObjectType,
            placed.ClientObjectId,
            placed.PositionX,
            placed.PositionY,
            placed.PositionZ,
            placed.RotationX,
            placed.RotationY,
            placed.RotationZ,
            placed.RotationW,
            (int)(placed.ScaleX * scale),
            (int)(placed.ScaleY * scale),
            (int)(placed.ScaleZ * scale),
            (placed.CustomerRoomProductTextures ?? []).Select(Texture).OfType<ShowcaseTexture>().ToList(),
            WithoutPrices(placed)
        );
    }

    /// <summary>
    /// What its customer was to pay is nobody else's business. Whoever opens the showcase gets the prices that hold for him.
    /// </summary>
    static PlacedObject WithoutPrices(PlacedObject placed)
    {
        JObject? state = null;
        try
        {
            state = JObject.Parse(placed.ObjectText ?? "");
        }
        catch (JsonException) { }
        foreach (var name in prices)
            state?.Remove(name);
        return placed with { Price = 0, SalesPrice = 0, ObjectText = state?.ToString(Formatting.None) };
    }

    /// <summary>In a showcase a part goes by its bare name, and a blank ends the texture code.</summary>
    static ShowcaseTexture? Texture(PartTexture texture)
    {
        var address = texture.MaterialAddress ?? "";
        var code = address.Split('|')[0];
        return noTextures.Contains(code)
            ? null
            : new ShowcaseTexture(texture.Id, texture.ProductId, (texture.ElementName ?? "").Split('|')[0], address.Replace('|', ' '));
    }
}
