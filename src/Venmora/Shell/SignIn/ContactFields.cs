using Engine;

namespace Venmora.Shell;

/// <summary>How somebody can be reached: by e-mail, by phone, or both.</summary>
static class ContactFields
{
    const int Neither = 97,
        NoMailAddress = 98,
        NoPhoneNumber = 100;

    /// <summary>Absent when a field has been refused. Who has no e-mail address gets one made of his number.</summary>
    public static (string Email, string? Phone)? Read(TextInput mail, TextInput phone)
    {
        var (address, number) = (mail.Text.Trim(), AccountName.Phone(phone.Text));
        if (address.Length + number.Length == 0)
            mail.Refuse(Texts.Of(Neither));
        else if (address.Length > 0 && !Contacts.IsMail(address))
            mail.Refuse(Texts.Of(NoMailAddress));
        else if (number.Length > 0 && !AccountName.IsPhone(number))
            phone.Refuse(Texts.Of(NoPhoneNumber));
        else
            return (address.Length > 0 ? address : AccountName.Of(number), number.Length > 0 ? number : null);
        return null;
    }
}
