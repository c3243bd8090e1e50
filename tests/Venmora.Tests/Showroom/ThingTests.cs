/*
 * Walks through demo showrooms and checks what touching, stepping, hiding and reopening do to the
 * things in them. A test opens its own InShowroom on the shared DemoServer, finds a thing by its
 * ObjectID, makes it current with Touch and then changes it by clicks, keys or the Things manager.
 * Choices are kept in DataFolder under keys that end in the thing's number, such as Color205 or
 * Light301. Reopen leaves the room and loads it again, so what a thing shows afterwards comes from
 * those kept values.
 */
using Engine;
using Venmora.Browsing;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

public sealed class ThingTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Single makes the lookup strict: no match, or two things of type T with the same number,
    /// throws and fails the test.
    /// </summary>
    static T Thing<T>(InShowroom inside, int id)
        where T : Thing => inside.World.All<T>().Single(thing => thing.ObjectID == id);

    /// <summary>
    /// The touched thing becomes the manager's current one, and the buttons and steps that follow
    /// act on it. The two frames let the world take in the touch before the test goes on.
    /// </summary>
    static void Touch(InShowroom inside, Thing thing)
    {
        ((ITouched)thing).OnTouch();
        inside.Visitor.Frames(2);
    }

    static void Reopen(InShowroom inside, string room)
    {
        ProjectManagement.projectInstance!.LeaveShowroom();
        // Without this wait the later wait for IsInShowroom could be met by the old room, before
        // the new one has begun to load.
        inside.Visitor.Until(() => !ProjectManagement.projectInstance.IsInShowroom);
        ProjectManagement.projectInstance.OpenLoadingScene(room, 1);
        inside.Visitor.Until(() => ProjectManagement.projectInstance.IsInShowroom, 60);
        inside.Visitor.Frames(3);
    }

    [Fact]
    public void Each_thing_goes_on_from_what_it_shows_and_keeps_its_own_choice()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        var manager = inside.Showroom.Things;
        Assert.Null(manager.currentTextureChanger);
        var (rug, pouf) = (Thing<TextureChanger>(inside, 202), Thing<MaterialChanger>(inside, 203));
        var (tall, jug) = (Thing<ColorChanger>(inside, 204), Thing<ColorChanger>(inside, 205));
        Assert.Equal((0, 0, 0, 0), (rug.Shown, pouf.Shown, tall.Shown, jug.Shown));

        Touch(inside, tall);
        for (var i = 0; i < 3; i++)
            inside.World.Interface.Click(inside.World.Find("next")!);
        Touch(inside, jug);
        // One step back from 0 wraps round to the end, so jug lands on 4. The buttons act on the
        // thing touched last, which is why tall stays at its 3.
        inside.World.Interface.Click(inside.World.Find("prev")!);
        Assert.Equal((3, 4), (tall.Shown, jug.Shown));
        Assert.Equal(tall.colors[3], tall.targetRenderers[0].SharedMaterials[0].Colour);
        Touch(inside, rug);
        // Four steps take the rug through 1, 2, 0 and 1: it has three pictures and starts over
        // after the last. The check after Reopen expects this 1.
        for (var i = 0; i < 4; i++)
            manager.currentTextureChanger!.Step(1);
        Touch(inside, pouf);
        manager.currentMaterialChanger!.Step(-1);
        inside.Visitor.Frames(1);
        // The two kinds differ in what they swap: the rug's choice appears as the picture on its
        // material, the pouf's as the material itself.
        Assert.Equal(
            (Article.Kilim160230, Article.TanLeather),
            (rug.targetRenderers[0].SharedMaterials[0].Picture!.Name, pouf.targetRenderers[0].SharedMaterials[0].Name)
        );
        Assert.True(inside.Visitor.Sees("Taba Deri"));

        // A later room has fewer choices than the one that was kept.
        DataFolder.Current.Values.Set("Color205", 17);
        Reopen(inside, "salon_kiyi");
        Assert.Null(inside.Showroom.Things.currentColorChanger);
        // Rug, pouf and tall come back with their last choice. Jug was left at 4, but the stored
        // 17 lies outside its colours, so it starts at 0 instead of failing.
        Assert.Equal(
            (1, 4, 3, 0),
            (
                Thing<TextureChanger>(inside, 202).Shown,
                Thing<MaterialChanger>(inside, 203).Shown,
                Thing<ColorChanger>(inside, 204).Shown,
                Thing<ColorChanger>(inside, 205).Shown
            )
        );
    }

    [Fact]
    public void Whoever_hides_something_is_done_with_the_thing_that_he_touched()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        var settings = inside.World.Add(new SceneObject("Settings", new Venmora.Showroom.Settings())).Need<Venmora.Showroom.Settings>();
        var sign = inside.World.Add(new SceneObject("Sign"));
        Touch(inside, Thing<ColorChanger>(inside, 205));
        // Makes sure that something is current before the toggling, as the null checks in the loop
        // would otherwise prove nothing.
        Assert.NotNull(inside.Showroom.Things.Current);
        // The first toggle hides the sign and lets go of the current thing. The second shows the
        // sign again but does not bring the thing back.
        foreach (var shown in (bool[])[false, true])
        {
            settings.ToggleObject(sign);
            Assert.Equal((shown, null), (sign.Shown, inside.Showroom.Things.Current));
        }
    }

    [Fact]
    public void With_the_keyboard_a_thing_is_reached_changed_and_left()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        var (visitor, ui) = (inside.Visitor, inside.World.Interface);
        visitor.Frames(2);
        var tabs = 0;
        // Tabs on until the focus rests on a point that marks a Changer. The counter ends the
        // search after 40 presses, so a room without such a point fails the test instead of
        // hanging it.
        do visitor.Press(Key.Tab);
        while (ui.Focus?.Get<ThingPoint>()?.Marked is not Changer && ++tabs < 40);
        var thing = (Changer)ui.Focus!.Need<ThingPoint>().Marked;
        visitor.Press(Key.Enter);
        visitor.Frames(30);
        Assert.Equal(thing.Object, inside.Showroom.Things.Current);
        // The first Enter chose the thing without changing it. These two step it once apiece, from
        // 0 to 2.
        visitor.Press(Key.Enter);
        visitor.Press(Key.Enter);
        Assert.Equal(2, thing.Shown);
        visitor.Press(Key.Escape);
        Assert.Null(inside.Showroom.Things.Current);
        // Escape lets go of the thing and nothing more: the visitor is still in the showroom and
        // is not asked about leaving.
        Assert.True(ProjectManagement.projectInstance!.IsInShowroom && !visitor.Sees("çıkılsın mı"));
    }

    [Fact]
    public void Of_two_bedside_lamps_one_is_lit_and_stays_so()
    {
        using var inside = new InShowroom(demo, "yatak_ruya");
        var (left, right) = (Thing<LightChanger>(inside, 301), Thing<LightChanger>(inside, 302));
        Assert.False(left.IsOn || right.IsOn);
        Touch(inside, left);
        inside.World.Interface.Click(inside.World.Find<Toggle>("lightButton")!.Object);
        Assert.True(left.IsOn && !right.IsOn);
        // Lists the parts of a lamp that give off light, judged by the alpha of _Emission in their
        // first material. This checks what is drawn, where IsOn tells just the lamp's own state.
        static string[] Glowing(Thing lamp) =>
            [
                .. lamp
                    .Object.All<MeshRenderer>()
                    .Where(part => part.SharedMaterials[0].GetColour("_Emission").A > 0)
                    .Select(part => part.Object.Name),
            ];
        Assert.Equal(["sapka", "isik"], Glowing(left));
        Assert.Empty(Glowing(right));
        Reopen(inside, "yatak_ruya");
        (left, right) = (Thing<LightChanger>(inside, 301), Thing<LightChanger>(inside, 302));
        Assert.True(left.IsOn && !right.IsOn);
        Touch(inside, right);
        // On and off again: the right lamp ends dark, and the 0 for Light302 below agrees with it,
        // while the left lamp's 1 is untouched.
        inside.Showroom.Things.ToggleLight();
        inside.Showroom.Things.ToggleLight();
        Assert.Empty(Glowing(right));
        Assert.Equal((1, 0), (DataFolder.Current.Values.GetInt("Light301"), DataFolder.Current.Values.GetInt("Light302")));
    }
}
