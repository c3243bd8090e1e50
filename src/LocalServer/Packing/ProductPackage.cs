/*
 * Turns a product from the list into a tree of nodes whose extras describe tags, layers, colliders
 * and components. Add writes the root's components first, then either the parts or, for a set, one
 * node per member with that member's parts, and last the helper nodes. A set brings no shapes of
 * its own. The doors that can be exchanged hang under one node per door set, of which the first is
 * shown. Component fields refer to nodes by name, so names here and in the helpers must agree.
 */
using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;
using static LocalServer.Packing.Extras;

namespace LocalServer.Packing;

/// <summary>
/// Builds a product's template: its parts with their layers, colliders and marks, and the components that its kind needs.
/// </summary>
sealed class ProductPackage(ContentLists lists, PackageWriter package)
{
    /// <summary>Position and rotation bits of a rigid body's constraints.</summary>
    const int FixedX = 2,
        FixedY = 4,
        FixedZ = 8,
        FixedTurns = 16 + 32 + 64;

    /// <summary>
    /// Serves as the helper node's name and tag, and as the reference to it in the wall record.
    /// </summary>
    const string Selection = "SelectedCanvas";

    public void Add(Product product)
    {
        var root = package.AddRoot(product.Code);
        var onWall = Kinds.OnWall(product);
        var extras = new Extras
        {
            Tag = "SceneObject",
            Layer = Kinds.Layer(product),
            Scale = onWall ? 5 : 7,
        };
        // A set counts as configurable when at least one of its members has properties; its own
        // configuration isn't asked.
        var configurable =
            product.Members.Length > 0
                ? product.Members.Any(m => lists.Configuration(m.Code).Properties.Count > 0)
                : lists.Configuration(product.Code).Properties.Count > 0;

        if (onWall)
            AddWallRecord(extras, product, configurable);
        else
            AddRecord(extras, product, configurable);
        AddBox(extras, product);
        // The flags add up to 126 for a product on the wall, which is held on all axes, to 112 for
        // an accessory, and to 116 for anything else, which keeps its height and can't turn.
        extras.Add(
            "RigidBody",
            ("kinematic", true),
            (
                "constraints",
                onWall ? FixedX + FixedY + FixedZ + FixedTurns
                // Fittings slide on the floor until they hang in a body, where they move up and down.
                : product.Kind == "accessory" ? FixedTurns
                : FixedY + FixedTurns
            )
        );
        if (!onWall)
            extras.Add("TBDragToMove", ("X_Axis", true), ("Y_Axis", false), ("Z_Axis", true));
        if (configurable)
            extras.Add("CatalogSelection");
        root.Extras = extras.ToJson();

        if (product.Members.Length > 0)
            AddMembers(root, product);
        else
            AddParts(root, product);
        AddHelpers(root, product, onWall);
    }

    void AddMembers(Node root, Product set)
    {
        foreach (var member in set.Members)
        {
            var product = lists.Product(member.Code);
            var node = root.CreateNode(product.Code);
            node.LocalTransform = At(Point(member.Position), member.Yaw);
            // Inside a set a wall cabinet keeps its place, so it has the plain record too.
            var extras = new Extras { Tag = "SceneObject", Layer = Kinds.Layer(product) };
            AddRecord(extras, product, lists.Configuration(product.Code).Properties.Count > 0);
            AddBox(extras, product);
            node.Extras = extras.Add("TBDragToMove", ("X_Axis", true), ("Y_Axis", false), ("Z_Axis", true)).ToJson();
            AddParts(node, product);
            // No distance labels, even for a wall cabinet: only the wall record refers to them,
            // and a member has the plain one.
            AddHelpers(node, product, false);
        }
    }

