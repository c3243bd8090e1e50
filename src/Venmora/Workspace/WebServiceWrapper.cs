using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Keeps the workspace's canvas across scenes, with what the library takes from it.</summary>
public sealed partial class WebServiceWrapper : Component
{
    protected override void OnCreated() => Object.World!.KeepAcrossScenes(Object);

    public void CreateCustomerAddressThenProject() => Errands.Follow(Run(ProjectOperations.AddQuickProject()));
}
