/*
 * Follows a visitor who is already in a showroom through its menus: to another room, back to the
 * list, to the products and through the picture settings. Each test starts from InShowroom and
 * then acts by key, by click or by calling the showroom, waiting on what is seen or on the
 * manager's IsInShowroom. The Turkish words are those of the interface, since InShowroom uses TR
 * unless told otherwise.
 */
using Engine;
using LocalServer.Http;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

public sealed class RoomsAndMenuTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static ProjectManagement Manager => ProjectManagement.projectInstance!;

    [Fact]
    public void From_the_kitchen_one_goes_straight_to_the_bedroom_and_a_failure_leads_to_the_list()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi");
        var visitor = inside.Visitor;
        inside.Showroom.OpenSceneList();
        visitor.Until(() => inside.World.All<ScenePropertiesScene>().Count() == 2);
        visitor.Press(Key.Escape);
        Assert.False(visitor.Sees("Rüya Yatak Odası"));
        inside.Showroom.OpenSceneList();
        visitor.Frames(2);
        // The card's own action is called instead of a click, and the card is found by the room's
        // address, so its place in the list does not matter.
        inside.World.All<ScenePropertiesScene>().Single(room => room.SceneURL == "yatak_ruya").Need<LibraryCard>().Chosen!();
        visitor.Until(() => visitor.Sees("Sahne hazırlanıyor") && visitor.Words.Any(words => words.EndsWith('%')));
        visitor.Until(() => Manager.IsInShowroom, 60);
        visitor.Frames(2);
        // The heading alone could come from a list, so a surface that belongs to the bedroom must
        // be there as well.
        Assert.True(
            visitor.Sees("Rüya Yatak Odası")
                && inside.World.All<MaterialChangerScript>().Any(surface => surface.materialChangerID == "baslik")
        );

        demo.Server.Faults.Add(new Fault("salon_kiyi", FaultKind.Fails));
        // The number is higher than the 1 that InShowroom opens rooms with, so a kept copy cannot
        // stand in for the download that is meant to fail.
        Manager.OpenLoadingScene("salon_kiyi", 5);
        visitor.Until(() => visitor.Sees("Showroom açılamadı"));
        visitor.Click("Kapat");
        Assert.True(MainScript.mainScriptInstance!.ShowsShowrooms && visitor.Sees("Adaçayı Mutfak"));
    }

    [Fact]
    public void Escape_closes_the_nearest_thing_and_leaves_last()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        var (showroom, visitor) = (inside.Showroom, inside.Visitor);
        // The order sets up the layers: the touched surface opens the left panel and the settings
        // come on top. The three presses of Escape then take away the settings, the panel and the
        // showroom, one each.
        inside.Touch("zemin");
        showroom.OpenSettingsPanelLandscape();
        visitor.Frames(1);
        visitor.Press(Key.Escape);
        Assert.True(showroom.LeftPanelOpened && !visitor.Sees("Pozlama"));
        visitor.Press(Key.Escape);
        Assert.False(showroom.LeftPanelOpened);
        visitor.Press(Key.Escape);
        visitor.Until(() => !Manager.IsInShowroom);
        Assert.True(MainScript.mainScriptInstance!.ShowsShowrooms);
    }

    [Fact]
    public void The_menu_leads_where_the_home_does_and_a_guest_is_asked_to_sign_in()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        var visitor = inside.Visitor;
        // The buttons are found by object name, not by words. This visitor is a guest, so the
        // favourites answer with the request for an account.
        inside.World.Interface.Click(inside.World.Find("FavoriteListButton")!);
        visitor.Frames(2);
        Assert.True(visitor.Sees("hesabınız gerekiyor"));
        visitor.Click("Vazgeç");
        inside.World.Interface.Click(inside.World.Find("GameMenuButton")!);
        visitor.Frames(2);
        foreach (var way in (string[])["Keşfet", "Showroom", "Dil ve ülke", "Tasarım stüdyosu", "Giriş yap"])
            Assert.True(visitor.Sees(way), way);
        visitor.Click("Ürünler");
        visitor.Until(() => Manager.productSceneScript is not null);
        // Choosing an entry must also close the menu, so one of its other entries may no longer be
        // seen.
        Assert.False(visitor.Sees("Dil ve ülke"));
    }

    [Fact]
    public void What_is_set_for_the_picture_holds_in_the_next_room_and_bloom_after_a_restart()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        // Bloom has to be on at first, or the click below would switch it on and the later checks
        // for false would fail.
        Assert.True(Camera.Main!.Bloom);
        inside.Showroom.OpenSettingsPanelLandscape();
        var sliders = inside.World.Find<ViewSettings>("SettingsPanelLandscape")!;
        (sliders.Exposure.Value, sliders.Blend.Value) = (0.5f, 0.25f);
        inside.Visitor.Frames(1);
        inside.World.Interface.Click(inside.World.Find("bloom")!);
        sliders.Settings.SetQuality(1);
        // ColourGrading takes the blend first and the exposure second, the reverse of the sliders
        // above. Quality 1 shows as a multisampling of 2.
        Assert.Equal(
            (new ColourGrading(0.25f, 0.5f), false, 2),
            (Camera.Main!.Grading, Camera.Main.Bloom, inside.World.Quality.Multisampling)
        );
        // The values are written the Turkish way, with a decimal comma.
        Assert.True(inside.Visitor.Sees("0,50") && inside.Visitor.Sees("0,25"));
        Manager.OpenLoadingScene("mutfak_adacayi", 1);
        // The old room must be left first. Without this wait the next one could be met at once by
        // the room the visitor is still in.
        inside.Visitor.Until(() => !Manager.IsInShowroom);
        inside.Visitor.Until(() => Manager.IsInShowroom, 60);
        Assert.Equal((new ColourGrading(0.25f, 0.5f), false), (Camera.Main!.Grading, Camera.Main.Bloom));
        // No restart is made here; the test reads the stored values that one would start from,
        // with bloom as 0.
        Assert.Equal(
            (0, 1, 1),
            (
                DataFolder.Current.Values.GetInt("Bloom"),
                DataFolder.Current.Values.GetInt("PostEffect"),
                DataFolder.Current.Values.GetInt("FirstRun")
            )
        );
    }
}
