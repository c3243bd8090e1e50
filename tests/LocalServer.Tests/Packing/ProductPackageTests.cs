/*
 * Opens built product packages and checks the structure that their reader depends on: layers,
 * tags, components, named parts, bounds and animations. Each test builds the package of one
 * article through Open and then follows names stored in its components, such as doorName, to the
 * nodes they point at. Parts are compared by their bounds in the space of the root, where x runs
 * to the right and z towards the viewer.
 */
using LocalServer.Packing;
using LocalServer.Tests.Content;
using static LocalServer.Tests.Packing.OpenedPackage;

namespace LocalServer.Tests.Packing;

public sealed class ProductPackageTests(ContentCopy content) : IClassFixture<ContentCopy>
{
    readonly PackageList list = new(new ContentLists(content.Folder));

    /// <summary>
    /// Builds the package anew on each call; a code that the list lacks fails here.
    /// </summary>
    OpenedPackage Open(string code) => new(list.Find($"ZAV/nesne/{code}.VN")!.Build());

    /// <summary>
    /// Things on a wall carry OnWall in place of ObjectProperties and have no TBDragToMove.
    /// CatalogSelection, where present, comes last.
    /// </summary>
    [Theory]
    [InlineData(Article.Sofa, 8, "ObjectProperties BoxCollider RigidBody TBDragToMove")]
    [InlineData(Article.Kilim, 23, "ObjectProperties BoxCollider RigidBody TBDragToMove")]
    [InlineData(Article.Chair, 6, "ObjectProperties BoxCollider RigidBody TBDragToMove")]
    [InlineData(Article.RoundTable, 7, "ObjectProperties BoxCollider RigidBody TBDragToMove")]
    [InlineData(Article.WickerPendant, 8, "ObjectProperties BoxCollider RigidBody TBDragToMove")]
    [InlineData(Article.CornerCabinet, 8, "ObjectProperties BoxCollider RigidBody TBDragToMove CatalogSelection")]
    [InlineData(Article.LarderCabinet, 8, "ObjectProperties BoxCollider RigidBody TBDragToMove CatalogSelection")]
    [InlineData(Article.Wardrobe200, 8, "ObjectProperties BoxCollider RigidBody TBDragToMove CatalogSelection")]
    [InlineData(Article.DrawerBlock, 8, "ObjectProperties BoxCollider RigidBody TBDragToMove CatalogSelection")]
    [InlineData(Article.LivingRoomSet, 24, "ObjectProperties BoxCollider RigidBody TBDragToMove")]
    [InlineData(Article.KitchenSet, 24, "ObjectProperties BoxCollider RigidBody TBDragToMove CatalogSelection")]
    [InlineData(Article.WallCabinet80, 8, "OnWall BoxCollider RigidBody CatalogSelection")]
    [InlineData(Article.SteelHood, 8, "OnWall BoxCollider RigidBody")]
    [InlineData(Article.GlazedDoor, 8, "OnWall BoxCollider RigidBody CatalogSelection")]
    [InlineData(Article.DoubleWindow, 8, "OnWall BoxCollider RigidBody")]
    [InlineData(Article.RollerBlind, 8, "OnWall BoxCollider RigidBody")]
    public void Every_kind_has_its_template(string code, int layer, string components)
    {
        var root = Open(code).Root;

        Assert.Equal("SceneObject", (string?)Extra(root, "tag"));
        Assert.Equal(layer, (int)Extra(root, "layer")!);
        // Comparing the joined text fixes the order and number of components, not just their
        // presence.
        Assert.Equal(components, string.Join(' ', ComponentTypes(root)));
        // The scale follows from the kind: 5 for things on a wall, 7 for all others.
        Assert.Equal(components.Contains("OnWall") ? 5 : 7, (float)Extra(root, "scale")!);
        Assert.Single(root.VisualChildren, c => (string?)Extra(c, "tag") == "SelectedCanvas" && (bool)Extra(c, "hidden")!);
    }

