/*
 * Builds the screen seen while a showroom loads: mark, text, bar and a way to give up. Make puts a
 * LoadingScreen on the canvas and hands it the text and the bar; whoever loads calls its Show to
 * move both together.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>"LoadingScene": says how far a showroom is.</summary>
static class LoadingScene
{
    public static IEnumerable<SceneObject> Make()
    {
        // Shared by the button and Escape. It needs a living ProjectManagement, since the instance
        // is used without a null check.
        static void GiveUp() => ProjectManagement.projectInstance!.LeaveShowroom();
        var text = Ui.Label("LoadingText", "", TextStyle.Large, align: TextAlign.Centre).Keep(out Text words);
        var bar = new SceneObject("Progress", new ProgressBar()).Keep(out ProgressBar progress);
        var panel = new SceneObject("Panel", new Column { Spacing = 20 })
        {
            Rect = { Width = 320 },
            Children =
            {
                new SceneObject("Head", new Row { Justify = Align.Centre }) { Children = { new SceneObject("Mark", new Mark { Size = 48 }) } }, text, bar,
                new SceneObject("Ways", new Row { Justify = Align.Centre }, new ClosesOnEscape { Close = GiveUp })
                {
                    Children = { Ui.Button("GiveUp", "", ButtonKind.Quiet, clicked: GiveUp, height: Ui.Large).Says("Vazgeç", "Cancel") }
                }
            }
        };
        panel.Rect.Pin(0.5f, 0.5f);
        yield return new SceneObject("Canvas", new Canvas(), new Image { Colour = Palette.Page }, new LoadingScreen { Words = words, Bar = progress }) { Children = { panel } };
    }
}

sealed class LoadingScreen : Component
{
    public required Text Words { get; init; }
    public required ProgressBar Bar { get; init; }

    /// <param name="progress">From 0 to 1.</param>
    public void Show(string what, float progress)
    {
        // The text gets a whole percentage and the bar the exact value: 0.426 reads 43% while the
        // bar stands at 0.426. Nothing here limits the range.
        Words.Content = $"{what} {MathF.Round(progress * 100)}%";
        Bar.Value = progress;
    }
}
