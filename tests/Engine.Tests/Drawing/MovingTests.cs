/*
 * Checks that pictures drawn while something moves agree with what a scene at rest would show.
 * Stage.Draw gives the picture at rest, while DrawOnce makes a single picture after a short time,
 * which Drawer.Read then fetches. The tests therefore settle the scene first, change it in small
 * steps with DrawOnce, and read the result before calling Draw again. Several share Furnish, which
 * sets the camera, the sun and a patterned room and returns the box to be moved.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

/// <summary>What is seen while things move before a camera that stands still.</summary>
public class MovingTests
{
    /// <summary>
    /// In both colours red and green are about 100 or more apart, so a margin of 40 tells them from
    /// each other even when light changes them.
    /// </summary>
    const uint Green = 0x40A060,
        Red = 0xC04030;

    /// <summary>A lit floor and wall with patterns on them, and a box on the floor.</summary>
    static SceneObject Furnish(Stage stage)
    {
        stage.Camera.Parallel = false;
        stage.Camera.Object.LocalPosition = new Vector3(0, 3, -9);
        stage.Camera.Object.LocalAngles = new Vector3(15, 0, 0);
        stage.World.Add(new SceneObject("Sun", new Sun { Shadows = true }) { LocalAngles = new Vector3(50, 30, 0) });
        var pixels = new byte[64 * 64 * 4];
        // Here i counts bytes: i / 4 is the pixel and i / 256 the row of 64 pixels. Byte 260 is in
        // pixel 65 of row 1 and gets 2 * 20 + 20 = 60. The largest sum is 200, so nothing
        // overflows, and the fine pattern makes shifted pixels show up.
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = i % 4 == 3 ? (byte)255 : (byte)(i / 4 % 7 * 20 + i / 256 % 5 * 20);
        var pattern = new Material("pattern") { Picture = new Texture(64, 64, pixels) };
        var floor = stage.Add(Stage.Square(8), pattern);
        floor.LocalAngles = new Vector3(90, 0, 0);
        stage.Add(Stage.Square(8), pattern, new Vector3(0, 0, 6));
        return stage.Add(Stage.Square(0.5f), new Material("box") { Colour = Colour.Hex(Red) }, new Vector3(-2, 0.5f, 0));
    }

    [Fact]
    public void Away_from_a_thing_that_moves_no_pixel_differs_from_the_picture_at_rest() =>
        Stage.Act(stage =>
        {
            var box = Furnish(stage);
            var rest = stage.Draw();
            for (var i = 0; i < 8; i++)
            {
                box.LocalPosition += new Vector3(0.05f, 0, 0);
                // Eight steps carry the box 0.4 units to the right, from x = -2 to -1.6.
                Assert.True(stage.DrawOnce(0.02));
            }
            var moving = stage.Drawer.Read(0, Stage.Size, Stage.Size);
            var seen = stage.Camera.WorldToScreen(box.Position) / Stage.Size;
            var (r, g, _, _) = moving.At(seen.X, seen.Y);
            Assert.True(r > g + 40, "The box is not seen where it stands now.");
            var differing = 0;
            for (var y = 0; y < Stage.Size; y++)
            for (var x = 0; x < Stage.Size; x++)
            {
                // Pixels start with the top row, but WorldToScreen counts from the bottom, which
                // is why y is turned round below.
                var i = (y * Stage.Size + x) * 4;
                var most = 0;
                for (var channel = 0; channel < 4; channel++)
                    most = Math.Max(most, Math.Abs(rest.Pixels[i + channel] - moving.Pixels[i + channel]));
                if (most == 0)
                    continue;
                differing++;
                // What it hid was drawn again, which the eye cannot tell.
                var far = MathF.Max(MathF.Abs((x + 0.5f) / Stage.Size - seen.X), MathF.Abs(1 - (y + 0.5f) / Stage.Size - seen.Y));
                // Close to the box anything may differ. Further away a difference of at most 2 is
                // allowed, and only in the left 65 hundredths, the side on which the box moves.
                Assert.True(
                    far < 0.2f || x < Stage.Size * 0.65f && most <= 2,
                    $"A pixel far from the box differs by {most}, at {x}, {y}, with the box at {seen * Stage.Size}."
                );
            }
            // Too few differences would mean that the box has hardly moved in the picture, too
            // many that far more than its surroundings changed.
            Assert.InRange(differing, 50, Stage.Size * Stage.Size / 4);
        });

    [Fact]
    public void What_is_bright_glows_in_every_picture_of_a_turn_whatever_the_windows_size() =>
        Stage.Act(stage =>
        {
            // On black, light above the square can only come from its glow.
            stage.Camera.Background = Colour.Black;
            stage.Camera.Bloom = true;
            stage.Add(Stage.Square(0.5f), Stage.Plain(0xFFFFFF));
            stage.Draw();
            for (var i = 0; i < 8; i++)
            {
                // The tiny step makes each picture a new one without moving the square noticeably.
                stage.Camera.Object.LocalPosition += new Vector3(0.001f, 0, 0);
                // The first four pictures keep the full size; after that the window shrinks to 4,
                // 5, 6 and 7 pixels less, so even and odd sizes both occur while the size keeps
                // changing.
                var size = i < 4 ? Stage.Size : Stage.Size - i;
                stage.DrawOnce(0.02, size);
                // The lower limit asks for a glow, and the upper one makes sure that the white
                // square itself is not being read.
                Assert.InRange(stage.Drawer.Read(0, size, size).Light(0.5f, 0.8f), 20, 400);
            }
        });

    [Fact]
    public void What_else_changes_while_a_thing_moves_is_seen_at_once() =>
        Stage.Act(stage =>
        {
            var box = Furnish(stage);
            var sign = stage.Add(Stage.Square(0.6f), Stage.Plain(Green), new Vector3(2.5f, 2.5f, 3));
            stage.Draw();
            var place = stage.Camera.WorldToScreen(sign.Position) / Stage.Size;
            // Every picture needs something in motion, so the box takes a step each time. Seen
            // calls this as well, so each reading moves the scene on by one picture.
            void Move()
            {
                box.LocalPosition += new Vector3(0.05f, 0, 0);
                stage.DrawOnce(0.02);
            }
            Texture Seen()
            {
                Move();
                return stage.Drawer.Read(0, Stage.Size, Stage.Size);
            }

            // One step first, so that the sign is checked in a picture that follows another moving
            // one.
            Move();
            Seen().IsAt(Green, place.X, place.Y);
            // Another thing changes its colour, steps aside, and goes.
            sign.Need<MeshRenderer>().SharedMaterials = [Stage.Plain(Red)];
            Seen().IsAt(Red, place.X, place.Y);
            sign.LocalPosition += new Vector3(0, -1.5f, 0);
            // The new place is worked out after the step aside, while place keeps the old one,
            // which has to be empty now.
            var moved = stage.Camera.WorldToScreen(sign.Position) / Stage.Size;
            Seen().IsAt(Red, moved.X, moved.Y);
            Assert.NotEqual(Seen().At(moved.X, moved.Y), Seen().At(place.X, place.Y));
            sign.Shown = false;
            Assert.NotEqual((0xC0, 0x40, 0x30, 255), Seen().At(moved.X, moved.Y));
            // The light and the camera concern all of the picture.
            var before = Seen().Light(0.9f, 0.1f);
            stage.World.Find("Sun")!.Need<Sun>().Intensity = 0;
            Assert.True(Seen().Light(0.9f, 0.1f) < before - 20, "It is as bright as with the sun.");
        });

    [Fact]
    public void A_wall_keeps_the_sun_out_while_its_opening_moves() =>
        Stage.Act(stage =>
        {
            Furnish(stage);
            // The light now goes towards -z and throws the wall's shadow to the camera's side,
            // where it can be seen.
            stage.World.Find("Sun")!.LocalAngles = new Vector3(50, 180, 0);
            var wall = stage.Add(Stage.Square(1), new Material("wall"), new Vector3(0, 1, -3));
            // A ray that ends 0.8 units before the wall passes it at a height of 0.8 * tan 50 =
            // 0.95, close to the wall's middle, so the slight shrinking below cannot bring sun to
            // this place.
            var shadow = stage.Camera.WorldToScreen(new Vector3(0, 0, -3.8f)) / Stage.Size;
            int Seen() => stage.Drawer.Read(0, Stage.Size, Stage.Size).Light(shadow.X, shadow.Y);
            stage.Draw();
            var shaded = Seen();
            for (var i = 1; i < 5; i++)
            {
                // Every picture gets a new mesh, one hundredth smaller than the last, so it is the
                // shape that changes and not the position.
                wall.Need<MeshRenderer>().Mesh = Stage.Square(1 - i * 0.01f);
                stage.DrawOnce(0.02);
            }
            var moving = Seen();
            wall.Shown = false;
            stage.Draw();
            // Moving pictures have less dark corners.
            Assert.True(moving - shaded < Seen() - moving, $"{Seen()} without the wall, {shaded} behind it, {moving} while it changes.");
        });

    [Fact]
    public void The_floor_is_as_light_as_beside_it_where_a_thing_has_just_stood() =>
        Stage.Act(stage =>
        {
            Furnish(stage);
            // Without the sun only the softer darkening near things is left to compare.
            stage.World.Find("Sun")!.Need<Sun>().Intensity = 0;
            var table = new SceneObject("table");
            stage.World.Add(table);
            table.LocalScale = new Vector3(2, 1.5f, 2);
            // Four boards stand around (0, 0, 1) at quarter turns, and the fifth lies on top of
            // them. They become children of the table, so moving it moves them all.
            for (var side = 0; side < 5; side++)
            {
                var board = stage.Add(
                    Stage.Square(1),
                    new Material("table"),
                    side == 4
                        ? new Vector3(0, 1, 1)
                        : new Vector3(0, 0, 1)
                            + Vector3.Transform(-Vector3.UnitZ, Quaternion.CreateFromAxisAngle(Vector3.UnitY, side * MathF.PI / 2))
                );
                board.LocalAngles = side == 4 ? new Vector3(90, 0, 0) : new Vector3(0, side * 90, 0);
                table.Children.Add(board);
            }
            var place = stage.Camera.WorldToScreen(new Vector3(0, 0, 1)) / Stage.Size;
            int Seen() => stage.Drawer.Read(0, Stage.Size, Stage.Size).Light(place.X, place.Y);
            stage.Draw();
            for (var i = 0; i < 4; i++)
            {
                // Four steps add up to 4.8 units, enough to clear the place that the table
                // covered.
                table.LocalPosition += new Vector3(1.2f, 0, 0);
                stage.DrawOnce(0.02);
            }
            // This has to be read before Draw brings the picture to rest, because the two are what
            // is compared: darkness left behind by the table would show as a difference of more
            // than six hundredths.
            var before = Seen();
            stage.Draw();
            Assert.InRange(before, Seen() * 0.94f, Seen() * 1.06f);
        });

    [Fact]
    public void Whatever_comes_goes_and_changes_in_any_order_is_seen_as_it_is() =>
        Stage.Act(stage =>
        {
            const int Side = 4;
            stage.Camera.Parallel = false;
            stage.Camera.Object.LocalPosition = new Vector3(0, 0, -9);
            stage.World.Add(new SceneObject("Sun", new Sun { Shadows = true }) { LocalAngles = new Vector3(50, 30, 0) });
            stage.Add(Stage.Square(8), new Material("wall"), new Vector3(0, 0, 6));
            // Lays the 16 spots out in rows of four, 1.4 units apart around the middle. Spot 6 is
            // column 2 of row 1 and so lies at (0.7, -0.7).
            static Vector3 PlaceOf(int spot) => new(spot % Side * 1.4f - 2.1f, spot / Side * 1.4f - 2.1f, 0);
            var signs = new (SceneObject Object, bool IsGreen)?[Side * Side];
            // The fixed seed repeats the same steps in every run on the same random generator, so
            // a step named in a failure can be found again.
            var random = new Random(7);
            for (var step = 0; step < 120; step++)
            {
                // An empty first spot gets a new sign. A taken one sends its sign to the second
                // spot if that is free; otherwise the sign changes colour if the drawn one
                // differs, or else is hidden and its spot freed. Both numbers may be the same,
                // which then counts as taken.
                var (from, to, green) = (random.Next(signs.Length), random.Next(signs.Length), random.Next(2) == 0);
                if (signs[from] is not { } sign)
                    signs[from] = (stage.Add(Stage.Square(0.5f), Stage.Plain(green ? Green : Red), PlaceOf(from)), green);
                else if (signs[to] is null)
                {
                    sign.Object.LocalPosition = PlaceOf(to);
                    (signs[from], signs[to]) = (null, sign);
                }
                else if (green != sign.IsGreen)
                {
                    sign.Object.Need<MeshRenderer>().SharedMaterials = [Stage.Plain(green ? Green : Red)];
                    signs[from] = (sign.Object, green);
                }
                else
                {
                    sign.Object.Shown = false;
                    signs[from] = null;
                }
                // Now and then the picture gets to rest, or on the way there.
                if (random.Next(12) == 0)
                    stage.Draw();
                // Makes one to three pictures, so there is always a fresh one to read. About one
                // in four follows a long pause of 0.4 instead of 0.02.
                for (var i = random.Next(3); i >= 0; i--)
                    stage.DrawOnce(random.Next(4) == 0 ? 0.4 : 0.02);
                var picture = stage.Drawer.Read(0, Stage.Size, Stage.Size);
                // All spots are checked and not only the changed ones, since a wrong picture may
                // show where a sign used to be. Empty ones must lean to neither colour.
                for (var spot = 0; spot < signs.Length; spot++)
                {
                    var seen = stage.Camera.WorldToScreen(PlaceOf(spot)) / Stage.Size;
                    var (r, g, _, _) = picture.At(seen.X, seen.Y);
                    Assert.True(
                        signs[spot]?.IsGreen switch
                        {
                            true => g > r + 40,
                            false => r > g + 40,
                            null => Math.Abs(r - g) < 40,
                        },
                        $"Step {step}, spot {spot}: {r}, {g}."
                    );
                }
            }
        });

    /// <summary>Something lies before the thing that moves, or shows it a second time.</summary>
    [Theory]
    [InlineData("glass")]
    [InlineData("mirror")]
    public void What_moves_is_seen_through_others_as_at_rest(string other) =>
        Stage.Act(stage =>
        {
            stage.Camera.ParallelSize = 2;
            // Four steps of 0.2 bring the thing to (0.8, 0.2). In a view four units wide that is
            // 0.5 + 0.8 / 4 = 0.7 across and 0.55 up. It reaches only 0.4 to each side, so this
            // place is free at first.
            var thing = stage.Add(Stage.Square(0.4f), Stage.Plain(Red), new Vector3(0, 0.2f, 0));
            var (x, y) = (0.7f, 0.55f);
            if (other == "glass")
                stage.Add(
                    Stage.Square(),
                    new Material("glass", "Unlit/Transparent") { Colour = Colour.Hex(Green) with { A = 0.5f } },
                    new Vector3(0, 0, -1)
                );
            if (other == "mirror")
            {
                var mirror = new Material("mirror");
                mirror.Set("_Metallic", 1);
                mirror.Set("_Glossiness", 1);
                // Rays have to spread to meet a thing beside the camera by way of the mirror.
                stage.Camera.Parallel = false;
                stage.Add(Stage.Square(2), mirror);
                // Behind the camera and to the right, facing the mirror.
                thing.LocalPosition = new Vector3(2, 0, -6);
                thing.LocalAngles = new Vector3(0, 180, 0);
                thing.LocalScale = new Vector3(2);
                (x, y) = (0.8f, 0.5f);
            }
            var before = stage.Draw().At(x, y);
            for (var i = 0; i < 4; i++)
            {
                thing.LocalPosition += new Vector3(0.2f, 0, 0);
                stage.DrawOnce(0.02);
            }
            // The moving picture must be fetched first, as the next Draw replaces it with the one
            // at rest.
            var moving = stage.Drawer.Read(0, Stage.Size, Stage.Size).At(x, y);
            var (r, g, b, _) = stage.Draw().At(x, y);
            // Without a clear change between the two pictures at rest, the comparison below would
            // hold even if the thing never came into view.
            Assert.True(Math.Abs(r - before.R) + Math.Abs(g - before.G) > 30, $"It has not come there: {before} {(r, g, b)}.");
            Assert.True(
                Math.Abs(r - moving.R) <= 3 && Math.Abs(g - moving.G) <= 3 && Math.Abs(b - moving.B) <= 3,
                $"{moving} instead of {(r, g, b)}."
            );
        });
}
