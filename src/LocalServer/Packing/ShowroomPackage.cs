using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;
using static LocalServer.Packing.Extras;

namespace LocalServer.Packing;

/// <summary>A furnished room to walk through, with surfaces whose material the visitor changes.</summary>
sealed class ShowroomPackage(ContentLists lists, PackageWriter package, Room room)
{
    const float Letters = .03f;

    readonly Room.Show show = room.Showroom ?? throw new PackingException($"Room {room.Code} is no showroom.");
    /// <summary>What can be changed, by the name that the list uses for it.</summary>
    readonly Dictionary<string, (Node Node, string Path)> surfaces = [];

    public void Add()
    {
        var root = package.AddRoot(room.Code);
        root.Extras = new Extras { Scale = 5 }.ToJson();
        var shell = new RoomShell(lists, room);
        AddFace("floor", "zemin", shell.Floor(), room.Floor);
        AddFace("ceiling", "tavan", shell.Ceiling(), room.Ceiling);
        for (var i = 0; i < room.Walls.Length; i++) AddFace($"wall:{i}", $"duvar_{i}", shell.Wall(i), room.Walls[i].Material);
        for (var i = 0; i < room.Products.Length; i++) AddProduct(root, i);
        foreach (var surface in show.Surfaces) MakeChangeable(surface);

        for (var i = 0; i < show.Viewpoints.Length; i++)
        {
            var point = show.Viewpoints[i];
            var marker = root.CreateNode($"konum_{i}");
            marker.LocalTransform = Looking(point.Position, point.Target, false);
            marker.Extras = new Extras().Add("LocationPoint", ("LocationName", point.Name.Tr), ("LocationNameEN", point.Name.En)).ToJson();
        }
        var camera = root.CreateNode("Main Camera");
        camera.LocalTransform = Looking(room.Camera.Position, room.Camera.Target, true);
        camera.Camera = package.Camera(room.Camera.FieldOfView);
        camera.Extras = new Extras { Tag = "MainCamera" }.ToJson();

        void AddFace(string key, string name, Faces faces, string material)
        {
            var node = root.CreateNode(name);
            node.Mesh = faces.ToMesh(package, name, Shown(key, material));
            surfaces[key] = (node, name);
        }
    }

    void AddProduct(Node root, int index)
    {
        var placed = room.Products[index];
        var product = lists.Product(placed.Code);
        if (product.Members.Length > 0) throw new PackingException($"Room {room.Code}: a showroom can't hold the set {placed.Code}, only its members.");
        var model = package.Model(product);
        var onWall = Kinds.OnWall(product);
        var node = root.CreateNode($"{placed.Code}_{index}");
        node.LocalTransform = new AffineTransform(null, Turn(onWall ? 180 - placed.Yaw : -placed.Yaw, 0),
            room.Place(placed.X, placed.Y + (onWall ? product.SizeCm[1] / 200 : 0), placed.Z));
        var spare = product.Doors.SelectMany(d => d.Variants.Skip(1)).Select(v => v.Node).ToHashSet();
        foreach (var part in product.Parts.Where(p => !spare.Contains(p.Node)))
        {
            var shape = node.CreateNode(part.Node);
            shape.LocalTransform = new AffineTransform(null, null, model.Origin(part.Node) + new Vector3(0, 0, Kinds.DepthInWall(product, model)));
            var key = $"{index}/{part.Node}";
            shape.Mesh = package.Copy(model.Shape(part.Node), Shown(key, placed.Materials?.GetValueOrDefault(part.Node) ?? part.Material));
            surfaces[key] = (shape, $"{node.Name}/{part.Node}");
        }
    }

    /// <summary>The material that a surface shows as built.</summary>
    string Shown(string key, string otherwise) => show.Surfaces.FirstOrDefault(s => s.Of == key || s.With?.Contains(key) == true)?.Default ?? otherwise;

    void MakeChangeable(Room.ChangeableSurface surface)
    {
        string[] keys = [surface.Of, .. surface.With ?? []];
        if (keys.FirstOrDefault(k => !surfaces.ContainsKey(k)) is { } missing) throw new PackingException($"Room {room.Code}: the surface {surface.Id} names {missing}, which isn't there.");
        foreach (var key in keys.Skip(1)) surfaces[key].Node.Extras = new Extras().Add("RendererPropertiesScene").ToJson();

        var node = surfaces[surface.Of].Node;
        var points = node.Mesh.Primitives.SelectMany(p => p.GetVertexAccessor("POSITION").AsVector3Array()).ToList();
        var (low, high) = (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
        var accepted = lists.ShowroomMaterials(room.Code).Where(m => surface.Accepts.Contains(lists.Surface(m).Kind));
        node.Extras = new Extras()
            .Add("BoxCollider", ("centre", Vector((low + high) / 2)), ("size", Vector(high - low)), ("exact", true))
            .Add("RendererPropertiesScene")
            .Add("MaterialChangerScript", ("sceneName", room.Code), ("materialChangerID", surface.Id), ("defaultAppliedProductCode", surface.Default),
                ("TargetRenderers", new JsonArray([.. keys.Select(k => Extras.Node(surfaces[k].Path))])),
                ("Materials", new JsonArray(new JsonObject { ["CategoryID"] = "", ["IncludedMaterials"] = Texts(accepted), ["ExcludedMaterials"] = new JsonArray() })))
            .ToJson();

        // The program writes brand and size of the product shown into these two, which it finds by their place in the tree.
        var label = node.CreateNode("etiket").CreateNode("yazi");
        foreach (var (name, line) in new[] { ("marka", 0), ("olcu", 1) })
        {
            var text = label.CreateNode(name);
            text.LocalTransform = new AffineTransform(null, null, new Vector3(0, -line * Letters * 1.4f, 0));
            text.Extras = new Extras { Layer = Kinds.Untinted }.Add("WorldText", ("text", ""), ("height", (decimal)Letters)).ToJson();
        }
        label.VisualParent.Extras = new Extras { Hidden = true }.ToJson();
    }

    /// <param name="camera">Cameras look along their −z, everything else along +z.</param>
    AffineTransform Looking(float[] position, float[] target, bool camera)
    {
        var from = room.Place(position[0], position[1], position[2]);
        var way = Vector3.Normalize(room.Place(target[0], target[1], target[2]) - from);
        var (yaw, rise) = (MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, MathF.Asin(way.Y) * 180 / MathF.PI);
        return new AffineTransform(null, camera ? Turn(yaw + 180, rise) : Turn(yaw, -rise), from);
    }

    static Quaternion Turn(float yaw, float pitch) => Quaternion.CreateFromYawPitchRoll(yaw * MathF.PI / 180, pitch * MathF.PI / 180, 0);
}
