/*
 * Plays random work on two devices against a real server and checks that nothing saved is lost,
 * doubled or shown to the wrong reader. Play draws a seat and an action for each step; the action
 * works the device through seat.Person, writes a line into done, and hands the device's answer to
 * Take, which keeps the ledger of what must be found. Anything unexpected goes into wrong and
 * stops the steps; otherwise LookForEverything goes through all pages at the end. The draws share
 * one seeded Random, so adding or moving one changes the whole run of a seed.
 */
using System.Collections.Immutable;
using System.Diagnostics;
using System.Net.Http.Json;
using LocalServer;
using LocalServer.Http;

namespace Venmora.Tests.Everybody;

/// <summary>Two devices and those who work there in turn. One number decides everything that happens.</summary>
sealed partial class Shop : IDisposable
{
    /// <summary>
    /// A device with its folder, and the account that is signed in there. Beside the device's own
    /// state it holds what the test believes to be open, and the two have to be changed together.
    /// The number is an index into devices, so only 0 and 1 will do.
    /// </summary>
    sealed class Seat(int number, string zone)
    {
        /// <summary>It takes longer to load them than to work there.</summary>
        static readonly Device[] devices = [new(), new()];

        /// <summary>
        /// It outlasts End and Start, so a restarted device finds what it had kept. Only End with
        /// forGood removes it.
        /// </summary>
        readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;

        /// <summary>
        /// Being dynamic, its results have no type until they are assigned or cast, which is why
        /// callers name the type before they use them with lambdas or patterns.
        /// </summary>
        dynamic person = null!;

        public int Number => number;

        /// <summary>His device has its own clock.</summary>
        public dynamic Person
        {
            get
            {
                // Set at each access, since the other seat may have entered its own zone
                // meanwhile. A person kept in a variable is good only as long as no other seat
                // acts.
                EnterZone(zone);
                return person;
            }
        }

        /// <summary>The device whose folder has the projects of this one.</summary>
        public Seat Keeper { get; set; } = null!;

        /// <summary>He is at the branch.</summary>
        public bool IsAway { get; set; }
        /// <summary>
        /// Null until the first SignIn, which the constructor of Shop calls right after Start.
        /// </summary>
        public Account Who { get; private set; } = null!;
        /// <summary>
        /// Grows with each SignIn and is not cleared by Forget, so that LookForEverything can sign
        /// in everybody again who was here.
        /// </summary>
        public HashSet<Account> Users { get; } = [];

        /// <summary>The open project, and what he has opened there or saved last.</summary>
        public Project? Project { get; set; }
        /// <summary>
        /// In the order of a look: 0 is the room, 1 the design in it. Null means that the next save
        /// of that part follows on nothing.
        /// </summary>
        public Work?[] Had { get; set; } = new Work?[2];

        /// <summary>The task in his editor.</summary>
        public OpenTask? Task { get; set; }

        /// <summary>Pictures of it that he has not seen yet.</summary>
        public string[] Awaited { get; set; } = [];

        /// <summary>How it looked when he saved it, while the answer is on its way.</summary>
        public string[]? Unanswered { get; set; }

        /// <summary>How it looked when he opened it, or saved it last.</summary>
        public string[]? Look { get; set; }

        /// <summary>
        /// Keeper has to be set before, because a device that is not its own keeper is pointed to
        /// the other folder here. The zone is entered by hand, as Person would return the device
        /// from before the start.
        /// </summary>
        public void Start(Server server)
        {
            EnterZone(zone);
            person = devices[number].Start(server, folder);
            if (Keeper != this)
                person.KeepIn(Keeper.folder);
        }

        /// <summary>
        /// Needs a started device. What the one before him had open is forgotten, or his first save
        /// would be noted as following on it.
        /// </summary>
        public void SignIn(Account account)
        {
            Person.SignIn(account.Mail, account.Password);
            Users.Add(Who = account);
            Forget();
        }

        /// <summary>
        /// Had gets a new array instead of being emptied, since its elements are set one by one
        /// later. Who, Users, Keeper and IsAway stay as they are.
        /// </summary>
        public void Forget() => (Project, Had, Awaited, Unanswered, Look, Task) = (null, new Work?[2], [], null, null, null);

        public void End(bool forGood = false)
        {
            Person.Dispose();
            if (forGood)
                TestFolder.Remove(folder);
        }

        public override string ToString() => $"{Who.First} on {number}";
    }

    static readonly Account seller = new("Elif Karaca", "elif@venmora.example", "parke-ve-ceviz", true),
        manager = new("Deniz Aral", "deniz@venmora.example", "ikinci-parola", true),
        customer = new("Mert Yıldırım", "mert@venmora.example", "mavi-kanepe"),
        newCustomer = new("Selma Tan", "selma@tan.example", "ikinci-parola"),
        visitor = new("Ayla Ak", "ayla@ak.example");

