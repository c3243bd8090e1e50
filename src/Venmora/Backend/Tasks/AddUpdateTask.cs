using Newtonsoft.Json;

namespace Venmora.Backend.Tasks;

/// <summary>A task as it is sent for saving.</summary>
public class AddUpdateTask
{
    public Guid Id { get; set; }
    public string? Title { get; set; }
    public string? Description { get; set; }

    /// <summary>Ids of the assignees, joined by ",". A new task that is nobody's leaves them out.</summary>
    public string? AssignedTo => People.Count == 0 && Id == Guid.Empty ? null : string.Join(',', People.Select(person => person.Id));

    public DateTime StartDate { get; set; }
    public DateTime? DueDate { get; set; }
    public DateTime? CloseDate { get; set; }
    public int? TaskTypeId { get; set; }
    public int? TaskProcessTypeId { get; set; }
    public Guid? ParentTask { get; set; }
    public int TaskStateId { get; set; }
    public string? Result { get; set; }

    /// <summary>Who the task is for, in the order chosen.</summary>
    [JsonIgnore]
    public List<Assigned> People { get; private init; } = [];

    /// <summary>An existing task, opened for editing. What the editor does not show goes back as it came: the backend forgets what is not sent.</summary>
    public static AddUpdateTask From(Task task) => new()
    {
        Id = task.Id,
        Title = task.Title,
        Description = task.Description,
        StartDate = task.StartDate,
        DueDate = task.DueDate,
        CloseDate = task.CloseDate,
        TaskTypeId = task.TaskTypeId,
        TaskProcessTypeId = task.TaskProcessTypeId,
        ParentTask = task.ParentTask,
        TaskStateId = task.State,
        Result = task.Result,
        People = [.. task.Assigned ?? []]
    };

    /// <summary>Nobody is assigned twice.</summary>
    public void Assign(string? id, string? fullName)
    {
        if (!People.Exists(person => person.Id == id)) People.Add(new Assigned { Id = id, FullName = fullName });
    }

    public string ToJSON() => RecordJson.WriteCompact(this);
}
