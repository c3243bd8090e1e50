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

    public bool CanUndo => undoStack.Count > 0;
    public bool CanRedo => redoStack.Count > 0;

    /// <summary>A step was recorded, taken back or done again: the design is another one.</summary>
    public event Action? Changed;

    /// <summary>A step is about to be taken back or done again: who is in the middle of one finishes it first.</summary>
    public event Action? Leaving;

    /// <summary>While the configurator is open nothing is recorded or taken back: all that happens there is one step in the end.</summary>
    public bool Resting { get; set; }

    /// <summary>The design is another one, although its step comes later.</summary>
    public void TellChanged() => Changed?.Invoke();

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

    public void Undo() => Step(undoStack, redoStack, step => step.Undo());

    public void Redo() => Step(redoStack, undoStack, step => step.Redo());

    void Step(Stack<Command> from, Stack<Command> to, Func<Command, bool> act)
    {
        if (working || Resting)
            return;
        Leaving?.Invoke();
        if (!from.TryPeek(out var step))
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
        foreach (var product in kept.Children.Concat(keptMembers.Children).ToArray())
            product.Destroy();
        Changed?.Invoke();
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
