using Engine;

namespace Venmora.Workspace;

public sealed partial class LoginScript
{
    /// <summary>Holds the cards of online projects, local projects and proposals; which of them are shown makes the list.</summary>
    public SceneObject ProjectPanelContent { get; set; } = null!;

    public List<SceneObject> ProjectList { get; } = [];
    public List<SceneObject> LocalProjectList { get; } = [];
    public List<SceneObject> ProposalList { get; } = [];

    /// <summary>The list shows projects, not proposals.</summary>
    public bool Projects { get; set; } = true;

    /// <summary>The list shows the projects of this device.</summary>
    public bool Local { get; set; }

    /// <summary>Empties the lists before they are asked for anew.</summary>
    public void RefreshProjectContent()
    {
        ProjectList.Clear();
        ProposalList.Clear();
        Projects = true;
    }

    /// <summary>Asks for the projects anew.</summary>
    public void RefreshProjects() => RefreshProjectContent();

    /// <summary>Shows the projects of this device, or those of the server.</summary>
    public void SwitchOnlineLocalProjects(bool local) => Local = local;
}
