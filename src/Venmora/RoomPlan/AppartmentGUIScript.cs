using Engine;

namespace Venmora.RoomPlan;

/// <summary>Switches the designer between the plan and the room in 3D.</summary>
public sealed partial class AppartmentGUIScript : Component
{
    public List<SceneObject?> ModeDesignObjects { get; init; } = [];
    public List<SceneObject?> Mode3DObjects { get; init; } = [];

    /// <summary>The room is shown in 3D.</summary>
    public bool DesignMode { get; private set; }

    public void CloseAll()
    {
        foreach (var item in Mode3DObjects.Concat(ModeDesignObjects))
            if (item.Exists()) item.Shown = false;
    }

    public void ChangeMode(bool designMode)
    {
        CloseAll();
        DesignMode = designMode;
        foreach (var item in designMode ? Mode3DObjects : ModeDesignObjects)
            if (item.Exists()) item.Shown = true;
    }
}