    /// <summary>
    /// The visitor is only among the customers: projects and offers can be for him, but
    /// ChangePlaces draws from accounts, so he does not sign in.
    /// </summary>
    static readonly Account[] accounts = [seller, manager, customer, newCustomer],
        customers = [customer, newCustomer, visitor];

    /// <summary>What a save asks of the server.</summary>
    static readonly string[] calls =
    [
        "UpdateRoomDesign",
        "GetRoomDesignList",
        "UpdateCustomerRoom",
        "AddRoomDesign",
        "AddRoom",
        "AddQuick",
        "AddDesignImage",
    ];

    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName,
        packages;
    readonly Random random;

    /// <summary>For whom most of the work is.</summary>
    readonly Account expected;
    /// <summary>
    /// What has been saved, by whom and where. The pages are compared with it, not with the
    /// database.
    /// </summary>
    readonly Ledger ledger = new();
    readonly Seat[] seats;
    readonly bool hasBranch;
    readonly Stopwatch clock = Stopwatch.StartNew();
    /// <summary>
    /// Also measures the length of a run, as Play compares its count with the steps asked for.
    /// </summary>
    readonly List<string> done = [];
    /// <summary>
    /// One entry is enough to end the steps. Checks add to it rather than throw, so a single pass
    /// can report several.
    /// </summary>
    readonly List<string> wrong = [];
    /// <summary>
    /// Not readonly, because GoBack stops it and starts another one on the same data.
    /// </summary>
    Server server;
    /// <summary>
    /// This and the three fields below are filled when GoBack copies the database, and describe
    /// what that copy holds.
    /// </summary>
    Work[] backup = [];
    ImmutableSortedDictionary<string, Written> backupTasks = ImmutableSortedDictionary<string, Written>.Empty;
    ImmutableList<Published> backupShowcases = [];
    KeyValuePair<(bool IsAway, int Id), (Account By, string Text)>[] backupOffers = [];

    /// <summary>Makes everything that somebody changes another one.</summary>
    int number;

    public Shop(string packages, int seed)
    {
        random = new Random(seed);
        // Start hands it to the server, so it has to be set before the next line.
        this.packages = packages;
        server = Start(folder);
        GiveAccounts(server);
        expected = One(customers);
        hasBranch = random.Next(3) == 0;
        seats = [new(0, One(zones)), new(1, One(zones))];
        var isShared = random.Next(3) == 0;
        foreach (var seat in seats)
        {
            // When shared, both seats keep their projects in the folder of seat 0, and work is
            // noted under the keeper's number instead of the seat's own.
            seat.Keeper = isShared ? seats[0] : seat;
            seat.Start(server);
            // The seller stands in for an expected customer without a password. She then has two
            // chances in three, otherwise one in three.
            seat.SignIn(One(seller, manager, expected.Password.Length > 0 ? expected : seller));
        }
    }

    /// <summary>
    /// Takes either one list or several single values. An empty list throws at the index, so
    /// callers look at the count first.
    /// </summary>
    T One<T>(params IReadOnlyList<T> all) => all[random.Next(all.Count)];

    /// <summary>
    /// Reading it counts number up, so no two reads give the same height: after 6 it gives 2.47,
    /// then 2.48.
    /// </summary>
    float Height => 2.4f + 0.01f * ++number;

    /// <summary>The manager has no password yet, and one customer is new.</summary>
    static void GiveAccounts(Server server)
    {
        using var http = new HttpClient { BaseAddress = new Uri(server.Address) };
        void Post(string path, Dictionary<string, string> form) =>
            http.PostAsync(path, new FormUrlEncodedContent(form)).GetAwaiter().GetResult().EnsureSuccessStatusCode();
        // Takes for granted that the name has a first and a last part with one space between them.
        var names = newCustomer.Name.Split(' ');
        Post(
            "/api/account/createuser",
            new()
            {
                ["FirstName"] = names[0],
                ["LastName"] = names[1],
                ["Email"] = newCustomer.Mail,
                ["Password"] = newCustomer.Password,
                ["Lang"] = "TR",
            }
        );
        // The answer is not looked at; if no letter was sent, Last throws in the next line.
        http.PostAsJsonAsync("/api/account/ForgotPassword", new { Email = manager.Mail }).GetAwaiter().GetResult();
        var letter = server.Outbox.Last(message => message.To.Contains(manager.Mail)).Text;
        // From here to the end of the letter. The path ends at the first character that is no
        // slash, letter or digit, so "/password/aB3." is posted to as "/password/aB3".
        var link = letter[letter.IndexOf("/password/", StringComparison.Ordinal)..];
        Post(
            string.Concat(link.TakeWhile(letter => letter == '/' || char.IsLetterOrDigit(letter))),
            new() { ["password"] = manager.Password }
        );
    }

