using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

public sealed class SurfaceTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static Product Product(string code) => ProductManagement.ProductList.Single(product => product.Code == code);

    static string Worn(MaterialChangerScript surface) =>
        surface.TargetRenderers.Select(renderer => renderer.SharedMaterials[0].Name).Distinct().Single();

    static void Click(InShowroom inside, Vector2 at)
    {
        inside.World.Input.Add(new InputEvent(InputKind.Press) { Position = at });
        inside.World.Input.Add(new InputEvent(InputKind.Release) { Position = at });
        inside.Visitor.Frames(3);
    }

    /// <summary>Points of the window at which each of the things is seen.</summary>
    static Dictionary<T, Vector2> SeenAt<T>(World world, Func<SceneObject, T?> thing)
        where T : class
    {
        var seen = new Dictionary<T, Vector2>();
        for (var y = 150; y < 760; y += 20)
        for (var x = 420; x < 1300; x += 20)
            if (
                !world.Interface.Covers(new(x, y))
                && world.Space.Cast(Camera.Main!.ScreenRay(new(x, y)), out var hit)
                && thing(hit.Object) is { } found
            )
                seen.TryAdd(found, new(x, y));
        return seen;
    }

    [Theory, InlineData("mutfak_adacayi"), InlineData("salon_kiyi"), InlineData("yatak_ruya")]
    public void Whatever_can_change_answers_the_touch_and_nothing_else_does(string room)
    {
        using var inside = new InShowroom(demo, room);
        var (showroom, world) = (inside.Showroom, inside.World);
        var surfaces = world.All<MaterialChangerScript>().ToArray();
        Assert.All(surfaces, surface => Assert.NotEmpty(ProductManagement.SearchSceneProducts(surface.Materials)));
        var touched = new HashSet<MaterialChangerScript>();
        MaterialChangerScript? Of(SceneObject part) =>
            surfaces.FirstOrDefault(surface =>
                part.Get<MeshRenderer>() is { } seen && surface.TargetRenderers.Contains(seen)
                || surface.doorParentTransform is { } door && part.IsIn(door)
            );
        foreach (var location in showroom.LocationObjects)
            for (var turn = 0; turn < 4; turn++)
            {
                showroom.ClosePanel();
                showroom.StandAt(location);
                showroom.PlayerObject!.Need<FlyCamera>().Look(new(turn * 90, 0));
                inside.Visitor.Frames(2);
                foreach (var (surface, at) in SeenAt(world, Of))
                {
                    Click(inside, at);
                    Assert.True(
                        showroom.LeftPanelOpened && showroom.activeMaterialChanger == surface.Object,
                        $"{location.Name}: {surface.materialChangerID} at {at}"
                    );
                    touched.Add(surface);
                }
                showroom.ClosePanel();
                inside.Visitor.Frames(1);
                foreach (var (other, at) in SeenAt(world, part => Of(part) is null && part.Get<MeshRenderer>() is not null ? part : null))
                {
                    Click(inside, at);
                    Assert.False(showroom.LeftPanelOpened, $"{location.Name}: {other.Path}");
                }
            }
        Assert.Equal(surfaces.Length, touched.Count);
    }

    [Fact]
    public void With_the_keyboard_one_goes_from_point_to_point_also_when_they_have_faded()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        for (var i = 0; i < 20; i++)
            inside.World.Frame(0.2);
        var hiding = inside.World.All<AutoHideButtons>().Single();
        Assert.False(hiding.isButtonsActive);
        Assert.All(hiding.buttonsList, button => Assert.False(button.Need<BoxCollider>().Enabled));
        var reached = new HashSet<MaterialChangerScript>();
        for (var i = 0; i < 12 && reached.Count < 4; i++)
        {
            inside.Visitor.Press(Key.Tab);
            if (inside.World.Interface.Focus!.Get<SurfacePoint>() is { } point)
                reached.Add(point.Surface);
        }
        Assert.True(hiding.isButtonsActive);
        Assert.Equal(4, reached.Count);
        inside.Visitor.Press(Key.Enter);
        inside.Visitor.Frames(2);
        Assert.Equal(reached.Last().Object, inside.Showroom.activeMaterialChanger);
        Assert.Contains(reached.Last().activeProduct!.Title!, inside.World.Interface.Focus!.All<Text>().Select(text => text.Content));
        inside.Visitor.Press(Key.Escape);
        inside.Visitor.Frames(2);
        Assert.Equal(reached.Last(), inside.World.Interface.Focus?.Get<SurfacePoint>()?.Surface);
        Assert.False(inside.Showroom.LeftPanelOpened);
        Assert.True(ProjectManagement.projectInstance!.IsInShowroom);
    }

    [Fact]
    public void In_a_tall_window_the_keyboard_never_stands_on_a_point_that_the_sheet_has_hidden()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        inside.World.WindowSize = new Vector2(800, 1200);
        inside.Visitor.Frames(2);
        inside.Touch("zemin");
        for (var i = 0; i < 12; i++)
        {
            inside.Visitor.Press(Key.Tab);
            Assert.Null(inside.World.Interface.Focus!.Get<RoomPoint>());
        }
        // And none of the favourites is named where a surface has nothing to wear.
        inside.Surface("zemin").Materials.Clear();
        inside.Panel.CreateMaterialList(inside.Surface("zemin"));
        Assert.True(inside.Visitor.Sees("Burası için malzeme yok"));
    }

    [Theory, InlineData("mutfak_adacayi", "TR"), InlineData("salon_kiyi", "AR"), InlineData("yatak_ruya", "TR")]
    public void In_a_narrow_window_no_point_lies_under_the_stick_or_the_locations(string room, string language)
    {
        using var inside = new InShowroom(demo, room, language);
        var (ui, size) = (inside.World.Interface, new Vector2(520, 900));
        inside.World.WindowSize = size;
        foreach (var location in inside.Showroom.LocationObjects)
            for (var turn = 0; turn < 12; turn++)
            {
                inside.Showroom.StandAt(location);
                inside.Showroom.PlayerObject!.Need<FlyCamera>().Look(new(turn * 30, 0));
                inside.World.Input.Add(new InputEvent(InputKind.Move) { Position = new(turn, 400) });
                inside.Visitor.Frames(2);
                foreach (var point in inside.World.All<RoomPoint>().Where(point => point.Object.Shown))
                {
                    var (corner, own) = ui.PlaceOf(point.Object);
                    var middle = corner + own / 2;
                    var met = ui.ElementAt(middle with { Y = size.Y - middle.Y });
                    Assert.True(met?.Get<RoomPoint>() is not null, $"{location.Name}, {turn * 30}°: {point.Marked} under {met?.Path}");
                }
            }
    }

    [Theory, InlineData("mutfak_adacayi", "TR"), InlineData("salon_kiyi", "AR")]
    public void Beside_the_panel_of_a_small_window_the_names_of_all_points_are_seen_whole(string room, string language)
    {
        using var inside = new InShowroom(demo, room, language);
        var (ui, seen) = (inside.World.Interface, 0);
        inside.World.WindowSize = new Vector2(640, 480);
        inside.Touch("zemin");
        foreach (var location in inside.Showroom.LocationObjects)
            for (var turn = 0; turn < 6; turn++)
            {
                inside.Showroom.StandAt(location);
                inside.Showroom.PlayerObject!.Need<FlyCamera>().Look(new(turn * 60, 0));
                inside.Visitor.Frames(2);
                foreach (var point in inside.World.All<RoomPoint>().Where(point => point.Object.Shown).ToArray())
                {
                    var (corner, own) = ui.PlaceOf(point.Object);
                    var middle = corner + own / 2;
                    inside.World.Input.Add(new InputEvent(InputKind.Move) { Position = middle with { Y = 480 - middle.Y } });
                    inside.Visitor.Frames(3);
                    foreach (var tag in inside.World.Find("Names")!.Children.Where(tag => tag.Shown))
                    {
                        var (start, extent) = ui.PlaceOf(tag);
                        var (free, width) = ui.PlaceOf(inside.Showroom.Free);
                        Assert.True(
                            start.X >= free.X && start.X + extent.X <= free.X + width.X && start.Y >= 0 && start.Y + extent.Y <= 480,
                            $"{location.Name}, {turn * 60}°: {string.Join(", ", tag.All<Text>().Select(text => text.Content))}"
                        );
                        seen++;
                    }
                }
            }
        Assert.True(seen > 0);
    }

    [Fact]
    public void However_small_the_window_becomes_nothing_lies_over_the_ways_out_of_the_room()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi", "EN");
        inside.Touch("zemin");
        inside.Showroom.OpenSettingsPanelLandscape();
        foreach (var size in (Vector2[])[new(1440, 900), new(1100, 700), new(1024, 700), new(800, 600), new(640, 480)])
        {
            inside.World.WindowSize = size;
            inside.Visitor.Frames(2);
            var places = new[]
            {
                inside.Panel.Object,
                inside.Showroom.BackButton,
                inside.Showroom.Corner,
                inside.World.Find("Locations"),
                inside.World.Find("WalkMovementStick"),
                size.X < 800 ? inside.World.Find("SettingsPanelLandscape") : null,
            }
                .OfType<SceneObject>()
                .Select(item => (item.Name, Place: inside.World.Interface.PlaceOf(item)))
                .ToArray();
            foreach (var (name, (corner, extent)) in places)
            {
                Assert.True(corner.X >= 0 && corner.X + extent.X <= size.X, $"{name} reaches out of {size}");
                foreach (var (other, (from, reach)) in places)
                    Assert.True(
                        name == other
                            || corner.X >= from.X + reach.X
                            || from.X >= corner.X + extent.X
                            || corner.Y >= from.Y + reach.Y
                            || from.Y >= corner.Y + extent.Y,
                        $"{name} and {other} meet in {size}"
                    );
            }
        }
        // There one panel takes the other one's place.
        inside.Showroom.OpenSettingsPanelLandscape();
        Assert.Null(inside.World.Find("MaterialLeftPanel"));
        inside.Touch("zemin");
        Assert.True(inside.Panel.Object.ShownInTree && inside.World.Find("SettingsPanelLandscape") is null);
    }

    [Fact]
    public void Of_quick_presses_the_last_one_counts_and_nothing_of_the_old_look_is_left()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi");
        var fronts = inside.Surface("on_yuzler");
        Assert.Equal((Article.SagePanel, 23), (Worn(fronts), fronts.TargetRenderers.Count));
        // The first one comes late.
        demo.Server.Faults.Add(new Fault(Article.WalnutPanel, FaultKind.Late));
        inside.Showroom.Put(fronts, Product(Article.WalnutPanel), "");
        var floor = inside.Surface("zemin");
        demo.Server.Faults.Add(new Fault(Article.SmokedOakPlanks, FaultKind.Late));
        inside.Showroom.Put(floor, Product(Article.SmokedOakPlanks), "");
        var second = inside.Showroom.Put(fronts, Product(Article.AnthracitePanel), "mat");
        inside.Visitor.Until(() => second.Done, 60);
        Assert.Equal(0, inside.Showroom.Dressing.Coming(floor)?.Progress);
        Assert.Equal((Article.AnthracitePanel, "mat"), (fronts.activeProduct!.Code, fronts.Finish));
        var own = fronts.TargetRenderers[0].SharedMaterials[0];
        Assert.All(fronts.TargetRenderers, renderer => Assert.Same(own, renderer.SharedMaterials[0]));
        inside.Visitor.LetAnswersCome();
        Assert.Equal(Article.AnthracitePanel, Worn(fronts));
    }

    [Fact]
    public void Whoever_goes_back_to_what_a_surface_came_with_sees_it_as_it_was()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        foreach (var id in (string[])["zemin", "bufe", "tablo_sol"])
        {
            var surface = inside.Surface(id);
            var came = surface.activeProduct!;
            var finish = surface.Finish;
            var looks = surface.TargetRenderers.Select(part => part.SharedMaterials[0]).ToArray();
            Put(ProductManagement.SearchSceneProducts(surface.Materials).First(product => product.Code != came.Code), finish);
            Assert.All(surface.TargetRenderers.Zip(looks), part => Assert.NotSame(part.Second, part.First.SharedMaterials[0]));
            Put(came, finish);
            Assert.All(surface.TargetRenderers.Zip(looks), part => Assert.Same(part.Second, part.First.SharedMaterials[0]));

            void Put(Product product, string finish)
            {
                var put = inside.Showroom.Put(surface, product, finish);
                inside.Visitor.Until(() => put.Done, 60);
            }
        }
    }

    [Fact]
    public void What_draws_reflections_over_a_part_is_seen_with_glossy_finishes_only()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi");
        var fronts = inside.Surface("on_yuzler");
        var layer = new MeshRenderer();
        fronts.TargetRenderers[0].Need<RendererPropertiesScene>().reflectionLayerGOs.Add(new SceneObject("Reflection", layer));
        foreach (var (finish, seen) in new[] { ("mat", false), ("high gloss düz", true), ("", true) })
        {
            var put = inside.Showroom.Put(fronts, Product(Article.AnthracitePanel), finish);
            inside.Visitor.Until(() => put.Done, 60);
            Assert.Equal((finish, seen), (fronts.Finish, layer.Enabled));
        }
    }

    [Fact]
    public void All_pictures_of_the_panel_come_once_the_server_answers_again()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi");
        demo.Server.Faults.Add(new Fault("/onizleme/", FaultKind.Unheard));
        inside.Touch("on_yuzler");
        // They are made anew when the finishes' names arrive.
        IEnumerable<PreviewPicture> Pictures() => inside.World.Find("NormalMapContent")!.All<PreviewPicture>();
        Assert.NotEmpty(Pictures());
        inside.Visitor.Until(() => Pictures().All(picture => picture.Object.Children[0].Shown));
        demo.Server.Faults.Clear();
        inside.Visitor.Until(() => Pictures().All(picture => picture.Need<Image>().Picture is not null), 30);
    }

    [Fact]
    public void What_cannot_be_fetched_leaves_the_surface_as_it_is_and_the_visitor_reads_it()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi");
        var floor = inside.Surface("zemin");
        var others = ProductManagement
            .SearchSceneProducts(floor.Materials)
            .Where(product => product.Code != floor.activeProduct!.Code)
            .Take(3)
            .ToArray();
        // What was seen before is kept on this device.
        foreach (var seen in others[1..])
        {
            var shown = inside.Showroom.Put(floor, seen, "");
            inside.Visitor.Until(() => shown.Done, 60);
        }
        demo.Server.Faults.Add(new Fault(others[1].Code!, FaultKind.Fails));
        var again = inside.Showroom.Put(floor, others[1], "");
        inside.Visitor.Until(() => again.Done);
        Assert.Equal(others[1].Code, floor.activeProduct!.Code);

        var (before, other) = (Worn(floor), others[0]);
        demo.Server.Faults.Add(new Fault(other.Code!, FaultKind.Fails));
        var put = inside.Showroom.Put(floor, other, "");
        inside.Visitor.Until(() => put.Done);
        Assert.True(inside.Visitor.Sees("yüklenemedi. Sunucuda bir sorun var."));
        Assert.Equal(before, Worn(floor));
        Assert.NotEqual(other.Code, floor.activeProduct!.Code);
    }

    [Fact]
    public void Materials_come_from_the_visitors_catalogue_in_the_version_that_it_names()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi");
        // The designer's packages lie elsewhere.
        demo.Server.Faults.Add(new Fault("/ZAV/", FaultKind.Fails));
        var (fronts, wanted) = (inside.Surface("on_yuzler"), Product(Article.PetrolPanel));
        wanted.UInt2 = 7;
        var put = inside.Showroom.Put(fronts, wanted, "mat");
        inside.Visitor.Until(() => put.Done, 60);
        demo.Server.Faults.Clear();
        Assert.Equal(Article.PetrolPanel, Worn(fronts));
        foreach (var package in (string[])[Article.PetrolPanel.ToLowerInvariant(), "mat"])
            Assert.True(PackageLoader.Current.IsKept($"{ProjectConfiguration.baseTextureURL}{package}.VN", 7));
    }

    [Fact]
    public void Another_door_hangs_in_the_place_of_the_old_one_and_still_answers()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        var door = inside.Surface("kapi");
        var other = ProductManagement.SearchSceneProducts(door.Materials).First(product => product.Code != door.activeProduct?.Code);
        var before = Bounds(door);
        var put = inside.Showroom.Put(door, other, "");
        inside.Visitor.Until(() => put.Done, 60);
        inside.Visitor.Frames(2);
        Assert.Equal(other.Code, door.activeProduct!.Code);
        Assert.True(
            Vector3.Distance(before.Centre, Bounds(door).Centre) < 0.5f && Vector3.Distance(before.Size, Bounds(door).Size) < 1.5f,
            $"{before} {Bounds(door)}"
        );
        Assert.All(door.doorParentTransform!.All<MeshRenderer>(), part => Assert.True(part.Get<BoxCollider>() is { Exact: true }));

        static Bounds Bounds(MaterialChangerScript door) =>
            door.doorParentTransform!.All<BoxCollider>().Select(part => part.Bounds).Aggregate((all, part) => all.With(part));
    }

    [Fact]
    public void A_print_changes_its_picture_and_gets_glass_where_its_finish_says_so()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        var print = inside.Surface("tablo_sol");
        var other = ProductManagement.SearchSceneProducts(print.Materials).First(product => product.Code != print.activeProduct?.Code);
        foreach (var (finish, glass) in new[] { ("parlak", true), ("mat", false) })
        {
            var put = inside.Showroom.Put(print, other, finish);
            inside.Visitor.Until(() => put.Done, 60);
            Assert.Equal((other.Code, finish), (print.activeProduct!.Code, print.Finish));
            Assert.Equal(glass, print.surfacePlanes.Single().Object.Shown);
        }
    }

    [Fact]
    public void A_tile_does_to_the_touched_surface_what_it_is_asked_for()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        // It is marked for a moment only, whenever its materials arrive.
        var print = inside.Surface("tablo_sol");
        print.ListMaterials_NG();
        inside.Visitor.Frames(2);
        Assert.All(print.TargetRenderers, part => Assert.True(part.Tint.A > 0));
        var other = ProductManagement.SearchSceneProducts(print.Materials).First(product => product.Code != print.activeProduct!.Code);
        Until(inside.Showroom.Run(MaterialPropertiesScene.Of<MaterialProperties_Scene>(other).LoadTexture()));
        Assert.Equal((other.Code, "parlak", true), (print.activeProduct!.Code, print.Finish, print.surfacePlanes.Single().Object.Shown));

        var fronts = inside.Touch("bufe");
        Assert.All(print.TargetRenderers, part => Assert.Equal(0, part.Tint.A));
        var (dressing, oak) = (inside.Showroom.Dressing, Product(Article.NaturalOakPanel));
        Until(dressing.PutMaterial(fronts, oak, "ahşap"));
        Assert.Equal((Article.NaturalOakPanel, "ahşap"), (fronts.activeProduct!.Code, fronts.Finish));
        Until(dressing.PutMaterial(fronts, oak, ""));
        Assert.Equal("", fronts.Finish);

        var door = inside.Touch("kapi");
        var wanted = ProductManagement.SearchSceneProducts(door.Materials).First(product => product.Code != door.activeProduct!.Code);
        Until(dressing.PutModel(door, wanted));
        Assert.Equal(wanted.Code, door.activeProduct!.Code);

        void Until(Routine work) => inside.Visitor.Until(() => work.Done, 60);
    }

    [Fact]
    public void Each_product_that_is_brought_along_takes_the_place_of_the_last_one()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi");
        var manager = ProjectManagement.projectInstance!;
        foreach (
            var code in (string[])
                [Article.WalnutPanel, Article.AnthracitePanel, Article.WhitePanel, Article.WalnutPanel, Article.AnthracitePanel]
        )
        {
            manager.LeaveShowroom();
            inside.Visitor.Until(() => !manager.IsInShowroom);
            manager.Show(Product(code));
            manager.OpenLoadingScene("mutfak_adacayi", 1);
            inside.Visitor.Until(() => manager.IsInShowroom, 60);
            inside.Visitor.Frames(3);
            inside.Visitor.Until(() => !inside.Showroom.Dressing.Busy, 60);
            Assert.Equal(code, inside.Surface("on_yuzler").activeProduct!.Code);
        }
    }

    [Fact]
    public void What_the_visitor_looked_at_is_on_its_surface_when_he_arrives()
    {
        using var visitor = new Visitor(demo);
        PreferenceStore.SetString("Language", "TR");
        visitor.Open(SceneNames.Catalogue);
        visitor.Until(() => Translation.TranslationInstance is { Loading: false } && ProductManagement.IsCurrent, 60);
        MainScript.mainScriptInstance!.GuestEntry();
        visitor.World.OpenScene(SceneNames.Products);
        visitor.Until(() => ProjectManagement.projectInstance!.productSceneScript is not null);
        var scene = ProjectManagement.projectInstance!.productSceneScript!;
        scene.Inspect = _ => { };

        // Nobody has a kitchen for a door handle's steel.
        Look(Article.BrushedSteel);
        visitor.Until(() => visitor.Sees(Texts.Of(598)));
        Assert.Equal(SceneNames.Products, visitor.World.SceneName);

        Look(Article.WalnutPanel);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue && visitor.World.All<SceneProperties>().Any());
        visitor.Frames(2);
        Assert.All(visitor.World.All<SceneProperties>(), room =>
            Assert.Contains(room.ApplicableMaterials, list => list.IncludedMaterials!.Contains(Article.WalnutPanel))
        );
        visitor.World.All<SceneProperties>().Single(room => room.SceneURL == "mutfak_adacayi").OpenSceneRoutine();
        visitor.Until(() => ProjectManagement.projectInstance.IsInShowroom, 120);
        visitor.Until(
            () =>
                visitor
                    .World.All<MaterialChangerScript>()
                    .Any(surface => surface is { materialChangerID: "on_yuzler", activeProduct.Code: Article.WalnutPanel }),
            60
        );
        Assert.DoesNotContain(visitor.World.All<MaterialChangerScript>(), surface =>
            !surface.ChangeOnStartup && surface.activeProduct?.Code == Article.WalnutPanel
        );

        // After something else was tried, it can be put on once more.
        var fronts = visitor.World.All<MaterialChangerScript>().Single(surface => surface.materialChangerID == "on_yuzler");
        var other = SceneUserInterface.Instance().Put(fronts, Product(Article.AnthracitePanel), "");
        visitor.Until(() => other.Done, 60);
        Assert.Equal(Article.AnthracitePanel, fronts.activeProduct!.Code);
        SceneUserInterface.Instance().PutBrought(fronts);
        visitor.Until(() => fronts.activeProduct!.Code == Article.WalnutPanel);

        void Look(string code)
        {
            scene.Chosen!(MaterialProperties.Of(Product(code)));
            scene.OpenImgMapSceneList(FilterScenes: true);
        }
    }
}
