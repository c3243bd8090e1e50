using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Offers;

public sealed partial class OfferSystem : Component
{
    /// <summary>The objects that the grouped view has listed, and its lines.</summary>
    public List<SceneObject> offerSceneObjectList { get; } = [];
    public List<Offer> offerList { get; } = [];

    /// <summary>Writes the listed objects with the codes of their textures into the log, and forgets them.</summary>
    public void ExportOffer()
    {
        foreach (var item in offerSceneObjectList)
        {
            var product = item.Need<ObjectProperties>();
            var line = new Offer
            {
                aciklamasi = product.aciklamasi, birimFiyat = product.birimFiyat, markaAdi = product.markaAdi, model = product.model, objeninIsmi = product.objeninIsmi
            };
            line.renkKodlari.AddRange(ShownTextures.On(item, Repository.Current.VenmoraTextureLibraryTree).Select(texture => texture.ObjectURL ?? ""));
            offerList.Add(line);
        }
        Log.Info(RecordJson.WritePlain(offerList));
        offerSceneObjectList.Clear();
        offerList.Clear();
    }
}
