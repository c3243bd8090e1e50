/*
 * Draws small scenes and checks the colours that come out, along with what the drawer holds, what
 * it counts as missing and when it draws at all. Each test gets a new Stage with its own world,
 * but the window and the drawer behind it are shared, so memory is compared with an earlier
 * reading and changed OpenGL state matters to later tests. Stage.Draw repeats until the picture is
 * finished; tests about a single step use DrawOnce and, where they need its pixels, Drawer.Read.
 */
using System.Buffers.Binary;
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Tests.Drawing;

public class PictureTests
{
    const uint Background = 0x204060,
        Green = 0x40A060,
        Pale = 0xF1EDE6;

    /// <summary>
    /// One negative side turns the order of the corners on the screen round, two turn it back. What
    /// is seen must depend on the mesh's own order alone, so mirroring never changes the expected
    /// result.
    /// </summary>
    [Theory]
    [InlineData(false, 1, 1, true)]
    [InlineData(true, 1, 1, false)]
    [InlineData(false, -1, 1, true)]
    [InlineData(true, -1, 1, false)]
    [InlineData(false, -1, -1, true)]
    public void Only_triangles_that_run_clockwise_are_seen_also_on_mirrored_objects(bool turned, float width, float height, bool seen) =>
        Stage.Act(stage =>
        {
            var mesh = Stage.Square();
            // The same two triangles with their last two corners swapped: 0, 1, 2 becomes 0, 2, 1,
            // which runs the other way round.
            if (turned)
                mesh.Parts =
                [
                    [0, 2, 1, 0, 3, 2],
                ];
            stage.Add(mesh, Stage.Plain(Green)).LocalScale = new Vector3(width, height, 1);
            stage.Draw().IsAt(seen ? Green : Background, 0.4f, 0.6f);
        });

    [Fact]
    public void The_edges_of_a_walls_openings_go_with_its_face_when_it_is_seen_from_behind() =>
        Stage.Act(stage =>
        {
            var edge = Stage.Square();
            // The reversed triangles face away from the camera until the half turn below brings
            // them round, so they are seen although the object's front is turned away.
            edge.Parts =
            [
                [.. edge.Parts[0].Reverse()],
            ];
            var wall = stage.Add(edge, Stage.Plain(0xC08040));
            wall.LocalAngles = new Vector3(0, 180, 0);
            stage.Draw().IsAt(0xC08040, 0.5f, 0.5f);
            // With this set, the side of the object decides as well: its front points away, so
            // even triangles that face the camera vanish.
            wall.Need<MeshRenderer>().OnlyFromFront = true;
            stage.Draw().IsAt(0x204060, 0.5f, 0.5f);
        });

    [Fact]
    public void Unlit_and_background_colours_are_shown_as_they_are() =>
        Stage.Act(stage =>
        {
            stage.Camera.Background = Colour.Hex(Pale);
            stage.Add(Stage.Square(0.5f), Stage.Plain(0xFBF9F5));
            var picture = stage.Draw();
            picture.IsAt(Pale, 0.1f, 0.1f);
            picture.IsAt(0xFBF9F5, 0.5f, 0.5f);
        });

