using Engine;

namespace Venmora.Workspace;

/// <summary>Signs the sales staff in and leads to the workspace's home.</summary>
public sealed partial class LoginScript : Component
{
    public LoadingAndError LoadingAndError { get; set; } = null!;

    public TextInput UserName { get; set; } = null!;
    public TextInput Password { get; set; } = null!;
    public Text VersionText { get; set; } = null!;

    /// <summary>The customer's details for a new project.</summary>
    public TextInput CustomerNameInputField { get; set; } = null!;
    public TextInput CustomerPhoneInputField { get; set; } = null!;
    public TextInput CustomerMailInputField { get; set; } = null!;
    public TextInput CustomerAddressField { get; set; } = null!;

    protected override void OnCreated() => InitiateRepository();

    /// <summary>Begins the session's repository unless there is one.</summary>
    public void InitiateRepository() => Repository.Begin(Object.World!);
}
