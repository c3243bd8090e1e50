/*
 * Builds the small form that asks for an optional description before a new design is begun. It has
 * no logic of its own: the input and the panel are stored on the panel handler, whose
 * RoomDesignCreate and CloseDesignCreatePanel the buttons call.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"AddNewDesignPanel": asks for a new design of the selected room.</summary>
static class NewDesignPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var description = Ui.Input("AddNewDesignDescription")
            .Says("Örn. açık meşe, kum beji", "E.g. light oak, sand beige")
            .Keep(out TextInput input);
        // The create button passes no text along, so the handler needs this reference to get at
        // what was typed.
        panels.AddNewDesignDescription = input;
        return panels.AddNewDesignPanel = FormPanel.Make(
            "AddNewDesignPanel",
            420,
            panels.CloseDesignCreatePanel,
            Ui.Label("Title", "", TextStyle.Title).Says("Yeni tasarım", "New design"),
            Ui.Field("", description).Says("Açıklama (isteğe bağlı)", "Description (optional)"),
            FormPanel.Buttons(
                Ui.Button("Cancel", "", clicked: panels.CloseDesignCreatePanel).Says("Vazgeç", "Cancel"),
                Ui.Button("CreateDesign", "", ButtonKind.Primary, clicked: panels.RoomDesignCreate)
                    .Says("Tasarıma başla", "Begin designing")
            )
        );
    }
}
