using System.Collections;
using System.Numerics;
using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer.Measure;

public sealed partial class TBOrbit
{
    /// <summary>Everything that brings the camera back to where it was, and the photo that was behind the room.</summary>
    public sealed record Viewpoint(
        float Distance,
        float Yaw,
        float Pitch,
        float IdealDistance,
        float IdealPitch,
        float IdealYaw,
        double NextDragTime,
        float ZoomSlider,
        float YawSensitivity,
        float PitchSensitivity,
        Vector3 IdealPanOffset,
        Vector3 PanOffset,
        RoomPhoto? Photo
    );

    Viewpoint? temporary,
        beforeConfigurator;

    /// <summary>The viewpoints that the user saved over a background photo; absent until the first one.</summary>
    public List<Viewpoint>? SavedPositions { get; private set; }

    /// <summary>The one of them that was shown last.</summary>
    public int savedIndex { get; private set; }

    public void SaveTempPos() => temporary = Capture();

    public void LoadTempPos()
    {
        if (temporary is not null)
            Restore(temporary);
    }

    /// <summary>The configurator keeps the designer's view while it is open.</summary>
    public void SavePosition_ObjConf() => beforeConfigurator = Capture();

    public void ChangePosition_ObjConf()
    {
        if (beforeConfigurator is not null)
            Restore(beforeConfigurator);
    }

    public void SavePosition()
    {
        (SavedPositions ??= []).Add(Capture());
        Run(PositionSaved());
    }

    IEnumerator PositionSaved()
    {
        if (!PositionSavedPanel.Exists())
            yield break;
        PositionSavedPanel.Shown = true;
        yield return Wait.Seconds(0.5);
        if (PositionSavedPanel.Exists())
            PositionSavedPanel.Shown = false;
    }

    /// <summary>Shows the next or the previous saved viewpoint with its photo.</summary>
    public void ChangePosition(bool next)
    {
        if (SavedPositions is not { Count: > 0 and var count })
            return;
        savedIndex = (savedIndex + (next ? 1 : count - 1)) % count;
        var chosen = SavedPositions[savedIndex];
        isTopView = false;
        if (insider is not null)
            (insider.Shown, insider.Photo) = (true, chosen.Photo);
        Restore(chosen);
    }

    /// <summary>
    /// All that stands in the room has gone this way: whoever looks at it, or comes back to a viewpoint, sees it as before.
    /// </summary>
    public void Follow(Vector3 by)
    {
        PanOffset += by;
        IdealPanOffset += by;
        Viewpoint Moved(Viewpoint view) => view with { PanOffset = view.PanOffset + by, IdealPanOffset = view.IdealPanOffset + by };
        temporary = temporary is null ? null : Moved(temporary);
        beforeConfigurator = beforeConfigurator is null ? null : Moved(beforeConfigurator);
        if (SavedPositions is { } saved)
            SavedPositions = saved.ConvertAll(Moved);
    }

    Viewpoint Capture() =>
        new(
            Distance,
            Yaw,
            Pitch,
            idealDistance,
            idealPitch,
            idealYaw,
            nextDragTime,
            zoomSlider.Exists() ? zoomSlider.Value : UsualFieldOfView,
            yawSensitivity,
            pitchSensitivity,
            IdealPanOffset,
            PanOffset,
            insider?.Photo
        );

    void Restore(Viewpoint to)
    {
        (Distance, Yaw, Pitch) = (to.Distance, to.Yaw, to.Pitch);
        (idealDistance, idealPitch, idealYaw) = (to.IdealDistance, to.IdealPitch, to.IdealYaw);
        (yawSensitivity, pitchSensitivity, nextDragTime) = (to.YawSensitivity, to.PitchSensitivity, to.NextDragTime);
        (IdealPanOffset, PanOffset) = (to.IdealPanOffset, to.PanOffset);
        UseLens(to.ZoomSlider);
        PlaceAtOnce();
    }
}
