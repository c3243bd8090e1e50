/*
 * Copies a library card's knowledge onto a product in the room, reads the hanging height from one
 * of the texture texts, and hands the product to the open offer. TakeFrom overwrites without
 * merging, so an empty value on the card empties the product's too. ObjectID, positioned and
 * Dimensions are left alone. Lists are copied into new ones, so that changing the product's list
 * does not change the card's.
 */
using System.Collections;
using Venmora.Backend;
using Venmora.Offers;

namespace Venmora.Products;

public partial class ObjectProperties
{
    /// <summary>Centimetres from the floor to the lower edge in a room of the usual height; 0 for what stands where it is put.</summary>
    public float FloorHeight => Numbers.TryRead(kumasAtilabilir8_KumasIsımleri, out float centimetres) && centimetres > 0 ? centimetres : 0;

    /// <summary>Adds the product to the open offer, as the backend sells it.</summary>
    public IEnumerator OfferSceneExternalSystemConnection() => OfferSystem.instance!.AddFromLibrary(this);

    /// <summary>
    /// The record of a product in the room takes over what a card of the library knows. What belongs to the product itself stays.
    /// </summary>
    public void TakeFrom(ObjectProperties card)
    {
        (onizlemesi, markaAdi, objeninIsmi, model) = (card.onizlemesi, card.markaAdi, card.objeninIsmi, card.model);
        kodu = card.kodu;
        Layer = card.Layer;
        rengi = card.rengi;
        // StoredId reads this text for a product that is not on a wall, so after this step its id
        // is the card's; an empty text means 0.
        turu = card.turu;
        aciklamasi = card.aciklamasi;
        kisaAciklama = card.kisaAciklama;
        (urunSayfaURL, Version, PreviewURL, URL1, URL2) = (card.urunSayfaURL, card.Version, card.PreviewURL, card.Link, card.URL2);
        teklifeDahilEdilecekMi = card.teklifeDahilEdilecekMi;
        birimFiyat = card.birimFiyat;
        OwnPrice = card.OwnPrice;
        currencyCode = card.currencyCode;
        SalesType = card.SalesType;
        (fiyat1, fiyat2, fiyat3, fiyat4, fiyat5) = (card.fiyat1, card.fiyat2, card.fiyat3, card.fiyat4, card.fiyat5);
        (ProductId, CategoryID, GuestUser) = (card.ProductId, card.CategoryID, card.GuestUser);
        (PlaceToPoint, ResizableObject, Gruplanabilir) = (card.PlaceToPoint, card.ResizableObject, card.Gruplanabilir);
        (GroupedObject, GroupedObjects) = (card.GroupedObject, [.. card.GroupedObjects]);

        objeyeAitKumaslarFiltresi = card.objeyeAitKumaslarFiltresi;
        objeyeAitKumaslarYeniSistemAktif = card.objeyeAitKumaslarYeniSistemAktif;
        objeyeAitKumaslarVirgul = card.objeyeAitKumaslarVirgul;
        // With the new system the comma text is the source and the card's own list is ignored:
        // "A,B" gives A and B. Otherwise the list itself is copied.
        objeyeAitKumaslar = card.objeyeAitKumaslarYeniSistemAktif
            ? [.. (card.objeyeAitKumaslarVirgul ?? "").Split(',')]
            : [.. card.objeyeAitKumaslar];
        kumasAtilabilir_KumasIsımleri = card.kumasAtilabilir_KumasIsımleri;
        kumasAtilabilir1_KumasIsımleri = card.kumasAtilabilir1_KumasIsımleri;
        kumasAtilabilir2_KumasIsımleri = card.kumasAtilabilir2_KumasIsımleri;
        kumasAtilabilir3_KumasIsımleri = card.kumasAtilabilir3_KumasIsımleri;
        kumasAtilabilir4_KumasIsımleri = card.kumasAtilabilir4_KumasIsımleri;
        kumasAtilabilir5_KumasIsımleri = card.kumasAtilabilir5_KumasIsımleri;
        kumasAtilabilir6_KumasIsımleri = card.kumasAtilabilir6_KumasIsımleri;
        kumasAtilabilir7_KumasIsımleri = card.kumasAtilabilir7_KumasIsımleri;
        // The card's FloorHeight reads this same text, and the last assignment puts the result
        // into UpperKitchenObject_DefaultFloorHeight. "140" gives 140 centimetres, from which
        // OnWall reckons a middle at 1.4 metres plus half its extent. Text that cannot be read,
        // zero or a negative number gives 0, and then HeightOn has only the neighbours to go by.
        kumasAtilabilir8_KumasIsımleri = card.kumasAtilabilir8_KumasIsımleri;
        kumasAtilabilir9_KumasIsımleri = card.kumasAtilabilir9_KumasIsımleri;
        objectType = card.objectType;
        objectDirection = card.objectDirection;
        // Of the limits that follow, the upper one arrives without its sign, as the card's setter
        // has removed it already. Its flag therefore has to be copied along with it.
        aksesuarDefaultGovdeTipiSelectionValue = card.aksesuarDefaultGovdeTipiSelectionValue;
        (aksesuarYukariAsagiKisitlamaVarMi, aksesuarMinY) = (card.aksesuarYukariAsagiKisitlamaVarMi, card.aksesuarMinY);
        (aksesuarMaxY, aksesuarMaxYNegatifMi) = (card.aksesuarMaxY, card.aksesuarMaxYNegatifMi);
        (UpperKitchenObject_DefaultFloorHeight, ActivateKitchenSystem) = (card.FloorHeight, card.ActivateKitchenSystem);
    }
}
