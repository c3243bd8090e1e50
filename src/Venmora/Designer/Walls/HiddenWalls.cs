using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Takes walls and ceiling out of sight. They go on stopping products, carrying windows and keeping the light in.</summary>
public sealed class HiddenWalls
{
    readonly Appartment room;
    readonly Button button;

    public HiddenWalls(Appartment room)
    {
        this.room = room;
        Tool = Ui.IconButton("HideWallsButton", "eye-off", "", Toggle).Says("Duvarları gizle", "Hide the walls").Keep(out button);
    }

    public SceneObject Tool { get; }
    public bool On { get; private set; }

    public IEnumerable<SceneObject> Walls => room.wallsGO.Exists() ? room.wallsGO.Children : [];

    public void Toggle() => Set(!On);

    /// <summary>A room that has just been built stands there whole.</summary>
    public void ShowAgain() => Set(false);

    void Set(bool on)
    {
        if (On == on)
            return;
        On = button.Active = on;
        foreach (var part in Walls.Append(room.ceiling).Append(room.cut))
            if (part.Exists())
                foreach (var seen in part.All<MeshRenderer>(hiddenToo: true))
                    seen.Unseen = on;
    }
}
