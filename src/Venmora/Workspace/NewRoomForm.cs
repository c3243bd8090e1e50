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

    protected override void OnCreated()
    {
        Type.Need<Dropdown>().Changed += _ => Suggest();
        Description.Changed += _ => Hush();
    }

    void Suggest()
    {
        Hush();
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
        Hush();
    }

    /// <summary>Says what is wrong with one of the fields.</summary>
    public void Say(string message, bool aboutType)
    {
        Message.Content = message;
        Message.Object.Shown = true;
        (Type.Need<Dropdown>().Wrong, Description.Wrong) = (aboutType, !aboutType);
        Object.World!.Interface.Focus = aboutType ? Type.Object : Description.Object;
    }

    void Hush() => Message.Object.Shown = Type.Need<Dropdown>().Wrong = Description.Wrong = false;
}
