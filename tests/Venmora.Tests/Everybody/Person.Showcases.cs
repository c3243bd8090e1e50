using Venmora.Designer;
using Venmora.Showcases;

namespace Venmora.Tests.Everybody;

// Furnished rooms that everybody may open.
public sealed partial class Person
{
    /// <summary>Publishes the open design. It is saved first: what he was told of that comes back, and at the end whether it is published.</summary>
    public string[] Publish(string title)
    {
        others = server.Faults.Held;
        user.Gui.Need<ShowcasePublishing>().SaveShowCase();
        Visitor.Frames(2);
        if (!Visitor.Sees("Tasarım vitrinde yayınlansın mı?"))
            return [];
        Fill("ShowcaseName", title);
        Press("Yayınla");
        Visitor.Frames(2);
        var result = Follow();
        Until(() => !Answer() && user.World.Find<Veil>("InGameUI/UploadPanel") is null);
        return [.. result, .. told.Except(result), Visitor.Sees("Tasarım vitrinlerde yayınlandı.") ? "Published" : "Not published"];
    }

    /// <summary>Opens a showcase in the designer. Tells whether it is among the others.</summary>
    public bool OpenShowcase(string title)
    {
        if (Designs)
            Leave(saves: false);
        Pages.OpenSceneShowCasePanel();
        Rest();
        SceneProperties_Venmora? Card() =>
            Pages
                .Showcases.SceneItemContent.Children.Select(card => card.Get<SceneProperties_Venmora>())
                .FirstOrDefault(card => card?.sahneninIsmi == title);
        if (Card() is not { } card)
            return false;
        user.World.Interface.Click(card.Object);
        Until(() => Designs);
        WasAsked = false;
        UntilOpen(own: true);
        Look();
        return true;
    }
}
