/*
 * Builds a whole room as one tree: the shell's faces, the placed products, then the components by
 * which a visitor changes surfaces and things. While the tree grows, the field parts maps the
 * list's keys, such as wall:2 or 12/govde, to nodes and their paths, and the field extras gathers
 * the components of each node. Later steps look up both, so faces and products must exist before
 * things and surfaces are handled. Labels are placed where Sight finds the surface visible from
 * the viewpoints, and the gathered components are written to the nodes near the end.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;
using static LocalServer.Packing.Extras;

namespace LocalServer.Packing;

/// <summary>A furnished room to walk through, with surfaces and things that the visitor changes.</summary>
sealed class ShowroomPackage(ContentLists lists, PackageWriter package, Room room)
{
    const float Letters = .03f;
    const string Label = "etiket",
        DoorModel = "model";

    readonly Room.Show show = room.Showroom ?? throw new PackingException($"Room {room.Code} is no showroom.");

    /// <summary>What is seen, by the name that the list uses for it.</summary>
    readonly Dictionary<string, (Node Node, string Path)> parts = [];

    /// <summary>Components by the node that gets them, with what they are written beside.</summary>
    readonly Dictionary<Node, Extras> extras = [];

    public void Add()
    {
        var root = package.AddRoot(room.Code);
        var shell = new RoomShell(lists, room);
        AddFace("floor", "zemin", shell.Floor(), room.Floor);
        AddFace("ceiling", "tavan", shell.Ceiling(), room.Ceiling);
        for (var i = 0; i < room.Walls.Length; i++)
            AddFace($"wall:{i}", $"duvar_{i}", shell.Wall(i), room.Walls[i].Material);
        for (var i = 0; i < room.Products.Length; i++)
            AddProduct(root, i);
        // Must come before the surfaces: MakeAnswer puts a new entry for the product's node into
        // extras, while MakeChangeable adds to an entry that it finds there.
        foreach (var thing in show.Things)
            MakeAnswer(thing);

        var sight = new Sight(root);
        var views = show
            .Viewpoints.Select(v => new Sight.View(Point(v.Position), Vector3.Normalize(Point(v.Target) - Point(v.Position))))
            .ToList();
        // The small ones first, as they have the least choice of places for their labels.
        var labels = show
            .Surfaces.OrderBy(surface => sight.Area(Seen(surface)))
            .Select(surface => MakeChangeable(surface, sight, views))
            .ToList();

        for (var i = 0; i < show.Viewpoints.Length; i++)
        {
            var point = show.Viewpoints[i];
            var marker = root.CreateNode($"konum_{i}");
            marker.LocalTransform = Looking(Point(point.Position), Point(point.Target), false);
            marker.Extras = new Extras().Add("LocationPoint", ("LocationName", point.Name.Tr), ("LocationNameEN", point.Name.En)).ToJson();
        }
        var camera = root.CreateNode("Main Camera");
        camera.LocalTransform = Looking(Point(room.Camera.Position), Point(room.Camera.Target), true);
        camera.Camera = package.Camera(room.Camera.FieldOfView);
        camera.Extras = new Extras { Tag = "MainCamera" }.ToJson();

        // Not earlier, since the surfaces add components to entries that See and MakeAnswer began;
        // the ToList behind the labels has made them all run by now.
        foreach (var (node, extra) in extras)
            node.Extras = extra.ToJson();
        root.Extras = new Extras { Scale = 5 }
            .Add("AutoHideButtons", ("buttonsList", new JsonArray([.. labels.Select(Extras.Node)])))
            .ToJson();

        void AddFace(string key, string name, Faces faces, string material)
        {
            var node = root.CreateNode(name);
            node.Mesh = faces.ToMesh(package, name, Shown(key, material));
            See(key, node, name);
        }
    }

    /// <summary>Whatever is seen also meets the pointer, or it would reach through to what lies behind.</summary>
    void See(string key, Node node, string path)
    {
        parts[key] = (node, path);
        var (low, high) = Bounds([node]);
        extras[node] = new Extras().Add("BoxCollider", ("centre", Vector((low + high) / 2)), ("size", Vector(high - low)), ("exact", true));
    }

    void AddProduct(Node root, int index)
    {
        var placed = room.Products[index];
        var product = lists.Product(placed.Code);
        if (product.Members.Length > 0)
            throw new PackingException($"Room {room.Code}: a showroom can't hold the set {placed.Code}, only its members.");
        var model = package.Model(product);
        var onWall = Kinds.OnWall(product);
        var node = root.CreateNode($"{placed.Code}_{index}");
        // The plan's yaw is clockwise, hence the minus: 90, the right of the page, becomes −90 and
        // turns +z to −x, as x is turned round. A product on the wall has its front on −z, so it
        // gets 180 more. Its origin is at mid-height, too: 70 cm high with the lower edge at 1.4,
        // it is placed at 1.75.
        node.LocalTransform = new AffineTransform(
            null,
            Turn(onWall ? 180 - placed.Yaw : -placed.Yaw, 0),
            room.Place(placed.X, placed.Y + (onWall ? product.SizeCm[1] / 200 : 0), placed.Z)
        );
        parts[$"{index}"] = (node, node.Name);

        var (holder, path) = (node, node.Name);
        if (show.Surfaces.Any(s => s.Of == $"{index}"))
        {
            // Another door takes the place of all that hangs here, so the label stands beside it.
            node.CreateNode(Label);
            (holder, path) = (node.CreateNode(DoorModel), $"{node.Name}/{DoorModel}");
        }
        // The variants after the first at each door place are left out, so a place with three
        // variants shows one.
        var spare = product.Doors.SelectMany(d => d.Variants.Skip(1)).Select(v => v.Node).ToHashSet();
        foreach (var part in product.Parts.Where(p => !spare.Contains(p.Node)))
        {
            var shape = holder.CreateNode(part.Node);
            shape.LocalTransform = new AffineTransform(
                null,
                null,
                model.Origin(part.Node) + new Vector3(0, 0, Kinds.DepthInWall(product, model))
            );
            // The key has the form that Of and With use. For the material, a surface's default
            // wins, then the choice placed with the product, then the part's own.
            var key = $"{index}/{part.Node}";
            shape.Mesh = package.Copy(model.Shape(part.Node), Shown(key, placed.Materials?.GetValueOrDefault(part.Node) ?? part.Material));
            See(key, shape, $"{path}/{part.Node}");
        }
    }

    /// <summary>The material that a surface shows as built.</summary>
    string Shown(string key, string otherwise) =>
        show.Surfaces.FirstOrDefault(s => s.Of == key || s.With.Contains(key))?.Default ?? otherwise;

    (Node Node, string Path) Part(string key, string of) =>
        parts.TryGetValue(key, out var part) ? part : throw new PackingException($"Room {room.Code}: {of} names {key}, which isn't there.");

    /// <summary>
    /// What Of names comes first, then what changes along; a key that isn't in the room throws. A
    /// door gives an empty list, because it is exchanged whole.
    /// </summary>
    List<(Node Node, string Path)> Changed(Room.ChangeableSurface surface) =>
        surface.IsDoor ? [] : [.. surface.With.Prepend(surface.Of).Select(key => Part(key, surface.Id))];

    /// <summary>
    /// A door's last child is the model node, since AddProduct makes the label before it; the
    /// shapes hang under that node.
    /// </summary>
    List<Node> Seen(Room.ChangeableSurface surface) =>
        surface.IsDoor
            ? [.. Part(surface.Of, surface.Id).Node.VisualChildren.Last().VisualChildren]
            : [.. Changed(surface).Select(part => part.Node)];

    /// <returns>The path of the label at which the surface can be touched.</returns>
    string MakeChangeable(Room.ChangeableSurface surface, Sight sight, IReadOnlyList<Sight.View> views)
    {
        var (node, path) = Part(surface.Of, surface.Id);
        // For a door AddProduct has made the label already, beside the model; for a part or a face
        // it is created here as a child.
        var label = node.VisualChildren.FirstOrDefault(c => c.Name == Label) ?? node.CreateNode(Label);
        var changed = Changed(surface);
        foreach (var (part, _) in changed)
            extras[part].Add("RendererPropertiesScene");

        var accepted = lists.ShowroomMaterials(room.Code).Where(m => surface.Accepts.Contains(lists.Surface(m).Kind));
        // A finish is named below only if the default has at least two; then it is the first.
        var finishes = lists.Surface(surface.Default).Finishes;
        if (!extras.TryGetValue(node, out var extra))
            extras[node] = extra = new Extras();
        // The paths start below the room's root. For a picture, the argument for surfacePlanes
        // also creates the pane, as AddGlass returns its name. A door has no target renderers and
        // gives the node of its model instead, whose content is exchanged.
        extra.Add(
            "MaterialChangerScript",
            ("sceneName", room.Code),
            ("materialChangerID", surface.Id),
            ("SurfaceName", surface.Label.Tr),
            ("SurfaceNameEN", surface.Label.En),
            ("defaultAppliedProductCode", surface.Default),
            ("defaultNormalMapName", finishes.Length > 1 ? finishes[0] : null),
            ("ChangeOnStartup", surface.Startup ? true : null),
            ("isNewImageSystem", surface.IsPicture ? true : null),
            ("TargetRenderers", new JsonArray([.. changed.Select(part => Extras.Node(part.Path))])),
            ("surfacePlanes", surface.IsPicture ? new JsonArray(Extras.Node($"{path}/{AddGlass(node)}")) : null),
            ("doorParentTransform", surface.IsDoor ? Extras.Node($"{path}/{DoorModel}") : null),
            (
                "Materials",
                new JsonArray(
                    new JsonObject
                    {
                        ["CategoryID"] = "",
                        ["IncludedMaterials"] = Texts(accepted),
                        ["ExcludedMaterials"] = new JsonArray(),
                    }
                )
            )
        );

        FillLabel(
            label,
            sight.Mark(Seen(surface), views)
                ?? throw new PackingException($"Room {room.Code}: the surface {surface.Id} is seen from none of the viewpoints.")
        );
        return $"{path}/{Label}";
    }

    /// <summary>The pane before a picture. It carries the finish in its name by which the program finds it.</summary>
    string AddGlass(Node picture)
    {
        const string name = "PARLAK";
        var (low, high) = Bounds([picture]);
        // The picture's front looks along −z, so the pane stands 2 mm before its lowest z.
        var front = low.Z - .002f;
        var glass = picture.CreateNode(name);
        glass.Mesh = new Faces()
            .Add(new(high.X, low.Y, front), new(low.X, low.Y, front), new(low.X, high.Y, front), new(high.X, high.Y, front))
            .ToMesh(package, name, "cam_seffaf");
        glass.Extras = new Extras { Hidden = true }.ToJson();
        return name;
    }

    /// <summary>
    /// The program writes brand and size of the product shown into the two texts, which it finds by their place in the tree.
    /// </summary>
    static void FillLabel(Node label, (Vector3 Place, Vector3 Eye) seen)
    {
        // The label is placed in the room's space first and then brought into its parent's by the
        // inverse matrix. Setting the target to the eye's height keeps it upright: from (0, 1.6,
        // 0) to a place at (2, 1.2, 2) it is turned by 45 degrees and not tilted. Looking puts it
        // at the eye, so the translation moves it on to the place. The order of the product
        // matters, as these matrices apply from left to right.
        Matrix4x4.Invert(label.VisualParent.WorldMatrix, out var inside);
        Matrix4x4.Decompose(
            Looking(seen.Eye, seen.Place with { Y = seen.Eye.Y }, false).Matrix
                * Matrix4x4.CreateTranslation(seen.Place - seen.Eye)
                * inside,
            out _,
            out var turn,
            out var place
        );
        label.LocalTransform = new AffineTransform(null, turn, place);
        label.Extras = new Extras().Add("BoxCollider", ("centre", Vector(default)), ("size", Vector(new Vector3(.1f)))).ToJson();
        var texts = label.CreateNode("yazi");
        foreach (var (name, line) in new[] { ("marka", 0), ("olcu", 1) })
        {
            var text = texts.CreateNode(name);
            // The second line stands 1.4 letter heights lower, at y −.042.
            text.LocalTransform = new AffineTransform(null, null, new Vector3(0, -line * Letters * 1.4f, 0));
            text.Extras = new Extras { Layer = Kinds.Untinted }
                .Add("WorldText", ("text", ""), ("height", (decimal)Letters))
                .ToJson();
        }
    }

    void MakeAnswer(Room.Thing thing)
    {
        var (node, _) = Part($"{thing.Product}", $"the thing {thing.Id}");
        var (part, path) = Part($"{thing.Product}/{thing.Part}", $"the thing {thing.Id}");
        // The first list that isn't null decides, in the order colours, pictures, materials;
        // without any it is a light.
        var (type, field, choices) = thing switch
        {
            { Colours: { } colours } => ("ColorChanger", "colors", colours.Select(Colour)),
            { Pictures: { } pictures } => ("TextureChanger", "textures", pictures.Select(Picture)),
            { Materials: { } materials } => ("MaterialChanger", "materials", materials.Select(Material)),
            _ => ("LightChanger", "", []),
        };
        // The component below only names its choices, so the package is asked for each picture or
        // material here.
        foreach (var code in thing.Pictures ?? thing.Materials ?? [])
            package.Material(code);
        if (choices.Any())
        {
            // The component sits on the product's node, while its target is the one part that
            // changes.
            extras[node] = new Extras().Add(
                type,
                ("ObjectID", thing.Id),
                (field, new JsonArray([.. choices])),
                ("materialIndex", 0),
                ("targetRenderers", new JsonArray(Extras.Node(path)))
            );
            return;
        }
        const string lamp = "lamba";
        var (low, high) = Bounds([part]);
        var light = part.CreateNode(lamp);
        // The middle of the box in the part's own space, as the lamp hangs under the part. It
        // starts switched off.
        light.LocalTransform = new AffineTransform(null, null, (low + high) / 2);
        light.Extras = new Extras().Add("Lamp", ("enabled", false)).ToJson();
        extras[node] = new Extras().Add(type, ("ObjectID", thing.Id), ("targetLight", Extras.Node($"{path}/{lamp}")));
    }

    /// <summary>
    /// Takes the points as the meshes have them, without the nodes' transforms. The callers pass
    /// one node each, so the box is in that node's own space. Without any points Aggregate throws.
    /// </summary>
    static (Vector3 Low, Vector3 High) Bounds(IEnumerable<Node> nodes)
    {
        var points = nodes.SelectMany(n => n.Mesh.Primitives).SelectMany(p => p.GetVertexAccessor("POSITION").AsVector3Array()).ToList();
        return (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
    }

    Vector3 Point(float[] place) => room.Place(place[0], place[1], place[2]);

    /// <param name="camera">Cameras look along their −z, everything else along +z.</param>
    static AffineTransform Looking(Vector3 from, Vector3 to, bool camera)
    {
        var way = Vector3.Normalize(to - from);
        // In degrees: looking towards +x gives a yaw of 90, and 270 for a camera. A positive pitch
        // tips +z down but −z up, hence −rise for things and rise for cameras.
        var (yaw, rise) = (MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, MathF.Asin(way.Y) * 180 / MathF.PI);
        return new AffineTransform(null, camera ? Turn(yaw + 180, rise) : Turn(yaw, -rise), from);
    }

    /// <summary>
    /// The pitch acts before the yaw, so a tilted object doesn't lean sideways.
    /// </summary>
    static Quaternion Turn(float yaw, float pitch) => Quaternion.CreateFromYawPitchRoll(yaw * MathF.PI / 180, pitch * MathF.PI / 180, 0);
}
