/*
 * Builds the panel for a new project around a ProjectForm and shares the form's inputs with the
 * login script and the PanelHandler. The create button starts the web routine for customer,
 * address and project; cancelling closes the panel.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"CreateProjectPanel": asks for a new project with its customer. Customers are only asked for the project's name.</summary>
static class CreateProjectPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var (login, panels) = (parts.Login, parts.Panels);
        var form = panels.ProjectForm = new ProjectForm();
        // These are the form's own inputs, not copies: what ProjectForm.Check trims or
        // FillInOwnAccount writes is what is read through the login script.
        login.CustomerNameInputField = form.Customer;
        login.CustomerPhoneInputField = form.Phone;
        login.CustomerMailInputField = form.Mail;
        login.CustomerAddressField = form.Address;
        (panels.ProjectName, panels.CustomerDetails) = (form.Project, form.CustomerDetails);
        return panels.CreateProjectPanel = FormPanel.Make(
            "CreateProjectPanel",
            480,
            panels.CloseCreateProjectPanel,
            Ui.Label("Title", "", TextStyle.Title).Says("Yeni proje", "New project"),
            form.CustomerDetails,
            form.ProjectField,
            FormPanel.Buttons(
                Ui.Button("Cancel", "", clicked: panels.CloseCreateProjectPanel).Says("Vazgeç", "Cancel"),
                Ui.Button("CreateProjectButton", "", ButtonKind.Primary, clicked: parts.Web.CreateCustomerAddressThenProject)
                    .Says("Projeyi oluştur", "Create project")
            )
        );
    }
}
