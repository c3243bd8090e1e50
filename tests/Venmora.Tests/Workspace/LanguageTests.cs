using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

public sealed class LanguageTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void Who_changes_the_language_in_the_catalogue_finds_his_projects_in_it()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Until(() => visitor.Sees("3 oda"));
        PanelHandler.Current!.BackToCorvanApp();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
        visitor.Frames(3);
        Translation.Choose("EN");
        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.Sees("3 rooms"));
        Assert.False(visitor.Sees("3 oda"));
    }
}
