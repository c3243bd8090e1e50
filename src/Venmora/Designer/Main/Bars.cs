using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>What floats over the room or the plan.</summary>
static class Bars
{
    /// <summary>Icons above or beside each other.</summary>
    public static SceneObject Tools(string name, bool upright, params ReadOnlySpan<SceneObject> tools) =>
        new SceneObject(name, new Image { Colour = Palette.Surface, Radius = 12, Elevation = 2, Catches = true },
            upright ? new Column { Padding = 4, Spacing = 2 } : new Row { Padding = 4, Spacing = 2 }).With(tools);

    /// <summary>For the lower bar: what to do now, and the button that ends it.</summary>
    /// <param name="line">Left out where the words change; they are those of the first child.</param>
    public static SceneObject Sentence(string name, (string Turkish, string English)? line, (string Turkish, string English) end, Action ended, string icon = "check") =>
        new(name, new Image { Colour = Palette.Surface, Radius = 12, Elevation = 2, Catches = true }, new Row { Padding = new Insets(16, 6, 6, 6), Spacing = 16 })
        {
            Children =
            {
                Line(line).Sized(grow: 1),
                Ui.Button("Done", "", ButtonKind.Soft, icon, ended).Says(end.Turkish, end.English)
            }
        };

    static SceneObject Line((string Turkish, string English)? words)
    {
        var line = Ui.Label("Line", "", lines: 0);
        return words is var (turkish, english) ? line.Says(turkish, english) : line;
    }
}
