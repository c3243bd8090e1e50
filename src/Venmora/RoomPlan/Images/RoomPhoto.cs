using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>Where the camera stands, in world units and degrees, and the height of its view.</summary>
public readonly record struct PhotoPose(Vector3 Position, Vector3 Angles, float FieldOfView)
{
    /// <summary>What photos were taken with whose lens nobody has written down.</summary>
    public const float UsualFieldOfView = 60;
}

/// <summary>A photo of the real room, and from where the drawn one is to be seen so that they fit.</summary>
public sealed class RoomPhoto(Texture picture, byte[] file)
{
    PictureMask? front;

    public Texture Picture => picture;

    /// <summary>The photo as a JPEG file.</summary>
    public byte[] File => file;

    public PhotoPose? Pose { get; set; }

    /// <summary>What of the photo stands before the furniture. It lives as long as the photo.</summary>
    public PictureMask Front
    {
        get => front ??= new PictureMask(picture.Width, picture.Height);
        set => front = value;
    }

    /// <summary>Its file on this device.</summary>
    public string? KeptAs { get; set; }

    /// <summary>The file with what is painted, and the state that it has; empty for nothing.</summary>
    public (string Name, int Version) KeptFront { get; set; } = ("", 0);

    /// <summary>Nobody has painted anything on a photo without it.</summary>
    public PictureMask? PaintedFront => front;
}
