/*
 * Lookup records that a Task points to through TaskTypeId, TaskProcessTypeId and State; each can
 * list its tasks, which can point back, so walking both ways may go in circles.
 */
namespace Venmora.Backend.Tasks;

public class TaskType
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public int DueDate { get; set; }
    public List<Task>? Tasks { get; set; }
}

/// <summary>The process that a task is part of.</summary>
public class TaskProcessType
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public int DueDate { get; set; }
    public List<Task>? Tasks { get; set; }
}

public class TaskState
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public List<Task>? Tasks { get; set; }
}
