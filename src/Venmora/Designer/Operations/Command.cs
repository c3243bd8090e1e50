using System.Numerics;

namespace Venmora.Designer;

/// <summary>A step of the user that takes itself back and does itself again. It has been done when it is recorded.</summary>
public interface Command
{
    /// <summary>False when it cannot be done now: then it has told the user why, and stays where it is in the history.</summary>
    bool Undo();

    /// <summary>The same for doing it again.</summary>
    bool Redo();

    /// <summary>A new plan has moved the room's middle, and all that stands in the room, by so many metres.</summary>
    void RoomMoved(Vector3 by) { }
}
