namespace Engine;

/// <summary>The root of a part of the interface. It fills the window; its unit is one pixel at a display scale of 100 %.</summary>
public sealed class Canvas : Component
{
    /// <summary>Canvases with a higher number lie above the others.</summary>
    public int Layer { get; init; }

    /// <summary>
    /// Whether widths (0) or heights (1) would scale the interface on a device of fixed size. Kept for those who read it; a desktop's
    /// display scale alone decides.
    /// </summary>
    public float Match { get; set; }

    /// <summary>Which of the changes that concern every element the canvas has followed.</summary>
    internal int ArrangedFor { get; set; }

    protected override void OnEnabled() => Object.World!.Interface.Add(this);

    protected override void OnDisabled() => Object.World?.Interface.Remove(this);
}

/// <summary>The kinds of window that screens arrange themselves for.</summary>
public enum WindowShape
{
    Wide,
    Small,
    Tall,
}
