using System.Drawing;
using Venmora.Shell;

namespace Venmora.SignInKit;

public enum eFieldType
{
    Normal,
    Required,
    Email,
    RequiredEmail,

    /// <summary>Repeats another field, and is not sent.</summary>
    Verify,
    ReadOnly,
}

/// <summary>A field of a form: what it is called, what was typed, and under which name the site gets it.</summary>
public sealed class ServerDataCapture
{
    public string label { get; set; } = "";
    public string serverfield { get; set; } = "";
    public string value
    {
        get;
        set => (field, refused) = (value, false);
    } = "";
    public eFieldType fieldType { get; set; }

    /// <summary>The place, on the same page, of the field that this one repeats; negative for none.</summary>
    public int verify { get; set; } = -1;

    /// <summary>Anything hides what is typed.</summary>
    public string passwordChar { get; set; } = "";
    public RectangleF label_area { get; set; }
    public RectangleF value_area { get; set; }

    /// <summary>What was typed has been refused and not been changed since.</summary>
    bool refused;

    public static bool IsValidEmailFormat(string text)
    {
        var mail = text.Trim();
        var at = mail.IndexOf('@');
        return mail.AsSpan().IndexOfAny(" ?|&%!<>") < 0 && at >= 1 && at == mail.LastIndexOf('@') && mail.LastIndexOf('.') >= at + 2;
    }

    /// <summary>Says what is wrong, if something is.</summary>
    public bool ValidInput(ServerDataCapture? compare_with = null)
    {
        var problem = Problem(compare_with);
        refused = problem is not null;
        if (refused)
            StatusMessage.Warn(problem!);
        return !refused;
    }

    string? Problem(ServerDataCapture? other)
    {
        var name = Labels.Shown(label);
        if (value.Length == 0 && fieldType is eFieldType.Required or eFieldType.RequiredEmail)
            return Texts.Of($"{name} boş bırakılamaz.", $"{name} is required.");
        if (value.Length > 0 && fieldType is eFieldType.Email or eFieldType.RequiredEmail && !IsValidEmailFormat(value))
            return Texts.Of($"{name} geçerli değil. Adresi kontrol edin.", $"{name} is not valid. Check the address.");
        if (fieldType == eFieldType.Verify && verify >= 0 && other is not null && value != other.value)
            return Texts.Of(
                $"\"{name}\" ile \"{Labels.Shown(other.label)}\" aynı değil. Yeniden yazın.",
                $"\"{name}\" does not match \"{Labels.Shown(other.label)}\". Type it again."
            );
        return null;
    }

    internal void Draw(bool locked)
    {
        var pass = WidgetPass.Current;
        pass.Label(label, label_area, Labels.Shown(label));
        var typed = pass.Input(label, value_area, value, passwordChar.Length > 0, refused);
        if (!locked && typed != value)
            value = typed;
    }
}
