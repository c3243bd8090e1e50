using System.Collections;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;
using Customer = Venmora.Backend.Catalogue.Customer;

namespace Venmora.Browsing;

/// <summary>Gives products to a customer, who finds them among his favourites.</summary>
public sealed partial class Favourites
{
    const int NotSent = 88,
        Sent = 89;

    /// <summary>How far the sending to somebody has come. Once his account exists he would pass for a known customer.</summary>
    sealed class Progress
    {
        public required bool IsNew { get; init; }
        public string? Account { get; set; }
        public bool WasTold { get; set; }
        public bool GotMail { get; set; }
    }

    readonly Dictionary<string, Progress> begun = new(StringComparer.OrdinalIgnoreCase);
    Routine? sending;
    string? sendingTo;

    /// <summary>
    /// Sends and says in the form how it went. The form closes only when all has arrived; after a failure the next try goes on where it
    /// ended.
    /// </summary>
    public Routine Send(Customer customer, IReadOnlyCollection<int> products, CustomerForm form)
    {
        // A second press means the same; somebody else has his turn afterwards.
        if (sending is { Done: false } && sendingTo == customer.Email)
            return sending;
        var (before, opening) = (sending, form.Openings);
        sendingTo = customer.Email;
        return sending = Errands.Follow(Run(Steps()));

        IEnumerator Steps()
        {
            if (before is { Done: false })
                yield return before;
            var sent = Run(Send(customer, products));
            yield return sent;
            var arrived = sent.Result;
            // By now it may ask for another customer.
            var isSame = form.Exists() && form.Openings == opening;
            if (isSame && arrived)
            {
                form.CloseCreateUserPanel();
                form.CleanUserForm();
            }
            if (arrived)
                Object.World!.Interface.Toast(Texts.Of(Sent));
            else if (isSame && form.Object.ShownInTree)
                form.Notice.Say(Texts.Of(NotSent), error: true);
            else
                Warn(NotSent);
        }
    }

    /// <summary>Tells whether the products are among the customer's favourites.</summary>
    public async Steps<bool> Send(Customer customer, IReadOnlyCollection<int> products)
    {
        var email = customer.Email ?? "";
        if (!begun.TryGetValue(email, out var progress))
        {
            if (await CustomerAccounts.CheckCustomer(email) is not { } known)
                return false;
            begun[email] = progress = new Progress { IsNew = !known };
        }
        if (progress.Account is null)
        {
            var account = LoginConfiguration.Client.PostJson(LoginConfiguration.ADD_CUSTOMER_FAVORITE, RecordJson.WritePlain(customer));
            await account;
            progress.Account = AccountIn(account);
        }
        var goesOn = progress.Account is not null;
        if (goesOn && progress is { IsNew: true, WasTold: false } && !string.IsNullOrEmpty(customer.PhoneNumber))
        {
            var message = CustomerAccounts.SendSMS(customer.PhoneNumber);
            await message;
            goesOn = progress.WasTold = !message.Failed;
        }
        // Who is known by his number only has no mail box.
        if (goesOn && progress is { IsNew: true, GotMail: false } && !AccountName.IsByPhone(email))
        {
            var mail = CustomerAccounts.ForgetPassword(email);
            await mail;
            goesOn = progress.GotMail = !mail.Failed;
        }
        if (goesOn)
        {
            var adding = Share(new Favorites { UserId = progress.Account, ProductIds = [.. products] });
            await adding;
            goesOn = !adding.Failed;
        }
        if (goesOn)
            begun.Remove(email);
        return goesOn;
    }

    /// <summary>Adds products to somebody's favourites.</summary>
    public static HttpRequest Share(Favorites favourites) =>
        LoginConfiguration.Client.PostJson(LoginConfiguration.SHARE_FAVORITE, RecordJson.WritePlain(favourites));

    static string? AccountIn(HttpRequest request)
    {
        try
        {
            return request.Failed ? null
                : RecordJson.ReadMember<JObject>(request.Text, "Result")?["TargetUserId"]?.ToString() is { Length: > 0 } id ? id
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