    [Fact]
    public void A_marked_thing_has_a_line_round_it_that_kept_pictures_do_not_show() =>
        Stage.Act(stage =>
        {
            var marked = stage.Add(Stage.Square(0.5f), Stage.Plain(Green));
            // Nearer to the camera and covering pixels 48 to 96, so it hides the right half of the
            // marked square. Red at pixel 73 shows that the line is laid over things in front as
            // well.
            stage.Add(Stage.Square(0.5f), Stage.Plain(Pale), new Vector3(0.5f, 0, -1));
            marked.Need<MeshRenderer>().Outline = Colour.Hex(0xFF0000);
            var picture = stage.Draw();
            // The square reaches from 24 to 72 of 96 pixels.
            float Pixel(float x) => (x + 0.5f) / Stage.Size;
            // From the outside inwards come background at 18, a white rim at 21, the red line at
            // 22 and the square itself from 24.
            picture.IsAt(Background, Pixel(18), 0.5f);
            picture.IsAt(0xFFFFFF, Pixel(21), 0.5f);
            picture.IsAt(0xFF0000, Pixel(22), 0.5f);
            picture.IsAt(Green, Pixel(25), 0.5f);
            picture.IsAt(0xFF0000, Pixel(73), 0.5f);
            stage.Camera.DrawToPicture(Stage.Size, Stage.Size).IsAt(Background, Pixel(22), 0.5f);
            // It leaves nothing behind when it moves.
            marked.LocalPosition = new Vector3(0.25f, 0, 0);
            picture = stage.Draw();
            // A quarter of a unit is 12 pixels, so the red line goes from 22 to 34 and the white
            // rim from 21 to 33. The pixels 18 to 32 must hold neither the old line nor the new
            // one.
            picture.IsAt(0xFF0000, Pixel(34), 0.5f);
            for (var x = 18; x < 33; x++)
                picture.IsAt(Background, Pixel(x), 0.5f);
            marked.Need<MeshRenderer>().Outline = Colour.Clear;
            stage.Draw().IsAt(Background, Pixel(34), 0.5f);
        });

    [Fact]
    public void An_outline_keeps_to_the_part_that_is_drawn_anew() =>
        Stage.Act(stage =>
        {
            stage.Add(Stage.Square(0.5f), Stage.Plain(Green)).Need<MeshRenderer>().Outline = Colour.Hex(0xFF0000);
            // The picture must be finished first, because the window is then blackened and only
            // Show puts anything back into it.
            stage.Draw();
            var gl = stage.Window.Gl;
            gl.ClearColor(0, 0, 0, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit);
            gl.Enable(EnableCap.ScissorTest);
            gl.Scissor(0, 0, Stage.Size / 2, Stage.Size);
            stage.Drawer.Show(0);
            var clips = gl.IsEnabled(EnableCap.ScissorTest);
            // Clipping is switched off before anything is checked: a failed check leaves the test
            // at once, and the window is used by the tests that follow.
            gl.Disable(EnableCap.ScissorTest);
            Assert.True(clips);
            var picture = stage.Drawer.Read(0, Stage.Size, Stage.Size);
            picture.IsAt(0xFF0000, 22.5f / Stage.Size, 0.5f);
            // Black means untouched: the line on the right side lies outside the left 48 pixels
            // that may be drawn.
            picture.IsAt(0x000000, 73.5f / Stage.Size, 0.5f);
        });

    [Fact]
    public void Pictures_stand_upright_on_surfaces() =>
        Stage.Act(stage =>
        {
            var pixels = new byte[16 * 16 * 4];
            for (var y = 0; y < 16; y++)
            for (var x = 0; x < 16; x++)
            {
                // The first row of pixels is the top one, so red and green must come out above
                // blue and white.
                uint colour =
                    y < 8
                        ? x < 8
                            ? 0xFF0000FF
                            : 0x00FF00FF
                        : x < 8
                            ? 0x0000FFFF
                            : 0xFFFFFFFF;
                // Big-endian order puts red in the first byte and opacity in the last: 0xFF0000FF
                // becomes 255, 0, 0, 255.
                BinaryPrimitives.WriteUInt32BigEndian(pixels.AsSpan((y * 16 + x) * 4), colour);
            }
            var picture = new Texture(16, 16, pixels);
            stage.Add(Stage.Square(), new Material("picture", "Unlit") { Picture = picture });
            var drawn = stage.Draw();
            drawn.IsAt(0xFF0000, 0.25f, 0.75f);
            drawn.IsAt(0x00FF00, 0.75f, 0.75f);
            drawn.IsAt(0x0000FF, 0.25f, 0.25f);
            drawn.IsAt(0xFFFFFF, 0.75f, 0.25f);
        });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Things_are_drawn_where_the_camera_says_they_are_seen(bool parallel) =>
        Stage.Act(stage =>
        {
            stage.Camera.Parallel = parallel;
            stage.Camera.Object.LocalAngles = new Vector3(10, -15, 0);
            // A viewport that starts a quarter to the right and is not square, with a tilted
            // camera, makes WorldToScreen and the drawing agree only if both take all of this into
            // account.
            stage.Camera.Viewport = new Vector4(0.25f, 0, 0.75f, 1);
            var place = new Vector3(-0.6f, -0.9f, 0);
            // About four pixels to each side of its middle with the parallel camera, so a small
            // disagreement already misses it.
            stage.Add(Stage.Square(0.08f), Stage.Plain(Green), place);
            var seen = stage.Camera.WorldToScreen(place);
            stage.Draw().IsAt(Green, seen.X / Stage.Size, seen.Y / Stage.Size);
        });

