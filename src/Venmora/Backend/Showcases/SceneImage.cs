using Newtonsoft.Json;

namespace Venmora.Backend.Showcases;

/// <summary>A background photo with the pose of the camera that it fits.</summary>
public class SceneImage : SceneRecord
{
    public int SceneId { get; set; }
    public double? PositionX { get; set; }
    public double? PositionY { get; set; }
    public double? PositionZ { get; set; }
    public double? RotateX { get; set; }
    public double? RotateY { get; set; }
    public double? RotateZ { get; set; }

    /// <summary>The height of the photo's view in degrees; absent for the usual one.</summary>
    public double? FieldOfView { get; set; }

    public string? ImageUrl { get; set; }

    [JsonIgnore]
    public Scene? Scene { get; set; }
}
