using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>What floats over the room or the plan.</summary>
static class Bars
{
    /// <summary>Icons above each other, or side by side in as many lines as they need.</summary>
    public static SceneObject Tools(string name, bool upright, params ReadOnlySpan<SceneObject> tools) =>
        new SceneObject(
            name,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            upright
                ? new Column { Padding = 4, Spacing = 2 }
                : new Flow
                {
                    Padding = 4,
                    Spacing = 2,
                    Align = Align.Centre,
                }
        ).With(tools);

    const float LeastSentence = 180;

    /// <summary>
    /// For the lower bar: what to do now, and the button that ends it. This has a line of its own where it would leave the words too little
    /// room.
    /// </summary>
    /// <param name="line">Left out where the words change; they are those of the first child.</param>
    public static SceneObject Sentence(
        string name,
        (string Turkish, string English)? line,
        (string Turkish, string English) end,
        Action ended,
        string icon = "check"
    ) =>
        new(
            name,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Flow
            {
                Padding = new Insets(16, 6, 6, 6),
                Spacing = 8,
                Align = Align.Centre,
            }
        )
        {
            Children =
            {
                Line(line).Sized(grow: 1),
                Ui.Button("Done", "", ButtonKind.Soft, icon, ended).Says(end.Turkish, end.English).Sized(grow: 0.01f),
            },
        };

    /// <summary>Gives the parts of a switch pictures, which can take the place of their words.</summary>
    public static void Picture(SceneObject parts, params ReadOnlySpan<string> icons)
    {
        for (var i = 0; i < icons.Length; i++)
        {
            var part = parts.Children[i];
            part.Add(new Tooltip());
            part.Children.Add(Ui.Icon(icons[i], 18));
            part.Children[^1].Index = 0;
        }
    }

    public static void ShowParts(SceneObject parts, bool words, bool pictures)
    {
        foreach (var part in parts.Children)
            (part.Children[0].Shown, part.Children[1].Shown, part.Need<Tooltip>().Enabled) = (pictures, words, !words);
    }

    static SceneObject Line((string Turkish, string English)? words)
    {
        var line = Ui.Label("Line", "", lines: 0);
        line.Rect.MinWidth = LeastSentence;
        return words is var (turkish, english) ? line.Says(turkish, english) : line;
    }
}
