/*
 * Builds one row of the task list in two steps, so that a long list costs little. Make creates the
 * bare button with its final height, and WhenSeen is given Fill to add the texts later. Because
 * the height is reckoned before any text exists, the line count in Make and the layout in Fill
 * have to be changed together, for the narrow form as well as the wide one.
 */
using Engine;
using Venmora.Shell;
using Task = Venmora.Backend.Tasks.Task;

namespace Venmora.Workspace;

/// <summary>A row in the list of tasks: when it is due, what is to be done, and by whom.</summary>
static class TaskCard
{
    /// <summary>
    /// Space above and below the text. It enters through the height alone, since the row's own
    /// vertical padding is 0.
    /// </summary>
    const float Padding = 14;

    /// <summary>In less everything but the date stands below the title.</summary>
    public const float LeastBeside = 880;

    public static SceneObject Make(Task task, bool narrow, Action<Task> open)
    {
        var people = (task.Assigned ?? []).Select(person => person.FullName).ToList();
        var button = new Button { Kind = ButtonKind.Row, Radius = 8 };
        button.Clicked += () => open(task);
        // Every name has a line, or half of one.
        var lines = narrow ? 2 + (people.Count + 1) / 2 : Math.Max(1, people.Count - 1);
        // Wide, four people give one title line and 4 - 1 = 3 compact lines, and nobody still
        // leaves one for the description. Narrow, description and kind take two lines and names
        // half a line each, rounded up: three people give 2 + 2 = 4.
        return new SceneObject(
            "TaskCard",
            button,
            new WhenSeen(() => Fill(button.Object, task, people, narrow)),
            new Row { Padding = (16, 0), Spacing = 16 }
        )
        {
            Rect = { Height = 2 * Padding + TextStyle.Body.Line + lines * TextStyle.Compact.Line },
        };
    }

    static void Fill(SceneObject card, Task task, List<string?> people, bool narrow)
    {
        static SceneObject Words(string name, string? text, TextStyle? style = null, Colour? colour = null) =>
            Ui.Label(name, text ?? "", style ?? TextStyle.Compact, colour ?? Palette.Ink2);
        // Each part starts from the same width of 10, so the columns follow their shares and not
        // their texts, and line up from card to card.
        static SceneObject Part(SceneObject part, float grow)
        {
            (part.Rect.Width, part.Rect.Grow) = (10, grow);
            return part;
        }
        // Names stand one below the other when wide and run on with commas when narrow, which is
        // what the two line counts in Make allow for.
        var assigned = Words("AssignedTo", string.Join(narrow ? ", " : "\n", people));
        assigned.Need<Text>().Lines = 0;
        var words = Ui.Column(
            "Words",
            0,
            Words("Title", task.Title, TextStyle.Body.Strong, Palette.Ink),
            Words("Description", task.Description)
        );
        var type = Words("Type", Texts.Known(task.TaskType?.Title), colour: Palette.Ink);
        var state = Words("State", Texts.Known(task.TaskState?.Title));
        // A task without a type hides the label, so the state takes its place without a gap.
        type.Shown = !string.IsNullOrEmpty(task.TaskType?.Title);
        card.Children.Add(Words("DueDate", Dates.Day(task.DueDate), TextStyle.Body.Medium.Amount, Palette.Ink).Sized(width: 84));
        if (narrow)
            card.Children.Add(Part(words.With(Ui.Row("Kind", 12, type, state), assigned), 1));
        else
            card.With(Part(words, 4.7f), Part(Ui.Column("Kind", 0, type, state), 1.9f), Part(assigned, 1.6f));
        card.Children.Add(Ui.Icon("chevron-right", 18, Palette.Ink3));
    }
}