    /// <summary>
    /// The line carries the count from before it is added, so the first is 0.
    /// </summary>
    void Say(Seat seat, string what) => done.Add($"{done.Count, 3} {seat} {what}");

    /// <summary>Tells what was wrong, after everything that has happened.</summary>
    public string? Play(int steps)
    {
        try
        {
            // Counts lines and not turns: one step may say several things, or nothing at all when
            // a project could not be opened.
            while (done.Count < steps && wrong.Count == 0)
                Step(One(seats));
            if (wrong.Count == 0)
                LookForEverything();
        }
        catch (Exception error)
        {
            // An exception is reported like any other finding, so the steps that led to it are
            // printed with it.
            wrong.Add($"{error}");
        }
        return wrong.Count == 0 ? null : string.Join("\n", done.Concat(wrong.Distinct().Select(what => $"=> {what}")));
    }

    void Step(Seat seat)
    {
        // Comes before the action, as an answer has to be noted with the look it belongs to,
        // before that look changes.
        Hear(seat);
        if (random.Next(40) == 0)
            GoBack();
        else if (seat.Person.Designs)
            Design(seat);
        else
            Browse(seat);
        ReadsNothingOfOthers(seat);
    }

    /// <summary>An answer may have come since.</summary>
    void Hear(Seat seat)
    {
        if (seat.Unanswered is not { } look || !(bool)seat.Person.Designs)
            return;
        // Exactly two entries with "Backend" bring no further news, and only end the waiting if
        // nothing of his in the ledger is still unsent. A longer answer is noted like a save, with
        // the look from when he saved. Two entries with another first word, such as "Device",
        // leave him waiting.
        string[] told = seat.Person.Follow();
        // Others have found it on the server already, and may have gone on from it.
        if (told is ["Backend", _] && Array.TrueForAll(seat.Had, work => work is null or { IsSent: true } || !ledger.Saved.Contains(work)))
            seat.Unanswered = null;
        // Otherwise nobody has saved anything since.
        else if (told is ["Backend", ..] or { Length: > 2 })
            Take(seat, told, look);
    }

    // In the designer.

    void Design(Seat seat)
    {
        // The order of the cases matters. A number whose condition fails goes on to the later
        // ones, so 3, 4, 5, 6 and 9 end at "< 11" and the seat leaves: a customer does so for six
        // numbers of twenty, 10 included. From 11 on the default changes and saves.
        switch (random.Next(20))
        {
            // Somebody's first save is still on its way.
            case var _ when seat.Person.IsEmpty:
                seat.Person.Leave(false);
                seat.Forget();
                break;
            case < 3:
                Change(seat);
                break;
            case 3 when seat.Who.IsStaff:
                Save(seat, isApart: true);
                break;
            case 4 when seat.Who.IsStaff:
                Offer(seat);
                break;
            case 5 when seat.Who.IsStaff:
                var reader = One(customers);
                Say(seat, $"writes a mail to {reader.First}, which does not get through");
                seat.Person.Mail(
                    reader.Name,
                    reader.Mail,
                    new Fault("standart.txt", FaultKind.Fails, 503, TimeSpan.FromSeconds(1), Once: true)
                );
                if (random.Next(2) == 0)
                    break;
                Say(seat, "leaves");
                seat.Person.Leave(false);
                ChangePlaces(seat);
                break;
            // Of two with one name nobody could tell which was copied.
            case 6
                when seat is { Who.IsStaff: true, Project: { } project } && ledger.Projects.Count(one => one.Title == project.Title) == 1:
                string[] look = seat.Person.Seen;
                string? copy = seat.Person.CopyHere();
                string[] told = seat.Person.Follow();
                Say(seat, $"copies {project.Title}, which is open: {copy ?? "in vain"}, {string.Join(", ", told)}");
                // It is saved before that.
                Take(seat, told, look);
                // Take may have put another project into seat.Project, and the copy is one of
                // that.
                if (copy is not null)
                    ledger.Copy(seat.Project, copy, seat.Who, seat.Keeper.Number);
                break;
            case 9 when seat is { Who.IsStaff: true, Project: not null }:
                Publish(seat);
                break;
            case 7:
                // Stays so until it is drawn again, or until ChangePlaces or the final look gives
                // the connection back.
                seat.Person.Offline = !seat.Person.Offline;
                Say(seat, seat.Person.Offline ? "has no connection" : "has a connection again");
                break;
            case 8:
                Restart(seat);
                break;
            case < 11:
                Leave(seat);
                break;
            default:
                Change(seat);
                Save(seat, isApart: false);
                break;
        }
    }

