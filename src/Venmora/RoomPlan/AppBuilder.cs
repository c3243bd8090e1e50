using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>
/// The floor plan: a chain of straight walls, drawn one after the other until the chain is closed. Then its corners are the room's, and
/// walls and corners can be moved.
/// </summary>
public sealed partial class AppBuilder : Component, IUpdate
{
    readonly PlanView view = new();
    Wall? chosen;

    public AppBuilder()
    {
        Hand = new PlanHand(this);
        Paper = new SceneObject("Paper", new PlanPaper { View = view, Hand = Hand });
    }

    public PlanHand Hand { get; }

    /// <summary>The room that is built from the plan.</summary>
    public required Appartment Apartment { get; set; }

    /// <summary>The room has been built from the plan's corners.</summary>
    public event Action? Built;

    /// <summary>The user goes on into the room.</summary>
    public event Action? Opened;

    /// <summary>What the plan encloses, in square metres.</summary>
    public event Action<float>? AreaChanged;

    /// <summary>The plan is open: walls are being drawn.</summary>
    public bool building { get; private set; }

    /// <summary>In drawing order. Once the plan is closed, the last wall ends where the first one begins.</summary>
    public List<Wall> Walls { get; private set; } = [];

    /// <summary>The wall whose end follows the pointer.</summary>
    public Wall? currentWall { get; private set; }

    /// <summary>The wall that is marked, and whose length can be typed.</summary>
    public Wall? Chosen
    {
        get => chosen.OrNone();
        set
        {
            if (chosen == value)
                return;
            chosen = value;
            Change();
        }
    }

    /// <summary>Something about the plan is different: whoever shows it looks again.</summary>
    public event Action? Changed;

    /// <summary>The chosen wall's length is to be typed.</summary>
    public event Action? LengthWanted;

    void Change() => Changed?.Invoke();

    public void AskForLength() => LengthWanted?.Invoke();

    protected override void OnFirstFrame()
    {
        SetPerpendicularMode();
        // A room that is already there is being opened: its plan comes with it.
        if (Apartment.Corners.Count < 3)
            StartNew();
    }

    /// <summary>Before the designer, which would take Escape for the wish to leave.</summary>
    public override int Order => -20;

    void IUpdate.Update()
    {
        GiveUpWall();
        MoveAndZoom();
        Track();
        var ui = Object.World!.Interface;
        Vector2? pointer = ui.IsHovered(Paper) && ui.Pressed is null ? ToPaper(Object.World.Input.Pointer) : null;
        if (Hand.Hover(pointer))
            Change();
        Foresee(pointer is { } paper ? view.ToPlan(paper) : null);
        TakeTypedLength();
    }

    /// <summary>Begins with empty paper and without a room. The old one can come back until another one is built.</summary>
    public void StartNew()
    {
        if (Apartment.walls3D is [var wall, ..])
            oldHeight = wall.LocalScale.Y;
        Object.Shown = true;
        building = true;
        DeleteAllWalls();
        view.Reset();
        Apartment.Reset();
        ClosingAt = null;
        Fault = default;
        CalculateArea([]);
        Change();
    }

    public void DeleteAllWalls()
    {
        foreach (var wall in Walls)
            wall.Object.Destroy();
        Walls = [];
        (currentWall, chosen, begun) = (null, null, null);
        Change();
    }

    /// <summary>Takes the last wall away, or the corner that was marked for the first one; a closed plan is open again after it.</summary>
    public void DeleteLastWall()
    {
        begun = null;
        if (Walls.Count == 0)
        {
            Change();
            return;
        }
        var last = Walls[^1];
        if (chosen == last)
            chosen = null;
        last.Object.Destroy();
        Walls.RemoveAt(Walls.Count - 1);
        if (Walls.Count > 0)
            Walls[0].prev = null;
        guideUsedAcross = guideUsedUpright = false;
        building = true;
        Change();
    }

    Wall NewWall()
    {
        var wall = new Wall { ApB = this, prev = Walls.Count > 0 ? Walls[^1] : null };
        Object.Children.Add(new SceneObject("Wall", wall));
        return wall;
    }

    /// <summary>An open plan ends with its last wall.</summary>
    Wall? After(Wall wall) => building && wall == Walls[^1] ? null : Walls[(Walls.IndexOf(wall) + 1) % Walls.Count];

    Wall Before(Wall wall) => Walls[(Walls.IndexOf(wall) + Walls.Count - 1) % Walls.Count];

    /// <summary>The plan's corners, each the start of the wall with the same number.</summary>
    public Vector2[] Corners => [.. Walls.Select(wall => wall.position)];

    /// <summary>The grid is 5 cm wide; points go to the line that lies nearer to the middle of the paper.</summary>
    public static Vector2 OnGrid(Vector2 point) => new(MathF.Truncate(point.X / 5) * 5, MathF.Truncate(point.Y / 5) * 5);
}
