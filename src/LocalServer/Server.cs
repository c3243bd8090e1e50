using System.Net;
using LocalServer.Accounts;
using LocalServer.Catalogue;
using LocalServer.Common;
using LocalServer.Demo;
using LocalServer.Documents;
using LocalServer.Http;
using LocalServer.Outbox;
using LocalServer.Sales;
using LocalServer.Storage;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace LocalServer;

/// Both backends, the content server and a mail catcher in one, for one machine.
public sealed class Server : IDisposable
{
    internal const int LargestRequest = 32 << 20;

    readonly Database database;
    readonly WebApplication app;
    readonly MailCatcher mailCatcher;

    Server(Database database, WebApplication app, MailCatcher mailCatcher, FaultList faults)
    {
        this.database = database;
        this.app = app;
        this.mailCatcher = mailCatcher;
        Faults = faults;
    }

    /// Accounts that can be tried, for the sign-in screen.
    public static IReadOnlyList<DemoAccount> DemoAccounts { get; } = DemoPeople.Accounts();

    /// Without a "/" at its end.
    public string Address => app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();

    public int MailPort => mailCatcher.Port;

    /// Can be changed at any time.
    public FaultList Faults { get; }

    /// Mails and text messages, oldest first. In the browser they are under "/outbox".
    public IReadOnlyList<Message> Outbox => database.Run(store => store.All<Message>());

    public static Server Start(ServerOptions options)
    {
        var database = new Database(Path.Combine(options.DataFolder, "server.db"));
        try
        {
            var products = new SalesCatalogue(options.ContentFolder);
            database.Prepare(options.Reset, store => DemoData.Fill(store, products, options.ContentFolder));
            var faults = new FaultList();
            foreach (var fault in options.Faults)
                faults.Add(fault);

            var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
            builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
            {
                kestrel.AddServerHeader = false;
                kestrel.Limits.MaxRequestBodySize = LargestRequest;
                kestrel.Listen(options.Address, options.Port);
            });
            builder.Services.AddRoutingCore();
            var app = builder.Build();
            app.Use(Failures.Handle);
            app.Use(faults.Handle);
            app.UseRouting();
            app.UseEndpoints(_ => { });

            var server = new Server(database, app, new MailCatcher(options.MailPort, database), faults);
            server.Map(new Api(app, database, products), options.ContentFolder);
            app.Start();
            return server;
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    void Map(Api api, string contentFolder)
    {
        AccountCalls.Map(api, () => Address);
        PasswordPage.Map(api);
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
        CommonCalls.Map(api);
        OutboxPage.Map(api);
    }

    public void Dispose()
    {
        mailCatcher.Dispose();
        app.StopAsync(new CancellationToken(canceled: true)).GetAwaiter().GetResult();
        ((IDisposable)app).Dispose();
        database.Dispose();
    }
}
