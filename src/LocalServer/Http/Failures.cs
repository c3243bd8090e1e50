using LocalServer.Storage;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;

namespace LocalServer.Http;

/// <summary>Gives every failure the form that the program reads: an error status with a status code and an error message.</summary>
static class Failures
{
    public static async Task Handle(HttpContext context, RequestDelegate next)
    {
        try
        {
            await next(context);
            var status = context.Response.StatusCode;
            if (status >= 400 && !context.Response.HasStarted)
                await Write(context, status, status == 405 ? "This address takes another method." : "There is nothing at this address.");
        }
        catch (Exception) when (context.RequestAborted.IsCancellationRequested) { }
        catch (Exception error) when (!context.Response.HasStarted)
        {
            var (status, message) = error switch
            {
                Failure failure => (failure.Status, failure.Message),
                BadHttpRequestException bad => (bad.StatusCode, "The request cannot be read."),
                SqliteException refused when Database.IsFull(refused) => (507, "The server's disk is full. Nothing was changed."),
                _ => (500, "The server could not answer. Nothing was changed."),
            };
            if (status is 500 or 507)
                // Some paths hold a key, so the address is named by its pattern.
                Console.Error.WriteLine($"{context.GetEndpoint()?.DisplayName}: {error}");
            await Write(context, status, message);
        }
    }

    public static Task Write(HttpContext context, int status, string message)
    {
        context.Response.Clear();
        context.Response.StatusCode = status;
        return Answers.WriteJson(context, Json.WriteBytes(new { StatusCode = status, ErrorMessage = message }));
    }
}
