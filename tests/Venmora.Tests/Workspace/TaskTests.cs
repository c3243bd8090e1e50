/*
 * Drives the task list and the task editor through a Visitor and reads the outcome from the cards
 * on the screen or from the server itself. Most of the tests begin with Enter, which signs in as
 * staff and waits for the first cards; a few work on the task records alone, without a screen. The
 * class shares one demo server, and tests add faults to it to make requests fail or lose their
 * answers. Such a fault has to be gone before the step that is meant to succeed.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Tasks;
using Venmora.Workspace;
using Task = Venmora.Backend.Tasks.Task;

namespace Venmora.Tests.Workspace;

/// <summary>Staff give each other tasks, with the demo's server.</summary>
public sealed class TaskTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Day first, as the date fields write it, such as 05.03.2027. It is what a new task is
    /// expected to have as its start.
    /// </summary>
    static string Today => DateTime.Today.ToString("dd.MM.yyyy");

    /// <summary>
    /// Returns only when the list has at least one title, so a test may read cards at once. The
    /// caller disposes of the visitor.
    /// </summary>
    Visitor Enter()
    {
        var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Click("Görevler");
        visitor.Until(() => Titles.Length > 0);
        return visitor;
    }

    /// <summary>
    /// Looked up at each use, because every test opens a world of its own and a kept panel would
    /// belong to an earlier one.
    /// </summary>
    static TaskOperations Tasks => PanelHandler.Current!.Need<TaskOperations>();
    /// <summary>
    /// In the order of the cards on the screen. A card without a title gives null, which OfType
    /// drops, so the waits can read a list that is still being built.
    /// </summary>
    static string[] Titles => [.. Cards.Select(card => card.Child("Words/Title")?.Need<Text>().Content).OfType<string>()];
    static IEnumerable<SceneObject> Cards => Tasks.TaskListPanel.Object.Child("Tasks/TaskListContent")!.Children;

    /// <summary>
    /// Names stand one to a line. Single also fails when two cards bear the same title.
    /// </summary>
    static string People(string title) =>
        Cards.Single(card => card.Child("Words/Title")!.Need<Text>().Content == title).Child("AssignedTo")!.Need<Text>().Content;

    /// <summary>
    /// Part of a name is enough, as "kerem us" for Kerem Uslu. Enter has to wait for the
    /// suggestions, since it takes its choice from them.
    /// </summary>
    static void Assign(Visitor visitor, string typed, string found)
    {
        visitor.Ui.Focus = visitor.Find<TextInput>("Employees").Object;
        visitor.Type(typed);
        // His own address stands beside the page too.
        visitor.Until(() => visitor.World.Find("EmployeeListContent") is not null && visitor.Sees(found));
        visitor.Press(Key.Enter);
    }

    /// <summary>
    /// Replaces the whole text and needs no focus, unlike Type, which sends its words as keyboard
    /// input.
    /// </summary>
    static void Fill(Visitor visitor, string field, string text) => visitor.Find<TextInput>(field).Text = text;

    [Fact]
    public void A_task_is_handed_to_one_more_colleague_and_moved()
    {
        using var visitor = Enter();
        Assert.Equal(["Kuzey Ofis Katı için onayı sor", "Bebek Daire 4: ölçü", "Şahin Yazlık: ilk tasarım"], Titles[^3..]);
        visitor.Click("Kuzey Ofis Katı için onayı sor");
        Assert.True(visitor.Sees("Görev Güncelleme"));
        Assign(visitor, "kerem us", "Kerem Uslu");
        // Who is chosen already is not chosen twice.
        Assign(visitor, "elif", "elif@venmora.example");
        Fill(visitor, "DueDate", "31.02.2027");
        visitor.Click("Güncelle");
        // Asserted without waiting: the day is refused right after the click, before any server
        // would need to answer.
        Assert.True(visitor.Sees("Takvimde böyle bir gün yok."));
        Fill(visitor, "DueDate", "15.03.2027");
        visitor.Click("Güncelle");
        visitor.Until(() => Titles.Length > 0 && visitor.Sees("Görevlerim"));
        // The later due day has moved it from third last to last.
        Assert.Equal("Kuzey Ofis Katı için onayı sor", Titles[^1]);
        Assert.True(visitor.Sees("15.03.2027"));
        visitor.Click("Tüm görevler");
        // The task looked at below can stand in the former list too, so another title is the sign
        // that the full list has come.
        visitor.Until(() => visitor.Sees("Arıkan Antre: montaj"));
        Assert.Equal("Elif Karaca\nKerem Uslu", People("Kuzey Ofis Katı için onayı sor"));
    }

    [Fact]
    public void A_list_that_the_server_refuses_says_why_and_can_be_asked_for_again()
    {
        using var visitor = Enter();
        // Set after Enter, which could not return without one list that arrives. The screen must
        // then show both the program's own words and those sent by the server.
        demo.Server.Faults.Add(new Fault("/api/Task/", FaultKind.Fails, 403));
        visitor.Click("Tüm görevler");
        visitor.Until(() => visitor.Sees("Görevler yüklenemedi."));
        Assert.True(visitor.Sees("This failure was asked for."));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => Titles.Length > 0);
    }

    [Fact]
    public void A_colleague_whose_name_was_only_typed_is_not_forgotten()
    {
        using var visitor = Enter();
        visitor.Click("Yeni görev");
        // The editor opens with the focus in the title, so typing can begin at once.
        visitor.Type("Mutfağı ölç");
        visitor.Ui.Focus = visitor.Find<TextInput>("Employees").Object;
        visitor.Type("ozan");
        visitor.Until(() => visitor.Sees("Ozan Bilgin"));
        visitor.Click("Görev Ata");
        Assert.True(visitor.Sees("Listeden bir kişi seçin ya da yazdığınızı silin."));
        // Enter takes the suggested colleague, and with him chosen the message goes.
        visitor.Press(Key.Enter);
        Assert.False(visitor.Sees("Listeden bir kişi seçin ya da yazdığınızı silin."));
        visitor.Click("Görev Ata");
        visitor.Until(() => visitor.Sees("Görevlerim"));
        visitor.Click("Tüm görevler");
        visitor.Until(() => Titles.Contains("Mutfağı ölç"));
        Assert.Equal("Ozan Bilgin", People("Mutfağı ölç"));
    }

    [Fact]
    public void Whoever_makes_a_task_for_nobody_is_led_to_it()
    {
        using var visitor = Enter();
        visitor.Click("Yeni görev");
        visitor.Type("Vitrini yenile");
        // Enter in the title sends the task as it is, with nobody assigned. The notice then offers
        // the way to it.
        visitor.Press(Key.Enter);
        visitor.Until(() => visitor.Sees("kimseye atanmadı"));
        visitor.Click("Göster");
        visitor.Until(() => Titles.Contains("Vitrini yenile"));
    }

    [Fact]
    public void A_new_task_survives_a_server_that_goes_away()
    {
        using var visitor = Enter();
        visitor.Click("Yeni görev");
        visitor.Type("Numune, halı & perde");
        Assign(visitor, "ozan", "Ozan Bilgin");
        visitor.Click("Bana ata");
        visitor.Find<Dropdown>("TaskType").Open();
        visitor.Until(() => visitor.Sees("Montaj"));
        visitor.Click("Montaj");
        Fill(visitor, "DueDate", "");
        // Unheard comes last because it leaves the task on the server while the editor believes
        // that it failed. The next try therefore meets a task that already exists.
        foreach (var trouble in (FaultKind[])[FaultKind.Fails, FaultKind.Unheard])
        {
            demo.Server.Faults.Add(new Fault("/api/Task/add", trouble));
            visitor.Click("Görev Ata");
            visitor.Until(() => visitor.Sees("Görev oluşturulamadı."));
            visitor.Click("Tamam");
            demo.Server.Faults.Clear();
        }
        // The server has it, and the next try says something else.
        Fill(visitor, "Description", "Üç renk");
        visitor.Click("Görev Ata");
        visitor.Until(() => Titles.Contains("Numune, halı & perde"));
        // Three tries, of which two reached the server's store, must still make one task, and the
        // description of the last try is the one that counts.
        Assert.Single(Titles, "Numune, halı & perde");
        Assert.True(visitor.Sees("Üç renk"));

        // Without a day to be done by it comes first, and it stays without one.
        Assert.Equal("Numune, halı & perde", Titles[0]);
        Assert.Equal("Ozan Bilgin\nElif Karaca", People("Numune, halı & perde"));
        visitor.Click("Numune, halı & perde");
        // Opened again, the task shows an empty due date rather than a made-up one, today as its
        // start and the type that was chosen.
        Assert.Equal(
            ("", Today, "Montaj"),
            (visitor.Find<TextInput>("DueDate").Text, visitor.Find<TextInput>("StartDate").Text, visitor.Find<Dropdown>("TaskType").Caption)
        );
        Fill(visitor, "Title", "Numuneler");
        visitor.Click("Güncelle");
        visitor.Until(() => Titles.Contains("Numuneler"));
        Assert.Equal("Numuneler", Titles[0]);
        Assert.Equal("", Cards.First().Child("DueDate")!.Need<Text>().Content);
    }

    [Fact]
    public void What_a_colleague_writes_into_an_open_task_stays()
    {
        using var visitor = Enter();
        // Asks the server directly, past the editor. Until keeps the frames running while the
        // answer is on its way.
        Task Ask(Guid id)
        {
            var asking = QVSConnectionPool.Client.Get(QVS_URL.GET_TASK, $"/{id}");
            visitor.Until(() => asking.Done);
            return asking.Result<Task>()!;
        }
        // Plays the colleague: takes the task as the server has it now, changes the description
        // and moves the due date on by one day, all while the editor still holds the older state.
        // A task without a due date stays without one.
        void Write(Guid id, string description)
        {
            var theirs = AddUpdateTask.From(Ask(id));
            (theirs.Description, theirs.DueDate) = (description, theirs.DueDate?.AddDays(1));
            var sending = QVSConnectionPool.Client.PostJson(QVS_URL.UPDATE_TASK, theirs.ToJSON());
            visitor.Until(() => sending.Done);
        }
        visitor.Click("Bebek Daire 4: ölçü");
        var id = Tasks.NewTask.Id;
        Write(id, "412 cm");
        Fill(visitor, "Title", "Bebek: ölçü");
        visitor.Click("Güncelle");
        visitor.Until(() => Titles.Contains("Bebek: ölçü"));
        // The colleague changed the description and the visitor the title, so both changes stand
        // and nobody is asked.
        Assert.Equal("412 cm", Ask(id).Description);

        // Both have written something else: he reads it before his own takes its place.
        visitor.Click("Bebek: ölçü");
        Write(id, "413 cm");
        // The colleague's date, which the visitor leaves alone. It must still be there at the end,
        // although his description wins.
        var due = Ask(id).DueDate;
        Fill(visitor, "Description", "411 cm");
        // Nothing is sent before it is known what stands there.
        demo.Server.Faults.Add(new Fault("/api/Task/get", FaultKind.Fails, 503));
        visitor.Click("Güncelle");
        visitor.Until(() => visitor.Sees("Görev güncellenemedi."));
        demo.Server.Faults.Clear();
        visitor.Click("Tamam");
        Assert.Equal("413 cm", Ask(id).Description);
        // This click brings up the colleague's words; after they have been read, the same click
        // saves.
        visitor.Click("Güncelle");
        visitor.Until(() => visitor.Sees("“413 cm”"));
        visitor.Click("Tamam");
        visitor.Click("Güncelle");
        visitor.Until(() => visitor.Sees("Görevlerim"));
        Assert.Equal(("411 cm", due), (Ask(id).Description, Ask(id).DueDate));

        // What he has sent without an answer is not somebody else's.
        visitor.Until(() => Titles.Contains("Bebek: ölçü"));
        visitor.Click("Bebek: ölçü");
        Fill(visitor, "Description", "410 cm");
        // The server stores 410 cm but the answer is lost. The next save finds 410 cm there, knows
        // it as the visitor's own and goes through to the list without a question. Once ends the
        // fault after one request, so nothing has to be cleared.
        demo.Server.Faults.Add(new Fault("/api/Task/update", FaultKind.Unheard, Once: true));
        visitor.Click("Güncelle");
        visitor.Until(() => visitor.Sees("Görev güncellenemedi."));
        visitor.Click("Tamam");
        Fill(visitor, "Description", "409 cm");
        visitor.Click("Güncelle");
        visitor.Until(() => visitor.Sees("Görevlerim"));
        Assert.Equal("409 cm", Ask(id).Description);

        // A server that was set back doesn't know the task: what he has typed is not lost with it.
        visitor.Until(() => Titles.Contains("Bebek: ölçü"));
        visitor.Click("Bebek: ölçü");
        // An id that the server has not given out makes the update miss, and the text must then
        // end up in the list as a task all the same.
        Tasks.NewTask.Id = Guid.NewGuid();
        Fill(visitor, "Title", "Bebek: yeni ölçü");
        visitor.Click("Güncelle");
        visitor.Until(() => Titles.Contains("Bebek: yeni ölçü"));
    }

    [Fact]
    public void Two_people_change_a_task_and_each_keeps_his_part()
    {
        // The description repeats the title, so one letter changes two fields.
        static AddUpdateTask Make(string title, int day, params string[] people) =>
            AddUpdateTask.From(
                new Task
                {
                    Title = title,
                    Description = title,
                    DueDate = new DateTime(2027, 3, day),
                    Assigned = [.. people.Select(id => new Assigned { Id = id })],
                }
            );
        var own = Make("a", 2, "elif", "ozan");
        // Follow takes the state both began from, then the other's present state. Title: own still
        // "a", so "b" is taken over. Day: only own moved, so 2 stays. People: own dropped deniz
        // and added ozan, the other added kerem, which leaves elif, kerem and ozan. Nothing of the
        // other's is lost, so the answer is empty.
        Assert.Empty(own.Follow(Make("a", 1, "elif", "deniz"), Make("b", 1, "deniz", "elif", "kerem")));
        Assert.Equal(("b", 2, "elif,kerem,ozan"), (own.Title, own.DueDate!.Value.Day, string.Join(',', own.People.Select(one => one.Id))));
        // Whatever of the other's would go he reads first.
        Assert.Equal(["c", "c", "03.03.2027"], own.Follow(Make("a", 1), Make("c", 3)));
    }

    [Fact]
    public void Whoever_leaves_a_task_by_mistake_finds_it_again()
    {
        using var visitor = Enter();
        visitor.Click("Yeni görev");
        visitor.Type("Yarım");
        // Closing the window and leaving for another page must both be held up by an offer to
        // return to the unsaved task.
        visitor.World.Close();
        visitor.Click("Düzenlemeye dön");
        visitor.Click("Projelerim");
        visitor.Click("Düzenlemeye dön");
        Assert.Equal("Yarım", visitor.Find<TextInput>("Title").Text);
        visitor.Press(Key.Escape);
        Assert.True(visitor.Sees("Görevlerim"));
    }

    [Fact]
    public void The_task_list_is_for_the_staff()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome(asCustomer: true);
        visitor.Frames(2);
        // Sees looks for part of a label, so "Görevlerim" would fail this as well.
        Assert.False(visitor.Sees("Görevler"));
    }

    /// <summary>
    /// In UTC the first is still 26 December, 10:00, and the second already 28 December, 10:00. The
    /// day as written counts, not the moment, so each gives the 27th at midnight.
    /// </summary>
    [Theory]
    [InlineData("2026-12-27T00:00:00+14:00")]
    [InlineData("2026-12-27T23:00:00-11:00")]
    [InlineData("2026-12-27T00:00:00")]
    public void A_due_date_is_the_same_day_everywhere(string sent)
    {
        var task = RecordJson.Read<Task>($$"""{"DueDate":"{{sent}}","StartDate":"{{sent}}"}""")!;
        Assert.Equal((new DateTime(2026, 12, 27), new DateTime(2026, 12, 27)), (task.DueDate, task.StartDate));
        // The quote right after the seconds shows that no offset is sent along, which could shift
        // the day for a reader elsewhere.
        Assert.Contains("\"DueDate\":\"2026-12-27T00:00:00\"", AddUpdateTask.From(task).ToJSON());
    }

    [Fact]
    public void What_the_editor_does_not_show_goes_back_as_it_came()
    {
        var task = new Task
        {
            Id = Guid.NewGuid(),
            Result = "Bitti",
            CloseDate = new DateTime(2026, 1, 2, 9, 30, 0),
            ParentTask = Guid.NewGuid(),
            Assigned = [new Assigned { Id = "a" }, new Assigned { Id = "b" }],
        };
        // Read back as a Task, what would be sent can be compared field by field with what came.
        // The two assigned people travel as one string of ids, "a,b".
        var sent = RecordJson.Read<Task>(AddUpdateTask.From(task).ToJSON())!;
        Assert.Equal(
            (task.Result, task.CloseDate, task.ParentTask, "a,b"),
            (sent.Result, sent.CloseDate, sent.ParentTask, sent.AssignedTo)
        );
    }
}
