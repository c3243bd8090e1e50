using System.Collections;
using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// The catalogue flow's first screen: a language that has a catalogue, then the catalogue of a country. Once both are chosen, later starts
/// go straight to the products.
/// </summary>
public sealed class LanguageOptions : Component
{
    public const string SceneName = "LanguageScene";

    const int WorldCountry = 231,
        NoConnection = 243;

    /// <summary>Seconds after which a wait can be ended.</summary>
    const double Slow = 6;

    /// <summary>The program's id at the push service.</summary>
    public static string PushApplicationId { get; set; } = "7c1f0a52-6f0e-4f0b-9a55-2b6a4b1d3c90";

    public required SceneObject LoadingPanel { get; init; }

    /// <summary>Appears there when the wait has become long, with a button to end it.</summary>
    public required SceneObject Patience { get; init; }
    public required SceneObject LanguageSelectionContent { get; init; }
    public required SceneObject CatalogSelectionPanel { get; init; }
    public required SceneObject CatalogSelectionContent { get; init; }

    /// <summary>Speaks the language that was just chosen.</summary>
    public required Text CatalogSelectionTitle { get; init; }

    /// <summary>Says what is missing, with a button to try again.</summary>
    public required SceneObject WarningMessagePanel { get; init; }
    public required Text WarningMessageText { get; init; }
    public required SceneObject OtherLanguage { get; init; }

    Func<IEnumerator>? lastStep;
    Routine? waiting;

    /// <summary>The language pressed last.</summary>
    public string SelectedLangID { get; private set; } = "";

    readonly string languageBefore = PreferenceStore.GetString("Language") ?? "";

    /// <summary>There is a catalogue to go back to, or at least the place from which the user has come.</summary>
    public bool CanLeave { get; } = ProductManagement.IsCurrent || ProjectManagement.projectInstance is { CameForLanguages: true };

    protected override void OnCreated() => Device.Current.Screen.KeepAwake = true;

    protected override void OnFirstFrame()
    {
        Device.Current.Push.Start(PushApplicationId);
        Start(MakeLanguageButtons);
    }

    void Start(Func<IEnumerator> step)
    {
        lastStep = step;
        WarningMessagePanel.Shown = Patience.Shown = false;
        LoadingPanel.Shown = true;
        waiting?.Stop();
        waiting = Run(OfferToGiveUp());
        Run(step());
    }

    IEnumerator OfferToGiveUp()
    {
        yield return Wait.Seconds(Slow);
        Patience.Shown = true;
    }

    /// <summary>The user does not want to wait any longer.</summary>
    public void GiveUp()
    {
        if (!Patience.ShownInTree)
            return;
        StopRoutines();
        DisplayWarningMessage(
            Texts.Of("Sunucu geç yanıt veriyor. Biraz sonra yeniden deneyin.", "The server is slow to answer. Try again in a while.")
        );
    }

    public void TryAgain()
    {
        if (lastStep is not null)
            Start(lastStep);
    }

    /// <summary>Stays until the user tries again or leaves: without a catalogue there is nothing else to do here.</summary>
    void DisplayWarningMessage(string text)
    {
        LoadingPanel.Shown = false;
        WarningMessageText.Content =
            text.Length > 0
                ? text
                : Texts.Of("Bağlantı yok. İnternete bağlanıp yeniden deneyin.", "No connection. Connect to the internet and try again.");
        OtherLanguage.Shown = LanguageSelectionContent.Children.Count > 0;
        WarningMessagePanel.Shown = true;
    }

    /// <summary>Perhaps another language has a catalogue.</summary>
    public void CloseWarningMessage() => WarningMessagePanel.Shown = CatalogSelectionPanel.Shown = false;

    IEnumerator MakeLanguageButtons()
    {
        var translation = Translation.TranslationInstance!;
        if (translation.TranslationFieldList.Count == 0)
            translation.Load();
        while (translation.Loading)
            yield return null;
        if (translation.TranslationFieldList.Count == 0)
        {
            DisplayWarningMessage("");
            yield break;
        }
        foreach (var old in LanguageSelectionContent.Children.ToArray())
            old.Destroy();
        foreach (var pack in translation.TranslationFieldList.Where(pack => pack.CatalogExists))
        {
            SceneObject? button = null;
            button = LanguageOptionsScene.Tile(Headline(pack), pack.PreviewURL, () =>
            {
                MarkAsSelectedLanguage(pack.LanguageId ?? "", button!);
                GetCatalogs();
            });
            LanguageSelectionContent.Children.Add(button);
        }
        LoadingPanel.Shown = false;
        if (PreferenceStore.GetBool("LanguageSelected") && PreferenceStore.GetBool("CountrySelected"))
            Start(() => GetProducts(PreferenceStore.GetString("Language") ?? "", PreferenceStore.GetInt("CountryId")));
    }

