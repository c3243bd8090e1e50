using System.Collections;
using Engine;
using Venmora;
using Venmora.Shell;

namespace Pictures;

/// <summary>A screen and how a user gets there. The steps may wait like every routine.</summary>
sealed record Screen(string Name, Func<App, IEnumerator> Open);

static class Screens
{
    public static readonly Screen[] All =
    [
        new("components", Scene(ComponentSheet.SceneName)),
        .. DesignerScreens.All
    ];

    static Func<App, IEnumerator> Scene(string name) => app => OpenScene(app, name);

    static IEnumerator OpenScene(App app, string name)
    {
        app.World.OpenScene(name);
        yield return null;
    }
}
