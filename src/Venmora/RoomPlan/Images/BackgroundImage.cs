using Engine;

namespace Venmora.RoomPlan;

/// <summary>The place behind the room that holds a photo, and whether it is seen now.</summary>
public sealed class BackgroundImage
{
    public RoomPhoto? Photo { get; set; }
    public bool Shown { get; set; }

    /// <summary>The camera has the photo.</summary>
    public bool IsSeen { get; private set; }

    /// <param name="front">Also what was painted in front.</param>
    public void ShowTo(Camera camera, bool front)
    {
        IsSeen = Shown && Photo is not null;
        camera.BackgroundPicture = IsSeen ? Photo!.Picture : null;
        camera.ForegroundMask = IsSeen && front ? Photo!.PaintedFront : null;
    }

    public void LeaveTo(Camera camera)
    {
        (camera.BackgroundPicture, camera.ForegroundMask, camera.BackgroundLines) = (null, null, 0);
        IsSeen = false;
    }
}
