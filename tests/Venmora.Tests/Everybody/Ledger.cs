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

    /// <summary>Somebody was told that what he had not changed is a further design now: it stands there twice.</summary>
    public HashSet<string> Twice { get; } = [];
}

/// <summary>A part of what somebody was told is saved: how the room looked (0), or what stood in it (1).</summary>
sealed class Work(Project project, int part, string look, Account by, int device)
{
    public Project Project => project;
    public int Part => part;
    public string Look => look;
    public Account By => by;
    public int Device { get; set; } = device;

    /// <summary>The server has it. Otherwise it waits on its device.</summary>
    public bool IsSent { get; set; }

    /// <summary>It was saved once more, and the server has not taken everything: its pictures may be missing there until the next save.</summary>
    public bool LacksPictures { get; set; }

    /// <summary>What it takes the place of when it is sent.</summary>
    public Work? Over { get; set; }

    /// <summary>How it looked at earlier saves that were not answered either: the server may have each of them.</summary>
    public string[] Before { get; init; } = [];

    /// <summary>The server may have got one of these in its place when it was copied, or when somebody went on in a room of his own.</summary>
    public string[] Or { get; set; } = [];

    public void MayBe(IEnumerable<string> others) => Or = [.. Or, .. others.Select(Ledger.WithoutPictures)];

    /// <summary>Pictures on its surfaces that had not arrived when it was opened. They stay in it, and are seen later.</summary>
    public string[] Awaited { get; init; } = [];

    public bool IsShownAs(string seen) =>
        seen == look
        // An empty room before a photo is the same one.
        || Ledger.IsBare(look) && Ledger.WithoutPictures(seen) == look
        || Or.Contains(Ledger.WithoutPictures(seen))
        || Awaited.Aggregate(seen, (text, one) => text.Replace(one, "plain")) == look;

    public override string ToString() =>
        $"{by.First}'s \"{look}\" in {project.Title}{(IsSent ? "" : $", which waits on device {Device},")}";
}

/// <summary>
/// What people were told is saved, and nothing of the ways in which the program compares it. A state stands until somebody who had it before
/// him saves another one; so where two had the same, both of theirs stand.
/// </summary>
sealed class Ledger
{
    readonly HashSet<(string Title, int Part, string Look)> ever = [];

    /// <summary>Somebody has saved over it. Devices may still have it.</summary>
    readonly List<Work> replaced = [];

    public List<Project> Projects { get; } = [];
    public List<Work> Saved { get; } = [];

    /// <summary>Whom the pages may show a project with this title.</summary>
    /// <param name="isAway">On which server; absent: on a device.</param>
    public bool MayRead(Account who, string title, bool? isAway) =>
        Projects.Exists(project => project.Title == title && project.Readers.Contains(who) && (isAway ?? project.IsAway) == project.IsAway);

    /// <summary>What somebody sees was saved there once, or is a room in which nobody has worked.</summary>
    public bool Knows(string title, int part, string look) => IsBare(look) || ever.Contains((title, part, WithoutPictures(look)));

    internal static bool IsBare(string look) => look.EndsWith(": ", StringComparison.Ordinal) || look == "floor plain";

    /// <summary>Pictures may follow later.</summary>
    internal static string WithoutPictures(string look) => Regex.Replace(WithoutPhoto(look), "picture \\w+", "plain");

    static string WithoutPhoto(string look) => Regex.Replace(look, ", photo \\w+", "");

