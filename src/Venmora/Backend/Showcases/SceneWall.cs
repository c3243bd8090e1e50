using System.Numerics;
using Newtonsoft.Json;

namespace Venmora.Backend.Showcases;

public class SceneWall : SceneRecord
{
    public int SceneId { get; set; }
    public int? DisplayOrder { get; set; }
    public int? Width { get; set; }
    public int? Height { get; set; }
    public string? Notes { get; set; }
    public string? TextureCode { get; set; }
    public int? PositionX { get; set; }
    public int? PositionY { get; set; }
    public int? PositionZ { get; set; }

    /// <summary>The wall's <see cref="ObjectText_RoomWall"/> as JSON; not every server tells.</summary>
    public string? ObjectText { get; set; }

    [JsonIgnore]
    public Scene? Scene { get; set; }

    /// <summary>The corner where the wall begins; a missing coordinate counts as 0.</summary>
    public Vector3 PositionToVector() => Thousandths.ToVector(PositionX ?? 0, PositionY ?? 0, PositionZ ?? 0);
}
