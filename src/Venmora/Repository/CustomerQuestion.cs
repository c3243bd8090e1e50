using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

public enum CustomerAnswer
{
    /// <summary>The backend has not answered.</summary>
    None,
    Unknown,
    Known,
}

/// <summary>
/// Asks whether the backend knows a customer by his mail address. A project for him would join his own, and he would see it: nobody gets
/// one for a mistyped address. So the user is asked about a known customer, and without an answer the backend makes no project.
/// </summary>
public sealed class CustomerQuestion(string? mail)
{
    public HttpRequest Request { get; } = QVSConnectionPool.Client.Get(QVS_URL.GET_CUSTOMER, $"?id={mail?.Trim()}");

    Reply? Said => field ??= Request.BareResult<Reply>();

    public CustomerAnswer Answer =>
        Said is null ? CustomerAnswer.None
        : Customer is null ? CustomerAnswer.Unknown
        : CustomerAnswer.Known;

    /// <summary>Who has the address.</summary>
    public CustomerFR? Customer => Said?.Result is { Id.Length: > 0 } found ? found : null;

    /// <summary>
    /// Whether nothing has to be asked. Customers make projects for themselves, and some projects of earlier versions have no address. And
    /// whose the given project is the user knows, when he was asked about it or the backend has it.
    /// </summary>
    public static bool IsSettled(ProjectVM? project, string? mail) =>
        Repository.Current.User
        || string.IsNullOrWhiteSpace(mail)
        || project is { CustomerChecked: true } or { Id: not 0, ProjectStatusDescription: not Repository.Offline }
            && Contacts.AreSameMail(project.CustomerMail, mail);

    public static string Tell(string? mail) =>
        Texts.Of(
            $"{mail} adresi kayıtlı bir müşterinin. Proje onun projelerine eklenir.",
            $"{mail} belongs to a known customer. The project is added to theirs."
        );

    sealed class Reply
    {
        public CustomerFR? Result { get; set; }
    }
}
