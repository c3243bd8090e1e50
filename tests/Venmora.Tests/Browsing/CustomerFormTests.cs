/*
 * Fills in the customer form as staff or as a customer and checks the Customer record it hands
 * over, then asks the server whether a customer is known. Open puts the form on a canvas above the
 * catalogue and passes a callback, through which a test catches what is sent. A callback that was
 * not called means the form refused. Language and role decide which fields are shown, so both are
 * set before the form is made. City, country and customer type come from the server and must be
 * awaited before a choice is made.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Customer = Venmora.Backend.Catalogue.Customer;

namespace Venmora.Tests.Browsing;

public sealed class CustomerFormTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// The order matters: the language is stored before the scene opens, and the role is set before
    /// Make builds the form.
    /// </summary>
    static CustomerForm Open(Visitor visitor, string language, bool asCustomer, Action<Customer> send)
    {
        PreferenceStore.SetString("Language", language);
        visitor.Open(SceneNames.Catalogue);
        visitor.Until(() => Translation.TranslationInstance is { Loading: false });
        LoginConfiguration.Customer = asCustomer;
        var form = CustomerForm.Make();
        visitor.World.Add(new SceneObject("Canvas", new Canvas { Layer = 1 }) { Children = { form } });
        form.Need<CustomerForm>().OpenCreateUserPanel(send);
        visitor.Frames(2);
        return form.Need<CustomerForm>();
    }

    [Fact]
    public void Staff_choose_city_and_kind_and_a_number_makes_up_for_the_mail_address()
    {
        // The folder is shared with the second visitor below, who has to manage with the lists
        // kept in it.
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var visitor = new Visitor(demo, folder, leaves: true))
        {
            Customer? sent = null;
            var form = Open(visitor, "TR", asCustomer: false, customer => sent = customer);
            var (cities, kinds) = (form.City.Need<Dropdown>(), form.WorkGroup.Need<Dropdown>());
            visitor.Until(() => cities.Options.Count > 0 && kinds.Options.Count > 0);
            (form.FirstName.Text, form.PhoneNumber.Text) = ("Ayşe", "0532 000 14 27");
            visitor.Click("Gönder");
            // Name and number are there, but no city or type has been chosen, so nothing is sent
            // and the form asks for a choice.
            Assert.True(sent is null && visitor.Sees("Birini seçin"));
            (cities.Value, kinds.Value) = (33, 1);
            // Choosing takes the message away at once, without another try to send.
            Assert.False(visitor.Sees("Birini seçin"));
            visitor.Click("Gönder");
            // The dropdowns count from 0 and the ids here from 1, so choices 33 and 1 become city
            // 34 and type 2. The number loses its spaces and, as no mail address was given, also
            // forms the first part of one. The country is 1 without being asked for.
            Assert.Equal(
                ("Ayşe", "05320001427@phone.venmora.example", "05320001427", 34, 1, 2),
                (sent!.FirstName, sent.Email, sent.PhoneNumber, sent.CityId, sent.CountryId, sent.CustomerTypeId)
            );
            form.CleanUserForm();
            Assert.Equal("", form.PhoneNumber.Text);
        }
        // Without the server the last lists serve, and no country is missing.
        using var next = new Visitor(demo, folder);
        demo.Server.Faults.Add(new Fault("/api/common/", FaultKind.Fails));
        var second = Open(next, "TR", asCustomer: false, _ => { });
        // The city list is full although its requests fail, so it comes from the copy in the
        // folder.
        next.Until(() => second.City.Need<Dropdown>().Options.Count == 81);
    }

    [Fact]
    public void Abroad_a_country_is_asked_for_and_none_is_missing()
    {
        using var visitor = new Visitor(demo);
        Customer? sent = null;
        var form = Open(visitor, "EN", asCustomer: false, customer => sent = customer);
        var countries = form.Country.Need<Dropdown>();
        visitor.Until(() => countries.Options.Count > 0 && form.WorkGroup.Need<Dropdown>().Options.Count > 0);
        Assert.Equal("Türkiye", countries.Options[0]);
        // The server's own list is fetched beside the form's to compare the two. The form offers
        // three entries fewer.
        var reply = LoginConfiguration.Client.GetPublic(LoginConfiguration.GET_COUNTRY_LIST);
        visitor.Until(() => reply.Done);
        Assert.Equal(reply.Result<List<CountryList>>()!.Count - 3, countries.Options.Count);
        (countries.Value, form.WorkGroup.Need<Dropdown>().Value, form.Email.Text) = (2, 0, "info@atolye.istanbul");
        visitor.Click("Send");
        // Choice 2 gives country 3 and choice 0 gives type 1. The city is not asked for here and
        // goes out as 1.
        Assert.Equal((1, 3, 1, "info@atolye.istanbul"), (sent!.CityId, sent.CountryId, sent.CustomerTypeId, sent.Email));
    }

    [Fact]
    public void Customers_are_asked_for_a_name_and_a_way_to_reach_somebody()
    {
        using var visitor = new Visitor(demo);
        Customer? sent = null;
        var form = Open(visitor, "TR", asCustomer: true, customer => sent = customer);
        Assert.False(visitor.Sees("Müşteri türü"));
        visitor.Click("Gönder");
        // With neither a mail address nor a number there is no way to answer, so the mail field is
        // marked and nothing is sent.
        Assert.True(sent is null && form.Email.Wrong);
        form.Email.Text = "ayse@firma.com";
        visitor.Click("Gönder");
        // Customers are not asked for city, country or type, and 1 is sent for each. The company's
        // name goes out as an empty text, not as null.
        Assert.Equal((1, 1, 1, ""), (sent!.CityId, sent.CountryId, sent.CustomerTypeId, sent.CompanyName));
    }

    [Fact]
    public void A_customer_is_known_unknown_or_cannot_be_asked_for()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        // CheckCustomer needs a token, and the one the pool holds after the home page has opened
        // is used.
        LoginConfiguration.AccessToken = Venmora.Backend.QVSConnectionPool.AccessToken;
        // There are three answers: true for a known customer, false for an unknown one, and null
        // when the server could not tell. A caller must not take null for unknown.
        bool? Ask(string email)
        {
            var asking = ProjectManagement.projectInstance!.Run(CustomerAccounts.CheckCustomer(email));
            visitor.Until(() => asking.Done);
            return asking.Result;
        }
        Assert.True(Ask("mert@venmora.example"));
        Assert.False(Ask("nobody+1@venmora.example"));
        demo.Server.Faults.Add(new Fault("FindByEmail", FaultKind.Fails));
        // This address was found a moment ago, so null comes from the failing request and an
        // earlier answer is not used again.
        Assert.Null(Ask("mert@venmora.example"));
    }
}