    [Fact]
    public void Layers_that_a_camera_leaves_out_and_hidden_objects_are_not_drawn() =>
        Stage.Act(stage =>
        {
            var thing = stage.Add(Stage.Square(), Stage.Plain(Green));
            stage.Draw().IsAt(Green, 0.5f, 0.5f);
            thing.Layer = 5;
            // Layers holds one bit for each layer. This value lacks only bit 5, and -1 below has
            // all of them, so that the second check rests on Shown alone.
            stage.Camera.Layers = ~(1 << 5);
            stage.Draw().IsAt(Background, 0.5f, 0.5f);
            stage.Camera.Layers = -1;
            thing.Shown = false;
            stage.Draw().IsAt(Background, 0.5f, 0.5f);
        });

    [Fact]
    public void A_changed_material_mesh_texture_or_tint_shows_at_once() =>
        Stage.Act(stage =>
        {
            var texture = new Texture(1, 1, [255, 0, 0, 255]);
            var material = new Material("m", "Unlit") { Picture = texture };
            var thing = stage.Add(Stage.Square(), material);
            stage.Draw().IsAt(0xFF0000, 0.5f, 0.5f);

            texture.Pixels[1] = 255;
            // Writing a byte into the array passes no setter, so Changed has to announce it. The
            // colour, tint and mesh positions below are assigned and need no such call.
            texture.Changed();
            stage.Draw().IsAt(0xFFFF00, 0.5f, 0.5f);

            material.Colour = Colour.Hex(0x00FF00);
            stage.Draw().IsAt(0x00FF00, 0.5f, 0.5f);

            thing.Need<MeshRenderer>().Tint = Colour.Hex(0x0000FF);
            // Blue multiplied by the yellow picture or the green material would be black, so pure
            // blue means that the tint takes the place of both.
            stage.Draw().IsAt(0x0000FF, 0.5f, 0.5f);

            var mesh = thing.Need<MeshRenderer>().Mesh!;
            // The square shrinks to a fifth and ends at 0.4 of the picture, which leaves 0.2 to
            // the background.
            mesh.Positions = [.. mesh.Positions.Select(corner => corner * 0.2f)];
            stage.Draw().IsAt(Background, 0.2f, 0.2f);
        });

    [Fact]
    public void What_can_be_seen_through_is_laid_over_what_lies_behind_from_far_to_near() =>
        Stage.Act(stage =>
        {
            Material Glass(uint colour) => new("glass", "Unlit/Transparent") { Colour = Colour.Hex(colour, 0.5f) };
            // Added nearest first.
            stage.Add(Stage.Square(), Glass(0xFF0000), new Vector3(0, 0, -2));
            stage.Add(Stage.Square(), Glass(0x0000FF), new Vector3(0, 0, -1));
            stage.Add(Stage.Square(), Stage.Plain(0x000000));
            var (red, _, blue, _) = stage.Draw().At(0.5f, 0.5f);
            // Half blue over black gives about 128, and half red over that leaves red 128 and blue
            // 64. Laid in the order of adding, the two would change places and the check would
            // fail.
            Assert.True(red > blue + 30 && blue > 60, $"red {red}, blue {blue}");
        });

