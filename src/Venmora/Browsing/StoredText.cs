using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Names that the catalogue's files hold in Turkish. The language packs have them too, and with them their translation.</summary>
public static class StoredText
{
    /// <summary>In the language in use; as it stands where no pack knows it.</summary>
    public static string Of(string? stored)
    {
        if (string.IsNullOrEmpty(stored) || Translation.TranslationInstance is not { } translation)
            return stored ?? "";
        var id = translation.TranslationFieldList.FirstOrDefault(pack => pack.LanguageId == "TR")?.LanguageFields.IndexOf(stored) ?? -1;
        return id >= 0 && translation.Translate(id) is { Length: > 0 } shown ? shown : stored;
    }
}
