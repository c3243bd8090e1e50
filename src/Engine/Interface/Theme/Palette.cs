namespace Engine;

/// <summary>The interface's colours. One accent; warm neutral surfaces.</summary>
public static class Palette
{
    /// <summary>The window behind panels, the side bar.</summary>
    public static readonly Colour Ground = Colour.Hex(0xF4F1EB);

    /// <summary>Large content areas.</summary>
    public static readonly Colour Page = Colour.Hex(0xFBF9F5);

    /// <summary>Cards, panels, bars, inputs.</summary>
    public static readonly Colour Surface = Colour.Hex(0xFFFEFC);

    /// <summary>Places where a picture is to come.</summary>
    public static readonly Colour Sunken = Colour.Hex(0xECE7DE);
    public static readonly Colour Track = Colour.Hex(0xE9E3D9);
    public static readonly Colour Line = Colour.Hex(0xE2DCD1);

    /// <summary>Around secondary buttons, chips, fields inside table rows.</summary>
    public static readonly Colour Line2 = Colour.Hex(0xCFC7BA);

    /// <summary>Around inputs, checkboxes and toggles that are off.</summary>
    public static readonly Colour Edge = Colour.Hex(0x958C7E);

    public static readonly Colour Ink = Colour.Hex(0x1F1D1A);
    public static readonly Colour Ink2 = Colour.Hex(0x56514A);
    public static readonly Colour Ink3 = Colour.Hex(0x6A6359);
    public static readonly Colour InkOff = Colour.Hex(0x8C8477);
    public static readonly Colour IconOff = Colour.Hex(0xB4AC9F);
    public static readonly Colour Off = Colour.Hex(0xE6E0D6);
    public static readonly Colour InputOff = Colour.Hex(0xEFEBE3);

    public static readonly Colour Accent = Colour.Hex(0x1F5A43);
    public static readonly Colour AccentHover = Colour.Hex(0x194B38);
    public static readonly Colour AccentPressed = Colour.Hex(0x123A2B);
    public static readonly Colour AccentTint = Colour.Hex(0xE3EDE6);
    public static readonly Colour AccentTint2 = Colour.Hex(0xCBDED2);

    /// <summary>The ring around what has the keyboard, the outline of what is selected in 3D.</summary>
    public static readonly Colour AccentLine = Colour.Hex(0x2C8A63);

    public static readonly Colour Danger = Colour.Hex(0xA93226);
    public static readonly Colour DangerHover = Colour.Hex(0x8F281E);
    public static readonly Colour DangerPressed = Colour.Hex(0x741F17);
    public static readonly Colour DangerTint = Colour.Hex(0xF9E8E4);
    public static readonly Colour Warn = Colour.Hex(0x7A5200);
    public static readonly Colour WarnTint = Colour.Hex(0xFAF0D8);

    public static readonly Colour Scrim = Colour.Hex(0x1F1D1A, 0.46f);
    public static readonly Colour HoverWash = Colour.Hex(0x463822, 0.07f);
    public static readonly Colour PressedWash = Colour.Hex(0x463822, 0.13f);
    public static readonly Colour Shadow = Colour.Hex(0x3A2E1C);

    /// <summary>The second part of the product's mark.</summary>
    public static readonly Colour MarkLight = Colour.Hex(0x7FA58F);
    public static readonly Colour Shortcut = Colour.Hex(0xBDB5A8);
}
