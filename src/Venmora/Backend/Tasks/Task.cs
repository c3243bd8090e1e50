/*
 * Holds a task as the backend describes it, with its assignees, subtasks and lookup records.
 * AddUpdateTask.From copies the editable members out of it, State becoming TaskStateId there, so a
 * member added here reaches the editor only when it is copied there too.
 */
using Newtonsoft.Json;

namespace Venmora.Backend.Tasks;

/// <summary>A task that staff assign to each other. Lists show the earliest due date first, after the tasks that have none.</summary>
public class Task : IComparable<Task>
{
    public Guid Id { get; set; }
    public string? Title { get; set; }
    public string? Description { get; set; }
    public string? AssignedTo { get; set; }

    /// <summary>
    /// StartDate and DueDate go through DayConverter, which the other dates here do not.
    /// </summary>
    [JsonConverter(typeof(DayConverter))]
    public DateTime StartDate { get; set; }

    [JsonConverter(typeof(DayConverter))]
    public DateTime? DueDate { get; set; }

    public DateTime? CloseDate { get; set; }
    public int? TaskTypeId { get; set; }
    public int? TaskProcessTypeId { get; set; }
    public Guid? ParentTask { get; set; }
    public int State { get; set; }
    public string? Result { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public string? CreatorIp { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? ModifierIp { get; set; }
    public List<Task>? Tasks { get; set; }
    public List<Assigned>? Assigned { get; set; }
    public Task? Task_ParentTask { get; set; }
    public TaskProcessType? TaskProcessType { get; set; }
    public TaskState? TaskState { get; set; }
    public TaskType? TaskType { get; set; }

    public string ToJSON() => RecordJson.WriteCompact(this);

    /// <summary>
    /// Nullable.Compare puts null before any date: none, 3 May, 9 May. Equal dates give 0, and so
    /// does a null task against one without a due date, so 0 does not mean the same task.
    /// </summary>
    public int CompareTo(Task? other) => Nullable.Compare(DueDate, other?.DueDate);
}

/// <summary>Someone a task is assigned to.</summary>
public class Assigned
{
    public string? Id { get; set; }
    public string? Title { get; set; }
    public string? Name { get; set; }
    public string? FullName { get; set; }
}
