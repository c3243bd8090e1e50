using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Asks for a side of a product as the user sees it: right 1, left 2, behind 3 and in front 4.</summary>
sealed class SidePad
{
    readonly SceneObject picture = new("Reference", new Column { Align = Align.Centre, Justify = Align.Centre })
    {
        Rect = { Width = 96, Height = 72 },
    };
    readonly Dictionary<int, Button> sides = [];
    readonly Action<int> chosen;

    public SidePad(Action<int> chosen)
    {
        this.chosen = chosen;
        Object = new SceneObject("Choice", new Column { Spacing = 8, Align = Align.Centre })
        {
            Children =
            {
                Side(3, "chevron-up"),
                new SceneObject("Sides", new Row { Spacing = 8, Justify = Align.Centre })
                {
                    Children = { Side(2, "back"), picture, Side(1, "forward") },
                },
                Side(4, "chevron-down"),
            },
        };
    }

    public SceneObject Object { get; }

    /// <summary>Which way a side lies, in degrees about the upright axis.</summary>
    public static float AngleOf(int side)
    {
        var camera = Camera.Main?.Object;
        // From above, what is up in the picture lies behind.
        var ahead =
            camera is null ? Vector3.UnitZ
            : Math.Abs(camera.Forward.Y) > 0.9f ? camera.Up
            : camera.Forward;
        return float.RadiansToDegrees(MathF.Atan2(ahead.X, ahead.Z))
            + side switch
            {
                1 => 90,
                2 => -90,
                3 => 0,
                _ => 180,
            };
    }

    SceneObject Side(int side, string icon)
    {
        var made = Ui.IconButton("Side" + side, icon, "-", () => chosen(Seen(side)), Ui.Large).Keep(out Button button);
        button.Kind = ButtonKind.Secondary;
        sides[side] = button;
        return made;
    }

    /// <summary>Where the interface is mirrored left and right change places, and the room does not.</summary>
    int Seen(int side) => side < 3 && Object.World is { Interface.Mirrored: true } ? 3 - side : side;

    public void Show(ObjectProperties product, bool onWall = false)
    {
        foreach (var (side, button) in sides)
            button.Need<Tooltip>().Text = side switch
            {
                3 => onWall ? Texts.Of("Üstüne", "Above it") : Texts.Of("Arkasına", "Behind it"),
                4 => onWall ? Texts.Of("Altına", "Below it") : Texts.Of("Önüne", "In front of it"),
                _ => Texts.Of("Bu yanına", "On this side"),
            };
        foreach (var old in picture.Children.ToArray())
            old.Destroy();
        picture.Children.Add(PreviewPicture.Make("Picture", product.PreviewURL).Sized(width: 96, height: 72));
    }

    /// <summary>Sides without room are not offered.</summary>
    public void Offer(Func<int, bool> free)
    {
        foreach (var (side, button) in sides)
            button.Interactable = free(Seen(side));
    }

    /// <summary>What hangs on a wall has neighbours at its sides only.</summary>
    public bool OnlyAside
    {
        set => sides[3].Object.Shown = sides[4].Object.Shown = !value;
    }

    /// <summary>The side that was chosen last; 0 is none.</summary>
    public int Chosen
    {
        set
        {
            foreach (var (side, button) in sides)
                button.Active = Seen(side) == value;
        }
    }
}
