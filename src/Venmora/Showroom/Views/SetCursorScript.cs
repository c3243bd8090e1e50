using Engine;

namespace Venmora.Showroom;

/// <summary>The pointer over an element, or over a thing in a showroom, says that it can be pressed.</summary>
public sealed class SetCursorScript : Component, IShowsCursor
{
    CursorShape? IShowsCursor.Cursor => CursorShape.Hand;
}
