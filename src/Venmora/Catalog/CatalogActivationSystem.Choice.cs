/*
 * Switches the library to a numbered catalogue or back to the standard one. OpenFirstPanel takes a
 * number, Check fetches its list of packages, AskForPermission tells the size, and DownloadIzin
 * starts Download, which loads the packages and hands number and list to the repository. The steps
 * share one dialog and one routine, and the looked-at catalogue and its packages pass from Check
 * to Download in fields. Each new panel first closes the old one and stops the routine in work, so
 * a routine that opens a panel itself must clear work beforehand.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Catalog;

// A catalogue is known by its number, and the standard one by an empty text.
public sealed partial class CatalogActivationSystem
{
    /// <summary>
    /// Limits only the request for the list; the packages are loaded without a limit set here.
    /// </summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    readonly Text katalogIsmiText = new("", TextStyle.Body, Palette.Ink2);
    /// <summary>
    /// CloseFirstPanel destroys the dialog without clearing this field, and so asks through OrNone
    /// first.
    /// </summary>
    SceneObject? dialog;
    /// <summary>
    /// Replaced, like notice, each time the first panel is built; the initial instances only keep
    /// the fields from being null.
    /// </summary>
    TextInput catalogNumberInput = new();
    Text notice = new();

    /// <summary>What goes on while the panel is open, and ends with it.</summary>
    Routine? work;

    /// <summary>The catalogue that was looked at last.</summary>
    (string Number, string List) looked = ("", "");

    /// <summary>Its packages.</summary>
    List<CataloguePackage> toDownloadFiles = [];

    /// <summary>In megabytes.</summary>
    public int totalDownloadSize => toDownloadFiles.Sum(package => package.Megabytes);

    static Interface Screen => World.Current.Interface;

    SceneObject MakeChoice() =>
        SettingsPanel.Line("Catalogue", "swatches", "Katalog", "Catalogue", OpenFirstPanel, new SceneObject("Value", katalogIsmiText));

    /// <summary>
    /// Copies the catalogue in use into the settings line. The text does not follow by itself, so
    /// this must be called after each change, as Download does.
    /// </summary>
    void TellCatalogue() =>
        katalogIsmiText.Content = Repository.CatalogueInUse is { Length: > 0 } number ? number : Texts.Of("Standart", "Standard");

    /// <summary>Says which catalogue is in use, and takes the number of another one.</summary>
    public void OpenFirstPanel()
    {
        var used = Repository.CatalogueInUse;
        var field = Ui.Input("catalogNumberInput").Keep(out catalogNumberInput);
        // The input is new each time the panel opens, so the handler is attached once to each.
        catalogNumberInput.Submitted += CatalogNumberInputClick;
        Open(
            Ui.Label("Title", Texts.Of("Katalog", "Catalogue"), TextStyle.Title),
            Ui.Label(
                "Text",
                used.Length == 0
                    ? Texts.Of(
                        "Standart katalog kullanılıyor. Numaralı bir katalog, kitaplığa kendi seçkisini ekler.",
                        "The standard catalogue is in use. A numbered one adds its own selection to the library."
                    )
                    : Texts.Of(
                        $"Kitaplıkta {used} numaralı kataloğun seçkisi de var.",
                        $"The library has the selection of catalogue {used} too."
                    ),
                colour: Palette.Ink2,
                lines: 0
            ),
            Ui.Gap(4),
            Ui.Field(Texts.Of("Katalog numarası", "Catalogue number"), field),
            Ui.Label("Notice", "", TextStyle.Compact, Palette.Danger, lines: 0).Keep(out notice),
            Ui.Gap(4),
            Buttons(
                used.Length == 0
                    ? Ui.Button("Close", Texts.Of("Vazgeç", "Cancel"), clicked: CloseFirstPanel)
                    : Ui.Button("Standard", Texts.Of("Standart kataloğa dön", "Back to the standard one"), clicked: StandartModeClick),
                Ui.Button("Check", Texts.Of("Kataloğu bul", "Find the catalogue"), ButtonKind.Primary, clicked: CatalogNumberInputClick)
            )
        );
        // Comes after Open, which puts the field on the screen.
        Screen.Focus = field;
    }

    /// <summary>
    /// Replaces the panel that is open. Since this also stops work, a routine that belongs to the
    /// new panel has to be started afterwards.
    /// </summary>
    void Open(params ReadOnlySpan<SceneObject> content)
    {
        CloseFirstPanel();
        dialog = Screen.Dialog("CatalogPanel", 440, CloseFirstPanel, content);
    }

    static SceneObject Buttons(params ReadOnlySpan<SceneObject> buttons) =>
        new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End }).With(buttons);

    /// <summary>Ends what is under way. Packages that have arrived stay on this device.</summary>
    public void CloseFirstPanel()
    {
        work?.Stop();
        dialog.OrNone()?.Destroy();
    }

    /// <summary>Back to the library that everybody has.</summary>
    public void StandartModeClick()
    {
        // Calls Look directly, because the empty number of the standard catalogue would be refused
        // as typed input.
        if (Repository.CatalogueInUse.Length > 0)
            Look("");
    }

    public void CatalogNumberInputClick()
    {
        // Spaces around the number do not count: " 12 " looks up "12". An empty text, "." and ".."
        // get the notice, while "1.2" goes through.
        var number = catalogNumberInput.Text.Trim();
        // These would name folders outside of the catalogues'.
        if (number.Trim('.').Length == 0)
            notice.Content = Texts.Of("Kataloğun numarasını yazın.", "Type the catalogue's number.");
        else
            Look(number);
    }

    void Look(string number)
    {
        // A new check ends the one under way, so a late answer to an earlier number cannot replace
        // the later one.
        work?.Stop();
        work = Run(Check(number));
    }

    IEnumerator Check(string number)
    {
        notice.Content = "";
        var kept = number.Length == 0 ? "wwwTextLocal" : "wwwTextLocalCatalog";
        var request = HttpRequest.Get(CataloguePackage.ListOf(number), patience: patience);
        yield return request;
        if (request.Failed)
        {
            var missing = request.Status == 404;
            // Its packages may be on this device.
            if (!missing)
            {
                looked = (number, PreferenceStore.GetString(kept) ?? "");
                toDownloadFiles = CataloguePackage.ReadList(PreferenceStore.GetString(kept) ?? "") ?? [];
            }
            // A 404 is told as a number that does not exist; any other failure is put down to the
            // connection.
            notice.Content = missing
                ? Texts.Of($"{number} numaralı bir katalog yok.", $"There is no catalogue {number}.")
                : Texts.Of(
                    "Katalog listesi alınamadı. Bağlantınızı kontrol edip yeniden deneyin.",
                    "The list of catalogues could not be fetched. Check your connection and try again."
                );
            yield break;
        }
        // ReadList may give null or an empty list, and both end here. The text is therefore stored
        // only once at least one package could be read from it.
        if (CataloguePackage.ReadList(request.Text) is not { Count: > 0 } packages)
        {
            notice.Content = Texts.Of("Bu katalogda kullanılabilecek bir şey yok.", "Nothing in this catalogue can be used.");
            yield break;
        }
        PreferenceStore.SetString(kept, request.Text);
        PreferenceStore.Flush();
        (looked, toDownloadFiles, work) = ((number, request.Text), packages, null);
        // This opens a panel and so stops whatever work holds. Work was set to null just before,
        // or this routine would stop itself.
        AskForPermission();
    }

    void AskForPermission()
    {
        var (number, used) = (looked.Number, Repository.CatalogueInUse);
        // Warns only when a numbered catalogue is really given up: from "12" to "15" or to the
        // standard one, but not from "12" to "12" or from the standard one.
        var leaves =
            used.Length > 0 && used != number
                ? Texts.Of(
                    $" {used} numaralı kataloğun seçkisi kitaplıktan çıkar.",
                    $" The selection of catalogue {used} leaves the library."
                )
                : "";
        var name =
            number.Length == 0
                ? Texts.Of("Standart katalog", "The standard catalogue")
                : Texts.Of($"{number} numaralı katalog", $"Catalogue {number}");
        Open(
            Ui.Label(
                "Title",
                Texts.Of("Katalog İndirilecek. Emin Misiniz ?", "Catalog will be downloaded. Are You Sure?"),
                TextStyle.Title,
                lines: 0
            ),
            Ui.Label("Text", $"{name}: {totalDownloadSize} MB.{leaves}", colour: Palette.Ink2, lines: 0),
            Ui.Gap(8),
            Buttons(
                Ui.Button("No", Texts.Of("Vazgeç", "Cancel"), clicked: () => DownloadIzin(0)),
                Ui.Button("Yes", Texts.Of("İndir", "Download"), ButtonKind.Primary, "download", () => DownloadIzin(1))
            )
        );
    }

    /// <param name="izin">1 fetches the catalogue that was looked at last, 0 goes back to the choice.</param>
    public void DownloadIzin(int izin)
    {
        if (izin == 0)
            OpenFirstPanel();
        // Values other than 0 and 1 do nothing.
        if (izin != 1)
            return;
        Open(
            Ui.Label("Title", Texts.Of("Katalog indiriliyor", "Downloading the catalogue"), TextStyle.Title),
            Ui.Label("Text", "", colour: Palette.Ink2).Keep(out Text text),
            Ui.Gap(4),
            new SceneObject("Progress", new ProgressBar()),
            Ui.Gap(8),
            Buttons(Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), clicked: CloseFirstPanel))
        );
        // Has to follow Open, which would stop it. The bar is looked up in the dialog that Open
        // has just stored.
        work = Run(Download(text, dialog!.FirstBelow<ProgressBar>()!));
    }

    IEnumerator Download(Text text, ProgressBar bar)
    {
        foreach (var (i, package) in toDownloadFiles.Index())
        {
            var request = PackageLoader.Current.Load(package.AddressIn(looked.Number), package.Version);
            try
            {
                while (!request.Done)
                {
                    // Shows the package under way, not the whole, so the bar begins anew with each
                    // one. The second of three at 0.4 reads "Package 2 of 3, 40%".
                    bar.Value = request.Progress;
                    text.Content = Texts.Of(
                        $"Paket {i + 1} / {toDownloadFiles.Count}, %{request.Progress * 100:0}",
                        $"Package {i + 1} of {toDownloadFiles.Count}, {request.Progress * 100:0}%"
                    );
                    yield return null;
                }
                if (request.Failed)
                {
                    Log.Warning($"The catalogue's package \"{package.Name}\" was not fetched: {request.Error}");
                    // Cleared first, because OpenFirstPanel stops the routine in work, which is
                    // this one.
                    work = null;
                    OpenFirstPanel();
                    // OpenFirstPanel has made a new notice label, so a text set before it would be
                    // lost with the old panel.
                    notice.Content = Texts.Of(
                        "Katalog indirilemedi, kitaplık olduğu gibi duruyor. Daha sonra yeniden deneyin.",
                        "The catalogue could not be downloaded, and the library is as it was. Try again later."
                    );
                    yield break;
                }
            }
            finally
            {
                // The packages are only to be on this device, so each request is let go once it
                // has ended, also when it failed.
                request.Release();
            }
        }
        var session = Repository.Current;
        // Reached only when no package has failed; until here the repository keeps its catalogue.
        // The change is run by the session, not by this component.
        yield return session.Run(session.TakeCatalogue(looked.Number, looked.List));
        // Reads the catalogue in use from the repository, and so must wait until TakeCatalogue has
        // ended.
        TellCatalogue();
        work = null;
        CloseFirstPanel();
        Screen.Toast(
            looked.Number.Length == 0
                ? Texts.Of("Standart katalog kullanılıyor.", "The standard catalogue is in use.")
                : Texts.Of(
                    $"{looked.Number} numaralı kataloğun seçkisi kitaplıkta.",
                    $"The selection of catalogue {looked.Number} is in the library."
                )
        );
    }
}
