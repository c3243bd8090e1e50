using Engine;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

/// <summary>Somebody who stands in one of the demo's showrooms.</summary>
sealed class InShowroom : IDisposable
{
    public InShowroom(DemoServer demo, string room)
    {
        Visitor = new Visitor(demo);
        PreferenceStore.SetString("Language", "TR");
        Visitor.Open(SceneNames.Catalogue);
        Visitor.Until(() => Translation.TranslationInstance is { Loading: false } && ProductManagement.IsCurrent, 60);
        ProjectManagement.projectInstance!.OpenLoadingScene(room, 1);
        Visitor.Until(() => ProjectManagement.projectInstance.IsInShowroom, 120);
        Visitor.Frames(2);
    }

    public Visitor Visitor { get; }
    public World World => Visitor.World;
    public SceneUserInterface Showroom => SceneUserInterface.Instance();

    public void Dispose() => Visitor.Dispose();
}
