using System.Text.RegularExpressions;

namespace Venmora.Tests.Everybody;

sealed record Account(string Name, string Mail, string Password = "", bool IsStaff = false)
{
    public string First => Name.Split(' ')[0];
}

/// <param name="readers">Who may know of it.</param>
sealed class Project(string title, params IEnumerable<Account> readers)
{
    public string Title => title;
    public HashSet<Account> Readers { get; } = [.. readers];

    /// <summary>It is on the server of the branch.</summary>
    public bool IsAway { get; init; }

    /// <summary>Whoever saves it again gets a new one.</summary>
    public bool IsDeleted { get; set; }
}

/// <summary>A part of what somebody was told is saved: how the room looked (0), or what stood in it (1).</summary>
sealed class Work(Project project, int part, string look, Account by, int device)
{
    public Project Project => project;
    public int Part => part;
    public string Look => look;
    public Account By => by;
    public int Device => device;

    /// <summary>The server has it. Otherwise it waits on its device.</summary>
    public bool IsSent { get; set; }

    /// <summary>What it takes the place of when it is sent.</summary>
    public Work? Over { get; set; }

    public override string ToString() =>
        $"{by.First}'s \"{look}\" in {project.Title}{(IsSent ? "" : $", which waits on device {device},")}";
}

/// <summary>
/// What people were told is saved, and nothing of the ways in which the program compares it. A state stands until somebody who had it before
/// him saves another one; so where two had the same, both of theirs stand.
/// </summary>
sealed class Ledger
{
    readonly HashSet<(string Title, int Part, string Look)> ever = [];

    public List<Project> Projects { get; } = [];
    public List<Work> Saved { get; } = [];

    /// <summary>Whom the pages may show a project with this title.</summary>
    /// <param name="isAway">On which server; absent: on a device.</param>
    public bool MayRead(Account who, string title, bool? isAway) =>
        Projects.Exists(project => project.Title == title && project.Readers.Contains(who) && (isAway ?? project.IsAway) == project.IsAway);

    /// <summary>What somebody sees was saved there once, or is a room in which nobody has worked.</summary>
    public bool Knows(string title, int part, string look) => IsBare(look) || ever.Contains((title, part, WithoutPictures(look)));

    static bool IsBare(string look) => look.EndsWith(": ", StringComparison.Ordinal) || look == "floor plain";

    /// <summary>Pictures may follow later.</summary>
    static string WithoutPictures(string look) => Regex.Replace(Regex.Replace(look, ", photo \\w+", ""), "picture \\w+", "plain");

    /// <summary>What somebody has opened on a device, by how it looks.</summary>
    /// <param name="isAway">At which server he is. His device may have it from the other one.</param>
    public (Project? Project, Work?[] Parts) Find(string title, string[] look, int device, bool isAway)
    {
        bool IsIt(Work work, int part) => work.Project.Title == title && work.Part == part && work.Look == look[part];
        var room = Saved.FindLast(work => IsIt(work, 0) && work.Project.IsAway == isAway) ?? Saved.FindLast(work => IsIt(work, 0));
        var design = Saved.FindLast(work => IsIt(work, 1) && work.Project == room?.Project) ?? Saved.FindLast(work => IsIt(work, 1));
        foreach (var work in (Work?[])[room, design])
            // It has come here over the server.
            if (work is { IsSent: false } && work.Device != device && work.Project.IsAway == isAway && !IsBare(work.Look))
                Arrive(work);
        return (room?.Project ?? design?.Project ?? Projects.FindLast(project => project.Title == title), [room, design]);
    }

    /// <param name="before">What he had opened or saved last.</param>
    /// <param name="isApart">What was there before stays too.</param>
    public Work Save(Project project, int part, string look, Account by, int device, Work? before, bool isSent, bool isApart)
    {
        var now = before;
        if (now is null || now.Look != look)
        {
            now = new Work(project, part, look, by, device) { Over = before is { IsSent: false } ? before.Over : before };
            if (before is { IsSent: false })
                Saved.Remove(before);
            Saved.Add(now);
            ever.Add((project.Title, part, WithoutPictures(look)));
        }
        if (isApart)
            now.Over = null;
        if (isSent)
            Arrive(now);
        return now;
    }

    void Arrive(Work work)
    {
        if (work.Over is not null)
            Saved.Remove(work.Over);
        (work.IsSent, work.Over) = (true, null);
    }

    public void Delete(Project project)
    {
        project.IsDeleted = true;
        Saved.RemoveAll(work => work.Project == project && work.IsSent);
    }

    /// <summary>Somebody has copied what he sees of a project.</summary>
    public void Copy(Project project, Account by, int device)
    {
        var number = 2;
        bool IsTaken(Work work) => work.Project.Title == $"{project.Title} ({number})" && work.IsSent && work.Project.Readers.Contains(by);
        while (Saved.Exists(IsTaken))
            number++;
        var copy = new Project($"{project.Title} ({number})", project.Readers) { IsAway = project.IsAway };
        Projects.Add(copy);
        foreach (var (_, part, look) in ever.Where(known => known.Title == project.Title).ToArray())
            ever.Add((copy.Title, part, look));
        bool IsSeen(Work work) => work.Project == project && (work.IsSent || work.By == by && work.Device == device);
        foreach (var work in Saved.Where(IsSeen).ToArray())
            if (!Saved.Exists(own => own.Over == work && IsSeen(own)))
                Saved.Add(new Work(copy, work.Part, work.Look, by, Nowhere) { IsSent = true });
    }

    /// <summary>The server has made it itself.</summary>
    const int Nowhere = -1;

    /// <summary>The server has forgotten what it got since then. Those who have saved it have it on their devices.</summary>
    public void GoBack(IReadOnlyCollection<Work> then)
    {
        Saved.RemoveAll(work => work.Device == Nowhere && !work.Project.IsAway && !then.Contains(work));
        foreach (var work in Saved.Where(work => !work.Project.IsAway && !then.Contains(work)))
            work.IsSent = false;
    }

    /// <summary>What has to be found.</summary>
    public IEnumerable<Work> Standing => Saved.Where(work => !Saved.Exists(own => own.Over == work));
}
