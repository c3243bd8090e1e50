/*
 * Fetches task lists for the list panel and switches between that panel and the editor. Both
 * panels and the page around them have to be assigned before anything is opened. Loads may
 * overlap; only the answer to the newest request reaches the list.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;
using Task = Venmora.Backend.Tasks.Task;

namespace Venmora.Workspace;

/// <summary>The tasks that staff give each other: lists them, and leads from the list to the editor and back.</summary>
public sealed partial class TaskOperations : Component
{
    /// <summary>
    /// The newest list request. A running Load compares its own request with this to learn whether
    /// it has been overtaken.
    /// </summary>
    HttpRequest? latest;

    public SceneObject TaskPanel { get; set; } = null!;
    public TaskList TaskListPanel { get; set; } = null!;
    public TaskEditor CreateTaskPanel { get; set; } = null!;

    LoadingAndError Overlay => Need<LoginScript>().LoadingAndError;
    Interface Ui => Object.World!.Interface;

    public void OpenTaskPanel()
    {
        TaskPanel.Shown = true;
        OpenTaskListPanel();
    }

    /// <summary>
    /// The offer has to come before the editor is hidden: it is made only while the editor is shown
    /// in the tree with unsaved changes.
    /// </summary>
    public void CloseTaskPanel()
    {
        OfferToGoOn();
        ShowEditor(false);
        TaskPanel.Shown = false;
    }

    public void OpenTaskListPanel()
    {
        // Asked while the editor is still visible, as in CloseTaskPanel. After a successful save
        // nothing counts as unsaved, so no offer appears.
        OfferToGoOn();
        ShowEditor(false);
        GetMyTasks();
    }

    void ShowEditor(bool shown) => (CreateTaskPanel.Object.Shown, TaskListPanel.Object.Shown) = (shown, !shown);

    public void GetMyTasks() => Run(Load(QVS_URL.GET_MYTASKS, all: false));

    public void GetAllTasks() => Run(Load(QVS_URL.GET_ALLTASKS, all: true));

    IEnumerator Load(string address, bool all)
    {
        TaskListPanel.Empty(all);
        var request = latest = QVSConnectionPool.Client.Get(address);
        yield return Overlay.WaitFor(request, "Görev Listesi yükleniyor", "Loading task list");
        // An overtaken load leaves before touching the overlay or the list, as both now belong to
        // the newer request.
        if (request != latest)
            yield break;
        Overlay.DeActiveAll();
        if (request.Result<List<Task>>() is not { } tasks)
        {
            TaskListPanel.SayFailed(request.Reason());
            yield break;
        }
        SortTasks(tasks);
        TaskListPanel.Show(tasks);
    }

    /// <summary>What is due next comes first, after the tasks that are due at no time.</summary>
    public static void SortTasks(List<Task> TaskList) => TaskList.Sort();
}