    void Leave(Seat seat)
    {
        var saves = seat.Project is not null && random.Next(2) == 0;
        // Read before leaving, since afterwards no design is open to be read.
        string[] look = seat.Person.Seen;
        Say(seat, saves ? $"saves and leaves: {string.Join("; ", look)}" : "leaves");
        string[]? told = seat.Person.Leave(saves);
        // Null means that he was not asked about changes. That is right only if the design still
        // looks as when he opened or last saved it. Pictures are left out on both sides, as they
        // may have loaded since. Without a known look, as in a room not saved yet, nothing is
        // checked.
        if (
            told is null
            && seat.Look is { } known
            && !known.Select(Ledger.WithoutPictures).SequenceEqual(look.Select(Ledger.WithoutPictures))
        )
            wrong.Add($"{seat} loses without a question: {string.Join("; ", look)}");
        // He goes when a copy stands here.
        if (saves && told is not null)
        {
            // Leave answers without place and title, so both are put in front to give Take the
            // form it reads. The work is noted as being on this device only.
            Take(seat, ["Device", seat.Project!.Title, .. told], look);
            SeesFirst(seat, seat.Project.Title);
        }
        // Has to come after Take, which still needs the project and what he had there.
        seat.Forget();
    }

    void Change(Seat seat)
    {
        // Without a connection 0 and 1 place nothing and fall through to the last branch, where
        // they dress a surface like 6 and 7.
        var (person, wall, what) = (seat.Person, random.Next(4), random.Next(10));
        if (what < 2 && !person.Offline)
        {
            // The width grows with number, so a placed product can be told from those placed
            // before it.
            var (code, width) = (One(Article.Pouf, Article.BedsideTable, Article.Chair), 30 + ++number);
            Say(seat, $"places {code}, {width} cm wide");
            person.Place(code, width);
        }
        else if (what == 2)
        {
            Say(seat, "takes a product away");
            person.TakeAway();
        }
        else if (what == 3)
        {
            Say(seat, "puts a photo behind the room");
            person.PutPhoto(++number);
        }
        else if (what == 4)
        {
            Say(seat, "makes the room higher");
            person.Raise(Height);
        }
        else if (what == 8)
        {
            var (steps, back) = (random.Next(1, 5), random.Next(3) > 0);
            Say(seat, $"{(back ? "takes back" : "does again")} {steps} steps");
            person.Step(steps, back);
        }
        else if (what == 9)
        {
            Say(seat, "takes the photo away");
            person.TakePhotoAway();
        }
        else
        {
            // Null stands for the floor, 0 to 3 for a wall.
            int? surface = random.Next(2) == 0 ? null : wall;
            var code = One(Article.WalnutPlanks, Article.NaturalOakPlanks, Article.WalnutPanel);
            Say(seat, $"puts {(what == 5 ? "a picture" : code)} on {(surface is null ? "the floor" : $"wall {wall}")}");
            if (what == 5)
                person.PutPicture(surface, ++number);
            else
                person.Dress(surface, code);
        }
    }

    /// <summary>By it everybody tells the projects of both servers apart.</summary>
    static string TitleFor(Seat seat, Account owner) => $"{owner.First} {(seat.IsAway ? "Yazlığı" : "Evi")}";

    /// <summary>
    /// Each call may give staff somebody else, so callers keep the result. The expected customer
    /// comes up in seven cases of nine: two thirds directly, and a third of the remaining third.
    /// </summary>
    Account Owner(Seat seat) =>
        !seat.Who.IsStaff ? seat.Who
        : random.Next(3) == 0 ? One(customers)
        : expected;

    Fault? Trouble(params IReadOnlyList<string> calls)
    {
        // The call and its kind are drawn even if no fault comes of them. About one time in three
        // there is one, and it strikes once.
        var (call, kind) = (One(calls), (FaultKind)random.Next(3));
        // By the time a photo belongs to its design, and people wait for seconds before a save gives way: here they take none.
        var isTooFast = call == "AddDesignImage" && kind == FaultKind.Late;
        return isTooFast || random.Next(3) > 0 ? null : new Fault(call, kind, 503, Once: true);
    }

    void Save(Seat seat, bool isApart)
    {
        // Both are drawn once and kept, as the title, the name and the mail have to be of the same
        // owner.
        var (owner, fault) = (Owner(seat), Trouble(calls));
        // Nobody could tell two apart that are alike in name and look.
        if (isApart && ledger.Projects.Exists(project => project.Title == TitleFor(seat, owner)))
            seat.Person.Raise(Height);
        // Read after the room was raised and before the save, so that it is what the save
        // contains.
        string[] look = seat.Person.Seen;
        string[] told = seat.Person.Save(isApart, TitleFor(seat, owner), owner.Name, owner.Mail, fault);
        Say(
            seat,
            $"saves{(isApart ? " as a new project" : "")}{(fault is null ? "" : $" ({fault.Path} {fault.Kind})")} {string.Join(", ", told)}: {string.Join("; ", look)}"
        );
        Take(seat, told, look);
    }

