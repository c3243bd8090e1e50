using System.Net;
using LocalServer.Accounts;
using LocalServer.Catalogue;
using LocalServer.Common;
using LocalServer.Content;
using LocalServer.Demo;
using LocalServer.Documents;
using LocalServer.Http;
using LocalServer.Outbox;
using LocalServer.Packing;
using LocalServer.Sales;
using LocalServer.Storage;
using LocalServer.Viewer;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Newtonsoft.Json.Linq;

namespace LocalServer;

/// <summary>Both backends, the content server and a mail catcher in one, for one machine.</summary>
public sealed class Server : IDisposable
{
    /// <summary>Of a photo or a mail; all else has to be smaller.</summary>
    internal const int LargestRequest = 32 << 20;

    readonly Database database;
    readonly WebApplication app;
    readonly MailCatcher mailCatcher;

    Server(Database database, WebApplication app, MailCatcher mailCatcher, FaultList faults, PackageStore packages)
    {
        this.database = database;
        this.app = app;
        this.mailCatcher = mailCatcher;
        Faults = faults;
        Packages = packages;
    }

    /// <summary>Accounts that can be tried, for the sign-in screen.</summary>
    public static IReadOnlyList<DemoAccount> DemoAccounts { get; } = DemoPeople.Accounts();

    /// <summary>An account on the website that can be tried.</summary>
    public static DemoAccount DemoSiteAccount => SiteAccounts.Demo;

    /// <summary>The plans of the demo's rooms.</summary>
    /// <exception cref="DirectoryNotFoundException">The demo's content is not there.</exception>
    public static string DemoRooms => new Articles(ContentFolder.Find()).Rooms;

    /// <summary>The saved design of one of the demo's rooms.</summary>
    public static string DemoDesign(string room) => Resources.Text($"designs/{room}.json");

    /// <summary>Without a "/" at its end.</summary>
    public string Address => app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();

    /// <summary>Of the data: after a reset the same numbers mean other things.</summary>
    public string Mark => database.Mark;

    public int MailPort => mailCatcher.Port;

    /// <summary>Can be changed at any time.</summary>
    public FaultList Faults { get; }

    /// <summary>Models and materials. Each is made when it is first asked for, unless all have been made before.</summary>
    public PackageStore Packages { get; }

    /// <summary>Mails and text messages, oldest first. In the browser they are under "/outbox".</summary>
    public IReadOnlyList<Message> Outbox => database.Run(store => store.All<Message>());

    /// <summary>What programs have reported, oldest first.</summary>
    /// <param name="subject">"account" or "product".</param>
    public IReadOnlyList<JToken> Reports(string subject) =>
        database.Run(store =>
            store
                .All<LogEntry>()
                .Where(report => report.Subject == subject)
                .SelectMany(report => JArray.Parse($"{report.Entries?.Value}"))
                .ToList()
        );

    /// <exception cref="InvalidDataException">What is kept cannot be read; the message says what helps.</exception>
    public static Server Start(ServerOptions options)
    {
        var database = Database.Open(Path.Combine(options.DataFolder, "server.db"), options.Reset);
        MailCatcher? mailCatcher = null;
        try
        {
            var products = new SalesCatalogue(options.ContentFolder);
            database.Prepare(
                options.Reset,
                store => DemoData.Fill(store, products, options.ContentFolder),
                store => store.Rewrite(new Articles(options.ContentFolder).Renumber)
            );
            database.Run(SiteAccounts.AddDemo);
            var faults = new FaultList();
            foreach (var fault in options.Faults)
                faults.Add(fault);

            var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
            builder
                .WebHost.UseKestrelCore()
                .ConfigureKestrel(kestrel =>
                {
                    kestrel.AddServerHeader = false;
                    kestrel.Limits.MaxRequestBodySize = 10L * LargestRequest;
                    kestrel.Listen(options.Address, options.Port);
                });
            builder.Services.AddRouting();
            builder.Services.ConfigureHttpJsonOptions(json => json.SerializerOptions.PropertyNamingPolicy = null);
            var app = builder.Build();
            app.Use(Failures.Handle);
            if (IPAddress.IsLoopback(options.Address))
                app.Use(OwnCallers.Handle);
            app.Use(faults.Handle);

            mailCatcher = new MailCatcher(options.MailPort, database);
            var packages = new PackageStore(options.ContentFolder, options.PackageFolder ?? Path.Combine(options.DataFolder, "packages"));
            var server = new Server(database, app, mailCatcher, faults, packages);
            server.Map(new Api(app, database, products), options.ContentFolder);
            app.Start();
            return server;
        }
        catch
        {
            mailCatcher?.Dispose();
            database.Dispose();
            throw;
        }
    }

    void Map(Api api, string contentFolder)
    {
        ContentFiles.Map(api.Routes, contentFolder, Packages);
        AccountCalls.Map(api, () => Address);
        PasswordPage.Map(api);
        SitePlugIn.Map(api, () => Address);
        Avatars.Map(api);
        CustomerCalls.Map(api);
        ProjectCalls.Map(api);
        RoomCalls.Map(api);
        DesignCalls.Map(api);
        PictureCalls.Map(api);
        ShowcaseCalls.Map(api);
        ProposalCalls.Map(api);
        TaskCalls.Map(api);
        ProductCalls.Map(api);
        ConsumerCatalogue.Map(api, contentFolder);
        FavouriteCalls.Map(api);
        FavouritesDocument.Map(api);
        Places.Map(api);
        CommonCalls.Map(api, () => Address);
        OutboxPage.Map(api);
        ViewerPage.Map(api, contentFolder);
    }

    public void Dispose()
    {
        mailCatcher.Dispose();
        app.StopAsync(new CancellationToken(canceled: true)).GetAwaiter().GetResult();
        ((IDisposable)app).Dispose();
        database.Dispose();
    }
}
