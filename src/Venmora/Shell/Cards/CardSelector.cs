using Engine;

namespace Venmora.Shell;

/// <summary>A card that can be chosen: of a project, a room, a design or a language.</summary>
public sealed partial class CardSelector : Component
{
    bool selected;
    Toggle? mark;

    /// <summary>Raised when the card was chosen or given up.</summary>
    public event Action? Changed;

    public bool IsCardSelected
    {
        get => selected;
        set
        {
            if (selected == value)
                return;
            selected = value;
            ShowChoice();
            Changed?.Invoke();
        }
    }

    /// <summary>The id of the card's record.</summary>
    public int CardId { get; set; }

    /// <summary>Shows the choice; without one the card looks the same either way.</summary>
    public Toggle? Checked
    {
        get => mark;
        set
        {
            mark = value;
            ShowChoice();
        }
    }

    /// <summary>Of a language card: the code of its language.</summary>
    public string Language { get; set; } = "";

    /// <summary>Of a language card: the screen's headline and its button, which speak the chosen language.</summary>
    public Text? LanguageOptions { get; set; }
    public Text? ButtonText { get; set; }
    public string optionText { get; set; } = "";
    public string buttonText { get; set; } = "";

    protected override void OnFirstFrame() => ShowChoice();

    /// <summary>Chooses the card, or gives it up when it is chosen.</summary>
    public void SelectCard()
    {
        IsCardSelected = !selected;
        if (!selected)
            return;
        if (LanguageOptions is not null)
            LanguageOptions.Content = optionText;
        if (ButtonText is not null)
            ButtonText.Content = buttonText;
    }

    public void UnSelectCard() => IsCardSelected = false;

    void ShowChoice()
    {
        mark?.SetQuietly(selected);
    }
}