    void Offer(Seat seat)
    {
        var owner = Owner(seat);
        // Nobody makes an offer of an empty room.
        if (!seat.Person.Offline && !((string[])seat.Person.Seen)[1].Contains("VN-1"))
            seat.Person.Place(Article.Pouf, 30 + ++number);
        string[] look = seat.Person.Seen;
        var fault = Trouble("Proposal/add");
        // Added by hand here, as the offer itself takes no fault. It is removed again below,
        // because one that was not used up would strike a later offer.
        if (fault is not null)
            ServerOf(seat.IsAway).Faults.Add(fault);
        string[] told = seat.Person.Offer(TitleFor(seat, owner), owner.Name, owner.Mail);
        if (fault is not null)
            ServerOf(seat.IsAway).Faults.Remove(fault);
        Say(seat, $"makes an offer for {owner.First} ({fault?.Kind}) {string.Join(", ", told)}: {string.Join("; ", look)}");
        if (told.Contains("Offer"))
            Note(seat);
        // The design of a project that the server has is not saved with it.
        if (told.Contains(Person.ForWhom))
            Take(seat, told, look);
    }

    /// <summary>Notes what somebody was told about a save: where it is, and in which project.</summary>
    void Take(Seat seat, string[] told, string[] look)
    {
        // The first entry says where the save is, the second names the project, and the rest is
        // news such as a new room. An answer needs at least these two.
        var (isSent, title) = (told[0] == "Backend", told[1]);
        // Until the server has it, the look is kept for Hear, also when it was saved nowhere.
        seat.Unanswered = isSent ? null : look;
        if (told[0] == "Nowhere" || title.Length == 0)
            return;
        seat.Look = look;
        // The title alone is not enough, since a new project may have the name of the old one.
        var isNew = seat.Project?.Title != title || told.Contains(Person.NewProject);
        if (isNew || seat.Project!.IsDeleted || seat.Project.IsAway != seat.IsAway)
        {
            // What only this device had goes on in the new one, also with another server.
            if (!isNew && seat.Project!.IsDeleted)
                ledger.Saved.RemoveAll(work =>
                    !work.IsSent && (work.By, work.Device) == (seat.Who, seat.Keeper.Number) && seat.Had.Contains(work)
                );
            // A new project or one in the place of a deleted one follows on nothing. If only the
            // server is another one, Had stays, and the work goes on from there.
            if (isNew || seat.Project!.IsDeleted)
                seat.Had = new Work?[2];
            // The owner is read from the title, which begins with his first name as TitleFor makes
            // it. The project then counts for the server where the seat is now.
            seat.Project = new Project(title, customers.Where(owner => title.StartsWith(owner.First, StringComparison.Ordinal)))
            {
                IsAway = seat.IsAway,
            };
            ledger.Projects.Add(seat.Project);
        }
        // The manager may read each project, whoever saved it.
        seat.Project.Readers.UnionWith([seat.Who, manager]);
        // A new design that looks like the one before it stands there twice rightly.
        // LookForEverything allows one more for it.
        if (told.Contains(Person.NewDesign) && seat.Had[1]?.Look == look[1])
            seat.Project.Twice.Add(look[1]);
        // A new room makes both parts new, a new design only part 1. What Save returns becomes the
        // predecessor of the next save of that part.
        for (var part = 0; part < 2; part++)
            seat.Had[part] = ledger.Save(
                seat.Project,
                part,
                look[part],
                seat.Who,
                seat.Keeper.Number,
                seat.Had[part],
                seat.Awaited,
                isSent,
                told.Contains(Person.NewRoom) || part == 1 && told.Contains(Person.NewDesign)
            );
    }

    // In the workspace.

