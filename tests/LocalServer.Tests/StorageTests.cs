/*
 * Starts servers one after another on the same temporary folder to check what outlasts them:
 * answered changes after a kill, a damaged database, data of an earlier version and the demo after
 * a reset. Each server is gone before the next one opens the folder or a test touches the database
 * file. Only the kill needs a process of its own; the other tests run the server inside the test
 * process. The folder is made anew for each test.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

public sealed class StorageTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("venmora-storage").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    Server Start(bool reset = false) => Server.Start(new ServerOptions { DataFolder = folder, Reset = reset });

    static Caller SignIn(Server server) => new Caller(server).SignIn(Server.DemoAccounts[0]);

    [Fact]
    public void What_was_answered_survives_a_killed_server()
    {
        int[] saved;
        // A null extension removes .dll, which leaves the name of the executable outside Windows.
        var program = Path.ChangeExtension(typeof(Server).Assembly.Location, OperatingSystem.IsWindows() ? "exe" : null);
        var start = new ProcessStartInfo(program, ["--data", folder, "--port", "0", "--mail-port", "0"]) { RedirectStandardOutput = true };
        // The runtime need not lie where the system looks for it.
        start.Environment["DOTNET_ROOT"] = Path.GetFullPath(Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "..", "..", ".."));
        using (var process = Process.Start(start)!)
        {
            // Port 0 lets the system choose, so the address is known only from the last word of
            // the first line printed; ReadLine also waits until the server has written it.
            var address = process.StandardOutput.ReadLine()!.Split(' ')[^1];
            var caller = new Caller(address).SignIn(Server.DemoAccounts[0]);
            // An id gets in here only once its answer has arrived, and just these have to survive.
            saved = [.. Enumerable.Range(0, 20).Select(_ => (int)caller.NewRoom()["ProjectId"]!)];
            // Killed in the middle of more work.
            _ = Task.Run(() =>
            {
                while (true)
                    caller.NewRoom();
            });
            Thread.Sleep(50);
            process.Kill();
            // A process that still lives could hold the database when the next server opens it.
            process.WaitForExit();
        }

        using var server = Start();
        var projects = SignIn(server).Get("/api/Projects/list").Result.Select(project => (int)project["Id"]!).ToList();
        // Subset takes the larger set first. The demo's projects and those from the loop may be
        // there in addition.
        Assert.Subset(projects.ToHashSet(), saved.ToHashSet());
    }

    /// <summary>
    /// The first case destroys SQLite's 100-byte header; the second spares the first 4096 bytes and
    /// spoils the content after them. For that the file has to be at least 404,096 bytes long, or
    /// AsSpan throws.
    /// </summary>
    [Theory]
    [InlineData(0, 100)]
    [InlineData(4096, 400_000)]
    public void A_damaged_file_is_named_and_a_reset_puts_it_aside(int start, int length)
    {
        using (Start()) { }
        var path = Path.Combine(folder, "server.db");
        var damaged = File.ReadAllBytes(path);
        damaged.AsSpan(start, length).Fill(255);
        File.WriteAllBytes(path, damaged);

        Assert.Contains("--reset", Assert.Throws<InvalidDataException>(() => Start()).Message);
        // A refused start must leave the file byte for byte as it was, so that a reset still has
        // it to put aside.
        Assert.Equal(damaged, File.ReadAllBytes(path));
        using (var server = Start(reset: true))
            Assert.NotEmpty(SignIn(server).Get("/api/Projects/list").Result);
        Assert.Equal(damaged, File.ReadAllBytes(path + ".broken"));
    }

    [Fact]
    public void The_folder_can_be_named_from_where_the_server_starts()
    {
        using var server = Server.Start(new ServerOptions { DataFolder = Path.GetRelativePath(Environment.CurrentDirectory, folder) });
        Assert.NotEmpty(new Caller(server).Download($"/Bundles/Android/ZAV/doku/{Article.BeigeMarble}.VN"));
    }

    [Fact]
    public void What_was_saved_before_there_were_article_numbers_has_them_after_an_upgrade()
    {
        JToken design;
        using (var server = Start())
        {
            var caller = SignIn(server);
            design = caller.NewDesign();
            design["FloorTextureCode"] = "parke_mese_dogal";
            // The old codes stand in several forms: plain, inside the JSON text of ObjectText, and
            // between prefix and colour in MaterialAddress.
            design["CustomerRoomProducts"] = JArray.Parse(
                """
                [{"ProductCode":"ObjectItem1","ProductUrl":"ayna_boy","ClientObjectId":"ObjectItem1","ObjectText":"{\"olcu\":\"4|172|66\",\"Code\":\"ayna_boy\"}",
                "CustomerRoomProductTextures":[{"ElementName":"ayna|ayna|","MaterialAddress":"Designer_panel_ceviz|RGBA(1, 1, 1, 1)"}],
                "CustomerRoomProductSelections":[{"SelectionValue":"panel_ceviz","SelectionText":"Ceviz"}]}]
                """
            );
            caller.Post("/api/Projects/UpdateRoomDesign", design).Expect();
        }
        // Without pooling, disposing the connection really closes the file before the next server
        // opens it. Version 1 makes that server take the data for old and upgrade it.
        using (var file = new SqliteConnection($"Data Source={Path.Combine(folder, "server.db")};Pooling=False"))
        {
            file.Open();
            using var earlier = file.CreateCommand();
            earlier.CommandText = "PRAGMA user_version = 1";
            earlier.ExecuteNonQuery();
        }
        using var upgraded = Start();
        var saved = Assert.Single(
            SignIn(upgraded)
                .Post("/RoomDesigns/GetRoomDesignList", new { CustomerRoomId = design["CustomerRoomId"], ProjectId = design["ProjectId"] })
                .Expect()
        );
        var mirror = saved["CustomerRoomProducts"]![0]!;
        // ObjectItem1 is no article code and has to stay, while the code inside the JSON text
        // changes along with ProductUrl.
        Assert.Equal(
            (Article.NaturalOakPlanks, "ObjectItem1", Article.TallMirror, Article.TallMirror),
            (
                (string?)saved["FloorTextureCode"],
                (string?)mirror["ProductCode"],
                (string?)mirror["ProductUrl"],
                (string?)JObject.Parse((string)mirror["ObjectText"]!)["Code"]
            )
        );
        Assert.Equal(
            ("ayna|ayna|", $"Designer_{Article.WalnutPanel}|RGBA(1, 1, 1, 1)", Article.WalnutPanel),
            (
                (string?)mirror.SelectToken("CustomerRoomProductTextures[0].ElementName"),
                (string?)mirror.SelectToken("CustomerRoomProductTextures[0].MaterialAddress"),
                (string?)mirror.SelectToken("CustomerRoomProductSelections[0].SelectionValue")
            )
        );
    }

    [Fact]
    public void Reset_brings_the_demo_back()
    {
        JToken demo;
        using (var server = Start())
        {
            var caller = SignIn(server);
            demo = caller.Get("/api/Projects/ListSummary").Result;
            caller.Get($"/api/Projects/RemoveProject/{demo[0]!["Id"]}").Expect();
            caller.NewRoom();
        }
        // A start without reset keeps the changes: the last project is still the one that NewRoom
        // made.
        using (var server = Start())
            Assert.Equal("Deneme", (string?)SignIn(server).Get("/api/Projects/ListSummary").Result.Last!["ProjectName"]);
        using (var server = Start(reset: true))
            Assert.Equal(Names(demo), Names(SignIn(server).Get("/api/Projects/ListSummary").Result));

        static IEnumerable<string?> Names(JToken projects) => projects.Select(project => (string?)project["ProjectName"]);
    }
}
