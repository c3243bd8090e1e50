namespace Venmora.Backend.Tasks;

/// <summary>A task as it is sent for saving.</summary>
public class AddUpdateTask
{
    public Guid Id { get; set; }
    public string? Title { get; set; }
    public string? Description { get; set; }

    /// <summary>Ids of the assignees, joined by ",".</summary>
    public string? AssignedTo { get; set; }

    public DateTime StartDate { get; set; }
    public DateTime? DueDate { get; set; }
    public DateTime? CloseDate { get; set; }
    public int? TaskTypeId { get; set; }
    public int? TaskProcessTypeId { get; set; }
    public Guid? ParentTask { get; set; }
    public int TaskStateId { get; set; }
    public string? Result { get; set; }

    /// <summary>An existing task, opened for editing.</summary>
    public static AddUpdateTask From(Task task) => new()
    {
        Id = task.Id,
        Title = task.Title,
        Description = task.Description,
        StartDate = task.StartDate,
        DueDate = task.DueDate,
        TaskTypeId = task.TaskTypeId,
        TaskProcessTypeId = task.TaskProcessTypeId,
        TaskStateId = task.State,
        AssignedTo = string.Join(",", (task.Assigned ?? []).Select(assigned => assigned.Id))
    };

    public void Assign(EmployeeList employee) =>
        AssignedTo = string.IsNullOrEmpty(AssignedTo) ? employee.Id : AssignedTo + "," + employee.Id;

    public string ToJSON() => RecordJson.WriteCompact(this);
}
