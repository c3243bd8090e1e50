using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Designer;

/// <summary>Asks for the project that a design without one shall belong to.</summary>
public sealed class NewProjectDialog(OfferSystem offers)
{
    SceneObject? dialog;
    ProjectForm form = new();
    Text message = new();
    Button create = new();
    Action? then;
    bool apart;

    /// <summary>The mail address about which nothing has to be asked any more.</summary>
    string? settled;

    static Repository Session => Repository.Current;

    /// <param name="then">What follows when the session has the project.</param>
    /// <param name="refused">Why the backend has not taken what was typed before.</param>
    /// <param name="apart">The design has a project, which stays as it was saved last.</param>
    public void Open(Action then, string refused = "", bool apart = false)
    {
        if (dialog.Exists())
            return;
        (this.then, this.apart) = (then, apart);
        form = new ProjectForm();
        if (Session.User)
            form.FillInOwnAccount();
        if (Session.SelectedProject is { Id: not 0 } project)
        {
            if (!apart)
                (form.Project.Text, form.Address.Text) = (project.ProjectName ?? "", project.CustomerAddress?.Address1 ?? "");
            if (!Session.User)
            {
                form.Customer.Text = project.CustomerName ?? "";
                form.Phone.Text = Contacts.PhoneText(project.CustomerPhone) ?? "";
                form.Mail.Text = project.CustomerMail ?? "";
            }
        }
        var ui = offers.Object.World!.Interface;
        dialog = ui.Dialog(
            "CreateProjectPanel",
            480,
            Close,
            Ui.Label("Title", "", TextStyle.Title).Says("Bu tasarım için yeni proje", "New project for this design"),
            refused.Length == 0 ? Ui.Gap(0) : Ui.Label("Refused", refused, colour: Palette.Danger, lines: 0),
            form.CustomerDetails,
            form.ProjectField,
            Ui.Gap(4),
            Ui.Label("Message", "", TextStyle.Compact, Palette.Ink2).Keep(out message).Hidden(),
            FormPanel.Buttons(
                Ui.Button("Cancel", "", clicked: Close).Says("Vazgeç", "Cancel"),
                Ui.Button("Create", "", ButtonKind.Primary, "save", CheckCustomer)
                    .Says("Projeyi kaydet", "Save the project")
                    .Keep(out create)
            )
        );
        ui.Focus = (form.Customer.Text.Length > 0 ? form.Project : form.Customer).Object;
    }

    /// <summary>
    /// Asks about the open project's customer, whom the backend has turned out to know. The user can name another one, or the project stays
    /// on this device.
    /// </summary>
    public void AskAboutCustomer(Action then)
    {
        if (dialog.Exists())
            return;
        Open(then);
        settled = form.Mail.Text;
        AskAboutKnownCustomer(form.Mail, CreateProject);
    }

    void Close()
    {
        if (dialog.Exists())
            dialog.Destroy();
    }

    /// <summary>Goes on with what was typed. Somebody whom the backend knows by this address gets the project after a question.</summary>
    public void CheckCustomer()
    {
        if (!create.Busy && form.Check(Session.User))
            offers.Run(Look());
    }

    IEnumerator Look()
    {
        var mail = form.Mail.Text;
        settled = mail;
        if (!CustomerQuestion.IsSettled(Session.SelectedProject, mail))
        {
            create.Busy = true;
            message.Content = Texts.Of("Kayıtlı müşteriler kontrol ediliyor.", "Checking existing users.");
            message.Object.Shown = true;
            var asking = new CustomerQuestion(mail);
            yield return asking.Request;
            if (!dialog.Exists())
                yield break;
            create.Busy = message.Object.Shown = false;
            var answer = asking.Answer;
            if (answer == CustomerAnswer.None)
                settled = null;
            if (answer == CustomerAnswer.Known)
            {
                AskAboutKnownCustomer(form.Mail, CreateProject);
                yield break;
            }
        }
        CreateProject();
    }

    /// <param name="mail">Where the address was typed, and can be corrected.</param>
    public static void AskAboutKnownCustomer(TextInput mail, Action goOn) =>
        World.Current.Interface.Ask(
            Texts.Of("Bu müşteri zaten kayıtlı", "This customer is known already"),
            CustomerQuestion.Tell(mail.Text.Trim()),
            Texts.Of("Düzelt", "Correct it"),
            Texts.Of("Projeyi kaydet", "Save the project"),
            goOn,
            refused: () => World.Current.Interface.Focus = mail.Object
        );

    void CreateProject() => offers.Run(BeginWhenKept());

    IEnumerator BeginWhenKept()
    {
        create.Busy = true;
        // What was saved before belongs to the project that the design had.
        while (Session.IsKeeping || !apart && Session.IsMakingProject)
            yield return null;
        if (!dialog.Exists())
            yield break;
        Session.BeginProject(
            form.Project.Text.Trim(),
            form.Customer.Text.Trim(),
            form.Phone.Text,
            form.Mail.Text.Trim(),
            form.Address.Text.Trim(),
            apart,
            Contacts.AreSameMail(settled, form.Mail.Text)
        );
        Close();
        then?.Invoke();
    }
}
