/*
 * Puts the camera into its fixed views by writing the current values and the ideal ones that Apply
 * then closes in on. StepToward moves the current values part of the way, Aim sets the goal, and
 * the helpers below set lens, slider and projection. Going from a background photo to the top view
 * saves the place and hides the photo; ResetView and ResetView_ObjConf undo that through
 * BackToBackground. They test isTopView before UsePerspective clears it, so the saved place is
 * loaded once.
 */
using System.Numerics;
using Engine;

namespace Venmora.Designer.Measure;

public sealed partial class TBOrbit
{
    const float UsualFieldOfView = 60;

    /// <summary>With which the camera turns while nothing holds it.</summary>
    public const float UsualSensitivity = 10;

    /// <summary>The designer's usual view of the room.</summary>
    public void ResetView()
    {
        if (Locked)
            return;
        if (!backgroundActive)
        {
            // From a Distance of 10 this gives 10 + (25 - 10) * 0.3 = 14.5, and Apply then goes on
            // to the goal of 30, or to maxDistance if that is less.
            StepToward(25, 0, 13.9f);
            Aim(30, 0, 13.9f, new Vector3(-3.5f, 7, 0));
            nextDragTime = 0;
            ResetFieldOfView();
            FreeIfNothingIsSelected();
        }
        else if (isTopView)
            BackToBackground();
        UsePerspective();
    }

    public void TopView()
    {
        if (Locked)
            return;
        // Asked again over a photo that is already seen from above, this skips the block, so the
        // saved place is not overwritten by the top view itself.
        if (!(backgroundActive && isTopView))
        {
            if (backgroundActive)
            {
                // Saved before StepToward changes the current values, because BackToBackground
                // returns to this place.
                SaveTempPos();
                if (insider is not null)
                    insider.Shown = false;
            }
            StepToward(50, 0, 90);
            IdealDistance = backgroundActive ? 30 : 20;
            IdealYaw = 0;
            // The setter still applies maxPitch while clampPitchAngle is on.
            IdealPitch = 90;
            (IdealPanOffset, PanOffset) = (new Vector3(-3, 0, -3), Vector3.Zero);
            nextDragTime = 0;
            ResetFieldOfView();
            yawSensitivity = pitchSensitivity = 0;
        }
        // Takes the field, so the size is the distance after clamping. In the designer Apply
        // replaces it with orthographicDistance as long as isTopView holds.
        UseParallel(idealDistance);
        isTopView = true;
    }

    /// <summary>Where the camera stands in front of a background photo.</summary>
    public void BackgroundView()
    {
        (Distance, Yaw, Pitch) = (17, -57, 0.7f);
        Aim(17, -57, 0.7f, new Vector3(-3.5f, 7, 0));
        ResetFieldOfView();
    }

    /// <summary>The configurator's front elevation.</summary>
    public void FrontView_ObjConf()
    {
        StepToward(25, 0, 0);
        Aim(25, 0, 0, Vector3.Zero);
        nextDragTime = 0;
        SetZoomSlider(UsualFieldOfView);
        FreeIfNothingIsSelected();
        UseParallel(13);
    }

    /// <summary>The configurator's usual view of the product.</summary>
    public void ResetView_ObjConf()
    {
        if (Locked)
            return;
        if (!backgroundActive)
        {
            StepToward(25, 0, 0);
            Aim(25, 0, 0, Vector3.Zero);
            nextDragTime = 0;
            ResetFieldOfView();
            FreeIfNothingIsSelected();
        }
        else if (isTopView)
            BackToBackground();
        UsePerspective();
    }

    /// <summary>The preview of a single product.</summary>
    public void InitialCameraState()
    {
        (minDistance, maxDistance) = (4, 32);
        // The limits come first because this setter clamps to them. Ideal and current values are
        // written together, so nothing glides.
        IdealDistance = Distance = 12;
        IdealYaw = Yaw = 0;
        IdealPitch = Pitch = 0;
    }

    /// <summary>The preview of a product in the furnished corner.</summary>
    public void FurnitureCameraState()
    {
        var window = Object.World!.WindowSize;
        var tall = window.Y > window.X;
        maxDistance = 15;
        IdealDistance = tall ? 20 : 15;
        Distance = tall ? 17 : 12;
        IdealYaw = Yaw = 25;
        IdealPitch = Pitch = 20;
    }

    /// <summary>Goes a part of the way at once; the rest follows smoothly.</summary>
    void StepToward(float distance, float yaw, float pitch)
    {
        // Plain interpolation that does not take the short way round: a yaw of 350 going to 0
        // becomes 245.
        Distance += (distance - Distance) * 0.3f;
        Yaw += (yaw - Yaw) * 0.3f;
        Pitch += (pitch - Pitch) * 0.3f;
    }

    void Aim(float distance, float yaw, float pitch, Vector3 pan)
    {
        IdealDistance = distance;
        // Written to the field, so the yaw limits do not apply here, while distance and pitch go
        // through their clamping setters.
        idealYaw = yaw;
        IdealPitch = pitch;
        (IdealPanOffset, PanOffset) = (pan, Vector3.Zero);
    }

    void BackToBackground()
    {
        LoadTempPos();
        if (insider is not null)
            insider.Shown = true;
    }

    void FreeIfNothingIsSelected()
    {
        if (DataFolder.Current.Values.GetInt("IsObjectSelected") == 0)
            yawSensitivity = pitchSensitivity = UsualSensitivity;
    }

    void ResetFieldOfView()
    {
        if (Get<Camera>() is { } camera)
            camera.FieldOfView = UsualFieldOfView;
        SetZoomSlider(UsualFieldOfView);
    }

    void SetZoomSlider(float value)
    {
        if (zoomSlider.Exists())
            zoomSlider.Value = value;
    }

    void UsePerspective()
    {
        if (Camera.Main is { } camera)
            camera.Parallel = false;
        isTopView = false;
    }

    static void UseParallel(float size)
    {
        if (Camera.Main is not { } camera)
            return;
        (camera.ParallelSize, camera.Parallel) = (size, true);
    }
}
