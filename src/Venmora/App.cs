using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using Engine;
using LocalServer;
using LocalServer.Content;
using LocalServer.Packing;
using Microsoft.Win32;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.SignInKit;

namespace Venmora;

/// <summary>The program put together: settings, data folder, window, servers and scenes.</summary>
public sealed class App : IDisposable
{
    /// <summary>Tried first, so that addresses in stored data and caches stay the same from one start to the next.</summary>
    const int UsualPort = 5080,
        UsualMailPort = 5025;

    /// <summary>Milliseconds for what the user has saved or sent, and is under way when the program ends.</summary>
    const int MostWait = 8000;

    readonly FileStream claim;
    readonly OpenWindow second;
    readonly FurnishedRoom? room;
    readonly Task<Server>? server;
    readonly CancellationTokenSource stopPacking = new();
    Task packing = Task.CompletedTask;
    readonly PosixSignalRegistration[] endings;
    readonly ManualResetEventSlim closed = new();
    volatile bool isEndedOutside;

    /// <exception cref="StartFailed">The program cannot run here; the message says why.</exception>
    public App(StartOptions options, Settings settings)
    {
        (Options, Settings) = (options, settings);
        if (options.Room is { } code)
            room = FindRoom(code);
        var folder = options.DataFolder ?? settings.DataFolder;
        claim = Claim(folder);
        // From now on, so that a second double click is answered while the window is still opening: it opens in front.
        second = new OpenWindow(folder, () => Window?.ComeForward() ?? Task.CompletedTask);
        try
        {
            Log.OpenFile(Path.Combine(folder, "venmora.log"));
            Data = new DataFolder(folder);
            _ = new PackageLoader(Path.Combine(folder, "packages"), PackageTypes.Make());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw Unusable(folder, error);
        }
        if (settings.SalesAddress is null || settings.CatalogueAddress is null)
            server = Task.Run(StartServer);

        World = new World();
        Window = new Window("Venmora", options.Size.Width, options.Size.Height, options.Offscreen);
        using (var icon = typeof(App).Assembly.GetManifestResourceStream("venmora.ico")!)
            Window.ShowIcon(icon);
        Window.CameForward += World.Stay;
        Loop = new Loop(World, Window) { Scale = options.Scale };
        if (options.OnlyFirstPicture)
            Loop.FirstPicture += Loop.End;
        _ = new Device(Data, Window);
        Reachability.Offline = options.Offline;
        ModuleConfiguration.KIOSK_Mod = options.Kiosk;
        Scenes.Declare(World);
        World.OpenScene(options.Sheet ? ComponentSheet.SceneName : StartScene.Name);
        StartScene.App = this;
        PreferenceStore.Unkept += TellOfPreferences;
        endings =
        [
            .. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(signal =>
                PosixSignalRegistration.Create(signal, End)
            ),
        ];
        if (OperatingSystem.IsWindows())
            Task.Run(HearWindows).Wait();
    }

