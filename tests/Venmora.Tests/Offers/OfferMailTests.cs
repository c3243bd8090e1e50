/*
 * Plays the writing of mails to customers, from the open window to the HTML body that reaches the
 * server. A Visitor clicks, types and lets frames pass, while OutgoingMail opens the window for an
 * offer (WriteOffer) or for fabrics (WriteTextures). Each test begins with Enter, which sets the
 * mail server and the selected project from which the window takes its recipient. The demo server
 * is shared by the tests of the class, so the Outbox grows and the newest mail is read from its
 * end. Faults added to that server make sending fail or hold its answer back.
 */
using System.Net;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;

namespace Venmora.Tests.Offers;

/// <summary>Mails to customers, written over the workspace's home, with the demo's server.</summary>
public sealed class OfferMailTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Covers four kinds of row: a plain one, one whose text holds characters that mean something
    /// in HTML, one that costs nothing and one that has no price at all. 3 × 1234.5 = 3703.5, and
    /// with 8900 that makes the 12.603,50 the tests hand over as the total. The last row adds
    /// nothing to it.
    /// </summary>
    static readonly Offer[] lines =
    [
        new()
        {
            objeninIsmi = "VN-204",
            aciklamasi = "Alt dolap, 80 cm",
            adet = 3,
            birimFiyat = 1234.5m,
            tutar = 3703.5m,
            currency = "TRY",
        },
        new()
        {
            objeninIsmi = "VN-310",
            aciklamasi = "Tezgâh <meşe>",
            adet = 1,
            birimFiyat = 8900,
            tutar = 8900,
            currency = "TRY",
        },
        new()
        {
            objeninIsmi = "VN-99",
            aciklamasi = "Montaj",
            adet = 1,
            birimFiyat = 0,
            tutar = 0,
            currency = "TRY",
        },
        new()
        {
            objeninIsmi = "VN-7",
            adet = 1,
            HasNoPrice = true,
            currency = "EUR",
        },
    ];

    /// <summary>
    /// Opens the home as the demo's seller, with a project whose customer has a mail address and a
    /// phone number. The mail settings are static and some tests set the port to 0, so they are set
    /// anew here. The caller disposes the visitor.
    /// </summary>
    Visitor Enter()
    {
        var visitor = new Visitor(demo);
        MailSettings.Configure(new Settings("none"), demo.Server.Address, demo.Server.MailPort);
        visitor.OpenHome();
        Repository.Current.SelectedProject = new ProjectVM
        {
            Id = 7,
            CustomerName = "Ayşe Demirtaş",
            CustomerMail = "ayse@demirtas.example",
            CustomerPhone = "05320001427",
        };
        return visitor;
    }

    /// <summary>
    /// Fetches the HTML of the newest mail from the server's outbox. It blocks on the answer
    /// because the tests run synchronously, frame by frame.
    /// </summary>
    string LastMail()
    {
        using var client = new HttpClient();
        return client.GetStringAsync($"{demo.Server.Address}/outbox/{demo.Server.Outbox[^1].Id}/body").GetAwaiter().GetResult();
    }

    [Fact]
    public void An_offer_arrives_as_it_stands_on_the_screen()
    {
        using var visitor = Enter();
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY");
        visitor.Frames(2);
        visitor.Find<TextInput>("IFAciklama").Text = "Kapaklar <b>mat</b> & açık\nTeslim: mart";
        visitor.Click("Gönder");
        // Sending goes on over several frames, so the test waits for the message and does not look
        // for it right after the click.
        visitor.Until(() => visitor.Sees("Mail Başarıyla Gönderildi."));
        // It is told until somebody has read it.
        visitor.Frames(600);
        visitor.Click("Tamam");
        visitor.Frames(2);
        Assert.False(visitor.Sees("Mail Başarıyla Gönderildi."));
        Assert.Equal(("ayse@demirtas.example", "Fiyat teklifimiz"), (demo.Server.Outbox[^1].To, demo.Server.Outbox[^1].Subject));
        var mail = LastMail();
        // The body is decoded first, so a name such as "Tezgâh <meşe>" is compared as it was
        // entered. The row with HasNoPrice has to show words in place of a price and a dash in
        // place of a sum, while the free one is a row like others.
        foreach (
            var text in (string[])
                [
                    "Ayşe Demirtaş",
                    "05320001427",
                    "Elif Karaca",
                    "Kapaklar <b>mat</b> & açık",
                    "VN-204",
                    "Alt dolap, 80 cm",
                    "Tezgâh <meşe>",
                    "1.234,50 TRY",
                    "3.703,50 TRY",
                    "<td>Fiyat yok</td><td>–</td>",
                    "Toplam Fiyat : 12.603,50 TRY",
                ]
        )
            Assert.Contains(text, WebUtility.HtmlDecode(mail));
        // Looks at the raw body, unlike the loop above: tags the seller typed must arrive encoded,
        // as text and not as markup.
        Assert.DoesNotContain("<b>mat</b>", mail);
        // WriteOffer was called without a number here, so the mail must not carry an empty line
        // for one.
        Assert.DoesNotContain("Teklif No", mail);
    }

    [Fact]
    public void A_number_that_nobody_has_given_is_not_mailed()
    {
        using var visitor = Enter();
        // NoPhone is a marker and not a number. The field has to stay empty and must not show the
        // marker to the customer.
        Repository.Current.SelectedProject!.CustomerPhone = Contacts.NoPhone;
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY");
        visitor.Frames(2);
        Assert.Equal("", visitor.Find<TextInput>("IFTelefon").Text);
    }

    [Fact]
    public void Who_is_known_by_a_phone_number_alone_is_asked_where_the_mail_shall_go()
    {
        using var visitor = Enter();
        // The account name made from a phone number stands where a mail address is expected. It
        // must be taken for a missing address in the offer window, in the fabric window and by
        // OfferSystem.GetsMail.
        var byPhone = AccountName.Of("0532 000 14 27");
        Repository.Current.SelectedProject!.CustomerMail = byPhone;
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY");
        visitor.Frames(2);
        Assert.Equal("", visitor.Find<TextInput>("toMailInputFieldOffer").Text);
        visitor.Click("Gönder");
        Assert.True(visitor.Sees("Lütfen Mail Adresini Kontrol Ediniz."));
        OutgoingMail.Current.Close();
        OutgoingMail.Current.WriteTextures([new() { Picture = "kumas_keten", Name = "Keten" }]);
        visitor.Frames(2);
        Assert.Equal("", visitor.Find<TextInput>("toMailInputField").Text);
        Assert.False(OfferSystem.GetsMail(new CustomerShort { Email = byPhone }));
    }

    /// <summary>
    /// Goes through three ways in which a mail stays unsent: a wrong address, a request that fails
    /// and a mail server that is not set up. What was typed has to outlast them and disappear once
    /// the mail has gone out.
    /// </summary>
    [Fact]
    public void What_was_typed_stays_until_the_mail_is_out()
    {
        using var visitor = Enter();
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY", "2026-0004");
        visitor.Frames(2);
        visitor.Find<TextInput>("toMailInputFieldOffer").Text = "ayse";
        visitor.Click("Gönder");
        Assert.True(visitor.Sees("Lütfen Mail Adresini Kontrol Ediniz."));
        visitor.Find<TextInput>("toMailInputFieldOffer").Text = "ayse@ev.example";
        visitor.Find<TextInput>("IFAciklama").Text = "Selamlar";
        // Sending asks the server for standart.txt, so a fault on that path stops it before a mail
        // leaves.
        demo.Server.Faults.Add(new Fault("standart.txt", FaultKind.Fails));
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees("Lütfen İnternet Bağlantınızı Kontrol Ediniz."));
        demo.Server.Faults.Clear();
        // Port 0 stands for no mail server, which has a message of its own, different from the one
        // for a lost connection.
        MailSettings.Configure(new Settings("none"), demo.Server.Address, 0);
        visitor.Click("İletiyi aç");
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees("posta sunucusu ayarlanmamış"));

        // The message may pass unseen: whoever begins anew finds the mail as it was.
        MailSettings.Configure(new Settings("none"), demo.Server.Address, demo.Server.MailPort);
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY", "2026-0004");
        visitor.Frames(2);
        Assert.Equal(
            ("ayse@ev.example", "Selamlar"),
            (visitor.Find<TextInput>("toMailInputFieldOffer").Text, visitor.Find<TextInput>("IFAciklama").Text)
        );
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees("Mail Başarıyla Gönderildi."));
        // The mail is out now, so the same offer number brings back the project's address and an
        // empty text, not the last draft.
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY", "2026-0004");
        visitor.Frames(2);
        Assert.Equal(
            ("ayse@demirtas.example", ""),
            (visitor.Find<TextInput>("toMailInputFieldOffer").Text, visitor.Find<TextInput>("IFAciklama").Text)
        );
    }

    [Fact]
    public void The_window_asks_over_an_unsent_mail_and_closes_when_a_sent_one_is_out()
    {
        using var visitor = Enter();
        var ended = 0;
        // Counts instead of setting a flag, so the end of the test also shows that the world ended
        // once and not twice.
        visitor.World.Ending += () => ended++;
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY", "2026-0005");
        visitor.Frames(2);
        visitor.Find<TextInput>("IFAciklama").Text = "Uzun bir açıklama";
        visitor.World.Close();
        Assert.True(visitor.Sees("İleti gönderilmedi."));
        visitor.Click("İletiye dön");

        // No answer is heard before the next frame.
        void SendAndClose(FaultKind trouble)
        {
            // Closes without a frame after the click, so the wish to close arrives while the mail
            // is still on its way.
            demo.Server.Faults.Add(new Fault("standart.txt", trouble));
            visitor.Ui.Click(visitor.World.Find("MailPanel")!.Child("Panel/Foot/Buttons/Send")!);
            visitor.World.Close();
        }
        // A failed mail cancels the closing: the window stays and reports the error, and the next
        // attempt to close has to ask about the unsent text again.
        SendAndClose(FaultKind.Fails);
        visitor.Until(() => visitor.Sees("Lütfen İnternet Bağlantınızı Kontrol Ediniz."));
        demo.Server.Faults.Clear();

        // What could not be sent is not forgotten over the next things.
        visitor.World.Close();
        Assert.True(visitor.Sees("İleti gönderilmedi."));
        visitor.Click("İletiye dön");
        // The answer is held back, so the world must wait with ended at 0. It then closes by
        // itself as soon as the mail is out, without a second Close.
        SendAndClose(FaultKind.Late);
        visitor.UntilHeld();
        Assert.Equal(0, ended);
        visitor.LetAnswersCome();
        visitor.Until(() => ended == 1);
        Assert.Contains("Uzun bir açıklama", WebUtility.HtmlDecode(LastMail()));
    }

    [Fact]
    public void Only_who_has_written_a_mail_hears_that_it_has_not_gone_out()
    {
        using var visitor = Enter();
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY", "2026-0006");
        visitor.Frames(2);
        // Port 0 makes the mail fail for certain, and the late fault holds that failure back until
        // the seller has signed out.
        MailSettings.Configure(new Settings("none"), demo.Server.Address, 0);
        demo.Server.Faults.Add(new Fault("standart.txt", FaultKind.Late));
        visitor.Click("Gönder");
        visitor.UntilHeld();
        // The message goes by itself, however long the rest of his home takes.
        void SignIn(bool isStaff, string until = "Merhaba")
        {
            // Signs out, opens the login scene and signs in with a demo account of the wanted
            // kind. It returns once the given text is seen, which for the seller can be the button
            // that leads back to his mail.
            SignOut.Everywhere(visitor.World);
            visitor.World.OpenScene(QVSLoginScene.Name);
            visitor.Frames(3);
            var account = LocalServer.Server.DemoAccounts.First(account => account.IsStaff == isStaff);
            var login = PanelHandler.Current!.Need<LoginScript>();
            login.Run(login.LoginToQVSSystem(account.User, account.Password));
            visitor.Until(() => visitor.Sees(until));
        }
        SignIn(isStaff: false);
        visitor.LetAnswersCome();
        // Waits until no errand is left. Without this the check below could pass merely because
        // the failure had not arrived yet.
        visitor.Until(() => !visitor.World.Find<Errands>("Errands")!.Any);
        visitor.Frames(5);
        Assert.False(visitor.Sees("İletiyi aç"));
        // The news has waited for its writer: he sees it at his next sign-in, and the customer who
        // follows him does not.
        SignIn(isStaff: true, until: "İletiyi aç");
        SignIn(isStaff: false);
        Assert.False(visitor.Sees("İletiyi aç"));
    }

    [Fact]
    public void No_mail_begins_with_what_belongs_to_another_customer()
    {
        using var visitor = Enter();
        MailedTexture[] textures = [new() { Picture = "kumas_keten", Name = "Keten" }];
        OutgoingMail.Current.WriteTextures(textures);
        // Changes the project while the window is still open with the first one's address. The
        // second WriteTextures has to take the new address and not keep the draft.
        Repository.Current.SelectedProject = new ProjectVM { Id = 8, CustomerMail = "naz@ergin.example" };
        OutgoingMail.Current.WriteTextures(textures);
        visitor.Frames(2);
        Assert.Equal("naz@ergin.example", visitor.Find<TextInput>("toMailInputField").Text);

        // Without a project nothing but the scene tells one room from the next.
        Repository.Current.SelectedProject = null;
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY");
        visitor.Frames(2);
        visitor.Find<TextInput>("toMailInputFieldOffer").Text = "biri@ev.example";
        OutgoingMail.Current.Close();
        // Leaving the scene has to drop the address typed before, since with no project selected
        // the next draft would look like the same one.
        visitor.World.OpenScene(QVSLoginScene.Name);
        visitor.Frames(3);
        OutgoingMail.Current.WriteOffer(lines, "12.603,50 TRY");
        visitor.Frames(2);
        Assert.Equal("", visitor.Find<TextInput>("toMailInputFieldOffer").Text);
    }

    [Fact]
    public void Fabrics_arrive_with_their_pictures_and_without_empty_lines()
    {
        using var visitor = Enter();
        // An empty list opens no mail but a message that there is nothing to list.
        OutgoingMail.Current.WriteTextures([]);
        Assert.True(visitor.Sees("Listelenecek Doku Bulunamadı."));
        OutgoingMail.Current.WriteTextures([
            new()
            {
                // The first fabric has a code and a page but no composition. The second has a
                // composition, a blank in its picture name, quotes in its name and a page that is
                // a script and must not become a link.
                Picture = "kumas_keten",
                Name = "Keten",
                Code = "K-1",
                Page = "https://venmora.example/keten?a=1&b=2",
            },
            new()
            {
                Picture = "kumas kadife",
                Name = "Kadife \"ince\"",
                Composition = "%100 pamuk",
                Page = "javascript:alert(1)",
            },
        ]);
        visitor.Frames(2);
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees("Mail Başarıyla Gönderildi."));
        var mail = LastMail();
        Assert.Contains($"src=\"{demo.Server.Address}/furnitureapptextures/kumas_keten.jpg\"", mail);
        Assert.Contains("furnitureapptextures/kumas kadife.jpg", mail);
        Assert.Contains("href=\"https://venmora.example/keten?a=1&amp;b=2\"", mail);
        Assert.DoesNotContain("javascript", mail);
        // Each label appears just for the fabric that has the value: one composition, one code and
        // no weight, as neither fabric has one.
        Assert.Equal((1, 1, 0), (Count(mail, "Kompozisyon"), Count(mail, "Kodu"), Count(mail, "Gramaj")));

        // Cutting at the word gives one piece more than there are occurrences: "a Kodu b" gives
        // two pieces, so one.
        static int Count(string text, string word) => text.Split(word).Length - 1;
    }

    [Fact]
    public void The_export_lists_each_texture_of_a_product_once()
    {
        using var visitor = Enter();
        var loading = Repository.Current.Run(Repository.Current.DownloadCategories());
        visitor.Until(() => loading.Done);
        static SceneObject Part(string texture) =>
            new(
                texture,
                new MeshRenderer { SharedMaterials = [new Material(texture) { Picture = new Texture(1, 1, new byte[4], texture) }] }
            );
        var sofa = visitor.World.Add(
            new SceneObject(
                "Sofa",
                new ObjectProperties
                {
                    objeninIsmi = "Kanepe",
                    markaAdi = "Venmora",
                    birimFiyat = 12.5m,
                }
            )
        );
        // Four parts carry three different names. The forest panel is used twice and must be
        // listed once, and "none" must not be listed; the export puts sage before forest.
        foreach (var texture in (string[])[Article.ForestPanel, Article.SagePanel, Article.ForestPanel, "none"])
            sofa.Children.Add(Part(texture));
        var offers = visitor.World.Add(new SceneObject("Offers", new OfferSystem())).Need<OfferSystem>();
        offers.offerSceneObjectList.Add(sofa);
        var written = "";
        void Note(string message, Exception? error) => written += message;
        // Subscribed just around the call, so that nothing but what ExportOffer logs is collected.
        Log.Written += Note;
        offers.ExportOffer();
        Log.Written -= Note;
        Assert.Contains(
            $$"""[{"objeninIsmi":"Kanepe","markaAdi":"Venmora","model":null,"aciklamasi":null,"birimFiyat":12.5,"renkKodlari":["{{Article.SagePanel}}","{{Article.ForestPanel}}"],"adet":0,"tutar":0.0}]""",
            written
        );
        // The export uses its lists up: afterwards both the scene objects and the rows are gone.
        Assert.Empty(offers.offerSceneObjectList);
        Assert.Empty(offers.offerList);
    }
}
