using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The scene of the products: its pages do the work, and here are the names under which others ask for it.</summary>
public sealed partial class ProductScene : Component, IUpdate
{
    readonly RoutineQueue queue;

    public ProductScene()
    {
        queue = new RoutineQueue(this);
        Tree = new CategoryTree(this);
        Page = new CollectionPage(this);
        networkManager = new MyNetworkManager { ProductCode = () => DownloadingMaterial?.Code ?? "" };
    }

    public CategoryTree Tree { get; }
    public CollectionPage Page { get; }

    /// <summary>"CreateUserPanel": asks for whom the favourites are.</summary>
    public required CustomerForm CustomerForm { get; init; }

    /// <summary>What opens a product up close. While there is nothing, tiles are only looked at.</summary>
    public Action<MaterialProperties>? Inspect
    {
        get;
        set
        {
            field = value;
            Page.Refresh();
        }
    }

    /// <summary>The tile whose product was opened last.</summary>
    public MaterialProperties? DownloadingMaterial { get; private set; }

    internal Action<MaterialProperties>? Chosen => Inspect is null ? null : Open;

    Interface Ui => Object.World!.Interface;
    static MainScript Main => MainScript.mainScriptInstance!;

    void Open(MaterialProperties tile)
    {
        DownloadingMaterial = tile;
        tile.LogProductDisplayListAdd();
        Inspect?.Invoke(tile);
    }

    void IUpdate.Update()
    {
        if (Object.World!.Input.Pressed(Key.Escape))
            CloseMaterialPanel();
    }

    /// <summary>Runs routines one after the other. Another page drops those that still wait.</summary>
    public void Enqueue(IEnumerator routine) => queue.Enqueue(routine);

    /// <summary>Leads one step up; from the first page home.</summary>
    public void CloseMaterialPanel()
    {
        if (!Page.TryGoBack())
            BackToMainScene();
    }

    public void CloseGameMenu() => Main.CloseGameMenu();

    public void BackToMainScene() => Main.ShowHome();
}
