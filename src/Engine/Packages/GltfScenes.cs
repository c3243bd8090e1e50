/*
 * Builds trees of scene objects from the nodes of a glTF file, one list of roots for each scene.
 * Read hands the root nodes to Root, which lets Make build the tree from the top down. Only when
 * the tree is whole does Root add its movements and run the actions that components put off, since
 * both need the finished objects. The set of used nodes is emptied between scenes, while
 * materials, meshes and the lookup of animation channels serve the whole file. Costs are charged
 * to the file's budget along the way, and damaged input ends in a PackageException.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Engine;

/// <summary>The trees of objects of a file.</summary>
sealed class GltfScenes(GltfFile file, ComponentTypes types)
{
    /// <summary>
    /// Make calls itself once for each level, so this bounds the call stack. The root has depth 0,
    /// so 100 levels below it still pass.
    /// </summary>
    const int Deepest = 100;

    readonly JsonElement[] nodes = file.Root.Get("nodes").Items();
    readonly JsonElement[] scenes = file.Root.Get("scenes").Items();
    readonly JsonElement[] cameras = file.Root.Get("cameras").Items();
    readonly JsonElement[] animations = file.Root.Get("animations").Items();
    readonly GltfMaterials materials = new(file);
    /// <summary>
    /// Numbers of the nodes already made for the present scene. Meeting one again means a shared
    /// child or a circle.
    /// </summary>
    readonly HashSet<int> used = [];
    GltfMeshes? meshes;
    ILookup<int, Channel>? channels;

    public GltfMaterials Materials => materials;
    GltfMeshes Meshes => meshes ??= new GltfMeshes(file, materials);

    public List<(string Name, List<SceneObject> Roots)> Read()
    {
        var found = new List<(string, List<SceneObject>)>();
        if (scenes.Length == 0)
        {
            // Without scenes, the roots are the nodes that are nobody's child: if node 0 has child
            // 1 and node 2 stands alone, the roots are 0 and 2.
            var inside = nodes.SelectMany(node => Children(node, "children")).ToHashSet();
            return [("", [.. Enumerable.Range(0, nodes.Length).Where(node => !inside.Contains(node)).Select(Root).OfType<SceneObject>()])];
        }
        foreach (var scene in scenes)
        {
            // Scenes may share nodes, each has its own objects.
            used.Clear();
            found.Add((scene.Text("name"), [.. Children(scene, "nodes").Select(Root).OfType<SceneObject>()]));
        }
        // The file's default scene goes to the front by changing places with the first: with three
        // scenes and a default of 2 the order becomes 2, 1, 0. A number past the end changes
        // nothing.
        var first = (int)Math.Max(0, file.Root.Whole("scene", 0));
        if (first > 0 && first < found.Count)
            (found[0], found[first]) = (found[first], found[0]);
        return found;
    }

    /// <summary>
    /// Being an iterator, it checks each number only when the caller reaches it. A fraction such as
    /// 1.5 is refused like a text.
    /// </summary>
    static IEnumerable<int> Children(JsonElement from, string name)
    {
        foreach (var item in from.Get(name).Items())
            yield return item.ValueKind == JsonValueKind.Number && item.TryGetInt32(out var index)
                ? index
                : throw new PackageException("The package is damaged: its nodes are not numbered.");
    }

    /// <summary>
    /// Gives null for a node that is to be left out, which Read filters away with OfType.
    /// </summary>
    SceneObject? Root(int index)
    {
        var source = GltfFile.At(nodes, index, "node");
        // Material packages show themselves in modelling programs on such a plane.
        if (source.Text("name") == "ornek" && !source.Get("extras").Has("tag"))
            return null;

        var objects = new Dictionary<int, SceneObject>();
        var later = new List<Action<ReferenceTargets>>();
        // The last step of this method overwrites the root's scale. A model that has a scale of
        // its own, or an animated one, would lose it there, so it gets an outer object to take
        // that scale instead.
        var template =
            Channels[index].Any(channel => channel.Path == "scale") || ScaleOf(source) != Vector3.One ? new SceneObject("") : null;
        var root = Make(index, 0, objects, later, template);
        if (template is not null)
            root = PutInto(template, root);
        // The component goes on the outermost object, but the tracks still move the model inside,
        // because objects holds the model and not the template.
        AddMovements(root, objects);
        var targets = new ReferenceTargets(objects[index], materials);
        foreach (var set in later)
            set(targets);
        // The box sits on the template, outside the model's scale, so it is carried through the
        // model's transform: size 1 under a model of scale 2 becomes size 2. This has to happen
        // before the root gets its own scale below, or that would count as well.
        if (
            template?.Get<BoxCollider>() is { } box
            && Bounds.Around(box.Centre, box.Size).Transformed(objects[index].ToWorld) is var bounds
        )
            (box.Centre, box.Size) = (bounds.Centre, bounds.Size);
        // A root without a template had a scale of one, so nothing from the file is lost here.
        root.LocalScale = new Vector3(source.Get("extras").Float("scale", 1));
        return root;
    }

    /// <summary>
    /// A template's own scale is the program's, so a model that has one stands inside it. All else that the file says of the root is the
    /// template's.
    /// </summary>
    static SceneObject PutInto(SceneObject template, SceneObject model)
    {
        (template.Name, template.Tag, template.Layer, template.Shown) = (model.Name, model.Tag, model.Layer, model.Shown);
        (model.Tag, model.Shown) = ("", true);
        // The model keeps its own position, rotation and scale. Its tag has moved to the template,
        // so that one object alone carries it, and the template alone now decides whether the
        // model is shown.
        template.Children.Add(model);
        return template;
    }

    /// <param name="template">The object that stands for this one in the program, where that is another.</param>
    SceneObject Make(
        int index,
        int depth,
        Dictionary<int, SceneObject> objects,
        List<Action<ReferenceTargets>> later,
        SceneObject? template = null
    )
    {
        var source = GltfFile.At(nodes, index, "node");
        // This stands before the recursion, so a circle such as 0, 1, 0 ends at the second visit
        // to 0.
        if (!used.Add(index))
            throw new PackageException("The package is damaged: a node belongs to two others or to itself.");
        if (depth > Deepest)
            throw new PackageException("The package is damaged: its nodes are nested too deeply.");
        if (source.Has("skin"))
            throw new PackageException("The package needs skins, which this program does not have.");
        // Its texts and lists are read anew for each scene that has it.
        file.Budget.Spend(1000 + JsonMarshal.GetRawUtf8Value(source).Length * 16L);

        var extras = source.Get("extras");
        // The object is entered under its node number at once; AddMovements later walks these
        // entries to find what moves.
        var made = objects[index] = new SceneObject(source.Text("name", $"Node {index}"))
        {
            Tag = extras.Text("tag"),
            Layer = (int)Math.Clamp(extras.Number("layer"), 0, 31),
            Shown = !extras.Flag("hidden"),
        };
        // Place assigns the rotation outright, so it has to run before AddCamera, whose half turn
        // it would otherwise wipe out.
        Place(made, source);
        // Files keep the cameras of the modelling program too; only a scene's own is marked.
        if (made.Tag == "MainCamera" && source.Has("camera"))
            AddCamera(made, source.Index("camera"));
        if (source.Has("mesh") && Meshes.Get(source.Index("mesh")) is { } shape)
            made.Add(new MeshRenderer { Mesh = shape.Mesh, SharedMaterials = shape.Materials });
        // Each entry costs budget, even one that yields no component. Those of a root with a
        // template go to the template.
        foreach (var component in extras.Get("components").Items())
        {
            file.Budget.Spend(1000);
            if (component.ValueKind == JsonValueKind.Object && types.Make(component, later) is { } added)
                (template ?? made).Add(added);
        }
        // The template is not handed on, so components of children stay on the children.
        foreach (var child in Children(source, "children"))
            made.Children.Add(Make(child, depth + 1, objects, later));
        return made;
    }

    void AddCamera(SceneObject item, int index)
    {
        // The file gives radians and Camera takes degrees: the default of 0.9 becomes about 51.6.
        // A camera without a perspective gets that default too.
        var angle = GltfFile.At(cameras, index, "camera").Get("perspective").Float("yfov", 0.9f);
        item.Add(new Camera { FieldOfView = angle * 180 / MathF.PI });
        // The file's cameras look backwards.
        item.Turn(new Vector3(0, 180, 0));
    }

    /// <summary>
    /// Goes through Place with a throwaway object, so that a scale hidden in a matrix counts as
    /// well as a plain one.
    /// </summary>
    static Vector3 ScaleOf(JsonElement source)
    {
        var item = new SceneObject("");
        Place(item, source);
        return item.LocalScale;
    }

    static void Place(SceneObject item, JsonElement source)
    {
        var (place, turn, scale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        if (source.Floats("matrix", 16) is { } m)
        {
            // The file lists columns for column vectors and Matrix4x4 takes rows for row vectors,
            // so the numbers go in unchanged, with the translation at 12 to 14.
            var matrix = new Matrix4x4(
                m[0],
                m[1],
                m[2],
                m[3],
                m[4],
                m[5],
                m[6],
                m[7],
                m[8],
                m[9],
                m[10],
                m[11],
                m[12],
                m[13],
                m[14],
                m[15]
            );
            if (!Matrix4x4.Decompose(matrix, out scale, out turn, out place))
                Log.Warning($"Node {item.Name} is skewed and is shown straight.");
        }
        // Single values are read after the matrix and win over it, each for itself.
        if (source.Floats("translation", 3) is [var x, var y, var z])
            place = new Vector3(x, y, z);
        if (source.Floats("rotation", 4) is [var a, var b, var c, var d])
            turn = new Quaternion(a, b, c, d);
        if (source.Floats("scale", 3) is [var u, var v, var w])
            scale = new Vector3(u, v, w);
        (item.LocalPosition, item.LocalRotation, item.LocalScale) = (Mirrored(place), Mirrored(turn), scale);
    }

    /// <summary>
    /// Flips X to go from the file's right-handed space to a left-handed one.
    /// </summary>
    static Vector3 Mirrored(Vector3 place) => new(-place.X, place.Y, place.Z);

    /// <summary>
    /// Under a mirrored X, turns about X stay and those about Y and Z reverse. A quaternion of
    /// nearly no length cannot be normalised and counts as no turn.
    /// </summary>
    static Quaternion Mirrored(Quaternion turn) =>
        turn.LengthSquared() > 1e-12f ? Quaternion.Normalize(new Quaternion(turn.X, -turn.Y, -turn.Z, turn.W)) : Quaternion.Identity;

    /// <summary>
    /// Sampler numbers count within their own animation, so each channel carries that animation's
    /// samplers along.
    /// </summary>
    readonly record struct Channel(int Animation, JsonElement[] Samplers, JsonElement Source)
    {
        public string Path => Source.Get("target").Text("path");
    }

    ILookup<int, Channel> Channels => channels ??= ChannelsByNode();

    /// <summary>By the node that they move, as each tree looks for its own among those of the whole file.</summary>
    ILookup<int, Channel> ChannelsByNode()
    {
        var all = new List<Channel>();
        for (var i = 0; i < animations.Length; i++)
        {
            var samplers = animations[i].Get("samplers").Items();
            foreach (var channel in animations[i].Get("channels").Items())
                all.Add(new Channel(i, samplers, channel));
        }
        // A channel without a target node lands under −1, which no node has. A lookup gives an
        // empty sequence for an unknown key, so nodes that do not move need no check.
        return all.ToLookup(channel => channel.Source.Get("target").Index("node"));
    }

    void AddMovements(SceneObject root, Dictionary<int, SceneObject> objects)
    {
        var parts = new List<SceneObject>();
        // Sorted by animation number, so that the movements keep the file's order whichever node
        // comes first.
        var movements = new SortedDictionary<int, List<PartTrack>>();
        foreach (var (node, part) in objects)
        foreach (var channel in Channels[node])
        {
            file.Budget.Spend(200);
            // Other paths, such as the weights of morph targets, are passed over.
            if (channel.Path is not ("translation" or "rotation" or "scale"))
                continue;
            // The channels of one part follow one another, so comparing with the last entry is
            // enough to list it once. Its number is then parts.Count − 1.
            if (parts.Count == 0 || parts[^1] != part)
                parts.Add(part);
            if (!movements.TryGetValue(channel.Animation, out var tracks))
                movements[channel.Animation] = tracks = [];
            tracks.Add(Track(GltfFile.At(channel.Samplers, channel.Source.Index("sampler"), "sampler"), channel.Path, parts.Count - 1));
        }
        if (movements.Count == 0)
            return;
        root.Add(
            new MovingParts { Movements = [.. movements.Select(item => Movement(animations[item.Key], item.Value))], Parts = [.. parts] }
        );
    }

    static Movement Movement(JsonElement source, List<PartTrack> tracks) =>
        new(source.Text("name"), [.. tracks]) { NameEN = source.Get("extras").Text("nameEN") };

    /// <summary>
    /// AddMovements lets only three paths through, so the last case is a translation. Values are
    /// mirrored just as Place does it, or a part would jump when its movement starts.
    /// </summary>
    PartTrack Track(JsonElement sampler, string path, int part)
    {
        var times = file.Rows<float>(sampler.Index("input"));
        var values = sampler.Index("output");
        var track = new PartTrack(part, times);
        return path switch
        {
            "rotation" => track with { Turns = Values<Quaternion>(Mirrored) },
            "scale" => track with { Scales = Values<Vector3>(scale => scale) },
            _ => track with { Places = Values<Vector3>(Mirrored) },
        };

        T[] Values<T>(Func<T, T> mirrored)
            where T : unmanaged
        {
            var rows = file.Rows<T>(values);
            // Cubic curves have a slope before and after each value; the values alone come close enough.
            var (step, first) = sampler.Text("interpolation") == "CUBICSPLINE" ? (3, 1) : (1, 0);
            // At least one time is required because Movement.Length and MovingParts read the last
            // one. Two times need two rows, or six on a cubic curve, where the values are rows 1
            // and 4.
            if (times.Length == 0 || rows.Length != times.Length * step)
                throw new PackageException("The package is damaged: a movement lacks values.");
            return [.. Enumerable.Range(0, times.Length).Select(i => mirrored(rows[i * step + first]))];
        }
    }
}
