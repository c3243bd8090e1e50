using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// The user's steps in the room. Each capability records its own, as a <see cref="Command"/>. Products that were deleted wait here, outside
/// the world, with all that belongs to them.
/// </summary>
public sealed class ApplicationHistoryStack : Component
{
    readonly Stack<Command> undoStack = [],
        redoStack = [];

    readonly List<AwaitedStep> awaited = [];

    // Each comes before the step that was to be done again next when it was taken back.
    readonly Stack<(Action DoAgain, Command? Before)> givenUp = [];

    // Members of sets stand in their set's space, which no plan moves.
    readonly SceneObject kept = new("Kept products"),
        keptMembers = new("Kept members of sets");
    List<Command>? together;
    bool working,
        following;

    public ApplicationHistoryStack(PlacedProducts products, Appartment room)
    {
        (Products, Room) = (products, room);
        products.Placed += AddObject;
        products.Moved += TakeMovement;
        products.Deleting += TakeRemoval;
        products.Keeper = product => (product.Parent?.Tag == "Scene" ? kept : keptMembers).Children.Add(product);
        room.Recentring += Follow;
    }

    internal PlacedProducts Products { get; }
    internal Appartment Room { get; }

    public bool CanUndo => undoStack.Count > 0 || awaited.Count > 0;
    public bool CanRedo => redoStack.Count > 0 || givenUp.Count > 0;

    /// <summary>A step was recorded, taken back or done again: the design is another one.</summary>
    public event Action? Changed;

    /// <summary>A step is about to be taken back or done again: who is in the middle of one finishes it first.</summary>
    public event Action? Leaving;

    /// <summary>While the configurator is open nothing is recorded or taken back: all that happens there is one step in the end.</summary>
    public bool Resting { get; set; }

    int beside;

    /// <summary>
    /// Where the user is in his work: the step that he has done last, and how often something changed that is in no step. When it is what it
    /// was, he has taken back all that he had done since.
    /// </summary>
    public (Command? Last, int Beside) Place => (undoStack.FirstOrDefault(), beside);

    /// <summary>The design is another one, although its step comes later.</summary>
    public void TellChanged()
    {
        beside++;
        Changed?.Invoke();
    }