    [Fact]
    public void Doors_of_a_wardrobe_are_joined_by_model_and_one_model_is_shown()
    {
        var package = Open(Article.Wardrobe200);

        // A door set is known by its component with CatalogProp 35, spelled "CatologProperties" in
        // the data.
        var sets = package
            .Root.VisualChildren.Where(c =>
                ComponentTypes(c).Contains("CatologProperties") && (int)Component(c, "CatologProperties")["CatalogProp"]! == 35
            )
            .ToList();

        Assert.Equal(["kapak_cerceveli", "kapak_duz", "kapak_aynali"], sets.Select(s => s.Name));
        // A node without the "hidden" extra counts as shown, so only the first set is visible.
        Assert.Equal([false, true, true], sets.Select(s => (bool?)Extra(s, "hidden") ?? false));
        // The name stored on the root must be that of the set that is shown.
        Assert.Equal("kapak_cerceveli", (string)Component(package.Root, "ObjectProperties")["doorName"]!);
        Assert.All(sets, set =>
            Assert.Equal(
                (4, 4),
                (set.VisualChildren.Count(c => c.Name.StartsWith("kapak")), set.VisualChildren.Count(c => c.Name.StartsWith("kulp")))
            )
        );
        // Handles belong inside the sets; one left at the root would stay visible whichever set is
        // shown.
        Assert.DoesNotContain(package.Root.VisualChildren, c => c.Name.StartsWith("kulp"));
    }

    [Theory]
    [InlineData(Article.GlazedDoor)]
    [InlineData(Article.EntranceDoor)]
    public void A_doors_leaf_mirrors_about_the_middle_of_its_opening(string code)
    {
        var package = Open(code);
        var door = package.Node((string)Component(package.Root, "OnWall")["doorName"]!);
        var (low, high) = Bounds(Assert.Single(door.VisualChildren, c => c.Name == "kanat"));

        Assert.Equal(35, (int)Component(door, "CatologProperties")["CatalogProp"]!);
        // With no transform of its own, the door node mirrors about x = 0 of the root, so the leaf
        // has to be centred there.
        Assert.Equal(System.Numerics.Matrix4x4.Identity, door.LocalMatrix);
        // The sum is twice the middle, so the middle may lie at most .0025 from zero.
        Assert.InRange(low.X + high.X, -.005f, .005f);
        // The front of the leaf lies between the plane z = 0 and the front of the frame.
        Assert.InRange(high.Z, 0, Bounds(package.Node("kasa")).High.Z);
    }

    [Fact]
    public void Insides_of_drawers_take_textures_with_the_body()
    {
        var package = Open(Article.DrawerCabinet80);

        // The inside of the drawer shares layer 11 with the body, while the drawer's front is on
        // 12.
        Assert.Equal(
            [11, 11, 12],
            new[] { "govde", "cekmece_ici_ust", "cekmece_ust" }.Select(part => (int)Extra(package.Node(part), "layer")!)
        );
    }

    [Fact]
    public void Compartments_are_colliders_at_the_bodys_origin_that_are_switched_off()
    {
        var package = Open(Article.Wardrobe150);

        // The side is the sign of the collider's centre in x, so the middle compartment must be at
        // exactly 0.
        foreach (var (name, side) in new[] { ("sol", -1), ("orta", 0), ("sag", 1) })
        {
            var compartment = package.Node(name);
            var collider = Component(compartment, "BoxCollider");
            // The place of a compartment is held in its collider's centre, never in the node's
            // transform.
            Assert.Equal(System.Numerics.Matrix4x4.Identity, compartment.LocalMatrix);
            Assert.Equal(side, Math.Sign((float)collider["centre"]![0]!));
            Assert.False((bool)collider["enabled"]!);
        }
    }

    [Theory]
    [InlineData(Article.FlushDoor, true)]
    [InlineData(Article.SingleWindow, false)]
    public void Frames_of_doors_and_windows_lie_in_the_wall(string code, bool fromFloor)
    {
        var package = Open(code);

        var (low, high) = Bounds(package.Node("kasa"));
        var record = Component(package.Root, "OnWall");

        // The back of the frame lies at z = 0 and its front comes forward by more than .05.
        Assert.InRange(low.Z, -.0001f, .0001f);
        Assert.True(high.Z > .05f);
        Assert.True((bool)record["needHole"]!);
        Assert.Equal(fromFloor, (bool)record["fromBot"]!);
        // "Inside" refers to a node by name, and Node fails if there is none.
        Assert.NotNull(package.Node((string)record["Inside"]!["node"]!));
    }

