using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>
/// The mails that somebody writes here. They go out while he works on, whatever scene he is in by then, and what he has typed stays until
/// they are out.
/// </summary>
public sealed class OutgoingMail : Component
{
    /// <summary>What a mail is about: one customer's draft is never another's.</summary>
    readonly record struct Subject(string Template, int? Project, string Number = "", string? Customer = null)
    {
        public bool IsNobodys => this is { Project: null, Number: "", Customer: null };
    }

    readonly Dictionary<Subject, Dictionary<string, string>> drafts = [];
    MailForm? form;
    SceneObject? arrived;

    /// <summary>Opens the mail that could not be sent, until somebody has come back to it or writes another one.</summary>
    Action? comeBack;

    /// <summary>How often somebody has signed out here.</summary>
    int departures;

    public static OutgoingMail Current =>
        World.Current.Find<OutgoingMail>("OutgoingMail") ?? throw new InvalidOperationException("Nobody takes mails yet.");

    /// <summary>Absent for who decorates without one.</summary>
    static ProjectVM? Project => Repository.CurrentOrNone is { Project: true } session ? session.SelectedProject : null;

    Interface Ui => Object.World!.Interface;

    protected override void OnCreated()
    {
        Object.World!.KeepAcrossScenes(Object);
        Object.World.SceneLoaded += ForgetNobodys;
        Object.World.MayClose += Closing.MayClose;
    }

    protected override void OnDestroyed()
    {
        if (Object.World is not { } world)
            return;
        world.SceneLoaded -= ForgetNobodys;
        world.MayClose -= Closing.MayClose;
    }

    ClosingQuestion Closing =>
        field ??= new(
            Object.World!,
            () =>
            {
                comeBack?.Invoke();
                return form is { IsUnsent: true };
            },
            () =>
                (
                    Texts.Of("İleti gönderilmedi.", "The mail has not been sent."),
                    Texts.Of("İletiye dön", "Back to the mail"),
                    Texts.Of("Göndermeden kapat", "Close without sending")
                )
        );

    /// <summary>The next room without a project may be somebody else's.</summary>
    void ForgetNobodys(string scene)
    {
        foreach (var subject in drafts.Keys)
            if (subject.IsNobodys)
                drafts.Remove(subject);
    }

    /// <summary>Begins the mail of the textures on a product.</summary>
    public void WriteTextures(IReadOnlyList<MailedTexture> textures)
    {
        if (textures.Count == 0)
        {
            Ui.Toast(Texts.Of("Listelenecek Doku Bulunamadı.", "There are no textures to list."), "info");
            return;
        }
        var project = Project;
        Open(
            new MailForm
            {
                Template = AdvancedMailExtension.TextureMail,
                Title = ("Malzemeleri gönder", "Send the materials"),
                Content = string.Join(", ", textures.Select(texture => texture.Name ?? texture.Code ?? texture.Picture)),
                Fields = [new("toMailInputField", "Alıcının e-postası", "Recipient's e-mail")],
                Typed = DraftOf(new(AdvancedMailExtension.TextureMail, project?.Id), () =>
                    new() { ["toMailInputField"] = AccountName.Mail(project?.CustomerMail) ?? "" }
                ),
                Write = _ => myEmailTemplateString.CalculateMailTemp(textures),
            }
        );
    }

