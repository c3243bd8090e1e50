/*
 * Lets staff work on shared tasks and checks that the server keeps what each of them saved. Tends
 * takes one action a turn: TakeTask begins or opens a task, Write saves into it, or the seat
 * leaves it. Write joins the saved notes, people and day into tasks, keyed by title, and ReadTask
 * holds the server's task against that entry. A begun task stands only in seat.Task until its
 * first save succeeds.
 */
using System.Collections.Immutable;

namespace Venmora.Tests.Everybody;

// Staff write into tasks, which others may have open too. Nobody takes anything out, so whatever was saved is there in the end.
sealed partial class Shop
{
    /// <summary>
    /// Notes and People only grow. Day is the last one that was saved, and empty while there is
    /// none.
    /// </summary>
    sealed record Written(bool IsAway, ImmutableSortedSet<string> Notes, ImmutableSortedSet<string> People, string Day);

    ImmutableSortedDictionary<string, Written> tasks = ImmutableSortedDictionary<string, Written>.Empty;

    /// <summary>A task that somebody has open, and its day as he has seen it.</summary>
    sealed record OpenTask(string Title, string Day);

    /// <summary>He goes on with the task that he has open, or opens one.</summary>
    bool Tends(Seat seat)
    {
        // The draw counts only for a seat without a task: one in seven of its turns takes one,
        // while an open task is gone on with at once.
        if (!seat.Who.IsStaff || seat.Person.Offline || seat.Task is null && random.Next(7) > 0)
            return false;
        if (seat.Task is null)
            TakeTask(seat);
        // Others may write into it before he does.
        else if (random.Next(8) > 0)
            Write(seat, seat.Task);
        else
        {
            Say(seat, "leaves the task");
            seat.Person.LeaveTask();
            seat.Task = null;
        }
        return true;
    }

    void TakeTask(Seat seat)
    {
        var known = tasks.Where(task => task.Value.IsAway == seat.IsAway).Select(task => task.Key).ToArray();
        // A task that another seat has open is preferred, so that two write into it at once. One
        // begun but not yet saved is not in known.
        var open = Array.Find(seats, other => other != seat && known.Contains(other.Task?.Title))?.Task?.Title;
        if (known.Length == 0 || open is null && random.Next(4) == 0)
        {
            var title = $"Görev {++number}";
            Say(seat, $"begins the task {title}");
            seat.Person.BeginTask(title);
            seat.Task = new(title, "");
            return;
        }
        var chosen = open ?? One(known);
        Say(seat, $"opens the task {chosen}");
        ReadTask(seat, chosen);
        seat.Task = new(chosen, seat.Person.TaskDay);
    }

    void Write(Seat seat, OpenTask task)
    {
        var (note, day, isHis) = ($"n{++number}", random.Next(3) == 0 ? $"{random.Next(10, 29)}.03.2031" : "", random.Next(3) == 0);
        seat.Person.WriteTask(note, day, isHis);
        string text = seat.Person.TaskText;
        var fault = Trouble("Task/");
        string[] told = seat.Person.SaveTask(fault);
        Say(seat, $"writes {note} {day}{(isHis ? ", his own," : "")} into {task.Title} ({fault?.Kind}): {string.Join(" | ", told)}");
        // What was expected before this save, with the work of others in it. If he opened the task
        // with day 12, somebody saved 15 since and he now writes 20, the answer has to mention 15.
        var before = tasks.GetValueOrDefault(task.Title) ?? new(seat.IsAway, [], [], "");
        seat.Task = null;
        if (told[0] != "Saved")
        {
            wrong.Add($"{seat} cannot save {task.Title}");
            return;
        }
        // Whoever puts another day in the place of somebody's knows of that.
        if (
            day.Length > 0
            && before.Day.Length > 0
            && before.Day != task.Day
            && before.Day != day
            && !told.Any(said => said.Contains(before.Day))
        )
            wrong.Add($"{seat} has not been told of the day {before.Day}");
        // A union, so that a note from before stays expected even when his text lacks it.
        tasks = tasks.SetItem(
            task.Title,
            before with
            {
                Notes = before.Notes.Union(text.Split(' ')),
                People = isHis ? before.People.Add(seat.Who.Name) : before.People,
                Day = day.Length > 0 ? day : before.Day,
            }
        );
    }

    void ReadTask(Seat seat, string title)
    {
        // Several tasks of one title are reported, and the opened one is still compared; with none
        // there is nothing to read.
        var (stands, count) = (tasks[title], (int)seat.Person.OpenTask(title));
        if (count != 1)
            wrong.Add($"{seat} finds {title} {count} times");
        if (count == 0)
            return;
        string[] notes = ((string)seat.Person.TaskText).Split(' ');
        if (!stands.Notes.IsSubsetOf(notes))
            wrong.Add($"{seat} reads in {title} \"{string.Join(' ', notes)}\" instead of \"{string.Join(' ', stands.Notes)}\"");
        string[] people = seat.Person.TaskPeople;
        if (!stands.People.IsSubsetOf(people))
            wrong.Add($"{title} is for {string.Join(", ", people)}, and not for {string.Join(", ", stands.People)}");
        if (stands.Day.Length > 0 && stands.Day != seat.Person.TaskDay)
            wrong.Add($"{title} is due on {seat.Person.TaskDay}, and not on {stands.Day}");
    }

    void ReadTasks(Seat seat)
    {
        if (!seat.Who.IsStaff)
            return;
        foreach (var (title, task) in tasks)
            if (task.IsAway == seat.IsAway)
                ReadTask(seat, title);
        seat.Person.LeaveTask();
    }
}
