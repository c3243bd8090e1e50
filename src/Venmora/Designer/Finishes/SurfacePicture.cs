using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// A picture of the user's own on a surface, which it covers once, in its proportions: what does not fit is cut off evenly.
/// </summary>
public static class SurfacePicture
{
    /// <summary>The texture code of surfaces that have one.</summary>
    public const string Code = "WallTexture";

    /// <summary>Paper and canvas do not shine like the picture on a screen.</summary>
    static readonly Colour paper = Colour.Hex(0xCACACA);

    public static Material MaterialOf(Texture picture) => new(Code) { Colour = paper, Picture = picture };

    public static void Put(SceneObject surface, Texture picture, byte[] file)
    {
        if (surface.Get<MeshRenderer>() is not { } renderer)
            return;
        var mark = surface.Get<MaterialChanged>() ?? surface.Add(new MaterialChanged());
        mark.TakeFrom(
            new MaterialChanged
            {
                materialURL = Code,
                WallImageCode = file,
                Changed = true,
                BeforePhoto = Surfaces.IsSeenInPhoto(surface),
            }
        );
        if (surface.Nearest<ObjectProperties>() is { } owner)
            owner.rengi = Code;
        renderer.Material = MaterialOf(picture);
        Fit(surface);
    }

    /// <summary>The surface may have another size than the one that its picture was laid on.</summary>
    public static void Fit(SceneObject surface)
    {
        if (surface.Get<MeshRenderer>() is not { SharedMaterials: [{ Picture: { } picture, Name: Code } worn, ..] } renderer)
            return;
        var (least, size) = SpreadOf(surface, renderer);
        if (size.X <= 0 || size.Y <= 0)
            return;
        // A product that was made wider shows its texture coordinates in another shape.
        var scale = surface.Tag == "Wall" ? Vector3.One : Vector3.Abs(surface.WorldScale);
        var shape = size.X * scale.X / (size.Y * scale.Y) * picture.Height / picture.Width;
        var part = new Vector2(Math.Min(1, shape), Math.Min(1, 1 / shape));
        var laid = part / size;
        // Pictures lie below the origin of their coordinates, and one that is not repeated lies nowhere else.
        var slot = new TextureSlot(picture, laid, (Vector2.One - part) / 2 - least * laid - Vector2.UnitY)
        {
            Sides = PictureEdge.Stays,
            Ends = PictureEdge.Stays,
        };
        if (worn.GetTexture("_MainTex") == slot)
            return;
        var fitted = worn.Copy();
        fitted.Set("_MainTex", slot);
        renderer.Material = fitted;
    }

    /// <summary>Where the texture coordinates begin, and how far they reach.</summary>
    static (Vector2 Least, Vector2 Size) SpreadOf(SceneObject surface, MeshRenderer renderer)
    {
        // The faces inside a wall's openings go beyond it.
        if (surface.Get<BuiltWall>() is { } wall)
            return (Vector2.Zero, new Vector2(wall.Length, wall.Height));
        if (renderer.Mesh is not { Uvs: [var first, ..] uvs })
            return default;
        var (least, most) = uvs.Aggregate((first, first), (sum, uv) => (Vector2.Min(sum.Item1, uv), Vector2.Max(sum.Item2, uv)));
        return (least, most - least);
    }
}
