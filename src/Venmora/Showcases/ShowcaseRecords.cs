/*
 * Turns a Scene into a room record and a design record that the designer can show without anything
 * having been saved. ShowcaseRequest.Fetch calls Of once the scene has been read, and works out
 * from the pair which packages to load. Of hands walls, products, surfaces and at most one photo
 * to the small converters below it, which keep no state. Lists that are missing become empty ones,
 * and missing wall and photo numbers become zero.
 */
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Workspace;

namespace Venmora.Showcases;

/// <summary>
/// A showcase as the records of a room and a design that nobody has saved yet, which the designer puts up like any others.
/// </summary>
static class ShowcaseRecords
{
    /// <summary>
    /// Select passes each wall's index to WallOf as its place. Placed products come first in the
    /// one product list and the surfaces after them; both end up as the same kind of record.
    /// </summary>
    public static (CustomerRoomDTO Room, RoomDesignDTO Design) Of(Scene scene) =>
        (
            new CustomerRoomDTO
            {
                RoomTypeId = scene.RoomTypeId,
                Description = RoomKinds.NameOf(scene.RoomTypeId),
                CustomerRoomWalls = [.. (scene.SceneWalls ?? []).Select(WallOf)],
            },
            new RoomDesignDTO
            {
                Title = scene.Title,
                Description = scene.Notes,
                FloorTextureCode = scene.FloorTextureCode,
                CeilingTextureCode = scene.CeilingTextureCode,
                CustomerRoomProducts = [.. (scene.SceneProducts ?? []).Select(ProductOf), .. (scene.SceneSurfaces ?? []).Select(New)],
                RoomDesignImages = [.. (scene.SceneImages ?? []).Take(1).Select(PhotoOf)],
            }
        );

    /// <summary>
    /// A wall without a DisplayOrder takes its index in the list, so the third one gets 2. Called
    /// on its own, without a place, the method falls back to 0.
    /// </summary>
    public static RoomWallDTO WallOf(SceneWall wall, int place = 0) =>
        new()
        {
            DisplayOrder = wall.DisplayOrder ?? place,
            Width = wall.Width ?? 0,
            Height = wall.Height ?? 0,
            Notes = wall.Notes,
            TextureCode = wall.TextureCode,
            ObjectText = wall.ObjectText,
            PositionX = wall.PositionX ?? 0,
            PositionY = wall.PositionY ?? 0,
            PositionZ = wall.PositionZ ?? 0,
        };

    /// <summary>
    /// Where the product carries a Placed record, a copy of that is the whole answer and the other
    /// fields of the product are ignored. Otherwise the record is put together field by field, and
    /// a product with Id 12 and no ClientObjectId is named "ObjectItem12".
    /// </summary>
    public static DesignObjectDTO ProductOf(SceneProduct product) =>
        product.Placed is { } placed
            ? New(placed)
            : new DesignObjectDTO
            {
                ProductId = product.ProductId,
                ProductCode = product.ProductCode,
                ProductUrl = product.ProductUrl,
                ProductTitle = product.ProductTitle,
                ObjectType = product.ObjectType,
                // Parts are found by the names of those that they belong to.
                ClientObjectId = string.IsNullOrEmpty(product.ClientObjectId) ? $"ObjectItem{product.Id}" : product.ClientObjectId,
                PositionX = product.PositionX,
                PositionY = product.PositionY,
                PositionZ = product.PositionZ,
                RotationX = product.RotationX,
                RotationY = product.RotationY,
                RotationZ = product.RotationZ,
                RotationW = product.RotationW,
                ScaleX = product.ScaleX,
                ScaleY = product.ScaleY,
                ScaleZ = product.ScaleZ,
                CustomerRoomProductTextures =
                [
                    .. (product.SceneProductTextures ?? []).Select(texture => new CustomerRoomProductTexture
                    {
                        ElementName = texture.ElementName,
                        MaterialAddress = texture.MaterialAddress,
                    }),
                ],
            };

    /// <summary>The design that it came from keeps its own.</summary>
    static DesignObjectDTO New(DesignObjectDTO placed)
    {
        // The ids are cleared on the twin, not on the record handed in. Zero ids and no creator
        // keep the new record from pointing at the design it was taken from.
        var own = placed.Twin();
        (own.Id, own.RoomDesignId, own.CreatorId) = (0, 0, null);
        return own;
    }

    /// <summary>
    /// Missing numbers become 0 before the cast to float. That goes for FieldOfView too, so a photo
    /// without one arrives with 0 and not with some usual angle.
    /// </summary>
    static AddDesignImageViewModel PhotoOf(SceneImage photo) =>
        new()
        {
            // Nobody has changed the room since: the photo always counts.
            Notes = Repository.PhotoNote,
            Title = Repository.Always,
            ImageUrl = photo.ImageUrl,
            PositionX = (float)(photo.PositionX ?? 0),
            PositionY = (float)(photo.PositionY ?? 0),
            PositionZ = (float)(photo.PositionZ ?? 0),
            RotateX = (float)(photo.RotateX ?? 0),
            RotateY = (float)(photo.RotateY ?? 0),
            RotateZ = (float)(photo.RotateZ ?? 0),
            FieldOfView = (float)(photo.FieldOfView ?? 0),
        };
}
