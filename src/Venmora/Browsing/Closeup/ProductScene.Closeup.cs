using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>One of its products up close.</summary>
public sealed partial class ProductScene : IDoubleTapped
{
    /// <summary>A line of what the catalogue knows of a product.</summary>
    public sealed record ObjectDescription(string DescriptionName, string DescriptionDetails);

    /// <summary>What was on the stage when it was left last.</summary>
    public List<SceneObject> ActiveModels { get; private set; } = [];

    /// <summary>Absent where products are only looked at.</summary>
    internal ProductInfoPanel? Closeup { get; set; }

    /// <summary>The product that is or was on the stage, and its finish.</summary>
    public string SelectedTextureCode { get; private set; } = "";
    public string SelectedBumpCode { get; internal set; } = "";

    /// <summary>The product is looked at in the browser too, and what is chosen here is shown there.</summary>
    public bool ThreeJSMode
    {
        get;
        private set
        {
            field = value;
            Closeup?.SayWhere(onTheWeb: value);
        }
    }

    internal void ShowUpClose(MaterialProperties tile)
    {
        ObjectInformation(tile);
        OpenProductInfoPanel();
    }

    /// <summary>Makes a product the one that everything else here is about.</summary>
    public void ObjectInformation(MaterialProperties tile)
    {
        DownloadingMaterial = tile;
        SelectedTextureCode = tile.Code ?? "";
        SelectedBumpCode = ProductDescription.FinishesOf(tile).FirstOrDefault() ?? "";
        ProjectManagement.projectInstance!.Show(tile.productProperties);
    }

    public void OpenProductInfoPanel()
    {
        if (DownloadingMaterial is { } tile)
            Closeup?.Open(tile);
    }

    /// <summary>Back to where the product was chosen.</summary>
    public void CloseProductInfoPanel()
    {
        FindActiveModelChild();
        ThreeJSMode = false;
        Closeup?.Close();
        if (Page.ShowsFavourites)
            Page.Refresh();
        else
            Page.OfferShowrooms();
        ProjectManagement.projectInstance!.Show(null);
    }

    public void FindActiveModelChild() =>
        ActiveModels = Closeup is null ? [] : [.. Closeup.Stage.Object.Children.Where(child => child.Shown)];

    public void ActivationForActiveModels()
    {
        foreach (var model in ActiveModels)
            if (model.Exists())
                model.Shown = true;
    }

    /// <summary>Shows the product on a piece of furniture, or alone again.</summary>
    /// <param name="caption">Says what the next press does.</param>
    public void ActivateDeactivateFurniture(Text caption) => Closeup?.SwitchFurniture(caption);

    /// <summary>Lays a panel on its side, or puts it up again.</summary>
    public void ModelRotation() => Closeup?.Turn();

    public void DoubleTap(TapGesture gesture) => Closeup?.ShowFront();

    void IDoubleTapped.OnDoubleTap(TapGesture gesture) => DoubleTap(gesture);

    internal void ChooseFinish(string code)
    {
        Enqueue(DownloadNormalMap(code, DownloadingMaterial!));
        if (ThreeJSMode)
            OpenThreeJS(SelectedTextureCode, code);
    }

    /// <summary>Gives the product on the stage another finish.</summary>
    public IEnumerator DownloadNormalMap(string code, MaterialProperties tile)
    {
        if (tile != DownloadingMaterial)
            yield break;
        SelectedBumpCode = code;
        if (Closeup?.Dress(code) is { } dressing)
            yield return dressing;
    }

    /// <summary>Opens the product's page in the browser, where there is one for such products.</summary>
    public void OpenThreeJS(string texture, string finish)
    {
        (SelectedTextureCode, SelectedBumpCode) = (texture, finish);
        if (ProductManagement.WithCode(texture) is { } shown && ProductViewer.AddressOf(shown, finish) is { } address)
            ThreeJSMode = WebView.Show(Object.World!, address);
    }

    /// <summary>Opens the product's page once more, or goes there for the first time.</summary>
    internal void OpenViewer()
    {
        if (ThreeJSMode)
            OpenThreeJS(SelectedTextureCode, SelectedBumpCode);
        else
            ChangeMode();
    }
}