    /// <summary>
    /// Doors that lead elsewhere may leave leadsIndoors out altogether; a missing value reads as
    /// false.
    /// </summary>
    [Theory]
    [InlineData(Article.GlazedDoor, true)]
    [InlineData(Article.EntranceDoor, false)]
    [InlineData(Article.BalconyDoor, false)]
    public void Only_inner_doors_lead_into_another_room(string code, bool indoors) =>
        Assert.Equal(indoors, (bool?)Component(Open(code).Root, "OnWall")["leadsIndoors"] ?? false);

    [Fact]
    public void A_single_doors_handle_can_be_mirrored_about_its_own_middle()
    {
        var handle = Open(Article.BaseCabinet40).Node("kulp_sol");

        var (low, high) = Bounds(handle);

        Assert.Equal(17, (int)Extra(handle, "layer")!);
        // The node's origin must sit at the middle of the handle's width, to four decimals, since
        // flipping the node turns it about that origin.
        Assert.Equal((low.X + high.X) / 2, handle.LocalTransform.Translation.X, 4);
        Assert.True(low.X > 0, "in the model the handle is on the right");
    }

    [Fact]
    public void A_set_holds_its_members_in_order_each_with_a_record_of_its_own()
    {
        var package = Open(Article.KitchenSet);

        var codes = Component(package.Root, "ObjectProperties")["GroupedObjects"]!.AsArray().Select(c => (string)c!).ToList();
        // Members must be the first children of the root, ahead of its other nodes such as the
        // canvas, for Take to pick them.
        var members = package.Root.VisualChildren.Take(codes.Count).ToList();

        Assert.Equal(codes, members.Select(m => (string)Component(m, "ObjectProperties")["kodu"]!));
        Assert.All(members, m => Assert.Equal("SceneObject", (string?)Extra(m, "tag")));
        // The order was just proved equal, so an index in the codes is also the index of the
        // member.
        var wallCabinet = members[codes.IndexOf(Article.WallCabinet80)].VisualChildren.Single(c => c.Name == "kapak_sol");
        Assert.True(Bounds(wallCabinet).High.Z > -.05f, "a wall cabinet's doors look into the room");
    }

    [Fact]
    public void A_drawer_opens_towards_the_viewer_and_closes_on_the_same_way()
    {
        var package = Open(Article.Dresser);

        // An article can have several opening animations; the right one is that which moves this
        // drawer.
        var open = Assert.Single(package.Model.LogicalAnimations, a =>
            a.Name.StartsWith("Aç: ") && a.FindChannels(package.Node("cekmece_1")).Any()
        );
        // The pair is joined by name alone: "Aç: " and "Kapat: " followed by the same text.
        var close = Assert.Single(package.Model.LogicalAnimations, a => a.Name == open.Name.Replace("Aç", "Kapat"));
        var drawer = package.Node("cekmece_1");
        Assert.Equal(("Open: Drawer 1", "Close: Drawer 1"), ((string?)open.Extras?["nameEN"], (string?)close.Extras?["nameEN"]));

        // Opening starts from the pose at rest, so the drawer does not jump when it is played.
        Assert.Equal(drawer.LocalTransform.Translation, drawer.GetLocalTransform(open, 0).Translation);
        Assert.True(drawer.GetLocalTransform(open, open.Duration).Translation.Z > drawer.LocalTransform.Translation.Z + .2f);
        // The closing clip ends with the drawer out, just as the opening one does, so playing it
        // forwards to its end does not leave the drawer shut.
        Assert.Equal(drawer.GetLocalTransform(open, open.Duration), drawer.GetLocalTransform(close, close.Duration));
        // The handle is a child of the root and not of the drawer, so it needs a channel of its
        // own to move along.
        Assert.NotEmpty(open.FindChannels(package.Node("cekmece_1_kulp")));
    }
}
