using LocalServer.Storage;

namespace LocalServer.Records;

/// <summary>A task that staff give each other.</summary>
class Assignment : Audited, IRecord
{
    public Guid Id { get; set; }
    public string? Title { get; set; }
    public string? Description { get; set; }

    /// <summary>Ids of people, joined by commas.</summary>
    public string? AssignedTo { get; set; }

    public DateTime StartDate { get; set; }
    public DateTime? DueDate { get; set; }
    public DateTime? CloseDate { get; set; }
    public int? TaskTypeId { get; set; }
    public int? TaskProcessTypeId { get; set; }
    public Guid? ParentTask { get; set; }
    public int State { get; set; }
    public string? Result { get; set; }

    object IRecord.Key => Id.ToString();
    object? IRecord.Owner => null;
}
