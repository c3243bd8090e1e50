using Engine;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    /// <summary>Panels for one task each: they open over the room.</summary>
    IEnumerable<SceneObject> WorkPanels()
    {
        yield return Closed("DirectoryPanel");
        yield return Closed("Debug");
        yield return Closed("TextureDetailPanel",
            Closed("TextureArea", Closed("TextureImage")), Closed("TilingSlider", Closed("Slider"), Closed("NavigationText 1")),
            Closed("UseTilingToggle"), Closed("LinkToURL"));
        yield return Closed("ObjectsDetailPanel",
            Closed("ObjectImageDetail"), Closed("LinkToURLOBJECT"), Closed("LinkToURLOBJECT2"), Closed("Download"));
        yield return Closed("ObjectTexturesPanel", Closed("ScrollRect", Closed("SelectedObjectTexturesContent")));
        yield return Closed("TextureContent");
        yield return Closed("OfferPanel", Closed("OfferedObjectsContent"), Closed("OfferTotalPriceText"), Closed("OfferFormPanel"));
        yield return Closed("MailPanel",
            Closed("toMailInputField"), Closed("toMailInputFieldOffer"), Closed("IFHazirlayan"), Closed("IFTeklifNo"), Closed("IFMusteriAdi"),
            Closed("IFTelefon"), Closed("IFAciklama"));
        yield return Closed("FileBrowser");

        yield return gui.Settings.Object;
    }
}
