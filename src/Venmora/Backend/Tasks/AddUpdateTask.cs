using Newtonsoft.Json;
using Venmora.Shell;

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
    public List<Assigned> People { get; private set; } = [];

    /// <summary>
    /// An existing task, opened for editing. What the editor does not show goes back as it came: the backend forgets what is not sent.
    /// </summary>
    public static AddUpdateTask From(Task task) =>
        new()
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
            People = [.. task.Assigned ?? []],
        };

    /// <summary>
    /// Takes over what somebody else has changed since the task was opened, except where this user has too. Gives the texts and days of his
    /// that would be lost so.
    /// </summary>
    public string[] Follow(AddUpdateTask opened, AddUpdateTask theirs)
    {
        T Latest<T>(Func<AddUpdateTask, T> of) => Equals(of(this), of(opened)) ? of(theirs) : of(this);
        string[] lost =
        [
            .. (
                (Func<AddUpdateTask, string?>[])
                    [task => task.Description, task => task.Title, task => Dates.Day(task.StartDate), task => Dates.Day(task.DueDate)]
            )
                .Where(text => text(theirs) is { Length: > 0 } && text(theirs) != text(opened) && text(theirs) != Latest(text))
                .Select(text => text(theirs)!),
        ];
        Title = Latest(task => task.Title);
        Description = Latest(task => task.Description);
        StartDate = Latest(task => task.StartDate);
        DueDate = Latest(task => task.DueDate);
        TaskTypeId = Latest(task => task.TaskTypeId);
        TaskProcessTypeId = Latest(task => task.TaskProcessTypeId);
        TaskStateId = Latest(task => task.TaskStateId);
        (CloseDate, ParentTask, Result) = (theirs.CloseDate, theirs.ParentTask, theirs.Result);
        People =
        [
            .. theirs.People.Where(person => IsFor(person) || !opened.IsFor(person)),
            .. People.Where(person => !theirs.IsFor(person) && !opened.IsFor(person)),
        ];
        return lost;
    }

    bool IsFor(Assigned person) => People.Exists(one => one.Id == person.Id);

    /// <summary>Whether somebody who reads both would take them for one.</summary>
    public bool SaysTheSame(AddUpdateTask other) => Words == other.Words;

    (string?, string, string, DateTime, DateTime?) Words => (Title, Description ?? "", AssignedTo ?? "", StartDate.Date, DueDate?.Date);

    public AddUpdateTask Copy()
    {
        var copy = (AddUpdateTask)MemberwiseClone();
        copy.People = [.. People];
        return copy;
    }

    /// <summary>Nobody is assigned twice.</summary>
    public void Assign(string? id, string? fullName)
    {
        if (!People.Exists(person => person.Id == id))
            People.Add(new Assigned { Id = id, FullName = fullName });
    }

    public string ToJSON() => RecordJson.WriteCompact(this);
}
