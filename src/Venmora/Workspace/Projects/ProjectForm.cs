using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>
/// The fields that describe a new project and its customer, and what has to stand in them. Customers are only asked for the project's name.
/// </summary>
public sealed class ProjectForm
{
    public ProjectForm()
    {
        var project = Ui.Input("ProjectName").Says("Örn. Demirtaş Evi", "E.g. Demirtaş house").Keep(out TextInput projectInput);
        var customer = Ui.Input("CustomerName").Says("Ad soyad", "Full name").Keep(out TextInput nameInput);
        var phone = Ui.Input("CustomerPhone").Says("05xx xxx xx xx", "05xx xxx xx xx").Keep(out TextInput phoneInput);
        var mail = Ui.Input("MailField").Says("ad@ornek.com", "name@example.com").Keep(out TextInput mailInput);
        var address = Ui.Input("CustomerAddress").Says("Sokak, no, ilçe", "Street, number, district").Keep(out TextInput addressInput);
        (Project, Customer, Phone, Mail, Address) = (projectInput, nameInput, phoneInput, mailInput, addressInput);
        phoneInput.Edited += typed => phoneInput.Text = Contacts.PhoneDigits(typed);
        foreach (var input in (TextInput[])[projectInput, phoneInput, mailInput])
            input.Mendable();

        CustomerDetails = Ui.Column(
            "CustomerDetails",
            14,
            Ui.Field("", customer).Says("Müşteri (isteğe bağlı)", "Customer (optional)"),
            new SceneObject("Ways", new Grid { Columns = 2, Spacing = 12 }).With(
                Ui.Field("", phone).Says("Telefon (isteğe bağlı)", "Phone (optional)"),
                Ui.Field("", mail).Says("E-posta", "E-mail")
            ),
            Ui.Field("", address).Says("Adres (isteğe bağlı)", "Address (optional)")
        );
        ProjectField = Ui.Field("", project).Says("Proje adı", "Project name");
    }

    public TextInput Project { get; }
    public TextInput Customer { get; }
    public TextInput Phone { get; }
    public TextInput Mail { get; }
    public TextInput Address { get; }

    /// <summary>The fields about the customer, and the one with the project's name, to be put into a panel.</summary>
    public SceneObject CustomerDetails { get; }
    public SceneObject ProjectField { get; }

    /// <summary>Says beside each field that is not right what is wrong with it.</summary>
    /// <param name="ownAccount">The project is the signed-in customer's.</param>
    public bool Check(bool ownAccount)
    {
        // Copied texts bring spaces along.
        foreach (var field in (TextInput[])[Project, Customer, Mail, Address])
            field.Text = field.Text.Trim();
        // Numbers are shown and read out in groups; the server takes the digits.
        Phone.Text = Contacts.PhoneDigits(Phone.Text);
        var right = true;
        void Refuse(bool wrong, TextInput field, string turkish, string english)
        {
            if (!wrong)
                return;
            field.Refuse(Texts.Of(turkish, english));
            right = false;
        }
        Refuse(
            !ownAccount && Phone.Text.Length > 0 && !Contacts.IsPhone(Phone.Text),
            Phone,
            "Geçersiz telefon numarası",
            "Invalid phone number"
        );
        if (string.IsNullOrWhiteSpace(Mail.Text))
            Refuse(!ownAccount, Mail, "E-posta adresini yazın", "Type the e-mail address");
        else
            Refuse(!ownAccount && !Contacts.IsMail(Mail.Text), Mail, "Geçersiz mail adresi", "Invalid mail address");
        Refuse(string.IsNullOrWhiteSpace(Project.Text), Project, "Proje adını yazın", "Type the project's name");
        return right;
    }

    /// <summary>The project is for the signed-in customer.</summary>
    public void FillInOwnAccount()
    {
        Customer.Text = $"{QVSConnectionPool.FirstName} {QVSConnectionPool.LastName}".Trim();
        Phone.Text = QVSConnectionPool.PhoneNumber ?? "";
        Mail.Text = QVSConnectionPool.Email ?? "";
        CustomerDetails.Shown = false;
    }
}