    void Browse(Seat seat)
    {
        // The first that does something ends the turn, and the later ones are then not asked and
        // draw nothing.
        if (Tends(seat) || Moves(seat) || Visits(seat))
            return;
        var known = ledger.Projects.Where(project => project.Readers.Contains(seat.Who)).ToArray();
        // People meet where somebody is at work.
        var project = seats.FirstOrDefault(other => other != seat && known.Contains(other.Project))?.Project;
        // If another seat is in a project he knows, he goes there two times in three; otherwise
        // any known one is drawn. It stays null where he knows none.
        if (random.Next(3) == 0 || project is null)
            project = known.Length == 0 ? null : One(known);
        // The device is asked by title, so with two of one title the ledger could not tell which
        // of them was changed.
        var isOnly = project is not null && known.Count(other => other.Title == project.Title) == 1;
        // The conditions do the work themselves: Copy, Remove and the like run in them, and the
        // body only notes what succeeded. A failed one goes on to the later cases, so 20 to 23
        // then open the project, while 0 to 3 and 7 begin a new room.
        switch (random.Next(24))
        {
            case 0 when isOnly && seat.Who.IsStaff && (string?)seat.Person.Copy(project!.Title) is { } copy:
                Say(seat, $"copies {project!.Title}: {copy}");
                ledger.Copy(project, copy, seat.Who, seat.Keeper.Number);
                break;
            case 1 when isOnly && seat.Person.Remove(project!.Title, here: false):
                Say(seat, $"deletes {project!.Title}");
                ledger.Delete(project);
                break;
            case 20 when isOnly && seat.Person.Remove(project!.Title, here: true):
                Say(seat, $"deletes {project!.Title} from this device");
                ledger.DeleteHere(project, seat.Who, seat.Keeper.Number);
                break;
            case > 20 when isOnly && seat.Who.IsStaff && (string[]?)seat.Person.RemoveDesign(project!.Title) is [_, var gone]:
                Say(seat, $"deletes a design in {project!.Title}: {gone}");
                ledger.DeleteDesign(project, gone);
                break;
            case 2 or 3 when seat.Who.IsStaff && seat.Person.LastOffer > 0:
                var owner = One(customers);
                Say(seat, $"makes the last offer one for {owner.First}");
                if (seat.Person.OfferTo(owner.Name, owner.Mail))
                    Note(seat);
                break;
            case 4 or 5:
                ChangePlaces(seat);
                break;
            case 6:
                Restart(seat);
                break;
            case 7 when isOnly && seat.Person.BeginDesign(project!.Title, random.Next(2) == 0, Height):
                string[] look = seat.Person.Seen;
                Say(seat, $"begins a further design in {project!.Title}: {string.Join("; ", look)}");
                // Look stays empty after this, so Leave does not take the unsaved design for a
                // loss.
                seat.Forget();
                seat.Project = project;
                seat.Awaited = ledger.Await(project.Title, look);
                // The design stands in a known room, so the room's part goes on from what was
                // saved there.
                var parts = ledger.Find(project.Title, look, seat.Who, seat.Keeper.Number, seat.IsAway).Parts;
                // What waited on this device may go on in it.
                (seat.Had[0], seat.Had[1]) = (parts[0], seat.Person.WasAsked ? parts[1] : null);
                break;
            case > 7 when project is not null:
                Open(seat, project.Title, random.Next(4) == 0);
                break;
            default:
                Say(seat, "begins a new room");
                seat.Person.Begin(Height);
                seat.Forget();
                Change(seat);
                if (random.Next(4) > 0)
                    Save(seat, isApart: false);
                break;
        }
    }

    void ChangePlaces(Seat seat)
    {
        var next = One(accounts);
        Say(seat, $"signs out, and {next.First} signs in");
        // Given back before signing out, so that the next one begins with a connection.
        seat.Person.Offline = false;
        seat.Person.SignOut();
        seat.SignIn(next);
    }

    void Restart(Seat seat)
    {
        if (seat.Person.Designs && random.Next(2) == 0)
        {
            Change(seat);
            string[] look = seat.Person.Seen;
            // An empty answer means that nothing was kept, and so nothing is noted.
            string[] told = seat.Person.EndDesktop();
            Say(seat, $"sees the desktop end: {string.Join("; ", look)}");
            if (told.Length > 0)
                Take(seat, told, look);
            seat.Forget();
        }
        Say(seat, "ends the program at once, and starts it again");
        // Moving to the server where he already is only ends the device, starts it on the same
        // folder and signs him in again; the faults of the server stay.
        MoveTo(seat, seat.IsAway);
    }

    void Open(Seat seat, string title, bool here)
    {
        // Where the server cannot be reached or has no such project, only the copy on this device
        // is left to open.
        here |= seat.Person.Offline || !ledger.Projects.Exists(project => project.Title == title && project.IsAway == seat.IsAway);
        var (at, room, design) = (random.Next(2), random.Next(2), random.Next(2));
        // Tells which part was not found, and is empty when the design is open. The three numbers
        // are positions counted from 0.
        string missing = seat.Person.Open(here, title, at, room, design, true);
        // There are fewer cards.
        if (missing.Length > 0)
            missing = seat.Person.Open(here, title, 0, 0, 0, true);
        // Also when nothing was opened, so that no earlier project remains for a later save.
        seat.Forget();
        if (missing.Length > 0)
            return;
        string[] look = seat.Person.Seen;
        // Without a connection what his device has never had cannot be fetched.
        if (seat.Person.LacksProducts)
        {
            seat.Person.Leave(false);
            return;
        }
        Say(seat, $"opens {title}{(here ? " on this device" : "")}: {string.Join("; ", look)}");
        Recognise(seat, title, look);
        seat.Awaited = ledger.Await(title, look);
        (seat.Project, seat.Had) = ledger.Find(title, look, seat.Who, seat.Keeper.Number, seat.IsAway, here);
        // From now on Leave can tell whether something was changed.
        seat.Look = look;
    }

