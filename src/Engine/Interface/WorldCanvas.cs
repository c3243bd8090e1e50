using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The root of a part of the interface that stands in the room. It is drawn into a picture, which a surface on the same object shows;
/// others may show it too. One unit of the interface is one unit of the object, so its scale makes it small enough. The pointer does not
/// reach it.
/// </summary>
public sealed class WorldCanvas(float width, float height) : Component
{
    InterfacePicture? drawn;

    /// <summary>How sharp the picture is: its pixels for each unit of the interface.</summary>
    public float Density { get; init; } = 2;

    /// <summary>What the canvas shows, brought up to date before each picture of the room.</summary>
    public Texture Picture { get; private set; } = null!;

    protected override void OnCreated()
    {
        Picture = new Texture((int)(width * Density), (int)(height * Density), new byte[(int)(width * Density) * (int)(height * Density) * 4], Object.Name);
        var material = new Material(Object.Name, "Unlit/Transparent") { Picture = Picture };
        Object.Add(new MeshRenderer { Mesh = Surface(), SharedMaterials = [material], CastsShadows = false, ReceivesShadows = false });
    }

    protected override void OnEnabled() => Object.World!.Interface.Add(this);
    protected override void OnDisabled() => Object.World?.Interface.Remove(this);
    protected override void OnDestroyed() => drawn?.Dispose();
    protected internal override void OnCopied() => drawn = null;

    Mesh Surface()
    {
        var (right, top) = (width / 2, height / 2);
        return new Mesh
        {
            Name = Object.Name,
            Positions = [new(-right, -top, 0), new(-right, top, 0), new(right, top, 0), new(right, -top, 0)],
            Uvs = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            Parts = [[0, 1, 2, 0, 2, 3]]
        };
    }

    internal void Update(Painter painter, double now, bool mirrored)
    {
        Object.Rect.PlaceInRoom(new Vector2(width, height));
        if (Object.Rect.Stale || Object.Rect.StaleInside) LayoutPass.Run(Object, new Box(0, 0, width, height), mirrored);
        drawn ??= new InterfacePicture(painter);
        drawn.Update([Object], Picture.Width, Picture.Height, Density, now, mirrored);
        if (drawn.Changes.Count == 0) return;
        CopyPixels();
        Picture.Changed();
    }

    unsafe void CopyPixels()
    {
        using var from = new SKPixmap(new SKImageInfo(drawn!.Width, drawn.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul), drawn.Pixels, drawn.RowBytes);
        fixed (byte* to = Picture.Pixels)
            from.ReadPixels(new SKImageInfo(Picture.Width, Picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), (nint)to, Picture.Width * 4);
    }
}
