/*
 * Checks how LocalProjects keeps the projects of several keepers in one folder, where a number
 * alone does not tell which project is meant. Most tests write with Keep or LocalProjects.Change
 * and then look at the folder through the eyes of one keeper with Names, Read or Find. A keeper is
 * an account and a server; what else tells projects apart is the time their room was made, the
 * numbers they had before, and KeptAs. The order of the names matters in the comparisons: a
 * replaced project keeps its place, a new one goes to the end.
 */
using Engine;
using Venmora.Backend;

namespace Venmora.Tests.Sessions;

/// <summary>Several people and servers have projects in one folder, some with the same numbers.</summary>
public sealed class KeeperTests : IDisposable
{
    /// <summary>
    /// elif and mert are two accounts with one server, and moved is elif's account with another
    /// server. So elif and moved see the same projects but must not mix up their numbers.
    /// </summary>
    static readonly Keeper elif = new("elif@venmora.example", "https://sales.venmora.example"),
        mert = new("mert@venmora.example", elif.Server),
        moved = new(elif.Account, "own 7"),
        guest = new("", elif.Server);
    /// <summary>
    /// Tests add hours to this time to make another project with the same number, and milliseconds
    /// to try how exact the comparison is.
    /// </summary>
    static readonly DateTime made = new(2026, 5, 4, 10, 20, 30);

    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;

    public void Dispose() => TestFolder.Remove(folder);

    /// <summary>
    /// Room and design are numbered after the project: project 7 has room 8 and design 9, which the
    /// calls of Find below rely on. Without a time the room and the design have the default date. A
    /// null keeper stores a project that belongs to nobody yet.
    /// </summary>
    void Keep(Keeper? keeper, int id, string name, DateTime made = default) =>
        LocalProjects.Change(
            folder,
            current =>
                current.Keep(
                    new ProjectVM { Id = id, ProjectName = name },
                    new CustomerRoomDTO { Id = id + 1, CreateDate = made },
                    new RoomDesignDTO { Id = id + 2, CreateDate = made }
                ),
            keeper
        );

    /// <summary>
    /// A null keeper gives everybody's projects, in the order in which they are stored.
    /// </summary>
    string[] Names(Keeper? keeper) => [.. LocalProjects.Read(folder, keeper).Details.Select(project => project.ProjectName!)];

    [Fact]
    public void Each_sees_replaces_and_removes_only_his_own_and_the_others_stand_as_before()
    {
        // The two keepers write in turn, so that their records lie mixed in the file and a wrong
        // replacement or removal would show in the order.
        Keep(elif, 7, "Elif 7");
        Keep(mert, 7, "Mert 7");
        Keep(elif, 8, "Elif 8");
        Keep(mert, 9, "Mert 9");
        Assert.Equal(
            [
                ["Elif 7", "Elif 8"],
                ["Mert 7", "Mert 9"],
                [],
            ],
            new[] { elif, mert, guest }.Select(Names)
        );

        var details = Path.Combine(folder, "ProjectDetails.txt");
        // A property that the program does not know. It must survive when somebody else's project
        // is written, so foreign records may not be rebuilt from the known properties alone.
        const string later = "\"ofALaterVersion\":1,\"ProjectName\":\"Mert 9\"";
        File.WriteAllText(details, File.ReadAllText(details).Replace("\"ProjectName\":\"Mert 9\"", later));
        Keep(elif, 7, "Elif 7, yeni");
        // The changed project stays first and Mert's project 7 is untouched, although both have
        // the same number.
        Assert.Equal(["Elif 7, yeni", "Mert 7", "Elif 8", "Mert 9"], Names(null));
        Assert.Contains(later, File.ReadAllText(details));
        LocalProjects.Change(folder, current => current.Remove(new ProjectDTO { Id = 7 }), elif);
        Assert.Equal(["Mert 7", "Elif 8", "Mert 9"], Names(null));
        var others = LocalProjects.Read(folder, mert);
        // Rooms and designs are stored apart from the projects, so removing elif's 7 must spare
        // Mert's room 8 and design 9 as well.
        Assert.Equal((7, 8, 9), (others.Details[0].Id, others.Rooms[0].Id, others.Designs[0].Id));
    }