    /// <summary>Something stands in the room on trial. Only as long as it does, the design is another one.</summary>
    public bool Trying
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Tried?.Invoke();
        }
    }

    public event Action? Tried;

    /// <summary>
    /// While a change is told that nobody has made: something has arrived that belongs to an earlier step, as a price does.
    /// </summary>
    public bool Completes { get; private set; }

    public void TellCompleted()
    {
        Completes = true;
        Changed?.Invoke();
        Completes = false;
    }

    /// <summary>Something that the user has done waits for its download.</summary>
    public bool Awaits => awaited.Count > 0;

    /// <summary>
    /// The user has done something of which nothing is seen before its download is there. As long as that is awaited, he means this when he
    /// takes a step back, unless he has done something else since.
    /// </summary>
    /// <returns>To be disposed of when it has arrived, or never will.</returns>
    public IDisposable Await(Action giveUp, Action doAgain)
    {
        var step = new AwaitedStep(undoStack.FirstOrDefault(), giveUp, doAgain, Leave);
        awaited.Add(step);
        Tried?.Invoke();
        return step;
    }

    void Leave(AwaitedStep step)
    {
        if (awaited.Remove(step))
            Tried?.Invoke();
    }

    bool GiveUp()
    {
        if (awaited is not [.., var step] || step.After != undoStack.FirstOrDefault())
            return false;
        givenUp.Push((step.DoAgain, redoStack.FirstOrDefault()));
        Leave(step);
        step.GiveUp();
        return true;
    }

    bool AskAgain()
    {
        if (!givenUp.TryPeek(out var step) || step.Before != redoStack.FirstOrDefault())
            return false;
        givenUp.Pop();
        step.DoAgain();
        return true;
    }

    /// <summary>Takes in a step that has just been done. What happens while a step is taken back is none.</summary>
    public void Record(Command step)
    {
        if (working || Resting)
            return;
        if (together is not null)
        {
            together.Add(step);
            return;
        }
        undoStack.Push(step);
        redoStack.Clear();
        givenUp.Clear();
        Changed?.Invoke();
    }

    /// <summary>All that is recorded meanwhile is one step for the user.</summary>
    public void AsOne(Action steps)
    {
        if (together is not null)
        {
            steps();
            return;
        }
        var parts = together = [];
        try
        {
            steps();
        }
        finally
        {
            together = null;
        }
        if (parts.Count > 0)
            Record(parts.Count == 1 ? parts[0] : new CommandGroup(parts));
    }

    /// <summary>What is recorded meanwhile is handed over: it becomes a part of another step.</summary>
    /// <param name="exactly">Things that stand on others do not follow these by themselves.</param>
    public IReadOnlyList<Command> Collect(Action steps, bool exactly = false)
    {
        var (outer, parts) = (together, new List<Command>());
        (together, following) = (parts, exactly);
        try
        {
            steps();
        }
        finally
        {
            (together, following) = (outer, false);
        }
        return parts;
    }

    /// <summary>The steps that can be taken back, the last one first.</summary>
    public IEnumerable<Command> Done => undoStack;

    public void Undo() => Step(undoStack, redoStack, GiveUp, step => step.Undo());

    public void Redo() => Step(redoStack, undoStack, AskAgain, step => step.Redo());

    /// <param name="actOnAwaited">Does the same where the next step is one that waits for its download; false where it is not.</param>
    void Step(Stack<Command> from, Stack<Command> to, Func<bool> actOnAwaited, Func<Command, bool> act)
    {
        if (working || Resting)
            return;
        Leaving?.Invoke();
        if (actOnAwaited() || !from.TryPeek(out var step))
            return;
        working = true;
        try
        {
            if (!act(step))
                return;
        }
        finally
        {
            working = false;
        }
        to.Push(from.Pop());
        Changed?.Invoke();
    }

    /// <summary>Another design stands in the room.</summary>
    public void Forget()
    {
        undoStack.Clear();
        redoStack.Clear();
        awaited.Clear();
        givenUp.Clear();
        foreach (var product in kept.Children.Concat(keptMembers.Children).ToArray())
            product.Destroy();
        TellChanged();
    }

    public void AddObject(SceneObject product) => Record(new AddObjectCommand(this, product));

    /// <summary>Just before it leaves the room.</summary>
    public void RemoveObject(SceneObject product) => Record(new RemoveObjectCommand(this, product));

    /// <summary>It was moved, turned, mirrored or resized, all at once or one of them.</summary>
    public void Movement(SceneObject product, Pose from) => Record(new MovementCommand(this, product, from));

    /// <summary>What stands on a product moves in the same step.</summary>
    void TakeMovement(SceneObject product, Pose from) =>
        AsOne(() =>
        {
            Movement(product, from);
            if (working || Resting || following)
                return;
            var borne = new Borne(product, from);
            borne.Follow();
            following = true;
            borne.TellMoved(Products, Room);
            following = false;
        });

    /// <summary>What stood on it stands on what is below.</summary>
    void TakeRemoval(SceneObject product) =>
        AsOne(() =>
        {
            RemoveObject(product);
            if (!working && !Resting && !following)
                new Borne(product, Pose.Of(product)).Fall(Products);
        });

    public void ColorChange(Colour now, Colour before, SceneObject part) => Record(new ChangeColorCommand(part, before, now));

    void Follow(Vector3 by)
    {
        foreach (var product in kept.Children)
            product.LocalPosition += by;
        foreach (var step in undoStack.Concat(redoStack))
            step.RoomMoved(by);
    }

    protected override void OnDestroyed() => Forget();
}
