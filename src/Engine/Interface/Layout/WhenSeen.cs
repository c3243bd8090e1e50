using System.Numerics;

namespace Engine;

/// <summary>
/// Makes an element's contents when it first comes into sight, so that a list of thousands opens at once. The element needs a size that
/// does not depend on them, as the cells of a grid with a set height have.
/// </summary>
public sealed class WhenSeen(Action make) : Component, IArranges
{
    Action? make = make;

    void IArranges.Arrange(Vector2 size, bool mirrored)
    {
        if (make is not { } now)
            return;
        make = null;
        now();
    }
}
