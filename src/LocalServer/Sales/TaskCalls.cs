/*
 * Serves tasks and the fixed lists of their types, processes and states. Tasks are answered
 * through Shown, which adds the assigned people and the titles in the language of the call. Adding
 * and updating both end in Save, which asks for staff. AssignedTo is one text of person ids with
 * commas between them, and IsFor tells by it whether a task is somebody's own.
 */
using LocalServer.Accounts;
using LocalServer.Http;
using LocalServer.Records;

namespace LocalServer.Sales;

static class TaskCalls
{
    record Named(int Id, string Title);

    record Choice(int Id, string Turkish, string English)
    {
        public Named In(string language) => new(Id, language == "TR" ? Turkish : English);
    }

    /// <summary>
    /// Save copies all of this but Id, so an update has to send the whole task: a Description left
    /// out replaces the stored one with null.
    /// </summary>
    record SentTask(
        Guid Id,
        string? Title,
        string? Description,
        string? AssignedTo,
        DateTime StartDate,
        DateTime? DueDate,
        DateTime? CloseDate,
        int? TaskTypeId,
        int? TaskProcessTypeId,
        Guid? ParentTask,
        int TaskStateId,
        string? Result
    );

    /// <summary>
    /// Tasks store only the Id of an entry, here and in the two lists below. An Id that changes its
    /// meaning would change it for stored tasks too, and one that is taken out shows as null.
    /// </summary>
    static readonly Choice[] types =
    [
        new(1, "Ölçü alma", "Measuring"),
        new(2, "Teklif", "Offer"),
        new(3, "Müşteri görüşmesi", "Customer meeting"),
        new(4, "Üretim", "Production"),
        new(5, "Montaj", "Assembly"),
        new(6, "Servis", "Service"),
    ];

    static readonly Choice[] processes =
    [
        new(1, "Satış", "Sales"),
        new(2, "Üretim", "Production"),
        new(3, "Teslimat", "Delivery"),
        new(4, "Satış sonrası", "After sales"),
    ];

    /// <summary>
    /// The first entry is the state that Save gives to a task sent without one, so its place
    /// matters.
    /// </summary>
    static readonly Choice[] states =
    [
        new(1, "Yeni", "New"),
        new(2, "Devam ediyor", "Under way"),
        new(3, "Müşteri bekleniyor", "Waiting for the customer"),
        new(4, "Tamamlandı", "Done"),
    ];

    public static void Map(Api api)
    {
        api.Get("/api/Task/MyTaskList", call =>
            call.Store.All<Assignment>().Where(task => IsFor(task, call.Caller.Id)).Select(task => Shown(call, task))
        );
        api.Get("/api/Task/AllTaskList", call =>
        {
            call.Caller.MustBeStaff();
            return call.Store.All<Assignment>().Select(task => Shown(call, task));
        });
        api.Get("/api/Task/get/{id}", call => Shown(call, Task(call, call.Text("id"))));
        api.Get("/api/Task/TaskTypes", call => types.Select(choice => choice.In(call.Language)));
        api.Get("/api/Task/TaskProcessTypes", call => processes.Select(choice => choice.In(call.Language)));
        api.Get("/api/Task/TaskStates", call => states.Select(choice => choice.In(call.Language)));
        // The Id that was sent is not used; the task gets a new one.
        api.Post<SentTask>("/api/Task/add", (call, sent) => Save(call, new Assignment { Id = Guid.NewGuid() }, sent));
        // The task is looked up before Save runs, so an unknown id ends as not found.
        api.Post<SentTask>("/api/Task/update", (call, sent) => Save(call, Task(call, sent.Id.ToString()), sent));
    }

    /// <summary>
    /// Compares whole ids, so a task for "12" is not one for "1".
    /// </summary>
    static bool IsFor(Assignment task, string personId) => AssigneesOf(task).Contains(personId);

    /// <summary>
    /// Blanks and empty pieces drop out: "a, ,b" gives "a" and "b", and null gives an empty array.
    /// </summary>
    static string[] AssigneesOf(Assignment task) =>
        (task.AssignedTo ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    static Assignment Task(Call call, string id)
    {
        // Whoever the task is assigned to may read it; anybody else has to be staff.
        var task = call.Store.Find<Assignment>(id) ?? throw Failure.NotFound("task");
        if (!IsFor(task, call.Caller.Id))
            call.Caller.MustBeStaff();
        return task;
    }

    static object Save(Call call, Assignment task, SentTask sent)
    {
        // Needed for updates as well, as Task also lets through people who are merely assigned.
        call.Caller.MustBeStaff();
        task.Title = sent.Title;
        task.Description = sent.Description;
        task.AssignedTo = sent.AssignedTo;
        task.StartDate = sent.StartDate;
        task.DueDate = sent.DueDate;
        task.CloseDate = sent.CloseDate;
        task.TaskTypeId = sent.TaskTypeId;
        task.TaskProcessTypeId = sent.TaskProcessTypeId;
        task.ParentTask = sent.ParentTask;
        task.State = sent.TaskStateId == 0 ? states[0].Id : sent.TaskStateId;
        task.Result = sent.Result;
        // A creator shows that the task has been saved before, so an update keeps it and only
        // records the change.
        if (task.CreatorId is null)
            task.Created(call.Caller);
        else
            task.Changed(call.Caller);
        call.Store.Put(task);
        return Shown(call, task);
    }

    /// <summary>
    /// Assigned is a deferred query: people are looked up when the answer is enumerated, so the
    /// store must still be usable then. Ids without a Person are left out, as OfType drops nulls.
    /// </summary>
    static object Shown(Call call, Assignment task) =>
        new
        {
            task.Id,
            task.Title,
            task.Description,
            task.AssignedTo,
            task.StartDate,
            task.DueDate,
            task.CloseDate,
            task.TaskTypeId,
            task.TaskProcessTypeId,
            task.ParentTask,
            task.State,
            task.Result,
            task.CreateDate,
            task.CreatorId,
            task.ModifyNr,
            task.ModifyDate,
            task.ModifierId,
            Assigned = AssigneesOf(task)
                .Select(call.Store.Find<Person>)
                .OfType<Person>()
                .Select(person => new
                {
                    person.Id,
                    Name = person.FirstName,
                    person.FullName,
                }),
            TaskType = types.FirstOrDefault(type => type.Id == task.TaskTypeId)?.In(call.Language),
            TaskProcessType = processes.FirstOrDefault(process => process.Id == task.TaskProcessTypeId)?.In(call.Language),
            TaskState = states.FirstOrDefault(state => state.Id == task.State)?.In(call.Language),
        };
}
