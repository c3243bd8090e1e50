/*
 * Fetches the package and the picture of each item in the three library trees, one after the
 * other. DownloadAllItems starts DownloadAll, which awaits Fetch for each item, shows the progress
 * in the panel and collects the names of those that failed for TellEnd. Packages already kept are
 * passed over, so a run that was stopped or left gaps can simply be started again. Cancelling only
 * sets a flag, which is read between two items.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <remarks>Brings all packages of the library to this device, to work without a network.</remarks>
public sealed partial class CatalogActivationSystem
{
    readonly SceneObject downloadPanel;
    readonly ProgressBar share = new();
    readonly Text DownloadMessage = new("", TextStyle.Compact, Palette.Ink2) { Lines = 0 };
    Routine? fetching;
    bool CancelDownloadAll;

    SceneObject MakeDownloadPanel() =>
        new SceneObject("DownloadPanel", new Column { Spacing = 8, Padding = (8, 0) })
        {
            Children =
            {
                new SceneObject("Share", share),
                new SceneObject("DownloadMessage", DownloadMessage),
                Ui.Row(
                    "Buttons",
                    0,
                    Ui.Button("CancelDownload", "", clicked: CancelDownloadAllItems, height: Ui.Small).Says("Durdur", "Stop")
                ),
            },
        }.Hidden();

    public void DownloadAllItems()
    {
        // One run at a time: a second call during a run does nothing, nor does a call without a
        // session.
        if (fetching is { Done: false } || Repository.CurrentOrNone is not { } session)
            return;
        // The flag stays set after a cancelled run and would end the next one after its first
        // item.
        CancelDownloadAll = false;
        fetching = Run(DownloadAll(session));
    }

    /// <summary>Stops after the package that is under way. What has come stays.</summary>
    public void CancelDownloadAllItems()
    {
        CancelDownloadAll = true;
        DownloadMessage.Content = Texts.Of("İndirme durduruluyor", "Cancelling Download");
    }

    IEnumerator DownloadAll(Repository session)
    {
        List<VenmoraTreeNode> items =
        [
            .. session.VenmoraObjectLibraryTree.getAllItems(),
            .. session.VenmoraTextureLibraryTree.getAllItems(),
            .. session.VenmoraOtherObjectLibraryTree.getAllItems(),
        ];
        // Only items are counted and fetched; Fetch relies on a Node or a NodeObject being there.
        items.RemoveAll(item => !item.IsItem);
        var missing = new List<string>();
        downloadPanel.Shown = true;
        try
        {
            foreach (var (i, item) in items.Index())
            {
                // The share of items already done: with the third of four under way it is 2 / 4 =
                // 0.5.
                share.Value = (float)i / items.Count;
                DownloadMessage.Content =
                    $"{items.Count} / {i + 1}\n{item.NameIn(Texts.Language)}\n{Texts.Of("İndiriliyor", "Downloading")}";
                var fetched = Run(Fetch(item));
                yield return fetched;
                if (!fetched.Result)
                    missing.Add(item.NameIn(Texts.Language));
                if (CancelDownloadAll)
                    yield break;
            }
        }
        finally
        {
            // Hides the panel after cancelling too, where the early exit skips the closing
            // message.
            downloadPanel.Shown = false;
        }
        PreferenceStore.Flush();
        TellEnd(missing);
    }

    void TellEnd(List<string> missing)
    {
        // With five missing, the message gives the number 5 but only the first three names.
        if (missing.Count == 0)
            Screen.Toast(
                Texts.Of(
                    "İndirme tamamlandı. Kitaplık ağ olmadan da kullanılabilir.",
                    "Everything is on this device. The library needs no network."
                )
            );
        else
            Screen.Toast(
                Texts.Of(
                    $"{missing.Count} paket eksik kaldı: {string.Join(", ", missing.Take(3))}.",
                    $"{missing.Count} packages are missing: {string.Join(", ", missing.Take(3))}."
                ),
                "cloud-off",
                error: true,
                action: Texts.Of("Eksikleri indir", "Fetch them"),
                act: DownloadAllItems
            );
    }

    /// <summary>Brings an item's package and picture here, unless they are. Tells whether it can be used without a network.</summary>
    static async Steps<bool> Fetch(VenmoraTreeNode item)
    {
        // A Node makes the item a texture; without one, NodeObject must not be null.
        var (name, type, version) = item.Node is { } texture
            ? (texture.ObjectURL, DownloadType.Texture, texture.Version)
            : (item.NodeObject!.ObjectURL, DownloadType.Object, item.NodeObject.Version);
        // Whether the picture arrives has no influence on the result, which depends on the package
        // alone.
        if (item.PreviewURL is { Length: > 0 } picture && !PreferenceStore.GetBool("Preview" + picture))
            await Previews.Of(World.Current).Load(picture, _ => { });
        // Without an address there is no package to fetch, so the item counts as usable.
        if (string.IsNullOrEmpty(name))
            return true;
        var url = PreProcessor.AddressOf(name, type);
        await DownloadItem(url, version);
        // DownloadItem only logs a failure and returns nothing, so the loader is asked whether the
        // package is kept now.
        if (!PackageLoader.Current.IsKept(url, version))
            return false;
        // Objects are noted by the item's ID, textures by their address name.
        OnThisDevice.Note(type == DownloadType.Object ? item.ID : name);
        return true;
    }

    /// <summary>Keeps a package on this device without using it.</summary>
    static IEnumerator DownloadItem(string url, int version)
    {
        if (PackageLoader.Current.IsKept(url, version))
            yield break;
        var request = PackageLoader.Current.Load(url, version);
        yield return request;
        if (request.Failed)
            Log.Warning($"\"{url}\" was not fetched: {request.Error}");
        request.Release();
    }
}
