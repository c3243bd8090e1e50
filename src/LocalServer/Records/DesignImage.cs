namespace LocalServer.Records;

/// <summary>A picture of a design, with the camera that it was taken from.</summary>
class DesignImage
{
    /// <summary>The note on the photo that a design is shown in front of.</summary>
    public const string Background = "R3D";

    public int RoomDesignId { get; set; }
    public string? Title { get; set; }
    public string? Notes { get; set; }
    public float PositionX { get; set; }
    public float PositionY { get; set; }
    public float PositionZ { get; set; }
    public float RotateX { get; set; }
    public float RotateY { get; set; }
    public float RotateZ { get; set; }
    public float FieldOfView { get; set; }
    public string? ImageUrl { get; set; }
    public DateTime CreateDate { get; set; }
}