    [Fact]
    public void One_damaged_record_costs_nobody_his_other_projects()
    {
        Keep(elif, 7, "Kara");
        Keep(elif, 8, "Ak");
        var details = Path.Combine(folder, "ProjectDetails.txt");
        var text = File.ReadAllText(details);
        // Cuts the server out of the first record, Kara's, and leaves the rest of the text
        // readable.
        File.WriteAllText(
            details,
            text.Remove(text.IndexOf(",\"Server\"", StringComparison.Ordinal), $",\"Server\":\"{elif.Server}\"".Length)
        );
        // Keeping an offer and removing it again writes the folder twice. Kara must outlast both
        // writes and still be counted as elif's, and nothing of the offer's project may remain.
        LocalProjects.Change(folder, current => current.KeepOffer(new ProjectVM { Id = -9, UnsavedOffers = [new()] }), elif);
        LocalProjects.Change(folder, current => current.RemoveOffer(-9, "TRY"), elif);
        Assert.Equal(["Kara", "Ak"], Names(elif));
    }

    [Fact]
    public void What_somebody_has_made_stays_his_with_every_server_and_is_never_taken_for_another_project_with_its_number()
    {
        Keep(elif, 7, "Kara", made);
        Assert.Equal(["Kara"], Names(moved));
        // The numbers fit, but the room was made an hour later, so this is not Kara.
        Assert.Null(LocalProjects.Find(folder, 7, 9, moved, new CustomerRoomDTO { Id = 8, CreateDate = made.AddHours(1) }));
        Keep(moved, 7, "Yeni", made.AddHours(1));
        // That server begins anew, too.
        Keep(elif, 7, "Sonraki", made.AddHours(2));
        // Three projects came with the number 7, told apart by the times of their rooms.
        Assert.Equal(["Kara", "Yeni", "Sonraki"], Names(elif));
        // The number now means the project that this server made last, so Sonraki goes and the two
        // older ones stay.
        LocalProjects.Change(folder, current => current.Remove(new ProjectDTO { Id = 7 }), elif);
        Assert.Equal(["Kara", "Yeni"], Names(elif));
        // Projects that had the same number at first must have different ones when read together,
        // or a number would lead to two of them.
        Assert.Equal(2, LocalProjects.Read(folder, elif).Details.Select(project => project.Id).Distinct().Count());

        // The first one is back.
        Keep(elif, 7, "Kara, yeni", made);
        // Kara is recognised by its time although 7 had passed to others meanwhile, so it is
        // replaced in its old place and not added.
        Assert.Equal(["Kara, yeni", "Yeni"], Names(elif));
    }

    /// <summary>
    /// A product's number is valid with the server that gave it. For the same account with another
    /// server it must read as 0.
    /// </summary>
    [Fact]
    public void Another_server_is_never_told_the_numbers_that_products_had_with_the_first()
    {
        var design = new RoomDesignDTO { Id = 9, CustomerRoomProducts = [new() { ProductCode = "VN-1006", ProductId = 17 }] };
        LocalProjects.Change(folder, current => current.Keep(new() { Id = 7 }, new() { Id = 8 }, design), elif);
        // Reads the number in both places where a design is found: inside its project's room and
        // in the separate list of designs. Single also fails if a design were there twice.
        int[] Numbers(Keeper keeper)
        {
            var all = LocalProjects.Read(folder, keeper);
            var opened = all.Details.Single().CustomerRooms.Single().RoomDesigns!.Single();
            return [.. new[] { opened, all.Designs.Single() }.Select(one => one.CustomerRoomProducts!.Single().ProductId)];
        }
        Assert.Equal([17, 17], Numbers(elif));
        Assert.Equal([0, 0], Numbers(moved));
    }

    /// <summary>
    /// The numbers of the offer, its product and its customer come from the first server, so they
    /// must be gone when the offer is read with the second.
    /// </summary>
    [Fact]
    public void An_unsaved_offer_takes_no_numbers_to_another_server()
    {
        var offer = new ProposalDetails
        {
            Id = 5,
            Code = "T-5",
            Customer = new CustomerShort { Id = "elif", FullName = "Elif" },
            ProposalItems = [new ProposalItemDetails { ProductId = 12 }],
        };
        LocalProjects.Change(folder, current => current.KeepOffer(new ProjectVM { Id = -3, UnsavedOffers = [offer] }), elif);
        var there = Assert.Single(Assert.Single(LocalProjects.Read(folder, moved).Details).UnsavedOffers!);
        Assert.Equal((0, 0, null), (there.Id, there.ProposalItems![0].ProductId, there.Customer?.Id));
    }

