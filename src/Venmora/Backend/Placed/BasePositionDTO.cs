using Engine;
using Newtonsoft.Json;

namespace Venmora.Backend;

public abstract class BasePositionDTO : BaseDTO, IPositioned
{
    public int ProductId { get; set; }
    public int PositionX { get; set; }
    public int PositionY { get; set; }
    public int PositionZ { get; set; }

    /// <summary>What the record was made from or applied to.</summary>
    [JsonIgnore]
    public SceneObject? SceneObject { get; set; }
}
