/*
 * Asks for a customer's name, mail and phone, and on request for the title of a new project. The
 * constructor builds the whole dialog and fills in what is known; the buttons then call the offer,
 * which does the saving or choosing. Read checks the fields and returns a filled record or marks
 * the first wrong field. Busy, Wait, Say and Close do nothing once the dialog is gone, so an
 * answer that comes late can still be reported.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>"CreateCustomerPanel": asks for whom the offer is.</summary>
sealed class CustomerDialog
{
    readonly SceneObject dialog;
    readonly TextInput first,
        last,
        mail,
        phone,
        title;
    /// <summary>
    /// Its tick decides whether ProjectTitle gives a title or null.
    /// </summary>
    readonly Toggle projectToo;
    readonly FormNotice notice;
    readonly Button go;
    readonly Text progress;

    /// <param name="saves">The offer is saved for him at once.</param>
    /// <param name="hasNoProject">The design of the offer can become a project of his.</param>
    public CustomerDialog(OfferSystem offer, bool saves, bool hasNoProject, CustomerShort? known)
    {
        Saves = saves;
        var ui = offer.Object.World!.Interface;
        // Made before the checkbox, whose callback shows and hides this field.
        var project = Field("AssignedProjectTitle", "Proje adı", "Project name", out title);
        title.Placeholder = $"{QVSConnectionPool.FirstName} {QVSConnectionPool.LastName}";
        var design = Ui.Column(
            "Design",
            14,
            Ui.Gap(0),
            Ui.Toggle(
                "ProjectToo",
                ToggleKind.Checkbox,
                Texts.Of("Tasarımı da yeni bir proje olarak kaydet", "Save the design as a new project too"),
                on => project.Shown = on,
                on: hasNoProject
            ),
            project
        );
        projectToo = design.FirstBelow<Toggle>()!;
        // The checkbox starts unticked in the same case, so a hidden design gives no ProjectTitle.
        design.Shown = hasNoProject;
        // The suggested title is remembered, to tell later whether the user has changed it. It is
        // empty when no project is selected.
        var name = title.Text = Repository.CurrentOrNone?.SelectedProject?.ProjectName ?? "";
        var buttons = new SceneObject("Buttons", new Row { Spacing = 8 });
        // Going on without a name is offered only where the offer is saved at once, not where a
        // customer is merely chosen.
        if (saves)
            buttons.Children.Add(
                Ui.Button(
                    "AnonymousButton",
                    Texts.Of("Anonim müşteri", "Anonymous customer"),
                    ButtonKind.Quiet,
                    "user",
                    offer.SaveProposalAnonymously
                )
            );
        buttons.With(
            Ui.Space(),
            Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), clicked: Cancel),
            Ui.Button(
                    "NewCustomerButton",
                    saves ? Texts.Of("Kaydet", "Save") : Texts.Of("Seç", "Choose"),
                    ButtonKind.Primary,
                    clicked: offer.CreateCustomer
                )
                .Keep(out go)
        );
        // Shared by the button and the dialog's own way of closing. The offer is told first, while
        // the dialog still exists.
        void Cancel()
        {
            offer.GiveUp();
            Close();
        }
        dialog = ui.Dialog(
            "CreateCustomerPanel",
            480,
            Cancel,
            Ui.Label("Title", Texts.Of("Teklif kimin için?", "Who is the offer for?"), TextStyle.Title),
            FormNotice.Make(out notice),
            Ui.Gap(4),
            Beside(Field("Firstname", "Ad", "First name", out first), Field("Lastname", "Soyad", "Last name", out last)),
            Beside(
                Field("MailAddress", "E-posta", "E-mail", out mail),
                Field("PhoneNumber", "Telefon (isteğe bağlı)", "Phone (optional)", out phone)
            ),
            design,
            Ui.Label("Progress", "", TextStyle.Compact, Palette.Ink2).Keep(out progress),
            buttons
        );
        dialog.Add(new InputForm());
        // Filled before mail.Changed gets its handler below, so filling in the known mail cannot
        // clear the suggested title.
        if (known is not null)
        {
            first.Text = known.FirstName ?? "";
            last.Text = known.LastName ?? "";
            mail.Text = known.Email ?? "";
            phone.Text = Contacts.PhoneText(known.Phone) ?? "";
        }
        // It may tell of somebody else.
        mail.Changed += typed =>
        {
            // Only an untouched suggestion is cleared. If "Salon" was suggested and the user made
            // it "Salon 2", it stays whatever mail is typed.
            if (title.Text == name && !Contacts.AreSameMail(typed, known?.Email))
                title.Text = "";
        };
        ui.Focus = first.Object;
    }

    /// <summary>
    /// Fixed from the start, since the anonymous button and the wording of the main button are
    /// chosen by it.
    /// </summary>
    public bool Saves { get; }
    /// <summary>
    /// Asks the object itself, so it also turns false when something other than Close destroys the
    /// dialog.
    /// </summary>
    public bool IsOpen => dialog.Exists();
    public TextInput Mail => mail;

    /// <summary>The project that was made for what was typed here, by its number on this device; 0 for none yet.</summary>
    public int Begun { get; set; }

    /// <summary>How the design's new project is to be called; absent when only the offer is saved.</summary>
    public string? ProjectTitle => projectToo.On ? title.Text.Trim() : null;

    public bool Busy
    {
        // The main button alone shows the waiting; Cancel can still be pressed.
        set
        {
            if (IsOpen)
                go.Busy = value;
        }
    }

    static SceneObject Beside(params ReadOnlySpan<SceneObject> fields) =>
        new SceneObject("Fields", new Grid { Columns = 2, Spacing = 12 }).With(fields);

    static SceneObject Field(string name, string turkish, string english, out TextInput input)
    {
        var field = Ui.Field(Texts.Of(turkish, english), Ui.Input(name).Keep(out input));
        input.Mendable();
        return field;
    }

    /// <summary>What was typed; absent when a field has been refused.</summary>
    public CustomerFR? Read()
    {
        // The phone is optional: when no digits come out of the text it passes as left out, and
        // the record gets that empty number.
        var number = Contacts.PhoneDigits(phone.Text);
        // The checks stop at the first failure, so one call refuses one field at most. A missing
        // last name is let through as empty text.
        if (first.Text.Trim().Length == 0)
            first.Refuse(Texts.Of("Adı yazın", "Type the first name"));
        else if (!Contacts.IsMail(mail.Text.Trim()))
            mail.Refuse(Texts.Of("Geçersiz mail adresi", "Invalid mail address"));
        else if (number.Length > 0 && !Contacts.IsPhone(number))
            phone.Refuse(Texts.Of("Geçersiz telefon numarası", "Invalid phone number"));
        else
            return new CustomerFR
            {
                FirstName = first.Text.Trim(),
                LastName = last.Text.Trim(),
                Email = mail.Text.Trim(),
                Phone = number,
                PhoneMobile = number,
            };
        // Reached only after a refusal; the caller must not go on with the offer then.
        return null;
    }

    /// <summary>Says what is being waited for; nothing any more when that is empty.</summary>
    public void Wait(string what)
    {
        if (IsOpen)
            progress.Content = what;
    }

    public void Say(string problem)
    {
        if (IsOpen)
            notice.Say(problem, error: true);
    }

    /// <summary>
    /// May be called again after Cancel has already closed the dialog.
    /// </summary>
    public void Close()
    {
        if (IsOpen)
            dialog.Destroy();
    }
}
