using System.Collections.Immutable;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Http;

/// <summary>The faults in force. They can be changed while the server runs.</summary>
public sealed class FaultList
{
    ImmutableArray<Fault> faults = [];
    int met;

    /// <summary>How many requests have got no proper answer.</summary>
    public int Met => Volatile.Read(ref met);

    public void Add(Fault fault) => ImmutableInterlocked.Update(ref faults, list => list.Add(fault));

    public void Clear() => ImmutableInterlocked.Update(ref faults, list => []);

    internal async Task Handle(HttpContext context, RequestDelegate next)
    {
        var path = context.Request.Path.Value ?? "";
        foreach (var fault in faults)
        {
            if (!path.Contains(fault.Path, StringComparison.OrdinalIgnoreCase)) continue;
            await Task.Delay(fault.Delay, context.RequestAborted);
            while (fault is { Kind: FaultKind.Late, Delay.Ticks: 0 } && faults.Contains(fault)) await Task.Delay(5, context.RequestAborted);
            if (fault.Kind == FaultKind.Unheard)
            {
                context.Response.Body = Stream.Null;
                await next(context);
            }
            if (fault.Kind != FaultKind.Late) Interlocked.Increment(ref met);
            if (fault.Kind == FaultKind.Fails) throw new Failure(fault.Status, "This failure was asked for.");
            if (fault.Kind == FaultKind.Unheard)
            {
                context.Abort();
                return;
            }
            if (fault.Kind == FaultKind.Nonsense)
            {
                await Answers.WriteHtml(context, "<html>It is Tuesday in the <b>wardrobe");
                return;
            }
        }
        await next(context);
    }
}
