using System.Collections.Immutable;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Http;

/// <summary>The faults in force. They can be changed while the server runs.</summary>
public sealed class FaultList
{
    ImmutableArray<Active> faults = [];
    int met,
        held;

    /// <summary>How many requests have got no proper answer.</summary>
    public int Met => Volatile.Read(ref met);

    /// <summary>How many requests are held back or, let go by now, still without their whole answer.</summary>
    public int Held => Volatile.Read(ref held);

    public void Add(Fault fault)
    {
        var active = new Active(fault);
        ImmutableInterlocked.Update(ref faults, list => list.Add(active));
    }

    public void Remove(Fault fault) => Remove(active => ReferenceEquals(active.Fault, fault));

    public void Clear() => Remove(_ => true);

    void Remove(Predicate<Active> which)
    {
        var before = faults;
        ImmutableInterlocked.Update(ref faults, list => list.RemoveAll(which));
        foreach (var active in before)
            if (which(active))
                active.End.TrySetResult();
    }

    internal async Task Handle(HttpContext context, RequestDelegate next)
    {
        var path = context.Request.Path.Value ?? "";
        var waits = false;
        try
        {
            foreach (var active in faults)
            {
                var fault = active.Fault;
                if (!path.Contains(fault.Path, StringComparison.OrdinalIgnoreCase) || !active.Meets())
                    continue;
                if (fault is { Kind: FaultKind.Late, Delay.Ticks: 0 })
                {
                    if (!waits)
                        Interlocked.Increment(ref held);
                    waits = true;
                    await active.End.Task.WaitAsync(context.RequestAborted);
                    continue;
                }
                if (fault.Kind == FaultKind.Old)
                {
                    var (later, known) = (context.Response.Body, new MemoryStream());
                    context.Response.Body = known;
                    await next(context);
                    Interlocked.Increment(ref held);
                    waits = true;
                    await active.End.Task.WaitAsync(context.RequestAborted);
                    await later.WriteAsync(known.GetBuffer().AsMemory(0, (int)known.Length));
                    return;
                }
                await Task.Delay(fault.Delay, context.RequestAborted);
                if (fault.Kind == FaultKind.Unheard)
                {
                    context.Response.Body = Stream.Null;
                    await next(context);
                }
                if (fault.Kind != FaultKind.Late)
                    Interlocked.Increment(ref met);
                if (fault.Kind == FaultKind.Fails)
                    throw new Failure(fault.Status, "This failure was asked for.");
                if (fault.Kind == FaultKind.Unheard)
                {
                    context.Abort();
                    return;
                }
                if (fault.Kind == FaultKind.BreaksOff)
                {
                    var (line, answer) = (context.Response.Body, new MemoryStream());
                    context.Response.Body = answer;
                    await next(context);
                    await line.WriteAsync(answer.GetBuffer().AsMemory(0, (int)answer.Length / 2));
                    await line.FlushAsync();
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
        finally
        {
            if (waits)
                Interlocked.Decrement(ref held);
        }
    }

    sealed class Active(Fault fault)
    {
        int requests;

        public Fault Fault => fault;
        public TaskCompletionSource End { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public bool Meets() => Interlocked.Increment(ref requests) == 1 || !fault.Once;
    }
}
