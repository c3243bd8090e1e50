using Engine;
using Venmora.Shell;
using Task = Venmora.Backend.Tasks.Task;

namespace Venmora.Workspace;

/// <summary>A row in the list of tasks: when it is due, what is to be done, and by whom.</summary>
static class TaskCard
{
    const float Padding = 14;

    public static SceneObject Make(Task task, Action<Task> open)
    {
        var people = (task.Assigned ?? []).Select(person => person.FullName).ToList();
        var button = new Button { Kind = ButtonKind.Row, Radius = 8 };
        button.Clicked += () => open(task);
        return new SceneObject("TaskCard", button, new WhenSeen(() => Fill(button.Object, task, people)), new Row { Padding = (16, 0), Spacing = 16 })
        {
            // Every name has a line.
            Rect = { Height = 2 * Padding + Math.Max(TextStyle.Body.Line + TextStyle.Compact.Line, people.Count * TextStyle.Compact.Line) }
        };
    }

    static void Fill(SceneObject card, Task task, List<string?> people)
    {
        static SceneObject Words(string name, string? text, TextStyle? style = null, Colour? colour = null) => Ui.Label(name, text ?? "", style ?? TextStyle.Compact, colour ?? Palette.Ink2);
        static SceneObject Part(SceneObject part, float grow)
        {
            (part.Rect.Width, part.Rect.Grow) = (10, grow);
            return part;
        }
        var assigned = Words("AssignedTo", string.Join('\n', people));
        assigned.Need<Text>().Lines = 0;
        card.With(
            Words("DueDate", Dates.Day(task.DueDate), TextStyle.Body.Medium.Amount, Palette.Ink).Sized(width: 84),
            Part(Ui.Column("Words", 0, Words("Title", task.Title, TextStyle.Body.Strong, Palette.Ink), Words("Description", task.Description)), 5),
            Part(Ui.Column("Kind", 0, Words("Type", Texts.Known(task.TaskType?.Title), colour: Palette.Ink), Words("State", Texts.Known(task.TaskState?.Title))), 1.6f),
            Part(assigned, 1.6f),
            Ui.Icon("chevron-right", 18, Palette.Ink3));
    }
}
