using System.Collections;
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.Products;

namespace Pictures;

/// <summary>A kitchen that was clicked together, in a room of 4.1 × 4.6 m.</summary>
static class KitchenScreens
{
    public static readonly Screen[] All =
    [
        new("kitchen-run", app => Build(app, _ => { })),
        new("kitchen-sizes", app => Build(app, kitchen =>
            {
                kitchen.Need<GUIScript>().Views.ShowFromAbove();
                kitchen.MeasurementButtonActivation(fromAbove: true);
                kitchen.ActivateDeactivateMeasuremenet();
            })),
        new("kitchen-distances", app => Build(app, kitchen => kitchen.Need<GUIScript>().Views.ShowFromAbove())),
    ];

    static IEnumerator Build(App app, Action<KitchenController> then)
    {
        yield return LibraryScreens.Open(app, _ => { });
        var (gui, kitchen) = (app.World.Find<GUIScript>("SCRIPTS")!, app.World.Find<KitchenController>("SCRIPTS")!);
        gui.Room.SetCorners([new(0, 0, 0), new(0, 0, 4.6f), new(4.1f, 0, 4.6f), new(4.1f, 0, 0)]);
        gui.Bench.Plan.UpdateWallsOn3DScene();
        yield return Wait.Seconds(0.5);
        gui.Placing.Begin(Card(Article.CornerCabinet), new Ray(gui.Room.Object.PointToWorld(new Vector3(1.5f, 9, 1.7f)), -Vector3.UnitY));
        while (gui.Placing.IsBusy)
            yield return Packing();
        foreach (
            var code in (string[])
                [
                    Article.BaseCabinet60,
                    Article.SinkCabinet,
                    Article.Dishwasher,
                    Article.FridgeCabinet,
                    "-",
                    Article.HobCabinet,
                    Article.DrawerCabinet80,
                    Article.WallCabinet60,
                    Article.CurvedHood,
                ]
        )
        {
            if (code == "-")
                kitchen.PlaceObjectRightLeft();
            else
                gui.Placing.Choose(Card(code));
            while (gui.Placing.IsBusy)
                yield return Packing();
        }
        then(kitchen);
        yield return Wait.Seconds(0.5);
    }

    /// <summary>The server may have to pack the product first.</summary>
    static object? Packing()
    {
        Thread.Sleep(20);
        return null;
    }

    static ObjectProperties Card(string code)
    {
        var card = new ObjectProperties();
        card.Fill(Repository.Current.VenmoraObjectLibraryTree.findNode(code)!, other: false);
        return card;
    }
}