    /// <summary>The server is set back to its last backup.</summary>
    void GoBack()
    {
        var (data, copy) = (Path.Combine(folder, "server.db"), Path.Combine(folder, "backup"));
        // Answers that have already come are noted first, or the backup would hold more than the
        // ledger knows to be sent.
        foreach (var seat in seats)
            Hear(seat);
        // The new server gets the same port, so its address stays the same for the devices.
        var port = new Uri(server.Address).Port;
        // Stopped before the copy, so that the file is not written to while it is read or
        // replaced.
        server.Dispose();
        // The first call makes the copy, and each later one goes back to that same copy.
        if (File.Exists(copy))
        {
            done.Add("    The server goes back to its backup");
            File.Copy(copy, data, overwrite: true);
            // The ledger gets what was sent by then, and a way to ask whether a text occurs in the
            // copied file.
            ledger.GoBack(backup, File.ReadAllText(copy).Contains);
            // The branch has its own data and keeps its entries; those of the main server are
            // replaced by the ones from the backup. Showcases and offers are treated alike.
            tasks = tasks.Where(task => task.Value.IsAway).Concat(backupTasks).ToImmutableSortedDictionary();
            showcases = [.. showcases.Where(one => one.IsAway), .. backupShowcases];
            offers = offers.Where(one => one.Key.IsAway).Concat(backupOffers).ToImmutableDictionary();
        }
        else
        {
            done.Add("    The server gets a backup");
            File.Copy(data, copy);
            backup = [.. ledger.Saved.Where(work => work.IsSent)];
            backupTasks = tasks.Where(task => !task.Value.IsAway).ToImmutableSortedDictionary();
            backupShowcases = showcases.RemoveAll(one => one.IsAway);
            backupOffers = [.. offers.Where(one => !one.Key.IsAway)];
        }
        server = Start(folder, port);
        foreach (var seat in seats)
            if (!seat.IsAway)
                seat.Person.Meet(server);
    }

    Server Start(string folder, int port = 0) =>
        Server.Start(
            new ServerOptions
            {
                DataFolder = folder,
                PackageFolder = packages,
                Port = port,
            }
        );

    // What everybody finds.

    void Recognise(Seat seat, string title, string[] look)
    {
        // Looks only at title and part, not at who saved it or when. Who may read it is asked
        // separately with MayRead.
        for (var part = 0; part < 2; part++)
            if (!ledger.Knows(title, part, look[part]))
                wrong.Add($"{seat} finds in {title} what nobody has saved there: {look[part]}");
    }

    /// <summary>Customers read of themselves alone, whatever they click.</summary>
    void ReadsNothingOfOthers(Seat seat)
    {
        // Staff work for all customers, so names of others are to be expected with them.
        if (seat.Who.IsStaff)
            return;
        seat.Person.Follow("İletiyi aç");
        foreach (string words in seat.Person.Words)
        foreach (var other in customers)
            if (other != seat.Who && (words.Contains(other.First) || words.Contains(other.Mail)))
                wrong.Add($"{seat} reads of {other.First}: {words}");
    }

