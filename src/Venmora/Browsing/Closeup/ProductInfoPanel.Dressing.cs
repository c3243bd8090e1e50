using System.Collections;
using Engine;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>How the product gets onto its stage: from its packages, and without them not at all.</summary>
sealed partial class ProductInfoPanel
{
    const int LoadingText = 108;

    Routine? dressing;
    Mesh? boards;
    string worn = "";

    /// <summary>Fetches the product in a finish and puts it on the stage. Until then there stays what is there.</summary>
    public Routine? Dress(string finish)
    {
        CancelDownload();
        return dressing = shown is { } tile ? scene.Run(Fetch(tile, finish)) : null;
    }

    /// <summary>Puts a product on the stage, also one that has left it for the web, and ends when it stands there.</summary>
    /// <param name="anew">Takes the boards of a floor anew.</param>
    public IEnumerator Load(MaterialProperties tile, bool anew)
    {
        if (anew)
            boards = null;
        if (shown == tile)
            Dress(scene.SelectedBumpCode);
        else
            Open(tile);
        yield return dressing;
    }

    IEnumerator LayBoards(MaterialProperties tile)
    {
        var package = FloorBoards.Load(tile);
        try
        {
            while (!package.Done)
            {
                Tell(package.Progress / 2);
                yield return null;
            }
            boards = FloorBoards.Of(package);
        }
        finally
        {
            package.Release();
        }
        if (boards is not null)
            Stage.Resize(Piece());
    }

    void Tell(float arrived) => progress.Content = $"{Texts.Of(LoadingText)}{MathF.Round(arrived * 100)}%";

    public void CancelDownload()
    {
        dressing?.Stop();
        waiting.Shown = false;
    }

    IEnumerator Fetch(MaterialProperties tile, string finish)
    {
        var first = !Stage.Model.Shown;
        (waiting.Shown, again.Shown) = (first, false);
        if (first)
            (furniture.Shown, advises) = (false, false);
        var isFloor = tile.ProductType == Floor && boards is null;
        if (isFloor)
            yield return LayBoards(tile);
        var request = SurfaceLookRequest.OfCatalogue(tile.MaterialURL ?? "", finish.Length > 0 ? finish : null, tile.Version);
        try
        {
            while (!request.Done)
            {
                Tell(isFloor ? (1 + request.Progress) / 2 : request.Progress);
                yield return null;
            }
            if (request.Look is { } look && (first || !request.LacksFinish))
            {
                yield return request.Unpacked();
                Stage.Material = look.Material;
                if (!request.LacksFinish)
                    worn = finish;
                Tell(1);
                while (cover.Closed)
                    yield return null;
                DisplaySettings.Current?.ShowLook();
                waiting.Shown = false;
                (furniture.Shown, advises) = (MayDressFurniture, !HasTurned);
            }
            else if (first)
            {
                progress.Content = Texts.Of("Ürün 3B olarak yüklenemedi", "The product could not be loaded in 3D");
                again.Shown = true;
                yield break;
            }
            if (request.Look is not null && !request.LacksFinish)
                yield break;
            // What is chosen is what is seen.
            scene.SelectedBumpCode = worn;
            words.ShowFinishes(tile, worn);
            Screen.Toast(Texts.Of("Bu yüzey yüklenemedi", "This finish could not be loaded"), "warning", error: true);
        }
        finally
        {
            request.Release();
        }
    }
}
