/*
 * Fills the component from the library record that a tree node carries, and looks the shown name
 * up anew at each reading. Fill can leave early, and then the later properties keep what they
 * held: a node without a record changes nothing, and a product of the other library stops after
 * the common part. Some setters reshape what they are given, so a value read back can differ from
 * the record's.
 */
using Venmora.Shell;

namespace Venmora.Products;

public partial class ObjectProperties
{
    /// <summary>Its name in the user's language, which may have changed since it was placed.</summary>
    public string ShownName => Repository.NameOf(kodu, objeninIsmi);

    /// <summary>Takes over what the library knows of a product.</summary>
    /// <param name="other">It comes from the library of other objects: these change their size and are neither sets nor limited to
    /// textures.</param>
    public void Fill(VenmoraTreeNode node, bool other)
    {
        if (node.NodeObject is not { } record)
            return;
        objeninIsmi = record.DisplayName(Texts.Language);
        kodu = node.ID;
        urunSayfaURL = record.ObjectURL;
        PreviewURL = record.PreviewURL;
        Version = record.Version;
        Layer = record.Layer;
        aksesuarYukariAsagiKisitlamaVarMi = record.aksesuarYukariAsagiKisitlamaVarMi;
        aksesuarMinY = record.aksesuarMinY;
        // The setter drops the sign: -0.3 is kept as 0.3 and sets aksesuarMaxYNegatifMi, while 0
        // becomes NoLimit.
        aksesuarMaxY = record.aksesuarMaxY;
        aksesuarDefaultGovdeTipiSelectionValue = record.aksesuarDefaultGovdeTipiSelectionValue;
        if (other)
        {
            ResizableObject = true;
            return;
        }
        PlaceToPoint = record.PlaceToPoint;
        teklifeDahilEdilecekMi = record.IncludeToProposal;
        GroupedObject = record.GroupedObject;
        GroupedObjects = record.GroupedObject ? [.. record.GroupedObjects ?? []] : [];
        if (record.TextureFilter)
        {
            objeyeAitKumaslarFiltresi = true;
            objeyeAitKumaslarYeniSistemAktif = record.TextureFilterActivate;
            // The setter turns semicolons into commas, which the later Split(',') depends on.
            objeyeAitKumaslarVirgul = record.Textures;
            kumasAtilabilir_KumasIsımleri = record.TextureField0;
            kumasAtilabilir1_KumasIsımleri = record.TextureField1;
            kumasAtilabilir2_KumasIsımleri = record.TextureField2;
            kumasAtilabilir3_KumasIsımleri = record.TextureField3;
            kumasAtilabilir4_KumasIsımleri = record.TextureField4;
            kumasAtilabilir5_KumasIsımleri = record.TextureField5;
        }
        // Taken with or without a filter, because these texts also carry placing data; FloorHeight
        // reads kumasAtilabilir8_KumasIsımleri.
        kumasAtilabilir6_KumasIsımleri = record.TextureField6;
        kumasAtilabilir7_KumasIsımleri = record.TextureField7;
        kumasAtilabilir8_KumasIsımleri = record.TextureField8;
        kumasAtilabilir9_KumasIsımleri = record.TextureField9;
        ActivateKitchenSystem = record.IsKitchenUnit();
        objectDirection = record.Direction();
        objectType = record.Kind();
    }
}
