using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>The languages that the sales flow offers, and how each is written.</summary>
static class SalesLanguages
{
    public static readonly (string Code, string Name, string Question, string Continue)[] All =
    [
        ("TR", "Türkçe", "Hangi dilde çalışmak istersiniz?", "Devam et"),
        ("EN", "English", "Which language would you like to work in?", "Continue"),
        ("AR", "العربية", "بأي لغة تود العمل؟", "متابعة"),
    ];

    /// <summary>Changes the language in place, whatever is on the screen.</summary>
    public static SceneObject Menu()
    {
        var menu = new Dropdown
        {
            Framed = false,
            Icon = "globe",
            Options = [.. All.Select(language => language.Name)],
        };
        menu.Changed += number => Translation.Choose(All[number].Code);
        void Follow() => menu.SetQuietly(Array.FindIndex(All, language => language.Code == PreferenceStore.GetString("Language")));
        return new SceneObject("Language", menu, new FollowsLanguage(Follow));
    }
}
