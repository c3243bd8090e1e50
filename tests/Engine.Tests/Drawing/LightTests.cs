/*
 * Checks what the sun, lamps, projected shadows, mirrors and texts do to a drawn picture. Each
 * test furnishes a Stage, mostly through Floor, draws it and reads colours or brightness at places
 * given as parts of the picture, counted from the left and from the bottom. Brightness is compared
 * with another place or with an earlier picture, so the tests hold no exact values for it. In
 * Floor's view ten units fill the picture, so 0.7 across is x = 2 and 0.2 is x = -3.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class LightTests
{
    static readonly Material grey = new("grey", "Diffuse") { Colour = Colour.Hex(0x909090) };

    /// <summary>A floor seen from above, with the sun straight overhead.</summary>
    static SceneObject Floor(Stage stage, Vector3 sunAngles)
    {
        // The camera looks straight down with +z at the top of the picture. A ParallelSize of 5
        // shows five units to each side of the middle, and Square(6) reaches six, so the floor
        // fills the view.
        stage.Camera.Object.LocalPosition = new Vector3(0, 10, 0);
        stage.Camera.Object.LocalAngles = new Vector3(90, 0, 0);
        stage.Camera.ParallelSize = 5;
        stage.World.Add(new SceneObject("Sun", new Sun()) { LocalAngles = sunAngles });
        var floor = stage.Add(Stage.Square(6), grey);
        floor.LocalAngles = new Vector3(90, 0, 0);
        return floor;
    }

    [Fact]
    public void The_sun_throws_shadows_that_can_be_switched_off_on_both_sides() =>
        Stage.Act(stage =>
        {
            // The sun stands at 45 degrees, so a roof at height 2 throws its shadow 2 / tan 45 = 2
            // units aside. That is 0.7 across the picture, clear of the roof itself.
            var floor = Floor(stage, new Vector3(45, 90, 0));
            var roof = stage.Add(Stage.Square(), grey, new Vector3(0, 2, 0));
            roof.LocalAngles = new Vector3(90, 0, 0);
            // The light goes towards +x, so the shadow lies two units to the right.
            var picture = stage.Draw();
            Assert.True(
                picture.Light(0.7f, 0.5f) < picture.Light(0.2f, 0.5f) * 0.9f,
                $"{picture.Light(0.7f, 0.5f)} {picture.Light(0.2f, 0.5f)}"
            );

            roof.Need<MeshRenderer>().CastsShadows = false;
            Even(stage.Draw());
            // Casting has to be on again before receiving is switched off, or the second even
            // picture would say nothing about the floor.
            roof.Need<MeshRenderer>().CastsShadows = true;
            floor.Need<MeshRenderer>().ReceivesShadows = false;
            Even(stage.Draw());

            static void Even(Texture picture) =>
                Assert.InRange(picture.Light(0.7f, 0.5f), picture.Light(0.2f, 0.5f) * 0.9f, picture.Light(0.2f, 0.5f) * 1.1f);
        });

    [Fact]
    public void What_is_out_of_sight_goes_on_throwing_its_shadow() =>
        Stage.Act(stage =>
        {
            Floor(stage, new Vector3(45, 90, 0));
            var roof = stage.Add(Stage.Square(), grey, new Vector3(0, 2, 0));
            roof.LocalAngles = new Vector3(90, 0, 0);
            roof.Need<MeshRenderer>().SharedMaterials = [new Material("red", "Diffuse") { Colour = Colour.Hex(0xC00000) }];
            static bool IsRed((int R, int G, int B, int) colour) => colour.R > colour.G * 2;
            // The roof has to be visible at first, so that its absence later is known to come from
            // Unseen.
            Assert.True(IsRed(stage.Draw().At(0.5f, 0.5f)));
            roof.Need<MeshRenderer>().Unseen = true;
            var picture = stage.Draw();
            Assert.False(IsRed(picture.At(0.5f, 0.5f)));
            Assert.True(
                picture.Light(0.7f, 0.5f) < picture.Light(0.2f, 0.5f) * 0.9f,
                $"{picture.Light(0.7f, 0.5f)} {picture.Light(0.2f, 0.5f)}"
            );
        });

    [Fact]
    public void A_shape_without_corners_takes_no_shadow_away() =>
        Stage.Act(stage =>
        {
            Floor(stage, new Vector3(45, 90, 0));
            stage.Add(Stage.Square(), grey, new Vector3(0, 2, 0)).LocalAngles = new Vector3(90, 0, 0);
            // A mesh with neither positions nor parts is drawn along with the others, and the
            // roof's shadow has to survive it.
            stage.Add(new Mesh(), grey);
            var picture = stage.Draw();
            Assert.True(
                picture.Light(0.7f, 0.5f) < picture.Light(0.2f, 0.5f) * 0.9f,
                $"{picture.Light(0.7f, 0.5f)} {picture.Light(0.2f, 0.5f)}"
            );
        });

    [Fact]
    public void The_shadow_goes_with_what_moves() =>
        Stage.Act(stage =>
        {
            Floor(stage, new Vector3(45, 90, 0));
            var roof = stage.Add(Stage.Square(), grey, new Vector3(0, 2, -3));
            roof.LocalAngles = new Vector3(90, 0, 0);
            stage.Draw();
            // The roof goes from z = -3 to z = 3 in steps of one, with one picture for each step.
            for (var i = 0; i < 7; i++)
            {
                roof.LocalPosition = new Vector3(0, 2, i - 3);
                // A camera that stands still is shown softer shadows.
                stage.Camera.Object.LocalPosition += new Vector3(0, 0, 0.001f);
                stage.DrawOnce(0.01);
            }
            // Three units up, two to the right.
            var picture = stage.Drawer.Read(0, Stage.Size, Stage.Size);
            // The shadow must have arrived at z = 3, which is 0.8 up the picture, and must have
            // left z = -3, at 0.2, without a trace.
            var (there, left, open) = (picture.Light(0.7f, 0.8f), picture.Light(0.7f, 0.2f), picture.Light(0.2f, 0.5f));
            Assert.True(there < open * 0.9f, $"{there} {open}");
            Assert.InRange(left, open * 0.95f, open * 1.05f);
        });

    [Theory]
    [InlineData(90)]
    [InlineData(50)]
    [InlineData(12)]
    public void A_lit_floor_does_not_shade_itself(float height) =>
        Stage.Act(stage =>
        {
            Floor(stage, new Vector3(height, 30, 0));
            var picture = stage.Draw();
            // Takes 20 by 20 samples from 0.3 to 0.68 in both directions. The whole division i /
            // 20 gives the row before it is scaled. Stripes or spots of false shadow would spread
            // the values by more than 12, most likely under the low sun at 12 degrees.
            var lights = Enumerable.Range(0, 400).Select(i => picture.Light(0.3f + i % 20 / 50f, 0.3f + i / 20 / 50f)).ToList();
            Assert.InRange(lights.Min(), lights.Max() - 12, lights.Max());
        });

    [Fact]
    public void The_corner_of_a_ceiling_that_is_nearest_to_the_sun_keeps_it_out() =>
        Stage.Act(stage =>
        {
            // A third of six units is two, so this floor reaches exactly as far as the view and
            // the ceiling do.
            Floor(stage, new Vector3(45, 45, 0)).LocalScale = new Vector3(1 / 3f);
            stage.Camera.ParallelSize = 2;
            // Seen from above a ceiling is not there, but its shadow is.
            var ceiling = stage.Add(Stage.Square(2), grey, new Vector3(0, 2, 0));
            ceiling.LocalAngles = new Vector3(-90, 0, 0);
            // The ceiling's nearest corner is at -2 on both axes, and its shadow moves 2 * sin 45
            // = 1.414 along each. In a view four units wide that is 0.5 + (-2 + 1.414) / 4 = 1.414
            // / 4.
            const float corner = 1.414f / 4;
            var picture = stage.Draw();
            var shade = picture.Light(corner + 0.1f, corner + 0.1f);
            // This place is only 0.05 units inside the shadow's corner, and it must be as dark as
            // one 0.4 units inside.
            Assert.InRange(picture.Light(corner + 0.0125f, corner + 0.0125f), shade - 15, shade + 15);
        });

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.4f)]
    [InlineData(1)]
    public void What_stands_in_a_cupboard_does_not_show_on_its_closed_door(float away) =>
        Stage.Act(stage =>
        {
            // On a stage so large that its light is only known at points far apart.
            Floor(stage, new Vector3(50, 0, 0)).LocalScale = new Vector3(6.5f);
            (stage.Camera.Object.LocalPosition, stage.Camera.Object.LocalAngles) = (new Vector3(0, 5, -20), Vector3.Zero);
            void Board(Vector3 min, Vector3 size)
            {
                // The box starts at its own origin, so min is the board's lowest corner and size
                // its full extent. The shift by away puts the same cupboard at other distances
                // from the points where the light is known.
                var board = stage.Add(box, grey, min + new Vector3(0, 0, away));
                board.LocalScale = size;
            }
            const float thick = 0.13f;
            Board(new(-5, 0, 0), new(10, 10, thick));
            Board(new(-5, 0, 4), new(10, 10, thick));
            Board(new(-5, 10, 0), new(10, thick, 4));
            Board(new(-5, 0, 0), new(thick, 10, 4));
            Board(new(5, 0, 0), new(thick, 10, 4));
            // Drawers behind the right half.
            Board(new(0, 1, 0.3f), new(4.8f, 8, 3));
            // The door's back is at 0.13 and the drawers begin at 0.3, so only a narrow gap parts
            // them on the right, while the left half is empty. The camera sees just the door,
            // whose halves have to look alike.
            var picture = stage.Draw();
            Assert.InRange(picture.Light(0.3f, 0.5f), picture.Light(0.7f, 0.5f) - 8, picture.Light(0.7f, 0.5f) + 8);
        });

    /// <summary>One unit along each axis.</summary>
    static readonly Mesh box = new()
    {
        Positions = [.. Enumerable.Range(0, 8).Select(i => new Vector3(i & 1, i >> 1 & 1, i >> 2))],
        Parts =
        [
            [0, 2, 3, 0, 3, 1, 4, 5, 7, 4, 7, 6, 0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5, 0, 1, 5, 0, 5, 4, 2, 6, 7, 2, 7, 3],
        ],
    };

    [Fact]
    public void Lamps_light_what_is_near_while_they_are_on() =>
        Stage.Act(stage =>
        {
            Floor(stage, new Vector3(90, 0, 0));
            // Without the sun the lamp is all that can brighten the floor between the two
            // pictures.
            stage.World.Find<Sun>("Sun")!.Intensity = 0;
            var before = stage.Draw();
            // The second place is at (-4.5, -4.5), some 6.5 units from the lamp and so beyond its
            // range of 4; the middle is 1.5 units from it.
            var (dark, aside) = (before.Light(0.5f, 0.5f), before.Light(0.05f, 0.05f));
            var lamp = new Lamp { Range = 4 };
            stage.World.Add(new SceneObject("Lamp", lamp) { LocalPosition = new Vector3(0, 1.5f, 0) });
            var picture = stage.Draw();
            Assert.True(picture.Light(0.5f, 0.5f) > dark + 40);
            Assert.InRange(picture.Light(0.05f, 0.05f), aside - 20, aside + 20);
            lamp.Enabled = false;
            Assert.InRange(stage.Draw().Light(0.5f, 0.5f), dark - 3, dark + 3);
        });

    [Fact]
    public void A_flat_mirror_shows_what_stands_before_it() =>
        Stage.Act(stage =>
        {
            var mirror = new Material("mirror");
            mirror.Set("_Metallic", 1);
            mirror.Set("_Glossiness", 1);
            // Parallel rays would all come straight back from a flat mirror; only spreading ones
            // reach what stands to the side.
            stage.Camera.Parallel = false;
            stage.Add(Stage.Square(2), mirror);
            // Behind the camera and to the right, facing the mirror.
            var thing = stage.Add(Stage.Square(2), Stage.Plain(0xE02020), new Vector3(4, 0, -9));
            thing.LocalAngles = new Vector3(0, 180, 0);
            var picture = stage.Draw();
            // A mirror does not swap left and right for who looks into it: a thing at x = 4 shows
            // on the right, and the left must stay free of it.
            var (right, left) = (picture.At(0.8f, 0.5f), picture.At(0.2f, 0.5f));
            Assert.True(right.R > right.G * 2, $"right {right}");
            Assert.True(left.R < left.G * 1.5f, $"left {left}");
        });

    [Fact]
    public void Projected_shadows_darken_the_ground_in_their_proportions() =>
        Stage.Act(stage =>
        {
            Floor(stage, new Vector3(90, 0, 0));
            var plain = stage.Draw();
            stage.World.Add(new SceneObject("Shadow", new ShadowProjector { Size = 3, AspectRatio = 2 }));
            var picture = stage.Draw();
            // The shadow has to reach 1.5 units sideways but not two units up, so swapped
            // proportions would fail here.
            Assert.True(picture.Light(0.5f, 0.5f) < plain.Light(0.5f, 0.5f) * 0.9f);
            Assert.True(picture.Light(0.65f, 0.5f) < plain.Light(0.65f, 0.5f) * 0.95f);
            Assert.InRange(picture.Light(0.5f, 0.7f), plain.Light(0.5f, 0.7f) - 6, plain.Light(0.5f, 0.7f) + 6);
        });

    [Fact]
    public void Texts_stand_in_the_world_in_their_colours() =>
        Stage.Act(stage =>
        {
            var text = new WorldText
            {
                Text = "■■■",
                FontSize = 60,
                Colour = Colour.Hex(0xA93226),
                Anchor = TextAnchor.UpperCentre,
            };
            stage.World.Add(new SceneObject("Text", text));
            var picture = stage.Draw();
            // The text hangs down from its object, so the place above still has the background's
            // colour.
            picture.IsAt(0x204060, 0.5f, 0.9f);
            // Searches down the middle from 0.5 to 0.11, since the exact height of the glyphs is
            // not fixed. The limits surround the text's colour, which is 169, 50, 38.
            Assert.Contains(Enumerable.Range(0, 40), i => picture.At(0.5f, 0.5f - i / 100f) is (> 150, < 80, < 60, _));
            Assert.InRange(text.Size.X, 0.5f, 3);
        });
}
