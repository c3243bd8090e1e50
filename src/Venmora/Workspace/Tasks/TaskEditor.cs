/*
 * Asks for everything about a task, whether it is new or being changed. The constructor builds the
 * fields and passes each edit on to TaskOperations, whose NewTask holds the chosen values; the
 * editor itself keeps only the inputs, their errors and whether it creates. Show fills the form
 * from a task without counting that as an edit. Before sending, Check converts the dates again,
 * looks for errors field by field and leaves the last word to the people field.
 */
using Engine;
using Venmora.Backend;
using Venmora.Backend.Tasks;
using Venmora.Shell;
using Task = Venmora.Backend.Tasks.Task;

namespace Venmora.Workspace;

/// <summary>"CreateTaskPanel": what is asked about a task, new or not.</summary>
public sealed class TaskEditor : Component
{
    readonly TaskOperations tasks;
    readonly Text header,
        save;
    readonly TextInput title,
        description,
        start,
        due;
    readonly Field titleField,
        startField,
        dueField;
    /// <summary>
    /// Decides only the wording of the header and the save button; it is set in Show and read again
    /// whenever the language changes.
    /// </summary>
    bool creates;

    public TaskEditor(TaskOperations tasks)
    {
        this.tasks = tasks;
        SceneObject Choice(string name, (string Turkish, string English) records, string address, Action<int> chosen, out PlaceList list)
        {
            // The local variable is needed besides the out parameter, because a lambda cannot
            // capture an out parameter.
            var choice = list = new PlaceList
            {
                Places = records,
                Hint = ("Seçin", "Choose"),
                Ask = () => QVSConnectionPool.Client.Get(address),
            };
            choice.Chosen += () => chosen(choice.Id);
            return new SceneObject(name, new Dropdown(), choice);
        }
        var titleObject = Ui.Field("", Ui.Input("Title").Says("Örn. Vitrini yenile", "E.g. renew the shop window").Keep(out title))
            .Says("Başlık", "Title")
            .Keep(out titleField);
        var descriptionObject = Ui.Field("", Ui.Input("Description", height: 128).Keep(out description)).Says("Açıklama", "Description");
        var startObject = Ui.Field("", Ui.Input("StartDate").Says("gg.aa.yyyy", "dd.mm.yyyy").Keep(out start))
            .Says("Başlangıç", "Start")
            .Keep(out startField);
        var dueObject = Ui.Field("", Ui.Input("DueDate").Says("gg.aa.yyyy", "dd.mm.yyyy").Keep(out due))
            .Says("Son gün (isteğe bağlı)", "Due (optional)")
            .Keep(out dueField);
        // The three choices look up NewTask when something is chosen, not now, so they write to
        // whichever task is being edited at that moment.
        var type = Choice(
            "TaskType",
            ("Görev Tipleri", "Task Types"),
            QVS_URL.GET_TASKTYPES,
            id => tasks.NewTask.TaskTypeId = id,
            out var types
        );
        var process = Choice(
            "TaskProcess",
            ("Görev İşlemleri", "Task Process Types"),
            QVS_URL.GET_TASKPROCESSTYPES,
            id => tasks.NewTask.TaskProcessTypeId = id,
            out var processTypes
        );
        var state = Choice(
            "TaskState",
            ("Görev Durumları", "Task States"),
            QVS_URL.GET_TASKSTATES,
            id => tasks.NewTask.TaskStateId = id,
            out var states
        );
        (Types, ProcessTypes, States) = (types, processTypes, states);
        // Has to exist before the column of words is put together, which takes its object.
        People = new PeopleField(tasks);

        description.Lines = true;
        // Typing takes back the complaint about a missing title at once; Check sets it again if
        // the title is still blank.
        title.Changed += text =>
        {
            titleField.Error = "";
            tasks.SetTaskTitle(text);
        };
        description.Changed += tasks.SetTaskDescription;
        // The dates are passed on by Edited, not by Changed as title and description are. Check
        // converts both once more, so sending does not hinge on this event having come.
        start.Edited += tasks.ConvertToSystemStartDate;
        due.Edited += tasks.ConvertToSystemDueDate;

        var words = Ui.Column("Words", 16, titleObject, descriptionObject, People.Object).Sized(width: 270, grow: 3);
        // The buttons stay where they are while the list of colleagues opens.
        var details = Ui.Column(
                "Details",
                16,
                startObject,
                dueObject,
                Ui.Field("", type).Says("Tür", "Type"),
                Ui.Field("", process).Says("Süreç", "Process"),
                Ui.Field("", state).Says("Durum", "State"),
                Ui.Gap(8),
                FormPanel.Buttons(
                    Ui.Button("Cancel", "", clicked: tasks.OpenTaskListPanel).Says("Vazgeç", "Cancel"),
                    Ui.Button("AddUpdateButton", "-", ButtonKind.Primary, clicked: tasks.AddTask).Keep(out SceneObject button)
                )
            )
            .Sized(width: 200, grow: 2);
        var content = Ui.Flow("Fields", 32, words, details).BesideBar();
        // Kept because the button's words change between creating and updating; the "-" it was
        // made with is replaced by SayWhatFor.
        save = button.FirstBelow<Text>()!;
        // Nothing needs the new object by name: this component is part of it, so it stays
        // reachable through Object. It starts hidden.
        _ = new SceneObject(
            "CreateTaskPanel",
            this,
            new InputForm(),
            new ClosesOnEscape { Close = tasks.OpenTaskListPanel },
            new Column { Spacing = 16 }
        )
        {
            Rect = { Grow = 1 },
        }
            .With(
                Ui.Label("TaskHeaderText", "", TextStyle.Headline).Keep(out header),
                new SceneObject("View", new ScrollView { RoomAtEnd = 24, Overhang = 6 }) { Rect = { Grow = 1 }, Children = { content } }
            )
            .Hidden();
    }

