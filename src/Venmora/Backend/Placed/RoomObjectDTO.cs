/*
 * Ties the common record of a placed object to a room by CustomerRoomId; transform, product data,
 * selections and textures are all filled by the base constructor.
 */
using Engine;
using Venmora.Products;

namespace Venmora.Backend;

/// <summary>An object placed in a room outside its designs.</summary>
public class RoomObjectDTO : BaseRoomObject
{
    public RoomObjectDTO() { }

    public RoomObjectDTO(SceneObject? placed, CatalogSelection? choices)
        : base(placed, choices) { }

    public int CustomerRoomId { get; set; }
    public string? TextureCode { get; set; }
    public DateTime CreateDate { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
}
