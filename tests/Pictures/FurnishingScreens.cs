using System.Collections;
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Designer;
using Venmora.Products;

namespace Pictures;

/// <summary>A room that is being furnished. Places are in metres from its middle.</summary>
static class FurnishingScreens
{
    public static readonly Screen[] All =
    [
        new("furnishing", app =>
            Furnish(
                app,
                (Article.Rug, 0, 0.2f),
                (Article.Sofa, -0.2f, 1.9f),
                (Article.CoffeeTable, 0, 0.4f),
                (Article.FloorLamp, 1.6f, 1.7f),
                (Article.Armchair, 1.4f, 0)
            )
        ),
        new("furnishing-placing", app =>
            After(Furnish(app, (Article.Sofa, -0.2f, 1.9f)), gui => gui.Placing.Choose(Card(Article.Armchair)))
        ),
        new("furnishing-window", app => Furnish(app, (Article.Sofa, -0.2f, 1.9f), (Article.DoubleWindow, 0, 1.9f))),
        new("furnishing-no-room", app => Furnish(app, (Article.ExtendingTable, 0, 0.4f), (Article.BedsideTable, 0, 0.4f))),
    ];

    static ObjectProperties Card(string code)
    {
        var session = Repository.Current;
        var other = session.VenmoraObjectLibraryTree.findNode(code) is null;
        var card = new ObjectProperties();
        card.Fill((other ? session.VenmoraOtherObjectLibraryTree : session.VenmoraObjectLibraryTree).findNode(code)!, other);
        return card;
    }

    static IEnumerator After(IEnumerator steps, Action<GUIScript> act)
    {
        yield return steps;
        act(World.Current.Find<GUIScript>("SCRIPTS")!);
    }

    static IEnumerator Furnish(App app, params (string Code, float X, float Z)[] products)
    {
        yield return LibraryScreens.Open(app, _ => { });
        yield return Put(app.World.Find<GUIScript>("SCRIPTS")!, products);
    }

    public static IEnumerator Put(GUIScript gui, params (string Code, float X, float Z)[] products)
    {
        foreach (var (code, x, z) in products)
        {
            gui.Placing.Begin(Card(code), new Ray(gui.Room.Object.PointToWorld(new Vector3(x, 9, z)), -Vector3.UnitY));
            while (gui.Placing.IsBusy)
            {
                // The server may have to pack the product first.
                Thread.Sleep(20);
                yield return null;
            }
        }
    }
}
