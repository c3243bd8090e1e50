using System.Numerics;

namespace Engine;

public enum PointerKind
{
    Enter,
    Leave,
    Press,
    Release,
    Click,
    DoubleClick,
    BeginDrag,
    Drag,
    EndDrag,
    Wheel,
}

/// <summary>
/// Something the pointer did to an element. It starts at the topmost element that catches the pointer and goes up until somebody has
/// handled it.
/// </summary>
public sealed class PointerEvent
{
    public required PointerKind Kind { get; init; }

    /// <summary>The element it started at.</summary>
    public required SceneObject Target { get; init; }

    /// <summary>In pixels from the window's lower left corner.</summary>
    public Vector2 Position { get; init; }

    /// <summary>Since the last event of a drag.</summary>
    public Vector2 Movement { get; init; }
    public Vector2 Wheel { get; init; }
    public MouseButton Button { get; init; }

    /// <summary>Of a press, and of what follows from it: 2 for the second one in quick succession, and so on.</summary>
    public int Times { get; init; } = 1;

    /// <summary>Set by the one who reacted; elements further up are not asked any more.</summary>
    public bool Handled { get; set; }
}

/// <summary>A component that reacts to the pointer, also while it is disabled.</summary>
public interface IPointer
{
    void OnPointer(PointerEvent happened);
}

/// <summary>Reactions to the pointer that are added, replaced and switched off at run time.</summary>
public sealed class PointerHandlers : Component, IPointer
{
    /// <summary>The list may be replaced whole, and shared with another object. A copy of the object begins without any.</summary>
    public List<(PointerKind Kind, Action<PointerEvent> React)> Entries { get; set; } = [];

    public void Add(PointerKind kind, Action<PointerEvent> react) => Entries.Add((kind, react));

    protected internal override void OnCopied() => Entries = [];

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (!Enabled)
            return;
        foreach (var (kind, react) in Entries.ToArray())
            if (kind == happened.Kind)
            {
                happened.Handled = true;
                react(happened);
            }
    }
}
