/*
 * Makes the form for a customer's name and contact, checks it and hands the finished Customer to
 * whoever opened it. Make builds the panel once; OpenCreateUserPanel then fills it, takes the
 * callback and decides by LoginConfiguration.Customer which fields are seen. CreateCustomer reads
 * the fields and calls that callback. It neither closes nor empties the form, so the callback has
 * to do so through CloseCreateUserPanel and CleanUserForm once the sending went well.
 */
using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;
using Customer = Venmora.Backend.Catalogue.Customer;

namespace Venmora.Browsing;

/// <summary>"CreateUserPanel": asks for a customer. Staff are asked for more than customers, who write down somebody they know.</summary>
public sealed class CustomerForm : Component
{
    const int Sending = 86;

    /// <summary>
    /// The parts hidden from customers. Make sets them, and each opening shows or hides them anew.
    /// </summary>
    SceneObject[] staffOnly = [];
    /// <summary>
    /// Replaced at each opening and null before the first one.
    /// </summary>
    Action<Customer>? send;

    /// <summary>Tells an answer that is meant for the form as it is now from one for an earlier customer.</summary>
    internal int Openings { get; private set; }

    public required TextInput FirstName { get; init; }
    public required TextInput LastName { get; init; }
    public required TextInput Email { get; init; }
    public required TextInput PhoneNumber { get; init; }
    public required TextInput Company { get; init; }

    /// <summary>Of these two the one that fits the language is asked for.</summary>
    public required KeptChoices City { get; init; }
    public required KeptChoices Country { get; init; }
    public required KeptChoices WorkGroup { get; init; }

    /// <summary>Says how the sending goes.</summary>
    public required FormNotice Notice { get; init; }

    /// <summary>
    /// The form object comes first, because the panel and its buttons need its methods. It is added
    /// to the panel at the end.
    /// </summary>
    public static SceneObject Make()
    {
        static TextInput Input(string name) => Ui.Input(name).Need<TextInput>().Mendable();
        static KeptChoices List(string name, string key, Func<HttpRequest> ask, int before = 0) =>
            new SceneObject(
                name,
                new Dropdown(),
                new KeptChoices
                {
                    Key = key,
                    Ask = ask,
                    Before = before,
                }
            )
            {
                Rect = { Height = Ui.Control },
            }.Need<KeptChoices>();
        static SceneObject Field(Component input, string turkish, string english) => Ui.Field("", input.Object).Says(turkish, english);
        static SceneObject Beside(params ReadOnlySpan<SceneObject> fields) =>
            new SceneObject("Fields", new Grid { Columns = 2, Spacing = 12 }).With(fields);

        var notice = FormNotice.Make(out var said);
        var form = new CustomerForm
        {
            FirstName = Input("FirstName"),
            LastName = Input("LastName"),
            Email = Input("Email"),
            PhoneNumber = Input("PhoneNumber"),
            Company = Input("Company"),
            Notice = said,
            City = List("City", "CityList", () => LoginConfiguration.Client.GetPublic(LoginConfiguration.GET_CITYLIST, $"{1}")),
            Country = List(
                "Country",
                "CountryList",
                () => LoginConfiguration.Client.GetPublic(LoginConfiguration.GET_COUNTRY_LIST),
                before: 3
            ),
            WorkGroup = List("WorkGroup", "TypeList", () =>
                LoginConfiguration.Client.GetPublic(LoginConfiguration.GET_CUSTOMERTYPES, $"?lang={PreferenceStore.GetString("Language")}")
            ),
        };
        var company = Field(form.Company, "Firma (isteğe bağlı)", "Company (optional)");
        var rest = Beside(
            Field(form.City, "Şehir", "City"),
            Field(form.Country, "Ülke", "Country"),
            Field(form.WorkGroup, "Müşteri türü", "Kind of customer")
        );
        form.staffOnly = [company, rest];
        var panel = FormPanel.Make(
            "CreateUserPanel",
            480,
            form.CloseCreateUserPanel,
            Ui.Label("Title", "", TextStyle.Title).Says("Müşteri", "Customer"),
            notice,
            Beside(Field(form.FirstName, "Ad", "First name"), Field(form.LastName, "Soyad", "Last name")),
            Beside(Field(form.Email, "E-posta", "E-mail"), Field(form.PhoneNumber, "ya da telefon", "or phone")),
            company,
            rest,
            FormPanel.Buttons(
                Ui.Button("Cancel", "", clicked: form.CloseCreateUserPanel).Says("Vazgeç", "Cancel"),
                Ui.Button("Send", "", ButtonKind.Primary, clicked: form.CreateCustomer).Says("Gönder", "Send")
            )
        );
        // From here on the form's Object is the panel, so showing or hiding Object concerns the
        // whole of it.
        panel.Add(form);
        panel.Rect.Fill();
        return panel;
    }

