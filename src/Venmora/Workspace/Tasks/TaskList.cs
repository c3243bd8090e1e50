/*
 * Builds the page that lists tasks and redraws its cards when the tasks or the available width
 * change. Picking a view, refreshing or retrying goes to TaskOperations, which calls back here:
 * Empty first, when a request starts, then Show or SayFailed once the answer is in. The view last
 * asked for and the tasks last shown are kept, so cards can be rebuilt without asking the server
 * again.
 */
using Engine;
using Venmora.Shell;
using Task = Venmora.Backend.Tasks.Task;

namespace Venmora.Workspace;

/// <summary>"TaskListPanel": one's own tasks, or everybody's.</summary>
public sealed class TaskList : Component
{
    readonly TaskOperations tasks;
    readonly SceneObject content;
    readonly Notice notice;
    readonly Toggle own,
        everybodys;
    /// <summary>
    /// Kept beyond Show because Fit has to rebuild the same cards when the width crosses the limit.
    /// </summary>
    List<Task> found = [];
    bool all,
        narrow;

    public TaskList(TaskOperations tasks)
    {
        this.tasks = tasks;
        content = new SceneObject("TaskListContent", new Column()).BesideBar();
        var view = new SceneObject("Tasks", new ScrollView { RoomAtEnd = 24, Overhang = 6 })
        {
            Rect = { Grow = 1 },
            Children = { content },
        };
        var warning = Notice.Make("Warning", view, out notice);
        // Segment 1 is everybody's tasks and segment 0 one's own, the same order in which the two
        // toggles are kept below.
        var views = Ui.Segments("Views", chosen => Load(chosen == 1), 0, "-", "-");
        views.Children[0].Says("Görevlerim", "My tasks").Keep(out own);
        views.Children[1].Says("Tüm görevler", "All tasks").Keep(out everybodys);
        _ = new SceneObject("TaskListPanel", this, new Column { Spacing = 16 }, new AdjustScreen { BySize = true, Arrange = _ => Fit() })
        {
            Rect = { Grow = 1 },
        }.With(
            Ui.Row(
                    "Head",
                    12,
                    Ui.Label("Title", "", TextStyle.Headline).Says("Görevler", "Tasks").Sized(grow: 1),
                    Ui.Button("NewTask", "", ButtonKind.Primary, "plus", MakeNew).Says("Yeni görev", "New task")
                )
                .BesideBar(),
            Ui.Row("ViewRow", 12, views, Ui.Space(), Ui.IconButton("Refresh", "refresh", "", () => Load(all)).Says("Yenile", "Refresh"))
                .BesideBar(),
            warning.BesideBar(),
            view
        );
    }

    void MakeNew() => tasks.OpenCreateTaskPanel(true);

    void Load(bool all)
    {
        if (all)
            tasks.GetAllTasks();
        else
            tasks.GetMyTasks();
    }

    void Fit()
    {
        // The comparison with the width is evaluated first, so this returns while the cards
        // already have the right form. They are rebuilt only when the width crosses
        // TaskCard.LeastBeside, not at each change of size; a width of exactly that value is not
        // narrow.
        if (narrow == Object.Rect.Size.X < TaskCard.LeastBeside)
            return;
        narrow = !narrow;
        ShowCards();
    }

    /// <summary>Makes room for the tasks that have been asked for.</summary>
    public void Empty(bool all)
    {
        // The toggles are set here because a load can start without a click on them: opening the
        // list asks for one's own tasks, whichever view was shown last.
        this.all = all;
        own.SetQuietly(!all);
        everybodys.SetQuietly(all);
        notice.Close();
        found = [];
        ShowCards();
    }

    void ShowCards()
    {
        // Iterates over a copy, so that destroying a card cannot disturb the enumeration of
        // Children.
        foreach (var card in content.Children.ToArray())
            card.Destroy();
        foreach (var task in found)
            content.Children.Add(TaskCard.Make(task, narrow, tasks.OpenSelectedTask));
    }

    public void Show(List<Task> found)
    {
        // Stored before the cards are made, since ShowCards reads the field and not the parameter.
        this.found = found;
        ShowCards();
        if (found.Count == 0)
            notice.Say(
                "task",
                all ? Texts.Of("Henüz görev yok", "No tasks yet") : Texts.Of("Size verilmiş görev yok", "You have no tasks"),
                Texts.Of("Yeni bir görev oluşturup bir arkadaşınıza ya da kendinize atayın.", "Make one for a colleague or for yourself."),
                Ui.Button("New", Texts.Of("Yeni görev", "New task"), icon: "plus", clicked: MakeNew)
            );
    }

    /// <summary>
    /// The retry reads the field when it is clicked, so it repeats the view that Empty last
    /// recorded.
    /// </summary>
    public void SayFailed(string why) => notice.SayFailed("Görevler yüklenemedi.", "The tasks could not be loaded.", why, () => Load(all));
}
