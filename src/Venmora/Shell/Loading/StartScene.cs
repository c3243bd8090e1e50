/*
 * Yields one canvas with the mark and a line of text, and leaves it when the local server is up.
 * The Starter on that canvas polls App every frame: it either writes the error into the line or
 * opens the first scene.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Shown while the local server starts: for a blink, or for some seconds when the demo is made for the first time.</summary>
static class StartScene
{
    public const string Name = "Start";

    /// <summary>
    /// Must be set before the first Update, which reads it without a null check.
    /// </summary>
    public static App App { get; set; } = null!;

    public static IEnumerable<SceneObject> Make()
    {
        var line = Ui.Label("Line", "Venmora açılıyor…", colour: Palette.Ink2, align: TextAlign.Centre, lines: 0);
        var middle = Ui.Column("Middle", 20, new SceneObject("Mark", new Mark { Size = 72 }), line);
        middle.Need<Column>().Align = Align.Centre;
        middle.Rect.Pin(0.5f, 0.5f);
        middle.Rect.Width = 480;
        yield return new SceneObject(
            "Canvas",
            new Canvas(),
            new Image { Colour = Palette.Ground },
            new Starter { Line = line.Need<Text>() }
        )
        {
            Children = { middle },
        };
    }

    sealed class Starter : Component, IUpdate
    {
        public required Text Line { get; init; }

        public void Update()
        {
            // The error is tested first, so once there is one the first scene is not opened from
            // here, even if ServersReady is true. While neither holds, the opening line stays.
            if (App.ServerError.Length > 0)
                Line.Content = $"Yerel sunucu başlatılamadı. / The local server did not start.\n{App.ServerError}";
            else if (App.ServersReady)
                App.OpenFirstScene();
        }
    }
}