    /// <param name="send">What happens with the customer once the form is filled in. It closes and empties the form when all went
    /// well.</param>
    /// <param name="known">What is known of him already.</param>
    public void OpenCreateUserPanel(Action<Customer> send, Customer? known = null)
    {
        // Without a known customer the fields keep what was typed before, so a form that was only
        // closed comes back as it was. A known one replaces these four texts, with an empty one
        // where something is missing; the company stays untouched.
        if (known is not null)
        {
            FirstName.Text = known.FirstName ?? "";
            LastName.Text = known.LastName ?? "";
            Email.Text = known.Email ?? "";
            PhoneNumber.Text = known.PhoneNumber ?? "";
        }
        this.send = send;
        // Closing doesn't change the number. A sender that noted 4 and finds 5 when its answer
        // comes knows that the form was opened again meanwhile.
        Openings++;
        Notice.Close();
        // Asked at each opening, since the same form serves both. City and country are hidden
        // through their parent, the field around the list, so that the label goes with it.
        var staff = !LoginConfiguration.Customer;
        foreach (var part in staffOnly)
            part.Shown = staff;
        (City.Object.Parent!.Shown, Country.Object.Parent!.Shown) = (Texts.InTurkish, !Texts.InTurkish);
        Object.Shown = true;
        // Customers don't see the lists, so nothing is fetched for them.
        if (!staff)
            return;
        // Only the list that fits the language is loaded; the other one is hidden.
        Run((Texts.InTurkish ? City : Country).Load());
        Run(WorkGroup.Load());
    }

    public void CloseCreateUserPanel() => Object.Shown = false;

    public void CreateCustomer()
    {
        // Without a usable contact nothing is sent and the form stays open.
        if (ContactFields.Read(Email, PhoneNumber) is not { } contact)
            return;
        // The company and the three numbers are what a customer sends. Staff replace the company,
        // the type and one of the two places: in Turkish, a city with Id 7 gives CityId 7 while
        // CountryId stays 1.
        var customer = new Customer
        {
            FirstName = FirstName.Text.Trim(),
            LastName = LastName.Text.Trim(),
            Email = contact.Email,
            PhoneNumber = contact.Phone ?? "",
            Lang = PreferenceStore.GetString("Language"),
            CompanyName = "",
            CityId = 1,
            CountryId = 1,
            CustomerTypeId = 1,
        };
        if (!LoginConfiguration.Customer)
        {
            var place = Texts.InTurkish ? City : Country;
            // The single | is on purpose: both lists are checked even if the first one fails, so
            // that both errors are seen at once.
            if (!IsChosen(place) | !IsChosen(WorkGroup))
                return;
            (customer.CompanyName, customer.CustomerTypeId) = (Company.Text.Trim(), WorkGroup.Id);
            if (place == City)
                customer.CityId = City.Id;
            else
                customer.CountryId = Country.Id;
        }
        // Said before the callback runs, so that a message from the callback comes after this one
        // and isn't covered by it.
        Notice.Say(Texts.Of(Sending));
        send?.Invoke(customer);
    }

    static bool IsChosen(KeptChoices list)
    {
        // Also takes an earlier error away, by setting an empty one. An Id of 0 or less counts as
        // nothing chosen.
        list.Object.Parent!.Need<Field>().Error = list.Id > 0 ? "" : Texts.Of("Birini seçin.", "Choose one.");
        return list.Id > 0;
    }

    public void CleanUserForm()
    {
        // Empties the texts only; the lists keep their choice and the notice stays.
        foreach (var input in (TextInput[])[FirstName, LastName, Email, PhoneNumber, Company])
            input.Text = "";
    }
}
