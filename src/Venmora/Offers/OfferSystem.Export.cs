using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Offers;

public sealed partial class OfferSystem : Component
{
    /// <summary>The objects that the grouped view has listed, and its lines.</summary>
    public List<SceneObject> offerSceneObjectList { get; } = [];
    public List<Offer> offerList { get; } = [];

    /// <summary>
    /// The grouped view: what the offers of all currencies say now, with one line for each product at one price. It is mailed and not
    /// saved.
    /// </summary>
    public void LegacyShowOffer()
    {
        offerSceneObjectList.Clear();
        offerSceneObjectList.AddRange(Sold().DistinctBy(part => part.kodu).Select(part => part.Object));
        offerList.Clear();
        foreach (var alike in AllLines.GroupBy(line => (line.Code, line.Price is null, line.SalesPrice, line.CurrencyCode)))
        {
            var first = alike.First();
            offerList.Add(
                new Offer
                {
                    objeninIsmi = first.Code,
                    markaAdi = first.Name,
                    aciklamasi = first.Article.Description,
                    adet = alike.Sum(line => line.Quantity),
                    birimFiyat = first.SalesPrice,
                    HasNoPrice = first.Price is null,
                    tutar = alike.Sum(line => line.TotalPrice),
                    liste = alike.Sum(line => line.ListTotal),
                    currency = first.CurrencyCode,
                }
            );
        }
        if (offerList.Count == 0)
            OpenOfferWarningPanel();
        else
            WriteMail([.. offerList], [.. AllLines.Select(line => line.CurrencyCode).Distinct()]);
    }

    /// <summary>Writes the listed objects with the codes of their textures into the log, and forgets them.</summary>
    public void ExportOffer()
    {
        foreach (var item in offerSceneObjectList)
        {
            var product = item.Need<ObjectProperties>();
            var line = new Offer
            {
                aciklamasi = product.aciklamasi,
                birimFiyat = product.birimFiyat,
                markaAdi = product.markaAdi,
                model = product.model,
                objeninIsmi = product.objeninIsmi,
            };
            line.renkKodlari.AddRange(
                ShownTextures.On(item, Repository.Current.VenmoraTextureLibraryTree).Select(texture => texture.ID ?? "")
            );
            offerList.Add(line);
        }
        Log.Info(RecordJson.WritePlain(offerList));
        offerSceneObjectList.Clear();
        offerList.Clear();
    }
}
