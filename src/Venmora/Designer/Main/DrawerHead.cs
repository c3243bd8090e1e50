using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The first line of a task's panel in the drawer: its name, and the cross that ends it.</summary>
static class DrawerHead
{
    public static SceneObject Make(string turkish, string english, Action close) =>
        new("Head", new Row { Padding = new Insets(16, 10, 10, 6), Spacing = 8 })
        {
            Children =
            {
                Ui.Label("Title", "", TextStyle.Heading).Says(turkish, english).Sized(grow: 1),
                Ui.IconButton("Close", "close", "", close).Says("Kapat", "Close"),
            },
        };
}