    [Fact]
    public void Whoever_goes_to_and_fro_between_servers_finds_both_projects_with_the_same_number()
    {
        // Within a second of each other.
        var (here, elsewhere) = (made.AddMilliseconds(300), made.AddMilliseconds(1100));
        Keep(elif, 7, "Kara", here);
        // Both designs have the number 9, so the one byte in each picture shows later whose card
        // was read.
        new DesignPictures(folder, elif).WriteCard(9, [1]);
        Keep(moved, 7, "Yeni", elsewhere);
        new DesignPictures(folder, moved).WriteCard(9, [2]);
        // One that no server has made has no time.
        Keep(null, 3, "Eski");
        // Each server comes round twice, so the second round starts from what the change to the
        // other server has left behind.
        foreach (var (keeper, there) in new[] { (elif, here), (moved, elsewhere), (elif, here), (moved, elsewhere) })
        {
            // An empty change still counts as work done under this keeper, and the lookups after
            // it must hold.
            LocalProjects.Change(folder, _ => { }, keeper);
            Assert.Equal(
                there,
                LocalProjects.Find(folder, 7, 9, keeper, new CustomerRoomDTO { Id = 8, CreateDate = there })?.Design.CreateDate
            );
            // Eski has no time, so a room with the right numbers and a real time may not be taken
            // for it.
            Assert.Null(LocalProjects.Find(folder, 3, 5, keeper, new CustomerRoomDTO { Id = 4, CreateDate = made }));
            // Their pictures stay on their cards.
            var (all, pictures) = (LocalProjects.Read(folder, keeper), new DesignPictures(folder, keeper));
            // Goes from project to design to card by the numbers valid at the moment, so pictures
            // must follow when projects are renumbered. The first two are Kara and Yeni; Eski has
            // no picture.
            Assert.Equal(
                [1, 2],
                all.Details.Take(2)
                    .Select(project => all.Designs.IdIn(project.Id)!.Value)
                    .Select(design => pictures.Read(pictures.CardOf(design))!.Single())
            );
        }
    }

    [Fact]
    public void What_is_open_goes_to_its_own_place_when_another_device_has_given_its_number_to_the_next_project()
    {
        // The design gets its room's number. formerly holds the numbers of project, room and
        // design before this save, for finding the stored record when the server has given new
        // ones.
        void Save(Keeper keeper, ProjectVM project, CustomerRoomDTO room, (int, int, int) formerly = default) =>
            LocalProjects.Change(folder, current => current.Keep(project, room, new RoomDesignDTO { Id = room.Id }, formerly), keeper);
        // Shows each project with its rooms, since the room's description tells which save has
        // reached which project.
        string[] Found() =>
            [
                .. LocalProjects
                    .Read(folder, elif)
                    .Details.Select(project =>
                        $"{project.ProjectName}: {string.Join(", ", project.CustomerRooms.Select(room => room.Description))}"
                    ),
            ];
        CustomerRoomDTO Room(int id, string name, DateTime made = default) =>
            new()
            {
                Id = id,
                Description = name,
                CreateDate = made,
            };

        // The server has made the project and not yet its room when the other device writes, which works with another server.
        var project = new ProjectVM { Id = 7, ProjectName = "Kara" };
        Save(elif, project, Room(-5, "Kara"));
        Save(moved, new ProjectVM { Id = 7, ProjectName = "Ak" }, Room(8, "Ak", made));
        // Room 8 with project 7 is also what Ak has. The former room number -5 leads to Kara,
        // whose room is replaced.
        Save(elif, project, Room(8, "Kara", made.AddHours(1)), (7, -5, -5));
        Assert.Equal(["Kara: Kara", "Ak: Ak"], Found());

        // The other server gives a number again while its first project is open here.
        var open = LocalProjects.Read(folder, elif).Details.Single(known => known.ProjectName == "Ak");
        Save(moved, new ProjectVM { Id = 7, ProjectName = "Yeni" }, Room(8, "Yeni", made.AddHours(2)));
        // The open project must go back to Ak's record and not to Yeni, which has since received
        // the same number from the other server.
        Save(elif, open, open.CustomerRooms.Single());
        Assert.Equal(["Kara: Kara", "Ak: Ak", "Yeni: Yeni"], Found());
        // Removing follows the same rule: Ak goes, the others stay.
        LocalProjects.Change(folder, current => current.Remove(open), elif);
        Assert.Equal(["Kara: Kara", "Yeni: Yeni"], Found());

        // The other device goes on with the one that is open here, and its server has made it there.
        var theirs = LocalProjects.Read(folder, moved).Details.Single(known => known.ProjectName == "Kara");
        // Taken before the next line overwrites them, as these numbers are the link to the stored
        // Kara. The design has none to give, hence 0.
        var formerly = (theirs.Id, theirs.CustomerRooms.Single().Id, 0);
        (theirs.Id, theirs.CustomerRooms) = (9, []);
        Save(moved, theirs, Room(10, "Kara, orada", made.AddHours(3)), formerly);
        Save(elif, project, Room(8, "Kara, burada", made.AddHours(1)));
        // The other device's save has taken over Kara's place. The version still open here no
        // longer belongs there, so it is added at the end and neither is lost.
        Assert.Equal(["Kara: Kara, orada", "Yeni: Yeni", "Kara: Kara, burada"], Found());
    }

