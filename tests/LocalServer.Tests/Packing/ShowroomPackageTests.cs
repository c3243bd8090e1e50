/*
 * Packs showroom rooms from a copy of the content, opens the packages and checks what a visitor
 * meets there: doors, surfaces, labels, colliders, choices and wall geometry. The Rooms fixture
 * lives as long as the tests of the class, so a room is packed at its first use and then shared by
 * tests that only read it. They look up nodes by name or by component type and compare what hangs
 * on them with the lists or with measured geometry.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using LocalServer.Packing;
using LocalServer.Tests.Content;
using SharpGLTF.Schema2;
using static LocalServer.Tests.Packing.OpenedPackage;

namespace LocalServer.Tests.Packing;

public sealed class ShowroomPackageTests(ShowroomPackageTests.Rooms rooms) : IClassFixture<ShowroomPackageTests.Rooms>
{
    public sealed class Rooms : IDisposable
    {
        readonly ContentCopy content = new();
        readonly Dictionary<string, Lazy<OpenedPackage>> opened;

        public Rooms()
        {
            Lists = new ContentLists(content.Folder);
            var list = new PackageList(Lists);
            // A package is built when a test first asks for its room, and Lazy lets one thread
            // build it while others wait. It also keeps an exception, so a room that can't be
            // packed fails in each test that asks for it.
            opened = Codes.ToDictionary(
                code => code,
                code => new Lazy<OpenedPackage>(() => new OpenedPackage(list.Find(code + ".VN")!.Build()))
            );
        }

        internal ContentLists Lists { get; }
        internal IEnumerable<string> Codes => Lists.Rooms.Where(r => r.Showroom is not null).Select(r => r.Code);
        internal OpenedPackage this[string code] => opened[code].Value;

        public void Dispose() => content.Dispose();
    }

    const string Kitchen = "mutfak_adacayi";

    public static TheoryData<string> All => [Kitchen, "salon_kiyi", "yatak_ruya"];

    static IEnumerable<(Node Node, JsonObject Surface)> Surfaces(OpenedPackage room) =>
        Node.Flatten(room.Root)
            .Where(n => ComponentTypes(n).Contains("MaterialChangerScript"))
            .Select(n => (n, Component(n, "MaterialChangerScript")));

    static List<string> Paths(JsonNode? references) => [.. references!.AsArray().Select(r => (string)r!["node"]!)];

    [Theory, MemberData(nameof(All))]
    public void The_floor_goes_on_below_the_door(string code)
    {
        var room = rooms[code];
        // A surface without a door has null here and OfType drops it; Single then demands exactly
        // one door in the room.
        var holder = Surfaces(room).Select(surface => surface.Surface["doorParentTransform"]).OfType<JsonNode>().Single();
        var leaf = Bounds(room.Node((string)holder["node"]!).VisualChildren.Single(c => c.Name == "kanat"));
        var floor = Bounds(room.Node("zemin"));
        Assert.True(floor.Low.X <= leaf.Low.X && floor.Low.Z <= leaf.Low.Z && floor.High.X >= leaf.High.X && floor.High.Z >= leaf.High.Z);
    }

    [Theory, MemberData(nameof(All))]
    public void Every_surface_knows_what_it_changes_and_offers_products(string code)
    {
        var room = rooms[code];

        Assert.All(Surfaces(room), surface =>
        {
            var shown = (string)surface.Surface["defaultAppliedProductCode"]!;
            Assert.Contains(shown, surface.Surface["Materials"]![0]!["IncludedMaterials"]!.AsArray().Select(m => (string)m!));
            if (surface.Surface["doorParentTransform"] is { } holder)
            {
                // Whatever hangs there is thrown away for another door, so the label must not.
                Assert.Contains(room.Node((string)holder["node"]!).VisualChildren, c => c.Name == "kanat");
                Assert.Equal("etiket", surface.Node.VisualChildren.First().Name);
                return;
            }
            var targets = Paths(surface.Surface["TargetRenderers"]).Select(room.Node).ToList();
            Assert.All(targets, t => Component(t, "RendererPropertiesScene"));
            // Distinct before Single means that all primitives of all targets carry one and the
            // same material, named after the product shown first.
            Assert.Equal(shown, Assert.Single(targets.SelectMany(t => t.Mesh.Primitives).Select(p => p.Material.Name).Distinct()));
        });
    }

    [Theory, MemberData(nameof(All))]
    public void Every_surface_has_its_label_where_a_visitor_sees_it(string code)
    {
        var room = rooms[code];
        var sight = new Sight(room.Root);
        var eyes = room.Root.VisualChildren.Where(c => c.Name.StartsWith("konum_")).Select(c => c.WorldMatrix.Translation).ToList();

        Assert.True(
            Surfaces(room)
                .Select(s => s.Node.VisualChildren.First())
                .ToHashSet()
                .SetEquals(Paths(Component(room.Root, "AutoHideButtons")["buttonsList"]).Select(room.Node))
        );
        Assert.All(Surfaces(room), surface =>
        {
            var label = surface.Node.VisualChildren.First();
            Assert.Equal(["marka", "olcu"], label.VisualChildren.First().VisualChildren.Select(c => c.Name));
            var own = surface.Surface["doorParentTransform"] is { } holder
                ? room.Node((string)holder["node"]!).VisualChildren.ToList()
                : [.. Paths(surface.Surface["TargetRenderers"]).Select(room.Node)];
            // One viewpoint is enough. The direction isn't normalised, so eye plus direction is
            // the label itself, and the first thing met that way must be the surface's own node or
            // a direct child of it.
            Assert.Contains(eyes, eye =>
                sight.First(eye, label.WorldMatrix.Translation - eye) is var (seen, at)
                && at > 1
                && (own.Contains(seen) || own.Contains(seen.VisualParent))
            );
        });
    }

    [Theory, MemberData(nameof(All))]
    public void The_pointer_meets_whatever_is_seen(string code) =>
        Assert.All(Node.Flatten(rooms[code].Root).Where(n => n.Mesh is not null && Extra(n, "hidden") is null), shown =>
            Assert.True((bool)Component(shown, "BoxCollider")["exact"]!)
        );

    [Theory, MemberData(nameof(All))]
    public void A_product_that_the_visitor_brings_along_has_one_surface(string code)
    {
        var surfaces = rooms.Lists.Rooms.Single(r => r.Code == code).Showroom!.Surfaces;

        // Only the right side keeps duplicates. If two startup surfaces accept x, it holds x twice
        // against a single x; if only a surface without Startup accepts x, it lacks x. Equality
        // thus means one startup surface for each accepted product.
        Assert.Equal(
            surfaces.SelectMany(s => s.Accepts).Distinct().Order(),
            surfaces.Where(s => s.Startup).SelectMany(s => s.Accepts).Order()
        );
    }

    [Fact]
    public void Choices_are_kept_apart_in_all_rooms()
    {
        var things = rooms
            .Codes.SelectMany(code => Node.Flatten(rooms[code].Root))
            .SelectMany(n =>
                ((string[])["LightChanger", "ColorChanger", "TextureChanger", "MaterialChanger"])
                    .Where(ComponentTypes(n).Contains)
                    .Select(type => (int)Component(n, type)["ObjectID"]!)
            )
            .ToList();

        // The count keeps the check from passing on an empty list, since no items at all are
        // distinct too. It has to change when the rooms gain or lose a component of these four
        // types.
        Assert.Equal(12, things.Count);
        Assert.Distinct(things);
    }

    [Fact]
    public void What_a_thing_can_look_like_is_in_its_package()
    {
        var room = rooms["salon_kiyi"];

        var pouf = Component(room.Node("puf_yuvarlak_9"), "MaterialChanger")["materials"]!.AsArray().Select(m => (string)m!["material"]!);
        var rug = Component(room.Node("hali_kemer_200_0"), "TextureChanger")["textures"]!.AsArray().Select(m => (string)m!["picture"]!);

        Assert.Empty(pouf.Concat(rug).Except(room.Model.LogicalMaterials.Select(m => m.Name)));
        Assert.Contains(
            "Lamp",
            ComponentTypes(room.Node((string)Component(room.Node("lambader_4"), "LightChanger")["targetLight"]!["node"]!))
        );
    }

    [Fact]
    public void Walls_leave_their_windows_open_and_all_faces_look_into_the_room()
    {
        // The window is 2.10 × 1.40 m, the wall 4.50 × 2.70 m; it covers 3 mm of the frame on each side.
        Assert.Equal(4.5f * 2.7f - 2.094f * 1.394f, Faces("duvar_2").Sum(t => t.Normal.Length()), 3);
        // Positions come from the mesh without its node's transform, so inwards is taken as the
        // horizontal direction towards the mesh's origin.
        Assert.All(Faces("duvar_2"), t => Assert.True(Vector3.Dot(t.Normal, -t.Middle with { Y = 0 }) > 0));
        Assert.All(Faces("zemin"), t => Assert.True(t.Normal.Y > 0));
        Assert.All(Faces("tavan"), t => Assert.True(t.Normal.Y < 0));

        List<(Vector3 Middle, Vector3 Normal)> Faces(string name)
        {
            var shape = rooms[Kitchen].Node(name).Mesh.Primitives.Single();
            var points = shape.GetVertexAccessor("POSITION").AsVector3Array();
            // Half the cross product points where the winding faces and is as long as the area:
            // corners (0,0,0), (2,0,0), (0,1,0) give (0,0,1), an area of 1.
            return
            [
                .. shape
                    .GetTriangleIndices()
                    .Select(t => (points[t.Item1], points[t.Item2], points[t.Item3]))
                    .Select(t => ((t.Item1 + t.Item2 + t.Item3) / 3, Vector3.Cross(t.Item2 - t.Item1, t.Item3 - t.Item1) / 2)),
            ];
        }
    }

    [Fact]
    public void The_camera_sees_the_cooker_from_the_entrance()
    {
        var camera = rooms[Kitchen].Node("Main Camera");
        var cooker = rooms[Kitchen].Root.VisualChildren.Single(n => n.Name.StartsWith("ocak_firin"));

        // The inverse takes the cooker's place from the room into the camera's own space. If there
        // is no inverse, the zero matrix puts it at the origin, where the depth check below fails.
        var seen = Vector3.Transform(
            cooker.WorldMatrix.Translation,
            Matrix4x4.Invert(camera.WorldMatrix, out var inverse) ? inverse : default
        );

        Assert.True(seen.Z < -3, "cameras look along their −z");
        // Half a unit aside for each unit of depth is about 27° to either side; height isn't
        // checked.
        Assert.InRange(seen.X / -seen.Z, -.5f, .5f);
    }
}
