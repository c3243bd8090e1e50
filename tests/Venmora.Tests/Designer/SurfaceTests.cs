/*
 * Tests how looks are put on walls and floors, recorded, undone and rebuilt, against a demo server
 * shared by the tests of the class. Each test makes its own Furnisher, gets looks with Fetch and
 * hands them to Surfaces. The assertions read two things from a surface: the material it wears and
 * its MaterialChanged record, which must agree and from which the look can be rebuilt. Fetching
 * and restoring go on over several frames, so both are waited for with Until before a result is
 * read.
 */
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

public sealed class SurfaceTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Runs the visitor's frames until the request is done. The look is handed on unchecked, so a
    /// request that ends without one gives null here in spite of the return type.
    /// </summary>
    internal static SurfaceLook Fetch(Furnisher user, string code, string? finish = null)
    {
        var request = new SurfaceLookRequest(code, finish);
        user.Visitor.Until(() => request.Done);
        return request.Look!;
    }

    static Material Worn(SceneObject surface) => surface.Need<MeshRenderer>().SharedMaterials[0];

    /// <summary>
    /// Compares by value, because a restored surface need not wear the same Material instance. The
    /// entries are sorted by key first, so the order in which they were set does not matter.
    /// </summary>
    static void AssertLooksLike(SceneObject expected, SceneObject surface)
    {
        var (a, b) = (Worn(expected), Worn(surface));
        Assert.Equal((a.Name, a.Shader), (b.Name, b.Shader));
        Assert.Equal(a.Numbers.OrderBy(number => number.Key), b.Numbers.OrderBy(number => number.Key));
        Assert.Equal(a.Colours.OrderBy(colour => colour.Key), b.Colours.OrderBy(colour => colour.Key));
        // Textures count as equal when their sizes are, not their pixels. An empty slot gives null
        // for width and height and so matches only another empty one.
        static object Place(KeyValuePair<string, TextureSlot> slot) =>
            (slot.Key, slot.Value.Scale, slot.Value.Offset, slot.Value.Texture?.Width, slot.Value.Texture?.Height);
        Assert.Equal(a.Textures.OrderBy(slot => slot.Key).Select(Place), b.Textures.OrderBy(slot => slot.Key).Select(Place));
    }

    [Fact]
    public void Taken_back_surfaces_that_looked_alike_have_their_own_records_again()
    {
        using var user = new Furnisher(demo);
        SceneObject[] walls = [.. Enumerable.Range(0, 4).Select(user.Room.GetWallByIndex)];
        var (walnut, sage) = (Fetch(user, $"Designer_{Article.WalnutPanel}"), Fetch(user, Article.SagePanel));
        // Wall 0 stays as it was. The other three get the same walnut look and differ only in the
        // finish that goes into the record.
        foreach (var (wall, finish) in walls.Skip(1).Zip((string?[])[null, "mat", "mat"]))
            Surfaces.ApplyTexture(wall, walnut with { Finish = finish });
        (string?, string?, Material)[] Records() =>
            [.. walls.Select(wall => (wall.Get<MaterialChanged>()?.materialURL, wall.Get<MaterialChanged>()?.normalMapName, Worn(wall)))];
        var before = Records();
        // Walls 2 and 3 share one record, while wall 0 and wall 1 have their own: three different
        // ones among four.
        Assert.Equal(3, before.Distinct().Count());

        // Made before the walls change, since Undo has to lead back to this state.
        var step = new AddMaterialCommand(user.Room, walls);
        foreach (var wall in walls)
            Surfaces.ApplyTexture(wall, sage);
        step.Undo();
        Assert.Equal(before, Records());
        step.Redo();
        // Redo has to bring a look that was put on only after the command was made, and the same
        // one on all four walls.
        Assert.Equal((Article.SagePanel, null, sage.Material), Assert.Single(Records().Distinct()));
    }

    [Fact]
    public void Put_back_from_its_record_a_surface_looks_the_same()
    {
        using var user = new Furnisher(demo);
        var (wall, other, floor) = (user.Room.GetWallByIndex(0), user.Room.GetWallByIndex(1), user.Room.floor!);
        // Taken while the wall is still untouched. Check goes back to it each time, so that a look
        // left by the previous round cannot pass for a restored one.
        var plain = new SurfaceState(other);
        // Changes one wall, gives the other nothing but a copy of the record, and expects Restore
        // to arrive at the same look. The changes add up on the first wall from call to call, so
        // the turn below acts on the tiled sage panel.
        void Check(Action<SceneObject> change)
        {
            change(wall);
            plain.Give(other);
            other.Add(new MaterialChanged()).TakeFrom(wall.Need<MaterialChanged>());
            var missing = 0;
            var restoring = user.Gui.Run(Surfaces.Restore(other, () => missing++));
            user.Visitor.Until(() => restoring.Done);
            Assert.Equal(0, missing);
            AssertLooksLike(wall, other);
        }

        Check(surface => Surfaces.ApplyTexture(surface, Fetch(user, $"Designer_{Article.WalnutPanel}", "ahşap")));
        Check(surface =>
            Surfaces.ApplyTexture(surface, Fetch(user, Article.SagePanel, "high gloss düz"), tiling: 2.5f, offset: new Vector2(0.25f, 0))
        );
        Assert.Equal(0.8f, Worn(wall).GetNumber("_EnvReflectionStrength"), 3);
        Check(surface => Surfaces.Turn(surface));
        Check(surface => Surfaces.Paint(surface, Colour.Hex(0x0780FF)));
        // Painting must clear what the earlier steps left in the record: texture, finish and the
        // quarter turn. The colour is kept as decimal text, so 0x07, 0x80 and 0xFF become 7, 128
        // and 255.
        var record = wall.Need<MaterialChanged>();
        Assert.Equal(
            ("7", "128", "255", null, null, 0),
            (
                record.colorStringRed,
                record.colorStringGreen,
                record.colorStringBlue,
                record.materialURL,
                record.normalMapName,
                record.QuarterTurns
            )
        );

        // The floor that every room has is not in any package.
        Surfaces.Turn(floor);
        Assert.Equal(("Yatak04", 1), (floor.Need<MaterialChanged>().materialURL, floor.Need<MaterialChanged>().QuarterTurns));
    }

    [Fact]
    public void Whoever_turns_the_floor_and_goes_back_at_once_takes_that_back()
    {
        using var user = new Furnisher(demo);
        var (floor, history) = (user.Room.floor!, user.Gui.Bench.History);
        var before = Worn(floor);
        user.Gui.Floor.RotateFloor();
        history.Undo();
        // No frame has passed between turning and undoing. Anything the turn left for later would
        // show up in these two, either on the floor or as a lost redo.
        user.Visitor.Frames(2);
        Assert.Equal((before, true), (Worn(floor), history.CanRedo));
        history.Redo();
        Assert.Equal(1, floor.Need<MaterialChanged>().QuarterTurns);
    }

    [Fact]
    public void What_came_last_counts_also_after_the_wall_was_moved()
    {
        using var user = new Furnisher(demo);
        Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), Fetch(user, Article.WalnutPanel));
        Surfaces.ApplyTexture(user.Room.GetWallByIndex(1), Fetch(user, Article.WalnutPanel));
        Surfaces.Paint(user.Room.GetWallByIndex(1), Colour.Black);
        Surfaces.Paint(user.Room.GetWallByIndex(2), Colour.Black);
        Surfaces.ApplyTexture(user.Room.GetWallByIndex(2), Fetch(user, $"Designer_{Article.WalnutPanel}", "mat"));
        // Moves every corner outwards by a tenth. The walls are asked for again by index
        // afterwards, as the records have to be found on whatever walls the room has then.
        user.Room.wallSet = [.. user.Room.Corners.Select(corner => corner * 1.1f)];
        var marks = Enumerable.Range(0, 3).Select(i => user.Room.GetWallByIndex(i).Need<MaterialChanged>()).ToList();
        // Paint and texture displace each other: wall 1 was painted last and keeps only its
        // colour, wall 2 was textured last and keeps only texture and finish.
        Assert.Equal(
            [(Article.WalnutPanel, null, null), (null, null, "0"), ($"Designer_{Article.WalnutPanel}", "mat", null)],
            marks.Select(mark => (mark.materialURL, mark.normalMapName, mark.colorStringRed))
        );
    }

    [Fact]
    public void What_cannot_be_fetched_stays_in_the_record_and_the_old_look_on_the_surface()
    {
        using var user = new Furnisher(demo);
        var wall = user.Room.GetWallByIndex(0);
        var before = Worn(wall);
        wall.Add(
            new MaterialChanged
            {
                materialURL = "kayip_doku",
                normalMapName = "mat",
                Changed = true,
            }
        );
        var missing = 0;
        // The callback has to come once for the missing texture, and neither the record nor the
        // worn material may be changed by the failure.
        var restoring = user.Gui.Run(Surfaces.Restore(wall, () => missing++));
        user.Visitor.Until(() => restoring.Done);
        Assert.Equal((1, before, "kayip_doku"), (missing, Worn(wall), wall.Need<MaterialChanged>().materialURL));
    }
}
