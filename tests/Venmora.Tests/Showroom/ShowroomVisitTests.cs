/*
 * Takes visitors into showrooms and out again, through success, failure, giving up and a life
 * without a network. Arrive gives each test a Turkish guest in the catalogue and lets it prepare
 * files or server faults before that scene opens. Most tests then ask the manager for the kitchen
 * and wait on words or on IsInShowroom; the one about colours builds its own small package and
 * begins the visit itself. The number passed with the room decides whether a kept copy will do, so
 * the tests choose it with care.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

/// <summary>Visitors on their way into a showroom and back.</summary>
public sealed class ShowroomVisitTests(DemoServer demo) : IClassFixture<DemoServer>
{
    const string Kitchen = "mutfak_adacayi";

    static ProjectManagement Manager => ProjectManagement.projectInstance!;

    Visitor Arrive(Action? prepare = null)
    {
        var visitor = new Visitor(demo);
        PreferenceStore.SetString("Language", "TR");
        // It must run after the visitor is made and before the catalogue opens, so that faults and
        // kept files are in place when the lists are asked for.
        prepare?.Invoke();
        visitor.Open(SceneNames.Catalogue);
        visitor.Until(() => Translation.TranslationInstance is { Loading: false });
        MainScript.mainScriptInstance!.GuestEntry();
        return visitor;
    }

    [Fact]
    public void The_visitor_stands_in_daylight_and_goes_back_to_where_he_was()
    {
        using var visitor = Arrive();
        Manager.OpenLoadingScene(Kitchen, 1);
        visitor.Until(() => visitor.Sees("Sahne hazırlanıyor"));
        visitor.Until(() => Manager.IsInShowroom, 60);
        Assert.Equal(-1, visitor.World.SceneNumber);
        Assert.Null(Manager.SceneDownload);
        // The visitor counts as inside a little before the loading words go, so this needs a wait
        // of its own.
        visitor.Until(() => !visitor.Sees("Sahne hazırlanıyor"));
        // The kitchen's window is in the wall at the greatest x.
        Assert.True(visitor.World.Find("Sun")!.Forward is { Y: < 0, X: < -0.5f });
        visitor.Click("Showroom'dan çık");
        Assert.Equal(SceneNames.Catalogue, visitor.World.SceneName);
        Assert.False(Manager.IsInShowroom);
        Assert.Null(visitor.World.Find("SceneCanvas/Screen"));

        // What has been fetched once is kept, until there is a newer one.
        demo.Server.Faults.Add(new Fault(Kitchen, FaultKind.Fails));
        // The server now fails for this room, so getting in shows that the copy fetched under the
        // same number was used.
        Manager.OpenLoadingScene(Kitchen, 1);
        visitor.Until(() => Manager.IsInShowroom);
        // Nothing of the room can be seen yet.
        visitor.Press(Key.Escape);
        visitor.Frames(2);
        // Escape this early leads straight back, without the question whether to leave.
        Assert.Equal((SceneNames.Catalogue, false), (visitor.World.SceneName, visitor.Sees("çıkılsın mı")));
        // A higher number asks for a newer package, so the kept copy no longer serves and the
        // server's fault is met.
        Manager.OpenLoadingScene(Kitchen, 2);
        visitor.Until(() => visitor.Sees("Showroom açılamadı"));
    }

    [Fact]
    public void Colours_and_background_of_a_showroom_end_with_the_visit()
    {
        using var visitor = Arrive();
        var world = visitor.World;
        var (kept, marked) = (new Image { Colour = Colour.Hex(0x123456) }, new Text("a", colour: Colour.Hex(0x654321)));
        // The canvas outlives the change of scenes, so its colours can be followed from before the
        // visit until after it.
        world.KeepAcrossScenes(world.Add(new SceneObject("Kept", new Canvas(), kept) { Children = { new SceneObject("Text", marked) } }));
        // One that comes with a product is not heeded.
        world.Add(new SceneObject("Product", new MasterSkinManager(), new SceneBackgroundScript()));
        visitor.Frames(2);
        // No visit has begun, so the skin manager outside a showroom must leave the colour alone.
        Assert.Equal(Colour.Hex(0x123456), kept.Colour);

        // Two managers disagree, red on the room and blue further down. The checks expect red, so
        // the outer one, which comes first, decides.
        var package = () =>
            (IEnumerable<SceneObject>)
                [
                    new SceneObject("Room", new MasterSkinManager { masterImageColor = Colour.Hex(0xFF0000) })
                    {
                        Children =
                        {
                            new SceneObject("Backdrop", new SceneBackgroundScript()),
                            new SceneObject("Second", new MasterSkinManager { masterImageColor = Colour.Hex(0x0000FF) }),
                        },
                    },
                ];
        world.OpenScene("oda", package);
        visitor.Frames(1);
        ShowroomVisit.Begin(world, () => { });
        visitor.Frames(2);
        Assert.Equal((Colour.Hex(0xFF0000), new Colour(0, 0, 0)), (kept.Colour, marked.Colour));
        // The loading scene does not end the visit: the backdrop is still there. Only the
        // catalogue removes it and brings back both old colours.
        world.OpenScene(SceneNames.Loading);
        visitor.Frames(1);
        Assert.NotNull(world.Find("Backdrop"));
        world.OpenScene(SceneNames.Catalogue);
        visitor.Frames(2);
        Assert.Equal((Colour.Hex(0x123456), Colour.Hex(0x654321), null), (kept.Colour, marked.Colour, world.Find("Backdrop")));
    }

    [Fact]
    public void Each_showroom_of_the_language_has_one_card_and_some_need_an_account()
    {
        using var visitor = Arrive(() =>
        {
            // Without a network the lists have to come from the two files written below. The flag
            // stored under each file's name is set along with it.
            Reachability.Offline = true;
            foreach (
                var (file, rooms) in new[]
                {
                    (
                        "NewImgMapSceneList",
                        """[{"SceneName": "Mutfak", "Language": "TR", "SceneURL": "a"}, {"SceneName": "Kitchen", "Language": "EN", "SceneURL": "a"}, {"Language": "TR"}]"""
                    ),
                    (
                        "NewSceneList",
                        """[{"SceneName": "Mutfak", "Language": "TR", "SceneURL": "a"}, {"SceneName": "Salon", "Language": "TR", "SceneURL": "b", "SceneSize": "120"}]"""
                    ),
                }
            )
            {
                KeptFile.Write(file + ".txt", rooms);
                PreferenceStore.SetBool(file, true);
            }
        });
        visitor.Click("Showroom'u gez");
        // The address "a" stands in both lists for Turkish but gets one card, and the entry with
        // only a language gets none. That leaves Mutfak and Salon.
        Assert.Equal(["Mutfak", "Salon"], visitor.World.All<SceneProperties>().Select(room => room.Name));
        // Salon stands only in the second list, and for a guest it leads to the request for an
        // account, together with its size.
        visitor.Click("Salon");
        Assert.True(visitor.Sees("120 mb") && visitor.Sees("hesabınız gerekiyor"));
        visitor.Click("Vazgeç");
        Translation.Choose("EN");
        visitor.Frames(3);
        // Only the first list has an entry for English, so a single card is left after the change
        // of language.
        Assert.Equal(["Kitchen"], visitor.World.All<SceneProperties>().Select(room => room.Name));
        visitor.Press(Key.Escape);
        Assert.True(visitor.Sees("Visit the showrooms"));
    }

    [Fact]
    public void A_list_that_is_nonsense_is_asked_for_again()
    {
        // The fault is set before the catalogue opens, so that an early request for the list meets
        // it too.
        using var visitor = Arrive(() => demo.Server.Faults.Add(new Fault("SceneList.txt", FaultKind.Nonsense)));
        visitor.Click("Showroom'u gez");
        visitor.Until(() => visitor.Sees("Showroom listesi yüklenemedi"));
        // The fault must be gone before the retry, or the second request would get nonsense again.
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Adaçayı Mutfak"));
    }

    [Fact]
    public void Who_gives_up_is_back_at_once_and_stays_there()
    {
        using var visitor = Arrive();
        demo.Server.Faults.Add(new Fault(Kitchen, FaultKind.Late));
        Manager.OpenLoadingScene(Kitchen, 7);
        visitor.Until(() => visitor.Sees("Vazgeç"));
        visitor.Press(Key.Escape);
        visitor.Frames(2);
        Assert.Equal(SceneNames.Catalogue, visitor.World.SceneName);
        // The late answer is let in after the visitor has gone back. It must neither pull him into
        // the room nor show a failure he no longer cares about.
        visitor.LetAnswersCome();
        Assert.Equal(SceneNames.Catalogue, visitor.World.SceneName);
        Assert.False(visitor.Sees("açılamadı"));
    }

    [Theory, InlineData(FaultKind.Fails), InlineData(FaultKind.Nonsense)]
    public void Who_cannot_get_in_reads_why_and_tries_again(FaultKind fault)
    {
        using var visitor = Arrive();
        demo.Server.Faults.Add(new Fault(Kitchen, fault));
        // Each kind of fault gets a number of its own, above those of the other tests here, so
        // that no copy kept under a lower one hides the fault.
        Manager.OpenLoadingScene(Kitchen, (int)fault + 20);
        visitor.Until(() => visitor.Sees("Showroom açılamadı"));
        Assert.Equal(SceneNames.Catalogue, visitor.World.SceneName);
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        // The retry repeats the request with the server sound again, and this time it has to end
        // inside the showroom.
        visitor.Until(() => Manager.IsInShowroom, 60);
    }
}
