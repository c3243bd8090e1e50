using Engine;
using MimeKit;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>Something that is asked about a mail.</summary>
sealed record MailField(string Name, string Turkish, string English)
{
    public bool Lines { get; init; }
}

/// <summary>A mail before it goes out: a panel over whatever is open asks for its recipient and for what else belongs in it.</summary>
sealed class MailForm
{
    SceneObject? panel;

    public required string Template { get; init; }
    public required (string Turkish, string English) Title { get; init; }

    /// <summary>One line about what is sent.</summary>
    public required string Content { get; init; }

    /// <summary>The first one asks for the recipient.</summary>
    public required MailField[] Fields { get; init; }

    /// <summary>What has been typed, by the fields' names.</summary>
    public required Dictionary<string, string> Typed { get; init; }

    /// <summary>Writes the mail with what has been typed.</summary>
    public required Func<Func<string, string>, string> Write { get; init; }

    /// <summary>Told when it goes out, and that it does not when it could not be sent.</summary>
    public Action<bool>? GoesOut { get; init; }

    public Action? HasArrived { get; init; }

    /// <summary>Something stands there that nobody has sent.</summary>
    public bool IsUnsent => panel.Exists() && !Typed.SequenceEqual(begun);

    KeyValuePair<string, string>[] begun = [];

    public string To => In(Fields[0].Name).Trim();
    public string Body => Write(In);

    string In(string field) => Typed.GetValueOrDefault(field, "");

    /// <param name="problem">Why it has not gone out the last time.</param>
    public void Open(Interface ui, Action send, string problem)
    {
        begun = problem.Length > 0 ? [] : [.. Typed];
        var fields = Fields.Select(Make).ToArray();
        var recipient = fields[0].Need<Field>();
        void Send()
        {
            recipient.Error =
                To.Contains('@') && MailboxAddress.TryParse(To, out _)
                    ? ""
                    : Texts.Of("Lütfen Mail Adresini Kontrol Ediniz.", "Check your mail adress.");
            if (recipient.Error.Length > 0)
            {
                ui.Focus = recipient.Object.Child(Fields[0].Name);
                return;
            }
            Close();
            GoesOut?.Invoke(true);
            send();
        }
        // What is short stands in pairs.
        var details = new SceneObject(
            "Details",
            new Grid
            {
                Columns = 2,
                Spacing = 12,
                RowSpacing = 14,
            }
        ).With([.. fields.Where((_, i) => i > 0 && !Fields[i].Lines)]);
        details.Shown = details.Children.Count > 0;
        var texts = fields.Where((_, i) => i > 0 && Fields[i].Lines);
        var reason = Ui.Label("Problem", problem, TextStyle.Compact, Palette.Danger, lines: 0);
        reason.Shown = problem.Length > 0;
        panel = ui.Dialog(
            "MailPanel",
            480,
            Close,
            [
                Ui.Label("Title", Texts.Of(Title.Turkish, Title.English), TextStyle.Title),
                Ui.Label("Content", Content, colour: Palette.Ink2, lines: 3),
                Ui.Gap(4),
                Ui.Column("Fields", 14, [fields[0], details, .. texts]),
                reason,
                Ui.Gap(4),
                new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End }).With(
                    Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), clicked: Close),
                    Ui.Button("Send", Texts.Of("Gönder", "Send"), ButtonKind.Primary, "mail", Send)
                ),
            ]
        );
        panel.Need<Dialog>().OutlivesScene = true;
        ui.Focus = recipient.Object.Child(Fields[0].Name);
    }

    SceneObject Make(MailField field)
    {
        var input = Ui.Input(field.Name, height: field.Lines ? 84 : Ui.Control).Keep(out TextInput typed);
        (typed.Lines, typed.Text) = (field.Lines, In(field.Name));
        typed.Changed += text => Typed[field.Name] = text;
        return Ui.Field(Texts.Of(field.Turkish, field.English), input);
    }

    /// <summary>What has been typed stays for the next time.</summary>
    public void Close()
    {
        if (panel.Exists())
            panel!.Destroy();
    }
}
