/*
 * Builds the hidden-or-shown form for a new project and hands its inputs to the objects that use
 * them later. The customer's name, phone, mail and address go to LoginScript, while the project's
 * name goes to PanelHandler. The primary button starts CreateCustomerAddressThenProject; Cancel
 * and the panel itself share one closing method.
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
        // Keep hands out the TextInput of each new object: the object is placed in the layout
        // below, the component is what other code reads and writes.
        var project = Ui.Input("ProjectName").Says("Örn. Demirtaş Evi", "E.g. Demirtaş house").Keep(out TextInput projectInput);
        var customer = Ui.Input("CustomerName").Says("Ad soyad", "Full name").Keep(out TextInput nameInput);
        var phone = Ui.Input("CustomerPhone").Says("05xx xxx xx xx", "05xx xxx xx xx").Keep(out TextInput phoneInput);
        var mail = Ui.Input("MailField").Says("ad@ornek.com", "name@example.com").Keep(out TextInput mailInput);
        var address = Ui.Input("CustomerAddress").Says("Sokak, no, ilçe", "Street, number, district").Keep(out TextInput addressInput);
        (login.CustomerNameInputField, login.CustomerPhoneInputField, login.CustomerMailInputField, login.CustomerAddressField) = (nameInput, phoneInput, mailInput, addressInput);
        // This input is kept apart from the customer's four, as a project needs its name even
        // where no customer is asked for.
        panels.ProjectName = projectInput;
        // Numbers are read out in groups; the server takes the digits.
        phoneInput.Edited += typed => phoneInput.Text = ProjectOperations.PhoneDigits(typed);
        foreach (var input in (TextInput[])[projectInput, phoneInput, mailInput]) input.Mendable();

        // The customer's fields form one column that PanelHandler holds, so they can be hidden
        // together while the project's name, added outside it, stays.
        panels.CustomerDetails = Ui.Column("CustomerDetails", 14, Ui.Field("", customer).Says("Müşteri", "Customer"),
            new SceneObject("Ways", new Grid { Columns = 2, Spacing = 12 }).With(Ui.Field("", phone).Says("Telefon (isteğe bağlı)", "Phone (optional)"), Ui.Field("", mail).Says("E-posta", "E-mail")),
            Ui.Field("", address).Says("Adres (isteğe bağlı)", "Address (optional)"));
        return panels.CreateProjectPanel = FormPanel.Make("CreateProjectPanel", 480, panels.CloseCreateProjectPanel,
            Ui.Label("Title", "", TextStyle.Title).Says("Yeni proje", "New project"),
            panels.CustomerDetails, Ui.Field("", project).Says("Proje adı", "Project name"),
            FormPanel.Buttons(Ui.Button("Cancel", "", clicked: panels.CloseCreateProjectPanel).Says("Vazgeç", "Cancel"),
                Ui.Button("CreateProjectButton", "", ButtonKind.Primary, clicked: parts.Web.CreateCustomerAddressThenProject).Says("Projeyi oluştur", "Create project")));
    }
}
