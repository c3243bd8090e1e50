/*
 * Holds a picture's name, its camera pose and who created and changed it; the pose is in nullable
 * doubles, where AddDesignImageViewModel has plain floats, so a copy between them must narrow the
 * values and decide what null becomes.
 */
namespace Venmora.Backend;

/// <summary>A picture of a room design with its history on the backend.</summary>
public class RoomDesignImage
{
    public int Id { get; set; }
    public int RoomDesignId { get; set; }
    public string? Title { get; set; }
    public string? Notes { get; set; }
    /// <summary>
    /// Spelled with a z, unlike PositionX in AddDesignImageViewModel, so copying by equal names
    /// would miss these three.
    /// </summary>
    public double? PozitionX { get; set; }
    public double? PozitionY { get; set; }
    public double? PozitionZ { get; set; }
    public double? RotateX { get; set; }
    public double? RotateY { get; set; }
    public double? RotateZ { get; set; }
    public string? ImageUrl { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public string? CreatorIp { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? ModifierIp { get; set; }
}
