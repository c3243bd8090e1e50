/*
 * Describes one wall of a room by its corner, size and texture; copying a project passes the walls
 * through RoomCalls.Numbered for the new room.
 */
namespace LocalServer.Records;

/// <summary>The wall that starts at this corner, in thousandths of a metre.</summary>
class Wall
{
    public int WallId { get; set; }
    public int CustomerRoomId { get; set; }
    public int DisplayOrder { get; set; }
    public int ProductId { get; set; }
    public int PositionX { get; set; }
    public int PositionY { get; set; }
    public int PositionZ { get; set; }
    /// <summary>
    /// A wall of 2.5 metres has the width 2500.
    /// </summary>
    public int Width { get; set; }
    public int Height { get; set; }
    public string? Notes { get; set; }
    public string? TextureCode { get; set; }
    public string? ObjectText { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
}
