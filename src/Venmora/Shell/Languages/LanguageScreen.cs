/*
 * Builds the language choice and hands its running to one LanguageSettings. The headline and the
 * button's caption are made first, because each card's selector is given both; the settings then
 * take the finished selectors, and the button calls back into them. Make is an iterator, so
 * nothing exists until its result is enumerated.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>The sales flow's first screen: a card for each language beside a room of the house.</summary>
static class LanguageScreen
{
    public static IEnumerable<SceneObject> Make()
    {
        var question = Ui.Label("Question", "", TextStyle.Headline, lines: 0).Keep(out Text headline);
        var go = Ui.Button("Continue", " ", ButtonKind.Primary, height: Ui.Large);
        var caption = go.Child("Text")!.Need<Text>();
        // The array matters: a lazy query would build new cards at each pass, and the settings,
        // the form and the resizing below would each hold different ones.
        var cards = SalesLanguages.All.Select(language => Card(language, headline, caption)).ToArray();
        var settings = new LanguageSettings { LanguageButtons = [.. cards.Select(card => card.Need<CardSelector>())] };
        go.Need<Button>().Clicked += settings.ContinueButtonSelected;

        SceneObject[] gaps = [Ui.Gap(12), Ui.Gap(8)];
        var form = Ui.Column("Form", 12, Ui.Row("Logo", 0, new SceneObject("Mark", new Mark { Size = 40 })), gaps[0], question, Ui.Gap(4))
            .With(cards)
            .With(gaps[1], go);
        form.Need<Column>().Align = Align.Stretch;
        // Everything fits into a low window.
        form.Add(
            new AdjustScreen
            {
                Arrange = shape =>
                {
                    // A small window drops both gaps and takes 8 units from each card, 24 for
                    // three.
                    foreach (var gap in gaps)
                        gap.Shown = shape != WindowShape.Small;
                    foreach (var card in cards)
                        card.Rect.Height = shape == WindowShape.Small ? 52 : 60;
                },
            }
        );
        yield return PictureBeside.Make("LanguageScreen", form, settings, new Canvas());
    }

    static SceneObject Card((string Code, string Name, string Question, string Continue) language, Text headline, Text caption)
    {
        var selector = new CardSelector
        {
            Language = language.Code,
            optionText = language.Question,
            buttonText = language.Continue,
            LanguageOptions = headline,
            ButtonText = caption,
        };
        var card = new Button { Kind = ButtonKind.Bare, Radius = 12 };
        // LanguageSettings relies on these names: it finds the Turkish card by "TR" in the
        // object's name, and the mark by "Checked".
        return new SceneObject(
            "Card" + language.Code,
            new Image { Colour = Palette.Surface, Radius = 12 },
            card,
            selector,
            new Row { Padding = (20, 0), Spacing = 12 }
        )
        {
            Children =
            {
                Ui.Label("Name", language.Name, TextStyle.Heading).Sized(grow: 1),
                new SceneObject("Checked", new Icon("check", 20, Palette.Accent)).Hidden(),
            },
        };
    }
}
