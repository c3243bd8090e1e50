using Engine;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>The way to the account on the maker's website.</summary>
static class SiteAccount
{
    /// <summary>The entry in the account's menu; absent when there is no site to ask.</summary>
    public static MenuItem? Entry =>
        !WPServer.IsThere
            ? null
            : new MenuItem(Texts.Of("Web sitesi hesabım", "My website account"), KVLoginGUI.Show)
            {
                Icon = Picture is null ? "globe" : "",
                Picture = Picture is { } picture
                    ? () => new SceneObject("Picture", new Image { Picture = picture, Radius = 9 }) { Rect = { Width = 18, Height = 18 } }
                    : null,
            };

    /// <summary>Of the user who has signed in there. One that could not be fetched is a single white point.</summary>
    static Texture? Picture => KVLogin.logged_in && KVLProfileImg.ProfileImage is { Width: > 1 } known ? known : null;
}