    [Fact]
    public async Task What_is_known_of_pictures_waits_for_another_program_that_writes_in_the_folder()
    {
        var (pictures, known) = (new DesignPictures(folder, elif), Path.Combine(folder, "Pictures.txt"));
        Task noting;
        // The lock is held across an await and may be released on another thread than the one that
        // took it, so it must not be bound to a thread.
        using (LocalProjects.Lock(folder))
        {
            noting = Task.Run(() => pictures.Note("/File/download/2", "WallImage2.jpg"));
            // Gives Note up to 300 milliseconds to finish wrongly; if it waits for the lock, the
            // delay ends first.
            await Task.WhenAny(noting, Task.Delay(300));
            Assert.False(noting.IsCompleted);
            // It has read the file already, and adds to what stood there.
            File.WriteAllText(known, """{"/File/download/1":"WallImage1.jpg"}""");
        }
        // The lock is free now. Awaiting also brings out any exception that Note has thrown.
        await noting;
        // Note must add to the file as it stands after the wait; writing back what was read
        // earlier would lose this entry.
        Assert.Contains("WallImage1.jpg", File.ReadAllText(known));
    }

    [Fact]
    public void A_server_that_was_set_back_gives_a_number_again_and_both_projects_stay()
    {
        Keep(elif, -5, "Yeni");
        Keep(elif, 7, "Kara", made);
        // Remembers which stored record the open project came from, before the server gives it the
        // number that Kara has.
        var open = LocalProjects.Read(folder, elif).Details[0].KeptAs;
        LocalProjects.Change(
            folder,
            current =>
                current.Keep(
                    new ProjectVM
                    {
                        Id = 7,
                        ProjectName = "Yeni",
                        KeptAs = open,
                    },
                    new CustomerRoomDTO { Id = 8, CreateDate = made.AddHours(1) },
                    new RoomDesignDTO { Id = 9 },
                    (-5, -4, -3)
                ),
            elif
        );
        // Yeni was found by its record and its former numbers, so it keeps the first place and
        // Kara is not overwritten.
        Assert.Equal(["Yeni", "Kara"], Names(elif));
        // The server's 7 belongs to the project saved last under it; Kara has to give it up and
        // gets a negative number.
        Assert.Equal([7, -8], LocalProjects.Read(folder, elif).Details.Select(project => project.Id));
        // A colleague's new project, opened and saved here.
        LocalProjects.Change(
            folder,
            current =>
                current.Keep(
                    new ProjectVM { Id = 7, ProjectName = "Başka" },
                    new CustomerRoomDTO { Id = 8, CreateDate = made.AddHours(2) },
                    new RoomDesignDTO { Id = 9 }
                ),
            elif
        );
        // This save brought no former numbers and no KeptAs, and its room has a later time, so it
        // may not replace Yeni.
        Assert.Equal(["Yeni", "Kara", "Başka"], Names(elif));
    }

