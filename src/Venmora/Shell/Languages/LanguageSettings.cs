/*
 * Runs the language choice from its first frame until the workspace opens. A stored language leads
 * straight there unless ChoosesAgain is set; otherwise one card is preselected, and clicks and
 * arrow keys move the selection through Choose. The button and Enter both end in
 * ContinueButtonSelected, which applies the selected language before it changes the scene.
 */
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>Has the sales staff choose their language once; later starts pass by.</summary>
public sealed class LanguageSettings : Component, IUpdate
{
    public const string SceneName = "LanguageScreen";

    /// <summary>The user has come back to choose another language.</summary>
    internal static bool ChoosesAgain { get; set; }

    public required CardSelector[] LanguageButtons { get; init; }

    static string Stored => PreferenceStore.GetString("Language") ?? "";

    // Who passes by sees no question.
    protected override void OnCreated()
    {
        foreach (var part in Object.Children)
            part.Shown = Stored.Length == 0 || ChoosesAgain;
    }

    protected override void OnFirstFrame()
    {
        if (Stored.Length > 0 && !ChoosesAgain)
        {
            Object.World!.OpenScene(SceneNames.Workspace);
            return;
        }
        // Cleared only now, since OnCreated and the test above read it; left set, it would bring
        // the question back at later starts.
        ChoosesAgain = false;
        foreach (var card in LanguageButtons)
            card.Need<Button>().Clicked += () => Choose(card);
        // Falls back to the Turkish card when nothing is stored or no card has the stored code.
        Choose(
            LanguageButtons.FirstOrDefault(card => card.Language == Stored)
                ?? LanguageButtons.First(card => card.Object.Name.Contains("TR"))
        );
    }

    void Choose(CardSelector chosen)
    {
        // All are cleared first: Step looks for the first selected card and ContinueButtonSelected
        // for the last, so they agree only while there is one.
        ResetLanguage();
        chosen.SelectCard();
        foreach (var card in LanguageButtons)
        {
            card.Object.Child("Checked")!.Shown = card == chosen;
            (card.Need<Image>().Outline, card.Need<Image>().OutlineWidth) = card == chosen ? (Palette.Accent, 2) : (Palette.Line2, 1);
        }
    }

    public void ResetLanguage()
    {
        foreach (var card in LanguageButtons)
            card.UnSelectCard();
    }

    public void ContinueButtonSelected()
    {
        if (LanguageButtons.LastOrDefault(card => card.IsCardSelected) is not { } chosen)
            return;
        Translation.Choose(chosen.Language);
        Object.World!.OpenScene(SceneNames.Workspace);
    }

    void IUpdate.Update()
    {
        var (input, ui) = (Object.World!.Input, Object.World.Interface);
        if (input.Pressed(Key.Escape) && Stored.Length > 0)
            Object.World.OpenScene(SceneNames.Workspace);
        else if (input.Pressed(Key.Escape))
            ExitQuestion.Ask(ui);
        else if (input.Pressed(Key.Down))
            Step(1);
        else if (input.Pressed(Key.Up))
            Step(-1);
        // On a card Enter has just chosen it.
        else if (input.Pressed(Key.Enter) && !ui.TakesEscape && (ui.Focus is not { } focus || focus.Get<CardSelector>() is not null))
            ContinueButtonSelected();
    }

    void Step(int by)
    {
        // The ends don't wrap: from the last of three cards, 2 + 1 gives 3 and nothing happens.
        var next = Array.FindIndex(LanguageButtons, card => card.IsCardSelected) + by;
        if (next < 0 || next >= LanguageButtons.Length)
            return;
        Choose(LanguageButtons[next]);
        Object.World!.Interface.Focus = LanguageButtons[next].Object;
    }
}
