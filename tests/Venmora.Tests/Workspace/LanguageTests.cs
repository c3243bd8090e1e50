/*
 * Checks that a changed language reaches texts that were already on screen, and that Arabic is
 * found by way of the English wording. Each test makes a Visitor on the shared demo server before
 * it sets the language.
 */
using Venmora.Backend;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

public sealed class LanguageTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void Who_changes_the_language_in_the_catalogue_finds_his_projects_in_it()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        PanelHandler.Current!.OpenProjectPanel();
        visitor.Until(() => PanelHandler.Current.Need<LoginScript>().ProjectList.Count > 0 && visitor.Sees("3 oda"));
        PanelHandler.Current.BackToCorvanApp();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
        visitor.Frames(3);
        // The language changes while another scene is open, so the projects loaded before must
        // show their room counts in the new one on return.
        Translation.Choose("EN");
        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.Sees("3 rooms") && !visitor.Sees("3 oda"));
    }

    /// <summary>
    /// Numbers in the English text are carried over into the Arabic pattern, and one room has a
    /// wording of its own. A text without a translation comes back in English.
    /// </summary>
    [Theory]
    [
        InlineData("My projects", "مشاريعي"),
        InlineData("Today ", "اليوم "),
        InlineData("1 room", "غرفة واحدة"),
        InlineData("3 rooms", "الغرف: 3")
    ]
    [InlineData("Creating Room Failed. It is saved on this device.", "تعذر إنشاء الغرفة. تم الحفظ على هذا الجهاز.")]
    [
        InlineData("There is room for 2 of 5 copies.", "يوجد مكان لـ 2 من أصل 5 نسخ."),
        InlineData("Nobody has put this into the list", "Nobody has put this into the list")
    ]
    public void Arabic_follows_the_English_wording(string english, string arabic)
    {
        using var visitor = new Visitor(demo);
        PreferenceStore.SetString("Language", "AR");
        Assert.Equal(arabic, Texts.Of("", english));
    }

    [Fact]
    public void A_long_name_is_looked_up_at_once()
    {
        using var visitor = new Visitor(demo);
        PreferenceStore.SetString("Language", "AR");
        // The name has 28,000 characters and keeps almost matching a pattern with a number in it.
        // The lookup runs on a background thread, so one that hangs fails at Join and does not
        // keep the process alive.
        var name = string.Concat(Enumerable.Repeat("a packs of a (", 2000));
        var shown = "";
        var looking = new Thread(() => shown = Texts.Of("", name)) { IsBackground = true };
        looking.Start();
        Assert.True(looking.Join(TimeSpan.FromMinutes(1)));
        Assert.Equal(name, shown);
    }
}
