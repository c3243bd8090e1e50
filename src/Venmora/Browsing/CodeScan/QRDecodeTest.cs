using System.Collections;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// Takes the codes that hang in a showroom, seen by the camera, typed or from a picture: one opens a room, another one belongs to a
/// product.
/// </summary>
public sealed class QRDecodeTest : Component
{
    const int BelongsToNothing = 610,
        MostCharacters = 200;

    public QRDecodeTest() => networkManager = new MyNetworkManager_QR { ProductCode = () => productCode };

    public required TextInput UiText { get; init; }

    /// <summary>Leads to the page of a product that cannot be projected here.</summary>
    public required SceneObject ProductWay { get; init; }
    public MyNetworkManager_QR networkManager { get; }

    /// <summary>The product whose code came last.</summary>
    public string productCode { get; private set; } = "";

    static ICodeScanner Scanner => Device.Current.Scanner;

    protected override void OnEnabled() => Scanner.Scanned += qrScanFinished;

    protected override void OnDisabled() => Scanner.Scanned -= qrScanFinished;

    public void Stop() => Scanner.Stop();

    public void BackToMainScene() => GotoNextScene(SceneNames.Catalogue);

    public void GotoNextScene(string scene)
    {
        Stop();
        Object.World!.OpenScene(scene);
    }

    public void TakeTyped() => qrScanFinished(UiText.Text.Trim());

    public void ChoosePicture() => Run(CodeFile.Read(qrScanFinished, Refuse));

    public void qrScanFinished(string code)
    {
        UiText.SetQuietly(code.Length > MostCharacters ? code[..MostCharacters] + "…" : code);
        UiText.Accept();
        ProductWay.Shown = false;
        if (code.Length > 0)
            Run(Find(code));
        else
            Refuse(Texts.Of("Bir kod yazın.", "Type a code."));
    }

    IEnumerator Find(string code)
    {
        var rooms = MainScript.mainScriptInstance!.Showrooms.List;
        yield return rooms.Fetch();
        if (rooms.Find(code) is { } room)
            room.OpenSceneRoutine();
        else if (IsOlderRoom(code))
            ProjectManagement.projectInstance!.OpenLoadingScene(code, 1);
        else if (ProjectManagement.projectInstance is { MayProject: true } && IsProduct(code))
        {
            productCode = code;
            ShowProductButtonClick(code);
        }
        else if (ProductManagement.WithCode(code) is { } found)
        {
            productCode = code;
            Object.World!.Interface.Toast(Texts.Of(BelongsToNothing), "info");
            Texts.Place(ProductWay, Texts.Of($"Ürünü aç: {found.Title}", $"Open the product: {found.Title}"));
            ProductWay.Shown = true;
        }
        else if (rooms.IsMissing)
            Refuse(
                Texts.Of(
                    "Showroom listesi yüklenemedi. Bağlantınızı kontrol edip yeniden deneyin.",
                    "The showrooms could not be loaded. Check your connection and try again."
                )
            );
        else
            Refuse(Texts.Of(BelongsToNothing));
    }

    public void OpenProduct()
    {
        var product = ProductManagement.WithCode(productCode)!;
        ProjectManagement.projectInstance!.NextPlace = new PlaceInCollection
        {
            Series = $"{ProductManagement.FindParentCategory(product)?.Id}",
            Product = product,
        };
        GotoNextScene(SceneNames.Products);
    }

    /// <summary>Showrooms hang out codes that no list names. Such a code has "scene03" to "scene12" in it.</summary>
    static bool IsOlderRoom(string code) =>
        IsName(code) && Enumerable.Range(3, 10).Any(number => code.Contains($"scene{number:00}", StringComparison.OrdinalIgnoreCase));

    /// <summary>Nothing else becomes the name of a package or goes to the projection.</summary>
    static bool IsName(string code) =>
        code.Length <= MostCharacters && code.All(letter => char.IsLetterOrDigit(letter) || letter is '_' or '-' or ' ');

    /// <summary>The projection may know products that this catalogue doesn't have. Their codes have a "_".</summary>
    static bool IsProduct(string code) => ProductManagement.WithCode(code) is not null || code.Contains('_') && IsName(code);

    public void ShowProductButtonClick(string productCode) => networkManager.Show(productCode);

    void Refuse(string why) => UiText.Refuse(why);
}
