using Engine;
using LocalServer;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

/// <summary>A person at the program: sees what is shown, clicks and types.</summary>
sealed class Visitor : IDisposable
{
    readonly FaultList faults;
    readonly string folder;
    readonly DataFolder data;
    readonly bool leaves;
    readonly ErrorWatch watch = new();

    /// <param name="folder">What an earlier visit has left; absent: the first start on this machine.</param>
    /// <param name="leaves">Somebody will come back to it.</param>
    public Visitor(DemoServer demo, string? folder = null, bool leaves = false)
    {
        this.leaves = leaves;
        faults = demo.Server.Faults;
        this.folder = folder ?? Directory.CreateTempSubdirectory("venmora-").FullName;
        faults.Clear();
        QVS_URL.Configure(demo.Server.Address, demo.Server.Address);
        LoginConfiguration.Configure(demo.Server.Address);
        LoginConfiguration.ResetLogin();
        QVSConnectionPool.AccessToken = "";
        Reachability.Backend = demo.Server.Address;
        Reachability.Offline = false;
        data = new DataFolder(this.folder);
        _ = new Device(data);
        _ = new PackageLoader(Path.Combine(this.folder, "packages"), PackageTypes.Make());
        Scenes.Declare(World);
    }

    public World World { get; } = new();
    public Interface Ui => World.Interface;

    public void Open(string scene)
    {
        Scenes.AddKeptObjects(World);
        World.OpenScene(scene);
        Until(() => World.SceneName == scene);
        Frames(2);
    }

    /// <summary>To the sign-in form, in Turkish.</summary>
    public void OpenWorkspace()
    {
        PreferenceStore.SetString("Language", "TR");
        Open(QVSLoginScene.Name);
    }

    /// <summary>To the home, as the demo's seller or as its customer.</summary>
    public void OpenHome(bool asCustomer = false)
    {
        // Whoever was here before has signed out.
        PreferenceStore.DeleteKey("AccessToken");
        OpenWorkspace();
        var account = Server.DemoAccounts.First(account => account.IsStaff != asCustomer);
        var login = PanelHandler.Current!.Need<LoginScript>();
        login.Run(login.LoginToQVSSystem(account.User, account.Password));
        Until(() => Sees("Merhaba"));
    }

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Frame();
    }

    // Without a window nobody draws, but long lists make their cards when they come into view.
    void Frame()
    {
        World.Frame(1 / 60.0);
        Ui.Arrange();
    }

    public void Until(Func<bool> condition, double seconds = 60)
    {
        var end = Environment.TickCount64 + seconds * 1000;
        while (!condition())
        {
            Assert.True(Environment.TickCount64 < end, "On the screen: " + string.Join(" | ", Words));
            Frame();
            Thread.Sleep(1);
        }
    }

    /// <summary>Stays for real seconds, in which answers may arrive that come too late.</summary>
    public void Stay(double seconds)
    {
        for (var end = Environment.TickCount64 + seconds * 1000; Environment.TickCount64 < end; Thread.Sleep(5))
            Frames(1);
    }

    /// <summary>Goes on until the server holds an answer back.</summary>
    public void UntilHeld() => Until(() => faults.Held > 0);

    /// <summary>Takes all faults away, and stays until the answers that they held back have arrived.</summary>
    public void LetAnswersCome()
    {
        faults.Clear();
        Until(() => faults.Held == 0);
        Stay(0.1);
    }

    /// <summary>Goes on until everything has been answered, also what is asked only then, and has had its effect.</summary>
    public void UntilAnswered()
    {
        var quiet = 0;
        Until(() => (quiet = Network.UnderWay > 0 ? 0 : quiet + 1) > 100);
    }

    public void Press(Key key)
    {
        World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = key });
        World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = key });
        Frames(1);
    }

    public void Type(string text)
    {
        World.Input.Add(new InputEvent(InputKind.Text) { Text = text });
        Frames(1);
    }

    /// <summary>Clicks what shows these words, as soon as it is there.</summary>
    public void Click(string words)
    {
        Text? label = null;
        Until(() => (label = Labels.FirstOrDefault(text => text.Content == words)) is not null);
        Ui.Click(label!.Object);
        Frames(2);
    }

    public bool Sees(string words) => Labels.Any(text => text.Content.Contains(words));

    /// <summary>No word in these parts of the screen is cut off.</summary>
    public void ReadsWhole(params ReadOnlySpan<string> parts)
    {
        foreach (var part in parts)
        foreach (var text in World.Find(part)!.All<Text>())
            Assert.True(
                text.Object.Rect.Size.X >= MathF.Floor(Ui.SizeOf(text.Content, text.Style).X),
                $"\"{text.Content}\" in a window of {World.WindowSize}"
            );
    }

    public IEnumerable<string> Words => Labels.Select(text => text.Content);

    IEnumerable<Text> Labels => World.All<Text>().Where(text => text.Content.Length > 0);

    public T Find<T>(string path)
        where T : class => World.Find<T>(path) ?? throw new InvalidOperationException($"{path} is not shown.");

    public void Dispose()
    {
        watch.End(World);
        Reachability.Offline = false;
        QVSConnectionPool.AccessToken = "";
        LoginConfiguration.ResetLogin();
        // Else it would write what is still to be written when the folder is gone, or when somebody has come back to it.
        data.Values.Dispose();
        if (!leaves)
            TestFolder.Remove(folder);
        watch.Check();
    }
}
