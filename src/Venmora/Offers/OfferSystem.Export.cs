using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Offers;

public sealed partial class OfferSystem : Component
{
    /// <summary>The objects that the grouped view has listed, and its lines.</summary>
    public List<SceneObject> offerSceneObjectList { get; } = [];
    public List<Offer> offerList { get; } = [];

    /// <summary>The grouped view of the design: one line for each product, to be mailed and not to be saved.</summary>
    public void LegacyShowOffer()
    {
        offerSceneObjectList.Clear();
        offerList.Clear();
        foreach (var alike in Sold().GroupBy(part => (part.kodu, Price: ProductPrice.OfPart(part.Object).Amount)))
        {
            var (first, count, price) = (alike.First(), alike.Count(), alike.Key.Price);
            offerSceneObjectList.Add(first.Object);
            offerList.Add(new Offer
            {
                objeninIsmi = first.kodu, markaAdi = first.objeninIsmi, model = first.model, aciklamasi = first.aciklamasi,
                adet = count, birimFiyat = price, tutar = price * count, currency = OfferSceneItem.CurrencyOf(first.currencyCode)
            });
        }
        if (offerList.Count == 0) OpenOfferWarningPanel();
        else OutgoingMail.Current.WriteOffer([.. offerList], string.Join(" + ", offerList.GroupBy(line => line.currency).Select(same => Numbers.Amount(same.Sum(line => line.tutar), same.Key))));
    }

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
            line.renkKodlari.AddRange(ShownTextures.On(item, Repository.Current.VenmoraTextureLibraryTree).Select(texture => texture.ID ?? ""));
            offerList.Add(line);
        }
        Log.Info(RecordJson.WritePlain(offerList));
        offerSceneObjectList.Clear();
        offerList.Clear();
    }
}
