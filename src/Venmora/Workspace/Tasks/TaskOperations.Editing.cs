using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Tasks;
using Venmora.Shell;
using Task = Venmora.Backend.Tasks.Task;

namespace Venmora.Workspace;

public sealed partial class TaskOperations
{
    string asOpened = "";

    /// <summary>The task as the backend had it then.</summary>
    AddUpdateTask opened = new();

    /// <summary>The task as it was sent without an answer: the backend may have it.</summary>
    AddUpdateTask? unheard;

    HttpRequest? search;

    /// <summary>The task in the editor.</summary>
    public AddUpdateTask NewTask { get; private set; } = new();

    /// <summary>Whether the editor makes a new task.</summary>
    public bool CreateTask { get; private set; }

    public void OpenCreateTaskPanel(bool Create)
    {
        CreateTask = Create;
        ClearTextFields();
        ShowEditor(true);
    }

    public void ClearTextFields() => Edit(new AddUpdateTask { StartDate = DateTime.Today, DueDate = DateTime.Today }, null);

    public void OpenSelectedTask(Task Task)
    {
        OpenCreateTaskPanel(false);
        Edit(AddUpdateTask.From(Task), Task);
    }

    void Edit(AddUpdateTask task, Task? from)
    {
        NewTask = task;
        (asOpened, opened, unheard) = (task.ToJSON(), from is null ? new() : AddUpdateTask.From(from), null);
        CreateTaskPanel.Show(task, from, CreateTask);
    }

    public void SetTaskTitle(string Title) => NewTask.Title = Title;

    public void SetTaskDescription(string Description) => NewTask.Description = Description;

    /// <summary>Take a typed date into the task. One that cannot be read is refused, and the task keeps the one before.</summary>
    public void ConvertToSystemStartDate(string DateText)
    {
        if (CreateTaskPanel.ReadStartDate(DateText) is { } day)
            NewTask.StartDate = day;
    }

    /// <summary>A task may be due at no time.</summary>
    public void ConvertToSystemDueDate(string DateText)
    {
        if (string.IsNullOrWhiteSpace(DateText))
            NewTask.DueDate = null;
        else if (CreateTaskPanel.ReadDueDate(DateText) is { } day)
            NewTask.DueDate = day;
    }

    /// <summary>Looks for colleagues by a part of their name.</summary>
    public void GetEmployee(string SearchTerm)
    {
        search = null;
        // The server compares names without their blanks.
        var name = SearchTerm.Replace(" ", "");
        if (name.Length > 0)
            Run(Search(name));
    }

    IEnumerator Search(string name)
    {
        var request = search = QVSConnectionPool.Client.Get(QVS_URL.GET_EMPLOYEE, $"{name}");
        CreateTaskPanel.People.SaySearching();
        yield return request;
        // Another name has been typed since.
        if (request != search)
            yield break;
        if (request.Result<List<EmployeeList>>() is { } found)
            CreateTaskPanel.People.ShowFound(found);
        else
            CreateTaskPanel.People.SayFailed(request);
    }

    public void Assign(EmployeeList employee)
    {
        search = null;
        NewTask.Assign(employee.Id, employee.FullName);
        CreateTaskPanel.People.Show(NewTask.People);
    }

    public void AssignSelf() =>
        Assign(
            new EmployeeList
            {
                Id = QVSConnectionPool.UserID,
                FullName = $"{QVSConnectionPool.FirstName} {QVSConnectionPool.LastName}".Trim(),
            }
        );

    public void RemoveLastAssignment()
    {
        if (NewTask.People.Count > 0)
            RemoveAssignment(NewTask.People[^1]);
    }

    public void RemoveAssignment(Assigned person)
    {
        NewTask.People.Remove(person);
        CreateTaskPanel.People.Show(NewTask.People);
    }

    /// <summary>Saves the task of the editor. Until the server has it, everything stays as it was typed.</summary>
    public void AddTask()
    {
        if (CreateTaskPanel.Check())
            Errands.Follow(Run(Save()));
    }

