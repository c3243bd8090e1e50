/*
 * Builds the form for a new room from a list of kinds and a name field, and ties the two together
 * with a NewRoomForm. That component suggests the kind as the name and shows errors at the fields;
 * the buttons go to the panel handler.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"AddNewRoomPanel": asks for a new room of the selected project.</summary>
static class NewRoomPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        // The items carry the backend's room numbers as text, "1" to "5", so the chosen value is a
        // number in a string.
        var type = new SceneObject("NewRoomTypeCombobox", new Dropdown(), new ListBox { Items = RoomKinds.All }).Says("Seçin", "Choose");
        var description = Ui.Input("AddNewRoomDescription").Says("Örn. Üst kat mutfağı", "E.g. upstairs kitchen");
        var form = new NewRoomForm
        {
            Panel = panels,
            Type = type.Need<ListBox>(),
            Description = description.Need<TextInput>(),
        };
        panels.NewRoom = form;
        panels.AddNewRoomPanel = FormPanel.Make(
            "AddNewRoomPanel",
            420,
            panels.closeAddRoomPanel,
            Ui.Label("Title", "", TextStyle.Title).Says("Yeni oda", "New room"),
            Ui.Field("", type).Says("Oda türü", "Kind of room"),
            Ui.Field("", description).Says("Adı", "Name"),
            FormPanel.Buttons(
                Ui.Button("Cancel", "", clicked: panels.closeAddRoomPanel).Says("Vazgeç", "Cancel"),
                Ui.Button("CreateRoom", "", ButtonKind.Primary, clicked: panels.RoomCreate).Says("Oda ekle", "Add room")
            )
        );
        // Added after both inputs were put into their fields, because NewRoomForm looks for a
        // Field on the parent of each to set or clear its error.
        panels.AddNewRoomPanel.Add(form);
        return panels.AddNewRoomPanel;
    }
}
