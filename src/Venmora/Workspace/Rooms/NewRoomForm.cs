using Engine;

namespace Venmora.Workspace;

/// <summary>What is asked about a new room. Its name follows the kind of room until one is typed.</summary>
public sealed class NewRoomForm : Component
{
    string suggested = "";

    public required PanelHandler Panel { get; init; }
    public required ListBox Type { get; init; }
    public required TextInput Description { get; init; }

    protected override void OnCreated()
    {
        Type.Need<Dropdown>().Changed += _ => Suggest();
        Description.Changed += _ => Hush();
        Description.Whole = true;
    }

    void Suggest()
    {
        Hush();
        if (Description.Text != suggested)
            return;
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

    /// <summary>Says beside one of the fields what is wrong with it.</summary>
    public void Say(string message, bool aboutType)
    {
        var input = aboutType ? Type.Object : Description.Object;
        input.Parent!.Need<Field>().Error = message;
        Object.World!.Interface.Focus = input;
    }

    void Hush() => Type.Object.Parent!.Need<Field>().Error = Description.Object.Parent!.Need<Field>().Error = "";
}
