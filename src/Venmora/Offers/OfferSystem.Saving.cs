using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;
using Venmora.SignInKit;

namespace Venmora.Offers;

/// <remarks>Saving the offer as a proposal of the backend. What was sent is never changed: each save makes a new one.</remarks>
public sealed partial class OfferSystem : IUpdate
{
    internal const string Title = "Vesk Teklif";

    Routine? work;

    /// <summary>What is on its way is wanted although nobody stays for it.</summary>
    bool outlasts;
    int closings;

    /// <summary>The currency of the offer for which that was begun.</summary>
    string meant = "";

    CustomerDialog? customerDialog;
    ProposalDialog? proposalDialog;

    /// <summary>As which proposal the open offer was saved or opened last, and the number under which people know it.</summary>
    public int ProposalID => Sheet.ProposalID;
    public string Number => Sheet.Number;

    /// <summary>For whom the offer is; absent until he is known.</summary>
    public CustomerShort? Customer { get; private set; }

    /// <summary>The backend has the offer as it is shown, for this customer.</summary>
    public bool IsSaved => Sheet.IsSaved && Sheet.SavedFor == Customer?.Id;

    internal static bool IsAnonymous(CustomerShort? customer) =>
        string.Equals(customer?.Email, AnonymousCustomer.Mail, StringComparison.OrdinalIgnoreCase);

    /// <summary>What is sent to him reaches somebody.</summary>
    internal static bool GetsMail(CustomerShort? customer) => !IsAnonymous(customer) && !AccountName.IsByPhone(customer?.Email ?? "");

    /// <summary>The customer of the open project; absent where the backend has no project.</summary>
    static CustomerShort? ProjectCustomer =>
        Repository.CurrentOrNone is { Project: true, SelectedProject: { Id: > 0, CustomerId.Length: > 0 } project }
            ? CustomerOf(project)
            : null;

    /// <summary>Customers make offers for themselves only.</summary>
    static CustomerShort? OwnAccount =>
        Repository.CurrentOrNone is not { User: true }
            ? null
            : new CustomerShort
            {
                FullName = $"{QVSConnectionPool.FirstName} {QVSConnectionPool.LastName}".Trim(),
                Email = QVSConnectionPool.Email,
                Phone = QVSConnectionPool.PhoneNumber,
            };

    /// <summary>For which project and room the stored offer that is open was made, and for whom.</summary>
    (string? Place, string? Customer) opened;

    /// <summary>The project and the room that are offered. Nobody reads how somebody else's project is called.</summary>
    string? PlaceFor(string? customer)
    {
        if (opened.Place is { Length: > 0 } place)
            return opened.Customer == customer ? place : null;
        if (ProjectCustomer is null)
            return null;
        string?[] names = [Repository.Current.SelectedProject!.ProjectName, Repository.Current.SelectedRoom?.Description];
        return string.Join(" · ", names.Where(name => !string.IsNullOrWhiteSpace(name)));
    }

    CustomerShort? Recipient => Customer ?? ProjectCustomer ?? OwnAccount;

    static CustomerShort CustomerOf(ProjectVM project)
    {
        var name = (project.CustomerName ?? "").Trim();
        var first = CustomerShort.FirstNamesOf(name);
        return new CustomerShort
        {
            Id = project.CustomerId,
            FullName = name,
            FirstName = first,
            LastName = name[first.Length..].Trim(),
            Email = project.CustomerMail,
            Phone = Contacts.PhoneText(project.CustomerPhone),
        };
    }

    SceneObject Say(string turkish, string english, string icon = "check", bool error = false, Action? again = null)
    {
        // He may have left the scene by now.
        if (!this.Exists())
            again = null;
        return World.Current.Interface.Toast(
            Texts.Of(turkish, english),
            icon,
            error,
            again is null ? "" : Texts.Of("Yeniden dene", "Try again"),
            again,
            owner: again is null ? null : Object
        );
    }

    /// <summary>One thing at a time: a second press while something is on its way does nothing.</summary>
    void Begin(IEnumerator steps, bool outlasts = false)
    {
        if (work is { Done: false })
            return;
        (this.outlasts, meant) = (outlasts, currency);
        work = Errands.Do(Masked(steps));
    }

    /// <summary>The user does not want to go on with what he has begun.</summary>
    internal void GiveUp()
    {
        if (!outlasts)
            work?.Stop();
    }

