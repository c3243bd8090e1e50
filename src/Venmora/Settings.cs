using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Venmora;

/// <summary>
/// What differs from one installation to the next. Each setting has one name: in the settings file, a JSON object of texts, and as an
/// environment variable, which comes first.
/// </summary>
public sealed class Settings
{
    readonly Dictionary<string, string> values = new(StringComparer.OrdinalIgnoreCase);

    /// <exception cref="StartFailed">The file cannot be used; the message says why.</exception>
    public Settings(string? file = null)
    {
        file ??= Environment.GetEnvironmentVariable("VENMORA_SETTINGS")
            ?? Path.Combine(OwnFolder(Environment.SpecialFolder.ApplicationData), "settings.json");
        var text = Read(file);
        if (string.IsNullOrWhiteSpace(text))
            return;
        try
        {
            foreach (var (name, value) in JObject.Parse(text))
                if (value is JValue { Value: not null } known)
                    values[name] = known.ToString(System.Globalization.CultureInfo.InvariantCulture);
        }
        catch (JsonException error)
        {
            throw new StartFailed(
                $"{file} dosyasındaki ayarlar okunamıyor: {error.Message} Dosyayı düzeltin ya da kaldırın.",
                $"The settings in {file} cannot be read: {error.Message} Mend the file or take it away."
            );
        }
    }

    static string? Read(string file)
    {
        try
        {
            return Files.ReadText(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartFailed(
                $"{file} dosyasındaki ayarlar okunamıyor: {error.Message}",
                $"The settings in {file} cannot be read: {error.Message}"
            );
        }
    }

    /// <summary>Where everything is kept on this machine.</summary>
    public string DataFolder => Get("VENMORA_DATA") ?? OwnFolder(Environment.SpecialFolder.LocalApplicationData);

    /// <summary>The sales backend; absent: the local server's.</summary>
    public string? SalesAddress => Get("VENMORA_SALES_ADDRESS");

    /// <summary>The catalogue backend, which is the content server too; absent: the local server's.</summary>
    public string? CatalogueAddress => Get("VENMORA_CATALOGUE_ADDRESS");

    /// <summary>The web site with trends and news; absent: the catalogue's server has them.</summary>
    public string? NewsAddress => Get("VENMORA_NEWS_ADDRESS");

    /// <summary>The maker's website, whose accounts visitors can sign in to; absent: the local server has them.</summary>
    public string? SiteAddress => Get("VENMORA_SITE_ADDRESS");

    /// <summary>The service with the pictures of people; absent: the local server draws them.</summary>
    public string? AvatarAddress => Get("VENMORA_AVATAR_ADDRESS");

    /// <summary>The program's id at the push service; absent: the usual one.</summary>
    public string? PushApplication => Get("VENMORA_PUSH_APPLICATION");

    /// <summary>The server that takes mails; absent: the local server keeps them.</summary>
    public string? MailHost => Get("VENMORA_MAIL_HOST");

    /// <summary>0 when what is set is no number.</summary>
    public int MailPort =>
        Get("VENMORA_MAIL_PORT") is { } port
            ? int.TryParse(port, out var number)
                ? number
                : 0
            : 587;

    /// <summary>Only a server of the own network may do without; nobody signs in there.</summary>
    public bool MailIsEncrypted => Get("VENMORA_MAIL_ENCRYPTION") != "off";

    public string? MailUser => Get("VENMORA_MAIL_USER");
    public string? MailPassword => Get("VENMORA_MAIL_PASSWORD");

    /// <summary>"Name &lt;address&gt;" or an address; absent: the mail account's user.</summary>
    public string? MailSender => Get("VENMORA_MAIL_SENDER");

    /// <summary>The line that ends every mail.</summary>
    public string? MailFooter => Get("VENMORA_MAIL_FOOTER");

    /// <summary>The mail address and phone number under which offers for nobody by name are kept; absent: the usual ones.</summary>
    public string? AnonymousMail => Get("VENMORA_ANONYMOUS_MAIL");
    public string? AnonymousPhone => Get("VENMORA_ANONYMOUS_PHONE");

    /// <summary>The address of the folder with pictures of textures that mails show; absent: the content server's.</summary>
    public string? TexturePictures => Get("VENMORA_TEXTURE_PICTURES");

    /// <summary>The mail domain of people who are known by a phone number; absent: the usual one.</summary>
    public string? PhoneDomain => Get("VENMORA_PHONE_DOMAIN");

    /// <summary>The company's own page on the web.</summary>
    public string? WebSite => Get("VENMORA_WEB_SITE");

    /// <summary>A showroom's PC in this network shows products on the wall.</summary>
    public bool HasProjection => Get("VENMORA_PROJECTION") == "on";

    public string? Get(string name) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } own ? own
        : values.TryGetValue(name, out var value) && value.Length > 0 ? value
        : null;

    static string OwnFolder(Environment.SpecialFolder kind) =>
        Path.Combine(Environment.GetFolderPath(kind, Environment.SpecialFolderOption.DoNotVerify), "Venmora");
}
