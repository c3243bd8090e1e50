using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>
/// Which part of the plan the paper shows, and how large. Places on the paper count from its upper left corner, y downwards.
/// </summary>
public sealed class PlanView
{
    /// <summary>What wheel, fingers and buttons reach.</summary>
    public const float Smallest = 0.4f,
        Largest = 1.5f;

    /// <summary>A large plan is shown whole in a small window all the same.</summary>
    const float SmallestWhole = 0.1f;

    /// <summary>For the lengths and the tools around the plan; where there is little room, just what they need.</summary>
    static readonly Insets usual = (108, 95),
        close = new(104, 44, 44, 100);

    float scale = 1;
    Vector2 size;
    Insets covered;
    (Vector2 Least, Vector2 Most)? shown;

    /// <summary>The paper or what lies over it has another size.</summary>
    public event Action? Changed;

    /// <summary>The paper's size.</summary>
    public Vector2 Size
    {
        get => size;
        set => Set(ref size, value);
    }

    /// <summary>What panels take from the paper at its edges.</summary>
    public Insets Covered
    {
        get => covered;
        set => Set(ref covered, value);
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        // Whoever saw the whole plan goes on seeing it.
        if (shown is { } all)
            Fit(all.Least, all.Most);
        Changed?.Invoke();
    }

    /// <summary>From the middle of the paper to the plan's origin.</summary>
    public Vector2 Origin { get; private set; }

    /// <summary>Units of the interface for each centimetre.</summary>
    public float Scale => scale;

    Vector2 Middle => new((Covered.Left + Size.X - Covered.Right) / 2, (Covered.Top + Size.Y - Covered.Bottom) / 2);

    public Vector2 ToPaper(Vector2 plan) => Middle + Origin + new Vector2(plan.X, -plan.Y) * scale;

    public Vector2 ToPlan(Vector2 paper)
    {
        var way = (paper - Middle - Origin) / scale;
        return new Vector2(way.X, -way.Y);
    }

    public void Move(Vector2 by)
    {
        shown = null;
        Origin = Whole(Origin + by);
    }

    /// <summary>Fresh paper: its middle, in its usual size.</summary>
    public void Reset()
    {
        shown = null;
        (scale, Origin) = (1, Vector2.Zero);
        Changed?.Invoke();
    }

    /// <summary>Changes the scale while a point of the paper keeps showing the same place.</summary>
    public void Zoom(float to, Vector2 around)
    {
        shown = null;
        var held = ToPlan(around);
        scale = Math.Clamp(to, Math.Min(scale, Smallest), Largest);
        Origin = Whole(Origin + around - ToPaper(held));
    }

    /// <summary>Shows everything between two points.</summary>
    public void Fit(Vector2 least, Vector2 most)
    {
        shown = (least, most);
        var size = Vector2.Max(most - least, new Vector2(1));
        var (edges, wanted) = (usual, Largest);
        if (Within(usual) < Smallest)
            (edges, wanted) = (close, Smallest);
        scale = Math.Clamp(Within(edges), SmallestWhole, wanted);
        var centre = (least + most) / 2;
        Origin = Whole(new Vector2(-centre.X, centre.Y) * scale + new Vector2(edges.Left - edges.Right, edges.Top - edges.Bottom) / 2);

        float Within(Insets free) =>
            Math.Min((Size.X - Covered.Across - free.Across) / size.X, (Size.Y - Covered.Down - free.Down) / size.Y);
    }

    // Lines of the paper lie on whole units, where they are sharp.
    static Vector2 Whole(Vector2 point) => new(MathF.Round(point.X), MathF.Round(point.Y));
}