    [Fact]
    public void Whatever_state_others_left_behind_the_picture_is_the_same() =>
        Stage.Act(stage =>
        {
            stage.Add(Stage.Square(0.5f), Stage.Plain(Green));
            var gl = stage.Window.Gl;
            // Each of these settings could spoil or suppress the picture if the drawer relied on
            // what it finds: a clip of one pixel, masks that block writing, tests that never pass,
            // the opposite front side.
            gl.Enable(EnableCap.ScissorTest);
            gl.Scissor(0, 0, 1, 1);
            gl.Enable(EnableCap.Blend);
            gl.BlendFunc(BlendingFactor.Zero, BlendingFactor.Zero);
            gl.Enable(EnableCap.StencilTest);
            gl.StencilFunc(StencilFunction.Never, 1, 1);
            gl.ColorMask(false, false, false, false);
            gl.DepthMask(false);
            gl.DepthFunc(DepthFunction.Never);
            gl.FrontFace(FrontFaceDirection.Ccw);
            // This changes how rows are read when textures are uploaded, and a sampler bound to a
            // unit overrules the filter settings of the texture there.
            gl.PixelStore(PixelStoreParameter.UnpackRowLength, 7);
            var sampler = gl.GenSampler();
            gl.SamplerParameter(sampler, SamplerParameterI.MinFilter, (int)GLEnum.NearestMipmapNearest);
            gl.BindSampler(0, sampler);
            var picture = stage.Draw();
            picture.IsAt(Green, 0.5f, 0.5f);
            picture.IsAt(Background, 0.1f, 0.9f);
            // Deleting a sampler also unbinds it, so unit 0 is free for the tests that follow.
            gl.DeleteSampler(sampler);
        });

    [Fact]
    public void A_picture_at_rest_is_finished_and_then_costs_no_memory() =>
        Stage.Act(stage =>
        {
            for (var i = 0; i < 200; i++)
                stage.Add(
                    Stage.Square(0.1f),
                    new Material("m") { Colour = Colour.Hex((uint)i * 999) },
                    new Vector3(i % 20 / 10f - 1, i / 100f - 1, i)
                );
            stage.World.Add(new SceneObject("Sun", new Sun()));
            stage.Draw();
            // DrawOnce returns false when nothing had to be drawn. These rounds come before the
            // memory is read, so that allocations made only the first time are not counted.
            for (var i = 0; i < 3; i++)
                Assert.False(stage.DrawOnce());
            // The count covers this thread alone, which is enough because the test and the drawing
            // run on the same one.
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 10; i++)
                stage.DrawOnce();
            Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

            // Drawing a moved view takes other paths than a picture at rest, so it gets its own
            // first rounds before the second reading.
            for (var i = 0; i < 3; i++)
                Move();
            before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 10; i++)
                Move();
            Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

