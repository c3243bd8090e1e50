namespace Engine;

/// <summary>One package on its way, for all who ask for it.</summary>
sealed class PackageLoad
{
    readonly CancellationTokenSource stop = new();
    readonly Lock gate = new();
    int waiting;
    volatile float progress;
    volatile bool finished;

    public PackageContent? Content { get; private set; }
    public string Error { get; private set; } = "";

    /// <summary>Nobody who knows the package has answered.</summary>
    public bool NotReached { get; private set; }

    public bool Finished => finished;
    public float Progress
    {
        get => progress;
        set => progress = value;
    }

    /// <summary>False when it was given up or has failed, so that it has to be started anew.</summary>
    public bool Join()
    {
        lock (gate)
        {
            if (stop.IsCancellationRequested || finished && Content is null)
                return false;
            waiting++;
            return true;
        }
    }

    public void Leave()
    {
        lock (gate)
            if (--waiting == 0 && !finished)
                stop.Cancel();
    }

    public void Start(Func<PackageLoad, CancellationToken, Task<PackageContent>> work)
    {
        Network.Begin();
        Task.Run(async () =>
        {
            try
            {
                Content = await work(this, stop.Token);
                progress = 1;
            }
            catch (Exception error)
            {
                Error = error.Message.Length > 0 ? error.Message : error.GetType().Name;
                NotReached = error is not PackageException;
            }
            finished = true;
            Network.End();
        });
    }
}
