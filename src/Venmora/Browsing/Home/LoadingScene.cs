/*
 * Builds the screen shown while a showroom loads: its picture and name if known, a line of text, a
 * progress bar and a way to cancel. Make hands the changing parts to a LoadingScreen component,
 * through which the loading code reports progress. The button and the Escape key share one GiveUp,
 * which leaves the showroom.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>"LoadingScene": says how far a showroom is, and shows what it will be.</summary>
static class LoadingScene
{
    public static IEnumerable<SceneObject> Make()
    {
        static void GiveUp() => ProjectManagement.projectInstance!.LeaveShowroom();
        // Kept in a variable because it is both a component of the "Ways" row and the object that
        // LoadingScreen switches in TakeEscape.
        var escape = new ClosesOnEscape { Close = GiveUp };
        var text = Ui.Label("LoadingText", "", TextStyle.Large, Palette.Ink2, TextAlign.Centre).Keep(out Text words);
        var bar = new SceneObject("Progress", new ProgressBar()).Keep(out ProgressBar progress);
        var panel = new SceneObject("Panel", new Column { Spacing = 16 })
        {
            Rect = { Width = 480 },
            Children =
            {
                Ahead(),
                text,
                bar,
                new SceneObject("Ways", new Row { Justify = Align.Centre }, escape)
                {
                    Children = { Ui.Button("GiveUp", "", clicked: GiveUp, height: Ui.Large).Says("Vazgeç", "Cancel") },
                },
            },
        };
        panel.Rect.Pin(0.5f, 0.5f);
        yield return new SceneObject(
            "Canvas",
            new Canvas(),
            new Image { Colour = Palette.Page, Catches = true },
            new LoadingScreen
            {
                Words = words,
                Bar = progress,
                Escape = escape,
            }
        )
        {
            Children = { panel },
        };
    }

    /// <summary>The room's picture and name, if a list has brought the visitor here.</summary>
    static SceneObject Ahead()
    {
        // The mark stands in whenever there is no home, no room to load or no entry for it in the
        // list, so the code below can rely on a room.
        if (MainScript.mainScriptInstance?.Showrooms.List.Find(ProjectManagement.projectInstance?.SceneToLoad ?? "") is not { } room)
            return new SceneObject("Head", new Row { Justify = Align.Centre })
            {
                Children = { new SceneObject("Mark", new Mark { Size = 48 }) },
            };
        var picture = PreviewPicture.Make("Picture", room.PreviewAddress);
        (picture.Need<Image>().Radius, picture.Rect.Aspect) = (18, 1 / SceneProperties.Share);
        return Ui.Column("Head", 16, picture, Ui.Label("Name", room.Name, TextStyle.Title, align: TextAlign.Centre));
    }
}

sealed class LoadingScreen : Component
{
    public required Text Words { get; init; }
    public required ProgressBar Bar { get; init; }
    public required ClosesOnEscape Escape { get; init; }

    /// <param name="progress">From 0 to 1.</param>
    public void Show(string what, float progress)
    {
        // A progress of 0.424 reads 42%. Nothing is clamped here, so the caller keeps to the
        // range.
        Words.Content = $"{what} {MathF.Round(progress * 100)}%";
        Bar.Value = progress;
    }

    /// <summary>Makes Escape give up the loading again, after something has opened below.</summary>
    public void TakeEscape()
    {
        // Escape is normally enabled already, so setting true alone would change nothing.
        // Afterwards it is enabled, whatever it was before.
        Escape.Enabled = false;
        Escape.Enabled = true;
    }
}
