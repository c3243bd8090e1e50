/*
 * Checks the projects that are kept on this device as four JSON files in one folder: how they are
 * read, changed, repaired after a damaged or interrupted write, and shared between programs.
 * LocalProjects.Read and Change work on a folder directly, while a Repository session adds
 * opening, removing and the reporting of errors. ProjectDetails.txt is written first and decides
 * which projects exist, and the other files are brought into line with it. xUnit makes a new
 * instance for each test, so each has a temporary folder and a World of its own, and Dispose
 * removes the folder.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Sessions;

public sealed class LocalProjectsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;
    readonly World world = new();

    public LocalProjectsTests()
    {
        // The object is dropped because its constructor is wanted for its effect: from here on a
        // session without a chosen path works in this temporary folder.
        _ = new DataFolder(folder);
        SalesAccount.StoreSignIn("elif@venmora.example", "şifre", "token");
    }

    public void Dispose() => TestFolder.Remove(folder);

    /// <summary>
    /// Three projects that appear in all four lists: rows, details, rooms and designs. A room and a
    /// design have the number of their project, so one list of ids can be compared with any of the
    /// files.
    /// </summary>
    static LocalProjects Three() =>
        new(
            [.. Ids.Select(id => new ProjectDTO { Id = id, Keeper = Keeper.Present })],
            [
                .. Ids.Select(id => new ProjectVM
                {
                    Id = id,
                    Keeper = Keeper.Present,
                    CustomerRooms = [new() { Id = id }],
                }),
            ],
            [.. Ids.Select(id => new CustomerRoomDTO { Id = id })],
            [.. Ids.Select(id => new RoomDesignDTO { Id = id })]
        );

    static readonly int[] Ids = [7, 8, 9];

    [Fact]
    public void Projects_are_opened_from_the_folder_that_the_user_chose()
    {
        var chosen = Path.Combine(folder, "Projelerim");
        Three().Write(chosen);
        PreferenceStore.SetString("LocalProjectPath", chosen);
        // The session is given no path of its own, so the preference written just before is what
        // leads it to the chosen folder.
        var session = world.Add(new SceneObject("Repository", new Repository(), new PreProcessor())).Need<Repository>();
        Read(session);
        Assert.Equal(Ids, session.LocalProjectList.Select(project => project.Id));
        // An id that is not in the list opens nothing and is answered with false, not with an
        // exception.
        Assert.False(session.OpenLocalProject(new() { Id = 1 }));
        Assert.True(session.OpenLocalProject(new() { Id = 8 }));
        // Opening a project selects its room as well and marks the session as working on a local
        // project.
        Assert.Equal((8, 8, true), (session.SelectedProject!.Id, session.SelectedRoom!.Id, session.localProject));
    }

    [Fact]
    public void A_project_leaves_all_files_and_a_broken_file_is_never_written_over()
    {
        Three().Write(folder);
        var session = world.Add(new SceneObject("Repository", new Repository())).Need<Repository>();
        Assert.True(session.RemoveLocalProject(new() { Id = 8 }));
        // The files are read afresh, so the comparison is with what is on disk and not with the
        // session's memory. Project 8 stands in the middle, which shows that both neighbours stay.
        var left = LocalProjects.Read(folder);
        int[][] ids =
        [
            [.. left.Rows.Select(item => item.Id)],
            [.. left.Details.Select(item => item.Id)],
            [.. left.Rooms.Select(item => item.Id)],
            [.. left.Designs.Select(item => item.Id)],
        ];
        Assert.All(ids, list => Assert.Equal([7, 9], list));

        var details = Path.Combine(folder, "ProjectDetails.txt");
        File.WriteAllText(details, "[{\"Id\": 7");
        // The text breaks off in the middle of a record. Removing is refused, because writing back
        // what could be read would destroy the rest.
        Assert.False(session.RemoveLocalProject(new() { Id = 7 }));
        Assert.Equal("[{\"Id\": 7", File.ReadAllText(details));
        Read(session);
        // Reading reports the path of the broken file and gives an empty list, so that the user
        // learns why no project is shown.
        Assert.Equal((details, 0), (session.LocalProjectsError, session.LocalProjectList.Count));
    }

    [Fact]
    public void Devices_with_other_languages_share_a_folder_and_see_the_latest_project_first()
    {
        foreach (var (id, language) in ((int, string)[])[(7, "tr-TR"), (8, "en-US")])
        {
            using var culture = new Culture(language);
            // Keep gets no dates here, so the time of saving comes from the code under test and is
            // written while the culture of that device is in force.
            LocalProjects.Change(folder, current => current.Keep(new() { Id = id }, new() { Id = id }, new() { Id = id }), Keeper.Present);
        }
        using var turkish = new Culture("tr-TR");
        var rows = LocalProjects.Read(folder, Keeper.Present).Rows;
        // Project 8 was saved last, under another culture than the one that reads. Dates written
        // in the manner of the culture, 4.05.2026 beside 5/4/2026, could not be put in order
        // reliably.
        Assert.Equal([8, 7], ProjectCardGenerator.NewestFirst(rows, local: true).Select(project => project.Id));
    }

    [Fact]
    public void A_save_leaves_what_a_server_that_has_gone_back_has_lost_of_the_other_rooms()
    {
        var made = new DateTime(2026, 5, 4, 10, 0, 0);
        // Saves room 1 with the first design, while the others travel along as room 2, which is
        // not the one being saved. The number of saves sets both ModifyNr and ModifyDate, one hour
        // for each, so a lower number is also an older state.
        void Save(params (int Design, int Saves)[] there)
        {
            var designs = Array.ConvertAll(there, one => new RoomDesignDTO
            {
                Id = one.Design,
                CreateDate = made,
                ModifyNr = one.Saves,
                ModifyDate = made.AddHours(one.Saves),
            });
            CustomerRoomDTO[] rooms = [new() { Id = 1, RoomDesigns = [designs[0]] }, new() { Id = 2, RoomDesigns = [.. designs[1..]] }];
            LocalProjects.Change(
                folder,
                here => here.Keep(new() { Id = 7, CustomerRooms = [.. rooms] }, rooms[0], designs[0]),
                Keeper.Present
            );
        }
        Save((11, 1), (21, 3), (22, 1));
        // The server now knows design 21 only as of its second save and has lost 22. For the room
        // that is not being saved the folder's later state must win, so 21 stays at 3 and 22
        // remains.
        Save((11, 2), (21, 2));
        var other = LocalProjects.Read(folder, Keeper.Present).FindRoom(new() { Id = 7 }, new() { Id = 2 })!;
        Assert.Equal([(21, 3), (22, 1)], other.RoomDesigns!.Select(design => (design.Id, design.ModifyNr)));
    }

    [Fact]
    public void A_folder_that_is_away_is_not_an_empty_one()
    {
        var drive = Path.Combine(folder, "drive");
        var session = world.Add(new SceneObject("Repository", new Repository { LocalProjectPath = drive })).Need<Repository>();
        Read(session);
        // The missing folder is reported by its path and must not be created: an empty folder in
        // its place would look like a user without projects.
        Assert.Equal(drive, session.LocalProjectsError);
        Assert.False(Directory.Exists(drive));
    }

    /// <summary>In the order in which they are written.</summary>
    static readonly string[] files = ["ProjectDetails.txt", "Projects.txt", "Rooms.txt", "Designs.txt"];

    /// <summary>
    /// Gives the project ids that each file knows, in the order of the files array. Rooms and
    /// designs are asked for ProjectId, since their own ids say nothing about the project.
    /// </summary>
    static int[][] OwnersIn(string folder)
    {
        var found = LocalProjects.Read(folder);
        return
        [
            [.. found.Details.Select(item => item.Id)],
            [.. found.Rows.Select(item => item.Id)],
            [.. found.Rooms.Select(item => item.ProjectId)],
            [.. found.Designs.Select(item => item.ProjectId)],
        ];
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_write_that_was_cut_off_the_files_agree_again(bool removes)
    {
        // Rooms have ids of their own, one of them that of another project.
        var three = new LocalProjects(
            [.. Ids.Select(id => new ProjectDTO { Id = id })],
            [.. Ids.Select(id => new ProjectVM { Id = id, CustomerRooms = [new() { Id = id + 1, ProjectId = id }] })],
            [.. Ids.Select(id => new CustomerRoomDTO { Id = id + 1, ProjectId = id })],
            [.. Ids.Select(id => new RoomDesignDTO { ProjectId = id })]
        );
        // Both complete states are written to folders of their own, from which every half-finished
        // state can be put together. Rooms 8, 9 and 10 belong to projects 7, 8 and 9, so a removal
        // of project 8 that went by the room's id would hit the room of project 7.
        var (with, without) = (Path.Combine(folder, "with"), Path.Combine(folder, "without"));
        three.Write(with);
        three.Remove(new ProjectDTO { Id = 8 });
        three.Write(without);
        var (before, after) = removes ? (with, without) : (without, with);
        // Counts the files that were renewed before the cut: 0 means that nothing has happened
        // yet, 4 that the write was completed.
        for (var written = 0; written <= files.Length; written++)
        {
            for (var i = 0; i < files.Length; i++)
                File.Copy(Path.Combine(i < written ? after : before, files[i]), Path.Combine(folder, files[i]), overwrite: true);
            // The comparison binds tighter than the inequality. When removing, 0 files give false
            // != true and thus the old 7, 8, 9, while 1 file gives 7, 9. When adding it is the
            // reverse. The first file alone settles the outcome for all four.
            int[] expected = written > 0 != removes ? [7, 8, 9] : [7, 9];
            Assert.All(OwnersIn(folder), owners => Assert.Equal(expected, owners));
        }
    }

    [Fact]
    public void A_save_that_was_cut_off_leaves_the_new_design_or_the_last_one()
    {
        // The floor is stored twice, within the project's details and in the list of designs, so
        // the two can contradict each other after a cut.
        static LocalProjects With(string floor) =>
            new(
                [new() { Id = 7 }],
                [
                    new()
                    {
                        Id = 7,
                        CustomerRooms =
                        [
                            new()
                            {
                                Id = 1,
                                ProjectId = 7,
                                RoomDesigns = [new() { Id = 2, FloorTextureCode = floor }],
                            },
                        ],
                    },
                ],
                [new() { Id = 1, ProjectId = 7 }],
                [
                    new()
                    {
                        Id = 2,
                        ProjectId = 7,
                        FloorTextureCode = floor,
                    },
                ]
            );
        var (before, after) = (Path.Combine(folder, "before"), Path.Combine(folder, "after"));
        With("meşe").Write(before);
        With("ceviz").Write(after);
        for (var written = 0; written <= files.Length; written++)
        {
            for (var i = 0; i < files.Length; i++)
                File.Copy(Path.Combine(i < written ? after : before, files[i]), Path.Combine(folder, files[i]), overwrite: true);
            // Half of a file lies beside the one that it was to replace.
            var half = Path.Combine(folder, $"ProjectDetails.txt.{Guid.NewGuid():N}.part");
            File.WriteAllText(half, "[{\"Id\": 7");
            // After one file the details say ceviz and Designs.txt still says meşe; the answer
            // must be ceviz, as the details win. The half file beside them is ignored.
            Assert.Equal(written > 0 ? "ceviz" : "meşe", LocalProjects.Read(folder).Find(7, 2)!.Value.Design.FloorTextureCode);
            // A change that alters nothing still clears away the half file. Whatever else it
            // writes is replaced by the copies at the start of the next round.
            LocalProjects.Change(folder, _ => { });
            Assert.False(File.Exists(half));
        }
    }

    [Fact]
    public void Two_programs_that_share_a_folder_lose_nothing_of_each_other()
    {
        // The upper bound is exclusive, so ids 1 to 40 are saved. Reading, changing and writing
        // must be one undivided step, otherwise a save would write back a list that lacks what
        // another had just added.
        Parallel.For(1, 41, id =>
            LocalProjects.Change(folder, current =>
                current.Keep(new ProjectVM { Id = id }, new CustomerRoomDTO { Id = id }, new RoomDesignDTO { Id = id })
            )
        );
        // Sorted first, because the order in which the threads arrive is not fixed.
        Assert.Equal(Enumerable.Range(1, 40), LocalProjects.Read(folder).Details.Select(project => project.Id).Order());
    }

    [Fact]
    public void A_save_leaves_the_other_projects_as_they_stand_there()
    {
        Three().Write(folder);
        var details = Path.Combine(folder, "ProjectDetails.txt");
        File.WriteAllText(details, """[{"Id":7,"ofALaterVersion":1}, null, "", {"Id":8}]""");
        Keep(8);
        // Project 7 keeps even a field that this program does not know, while the null and the
        // empty string between the records are dropped.
        Assert.StartsWith("""[{"Id":7,"ofALaterVersion":1},{""", File.ReadAllText(details));
        // Project 9 was no longer in the edited details, so this save adds it anew behind 7 and 8.
        Keep(9);
        Assert.Equal(Ids, LocalProjects.Read(folder).Details.Select(project => project.Id));

        // Somebody has edited it.
        File.WriteAllText(details, "[{'id': 7}, /* Kara */ {Id: 8},]");
        // Single quotes, bare or lower-case names, a remark and a trailing comma are all read, so
        // an edit by hand costs no project.
        Keep(9);
        Assert.Equal(Ids, LocalProjects.Read(folder).Details.Select(project => project.Id));

        var damaged = """[{"Id":7,"StoreId":"north"},{"Id":8}]""";
        File.WriteAllText(details, damaged);
        // This is proper JSON, but one value cannot be read into its field. The save of 8 fails as
        // a whole, since going on would lose project 7.
        Assert.Throws<InvalidDataException>(() => Keep(8));
        Assert.Equal(damaged, File.ReadAllText(details));

        void Keep(int id) =>
            LocalProjects.Change(folder, current =>
                current.Keep(new ProjectVM { Id = id }, new CustomerRoomDTO { Id = id }, new RoomDesignDTO { Id = id })
            );
    }

    [Fact]
    public void What_is_missing_or_damaged_is_made_from_the_other_files()
    {
        Three().Write(folder);
        File.WriteAllText(Path.Combine(folder, "Projects.txt"), "[{");
        File.Delete(Path.Combine(folder, "Rooms.txt"));
        // The rows and their rooms are built again from the details, where each room has the
        // number of its project.
        Assert.Equal(Ids, LocalProjects.Read(folder).Rows.Select(row => row.CustomerRooms[0].Id));
        // The damaged text is kept under another name, so it is not lost when the file is made
        // anew.
        Assert.True(File.Exists(Path.Combine(folder, "Projects.txt.broken")));
        Three().Write(folder);
        // Now the details themselves are gone, and the three remaining files have to supply the
        // projects.
        File.Delete(Path.Combine(folder, "ProjectDetails.txt"));
        Assert.Equal(Ids, LocalProjects.Read(folder).Details.Select(project => project.Id));
    }

    /// <summary>Some disks keep a file's length over a power cut and lose what stood in it.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("\0\0\0\0")]
    [InlineData("null")]
    public void A_save_beside_emptied_details_loses_no_project(string left)
    {
        Three().Write(folder);
        File.WriteAllText(Path.Combine(folder, "ProjectDetails.txt"), left);
        // Unlike a text that breaks off within a record, these contents hold no project at all.
        // They are treated like a missing file and rebuilt from the others, after which the new
        // project is added at the end.
        LocalProjects.Change(folder, current =>
            current.Keep(new ProjectVM { Id = 1 }, new CustomerRoomDTO { Id = 1 }, new RoomDesignDTO { Id = 1 })
        );
        Assert.Equal([.. Ids, 1], LocalProjects.Read(folder).Details.Select(project => project.Id));
    }

    /// <summary>
    /// Runs the session's reading to its end. The routine advances only with the frames of the
    /// world, and the pause leaves time for work outside them.
    /// </summary>
    void Read(Repository session)
    {
        var reading = session.Run(session.GetLocalProjects());
        for (; !reading.Done; Thread.Sleep(1))
            world.Frame(0.02);
    }
}
