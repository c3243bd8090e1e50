using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What the catalogue backend does for the accounts of customers.</summary>
public static class CustomerAccounts
{
    const int NewCustomerText = 123;

    /// <summary>Whether there is a customer with the address; nothing when the backend could not be asked.</summary>
    public static async Steps<bool?> CheckCustomer(string email) =>
        Knows(await LoginConfiguration.Client.Get(LoginConfiguration.GET_CUSTOMER, $"?Id={email}"));

    static bool? Knows(HttpRequest request)
    {
        if (request.Failed)
            return null;
        try
        {
            return RecordJson.ReadMember<JToken>(request.Text, "Result") is not null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Has a link for a new password mailed. The result is "True" when the backend took the address.</summary>
    public static HttpRequest ForgetPassword(string email) =>
        LoginConfiguration.Client.PostJson(
            LoginConfiguration.RECOVER_PASSWORD,
            RecordJson.WriteCompact(new ForgotPasswordViewModel { Email = email })
        );

    /// <summary>Tells a new customer by text message that products were chosen for him.</summary>
    public static HttpRequest SendSMS(string phoneNumber) =>
        LoginConfiguration.Client.PostJson(
            LoginConfiguration.SEND_SMS,
            RecordJson.WritePlain(
                new SMS { PhoneNumber = phoneNumber, Smstext = Translation.TranslationInstance?.Translate(NewCustomerText) ?? "" }
            )
        );
}
