/*
 * Draws sample products offscreen and checks that the visible side comes out in the colour asked
 * for. For each product the stage gets material and piece, the world runs a frame, the drawer
 * draws it, and one pixel is read where the middle of that side lands on the screen. Between turns
 * both colours into Lab and gives their distance by Difference, which is itself checked against
 * known pairs.
 */
using System.Numerics;
using Engine;
using Venmora.Browsing;

namespace Venmora.Tests.Browsing;

/// <summary>People choose a colour by what a product's page shows.</summary>
public sealed class SampleColourTests
{
    const int Size = 120;

    [Fact]
    public void The_side_that_one_looks_at_has_the_colour_of_the_sample()
    {
        using var window = new Window("Colours", Size, Size, offscreen: true);
        using var drawer = new SceneDrawer(window.Gl);
        var world = new World { WindowSize = new Vector2(Size) };
        var stage = new ProductStage { Seen = true };
        world.Add(stage.Object);
        (string Kind, StagePiece Piece, float Smoothness, uint Sample)[] products =
        [
            ("light panel", StagePiece.Panel(new(1.22f, 2.8f), 0.018f, across: false), 0.2f, 0xF1EEE8),
            ("strong lacquer", StagePiece.Panel(new(0.6f, 0.9f), 0.018f, across: false), 0.6f, 0xB4532F),
            ("dark floor", StagePiece.Floor(new(1.9f, 1.2f), null), 0.35f, 0x4A3A2E),
            ("dark door", StagePiece.Door(new(0.9f, 2.1f)), 0.3f, 0x33363B),
        ];
        var now = 0.0;
        // Gathers the misses, so that one run names every product that is off and not just the
        // first.
        var wrong = new List<string>();
        foreach (var (kind, piece, smoothness, sample) in products)
        {
            var material = new Material(kind) { Colour = Colour.Hex(sample) };
            material.Set("_Glossiness", smoothness);
            // Lacquer mirrors the studio's lamps; on what is matt they leave no haze.
            if (smoothness > 0.5f)
                material.Set("_EnvReflectionStrength", 0);
            stage.Material = material;
            stage.Stand(piece);
            world.Frame(1 / 60.0);
            drawer.Draw(world, Size, Size, 0, now += 1);
            var picture = Camera.Main!.DrawToPicture(Size, Size);
            // A piece lower than it is deep lies on the ground and is seen from above, so its top
            // is taken. One that stands is taken at half its height on the front, towards negative
            // Z.
            var side = piece.Size.Y < piece.Size.Z ? new Vector3(0, piece.Size.Y, 0) : new Vector3(0, piece.Size.Y / 2, -piece.Size.Z / 2);
            var at = Camera.Main.WorldToScreen(stage.Model.PointToWorld(side));
            // Screen Y and picture rows run in opposite directions, hence Size - Y, and a pixel
            // takes four bytes, of which three are read. The point (60, 50) lies in row 70 and
            // begins at byte (70 * 120 + 60) * 4 = 33840.
            var seen = picture.Pixels.AsSpan(((Size - (int)at.Y) * Size + (int)at.X) * 4, 3);
            // The sample is split into its three bytes: 0xB4532F gives 180, 83 and 47.
            var away = Between(new(seen[0], seen[1], seen[2]), new(sample >> 16, sample >> 8 & 255, sample & 255));
            if (away > 3)
                wrong.Add($"The {kind} {sample:X6} looks like {seen[0]:X2}{seen[1]:X2}{seen[2]:X2}: {away:0.0}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    /// <summary>Known pairs of the published formula.</summary>
    [Theory]
    [InlineData(50, 2.6772, -79.7751, 50, 0, -82.7485, 2.0425)]
    [InlineData(50, 2.5, 0, 73, 25, -18, 27.1492)]
    [InlineData(2.0776, 0.0795, -1.135, 0.9033, -0.0636, -0.5514, 0.9082)]
    public void Differences_count_as_the_eye_sees_them(double l1, double a1, double b1, double l2, double a2, double b2, double expected) =>
        Assert.Equal(expected, Difference((l1, a1, b1), (l2, a2, b2)), 4);

    static double Between(Vector3 one, Vector3 other) => Difference(Lab(one), Lab(other));

    /// <summary>
    /// Takes parts from 0 to 255. The divisors are the sums of the rows, so white gives 1 for x, y
    /// and z and thus L 100 with A and B 0. Any even grey has A and B close to 0 as well.
    /// </summary>
    static (double L, double A, double B) Lab(Vector3 colour)
    {
        static double Light(float part) =>
            part / 255 is var share && share <= 0.04045 ? share / 12.92 : Math.Pow((share + 0.055) / 1.055, 2.4);
        static double Root(double part) => part > 216 / 24389.0 ? Math.Cbrt(part) : (24389 / 27.0 * part + 16) / 116;
        var (r, g, b) = (Light(colour.X), Light(colour.Y), Light(colour.Z));
        var x = Root((0.4124564 * r + 0.3575761 * g + 0.1804375 * b) / 0.95047);
        var y = Root(0.2126729 * r + 0.7151522 * g + 0.0721750 * b);
        var z = Root((0.0193339 * r + 0.1191920 * g + 0.9503041 * b) / 1.08883);
        return (116 * y - 16, 500 * (x - y), 200 * (y - z));
    }

    /// <summary>CIEDE2000.</summary>
    static double Difference((double L, double A, double B) one, (double L, double A, double B) other)
    {
        static double Radians(double degrees) => degrees * Math.PI / 180;
        // Grows from 0 for grey towards 1 for strong colours, and is about 0.71 at a chroma of 25.
        static double Rise(double chroma) => Math.Sqrt(Math.Pow(chroma, 7) / (Math.Pow(chroma, 7) + Math.Pow(25, 7)));
        // Degrees from 0 up to 360; a downward -90 becomes 270. Grey has no hue and counts as 0.
        static double Hue(double a, double b) => a == 0 && b == 0 ? 0 : (Math.Atan2(b, a) * 180 / Math.PI + 360) % 360;
        // Widens the A axis by up to half for colours near grey and hardly at all for strong ones.
        var stretch =
            1 + 0.5 * (1 - Rise((Math.Sqrt(one.A * one.A + one.B * one.B) + Math.Sqrt(other.A * other.A + other.B * other.B)) / 2));
        var (a1, a2) = (one.A * stretch, other.A * stretch);
        var c1 = Math.Sqrt(a1 * a1 + one.B * one.B);
        var c2 = Math.Sqrt(a2 * a2 + other.B * other.B);
        var h1 = Hue(a1, one.B);
        var h2 = Hue(a2, other.B);
        var grey = c1 * c2 == 0;
        // The short way round the circle: from 350 to 10 is 20, not -340.
        var turn =
            grey ? 0
            : h2 - h1 > 180 ? h2 - h1 - 360
            : h2 - h1 < -180 ? h2 - h1 + 360
            : h2 - h1;
        // With a grey the sum is simply the other colour's hue. Hues more than 180 apart are
        // averaged across zero: 350 and 10 give 0, 20 and 300 give 340.
        var hue =
            grey ? h1 + h2
            : Math.Abs(h1 - h2) <= 180 ? (h1 + h2) / 2
            : (h1 + h2 + (h1 + h2 < 360 ? 360 : -360)) / 2;
        var (lightness, chroma) = ((one.L + other.L) / 2 - 50, (c1 + c2) / 2);
        var t =
            1
            - 0.17 * Math.Cos(Radians(hue - 30))
            + 0.24 * Math.Cos(Radians(2 * hue))
            + 0.32 * Math.Cos(Radians(3 * hue + 6))
            - 0.2 * Math.Cos(Radians(4 * hue - 63));
        // The divisor is 1 at a mean lightness of 50 and about 1.75 at 100, so steps near white or
        // black weigh less.
        var l = (other.L - one.L) / (1 + 0.015 * lightness * lightness / Math.Sqrt(20 + lightness * lightness));
        var c = (c2 - c1) / (1 + 0.045 * chroma);
        var h = 2 * Math.Sqrt(c1 * c2) * Math.Sin(Radians(turn / 2)) / (1 + 0.015 * chroma * t);
        // Matters for strong blues, where hue is near 275, and fades quickly on both sides. The
        // first known pair, with hues near 272 and 270, reaches it.
        var twist = -2 * Rise(chroma) * Math.Sin(Radians(60 * Math.Exp(-Math.Pow((hue - 275) / 25, 2))));
        return Math.Sqrt(l * l + c * c + h * h + twist * c * h);
    }
}