            void Move()
            {
                stage.Camera.Object.LocalPosition += new Vector3(0.01f, 0, 0);
                Assert.True(stage.DrawOnce(0.03));
            }
        });

    [Fact]
    public void Leaving_a_room_frees_its_place_in_the_graphics_memory() =>
        Stage.Act(stage =>
        {
            Enter(stage, 10);
            stage.Draw();
            // The drawer may still hold things from other tests, so the limits below start from
            // this reading and not from a fixed number.
            var (meshes, pictures, _) = stage.Drawer.Held;
            for (var round = 0; round < 20; round++)
            {
                // The copy lets things be destroyed while the loop goes on, without changing the
                // sequence it walks through.
                foreach (var thing in stage.World.Roots.Where(item => item.Name == "thing").ToArray())
                    thing.DestroyNow();
                Enter(stage, 10);
                stage.World.Frame(0.02);
                stage.DrawOnce();
            }
            // Whoever unpacks a picture still holds it.
            stage.Draw();
            // The first collection finds dropped objects, the wait lets their finalizers end, and
            // the second collects what those had kept alive. The drawing after that gives the
            // drawer a chance to let go.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            stage.Add(Stage.Square(), Stage.Plain(Green));
            stage.Draw();
            // Twenty rounds bring 200 new meshes and pictures. Only 10 are in use at a time, so
            // the count may exceed the first reading by no more than 12.
            Assert.InRange(stage.Drawer.Held.Meshes, 1, meshes + 12);
            Assert.InRange(stage.Drawer.Held.Pictures, 1, pictures + 12);

            static void Enter(Stage stage, int count)
            {
                for (var i = 0; i < count; i++)
                    stage.Add(Stage.Square(), new Material("m", "Unlit") { Picture = new Texture(8, 8, new byte[256]) });
            }
        });

    [Fact]
    public void What_moves_is_drawn_in_its_place_and_leaves_nothing_behind() =>
        Stage.Act(stage =>
        {
            var thing = stage.Add(Stage.Square(0.25f), Stage.Plain(Green));
            stage.Draw();
            for (var i = 0; i < 5; i++)
            {
                thing.LocalPosition = new Vector3(i * 0.1f, 0, 0);
                // One step for each move, without waiting for a finished picture, so that traces
                // of earlier places would still be there when it is read.
                stage.DrawOnce(0.01);
            }
            var picture = stage.Drawer.Read(0, Stage.Size, Stage.Size);
            // The last place is x 0.4, so the square covers 0.575 to 0.825 of the width. At 0.45
            // it stood in earlier steps and must be gone.
            picture.IsAt(Green, 0.7f, 0.5f);
            picture.IsAt(Background, 0.45f, 0.5f);
            picture.IsAt(Background, 0.95f, 0.5f);
        });

    [Fact]
    public void What_lies_wholly_behind_a_wall_is_not_drawn() =>
        Stage.Act(stage =>
        {
            stage.Camera.Parallel = false;
            var wall = stage.Add(Stage.Square(), Stage.Plain(Green));
            stage.Add(Stage.Square(0.5f), Stage.Plain(Pale), new Vector3(0, 0, 1));
            stage.Add(Stage.Square(0.5f), Stage.Plain(Pale), new Vector3(1, 0, 1));
            stage.Add(Stage.Square(0.1f), Stage.Plain(Pale), new Vector3(0, 0, -1));
            stage.DrawOnce();
            // The surfaces are counted in a list of their own, because the pixels look the same
            // whether a hidden thing was left out or painted over.
            var list = new SurfaceList();
            int Seen()
            {
                list.Gather(stage.World.Contents, Viewpoint.Of(stage.Camera, 1));
                return list.Count;
            }
            // Of the four things only the pale square straight behind the wall is left out. The
            // one at x 1 sticks out past the wall's edge, and the small one stands in front.
            Assert.Equal(3, Seen());
            wall.Need<MeshRenderer>().SharedMaterials = [new Material("glass", "Glass")];
            Assert.Equal(4, Seen());
            // From behind, the wall is not there.
            wall.Need<MeshRenderer>().SharedMaterials = [Stage.Plain(Green)];
            wall.LocalAngles = new Vector3(0, 180, 0);
            stage.DrawOnce();
            // The turned wall still counts as one of the four but no longer hides the square
            // behind it.
            Assert.Equal(4, Seen());
        });

    [Fact]
    public void Pictures_take_the_memory_that_their_size_in_the_view_needs() =>
        Stage.Act(stage =>
        {
            stage.Add(Stage.Square(), new Material("m", "Unlit") { Picture = new Texture(1024, 1024, new byte[1024 * 1024 * 4]) });
            var before = stage.Drawer.Held.Bytes;
            stage.Draw();
            // The square fills 96 pixels, so a picture of 1024 must be held at a much smaller
            // size. Four bytes a pixel and a third more for smaller copies make 5.33, so 6 leaves
            // some room.
            Assert.InRange(stage.Drawer.Held.Bytes - before, 64 * 64 * 4, 128 * 128 * 6);
            // Ten times nearer, the square is 960 pixels wide and needs the picture at its full
            // size.
            stage.Camera.ParallelSize = 0.1f;
            stage.Draw();
            Assert.InRange(stage.Drawer.Held.Bytes - before, 1024 * 1024 * 4, 1024 * 1024 * 6);
        });

    [Fact]
    public void Textures_and_a_new_places_light_are_missing_until_they_are_there() =>
        Stage.Act(stage =>
        {
            stage.Add(Stage.Square(), new Material("lit") { Colour = Colour.Hex(Green) });
            stage.Draw();
            Assert.Equal(0, stage.World.MissingFromPicture);
            stage.Add(
                Stage.Square(40),
                new Material("wide") { Picture = new Texture(64, 64, new byte[64 * 64 * 4]) },
                new Vector3(0, 0, 2)
            );
            // A single step, because Draw would go on until nothing is missing. The new square
            // brings a picture and reaches far beyond the lit scene, which makes the two that are
            // counted.
            stage.DrawOnce();
            Assert.Equal(2, stage.World.MissingFromPicture);
            stage.Draw();
            Assert.Equal(0, stage.World.MissingFromPicture);
        });

    [Fact]
    public void What_a_cover_hides_is_drawn_only_when_nothing_is_missing() =>
        Stage.Act(stage =>
        {
            // Finishing the empty scene first leaves a picture in the window that can be
            // recognised while the cover is there.
            var background = stage.Draw().At(0.5f, 0.5f);
            stage.World.ViewCover = stage.World.Add(new SceneObject("Cover"));
            var pixels = new byte[64 * 64 * 4];
            Array.Fill(pixels, byte.MaxValue);
            stage.Add(Stage.Square(), new Material("white", "Unlit") { Picture = new Texture(64, 64, pixels) });
            stage.DrawOnce();
            // After one step the white picture is still missing, so the window must keep its old
            // content and the world must say that it awaits a better view.
            Assert.Equal((true, background), (stage.World.AwaitsBetterView, stage.Drawer.Read(0, Stage.Size, Stage.Size).At(0.5f, 0.5f)));
            stage.Draw().IsAt(0xFFFFFF, 0.5f, 0.5f);
        });

    [Fact]
    public void A_picture_of_its_own_is_see_through_where_nothing_stands() =>
        Stage.Act(stage =>
        {
            // A picture of its own can be had only after the scene has been drawn once, hence the
            // Draw below.
            Assert.Throws<InvalidOperationException>(() => stage.Camera.DrawToPicture(60, 40));
            stage.Add(Stage.Square(0.5f), Stage.Plain(Green));
            stage.Draw();
            stage.Camera.Background = Colour.Clear;
            var picture = stage.Camera.DrawToPicture(60, 40);
            Assert.Equal((60, 40), (picture.Width, picture.Height));
            picture.IsAt(Green, 0.5f, 0.5f);
            Assert.Equal((255, 0), (picture.At(0.5f, 0.5f).A, picture.At(0.05f, 0.5f).A));
            // The left half of the view ends in the middle of the square.
            var half = stage.Camera.DrawToPicture(30, 60, new Vector4(0, 0, Stage.Size / 2, Stage.Size));
            // The square begins at pixel 24 of the 48 in this half, so it covers the picture from
            // 0.5 on: 0.4 is empty and 0.95 is filled.
            Assert.Equal((0, 255), (half.At(0.4f, 0.5f).A, half.At(0.95f, 0.5f).A));
        });

    [Fact]
    public void Faces_behind_an_opening_are_seen_only_from_before_it() =>
        Stage.Act(stage =>
        {
            var (inside, whole) = (Stage.Square(), Stage.Square(0.2f));
            inside.Parts =
            [
                [],
                [.. inside.Parts[0].Reverse()],
            ];
            var wall = stage.Add(inside, Stage.Plain(0xFF0000));
            stage.Add(whole, Stage.Plain(0x00FF00), new Vector3(0, 0, 1));
            wall.LocalAngles = new Vector3(0, 180, 0);
            stage.Draw().IsAt(0xFF0000, 0.5f, 0.5f);
            // Part 1 now counts as lying behind the opening. The wall is turned away from the
            // camera, so that part vanishes and the green square beyond it shows.
            inside.FirstBehind = 1;
            inside.Changed();
            stage.Draw().IsAt(0x00FF00, 0.5f, 0.5f);
        });
}
