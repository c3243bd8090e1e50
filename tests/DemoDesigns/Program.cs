using DemoDesigns;
using LocalServer;
using LocalServer.Content;
using Venmora;
using Venmora.Showroom;

// Furnishes the demo's rooms by their plans in the real designer, saves them, and keeps what the server has stored. A name makes one room
// only.
var only = args is [var name] ? name : "";
var folder = Path.GetFullPath(Path.Combine(ContentFolder.Find(), "..", "Demo", "designs"));
Directory.CreateDirectory(folder);
var data = Directory.CreateTempSubdirectory("venmora-designs").FullName;
try
{
    using var app = new App(new StartOptions { DataFolder = data, Offscreen = true }, new Venmora.Settings());
    var furnisher = new Furnisher(app);
    foreach (var room in FurnishedRoom.ReadAll(Server.DemoRooms))
    {
        if (!room.Code.Contains(only))
            continue;
        File.WriteAllText(Path.Combine(folder, room.Code + ".json"), furnisher.Save(room));
        Console.WriteLine(room.Code);
    }
    return 0;
}
catch (OperationCanceledException)
{
    return 130;
}
finally
{
    Directory.Delete(data, recursive: true);
}
