/*
 * Checks that sign-in reports which the server refuses are kept on disk and delivered after a
 * restart. Two visitors use one data folder in turn: the first meets a failing server and leaves,
 * the second finds the kept file and sends it. ReportSystem's list takes the entries in, and the
 * server's own account reports show what arrived.
 */
using Engine;
using LocalServer.Http;
using Newtonsoft.Json.Linq;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Shell;

public sealed class ReportTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static LogAccountActivity SignInOf(string user) =>
        new()
        {
            UserName = user,
            EventType = "Login",
            EventDate = DateTime.Now,
        };

    static string Kept => File.ReadAllText(DataFolder.Current.File("LogAccountActivity.txt"));

    [Fact]
    public void What_could_not_be_reported_arrives_once_after_a_restart_and_is_told_once()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        var lines = 0;
        void Count(string line, Exception? _) => lines += line.Contains("LogAccountActivity Error") ? 1 : 0;
        using (var away = new Visitor(demo, folder, leaves: true))
        {
            demo.Server.Faults.Add(new Fault("LogAccountActivity", FaultKind.Fails));
            away.Open(SceneNames.Catalogue);
            Log.Written += Count;
            foreach (var user in new[] { "a", "b", "c" })
                ReportSystem.instance!.logAccountActivityList.Add(SignInOf(user));
            away.Until(() => PreferenceStore.GetBool("LogAccountActivity"));
            // Taken once the preference says that something is kept. The thirty rounds below then
            // show that further failures neither rewrite the file nor log a second line.
            var written = File.GetLastWriteTimeUtc(DataFolder.Current.File("LogAccountActivity.txt"));
            for (var i = 0; i < 30; i++)
            {
                away.Frames(20);
                Thread.Sleep(10);
            }
            Log.Written -= Count;
            Assert.Equal(
                (1, 3, written),
                (lines, JArray.Parse(Kept).Count, File.GetLastWriteTimeUtc(DataFolder.Current.File("LogAccountActivity.txt")))
            );
            // A try that is still on its way would reach a server that works by then.
            away.Until(() => Network.UnderWay == 0);
        }
        using var back = new Visitor(demo, folder);
        // Somebody else has the file for a moment.
        var (file, aside) = (DataFolder.Current.File("LogAccountActivity.txt"), DataFolder.Current.File("aside"));
        // A directory under the file's name makes opening it fail, while the entries wait under
        // another name. The start must get over this without losing them.
        File.Move(file, aside);
        Directory.CreateDirectory(file);
        back.Open(SceneNames.Catalogue);
        back.Stay(0.5);
        Directory.Delete(file);
        File.Move(aside, file);
        // A sign-in that comes at once does not push the kept ones out.
        ReportSystem.instance!.logAccountActivityList.Add(SignInOf("d"));
        back.Until(() => ReportSystem.instance!.logAccountActivityList.Count == 0);
        Assert.Equal(("", false), (Kept, PreferenceStore.GetBool("LogAccountActivity")));
        // Comparing the whole list proves that nothing is lost, sent twice or overtaken: the three
        // kept entries come before the new one.
        Assert.Equal(["a", "b", "c", "d"], demo.Server.Reports("account").Select(entry => (string?)entry["UserName"]));
    }
}
