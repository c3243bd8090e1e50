/*
 * Shows a live camera picture in a small panel that starts hidden. The menu item and the close
 * button only switch Object.Shown; OnEnabled opens the cameras and starts one, and OnDisabled
 * stops it. SetActiveCamera is the one place that starts a camera, so active and facesUser change
 * together there. Update then takes each new picture and fits the frame's shape, the rotation and
 * the mirroring to it.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Shows the live picture of one of the device's cameras, upright and as a mirror where the camera looks at the user.</summary>
public sealed class DeviceCameraController_ : Component, IUpdate
{
    /// <summary>Until a camera has really begun, it delivers tiny pictures.</summary>
    const int LeastWidth = 100;

    const float PanelWidth = 240;

    readonly Image image = new() { Whole = true };
    readonly SceneObject imageParent,
        imageObject,
        frame,
        other;
    ICameraPicture? front,
        back,
        active;
    bool facesUser;

    public DeviceCameraController_()
    {
        imageObject = new SceneObject("Image", image).Filling();
        imageParent = new SceneObject("Mirror") { Children = { imageObject } }.Filling();
        frame = new SceneObject(
            "Frame",
            new Image
            {
                Colour = Palette.Sunken,
                Radius = 8,
                Clips = true,
            }
        )
        {
            Rect = { Aspect = 4 / 3f },
            Children = { imageParent },
        };
        // Building this object attaches the component to it, so Object can be used only after this
        // statement.
        _ = new SceneObject(
            "CameraPreview",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Column { Padding = 8, Spacing = 4 }
        )
        {
            Rect = { Width = PanelWidth },
            Children =
            {
                frame,
                new SceneObject("Buttons", new Row { Spacing = 4 })
                {
                    Children =
                    {
                        Ui.Label("Text", "", TextStyle.Compact, Palette.Ink2).Says("Canlı kamera", "Live camera").Sized(grow: 1),
                        Ui.IconButton("SwitchCamera", "refresh", "", SwitchCamera, Ui.Small)
                            .Says("Diğer kamera", "Other camera")
                            .Keep(out other),
                        Ui.IconButton("CloseCamera", "close", "", () => Object.Shown = false, Ui.Small).Says("Kapat", "Close"),
                    },
                },
            },
        }.Hidden();
        Object.Rect.Pin(1, 1, -16, -72);
    }

    /// <summary>For the menu; absent where there is no camera.</summary>
    public MenuItem? Choice() =>
        Device.Current.Cameras.Devices.Count == 0
            ? null
            : new MenuItem(Texts.Of("Canlı kamera", "Live camera"), () => Object.Shown = !Object.Shown)
            {
                Icon = "camera",
                Chosen = Object.Shown,
            };

    /// <summary>The first camera counts as the one at the back, the last one as the one in front.</summary>
    protected override void OnEnabled()
    {
        var cameras = Device.Current.Cameras;
        // Without a camera active stays null, and Update then has nothing to do.
        if (cameras.Devices is not { Count: > 0 and var count } devices)
        {
            Log.Warning("No devices cameras found");
            return;
        }
        (front, back) = (cameras.Open(devices[^1].Name), count > 1 ? cameras.Open(devices[0].Name) : null);
        // A single camera is opened as front and leaves back null, so there is nothing to switch
        // to and the button goes.
        other.Shown = back is not null;
        SetActiveCamera(front);
    }

    protected override void OnDisabled()
    {
        // Dropping the picture too keeps the last frame from standing there when the panel is
        // shown again.
        active?.Stop();
        (active, image.Picture) = (null, null);
    }

    /// <summary>
    /// From front it goes to back, from anything else to front. Where back is null the result falls
    /// back to front, which is then stopped and started again.
    /// </summary>
    public void SwitchCamera() => SetActiveCamera((active == front ? back : front) ?? front);

    /// <summary>One camera runs at a time.</summary>
    public void SetActiveCamera(ICameraPicture? camera)
    {
        active?.Stop();
        active = camera;
        // Looked up by device name; a null or unknown camera counts as not facing the user, so it
        // is not mirrored.
        facesUser = Device.Current.Cameras.Devices.FirstOrDefault(device => device.Name == camera?.Device)?.FacesUser ?? false;
        active?.Play();
    }

    void IUpdate.Update()
    {
        // While the picture is missing or narrower than LeastWidth, the image and its layout stay
        // as they were.
        if (active?.Picture is not { Width: >= LeastWidth } picture)
            return;
        image.Picture = picture;
        // Turned by 90 or 270 degrees, width and height change places: 640 by 480 gives the frame
        // an aspect of 0.75, while at 0 or 180 it stays 1.33.
        var onSide = active.Turned % 180 != 0;
        frame.Rect.Aspect = onSide ? picture.Height / (float)picture.Width : picture.Width / (float)picture.Height;
        imageObject.LocalAngles = new Vector3(0, 0, -active.Turned);
        imageObject.LocalScale = new Vector3(1, active.UpsideDown ? -1 : 1, 1);
        // Mirrored on the parent, after the image has been turned upright. On the image itself the
        // flip would follow the picture's own axes, and at 90 degrees it would swap top and bottom
        // instead of left and right.
        imageParent.LocalScale = new Vector3(facesUser ? -1 : 1, 1, 1);
    }
}
