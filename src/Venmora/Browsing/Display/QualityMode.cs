using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// Whether the user wants to see products on the web too, where they are shown larger. Before the first time he is asked.
/// </summary>
static class QualityMode
{
    const string Key = "SelectedMode";

    public static bool IsAccepted => PreferenceStore.GetBool(Key);

    public static void Keep(bool accepted)
    {
        PreferenceStore.SetBool(Key, accepted);
        PreferenceStore.Flush();
    }

    public static SceneObject Ask(Interface ui, Action<bool> answered) =>
        ui.Ask(
            Texts.Of("Ürünü web'de de görmek ister misiniz?", "Would you like to see the product on the web too?"),
            Texts.Of(
                "Daha büyük ve ayrıntılı görünür. Sayfa tarayıcınızda açılır.",
                "It is larger and more detailed there. The page opens in your browser."
            ),
            Texts.Of("Hayır", "No"),
            Texts.Of("Evet", "Yes"),
            () => answered(true),
            refused: () => answered(false)
        );
}