    /// <summary>Begins the mail of an offer. Its head is filled with the offer's customer, or from the open project.</summary>
    /// <param name="total">As the offer shows it.</param>
    /// <param name="number">Only a saved offer has one.</param>
    /// <param name="sums">What leads from the lines to the total.</param>
    /// <param name="customer">Absent while nobody is chosen.</param>
    public void WriteOffer(
        IReadOnlyList<Offer> lines,
        string total,
        string number = "",
        IReadOnlyList<(string Label, string Amount)>? sums = null,
        CustomerShort? customer = null,
        Action<bool>? goesOut = null,
        Action? hasArrived = null
    )
    {
        var project = Project;
        var (to, name, phone) = customer is null
            ? (project?.CustomerMail, project?.CustomerName, project?.CustomerPhone)
            : (customer.Email, customer.FullName, customer.Phone ?? customer.PhoneMobile);
        Open(
            new MailForm
            {
                Template = AdvancedMailExtension.OfferMail,
                Title = ("Teklifi gönder", "Send the offer"),
                GoesOut = goesOut,
                HasArrived = hasArrived,
                Content = Texts.Of(
                    $"{lines.Count} satır, toplam {total}",
                    lines.Count == 1 ? $"1 row, total {total}" : $"{lines.Count} rows, total {total}"
                ),
                Fields =
                [
                    new("toMailInputFieldOffer", "Alıcının e-postası", "Recipient's e-mail"),
                    new("IFMusteriAdi", "Müşteri adı", "Customer"),
                    new("IFTelefon", "Telefon", "Phone"),
                    new("IFHazirlayan", "Hazırlayan", "Prepared by"),
                    new("IFTeklifNo", "Teklif no", "Offer no."),
                    new("IFAciklama", "Açıklama", "Note") { Lines = true },
                ],
                Typed = DraftOf(new(AdvancedMailExtension.OfferMail, project?.Id, number, customer?.Id), () => new()
                    {
                        ["toMailInputFieldOffer"] = AccountName.Mail(to) ?? "",
                        ["IFMusteriAdi"] = name ?? "",
                        ["IFTelefon"] = Contacts.PhoneText(phone) ?? "",
                        ["IFHazirlayan"] = $"{QVSConnectionPool.FirstName} {QVSConnectionPool.LastName}".Trim(),
                        ["IFTeklifNo"] = number,
                    }),
                Write = typed =>
                    myEmailTemplateStringOffer.CalculateMailTemp(
                        new OfferMail
                        {
                            Customer = typed("IFMusteriAdi"),
                            Phone = typed("IFTelefon"),
                            PreparedBy = typed("IFHazirlayan"),
                            Number = typed("IFTeklifNo"),
                            Note = typed("IFAciklama"),
                            Lines = lines,
                            Total = total,
                            Sums = sums ?? [],
                        }
                    ),
            }
        );
    }

    Dictionary<string, string> DraftOf(Subject subject, Func<Dictionary<string, string>> begin) =>
        drafts.TryGetValue(subject, out var draft) ? draft : drafts[subject] = begin();

    void Open(MailForm mail, string problem = "")
    {
        Close();
        comeBack = null;
        (form = mail).Open(Ui, () => Errands.Follow(Run(SendInTime(mail))), problem);
    }

    public void Close() => form?.Close();

    /// <summary>The next user has nothing to do with what this one has typed.</summary>
    internal void Forget()
    {
        Close();
        if (arrived.Exists())
            arrived.Destroy();
        comeBack = null;
        drafts.Clear();
        departures++;
    }

    IEnumerator SendInTime(MailForm mail)
    {
        var (writer, visit, sending) = (Keeper.Present, departures, Send(mail));
        yield return sending;
        if (visit != departures)
            Run(TellWhenBack(mail, writer, sending.Result));
        else
            Tell(mail, sending.Result);
    }

    /// <summary>Returns why the mail has not gone out; nothing when it has.</summary>
    async Steps<string> Send(MailForm mail)
    {
        var (to, body, sent) = (mail.To, mail.Body, mail.Typed.ToArray());
        Ui.Toast(Texts.Of("Gönderiliyor…", "Sending…"), "mail");
        var probe = HttpRequest.Get(VenmoraConfiguration.DOWNLOAD_LOCATION + "standartpaketler/standart.txt");
        await probe;
        if (probe.Failed)
            return Texts.Of("Lütfen İnternet Bağlantınızı Kontrol Ediniz.", "Check your internet connection.");
        var failure = await AdvancedMailExtension
            .sendMessage(AdvancedMailExtension.Configuration, mail.Template, to, body, debugMode: true)
            .InFrame();
        // Perhaps the next one is being written by now.
        if (failure == MailFailure.None && mail.Typed.SequenceEqual(sent))
            foreach (var (key, draft) in drafts)
                if (draft == mail.Typed)
                    drafts.Remove(key);
        return failure == MailFailure.None ? "" : failure.Say();
    }

    /// <summary>Whoever has signed out meanwhile hears it when he is back. Nobody else reads what he has written.</summary>
    IEnumerator TellWhenBack(MailForm mail, Keeper writer, string problem)
    {
        if (writer.IsNobody || problem.Length == 0)
            yield break;
        while (Keeper.Present != writer)
            yield return null;
        Tell(mail, problem);
    }

    void Tell(MailForm mail, string problem)
    {
        if (problem.Length == 0)
        {
            mail.HasArrived?.Invoke();
            // Whoever looked elsewhere meanwhile would send it again.
            arrived = Ui.Toast(
                Texts.Of("Mail Başarıyla Gönderildi.", "Mail successfully sent."),
                action: Texts.Of("Tamam", "OK"),
                seconds: double.PositiveInfinity
            );
            return;
        }
        mail.GoesOut?.Invoke(false);
        comeBack = () => Open(mail, problem);
        Ui.Toast(problem, "warning", error: true, action: Texts.Of("İletiyi aç", "Open the mail"), act: comeBack);
    }
}
