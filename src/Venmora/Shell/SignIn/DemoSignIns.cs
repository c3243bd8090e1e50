/*
 * Builds a grid of buttons, one for each entry in Accounts, that fill in the sign-in form handed
 * to Make. Accounts is read while Make runs, so it has to be set before; a later change does not
 * reach an offer already built.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Accounts to try the program with, offered only while its own local server serves. One click fills the form.</summary>
static class DemoSignIns
{
    public static (string Name, string User, string Password, bool IsStaff)[] Accounts { get; set; } = [];

    public static SceneObject Make(SignInForm form)
    {
        // At least one column, even for the empty list, whose offer is hidden below.
        var chips = new SceneObject("Accounts", new Grid { Columns = Math.Max(1, Accounts.Length), Spacing = 8 });
        foreach (var account in Accounts)
        {
            var chip = Ui.Button(
                account.User,
                "",
                ButtonKind.Soft,
                "user",
                () =>
                {
                    (form.UserName.Text, form.Password.Text) = (account.User, account.Password);
                    // The click does not sign in; it leaves the focus on the filled password
                    // field.
                    World.Current.Interface.Focus = form.Password.Object;
                },
                Ui.Small
            );
            // Just the first word: "Demo Customer" gives "Demo". Split returns at least one piece,
            // so an empty name works too.
            var name = account.Name.Split(' ')[0];
            chips.Children.Add(
                account.IsStaff ? chip.Says($"{name}, satış", $"{name}, sales") : chip.Says($"{name}, müşteri", $"{name}, customer")
            );
        }
        var offer = Ui.Column(
            "DemoAccounts",
            8,
            Ui.Label("Line", "", TextStyle.Small, Palette.Ink3).Says("Denemek için hazır hesaplar", "Demo accounts"),
            chips
        );
        offer.Shown = Accounts.Length > 0;
        return offer;
    }
}
