using System.Text;
using LocalServer.Accounts;
using LocalServer.Catalogue;
using LocalServer.Records;
using LocalServer.Storage;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.WebUtilities;
using Newtonsoft.Json;

namespace LocalServer.Http;

/// <summary>
/// Binds the server's calls to their addresses. A call runs as one transaction, and only for a caller who has signed in
/// unless it is open.
/// </summary>
sealed class Api(IEndpointRouteBuilder routes, Database database, SalesCatalogue products)
{
    const int LargestForm = 64 << 10,
        LargestOfGuests = 4 << 20,
        LargestRecord = 16 << 20,
        Small = 1 << 20;

    /// <summary>
    /// A design or photo takes many times its size while it is read, so large ones are answered one after the other. Guests have a turn of
    /// their own: nobody who has signed in waits for them.
    /// </summary>
    static readonly SemaphoreSlim large = new(1),
        largeOfGuests = new(1);

    public IEndpointRouteBuilder Routes => routes;
    public Database Database => database;
    public SalesCatalogue Products => products;

    public void Get(string path, Func<Call, object?> answer) => routes.MapGet(path, context => Run(context, false, answer));

    public void GetOpen(string path, Func<Call, object?> answer) => routes.MapGet(path, context => Run(context, true, answer));

    public void Post(string path, Func<Call, object?> answer) => routes.MapPost(path, context => Run(context, false, answer));

    public void Post<T>(string path, Func<Call, T, object?> answer) => routes.MapPost(path, context => RunWithBody(context, false, answer));

    public void PostOpen<T>(string path, Func<Call, T, object?> answer) =>
        routes.MapPost(path, context => RunWithBody(context, true, answer));

    /// <param name="prepare">Does what takes long before the answer has its turn, as no other call runs beside that.</param>
    public void PostForm(string path, Func<IFormCollection, Task<Func<Call, object?>>> prepare) =>
        routes.MapPost(path, async context => await Run(context, true, await prepare(await ReadForm(context))));

    public void PostBytes(string path, Func<Call, byte[], object?> answer) => routes.MapPost(path, async context =>
        {
            CheckCaller(context);
            var content = await ReadBody(context, Server.LargestRequest);
            await Run(context, false, call => answer(call, content));
        });

    async Task RunWithBody<T>(HttpContext context, bool open, Func<Call, T, object?> answer)
    {
        if (!open)
            CheckCaller(context);
        var body = ReadRecord<T>(await ReadBody(context, open ? LargestOfGuests : LargestRecord));
        await Run(context, open, call => answer(call, body));
    }

    /// <summary>The answer is written inside the transaction, as lists in it may still have to be read.</summary>
    Task Run(HttpContext context, bool open, Func<Call, object?> answer) =>
        Answers.WriteJson(
            context,
            database.Run(store =>
            {
                var caller = CallerOf(context, store);
                if (caller is null && !open)
                    throw Failure.NotSignedIn();
                return Answers.Enclose(answer(new Call(context, store, products, caller)));
            })
        );

    /// <summary>Before the body is read, so that nobody unknown can make the server take in large ones.</summary>
    void CheckCaller(HttpContext context)
    {
        if (database.Run(store => CallerOf(context, store)) is null)
            throw Failure.NotSignedIn();
    }

    static Person? CallerOf(HttpContext context, RecordStore store)
    {
        const string scheme = "Bearer ";
        var header = context.Request.Headers.Authorization.ToString();
        return header.StartsWith(scheme, StringComparison.OrdinalIgnoreCase) ? Tokens.Holder(store, header[scheme.Length..].Trim()) : null;
    }

    public static async Task<IFormCollection> ReadForm(HttpContext context) =>
        new FormCollection(QueryHelpers.ParseQuery(Encoding.UTF8.GetString(await ReadBody(context, LargestForm))));

    static async Task<byte[]> ReadBody(HttpContext context, int largest)
    {
        // What a caller says about the length is not yet a reason to take that much memory.
        var announced = (int)Math.Min(context.Request.ContentLength ?? 0, largest);
        using var body = new MemoryStream(Math.Min(announced, Small));
        var buffer = new byte[1 << 16];
        long length = 0;
        while (await context.Request.Body.ReadAsync(buffer, context.RequestAborted) is var read and > 0)
        {
            // A caller only reads the refusal after he has sent everything, so the rest is taken in and dropped.
            length += read;
            if (length > largest)
                continue;
            if (length > Small && length - read <= Small)
            {
                var turn = largest > LargestOfGuests ? large : largeOfGuests;
                await turn.WaitAsync(context.RequestAborted);
                context.Response.OnCompleted(() => Task.FromResult(turn.Release()));
                body.Capacity = Math.Max(body.Capacity, announced);
            }
            body.Write(buffer, 0, read);
        }
        if (length > largest)
            throw new Failure(413, "The request is too large.");
        return body.Length == body.Capacity ? body.GetBuffer() : body.ToArray();
    }

    /// <summary>The content type is not looked at: the first request of a run declares its JSON as a form.</summary>
    static T ReadRecord<T>(byte[] body)
    {
        try
        {
            return Json.Read<T>(body);
        }
        catch (JsonException error)
        {
            var member = error is JsonReaderException { Path: { Length: > 0 } path } ? $" at \"{path}\"" : "";
            throw Failure.BadRequest($"The body is not the JSON record that belongs here{member}.");
        }
    }
}
