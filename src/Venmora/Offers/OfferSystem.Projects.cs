using System.Collections;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Offers;

/// <remarks>A design that belongs to no project of the backend gets one, together with its offer or alone.</remarks>
public sealed partial class OfferSystem
{
    /// <summary>The designer's form for a new project; absent where there is no design.</summary>
    public NewProjectDialog? NewProject { get; set; }

    /// <summary>A project of this device, which the backend has not taken yet.</summary>
    static ProjectVM? OwnProject => Repository.CurrentOrNone is { SelectedProject: { Id: < 0 } project } ? project : null;

    /// <summary>Opens the form with what is known of the open project. The design is saved into the new one; no offer follows.</summary>
    public void SaveAsProject() => NewProject?.Open(SaveDesign, apart: true);

    void SaveDesign() => Get<GUIScript>()?.Saving.Save();

    /// <summary>Says that the design will be kept on this device, and goes on to where it is saved.</summary>
    public void LocalProjectWarning()
    {
        Say(
            "İnternet Bağlantısı Bulunamadı. Lokal kayıt oluşturulacak",
            "No Internet Connection. Project will be saved to local.",
            "cloud-off"
        );
        OpenCustomerDialog(save: true);
    }

    /// <summary>Makes the project for whom the offer is, saves the design into it, and then the offer.</summary>
    /// <param name="customerChecked">Nothing has to be asked about him any more.</param>
    IEnumerator SaveWithProject(CustomerFR customer, string title, bool customerChecked)
    {
        // What was saved before belongs to the project that the design had.
        while (Repository.Current is { IsKeeping: true } or { IsMakingProject: true })
            yield return null;
        // A further try goes on with the project that an earlier one has made.
        if (!Contacts.AreSameMail(ProjectCustomer?.Email, customer.Email))
            BeginProject(
                customer,
                title.Length > 0 ? title : $"{QVSConnectionPool.FirstName} {QVSConnectionPool.LastName}",
                customerChecked
            );
        var session = Repository.Current;
        var saving = session.Run(session.SaveRoom(false));
        while (!saving.Done)
        {
            Doing = Texts.Of(session.Saved.Doing.Turkish, session.Saved.Doing.English);
            yield return null;
        }
        if (session is { SaveProblem.Length: > 0, Saved.Step: SaveStep.Customer })
            AskAndSave(customer, title);
        else if (session.SaveProblem.Length > 0)
            TellCustomer(session.SaveProblem, session.SaveProblem);
        else if (session.Saved.Place != SavePlace.Backend || ProjectCustomer is not { Id: { } id } owner)
            TellCustomer(
                "Tasarım sunucuya ulaşmadı, bu cihazda duruyor. Teklif için yeniden deneyin.",
                "The design has not reached the server; this device keeps it. Try again for the offer."
            );
        else
        {
            TakeCustomer(owner);
            yield return List(id);
        }
    }

    /// <summary>
    /// What this device has saved for somebody else, or under another name, stays as it is. Whoever corrects the open form means the project
    /// that it has begun.
    /// </summary>
    void BeginProject(CustomerFR customer, string name, bool customerChecked)
    {
        var session = Repository.Current;
        var isSame =
            OwnProject is { } own
            && (own.Id == customerDialog?.Begun || own.ProjectName == name && Contacts.AreSameMail(own.CustomerMail, customer.Email));
        session.BeginProject(
            name,
            Short(customer).FullName!,
            customer.Phone ?? "",
            customer.Email!,
            isSame ? OwnProject!.CustomerAddress?.Address1 ?? "" : "",
            apart: !isSame,
            customerChecked
        );
        customerDialog?.Begun = session.SelectedProject!.Id;
    }

    void AskAndSave(CustomerFR customer, string title)
    {
        // Who has put the form away does not want to go on.
        if (customerDialog is { IsOpen: true } form)
            NewProjectDialog.AskAboutKnownCustomer(form.Mail, () => Begin(SaveWithProject(customer, title, customerChecked: true)));
    }
}
