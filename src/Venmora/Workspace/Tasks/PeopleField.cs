/*
 * Lets the user pick the people for a task by typing their names. Typing starts a delayed search,
 * which asks TaskOperations for employees; ShowFound, SayFailed and SaySearching put the outcome
 * under the field. The choice itself is not kept here: Choose and Remove pass it to
 * TaskOperations, and Show draws the chips anew from the list it is given. The component's own
 * state is the last hits and the search still waiting.
 */
using System.Collections;
using Engine;
using Venmora.Backend.Tasks;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Who a task is for: the people chosen, and a field that finds more by their names.</summary>
public sealed class PeopleField : Component, IKeys
{
    /// <summary>
    /// In seconds, counted from the last keystroke. Three letters typed 0.1 seconds apart lead to
    /// one request, 0.25 seconds after the third.
    /// </summary>
    const double Pause = 0.25;
    const int MostRows = 5;

    readonly TaskOperations tasks;
    readonly SceneObject chosen,
        results,
        self;
    readonly TextInput input;
    /// <summary>
    /// The hits now on show, in the order they came. Forget empties them on each change of the
    /// text, so the submit key cannot choose somebody found for an earlier one.
    /// </summary>
    List<EmployeeList> found = [];
    /// <summary>
    /// The search started last. It may have ended already and is not reset to null then.
    /// </summary>
    Routine? waiting;

    public PeopleField(TaskOperations tasks)
    {
        this.tasks = tasks;
        chosen = new SceneObject("AssignedTo", new Flow { Spacing = 8 });
        results = new SceneObject("EmployeeListContent", new Column());
        self = Ui.Button("AssignSelf", "", icon: "user", clicked: tasks.AssignSelf).Says("Bana ata", "Assign to me");
        var label = Ui.Label("Label", "", TextStyle.Compact.Medium).Says("Atananlar", "Assigned to");
        var typed = Ui.Input("Employees", icon: "search").Says("Ad yazın", "Type a name").Keep(out input);
        input.Changed += _ => SearchSoon();
        input.Submitted += ChooseFirst;
        // The new object need not be kept, because the component is part of it and the editor
        // reaches it through Object.
        _ = new SceneObject("People", this, new Field(), new Column { Spacing = 6 }).With(
            label,
            chosen,
            Ui.Row("Line", 8, typed.Sized(grow: 1), self),
            results
        );
    }

    public void Show(IReadOnlyList<Assigned> people)
    {
        foreach (var old in chosen.Children.ToArray())
            old.Destroy();
        foreach (var person in people)
            chosen.Children.Add(
                Ui.Toggle(
                        "Person",
                        ToggleKind.Chip,
                        person.FullName ?? "",
                        on =>
                        {
                            // A chip starts switched on, so its one meaningful change is to off,
                            // which takes the person from the task.
                            if (!on)
                                Remove(person);
                        },
                        on: true
                    )
                    .With(Ui.Icon("close", 14))
            );
        chosen.Shown = people.Count > 0;
        // Assigning oneself is offered only while the signed-in user is not yet among the people.
        self.Shown = !people.Any(person => person.Id == Backend.QVSConnectionPool.UserID);
        // Set quietly so that emptying the field does not count as typing and start a search; the
        // old hits are therefore cleared by hand in the next step.
        input.SetQuietly("");
        Forget();
    }

    void Remove(Assigned person)
    {
        tasks.RemoveAssignment(person);
        // The chip that was pressed belongs to somebody no longer on the task, so the keyboard
        // goes back to the field.
        Object.World!.Interface.Focus = input.Object;
    }

    void SearchSoon()
    {
        // The earlier search is stopped before a new one starts, so only the last keystroke's
        // survives. Blank text clears the hits and asks nothing.
        waiting?.Stop();
        Forget();
        if (!string.IsNullOrWhiteSpace(input.Text))
            waiting = Run(Search());
    }

    /// <summary>Whoever types fast asks once.</summary>
    IEnumerator Search()
    {
        yield return Wait.Seconds(Pause);
        tasks.GetEmployee(input.Text);
    }

    /// <summary>
    /// Clears hits, remark and error together but leaves the typed text and a waiting search alone.
    /// Callers with a message of their own must set it afterwards, or it is wiped here.
    /// </summary>
    void Forget()
    {
        (found, Need<Field>().Remark, Need<Field>().Error) = ([], "", "");
        foreach (var old in results.Children)
            old.Destroy();
        results.Shown = false;
    }

    public void SaySearching() => Need<Field>().Remark = Texts.Of("Kullanıcılar aranıyor", "Searching employees");

    public void SayFailed(HttpRequest request)
    {
        Forget();
        Need<Field>().Error = request.Failure("Aranamadı.", "The search failed.");
    }

    public void ShowFound(List<EmployeeList> people)
    {
        Forget();
        // Here the hits stay empty, so submitting the same text again repeats the search instead
        // of choosing somebody.
        if (people.Count == 0)
        {
            Need<Field>().Remark = Texts.Of($"“{input.Text}” bulunamadı.", $"Nobody found for “{input.Text}”.");
            return;
        }
        found = people;
        var list = Menus.ListOf([
            .. people.Select(person => new MenuItem(person.FullName ?? "", () => Choose(person))
            {
                Shortcut = person.Email ?? "",
                Chosen = tasks.NewTask.People.Exists(one => one.Id == person.Id),
            }),
        ]);
        // The scroll bar stands beside the addresses.
        list.Children[0].Need<Column>().Padding = new Insets(4, 4, people.Count > MostRows ? 12 : 4, 4);
        // Five and a half rows plus 8 for the padding of 4 above and below. The half row shows
        // that the list goes on; up to five people fit without scrolling.
        list.Rect.MaxHeight = (MostRows + 0.5f) * Ui.Control + 8;
        results.Children.Add(list);
        results.Shown = true;
        Object.World!.Interface.BringIntoView(list);
    }

    /// <summary>Whoever has typed a name means that person, who would never hear of the task if none is chosen.</summary>
    public bool Check()
    {
        if (string.IsNullOrWhiteSpace(input.Text))
            return true;
        Need<Field>().Error = Texts.Of(
            "Listeden bir kişi seçin ya da yazdığınızı silin.",
            "Choose somebody from the list, or clear what you typed."
        );
        Object.World!.Interface.Focus = input.Object;
        return false;
    }

    void Choose(EmployeeList person)
    {
        tasks.Assign(person);
        // For the next one.
        Object.World!.Interface.Focus = input.Object;
    }

    /// <summary>
    /// Submitting takes the first hit if there is one. Otherwise it asks at once, and the waiting
    /// search is stopped so that the same text is not asked for twice.
    /// </summary>
    void ChooseFirst()
    {
        if (found.Count > 0)
            Choose(found[0]);
        else
        {
            waiting?.Stop();
            tasks.GetEmployee(input.Text);
        }
    }

    bool IKeys.OnKey(Key key, Input keys)
    {
        // Keys count only while the text field itself has the focus; true means that the key is
        // used up here.
        if (!Object.World!.Interface.HasFocus(input.Object))
            return false;
        switch (key)
        {
            case Key.Down when found.Count > 0:
                // The "Assign to me" button stands between the field and the hits. Focus moves at
                // least once, and once more if it lands on that button, so Down reaches the list.
                do Object.World.Interface.MoveFocus(back: false);
                while (Object.World.Interface.HasFocus(self));
                return true;
            // With text in the field Backspace is left to the input; only in an empty one does it
            // take away the last person.
            case Key.Backspace when input.Text.Length == 0:
                tasks.RemoveLastAssignment();
                return true;
            default:
                return false;
        }
    }
}