    void TellOfPreferences() =>
        World.Interface.Toast(
            Texts.Of(
                "Tercihleriniz diske yazılamıyor; program kapanınca kaybolabilir.",
                "Your preferences cannot be written to the disk and may be lost when the program closes."
            ),
            "warning",
            error: true
        );

    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        End();
    }

    // Windows sends no signal to a program with a window when the user signs out. It tells the thread that calls this, or a new one; the
    // main one has work to do then.
    [SupportedOSPlatform("windows")]
    void HearWindows() => SystemEvents.SessionEnded += End;

    // The program is ended as soon as this has returned.
    void End(object sender, SessionEndedEventArgs ended)
    {
        End();
        closed.Wait();
    }

    // Whoever ends the program from outside gets a clean end too: what has changed is written first.
    void End()
    {
        isEndedOutside = true;
        // Whoever starts the program from now on does not mean this window.
        second.Dispose();
        Loop.End();
    }

    public StartOptions Options { get; }
    public Settings Settings { get; }
    public DataFolder Data { get; }
    public World World { get; }
    public Window Window { get; }
    public Loop Loop { get; }

    /// <summary>Whether the backends can be asked: at once when they are elsewhere, else when the local server has started.</summary>
    public bool ServersReady => server is null || server.IsCompleted;

    /// <summary>Why the local server did not start; empty when it did.</summary>
    public string ServerError => server is { IsFaulted: true } ? server.Exception.GetBaseException().Message : "";

    public Server? LocalServer => server is { IsCompletedSuccessfully: true } ? server.Result : null;

    /// <summary>Where the program begins once its servers can be asked.</summary>
    public void OpenFirstScene()
    {
        var own = LocalServer?.Address ?? "";
        QVS_URL.Configure(Settings.SalesAddress ?? own, own);
        LoginConfiguration.Configure(Settings.CatalogueAddress ?? own);
        TrendsAndNews.Site = Settings.NewsAddress;
        WPServer.Configure(Settings.SiteAddress ?? "", own);
        KVLogin.AvatarAddress = (Settings.AvatarAddress ?? own).TrimEnd('/');
        AnonymousCustomer.Configure(Settings);
        MailSettings.Configure(Settings, LoginConfiguration.loginURL, LocalServer?.MailPort ?? 0);
        Reachability.Backend = QVS_URL.baseURL;
        Keeper.KnowOwnServer(Settings.SalesAddress is null ? LocalServer?.Mark : null);
        if (Settings.PushApplication is { } id)
            LanguageOptions.PushApplicationId = id;
        WebView.CompanyPage = Settings.WebSite;
        if (Settings.PhoneDomain is { } domain)
            AccountName.PhoneDomain = domain;
        Cryptography.Configure(
            Settings.Get("VENMORA_OLD_PASS_PHRASE"),
            Settings.Get("VENMORA_OLD_SALT"),
            Settings.Get("VENMORA_OLD_VECTOR")
        );
        if (Settings.SalesAddress is null)
            DemoSignIns.Accounts =
            [
                .. Server.DemoAccounts.Select(account => (account.Name, account.User, account.Password, account.IsStaff)),
            ];
        if (Settings.SiteAddress is null)
            KVLoginGUI.DemoAccount = (Server.DemoSiteAccount.User, Server.DemoSiteAccount.Password);
        if (LocalServer is { } started)
            packing = Task.Run(() => Pack(started));
        Scenes.AddKeptObjects(World);
        ProjectManagement.projectInstance!.isProjectionSystemActive = Settings.HasProjection;
        // In a shop the next one is somebody else, also where the last one has not signed out.
        if (Options.Kiosk && !PreferenceStore.GetBool("RememberMe"))
            SignOut.Everywhere(World);
        if (Options.Designer)
        {
            // A new room without a project, as the workspace opens one.
            var session = Repository.Begin(World);
            (session.isPro, session.Project, session.SkipScene) = (true, false, true);
        }
        if (room is not null)
            World.OpenScene("FurnishedRoom", () =>
                FurnishedRoomScene.Make(room, RecordJson.Read<RoomDesignDTO>(Server.DemoDesign(room.Code))!)
            );
        else
            World.OpenScene(
                Options.Sheet ? ComponentSheet.SceneName
                : Options.Designer ? DesignerSceneTree.SceneName
                : Options.Sales ? LanguageSettings.SceneName
                : LanguageOptions.SceneName
            );
    }

    static FurnishedRoom FindRoom(string code)
    {
        FurnishedRoom[] rooms;
        try
        {
            rooms = FurnishedRoom.ReadAll(Server.DemoRooms);
        }
        catch (DirectoryNotFoundException error)
        {
            throw new StartFailed("Örnek katalog bulunamadı.", error.Message);
        }
        return rooms.FirstOrDefault(room => room.Code == code)
            ?? throw new FormatException($"There is no room \"{code}\". There are {string.Join(", ", rooms.Select(room => room.Code))}.");
    }

    Server StartServer()
    {
        var options = new ServerOptions
        {
            DataFolder = Path.Combine(Data.Path, "server"),
            Port = UsualPort,
            MailPort = UsualMailPort,
            Reset = Options.Reset,
        };
        try
        {
            return Server.Start(options);
        }
        catch (Exception error) when (error is IOException or SocketException)
        {
            // The usual ports are taken, perhaps by a second Venmora.
            return Server.Start(options with { Port = 0, MailPort = 0 });
        }
    }

    /// <summary>Models and materials are made while the user signs in: whoever opens a full room would wait for each of them.</summary>
    async Task Pack(Server started)
    {
        try
        {
            await started.Packages.PackAllAsync(cancel: stopPacking.Token);
        }
        catch (OperationCanceledException) { }
        catch (Exception error) when (error is PackingException or IOException or UnauthorizedAccessException)
        {
            Log.Warning(error.Message);
        }
    }

    static FileStream Claim(string folder)
    {
        var mark = Path.Combine(folder, "in-use");
        // Whoever closes the program and opens it again at once meets the old one on its way out, which may still be saving.
        for (var end = Environment.TickCount64 + MostWait + 2000; ; )
        {
            try
            {
                DataFolder.Make(folder);
                return new FileStream(mark, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose);
            }
            // The old one may take the file away at this very moment, so whether it is there says nothing.
            catch (IOException error) when (Files.IsHeld(error))
            {
                if (OpenWindow.Show(folder))
                    throw new OpenAlready();
                if (Environment.TickCount64 > end)
                    throw new StartFailed(
                        $"Venmora {folder} veri klasörüyle zaten çalışıyor. Onu kapatın ya da --data ile başka bir klasör seçin.",
                        $"Venmora is running already with the data folder {folder}. Close it, or choose another folder with --data."
                    );
                Thread.Sleep(50);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                throw Unusable(folder, error);
            }
        }
    }

    static StartFailed Unusable(string folder, Exception error) =>
        new(
            $"{folder} veri klasörü kullanılamıyor: {error.Message} --data ile başka bir klasör seçin.",
            $"The data folder {folder} cannot be used: {error.Message} Choose another one with --data."
        );

    public void Run()
    {
        Loop.Run();
        second.Dispose();
        Window.Hide();
        // Whoever ends the program from outside doesn't know what is being saved or sent, or was never saved.
        if (isEndedOutside)
        {
            OfferSystem.instance?.KeepChanges();
            Repository.CurrentOrNone?.KeepChanges();
        }
        for (
            var end = Environment.TickCount64 + MostWait;
            (Repository.CurrentOrNone is { HoldsEnd: true } || World.Find<Errands>("Errands") is { Any: true })
                && Environment.TickCount64 < end;
            Thread.Sleep(5)
        )
            World.Frame(1 / 60.0);
    }

    public void Dispose()
    {
        second.Dispose();
        PreferenceStore.Unkept -= TellOfPreferences;
        foreach (var ending in endings)
            ending.Dispose();
        if (OperatingSystem.IsWindows())
            SystemEvents.SessionEnded -= End;
        stopPacking.Cancel();
        Loop.Dispose();
        Window.Dispose();
        Data.Values.Dispose();
        // A package that is being written is finished first.
        packing.Wait();
        LocalServer?.Dispose();
        claim.Dispose();
        closed.Set();
    }
}
