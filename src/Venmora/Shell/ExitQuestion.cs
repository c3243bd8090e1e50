using Engine;

namespace Venmora.Shell;

/// <summary>Asks before the program is closed with a key that is also the way back.</summary>
static class ExitQuestion
{
    public static void Ask(Interface ui) =>
        ui.Ask(
            Texts.Of("Venmora kapatılsın mı?", "Close Venmora?"),
            Texts.Of("Kaydettiğiniz her şey yerinde kalır.", "Everything you have saved stays."),
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Kapat", "Close"),
            () => World.Current.Close()
        );
}