    public PlaceList Types { get; }
    public PlaceList ProcessTypes { get; }
    public PlaceList States { get; }
    public PeopleField People { get; }

    protected override void OnEnabled()
    {
        // The language may have changed while the editor was closed and not listening, so the
        // words are also set directly on each opening.
        Translation.Changed += SayWhatFor;
        SayWhatFor();
        Object.World!.Interface.Focus = title.Object;
    }

    /// <summary>
    /// The counterpart to the subscription in OnEnabled; without it each opening would add another
    /// handler.
    /// </summary>
    protected override void OnDisabled() => Translation.Changed -= SayWhatFor;

    /// <summary>
    /// These two texts depend on the creates flag as well as the language, so they are written here
    /// and not with Says like the fixed labels.
    /// </summary>
    void SayWhatFor()
    {
        header.Content = creates ? Texts.Of("Görev Oluşturma", "Create Task") : Texts.Of("Görev Güncelleme", "Update Task");
        save.Content = creates ? Texts.Of("Görev Ata", "Assign Task") : Texts.Of("Güncelle", "Update");
    }

    /// <param name="from">The task as the server knows it; none for a new one.</param>
    public void Show(AddUpdateTask task, Task? from, bool creates)
    {
        // Must be set before SayWhatFor, which picks the words by it.
        this.creates = creates;
        SayWhatFor();
        // All four inputs are set quietly, so that filling the form is not reported to
        // TaskOperations as the user's edits.
        title.SetQuietly(task.Title ?? "");
        description.SetQuietly(task.Description ?? "");
        start.SetQuietly(Dates.Day(task.StartDate));
        due.SetQuietly(Dates.Day(task.DueDate));
        // The quiet setting above does not run the handlers that clear errors, so complaints left
        // from the task shown before are removed here.
        titleField.Error = startField.Error = dueField.Error = "";
        // Each list gets the chosen id together with the title the server gave for it; for a new
        // task there is no such title and null is passed.
        Types.Show(task.TaskTypeId, from?.TaskType?.Title);
        ProcessTypes.Show(task.TaskProcessTypeId, from?.TaskProcessType?.Title);
        // A state id of 0 counts as no state and is passed as null, while 3 stays 3.
        States.Show(task.TaskStateId == 0 ? null : task.TaskStateId, from?.TaskState?.Title);
        People.Show(task.People);
    }

    /// <summary>Read a typed date, or say beside its field why that cannot be done.</summary>
    public DateTime? ReadStartDate(string text) => Read(startField, text);

    public DateTime? ReadDueDate(string text) => Read(dueField, text);

    /// <summary>
    /// A readable day clears the field's error, and an unreadable text puts the words of
    /// Dates.Refusal there. Check goes by the error and not by the null, so a text for which the
    /// refusal is empty does not stop the task.
    /// </summary>
    static DateTime? Read(Field field, string text)
    {
        var day = Dates.ReadDay(text);
        field.Error = day is null ? Dates.Refusal(text) : "";
        return day;
    }

    /// <summary>
    /// Whether the task can be sent as it stands; if not, the keyboard goes to what is wrong. Tasks cannot be removed, so none is made
    /// without a title.
    /// </summary>
    public bool Check()
    {
        // What stands in the date fields now is converted before the errors are looked at, so a
        // date typed just before the press is not missed.
        tasks.ConvertToSystemStartDate(start.Text);
        tasks.ConvertToSystemDueDate(due.Text);
        titleField.Error = string.IsNullOrWhiteSpace(title.Text) ? Texts.Of("Ne yapılacağını yazın.", "Write what is to be done.") : "";
        // The order decides where the keyboard goes: with a good title and two bad dates, the
        // start date gets it.
        var wrong = ((Field Field, TextInput Input)[])[(titleField, title), (startField, start), (dueField, due)];
        // When nothing is wrong, Find returns a default pair whose Input is null, so the pattern
        // does not match and the people field decides the result.
        if (Array.Find(wrong, one => one.Field.Error.Length > 0).Input is not { } first)
            return People.Check();
        Object.World!.Interface.Focus = first.Object;
        return false;
    }
}