    IEnumerator Save()
    {
        var client = QVSConnectionPool.Client;
        var (turkish, english) = CreateTask ? ("Görev oluşturuluyor", "Creating task") : ("Görev güncelleniyor", "Updating task");
        if (!CreateTask || unheard is not null)
        {
            // The backend takes whole tasks, so what others have written there meanwhile has to go along.
            var isMade = NewTask.Id != Guid.Empty;
            var asking = isMade ? client.Get(QVS_URL.GET_TASK, $"/{NewTask.Id}") : client.Get(QVS_URL.GET_ALLTASKS);
            yield return Overlay.WaitFor(asking, turkish, english);
            if (asking.Failed && !(isMade && asking.Status == 404))
            {
                TellFailed(asking);
                yield break;
            }
            if ((isMade ? asking.Result<Task>() : asking.Result<List<Task>>()?.Find(IsUnheard)) is { } stored)
            {
                // What this user has sent is nobody else's.
                if (IsUnheard(stored))
                    opened = unheard!;
                NewTask.Id = stored.Id;
                var overwritten = NewTask.Follow(opened, opened = AddUpdateTask.From(stored));
                CreateTaskPanel.Show(NewTask, stored, CreateTask);
                if (overwritten.Length > 0)
                {
                    var theirs = string.Join("”, “", overwritten);
                    Overlay.ShowError(
                        $"Bunu başka biri de değiştirdi. Onun yazdığı: “{theirs}”. Yeniden kaydederseniz sizinki kalır.",
                        $"Somebody else has changed this too, and wrote: “{theirs}”. If you save again, yours stays."
                    );
                    yield break;
                }
            }
        }
        var sent = "";
        HttpRequest Send() => client.PostJson(NewTask.Id == Guid.Empty ? QVS_URL.ADD_TASK : QVS_URL.UPDATE_TASK, sent = NewTask.ToJSON());
        var request = Send();
        yield return Overlay.WaitFor(request, turkish, english);
        if (request.Status == 404 && NewTask.Id != Guid.Empty)
        {
            // The backend doesn't know the task any more: it becomes a new one there.
            (NewTask.Id, CreateTask) = (Guid.Empty, true);
            yield return Overlay.WaitFor(request = Send(), turkish, english);
        }
        if (request.Failed)
        {
            if (request.NotReached())
                unheard = NewTask.Copy();
            TellFailed(request);
            yield break;
        }
        Overlay.DeActiveAll();
        asOpened = sent;
        OpenTaskListPanel();
        if (CreateTask)
            SayCreated();
        else
            Ui.Toast(Texts.Of("Görev güncellendi", "Task updated"));
    }

    /// <summary>The list that opens has only the user's own tasks: where he does not find the new one, he is led to it.</summary>
    void SayCreated()
    {
        var isOwn = NewTask.People.Exists(person => person.Id == QVSConnectionPool.UserID);
        Ui.Toast(
            NewTask.People.Count > 0
                ? Texts.Of("Görev oluşturuldu", "Successfully created task")
                : Texts.Of("Görev oluşturuldu, kimseye atanmadı", "Successfully created task, assigned to nobody"),
            action: isOwn ? "" : Texts.Of("Göster", "Show"),
            act: GetAllTasks,
            owner: TaskListPanel.Object
        );
    }

    bool IsUnheard(Task task) =>
        unheard is not null
        && QVSConnectionPool.UserID == (unheard.Id == Guid.Empty ? task.CreatorId : task.ModifierId)
        && AddUpdateTask.From(task).SaysTheSame(unheard);

    void TellFailed(HttpRequest request)
    {
        Log.Warning($"request error: {request.Error}");
        var (turkish, english) = CreateTask
            ? ("Görev oluşturulamadı.", "Creating task failed.")
            : ("Görev güncellenemedi.", "Updating task failed.");
        Overlay.ShowError(request.Failure($"{turkish} Yazdıklarınız duruyor.", $"{english} What you typed is still here."));
    }

    bool LosesSomething => CreateTaskPanel.Object.ShownInTree && NewTask.ToJSON() != asOpened;

    ClosingQuestion Closing =>
        field ??= new(
            Object.World!,
            () => LosesSomething,
            () =>
                (
                    Texts.Of("Görev kaydedilmedi", "The task was not saved"),
                    Texts.Of("Düzenlemeye dön", "Back to editing"),
                    Texts.Of("Kaydetmeden kapat", "Close without saving")
                )
        );

    protected override void OnEnabled() => Object.World!.MayClose += Closing.MayClose;

    protected override void OnDisabled() => Object.World!.MayClose -= Closing.MayClose;

    /// <summary>Whoever leaves the editor by mistake goes on where he was.</summary>
    void OfferToGoOn()
    {
        if (!LosesSomething)
            return;
        Ui.Toast(
            Texts.Of("Görev kaydedilmedi", "The task was not saved"),
            "task",
            action: Texts.Of("Düzenlemeye dön", "Back to editing"),
            act: () =>
            {
                if (!this.Exists() || !Need<PanelHandler>().TopMask.Shown)
                    return;
                Need<PanelHandler>().ClosePages();
                TaskPanel.Shown = true;
                ShowEditor(true);
            }
        );
    }
}
