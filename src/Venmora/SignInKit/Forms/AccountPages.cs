/*
 * Builds the forms that KVLoginGUI shows, one method for each, and computes where their parts
 * stand. The methods hand their fields to Page, which stacks them from the top at a fixed pitch
 * and puts the buttons below. Account then shifts its two pages into a clipped view under a row of
 * tabs. KVLoginGUI finds fields by their place in Entries and buttons by their exact text, so
 * neither the order nor a button's text can change here without changing it there.
 */
using System.Drawing;

namespace Venmora.SignInKit;

/// <summary>The window's forms: their fields, under the names that the site's plug-in knows, and where everything stands.</summary>
static class AccountPages
{
    /// <summary>
    /// Everything is measured from these: Inside is 400 - 2 * 24 = 352. A field takes 22 for its
    /// label and 44 for its box, which leaves 12 of the pitch before the next label.
    /// </summary>
    public const float Width = 400,
        Side = 24,
        Inside = Width - 2 * Side,
        Top = 56,
        FieldPitch = 78,
        ControlHeight = 44;

    /// <summary>Room for one line above the fields.</summary>
    public const float BelowLine = Top + 30;

    /// <summary>
    /// The name must stay at place 0 and the password at 1, where KVLoginGUI fills in what it
    /// remembers and reads what was typed. The extra 36 puts the buttons at 56 + 2 * 78 + 36 + 4 =
    /// 252.
    /// </summary>
    public static TabbedServerDataCapturePage Login() =>
        Page(
            "Login",
            Top,
            36,
            ["Geri", "Giriş Yap"],
            new()
            {
                label = "Kullanıcı adı",
                serverfield = "username",
                fieldType = eFieldType.Required,
            },
            new()
            {
                label = "Şifre",
                serverfield = "password",
                fieldType = eFieldType.Required,
                passwordChar = "•",
            }
        );

    /// <summary>
    /// The first two fields stand in the same order as in Login, since KVLoginGUI copies them over
    /// by place after a registration. The repeated password has no serverfield; its verify of 1 is
    /// the place of the password above it, and has to follow if fields are moved.
    /// </summary>
    public static TabbedServerDataCapturePage Registration() =>
        Page(
            "Register",
            Top,
            0,
            ["Geri", "Kayıt Ol"],
            new()
            {
                label = "Kullanıcı adı",
                serverfield = "username",
                fieldType = eFieldType.Required,
            },
            new()
            {
                label = "Şifre",
                serverfield = "password",
                fieldType = eFieldType.Required,
                passwordChar = "•",
            },
            new()
            {
                label = "Şifre tekrar",
                fieldType = eFieldType.Verify,
                verify = 1,
                passwordChar = "•",
            },
            new()
            {
                label = "E-posta",
                serverfield = "email",
                fieldType = eFieldType.RequiredEmail,
            }
        );

    /// <summary>
    /// Neither field is required, because one of them is enough. KVLoginGUI itself checks that they
    /// are not both empty.
    /// </summary>
    public static TabbedServerDataCapturePage PasswordReset() =>
        Page(
            "Reset",
            BelowLine,
            0,
            ["Cancel", "Reset"],
            new() { label = "Kullanıcı adı", serverfield = "username" },
            new()
            {
                label = "E-posta",
                serverfield = "email",
                fieldType = eFieldType.Email,
            }
        );

    /// <summary>
    /// The old password comes first, so the new one stands at place 1, the number that the repeated
    /// field has in verify.
    /// </summary>
    public static TabbedServerDataCapturePage PasswordChange() =>
        Page(
            "Password",
            Top,
            0,
            ["Cancel", "Continue"],
            new()
            {
                label = "Şimdiki şifre",
                serverfield = "old_password",
                fieldType = eFieldType.Required,
                passwordChar = "•",
            },
            new()
            {
                label = "Yeni şifre",
                serverfield = "new_password",
                fieldType = eFieldType.Required,
                passwordChar = "•",
            },
            new()
            {
                label = "Yeni şifre tekrar",
                fieldType = eFieldType.Verify,
                verify = 1,
                passwordChar = "•",
            }
        );

    /// <summary>
    /// The fields have the names under which the site tells the details. What users have written about themselves is none of them: its
    /// lines and slashes get lost on the way here, and saving would take them from the site too.
    /// </summary>
    public static TabbedServerDataCapture Account()
    {
        // The edges that cut the pages leave room for the ring around what has the keyboard.
        const float Edge = 8;
        // On the first page, nickname and display name must stay at places 2 and 3, where
        // KVLoginGUI reads them after an update.
        var pages = new[]
        {
            Page(
                "Adım",
                Edge,
                0,
                ["Cancel", "Update"],
                new() { label = "Ad", serverfield = "first_name" },
                new() { label = "Soyad", serverfield = "last_name" },
                new()
                {
                    label = "Takma ad",
                    serverfield = "nickname",
                    fieldType = eFieldType.Required,
                },
                new()
                {
                    label = "Görünen ad",
                    serverfield = "display_name",
                    fieldType = eFieldType.Required,
                }
            ),
            Page(
                "İletişim",
                Edge,
                0,
                ["Cancel", "Update"],
                new()
                {
                    label = "E-posta",
                    serverfield = "user_email",
                    fieldType = eFieldType.RequiredEmail,
                },
                new() { label = "Web sitesi", serverfield = "user_url" }
            ),
        };
        // Page has placed everything at Side, measured from the window. The view begins at Side -
        // Edge = 16, so an X of 8 inside it comes out at 24 again, in line with the other forms.
        foreach (var page in pages)
        {
            // The buttons stay where they are from tab to tab.
            page.buttons_area = Moved(pages[0].buttons_area);
            // Only X changes; the heights that Page computed stay.
            foreach (var entry in page.Entries)
                (entry.label_area, entry.value_area) = (Moved(entry.label_area), Moved(entry.value_area));
        }
        // The first page has the most fields, four, so its buttons end lowest: 8 + 4 * 78 + 4 + 44
        // = 368. With the edge the view is 376 high and holds either page.
        return new TabbedServerDataCapture
        {
            pages = pages,
            tabs_area = new RectangleF(Side, Top - 8, Inside, 40),
            view_area = new RectangleF(Side - Edge, Top + 40, Inside + 2 * Edge, pages[0].buttons_area.Bottom + Edge),
        };

        static RectangleF Moved(RectangleF area) => area with { X = Edge };
    }

    /// <param name="extra">Height between fields and buttons for what else the window shows there.</param>
    static TabbedServerDataCapturePage Page(string name, float top, float extra, string[] buttons, params ServerDataCapture[] entries)
    {
        // Writes into the entries it was given, so each call needs entries of its own. The second
        // field of Login, for example, has its label at 56 + 78 = 134 and its box at 156.
        for (var i = 0; i < entries.Length; i++)
        {
            entries[i].label_area = new RectangleF(Side, top + i * FieldPitch, Inside, 18);
            entries[i].value_area = new RectangleF(Side, top + i * FieldPitch + 22, Inside, ControlHeight);
        }
        // The width makes up for the gap behind each button. For two buttons 352 / 0.99 is about
        // 355.6, so about 3.6 lies beyond the right margin and the last button ends on it.
        return new TabbedServerDataCapturePage
        {
            tabname = name,
            Entries = entries,
            buttons = buttons,
            // The gap behind the last button lies outside.
            buttons_area = new RectangleF(
                Side,
                top + entries.Length * FieldPitch + extra + 4,
                Inside / (1 - 0.02f / buttons.Length),
                ControlHeight
            ),
        };
    }
}
