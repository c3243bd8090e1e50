using System.Numerics;
using Engine;
using Venmora.Showroom;

namespace Venmora.Tests.Showroom;

public sealed class SmallPiecesTests
{
    readonly World world = new();

    [Fact]
    public void One_skin_colours_all_but_what_is_left_out_and_what_comes_later_only_when_it_goes_on()
    {
        var (text, kept) = (new Text("a", colour: new Colour(1, 0, 0, 0.5f)), new Image { Colour = Colour.Hex(0x112233) });
        var skin = new MasterSkinManager { masterImageColor = Colour.Hex(0x445566), Allowed = true };
        var canvas = world.Add(
            new SceneObject("Canvas", new Canvas(), skin)
            {
                Children =
                {
                    new SceneObject("Text", text),
                    new SceneObject("Kept", kept) { Tag = "IgnoreMasterColor" },
                },
            }
        );
        world.Frame(0.1);
        Assert.Equal((new Colour(0, 0, 0, 0.5f), Colour.Hex(0x112233)), (text.Colour, kept.Colour));
        var later = new Image { Colour = Colour.White.WithOpacity(0.3f) };
        canvas.Children.Add(new SceneObject("Later", later));
        skin.realTimeUpdate = false;
        world.Frame(0.1);
        Assert.Equal(Colour.White.WithOpacity(0.3f), later.Colour);
        skin.realTimeUpdate = true;
        world.Frame(0.1);
        Assert.Equal(skin.masterImageColor.WithOpacity(0.3f), later.Colour);
    }

    [Theory, InlineData("Standard", "Glass"), InlineData("LayeredPBR", "LayeredPBR")]
    public void Ordinary_material_becomes_glass_and_keeps_its_picture(string before, string after)
    {
        var picture = new Texture(1, 1, new byte[4]);
        var pane = new MeshRenderer
        {
            SharedMaterials =
            [
                new Material("pane", before)
                {
                    Picture = picture,
                    Colour = Colour.Hex(0x336699),
                    PictureScale = new Vector2(2, 3),
                    PictureOffset = new Vector2(0.5f),
                },
            ],
        };
        world.Add(new SceneObject("Pane", pane, new GlassEffectScript()));
        var glass = pane.SharedMaterials[0];
        Assert.Equal(
            ("pane", after, picture, Colour.Hex(0x336699), new Vector2(2, 3), new Vector2(0.5f)),
            (glass.Name, glass.Shader, glass.Picture, glass.Colour, glass.PictureScale, glass.PictureOffset)
        );
    }

    [Theory, InlineData(0, -30, 0, "000"), InlineData(30, 0, 25, "025"), InlineData(0, 30, 50, "050"), InlineData(-30, 0, 75, "075")]
    public void A_dial_runs_clockwise_from_the_top(float right, float down, float percent, string shown)
    {
        var (label, thumb) = (new Text(), new SceneObject("Thumb"));
        var dial = new Slider360
        {
            foreground = new Image(),
            thumbSign = thumb,
            label = label,
            percent = true,
            format = "{0:000}",
            value = 0.1f,
        };
        var item = new SceneObject("Dial", dial, dial.foreground)
        {
            Rect = { Width = 100, Height = 100 },
            Children = { new SceneObject("Label", label), thumb },
        };
        world.Add(new SceneObject("Canvas", new Canvas()) { Children = { item } });
        world.Frame(0.1);
        world.Interface.Arrange();
        Assert.Equal("010", label.Content);
        var (corner, size) = world.Interface.PlaceOf(item);
        var at = corner + size / 2 + new Vector2(right, down);
        ((IPointer)dial).OnPointer(
            new PointerEvent
            {
                Kind = PointerKind.Drag,
                Target = item,
                Position = new Vector2(at.X, world.Interface.Size.Y - at.Y),
            }
        );
        Assert.Equal((percent, percent / 100, shown), (dial.value, dial.foreground.FillAmount, label.Content));
        Assert.Equal((360 - percent * 3.6f) % 360, (thumb.LocalAngles.Z + 360) % 360, 2);
    }
}
