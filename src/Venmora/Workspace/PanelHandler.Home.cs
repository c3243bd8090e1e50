using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The home, and the buttons that go with the kind of account.</summary>
public sealed partial class PanelHandler
{
    public SceneObject VNHomePanel { get; set; } = null!;

    /// <summary>The home's main button: a new project, or quick decoration for those who have not signed in.</summary>
    public SceneObject VNHomeButton { get; set; } = null!;
    public SceneObject VNHomeSkipButton { get; set; } = null!;

    /// <summary>Leads to the user's projects; those who decorate without an account have none.</summary>
    public SceneObject ProjectsButton { get; set; } = null!;

    /// <summary>For the staff only.</summary>
    public SceneObject TaskListButton { get; set; } = null!;
    public SceneObject QRProjectButton { get; set; } = null!;

    /// <summary>One of them is there: to end the session, or for guests to begin one.</summary>
    public SceneObject LogOutButton { get; set; } = null!;
    public SceneObject SignInButton { get; set; } = null!;

    internal static bool SignedIn => QVSConnectionPool.AccessToken.Length > 0;

    internal void KeepButtonsInStep()
    {
        if (Repository.CurrentOrNone is not { } session)
            return;
        ProjectsButton.Shown = !session.SkipScene;
        AllProjectsButton.Shown = SignedIn && SalesAccount.IsStaff;
        TaskListButton.Shown = QRProjectButton.Shown = SignedIn && SalesAccount.IsStaff && !session.SkipScene;
        (LogOutButton.Shown, SignInButton.Shown) = (SignedIn, !SignedIn);
        (VNHomeSkipButton.Shown, VNHomeButton.Shown) = (session.SkipScene, !session.SkipScene);
        // The server makes rooms and copies.
        NewRoomButton.Shown = IsOnServer && Reachability.IsReachable;
        ProjectHead.SaveAs.Shown = NewRoomButton.Shown && SalesAccount.IsStaff;
        NewDesignButton.Shown = MayDesign;
    }

    static bool IsOnServer => Repository.Current.SelectedProject is { Id: > 0 };

    /// <summary>The server also makes the designs of projects that it knows.</summary>
    static bool MayDesign => !IsOnServer || Reachability.IsReachable;

    public void OpenVNHomePanel()
    {
        ClosePages();
        KeepButtonsInStep();
        VNHomePanel.Shown = true;
    }

    public void CloseVNHomePanel() => VNHomePanel.Shown = false;

    /// <summary>Quick decoration: the designer without an account and without a project.</summary>
    public void OpenARandNormalModePanel()
    {
        Repository.Current.SkipScene = true;
        wanted = null;
        EnterWorkspace();
    }

    /// <summary>From the sign-in screen to the home.</summary>
    public void EnterWorkspace()
    {
        CloseLoginScreenPanel();
        TopMask.Shown = true;
        OpenVNHomePanel();
    }

    /// <summary>Guests go back to the form; who has signed in on this device before stays known.</summary>
    public void BackToSignIn()
    {
        Repository.Current.SkipScene = false;
        wanted = null;
        ClosePages();
        TopMask.Shown = false;
        OpenLoginScreenPanel();
    }

    /// <summary>Customers make projects for themselves: their own details are filled in and not asked for.</summary>
    public void OpenCreateProjectPanel()
    {
        Repository.Current.Project = true;
        // The form gives the keyboard to the first field that it asks for.
        CustomerDetails.Shown = QVSConnectionPool.UserType != "User";
        ClearProjectForm();
        CreateProjectPanel.Shown = true;
        AskForProject();
    }

    /// <summary>It may become known only now that the user is a customer.</summary>
    internal void AskForProject()
    {
        if (QVSConnectionPool.UserType == "User")
            ProjectForm.FillInOwnAccount();
    }

    public void OpenTaskPanel()
    {
        ClosePages();
        Need<TaskOperations>().OpenTaskPanel();
    }

    /// <summary>Shows the user's projects: those of the server, or without a connection those of this device.</summary>
    public void OpenProjectPanel()
    {
        ClosePages();
        CloseLoginScreenPanel();
        TopMask.Shown = true;
        Repository.Current.Project = true;
        Show(ProjectRelatedObjects, true);
        Login.FollowConnection();
        Login.RefreshProjects();
    }
}
