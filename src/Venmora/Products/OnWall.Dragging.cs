using System.Numerics;
using Engine;

namespace Venmora.Products;

public partial class OnWall : IDragged
{
    Finger? draggingFinger;
    Vector2 grabbed;

    /// <summary>Where it hung when the drag began.</summary>
    WallPlace from;

    /// <summary>A part of it that is shown while it can be dragged.</summary>
    public SceneObject? Inside { get; set; }

    public bool dragging { get; private set; }

    /// <summary>Picks it up, and puts it down.</summary>
    public bool draging
    {
        get => dragging;
        set
        {
            if (dragging == value)
                return;
            dragging = value;
            if (value)
                Taken();
            else
            {
                if (before != Pose.Of(Object))
                    PlacedProducts.Current?.Landing?.Invoke(Object);
                Placed();
            }
        }
    }

    /// <summary>It goes back to where the drag began. False when there is none.</summary>
    public bool GiveUp()
    {
        if (!dragging)
            return false;
        dragging = false;
        before.Give(Object);
        return true;
    }

    /// <summary>It follows the pointer along its wall and on to the next one. The point that was grabbed stays under the pointer.</summary>
    public void OnDrag(DragGesture drag)
    {
        if (!Inside.Exists() || !Inside.ShownInTree || app?.PlaceOf(this) is not { } place || Camera.Main is not { } camera)
            return;
        var finger = drag.Fingers[0];
        if (drag.State == GestureState.Started)
        {
            draggingFinger = finger;
            grabbed =
                Met(camera.ScreenRay(finger.StartPosition)) is { } met && met.Wall == place.Wall
                    ? new Vector2(place.X - met.X, place.Y - met.Y)
                    : Vector2.Zero;
            (from, height) = (place, place.Y);
            draging = true;
        }
        if (!dragging || finger != draggingFinger)
            return;
        if (drag.State == GestureState.Ended)
            draging = false;
        else if (Met(camera.ScreenRay(finger.Position)) is { } to)
        {
            // Where the hand comes to another wall says little about how high it should hang there.
            if (to.Wall != from.Wall)
                height = from.Y;
            Move(to with { X = to.X + grabbed.X, Y = to.Y + grabbed.Y }, to.Wall == from.Wall ? Steady : SteadyElsewhere);
        }
    }
}
