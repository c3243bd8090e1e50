using System.Numerics;
using Newtonsoft.Json;

namespace Venmora.Backend.Showcases;

/// <summary>A furnished room to start from.</summary>
public class Scene : SceneRecord
{
    public int SceneType { get; set; }
    public int RoomTypeId { get; set; }
    public string? Title { get; set; }
    public string? Notes { get; set; }
    public string? FloorTextureCode { get; set; }
    public string? CeilingTextureCode { get; set; }
    public string? ImageUrl { get; set; }
    public List<SceneImage>? SceneImages { get; set; }
    public List<SceneProduct>? SceneProducts { get; set; }

    /// <summary>In the order of the room's walls.</summary>
    public List<SceneWall>? SceneWalls { get; set; }

    /// <summary>How the textures of floor and ceiling lie, and the members of sets; not every server tells.</summary>
    public List<DesignObjectDTO>? SceneSurfaces { get; set; }

    [JsonIgnore]
    public RoomTypeDTO? RoomType { get; set; }

    public List<Vector3> WallsToVector() => [.. (SceneWalls ?? []).Select(wall => wall.PositionToVector())];
}

/// <summary>A row of the showcase lists.</summary>
public class SceneList
{
    public int Id { get; set; }
    public int SceneType { get; set; }
    public int RoomTypeId { get; set; }
    public string? Title { get; set; }
    public string? ImageUrl { get; set; }
}