    [Fact]
    public void What_nobody_has_goes_to_the_first_who_signs_in_and_its_numbers_mean_nothing_until_the_server_knows_them()
    {
        Keep(null, 60, "Eski", made);
        Assert.Empty(Names(guest));
        // Reading alone already shows elif the project that nobody has.
        Assert.Equal(["Eski"], Names(elif));
        // The first change makes it elif's for good, even an empty one, and from then on Mert does
        // not see it.
        LocalProjects.Change(folder, _ => { }, elif);
        Assert.Empty(Names(mert));

        // Another project has its number on the server: both are kept.
        Assert.Null(LocalProjects.Find(folder, 60, 62, elif, new CustomerRoomDTO { Id = 61, CreateDate = made.AddHours(1) }));
        Keep(elif, 60, "Başka", made.AddHours(1));
        Assert.Equal(["Eski", "Başka"], Names(elif));
        // Eski has a negative number because its 60 did not come from this server; Başka holds the
        // real 60.
        Assert.Equal([true, false], LocalProjects.Read(folder, elif).Details.Select(project => project.Id < 0));
    }

    [Fact]
    public void A_project_of_an_earlier_version_is_the_servers_where_its_room_was_made_at_the_same_time()
    {
        Keep(null, 60, "Eski", made);
        // 400 milliseconds later but within the same second, which counts as the same time.
        var room = new CustomerRoomDTO { Id = 61, CreateDate = made.AddMilliseconds(400) };
        // If nothing is found, the default pair of zeros makes the comparison fail.
        Assert.Equal((61, 62), LocalProjects.Find(folder, 60, 62, elif, room) is { } found ? (found.Room.Id, found.Design.Id) : default);
        Keep(elif, 60, "Yeni", made);
        Assert.Equal(["Yeni"], Names(elif));
        // The times agree, so the server's number is confirmed and stays 60, and the project is
        // replaced, not doubled.
        Assert.Equal(60, LocalProjects.Read(folder, elif).Details.Single().Id);
    }

    [Fact]
    public void A_design_that_the_server_made_unheard_is_found_although_another_project_has_its_number_here()
    {
        Keep(elif, 7, "Kara", made);
        // A design with a number of its own making, -50, whose request to the server is still
        // without an answer.
        var waiting = new RoomDesignDTO { Id = -50, Unanswered = ["later"] };
        LocalProjects.Change(folder, current => current.Details.Single().CustomerRooms.Single().RoomDesigns!.Add(waiting), elif);
        // Yeni takes over the number 7, so from here on Kara can be found by its room's time but
        // not by its number.
        Keep(elif, 7, "Yeni", made.AddHours(1));
        var there = new CustomerRoomDTO
        {
            Id = 8,
            CreateDate = made,
            RoomDesigns = [new() { Id = 9 }, new() { Id = 12 }],
        };
        // The room's time leads to Kara. Of the server's designs 9 is known there and 12 is not,
        // so 12 must be the waiting one.
        Assert.Equal(-50, LocalProjects.Find(folder, 7, 12, elif, there)?.Design.Id);
    }

    [Fact]
    public void A_project_of_an_earlier_version_takes_its_place_when_the_server_has_numbered_it()
    {
        Keep(elif, -5, "Eski");
        // Without KeptAs the record can be found by its former numbers alone.
        LocalProjects.Change(folder, current => current.Details.Single().KeptAs = null, elif);
        // Until now nothing could be written.
        LocalProjects.Change(
            folder,
            current =>
                current.Keep(
                    new ProjectVM { Id = 7, ProjectName = "Eski, yeni" },
                    new CustomerRoomDTO { Id = 8, CreateDate = made },
                    new RoomDesignDTO { Id = 9 },
                    (-5, -4, -3)
                ),
            elif
        );
        // The former number -5 has led to Eski, so it was replaced; otherwise both names would be
        // listed.
        Assert.Equal(["Eski, yeni"], Names(elif));
    }
}
