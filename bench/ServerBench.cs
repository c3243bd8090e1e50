/*
 * Starts the local server in this process, makes a design of 100 objects over HTTP, and times
 * saving and reading it. SignInAndMakeDesign puts the token on the client and creates project,
 * room and design; Measure then repeats one prepared request. Requests follow one another and each
 * is awaited on this thread, so the figures describe one client without overlap. The data lie in a
 * temporary folder that is deleted at the end.
 */
using System.Diagnostics;
using System.Net.Http.Headers;
using System.Text;
using LocalServer;
using Newtonsoft.Json.Linq;

/// <summary>Saves and reads a design of 100 objects, with server and client together on one core.</summary>
static class ServerBench
{
    const int Objects = 100;
    const int Requests = 1000;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        // The mask 1 allows only the first processor. It holds for the whole process, so server
        // and client share that core; on other systems the run goes on without it.
        using (var process = Process.GetCurrentProcess())
        {
            if (OperatingSystem.IsLinux() || OperatingSystem.IsWindows())
                process.ProcessorAffinity = 1;
        }
        try
        {
            // This first start prepares the folder and the code, so that the clock below times a
            // start on a folder already in use.
            Server.Start(new ServerOptions { DataFolder = folder }).Dispose();
            var clock = Stopwatch.StartNew();
            // Client and server are disposed when the try block ends, before the finally block
            // deletes the folder.
            using var server = Server.Start(new ServerOptions { DataFolder = folder });
            using var client = new HttpClient { BaseAddress = new Uri(server.Address) };
            // The start counts as finished only with the first complete answer. This request goes
            // out before the sign-in, without a token.
            client.GetStringAsync("/api/common/CustomerTypes?lang=TR").GetAwaiter().GetResult();
            Console.WriteLine($"server: started and answered in {clock.ElapsedMilliseconds} ms");

            var design = SignInAndMakeDesign(client);
            // A save that knows no state of the design overtakes none.
            ((JObject)design).Remove("ModifyNr");
            // Encoded once, so that every save posts the same bytes and building the JSON is not
            // timed.
            var saved = Encode(design);
            Measure("save", () => Post(client, "/api/Projects/UpdateRoomDesign", saved));
            // The read asks by the id of the room, not of the design.
            var room = Encode(new JObject { ["CustomerRoomId"] = design["CustomerRoomId"] });
            Measure("read", () => Post(client, "/RoomDesigns/GetRoomDesignList", room));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// The order matters: the token must be on the client before the first Call, the room needs the
    /// id of the project, and the design that of the room. The default header also goes with all
    /// the measured requests.
    /// </summary>
    static JToken SignInAndMakeDesign(HttpClient client)
    {
        var account = Server.DemoAccounts.First(account => account.IsStaff);
        using var form = new FormUrlEncodedContent(
            new Dictionary<string, string>
            {
                ["grant_type"] = "password",
                ["username"] = account.User,
                ["password"] = account.Password,
            }
        );
        using var reply = client.PostAsync("/token", form).GetAwaiter().GetResult();
        var token = (string)JObject.Parse(reply.Content.ReadAsStringAsync().GetAwaiter().GetResult())["access_token"]!;
        client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", token);

        var project = Call(client, "/api/Projects/AddQuick", new JObject { ["ProjectName"] = "Bench" });
        var room = Call(client, "/api/Projects/AddRoom", new JObject { ["ProjectId"] = project["Id"], ["RoomTypeId"] = 1 });
        var design = Call(client, "/api/Projects/AddRoomDesign", new JObject { ["CustomerRoomId"] = room["Id"], ["Title"] = "01" });
        // The objects are added only to the copy held here. They reach the server with the first
        // save, which belongs to the warm-up, so the reads measured later find them there.
        design["CustomerRoomProducts"] = new JArray(
            Enumerable
                .Range(0, Objects)
                .Select(index => new JObject
                {
                    ["ProductCode"] = Article.BaseCabinet80,
                    ["ProductUrl"] = Article.BaseCabinet80,
                    ["ProductTitle"] = "Alt dolap 80, iki kapaklı",
                    ["ClientObjectId"] = $"ObjectItem{index}",
                    ["Price"] = 9850.0,
                    ["SalesPrice"] = 9850.0,
                    ["ObjState"] = 1,
                    ["IsDirty"] = true,
                    ["PositionX"] = index * 100,
                    ["PositionY"] = -3000,
                    ["PositionZ"] = -index * 50,
                    ["RotationY"] = 90000,
                    ["ScaleX"] = 1000,
                    ["ScaleY"] = 1000,
                    ["ScaleZ"] = 1000,
                    ["ObjectText"] = """{"doorName":"UnderKitchenObject","isDoorOpen":false,"aksBulColl":"1","olcu":"80|87|60"}""",
                    ["CustomerRoomProductTextures"] = new JArray(
                        Enumerable
                            .Range(0, 3)
                            .Select(part => new JObject
                            {
                                ["ElementName"] = $"kapak_{part}|ObjectItem{index}|",
                                ["MaterialAddress"] = $"{Article.SagePanel}|RGBA(1.000, 1.000, 1.000, 1.000)",
                            })
                    ),
                })
        );
        return design;
    }

    /// <summary>
    /// The API wraps its answer in an object, and callers get only the part under "Result".
    /// </summary>
    static JToken Call(HttpClient client, string path, JObject body) =>
        JObject.Parse(Encoding.UTF8.GetString(Post(client, path, Encode(body))))["Result"]!;

    static byte[] Encode(JToken body) => Encoding.UTF8.GetBytes(body.ToString(Newtonsoft.Json.Formatting.None));

    /// <summary>
    /// Reads the whole body, so the time covers the full transfer. An error status throws and ends
    /// the run, so a quick refusal is never counted as a quick answer.
    /// </summary>
    static byte[] Post(HttpClient client, string path, byte[] body)
    {
        using var content = new ByteArrayContent(body);
        using var reply = client.PostAsync(path, content).GetAwaiter().GetResult();
        return reply.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync().GetAwaiter().GetResult();
    }

    /// <summary>
    /// Half as many requests run untimed first. Of the 1,000 sorted times, index 500 stands for the
    /// median, and index 990 leaves nine slower ones.
    /// </summary>
    static void Measure(string name, Action request)
    {
        for (var round = 0; round < Requests / 2; round++)
            request();
        var times = new double[Requests];
        var all = Stopwatch.StartNew();
        for (var round = 0; round < Requests; round++)
        {
            var start = Stopwatch.GetTimestamp();
            request();
            times[round] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // Taken from the clock over all rounds, not from the single times. As requests do not
        // overlap, the two aims agree: 5 ms each makes 200 a second.
        var perSecond = Requests / all.Elapsed.TotalSeconds;
        Array.Sort(times);
        Console.WriteLine(
            $"server: {name} a design of {Objects} objects: median {times[Requests / 2]:0.0} ms, "
                + $"99 % {times[Requests * 99 / 100]:0.0} ms, {perSecond:0} a second (aim: 5 ms, 200)"
        );
    }
}
