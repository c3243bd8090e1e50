namespace Venmora.Workspace;

/// <summary>The workspace's controllers, handed to each panel while it is written down.</summary>
sealed record WorkspaceParts
{
    public LoginScript Login { get; } = new();
    public PanelHandler Panels { get; } = new();
    public ProjectOperationScript Opening { get; } = new();
    public TaskOperations Tasks { get; } = new();
    public WebServiceWrapper Web { get; } = new();
}
