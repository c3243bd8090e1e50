/*
 * Holds the state of a room menu for other code to read and set; only the name is guarded, by
 * SetName.
 */
using Engine;
using Venmora.RoomPlan;

namespace Venmora.Shell;

/// <summary>What a menu of rooms has chosen.</summary>
public sealed class Menu : Component
{
    public Appartment? app { get; set; }
    public string url { get; set; } = "";
    public string nameApp { get; private set; } = "RoomID";
    public SceneObject? SelectionMenu { get; set; }
    public SceneObject? sketcher { get; set; }
    public int currentFlat { get; set; }

    public void SetName(string? name1)
    {
        // Null or empty leaves the earlier name, at first "RoomID", so nameApp is never empty.
        if (!string.IsNullOrEmpty(name1))
            nameApp = name1;
    }
}
