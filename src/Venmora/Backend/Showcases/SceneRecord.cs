namespace Venmora.Backend.Showcases;

/// <summary>The history that every part of a showcase carries.</summary>
public abstract class SceneRecord
{
    public int Id { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public string? CreatorIp { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? ModifierIp { get; set; }
}
