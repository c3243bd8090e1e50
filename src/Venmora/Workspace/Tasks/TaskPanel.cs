using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"TaskPanel": the page of tasks. It shows their list, or one task in the editor.</summary>
static class TaskPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var tasks = parts.Tasks;
        (tasks.TaskListPanel, tasks.CreateTaskPanel) = (new TaskList(tasks), new TaskEditor(tasks));
        var column = new Column();
        return tasks.TaskPanel = new SceneObject(
            "TaskPanel",
            column,
            new AdjustScreen { Arrange = shape => column.Padding = WorkspaceLayout.Around(shape, WorkspaceLayout.Margin(shape), 28) }
        )
        {
            Children = { tasks.TaskListPanel.Object, tasks.CreateTaskPanel.Object },
        }.Hidden();
    }
}
