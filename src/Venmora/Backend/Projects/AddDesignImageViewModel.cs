namespace Venmora.Backend;

/// <summary>A picture of a room design. A background photo carries the pose of the camera that it fits.</summary>
public class AddDesignImageViewModel : BaseDTO
{
    public int RoomDesignId { get; set; }

    /// <summary>For a background photo the time when it was saved, in the device's own form.</summary>
    public string? Title { get; set; }

    /// <summary>"R3D" marks the background photo.</summary>
    public string? Notes { get; set; }

    public float PositionX { get; set; }
    public float PositionY { get; set; }
    public float PositionZ { get; set; }
    public float RotateX { get; set; }
    public float RotateY { get; set; }
    public float RotateZ { get; set; }
    public string? ImageUrl { get; set; }
}