    void AddParts(Node root, Product product)
    {
        var model = package.Model(product);
        var configuration = lists.Configuration(product.Code);
        // The nodes that belong to some door set. These and, if there are sets, the handles are
        // passed over by the first loop below and built under the sets instead.
        var inSets = configuration.DoorSets.Values.SelectMany(doors => doors).ToHashSet();
        var handles = product.Parts.Where(p => inSets.Count > 0 && Kinds.IsHandle(p)).ToList();
        var shift = new Vector3(0, 0, Kinds.DepthInWall(product, model));
        var swaps = Kinds.HandleThatSwapsSides(product);
        var nodes = new List<Node>();

        foreach (var part in product.Parts)
            if (!inSets.Contains(part.Node) && !handles.Contains(part))
                AddPart(root, part, shift, true);

        // Hidden is written on the set's node and not on its children, so each set carries its own
        // copy of the handles: two sets and one handle give two handle nodes, one of them under
        // the shown set. A set's name must also be a key of Properties, or the lookup throws.
        foreach (var (name, doors) in configuration.DoorSets)
        {
            var set = root.CreateNode(name);
            // A hair behind the body's own box, so that a touch meets the body and not a door that nobody could select.
            if (!Kinds.OnWall(product))
                set.LocalTransform = At(new Vector3(0, 0, -.001f));
            set.Extras = new Extras { Hidden = name != ShownDoors(product) }
                .Add("CatologProperties", ("CatalogProp", configuration.Properties[name]))
                .ToJson();
            foreach (var door in doors)
                AddPart(set, Listed(door), shift, true);
            foreach (var handle in handles)
                AddPart(set, handle, shift, false);
        }

        // Centre and size are metres here, unlike SizeCm, so nothing is divided by 100. The
        // colliders start switched off.
        foreach (var compartment in product.Compartments)
            root.CreateNode(compartment.Name).Extras = new Extras { Layer = Kinds.Untouchable }
                .Add(
                    "BoxCollider",
                    ("centre", Vector(Point(compartment.Centre))),
                    ("size", Vector(Point(compartment.Size))),
                    ("enabled", false)
                )
                .ToJson();

        if (swaps is null)
            Movements.Add(package, product, nodes);

        Product.Part Listed(string node) =>
            product.Parts.FirstOrDefault(p => p.Node == node) ?? throw new PackingException($"Product {product.Code} has no door {node}.");

        void AddPart(Node parent, Product.Part part, Vector3 offset, bool touchable)
        {
            var (low, high) = model.OwnBounds(part.Node);
            // The designer mirrors a handle about its own origin, which lies at the hinge in the model.
            var origin = part == swaps ? (low + high) / 2 : default;
            var node = parent.CreateNode(part.Node);
            // The node's place, the copied mesh and the collider's centre must all use the same
            // origin, or they would drift apart. A swapping handle with a box from x .50 to .54
            // has its origin at .52: the node moves by .52 and the collider's centre becomes 0.
            // For other parts the origin is zero.
            node.LocalTransform = At(model.Origin(part.Node) + origin + offset);
            node.Mesh = package.Copy(model.Shape(part.Node), part.Material, origin);
            int? property = configuration.Properties.TryGetValue(part.Node, out var id) ? id : null;
            var extras = new Extras { Layer = part == swaps ? Kinds.Handles : Kinds.PartLayer(part, property) };
            if (touchable)
                extras.Add(
                    "BoxCollider",
                    ("centre", Vector((low + high) / 2 - origin)),
                    ("size", Vector(high - low)),
                    ("trigger", true),
                    ("exact", true)
                );
            if (property is not null)
                extras.Add("CatologProperties", ("CatalogProp", property));
            node.Extras = extras.ToJson();
            nodes.Add(node);
        }
    }

    /// <summary>
    /// The door name comes from ShownDoors, which also decides in AddParts which set isn't hidden,
    /// so record and picture agree. Flags that don't apply are null, not false.
    /// </summary>
    void AddRecord(Extras extras, Product product, bool configurable) =>
        extras.Add(
            "ObjectProperties",
            ("kodu", product.Code),
            ("objeninIsmi", product.Name.Tr),
            ("urunSayfaURL", product.Code),
            ("ActivateCatalogBus", configurable ? true : null),
            ("doorName", ShownDoors(product)),
            ("isDoorOpen", ShownDoors(product) is null ? null : true),
            ("GroupedObject", product.Members.Length > 0 ? true : null),
            ("GroupedObjects", product.Members.Length > 0 ? Texts(product.Members.Select(m => m.Code)) : null)
        );

    /// <summary>Of a body's doors the first model is shown; a door has its leaf only.</summary>
    string? ShownDoors(Product product) => lists.Configuration(product.Code).DoorSets.Keys.FirstOrDefault();

