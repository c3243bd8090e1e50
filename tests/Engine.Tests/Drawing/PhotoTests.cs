/*
 * Checks how a photo behind the scene is drawn, on walls that show it, under painted parts of a
 * mask and in windows of different proportions. Most tests build a scene inside Stage.Act, draw it
 * to the end and compare single places with the photo's two colours. The last test needs no
 * drawing: it compares WorldToScreen with where the scaled photo would put the same point.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class PhotoTests
{
    const uint Blue = 0x3060C0,
        White = 0xFFFFFF;

    /// <summary>Blue at the left, white at the right.</summary>
    static Texture Photo(int width = 64, int height = 64)
    {
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            var colour = i % width < width / 2 ? Blue : White;
            pixels[i * 4] = (byte)(colour >> 16);
            pixels[i * 4 + 1] = (byte)(colour >> 8);
            pixels[i * 4 + 2] = (byte)colour;
            pixels[i * 4 + 3] = 255;
        }
        return new Texture(width, height, pixels);
    }

    /// <summary>A wall that shows the photo, seen from 4 units away.</summary>
    static SceneObject Wall(Stage stage)
    {
        (stage.Camera.Parallel, stage.Camera.FieldOfView) = (false, 60);
        // At 4 units and 60 degrees the view reaches 4 * tan 30 = 2.31 units each way, so the
        // square of half size 6 fills it. The reddish colour tells the wall itself from the photo.
        stage.Camera.BackgroundPicture = Photo();
        var wall = stage.Add(Stage.Square(6), new Material("wall", "Diffuse") { Colour = Colour.Hex(0x803020) }, new Vector3(0, 0, -1));
        wall.Need<MeshRenderer>().ShowsBackground = true;
        return wall;
    }

    static void IsWhole(Texture picture)
    {
        // The places keep away from the middle, where blue and white meet and may blend.
        foreach (var y in (float[])[0.05f, 0.5f, 0.95f])
        {
            picture.IsAt(Blue, 0.2f, y);
            picture.IsAt(White, 0.8f, y);
        }
    }

    [Fact]
    public void A_photo_has_its_own_colours_behind_the_scene_and_on_its_walls() =>
        Stage.Act(stage =>
        {
            stage.Camera.BackgroundPicture = Photo();
            IsWhole(stage.Draw());
            var wall = Wall(stage);
            // A second wall makes a corner, which the photo has darkened already if there is one.
            var side = stage.Add(Stage.Square(6), new Material("side", "Diffuse"), new Vector3(1.5f, 0, -1));
            // The turned wall meets the first at x 1.5, which is 0.5 + 1.5 / 2.31 / 2 = 0.82 of
            // the picture's width. The white places at 0.8 lie right beside that corner, so
            // darkening there would fail the check.
            side.LocalAngles = new Vector3(0, 90, 0);
            side.Need<MeshRenderer>().ShowsBackground = true;
            IsWhole(stage.Draw());
            stage.Camera.BackgroundLines = 0.1f;
            // The lines must change the picture in the window, so the comparison has to fail here,
            // while the picture made by DrawToPicture below still matches the photo.
            Assert.ThrowsAny<Exception>(() => IsWhole(stage.Draw()));
            IsWhole(stage.Camera.DrawToPicture(60, 60));
            stage.Camera.BackgroundPicture = null;
            Assert.True(stage.Draw().At(0.2f, 0.5f) is var (red, _, blue, _) && red > blue, "Without a photo there is a wall.");
            wall.Need<MeshRenderer>().ShowsBackground = false;
        });

    [Fact]
    public void What_stands_before_a_wall_is_seen_and_darkens_the_photo_beside_it() =>
        Stage.Act(stage =>
        {
            Wall(stage);
            // The wall at z -1 must hide the red square at z 1 even though it shows the photo
            // instead of its own colour.
            var hidden = stage.Add(Stage.Square(), Stage.Plain(0xFF0000), new Vector3(0, 0, 1));
            IsWhole(stage.Draw());
            hidden.DestroyNow();
            var shelf = stage.Add(Stage.Square(0.5f), Stage.Plain(0x00A000), new Vector3(0.8f, -0.5f, -1.5f));
            shelf.LocalAngles = new Vector3(90, 0, 0);
            var picture = stage.Draw();
            picture.IsAt(White, 0.95f, 0.95f);
            // This place is on the white half just above the shelf, which touches the wall at y
            // -0.5. Pure white gives 765, so less than 750 means that the shelf has darkened it.
            Assert.True(picture.Light(0.67f, 0.41f) < 3 * 250, $"{picture.At(0.67f, 0.41f)}");
        });

    [Fact]
    public void Painted_parts_of_the_photo_lie_in_front_and_painting_shows_at_once() =>
        Stage.Act(stage =>
        {
            stage.Camera.BackgroundPicture = Photo();
            stage.Add(Stage.Square(4), Stage.Plain(0x00A000));
            var mask = stage.Camera.ForegroundMask = new PictureMask(64, 64);
            stage.Draw().IsAt(0x00A000, 0.2f, 0.8f);
            // The upper left quarter.
            for (var y = 0; y < 32; y++)
                mask.Opacity.AsSpan(y * 64, 32).Fill(255);
            mask.Change(0, 0, 32, 32);
            // Half of the 96 pixels is 48, and the expected box reaches 50. Once the picture is
            // drawn, the painted box must be empty again.
            Assert.Equal(new Box(-0f, 0, 50, 50), stage.Drawer.Painted(Stage.Size));
            var picture = stage.Draw();
            picture.IsAt(Blue, 0.2f, 0.8f);
            picture.IsAt(0x00A000, 0.2f, 0.2f);
            picture.IsAt(0x00A000, 0.8f, 0.8f);
            Assert.True(stage.Drawer.Painted(Stage.Size).IsEmpty);
            stage.Camera.DrawToPicture(40, 40).IsAt(Blue, 0.2f, 0.8f);
            stage.Camera.BackgroundPicture = null;
            stage.Draw().IsAt(0x00A000, 0.2f, 0.8f);
        });

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1440, 900)]
    [InlineData(500, 1200)]
    public void Scene_and_photo_keep_together_in_every_window(int width, int height)
    {
        var world = new World { WindowSize = new Vector2(width, height) };
        var camera = new Camera { FieldOfView = 52, BackgroundPicture = Photo(1280, 800) };
        world.Add(new SceneObject("Eye", camera));
        // 30 % to the right and 20 % up from the photo's middle, by its lens.
        var half = MathF.Tan(float.DegreesToRadians(26));
        var seen = camera.WorldToScreen(new Vector3(0.3f * half * 1.6f, 0.2f * half, 1) * 7);
        // A photo that fills the window keeps its proportions.
        var scale = Math.Max(width / 1280f, height / 800f);
        // The lens belongs to the photo's height, not the window's. In 1920 x 1080 the scale is
        // max(1.5, 1.35) = 1.5, so the point is at 960 + 288 = 1248 and 540 + 120 = 660. In 500 x
        // 1200 it is at x 538, outside the window, and must still agree.
        Assert.Equal(width / 2f + 0.3f * 640 * scale, seen.X, 1);
        Assert.Equal(height / 2f + 0.2f * 400 * scale, seen.Y, 1);
    }
}
