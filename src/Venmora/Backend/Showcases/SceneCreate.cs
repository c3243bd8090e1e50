namespace Venmora.Backend.Showcases;

/// <summary>Publishes a room design as a showcase.</summary>
public class SceneCreate
{
    public int RoomDesignId { get; set; }
    public string? Title { get; set; }

    public string ToJSON() => RecordJson.WriteCompact(this);
}
