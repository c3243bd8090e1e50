/*
 * Checks where labels get their texts: from the server, from an earlier run when server or network
 * give nothing usable, or as empty strings for what is unknown. Translation loads the texts and
 * holds the chosen language, and labels already on a canvas follow when Translation.Choose changes
 * it. Loading takes some frames, so the tests wait for it before they compare.
 */
using Engine;
using LocalServer.Http;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Shell;

public sealed class TranslationTests(DemoServer demo) : IClassFixture<DemoServer>
{
    const int NoConnection = 243;

    /// <summary>
    /// Shows one label with a numbered text and one that carries its Turkish and English words
    /// itself. Only the first is returned; the second is found by its path.
    /// </summary>
    static Text Label(Visitor visitor)
    {
        visitor.World.Add(
            new SceneObject("Canvas", new Canvas())
            {
                Children = { Ui.Label("Label", "").Says(NoConnection), Ui.Label("Pair", "").Says("Kaydet", "Save") },
            }
        );
        return visitor.Find<Text>("Canvas/Label");
    }

    [Theory]
    [InlineData("server fails")]
    [InlineData("nonsense")]
    [InlineData("no network")]
    public void Texts_of_the_last_time_are_used_when_there_are_no_new_ones(string trouble)
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var first = new Visitor(demo, folder, leaves: true))
        {
            first.World.Add(new SceneObject("Translation", new Translation()));
            // Shown before the texts have arrived.
            var early = Label(first);
            Assert.Equal("", early.Content);
            Translation.Choose("EN");
            first.Until(() => early.Content.Length > 0);
            var english = early.Content;
            Translation.Choose("TR");
            Assert.NotEqual(english, early.Content);
            Assert.Equal("Kaydet", first.Find<Text>("Canvas/Pair").Content);
            // The next visitor chooses no language, so the "Save" expected there rests on this
            // last choice being remembered.
            Translation.Choose("EN");
        }
        using var next = new Visitor(demo, folder);
        // The trouble begins only after the first visitor has loaded the texts, and before the new
        // Translation is added, so that its loading already meets it.
        Reachability.Offline = trouble == "no network";
        if (trouble != "no network")
            demo.Server.Faults.Add(new Fault("Translation.txt", trouble == "nonsense" ? FaultKind.Nonsense : FaultKind.Fails));
        next.World.Add(new SceneObject("Translation", new Translation()));
        var label = Label(next);
        next.Until(() => label.Content.Length > 0);
        Assert.Equal("Save", next.Find<Text>("Canvas/Pair").Content);
    }

    [Fact]
    public void Labels_on_the_left_stand_on_the_right_in_languages_that_are_read_from_there()
    {
        using var visitor = new Visitor(demo);
        var translation = visitor.World.Add(new SceneObject("Translation", new Translation())).Need<Translation>();
        visitor.Until(() => !translation.Loading);
        Text[] labels = [.. new[] { TextAlign.Left, TextAlign.Centre, TextAlign.Right }.Select(align => new Text { Align = align })];
        visitor.World.Add(
            new SceneObject("Canvas", new Canvas()).With([
                .. labels.Select(label => new SceneObject("Label", label, new TranslateText { ID = NoConnection })),
            ])
        );
        // The places are 0 for left, 0.5 for centre and 1 for right. In Arabic only the left label
        // moves, and Turkish comes last to show that it moves back.
        foreach (var (language, places) in new[] { ("EN", (0f, 0.5f, 1f)), ("AR", (1f, 0.5f, 1f)), ("TR", (0f, 0.5f, 1f)) })
        {
            Translation.Choose(language);
            var mirrored = visitor.World.Interface.Mirrored;
            Assert.Equal(places, (Place(0), Place(1), Place(2)));
            Assert.All(labels, label => Assert.Equal(translation.Translate(NoConnection), label.Content));
            // Start and its counterpart depend on the reading direction. Start gives 0 normally
            // and 1 when mirrored; the other one gives 1 normally and 0 when mirrored.
            float Place(int label) =>
                labels[label].Align switch
                {
                    TextAlign.Left => 0,
                    TextAlign.Centre => 0.5f,
                    TextAlign.Right => 1,
                    var align => align == TextAlign.Start == mirrored ? 1 : 0,
                };
        }
    }

    [Fact]
    public void Unknown_texts_and_languages_are_empty()
    {
        using var visitor = new Visitor(demo);
        var translation = visitor.World.Add(new SceneObject("Translation", new Translation())).Need<Translation>();
        visitor.Until(() => !translation.Loading);
        Translation.Choose("EN");
        // A negative number and one far too high give an empty text instead of an exception.
        Assert.Equal(["", ""], new[] { -1, 100000 }.Select(translation.Translate));
        // A Turkish text from the table comes back in the chosen language, here English, while one
        // that the table does not know comes back unchanged.
        var turkish = translation.TranslationFieldList[0].LanguageFields[NoConnection]!;
        Assert.Equal((translation.Translate(NoConnection), "kein Text"), (StoredText.Of(turkish), StoredText.Of("kein Text")));
        Translation.Choose("XX");
        Assert.Equal("", translation.Translate(NoConnection));
    }
}