    /// <summary>What is on its way, said where the user is looking.</summary>
    string Doing
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            customerDialog?.Wait(value);
            proposalDialog?.Wait(value);
            ShowState();
        }
    } = "";

    IEnumerator Masked(IEnumerator steps)
    {
        page.Save.Need<Button>().Busy = true;
        try
        {
            yield return steps;
        }
        finally
        {
            if (this.Exists())
            {
                Doing = "";
                page.Save.Need<Button>().Busy = false;
                customerDialog?.Busy = false;
            }
        }
    }

    void IUpdate.Update()
    {
        var (input, ui) = (Object.World!.Input, Object.World.Interface);
        if (
            !input.Control
            || !input.Pressed(Key.S)
            || !page.Object.ShownInTree
            || !MayChange
            || ui.IsCovered
            || page.Save.Need<Button>().Busy
        )
            return;
        // What is being typed belongs to the offer.
        ui.Focus = null;
        SaveOffer();
    }

    /// <summary>What is not worth a price cannot be stored, so the user decides about it first.</summary>
    public void SaveOffer()
    {
        // The customer would get another price than the one that seems to stand there.
        if (page.Summary.IsRefused)
        {
            if (!DiscountVisible)
                OpenCloseDiscountText();
            page.Summary.GoToRefused();
            return;
        }
        var unknown = Lines.Where(line => !line.CanBeSaved).ToArray();
        // Somebody may have named a price for what the backend cannot store.
        var isPriced = Array.Exists(unknown, line => line.Price is not null);
        // Whoever clicks twice does not want the same offer twice.
        if (IsSaved && Customer is not null)
            TellSaved();
        else if (unknown.Length == Lines.Count())
            Say(
                isPriced ? "Katalog bu ürünleri tanımıyor. Teklif yalnızca iletiyle gönderilebilir." : "Teklifte fiyatı bilinen ürün yok.",
                isPriced
                    ? "The catalogue does not know these products. The offer can only be written in a mail."
                    : "No product in the offer has a price.",
                "info"
            );
        else if (unknown.Length == 0)
            SaveForCustomer();
        else
            Object.World!.Interface.Ask(
                isPriced
                    ? Texts.Of("Katalogda olmayan ürünler çıkarılsın mı?", "Leave out what the catalogue does not know?")
                    : Texts.Of("Fiyatı bilinmeyen ürünler çıkarılsın mı?", "Leave out what has no price?"),
                Texts.Of(
                    $"Bunlar teklifle kaydedilemez: {NamesOf(unknown)}.",
                    $"These cannot be saved with the offer: {NamesOf(unknown)}."
                ),
                Texts.Of("Vazgeç", "Cancel"),
                Texts.Of("Çıkar ve kaydet", "Leave out and save"),
                () =>
                {
                    Remove(unknown);
                    SaveForCustomer();
                }
            );
    }

    static string NamesOf(IEnumerable<OfferSceneItem> lines) => string.Join(", ", lines.Select(line => line.Name).Distinct());

    void SaveForCustomer()
    {
        // Whoever was chosen for a design without a project can have that too, so the form opens once.
        var asksForProject = NewProject is not null && ProposalID == 0 && !Sheet.Unanswered;
        if (ProjectCustomer is not null || Customer is null || asksForProject)
            DesignSceneSaveProposal();
        else if (Sheet.Unanswered)
            GetProposalList();
        else
            SaveProposal();
    }

    public void DesignSceneSaveProposal()
    {
        if (!Reachability.IsReachable)
            NoInternetConnection();
        // The connection has come back since he began.
        else if (SalesAccount.MustSignIn && Get<UserLoginRegisterScript>() is { } account)
            account.Ask(("Kaydetmek için giriş yapın", "Sign in to save"), SaveOffer);
        else if (ProjectCustomer is not null)
            GetProposalListDesign();
        else
            OpenSavePanel();
    }

    public void NoInternetConnection() => Say("İnternet Bağlantısı Bulunamadı.", "No Internet Connection.", "cloud-off", error: true);

    /// <summary>Saves for the customer who was chosen.</summary>
    public void SaveProposal()
    {
        if (Customer is { Id: { } id })
            Begin(Save(id));
    }

    /// <summary>Saves for the customer of the open project.</summary>
    public void SaveProposalDesign()
    {
        if (ProjectCustomer is { Id: { } id } customer)
        {
            TakeCustomer(customer);
            Begin(Save(id));
        }
        else
            SaveProposal();
    }

    IEnumerator Save(string customer)
    {
        // He may have looked at another one while his customer was looked up.
        ShowCurrency(meant);
        var (sheet, began, closed, code, kept) = (Sheet, Sheet.Edits, closings, currency, keptAs);
        Doing = Texts.Of("Teklif kaydediliyor.", "Saving proposal.");
        var sent = new AddUpdateProposal
        {
            Title = Title,
            Description = OfferPlace.Write(PlaceFor(customer)),
            CustomerId = customer,
            TotalPrice = toplamFiyat + discountedToplamFiyat,
            TotalSalesPrice = discountedSalePrice,
            ProposalItems = ItemsFor(discountedSalePrice, Lines),
        };
        var request = QVSConnectionPool.Client.PostJson(QVS_URL.ADD_PROPOSAL, sent.ToJSON());
        (outlasts, sheet.Unanswered) = (true, true);
        yield return request;
        outlasts = false;
        var saved = request.Result<Proposal>() is { Id: > 0 } made ? made : null;
        // It may have been kept while it was on its way.
        if (kept == 0 && closed == closings)
            kept = keptAs;
        if (saved is not null && kept != 0)
            Repository.CurrentOrNone?.RemoveOffer(kept, code);
        // By now another offer may be open, or another scene.
        if (closed != closings || !this.Exists())
        {
            if (saved is null)
                Say("Teklif oluşturulamadı.", "Creating proposal failed.", "cloud-off", error: true);
            else
                Say("Teklif kaydedildi.", "Proposal saved.");
            yield break;
        }
        if (saved is null)
        {
            Say(
                "Teklif oluşturulamadı. Satırlar duruyor.",
                "Creating proposal failed. The rows are still here.",
                "cloud-off",
                error: true,
                SaveOffer
            );
            yield break;
        }
        sheet.ProposalID = saved.Id;
        sheet.Number = saved.Code ?? $"{saved.Id}";
        sheet.SavedFor = customer;
        sheet.SavedEdits = began;
        sheet.Unanswered = false;
        customerDialog?.Close();
        proposalDialog?.Close();
        ShowState();
        TellSaved();
    }

    /// <summary>A stored total of 0 is read as none. What is given away says so in its rows.</summary>
    static List<ProposalItem> ItemsFor(decimal paid, IEnumerable<OfferSceneItem> lines)
    {
        var all = lines.Select(line => line.ToRecord()).ToList();
        if (paid == 0)
            foreach (var item in all)
                (item.SalesPrice, item.TotalPrice) = (0, 0);
        return all;
    }

    /// <summary>Whoever has made one offer of a room may forget the products in another currency.</summary>
    void TellSaved()
    {
        if (AllLines.FirstOrDefault(line => !SheetOf(line.CurrencyCode).IsSaved)?.CurrencyCode is not { } left)
            Say("Teklif kaydedildi.", "Proposal saved.");
        else
            Object.World!.Interface.Toast(
                Texts.Of(
                    $"Teklif kaydedildi. {left} teklifi henüz kaydedilmedi.",
                    $"Proposal saved. The offer in {left} is not saved yet."
                ),
                "check",
                error: false,
                Texts.Of("Aç", "Open"),
                () => ShowCurrency(left),
                owner: Object
            );
    }

    /// <summary>For somebody who does not give his name. He gets a document, but no mail.</summary>
    public void SaveProposalAnonymously() => Begin(SaveAnonymously());

    IEnumerator SaveAnonymously()
    {
        var looking = GetCustomer(AnonymousCustomer.Mail);
        yield return looking;
        if (looking.Result == CustomerAnswer.None)
        {
            TellCustomer("Sunucuya ulaşılamadı. Yeniden deneyin.", "The server cannot be reached. Try again.");
            yield break;
        }
        if (CurrentCustomerID is null)
            yield return AddCustomer(
                new CustomerFR
                {
                    FirstName = "Anonim",
                    LastName = "Anonim",
                    Email = AnonymousCustomer.Mail,
                    Phone = AnonymousCustomer.Phone,
                    PhoneMobile = AnonymousCustomer.Phone,
                }
            );
        if (CurrentCustomerID is null)
        {
            TellCustomer("Teklif oluşturulamadı.", "Creating proposal failed.");
            yield break;
        }
        TakeCustomer(
            new CustomerShort
            {
                Id = CurrentCustomerID,
                FullName = Texts.Of("Anonim müşteri", "Anonymous customer"),
                Email = AnonymousCustomer.Mail,
            }
        );
        yield return Save(CurrentCustomerID);
    }

    IEnumerator AddCustomer(CustomerFR customer)
    {
        Doing = Texts.Of("Müşteri oluşturuluyor.", "Creating customer.");
        customer.Lang = Texts.Language;
        var request = QVSConnectionPool.Client.PostJson(QVS_URL.CUSTOMER_ADD, customer.ToJSON());
        yield return request;
        CurrentCustomerID = request.Result<CustomerFR>()?.Id;
    }

    void TakeCustomer(CustomerShort? customer)
    {
        Customer = customer;
        ShowState();
    }

    void TellCustomer(string turkish, string english, Action? again = null)
    {
        if (customerDialog is { IsOpen: true } dialog)
            dialog.Say(Texts.Of(turkish, english));
        else
            Say(turkish, english, "cloud-off", error: true, again);
    }

    /// <summary>Asks for the customer, and saves for him.</summary>
    public void OpenSavePanel()
    {
        if (Reachability.IsReachable)
            OpenCustomerDialog(save: true);
        else
            LocalProjectWarning();
    }

    /// <summary>Asks for the customer only.</summary>
    public void OpenCreateCustomerPanel() => OpenCustomerDialog(save: false);

    void OpenCustomerDialog(bool save)
    {
        CloseSavePanel();
        var projectToo = save && NewProject is not null && ProjectCustomer is null;
        customerDialog = new CustomerDialog(
            this,
            save,
            projectToo,
            Customer is { } chosen && !IsAnonymous(chosen) ? chosen
                : OwnProject is { } own ? CustomerOf(own)
                : null
        );
    }

    public void CloseSavePanel()
    {
        customerDialog?.Close();
        proposalDialog?.Close();
    }

    /// <summary>Goes on with the customer who was typed into the form: a known one may have offers already.</summary>
    public void CreateCustomer()
    {
        if (customerDialog is { IsOpen: true } form && form.Read() is { } typed)
            Begin(Create(form, typed));
    }

    IEnumerator Create(CustomerDialog form, CustomerFR typed)
    {
        form.Busy = true;
        Doing = Texts.Of("Kayıtlı müşteriler kontrol ediliyor.", "Checking existing user.");
        var looking = GetCustomer(typed.Email!);
        yield return looking;
        if (form.ProjectTitle is { } title)
        {
            var settled =
                looking.Result == CustomerAnswer.Unknown || CustomerQuestion.IsSettled(Repository.Current.SelectedProject, typed.Email);
            if (looking.Result == CustomerAnswer.Known && !settled)
                AskAndSave(typed, title);
            else
                yield return SaveWithProject(typed, title, settled);
            yield break;
        }
        if (looking.Result == CustomerAnswer.None)
        {
            form.Say(
                Texts.Of(
                    "Kayıtlı müşteriler kontrol edilemedi. Bağlantınızı kontrol edip yeniden deneyin.",
                    "Known customers could not be checked. Check your connection and try again."
                )
            );
            yield break;
        }
        var known = looking.Result == CustomerAnswer.Known;
        if (!known)
            yield return AddCustomer(typed);
        if (CurrentCustomerID is not { } id)
        {
            form.Say(Texts.Of("Müşteri oluşturulamadı. Yeniden deneyin.", "Creating customer failed. Try again."));
            yield break;
        }
        TakeCustomer(known && Found is { } found ? Short(found) : Short(typed, id));
        if (!form.Saves)
        {
            form.Close();
            if (known)
                Say("Kayıtlı müşteri bulundu.", "Existing user found.");
        }
        else if (known)
            yield return List(id);
        else
            yield return Save(id);
    }

    static CustomerShort Short(CustomerFR customer, string? id = null) =>
        new()
        {
            Id = id ?? customer.Id,
            FullName = $"{customer.FirstName} {customer.LastName}".Trim(),
            FirstName = customer.FirstName,
            LastName = customer.LastName,
            Email = customer.Email,
            Phone = customer.Phone,
        };
}
