using Engine;
using Newtonsoft.Json;

namespace Venmora.Backend.Showcases;

/// <summary>A product placed in a showcase.</summary>
public class SceneProduct : SceneRecord, IPlaced
{
    public int SceneId { get; set; }
    public int ProductId { get; set; }
    public string? ProductCode { get; set; }
    public string? ProductUrl { get; set; }
    public string? ProductTitle { get; set; }
    public int ObjectType { get; set; }
    public string? ClientObjectId { get; set; }
    public int PositionX { get; set; }
    public int PositionY { get; set; }
    public int PositionZ { get; set; }
    public int RotationX { get; set; }
    public int RotationY { get; set; }
    public int RotationZ { get; set; }
    public int RotationW { get; set; }
    public int ScaleX { get; set; }
    public int ScaleY { get; set; }
    public int ScaleZ { get; set; }
    public List<SceneProductTexture>? SceneProductTextures { get; set; }

    /// <summary>
    /// The product as the design had it that the showcase was made from, with what was chosen for it; not every server tells.
    /// </summary>
    public DesignObjectDTO? Placed { get; set; }

    [JsonIgnore]
    public Scene? Scene { get; set; }

    /// <summary>What was placed for this record.</summary>
    [JsonIgnore]
    public SceneObject? SceneObject { get; set; }
}

/// <summary>The texture of a part of a showcase's product.</summary>
public class SceneProductTexture
{
    public int Id { get; set; }
    public int? SceneProductId { get; set; }
    public string? ElementName { get; set; }

    /// <summary>Begins with the texture's code, up to the first blank.</summary>
    public string? MaterialAddress { get; set; }

    [JsonIgnore]
    public SceneProduct? SceneProduct { get; set; }
}
