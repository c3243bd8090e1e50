/*
 * Walks through the designer with key presses alone, in a window of 640 × 480, from the workspace
 * to a furnished room that is saved on registering. Choose waits until a control is there, has
 * GoTo press Tab until the focus is on it, and confirms with Enter, so a control that Tab cannot
 * reach fails the test. Each step needs the screen that the one before it has opened.
 */
using Engine;
using LocalServer.Content;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>Somebody without a mouse, in the smallest window.</summary>
public sealed class KeyboardTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>Goes on with Tab until the keyboard is where these words stand, or a control with this name.</summary>
    static void GoTo(Visitor visitor, string wanted)
    {
        bool Says(SceneObject part) => part.ShownInTree && part.Get<Text>()?.Content.StartsWith(wanted, StringComparison.Ordinal) == true;
        bool Found(SceneObject item) => item.Name == wanted || item.Tree().Any(Says);
        var passed = new List<string>();
        // The bound ends a search in which the focus only goes round in a circle; the names it
        // passed then stand in the failure.
        for (var i = 0; i < 120; i++)
        {
            visitor.Press(Key.Tab);
            if (visitor.Ui.Focus is not { } focus)
                continue;
            if (Found(focus))
                return;
            passed.Add(focus.Name);
        }
        Assert.Fail($"Tab does not reach \"{wanted}\", but {string.Join(", ", passed.Distinct())}");
    }

    /// <summary>
    /// Waits before it searches, since GoTo would use up its presses while the control is still
    /// being loaded.
    /// </summary>
    static void Choose(Visitor visitor, string wanted)
    {
        visitor.Until(() => visitor.Sees(wanted) || visitor.World.Find(wanted) is not null);
        GoTo(visitor, wanted);
        visitor.Press(Key.Enter);
        visitor.Frames(3);
    }

    [Fact]
    public void A_guest_furnishes_a_room_and_saves_it_by_registering()
    {
        using var visitor = new Visitor(demo);
        visitor.World.WindowSize = new(640, 480);
        visitor.OpenWorkspace();
        Venmora.Workspace.PanelHandler.Current!.OpenARandNormalModePanel();
        Venmora.Workspace.PanelHandler.Current.OpenDesignSceneDirectly();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Designer);
        visitor.Frames(3);
        Choose(visitor, "Oda, 500");
        foreach (var step in (string[])["Oturma odası", "Kanepeler", "Üçlü kanepe", "Middle"])
            Choose(visitor, step);
        visitor.Until(() => visitor.World.Tagged(PlacedProducts.Tag).Any());
        Assert.Equal(Article.Sofa, visitor.World.Tagged(PlacedProducts.Tag).Single().Need<ObjectProperties>().kodu);

        Choose(visitor, "NormalSave");
        Choose(visitor, "Hesap oluştur");
        (string Field, string Text)[] details =
        [
            ("FirstName", "Can"),
            ("MailAddress", "can@klavye.example"),
            ("Password", "kirmizi"),
            ("PasswordConfirmation", "kirmizi"),
        ];
        foreach (var (field, typed) in details)
        {
            // GoTo presses Tab before it looks, so it would leave a field that already has the
            // focus and have to come all the way round.
            if (visitor.Ui.Focus?.Name != field)
                GoTo(visitor, field);
            visitor.Type(typed);
        }
        visitor.Press(Key.Enter);
        visitor.Until(() => visitor.Sees("Projeyi kaydet"));
        visitor.Type("Yeni evimiz");
        visitor.Press(Key.Enter);
        // Enter only starts the saving, so wait until the design lies with the backend and nothing
        // is under way.
        visitor.Until(() => Repository.Current.Saved is { Place: SavePlace.Backend, Busy: false });
    }
}
