using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>A picture of a room design. A background photo carries the pose of the camera that it fits.</summary>
public class AddDesignImageViewModel : BaseDTO
{
    public int RoomDesignId { get; set; }

    /// <summary>
    /// For a background photo the time when it was saved. It counts only while that is later than the design's last change.
    /// </summary>
    public string? Title { get; set; }

    /// <summary>"R3D" marks the background photo.</summary>
    public string? Notes { get; set; }

    public float PositionX { get; set; }
    public float PositionY { get; set; }
    public float PositionZ { get; set; }
    public float RotateX { get; set; }
    public float RotateY { get; set; }
    public float RotateZ { get; set; }

    /// <summary>The height of the photo's view in degrees; 0 stands for the usual one.</summary>
    public float FieldOfView { get; set; }

    public string? ImageUrl { get; set; }

    /// <summary>Only in files of this device: where what was painted on the photo is kept; empty for nothing.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string? Painted { get; set; }
}