    /// <summary>What somebody has opened on a device, by how it looks.</summary>
    /// <param name="isAway">At which server he is. His device may have it from the other one.</param>
    /// <param name="isHere">He has it from his device alone.</param>
    public (Project? Project, Work?[] Parts) Find(string title, string[] look, Account who, int device, bool isAway, bool isHere = false)
    {
        // Several may look like it, also projects of one name.
        int Likely(Work? work) =>
            work is null ? 0
            : !Saved.Contains(work) ? 1
            : !work.IsSent && (work.Device != device || work.By != who) ? 2
            : 3;
        bool IsExactly(Work? work) => work is not null && work.Look == look[work.Part];
        Work?[] PartsOf(Project project) =>
            Array.ConvertAll((int[])[0, 1], part =>
                replaced
                    .Concat(Saved)
                    .Where(work => work.Project == project && work.Part == part && work.IsShownAs(look[part]))
                    .Reverse()
                    .MaxBy(work => (Likely(work), IsExactly(work)))
            );
        var (found, parts) = Projects
            .Where(project => project.Title == title && project.Readers.Contains(who))
            .Reverse()
            .Select(project => (project, PartsOf(project)))
            .MaxBy(one => (one.Item2.Sum(Likely), one.Item2.Count(work => IsExactly(work)), one.project.IsAway == isAway));
        foreach (var work in parts ??= new Work?[2])
            // It has come here over the server.
            if (!isHere && Likely(work) == 2 && work!.Project.IsAway == isAway && !IsBare(work.Look))
                Arrive(work);
        return (found, parts);
    }

    /// <summary>Pictures that belong to what somebody has opened, but wait on another device.</summary>
    public string[] Await(string title, string[] look) =>
        [
            .. Saved
                .Where(work => work is { IsSent: false } && work.Project.Title == title && look[work.Part] != work.Look)
                .Where(work => WithoutPictures(work.Look) == WithoutPictures(look[work.Part]))
                .SelectMany(work => Regex.Matches(work.Look, "picture \\w+"))
                .Select(picture => picture.Value)
                .Where(picture => !look.Any(part => part.Contains(picture))),
        ];

    /// <param name="before">What he had opened or saved last.</param>
    /// <param name="isApart">What was there before stays too.</param>
    public Work Save(
        Project project,
        int part,
        string look,
        Account by,
        int device,
        Work? before,
        string[] awaited,
        bool isSent,
        bool isApart
    )
    {
        var now = before;
        // The server has lost it since he opened it: from now on he has it too.
        var isOthers = before is { IsSent: false } && (before.By != by || before.Device != device);
        // Where others have saved over it, his is a further design. Walls that he has left as they were are theirs from then on.
        if (now is null || isOthers || now.Look != look || now.Project != project || !Saved.Contains(now) && (part == 1 || isApart))
        {
            var isWaiting = before is { IsSent: false } && !isOthers;
            now = new Work(project, part, look, by, device)
            {
                Over = isWaiting ? before!.Over : before,
                Before = isWaiting ? [.. before!.Before, before.Look] : [],
                Awaited = awaited,
            };
            if (isWaiting)
            {
                // The other server may have got it without being heard.
                if (before!.Project != project)
                    before.Over?.MayBe(before.Before.Append(before.Look));
                Replace(before);
            }
            // The same may wait here for the other server. Then this takes its place too.
            if (before is not null)
                Saved
                    .FindAll(one => !one.IsSent && one.Over == before && one.Look == before.Look && IsHere(one, by, device))
                    .ForEach(Replace);
            Saved.Add(now);
            ever.Add((project.Title, part, WithoutPictures(look)));
        }
        if (isApart)
        {
            // That one may have arrived all but its pictures, before it became a further one.
            var sent = now == before ? now.Before.Append(now.Look) : now.Before;
            now.Over?.MayBe(sent);
            now.Over = null;
        }
        now.LacksPictures = !isSent;
        if (isSent)
            Arrive(now);
        return now;
    }

    static bool IsHere(Work work, Account by, int device) => (work.By, work.Device) == (by, device);

    void Replace(Work work)
    {
        if (Saved.Remove(work))
            replaced.Add(work);
    }

