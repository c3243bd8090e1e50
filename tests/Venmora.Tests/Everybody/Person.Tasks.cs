using Engine;
using LocalServer.Http;
using Venmora.Designer;
using Venmora.Workspace;

namespace Venmora.Tests.Everybody;

// Tasks that staff give each other.
public sealed partial class Person
{
    TaskOperations Tasks => Pages.Need<TaskOperations>();

    TextInput Field(string name) => Tasks.CreateTaskPanel.Object.All<TextInput>().First(input => input.Object.Name == name);

    public string TaskText => Field("Description").Text;
    public string TaskDay => Field("DueDate").Text;

    /// <summary>The cards of all tasks with this title.</summary>
    SceneObject[] TaskCards(string title)
    {
        Pages.OpenTaskPanel();
        Rest();
        Tasks.GetAllTasks();
        Rest();
        string Name(SceneObject card)
        {
            user.World.Interface.BringIntoView(card);
            Visitor.Frames(1);
            return card.Child("Words/Title")!.Need<Text>().Content;
        }
        return [.. Tasks.TaskListPanel.Object.Child("Tasks/TaskListContent")!.Children.Where(card => Name(card) == title)];
    }

    /// <summary>Opens a task and leaves it open. Tells how many of that name there are.</summary>
    public int OpenTask(string title)
    {
        var cards = TaskCards(title);
        if (cards.Length > 0)
            user.World.Interface.Click(cards[0]);
        Visitor.Frames(2);
        return cards.Length;
    }

    public string[] TaskPeople => [.. Tasks.NewTask.People.Select(person => person.FullName ?? "")];

    public void BeginTask(string title)
    {
        Pages.OpenTaskPanel();
        Rest();
        Tasks.OpenCreateTaskPanel(true);
        Visitor.Frames(2);
        Field("Title").Text = title;
    }

    /// <param name="note">Joins what stands there.</param>
    /// <param name="day">Empty: as it was.</param>
    public void WriteTask(string note, string day, bool isHis)
    {
        var text = Field("Description");
        text.Text = $"{text.Text} {note}".Trim();
        if (day.Length > 0)
            Field("DueDate").Text = day;
        if (isHis)
            Tasks.AssignSelf();
        Visitor.Frames(2);
    }

    /// <summary>Saves until he is told that it is saved. What a colleague has written meanwhile he takes into his own text.</summary>
    public string[] SaveTask(Fault? fault)
    {
        others = server.Faults.Held;
        if (fault is not null)
            server.Faults.Add(fault);
        List<string> read = [];
        for (var tries = 0; tries < 6; tries++)
        {
            Tasks.AddTask();
            Until(() => !Tasks.CreateTaskPanel.Object.ShownInTree || Login.LoadingAndError.Error.ShownInTree);
            if (!Tasks.CreateTaskPanel.Object.ShownInTree)
                break;
            var said = Login.LoadingAndError.ErrorMessage;
            Visitor.Click("Tamam");
            read.Add(said);
            if (said.Split('“', '”') is not [_, var theirs, ..])
                continue;
            var text = Field("Description");
            if (!theirs.Contains('.'))
                text.Text = string.Join(' ', text.Text.Split(' ').Union(theirs.Split(' ')));
        }
        if (fault is not null)
            server.Faults.Remove(fault);
        Rest();
        return Tasks.CreateTaskPanel.Object.ShownInTree ? ["Not saved", .. read] : ["Saved", .. read];
    }

    /// <summary>He goes to another page.</summary>
    public void LeaveTask()
    {
        Pages.OpenVNHomePanel();
        Rest();
    }
}