    /// <summary>With a connection, everybody who has used a device goes through all that the pages offer him there.</summary>
    void LookForEverything()
    {
        // Faults left over would hide saved work and look like a loss.
        server.Faults.Clear();
        branch?.Faults.Clear();
        foreach (var seat in seats)
        {
            seat.Person.Offline = false;
            // Before leaving, as Hear only asks while the designer is open.
            Hear(seat);
            if (seat.Person.Designs)
                seat.Person.Leave(false);
        }
        // Customers look at what was made for them too.
        seats[0].Users.UnionWith([customer, newCustomer]);
        List<(Seat Seat, Account Who, string Title, string[] Look, bool Here, bool IsAway, bool IsOwn)> found = [];
        foreach (var seat in seats)
        foreach (var isAway in branch is null ? (bool[])[false] : [true, false])
        foreach (var who in seat.Users.ToArray())
        {
            // MoveTo signs in the one who was there before, so the account is compared only
            // afterwards.
            if (seat.IsAway != isAway)
                MoveTo(seat, isAway);
            if (seat.Who != who)
            {
                seat.Person.SignOut();
                seat.SignIn(who);
            }
            ReadOffers(seat);
            ReadTasks(seat);
            foreach (var here in (bool[])[false, true])
            foreach (var title in ((string[])seat.Person.Projects(here)).Distinct())
            {
                // Projects that the ledger does not know are passed over.
                if (!ledger.Projects.Exists(project => project.Title == title))
                    continue;
                if (!here)
                    wrong.AddRange(((string[])seat.Person.NotFromToday(title)).Select(day => $"{seat} reads of {title}: {day}"));
                if (!ledger.MayRead(who, title, here ? null : isAway))
                    wrong.Add($"{seat} finds {title}");
                foreach (var (look, isOwn) in Offered(seat, title, here))
                {
                    Recognise(seat, title, look);
                    found.Add((seat, who, title, look, here, isAway, isOwn));
                }
            }
        }
        foreach (var showcase in showcases)
            if (Array.Find(seats, seat => seat.IsAway == showcase.IsAway) is { } seat)
                OpenShowcase(seat, showcase);
        TellsNobody(isAway: false);
        // Each piece that should still exist has to be found by the one who made it: what was sent
        // in the server's list, and what was not on a device with the same keeper, whichever seat
        // that is.
        foreach (var work in ledger.Standing)
        {
            var his = found
                .Where(one => one.Who == work.By && one.Title == work.Project.Title && one.IsAway == work.Project.IsAway)
                .ToArray();
            if (
                !Array.Exists(his, one =>
                    work.IsShownAs(one.Look[work.Part]) && (work.IsSent ? !one.Here : work.Device == one.Seat.Keeper.Number)
                )
            )
                wrong.Add(
                    $"{work} is not found, but {string.Join("; ", his.Select(one => $"{one.Look[work.Part]} ({one.Seat.Number}{(one.Here ? " here" : "")})").Distinct())}"
                );
        }
        // Counts designs that look alike, for one reader on one device, in the server's list.
        // States that only the device has are left out, or one design would count twice.
        foreach (
            var alike in found
                .Where(one => one is { Here: false, IsOwn: false })
                .GroupBy(one => (one.Seat, one.Who, one.IsAway, one.Title, Look: string.Join("; ", one.Look)))
        )
        {
            var (title, look) = (alike.Key.Title, alike.First().Look[1]);
            bool IsIt(Work work) => work.IsShownAs(look) || work.LacksPictures && Ledger.WithoutPictures(work.Look) == look;
            // The known ones set the limit, but one is allowed in any case. With two known and one
            // in Twice, three cards are right and a fourth is reported. The look "floor plain" is
            // exempt.
            var known = ledger.Saved.Concat(ledger.Returned).Count(work => work.Project.Title == title && work.Part == 1 && IsIt(work));
            var twice = ledger.Projects.Count(project => project.Title == title && project.Twice.Contains(look));
            if (look != "floor plain" && alike.Count() > Math.Max(1, known) + twice)
                wrong.Add($"{alike.Key.Who.First} finds {alike.Count()} times in {title}: {alike.Key.Look}");
        }
    }

    /// <summary>All designs of a project to which the cards lead, in both states where this device has one of its own.</summary>
    static IEnumerable<(string[] Look, bool IsOwn)> Offered(Seat seat, string title, bool here)
    {
        // One loop runs through three nested positions. The -1 set below becomes 0 through
        // design++, which also runs after continue. For a single design it goes (0,0,0) found,
        // (0,0,1) no design, (0,1,0) no room, (1,0,0) no project, and ends.
        for (var (at, room, design) = (0, 0, 0); ; design++)
        {
            string missing = seat.Person.Open(here, title, at, room, design, true);
            if (missing == "project")
                yield break;
            if (missing == "room")
                (at, room, design) = (at + 1, 0, -1);
            else if (missing == "design")
                (room, design) = (room + 1, -1);
            if (missing.Length > 0)
                continue;
            string[] look = seat.Person.Seen;
            bool isOwn = seat.Person.WasAsked;
            yield return (look, isOwn);
            if (!isOwn)
                continue;
            // He was asked which state he wants, so the same card is opened again with the other
            // answer. It is returned only if it looks different.
            seat.Person.Open(here, title, at, room, design, false);
            string[] theirs = seat.Person.Seen;
            if (!look.SequenceEqual(theirs))
                yield return (theirs, false);
        }
    }

    public void Dispose()
    {
        // Held back answers could otherwise delay the end of the devices.
        server.Faults.Clear();
        // The devices end while their servers still run.
        foreach (var seat in seats)
            seat.End(forGood: true);
        // After the seats, because End reaches the device through Person, which enters its zone
        // again.
        EnterZone(zoneBefore);
        server.Dispose();
        branch?.Dispose();
        // Last, as both servers have their data in it, the branch in a folder inside.
        Directory.Delete(folder, recursive: true);
    }

    public override string ToString() => $"{clock.Elapsed.TotalSeconds:0.0} s";
}