    void Arrive(Work work)
    {
        var over = work.Over;
        Work? Like(Project project, string look) =>
            Saved.FindLast(one =>
                one != work
                && (one.IsSent || IsHere(one, work.By, work.Device))
                && (one.Project, one.Part, one.Look) == (project, work.Part, look)
            );
        // A photo that was taken away looks like one that has not arrived.
        Work? LikeHis() =>
            work
                .Before.Append(work.Look)
                .SelectMany(look => (string[])[WithoutPhoto(look), look])
                .Select(look => Like(work.Project, look))
                .LastOrDefault(one => one is not null);
        // Others may have changed it and changed it back, or to the same as he: nobody can tell that from what he had.
        if (over is not null && !Saved.Contains(over))
            over = Like(over.Project, over.Look) ?? LikeHis();
        // Nor one empty design from another.
        else if (over is null && IsBare(work.Look))
            over = LikeHis();
        // He has it from the server.
        if (over is { IsSent: false, Over: not null })
            Arrive(over);
        // The other server keeps what it has, but his device goes on with this.
        if (over?.Project.IsAway == work.Project.IsAway)
            Replace(over!);
        else if (over is not null && (over.By, over.Device) == (work.By, work.Device))
            over.Device = Nowhere;
        (work.IsSent, work.Over) = (true, null);
    }

    public void Delete(Project project)
    {
        project.IsDeleted = true;
        Saved.RemoveAll(work => work.Project == project && work.IsSent);
    }

    /// <summary>Somebody has deleted one of its designs. Its walls stay.</summary>
    public void DeleteDesign(Project project, string look) =>
        Saved.RemoveAll(work => work.Project == project && work.Part == 1 && work.IsSent && work.IsShownAs(look));

    /// <summary>Somebody has deleted what his device has of a project. The server may have got that without being heard.</summary>
    public void DeleteHere(Project project, Account by, int device)
    {
        foreach (var work in Saved.Where(work => work.Project == project && work.By == by && work.Device == device).ToArray())
        {
            if (work.IsSent)
            {
                work.Device = Nowhere;
                continue;
            }
            Saved.Remove(work);
            work.Over?.MayBe(work.Before.Append(work.Look));
        }
    }

    /// <summary>Somebody has copied what he sees of a project.</summary>
    public void Copy(Project project, string title, Account by, int device)
    {
        var copy = new Project(title, project.Readers) { IsAway = project.IsAway };
        Projects.Add(copy);
        foreach (var (_, part, look) in ever.Where(known => known.Title == project.Title).ToArray())
            ever.Add((title, part, look));
        bool IsSeen(Work work) => work.Project == project && (work.IsSent || work.By == by && work.Device == device);
        foreach (var work in Saved.Where(IsSeen).ToArray())
        {
            var own = Saved.FindAll(own => own.Over == work);
            var others = own.SelectMany(one => one.Before.Append(one.Look)).Concat(work.LacksPictures ? [work.Look] : []);
            if (!own.Exists(IsSeen))
                Saved.Add(
                    new Work(copy, work.Part, work.Look, by, Nowhere)
                    {
                        IsSent = true,
                        Awaited = work.Awaited,
                        Or = [.. work.Or, .. others.Select(WithoutPictures)],
                    }
                );
        }
    }

    /// <summary>The server has made it itself, or its maker's device does not have it any more.</summary>
    const int Nowhere = -1;

    /// <summary>What somebody has saved over, and what the server has again since it went back.</summary>
    public IReadOnlyCollection<Work> Returned { get; private set; } = [];

    /// <summary>The server has forgotten what it got since then. Those who have saved it have it on their devices.</summary>
    /// <param name="knows">It has a project with this title, maybe without any work in it.</param>
    public void GoBack(IReadOnlyCollection<Work> then, Predicate<string> knows)
    {
        Returned = [.. then.Except(Saved)];
        // Each device makes one of its own of a project that is not there any more.
        foreach (var project in Projects.Where(project => !project.IsAway && !knows(project.Title)))
            project.IsDeleted = true;
        // His device has only what he saved there last.
        bool IsReplaced(Work work) => Saved.Exists(own => own.Over == work && (own.By, own.Device) == (work.By, work.Device));
        var gone = Saved.FindAll(work => work.Device == Nowhere || IsReplaced(work));
        Saved.RemoveAll(work => !work.Project.IsAway && !then.Contains(work) && gone.Contains(work));
        foreach (var work in Saved.Where(work => !work.Project.IsAway && !then.Contains(work)))
            work.IsSent = false;
    }

    /// <summary>What has to be found.</summary>
    public IEnumerable<Work> Standing => Saved.Where(work => !Saved.Exists(own => own.Over == work));
}
