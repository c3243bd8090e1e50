using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.RoomPlan;

/// <summary>The scene objects of the built room, as the designer and the showroom put them up.</summary>
public static class RoomObjects
{
    /// <summary>Layers by which queries tell the room from what stands in it.</summary>
    public const int WallLayer = 10,
        FloorLayer = 29;

    /// <summary>"InAppartment" without walls. Its parent gives it its place and makes metres of its units.</summary>
    public static SceneObject Make()
    {
        var floor = Surface("floor", FloorLayer, Parquet());
        var ceiling = Surface("ceiling", WallLayer, new Material("ceiling") { Colour = Colour.Hex(0xF7F4EE) });
        // Mirrored, the same mesh faces down. From above, rays pass it as the eye does.
        ceiling.LocalScale = new Vector3(1, 1, -1);
        ceiling.Need<BoxCollider>().Facing = Vector3.UnitZ;
        var cut = new SceneObject(
            "cut",
            new MeshRenderer
            {
                SharedMaterials = [Cut(0xCFC5B6), Cut(0xB0A493)],
                CastsShadows = false,
                ReceivesShadows = false,
            },
            new WallCut()
        );
        var room = new Appartment
        {
            WallTemplate = WallTemplate(),
            floor = floor,
            ceiling = ceiling,
            cut = cut,
        };
        return new SceneObject("InAppartment", room) { Children = { new SceneObject("Walls"), floor, ceiling, cut } };
    }

    /// <summary>The floor that every room has until another one is chosen. Its name is stored with designs.</summary>
    static Material Parquet()
    {
        // One picture shows planks of 126 × 252 cm together.
        var scale = new Vector2(1 / 1.26f, 1 / 2.52f);
        TextureSlot Picture(string kind) =>
            new(Texture.FromFile(Resource($"floor-{kind}.jpg"), RoomWallDTO.DefaultTexture), scale, Vector2.Zero);
        var material = new Material(RoomWallDTO.DefaultTexture);
        material.Set("_MainTex", Picture("albedo"));
        material.Set("_NormalMap", Picture("normal"));
        material.Set("_SurfaceMap", Picture("rough"));
        return material;
    }

    static byte[] Resource(string name)
    {
        using var stream = typeof(RoomObjects).Assembly.GetManifestResourceStream(name)!;
        using var bytes = new MemoryStream();
        stream.CopyTo(bytes);
        return bytes.ToArray();
    }

    static Material Cut(uint colour) => new("cut") { Shader = "Unlit", Colour = Colour.Hex(colour) };

    static SceneObject Surface(string name, int layer, Material material) =>
        new(name, new MeshRenderer { SharedMaterials = [material] }, new BoxCollider())
        {
            Layer = layer,
            LocalAngles = new Vector3(90, 0, 0),
        };

    static SceneObject WallTemplate()
    {
        var material = new Material(RoomWallDTO.DefaultTexture) { Colour = Colour.Hex(0xF1ECE3) };
        material.Set("_Glossiness", 0.1f);
        return new SceneObject(
            "Wall",
            new MeshRenderer { OnlyFromFront = true, SharedMaterials = [material] },
            // Products stop at a wall, and one that was put into it is told so.
            new BoxCollider
            {
                Size = new Vector3(1, 1, BuiltWall.Thickness),
                Centre = new Vector3(0, 0, BuiltWall.Thickness / 2),
                Trigger = true,
                Blocks = true,
            },
            new BuiltWall(),
            new ObjectProperties { rengi = RoomWallDTO.DefaultTexture }
        )
        {
            Tag = "Wall",
            Layer = WallLayer,
        };
    }
}