    /// <summary>In capitals as the language itself writes them; "English" has no dotted one.</summary>
    static string Headline(LanguagePack pack)
    {
        var name = pack.LanguageName is { Length: > 0 } known ? known : pack.LanguageId ?? "";
        if (pack.AlignToRight)
            return name;
        try
        {
            return name.ToUpper(CultureInfo.GetCultureInfo(pack.LanguageId ?? ""));
        }
        catch (CultureNotFoundException)
        {
            return name.ToUpperInvariant();
        }
    }

    public void MarkAsSelectedLanguage(string LangId, SceneObject pressedButton)
    {
        SelectedLangID = LangId;
        Translation.Choose(LangId);
        foreach (var button in LanguageSelectionContent.Children)
            LanguageOptionsScene.Mark(button, button == pressedButton);
    }

    /// <summary>Goes on with the chosen language.</summary>
    public void GetCatalogs() => Start(() => GetCatalogs(SelectedLangID));

    public void BackToLanguageSelection() => CatalogSelectionPanel.Shown = false;

    IEnumerator GetCatalogs(string language)
    {
        var request = KnownCatalogs.Ask(language);
        yield return request;
        if (KnownCatalogs.Take(request, language) is not { } catalogs)
        {
            DisplayWarningMessage(
                request.NotReached() ? Translation.TranslationInstance!.Translate(NoConnection) : FailedRequest.Advice(reached: true)
            );
            yield break;
        }
        if (catalogs.Count <= 1)
        {
            // Without a catalogue of its own the language gets the one for all countries.
            Start(() => GetProducts(language, catalogs.FirstOrDefault()?.CountryId ?? WorldCountry));
            yield break;
        }
        CatalogSelectionTitle.Content = language switch
        {
            "TR" => "Katalog seçin",
            "AR" => "اختر الكتالوج",
            _ => "Choose a catalogue",
        };
        foreach (var old in CatalogSelectionContent.Children.ToArray())
            old.Destroy();
        foreach (var catalog in catalogs)
            CatalogSelectionContent.Children.Add(
                LanguageOptionsScene.Tile(catalog.CatalogName ?? "", catalog.CatalogImage, () =>
                    Start(() => GetProducts(language, catalog.CountryId))
                )
            );
        CatalogSelectionContent.Need<Grid>().MostColumns = catalogs.Count;
        CatalogSelectionPanel.Shown = true;
        LoadingPanel.Shown = false;
        // Who has chosen the language by keyboard goes on with it.
        var ui = Object.World!.Interface;
        if (ui.ShowsFocus)
            ui.Focus = CatalogSelectionContent.Children[0];
    }

    IEnumerator GetProducts(string language, int country)
    {
        yield return ProductManagement.Load(language, country);
        if (ProductManagement.Answer == CatalogueAnswer.NoConnection)
            DisplayWarningMessage(Translation.TranslationInstance!.Translate(NoConnection));
        else if (ProductManagement.Answer == CatalogueAnswer.ServerTrouble)
            DisplayWarningMessage(FailedRequest.Advice(reached: true));
        else if (ProductManagement.Answer == CatalogueAnswer.NoProducts)
            DisplayWarningMessage(
                Texts.Of(
                    "Şu anda gösterilecek ürün yok. Biraz sonra yeniden deneyin.",
                    "There are no products to show now. Try again in a while."
                )
            );
        else
        {
            PreferenceStore.SetInt("CountryId", ProductManagement.Country);
            PreferenceStore.SetBool("CountrySelected", true);
            LoadMainScene();
        }
    }

    /// <summary>The choice is made: the next start passes by.</summary>
    public void LoadMainScene()
    {
        KeepChoice();
        ProjectManagement.projectInstance!.LeaveLanguages(languageBefore != PreferenceStore.GetString("Language"));
    }

    static void KeepChoice()
    {
        PreferenceStore.SetBool("LanguageSelected", true);
        PreferenceStore.Flush();
    }

    /// <summary>
    /// Whoever came to look and chooses nothing keeps the catalogue that he has, and its language, and goes on where he was.
    /// </summary>
    public void Leave()
    {
        if (languageBefore.Length > 0 && languageBefore != PreferenceStore.GetString("Language"))
            Translation.Choose(languageBefore);
        if (ProductManagement.IsCurrent)
            KeepChoice();
        ProjectManagement.projectInstance!.LeaveLanguages(changed: false);
    }

    /// <summary>Without a catalogue a room can be drawn all the same.</summary>
    public void OpenWorkspace() => Object.World!.OpenScene(LanguageSettings.SceneName);
}