    /// <summary>
    /// Takes the place of AddRecord for a product on the wall. The nodes named here are made by
    /// AddHelpers, the four distance labels only when it is called with labels, so a name must be
    /// changed in both. The field fromBot is true for a hole that begins at the floor, with
    /// FloorHeightCm 0.
    /// </summary>
    void AddWallRecord(Extras extras, Product product, bool configurable)
    {
        var size = Point(product.SizeCm) / 100;
        // A filled "turu" tells the save that the object isn't new.
        extras.Add(
            "OnWall",
            ("kodu", product.Code),
            ("objeninIsmi", product.Name.Tr),
            ("urunSayfaURL", product.Code),
            ("turu", "1"),
            ("ActivateCatalogBus", configurable ? true : null),
            ("doorName", ShownDoors(product)),
            ("isDoorOpen", ShownDoors(product) is null ? null : true),
            ("size", Vector(size)),
            ("originalSize", Vector(size)),
            ("needHole", Kinds.NeedsHole(product)),
            ("leadsIndoors", Kinds.LeadsIndoors(product) ? true : null),
            ("fromBot", Kinds.NeedsHole(product) && product.FloorHeightCm == 0),
            ("Inside", Node(Selection)),
            ("distanceToLeft", Node("MesafeSol")),
            ("distanceToRight", Node("MesafeSag")),
            ("distanceToDown", Node("MesafeAlt")),
            ("distanceToUp", Node("MesafeUst"))
        );
    }

    /// <summary>
    /// A product on the floor has its origin at the bottom, so a height of 80 cm puts the centre at
    /// y .4; on a wall the origin is at mid-height. A cabinet 30 cm deep reaches from z −.3 to 0,
    /// into the room. A product that needs a hole has its box on the other side: at 20 cm deep it
    /// runs from .02 to .22.
    /// </summary>
    static void AddBox(Extras extras, Product product)
    {
        var size = Point(product.SizeCm) / 100;
        var centre =
            !Kinds.OnWall(product) ? new Vector3(0, size.Y / 2, 0)
            // Behind the wall's face, so that a texture dropped on a door or a frame meets the part first.
            : Kinds.NeedsHole(product) ? new Vector3(0, 0, size.Z / 2 + .02f)
            : new Vector3(0, 0, -size.Z / 2);
        extras.Add("BoxCollider", ("centre", Vector(centre)), ("size", Vector(size)));
    }

    /// <summary>What the program shows with a selected product, and its shadow on the ground.</summary>
    static void AddHelpers(Node root, Product product, bool labels)
    {
        var selection = root.CreateNode(Selection);
        selection.Extras = new Extras
        {
            Tag = Selection,
            Layer = Kinds.Untinted,
            Hidden = true,
        }.ToJson();
        var size = Point(product.SizeCm) / 100;
        if (labels)
        {
            // The height of the letters and also their distance from the edges: at a width of 90
            // cm the side labels stand at x .38 and −.38. Left is +x because the front looks along
            // −z.
            const float letters = .07f;
            Label("MesafeSol", size.X / 2 - letters, 0);
            Label("MesafeSag", letters - size.X / 2, 0);
            Label("MesafeAlt", 0, letters - size.Y / 2);
            Label("MesafeUst", 0, size.Y / 2 - letters);

            void Label(string name, float x, float y)
            {
                var node = selection.CreateNode(name);
                // One centimetre before the front, which lies at −size.Z.
                node.LocalTransform = At(new Vector3(x, y, -size.Z - .01f));
                node.Extras = new Extras { Layer = Kinds.Untinted }
                    .Add("WorldText", ("text", ""), ("height", (decimal)letters))
                    .ToJson();
            }
        }
        if (Kinds.CastsSoftShadow(product))
            root.CreateNode("Projector").Extras = new Extras()
                .Add("ShadowProjector", ("size", new System.Text.Json.Nodes.JsonArray((decimal)size.X, (decimal)size.Z)))
                .ToJson();
    }

    static AffineTransform At(Vector3 place, float yaw = 0) =>
        new(null, Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * MathF.PI / 180), place);

    /// <summary>
    /// Takes the first three numbers in their order and changes no unit; fewer than three throw.
    /// </summary>
    static Vector3 Point(float[] numbers) => new(numbers);
}
