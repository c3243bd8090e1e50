using Engine;

namespace Venmora.Workspace;

/// <summary>What is asked about a new room. Its name follows the kind of room until one is typed.</summary>
public sealed class NewRoomForm : Component
{
    string suggested = "";

    public required PanelHandler Panel { get; init; }
    public required ListBox Type { get; init; }
    public required TextInput Description { get; init; }
    public required Text Message { get; init; }

    protected override void OnCreated() => Type.Need<Dropdown>().Changed += _ => Suggest();

    void Suggest()
    {
        Message.Object.Shown = false;
        if (Description.Text != suggested) return;
        Description.Text = suggested = Type.selectedText;
    }

    public void Open()
    {
        Clear();
        Panel.AddNewRoomPanel.Shown = true;
    }

    public void Clear()
    {
        Type.selectedValue = "";
        Description.Text = suggested = "";
        Message.Object.Shown = false;
    }

    public void Say(string message)
    {
        Message.Content = message;
        Message.Object.Shown = true;
    }
}
