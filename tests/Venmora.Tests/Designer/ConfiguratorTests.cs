/*
 * Configures products the way a seller does and checks choices, prices, textures and saved
 * designs. Seller wraps a furnished room: Place puts a product in and waits for its price,
 * Configure opens the configurator, and Choose picks a value from a property's list. Most answers
 * come later from the demo server, so tests wait for a visible or stored result before they go on;
 * faults on the server delay or refuse chosen requests. Work in the configurator reaches the room
 * when it is applied or left, and the room's history then holds it as one step.
 */
using System.Numerics;
using Engine;
using Engine.Tests.Net;
using Engine.Tests.Packages;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

public sealed class ConfiguratorTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>Somebody who configures products of his room.</summary>
    internal sealed class Seller : IDisposable
    {
        readonly FurnishingTests.Furnisher user;

        public Seller(DemoServer demo) => user = new FurnishingTests.Furnisher(demo);

        public FurnishingTests.Furnisher Room => user;
        public Visitor Visitor => user.Visitor;
        /// <summary>
        /// Read anew from the static instance at each use, so a Seller never holds on to an old
        /// configurator. It must exist by then, or the next access throws.
        /// </summary>
        public CatalogHandler Configurator => CatalogHandler.instance!;

        /// <summary>
        /// Waits for a complete price above zero. Later comparisons of amounts would otherwise meet
        /// a price that is still on its way.
        /// </summary>
        public SceneObject Place(string code, float z = 1.9f)
        {
            var product = user.Place(code, 0, z);
            Visitor.Until(() => ProductPrice.Of(product) is { Complete: true, Amount: > 0 });
            return product;
        }

        /// <summary>
        /// Returns when the button has been clicked, not when the properties have come. Tests that
        /// need those wait for a word or a choice themselves.
        /// </summary>
        public void Configure(SceneObject product)
        {
            user.Touch.Select(product);
            Visitor.Frames(2);
            Visitor.Click("Yapılandır");
        }

        /// <summary>Opens a property's values and takes one.</summary>
        public void Choose(string property, string value)
        {
            Visitor.Click(property);
            // The condition acts as well as asks: on each try it writes the value into the search
            // field, if there is one, so that a card far down the list gets made and can be found.
            Visitor.Until(() =>
            {
                // Only cards near the view are made.
                if (Configurator.Canvas.All<TextInput>().SingleOrDefault(field => IsValue(field.Object)) is { } search)
                    search.Text = value;
                return Values().Any();
            });
            Visitor.Ui.Click(Values().Last());
            Visitor.Frames(2);
            // The same word may also stand in the room's interface or beside a property as its
            // present value. Only texts in the configurator's canvas and below a ValuesPanel
            // count.
            IEnumerable<SceneObject> Values() =>
                user
                    .World.All<Text>()
                    .Where(text => text.Content == value && text.Object.IsIn(Configurator.Canvas) && IsValue(text.Object))
                    .Select(text => text.Object);
        }

        /// <summary>
        /// Climbs from parent to parent until it meets the panel, and gives false at the top of the
        /// tree.
        /// </summary>
        static bool IsValue(SceneObject item) => item.Name == "ValuesPanel" || item.Parent is { } above && IsValue(above);

        public void Dispose() => user.Dispose();
    }

    /// <summary>
    /// The window is put into one wall and the cabinet stands at the opposite one, so the light's
    /// direction in the room is known and can be told from the one in the configurator.
    /// </summary>
    [Fact]
    public void The_sun_shines_on_the_front_of_what_is_configured_wherever_the_windows_are()
    {
        using var seller = new Seller(demo);
        var sun = seller.Room.Gui.Settings.Light.Sun.Object;
        var window = seller.Room.Place(Article.TripleWindow, 0, 0).Need<OnWall>();
        // The ray starts in the middle of the room at a height of 1.5 m and runs along positive Z,
        // which picks the wall for the window.
        window.Move(new Ray(seller.Room.Room.Object.PointToWorld(new(0, 1.5f, 0)), Vector3.UnitZ));
        var cabinet = seller.Place(Article.DrawerCabinet90, -1.9f);
        var inRoom = sun.Forward;
        Assert.True(inRoom.Z < 0);
        seller.Configure(cabinet);
        seller.Visitor.Frames(3);
        // In the room the light ran towards negative Z. In the configurator it has turned round,
        // and after Escape it must be back within 0.0001.
        Assert.True(sun.Forward.Z > 0.3f);
        seller.Visitor.Press(Key.Escape);
        seller.Visitor.Frames(3);
        Assert.True(Vector3.Distance(inRoom, sun.Forward) < 1e-4f);
    }

    /// <summary>
    /// Gives the address of the material that was put on a part, or null while nothing was. The
    /// first part of that name in the tree counts, and First throws if there is none.
    /// </summary>
    static string? Texture(SceneObject product, string part) =>
        product.Tree().First(item => item.Name == part).Get<MaterialChanged>()?.materialURL;

    /// <summary>
    /// The first drop's answer is held back while the second drop is answered at once. The choice
    /// must follow the order of the drops and not that of the answers.
    /// </summary>
    [Fact]
    public void Of_two_textures_dropped_on_a_part_the_last_one_is_sold_whichever_answer_comes_first()
    {
        using var seller = new Seller(demo);
        var wardrobe = seller.Place(Article.Wardrobe200);
        var part = wardrobe.All<CatologProperties>().First(one => one.Get<MeshRenderer>() is not null);
        string? Chosen() => CatalogSelection.HolderOf(wardrobe)?.ChoiceOf(wardrobe, part.CatalogProp)?.SelectionValue;
        // Applies a texture directly to the part, without moving the pointer. It returns at once;
        // the choice is stored when the server has told what the part may wear.
        void Drop(string code) =>
            seller
                .Room.World.All<Finishing>(hiddenToo: true)
                .First()
                .ApplySelectedTexture(
                    [part.Object],
                    SurfaceTests.Fetch(seller.Room, code, null),
                    new TextureProperties { MaterialAddress = code }
                );
        // Once limits the delay to a single request. Waiting until it is held makes sure that it
        // belongs to the walnut drop and that the oak request passes.
        demo.Server.Faults.Add(new Fault("CatalogPropertyByProduct", FaultKind.Late, Once: true));
        Drop(Article.WalnutPanel);
        seller.Visitor.Until(() => demo.Server.Faults.Held > 0);
        Drop(Article.NaturalOakPlanks);
        seller.Visitor.Until(() => Chosen() == Article.NaturalOakPlanks);
        demo.Server.Faults.Clear();
        // The first answer shows behind the second drop only.
        var history = seller.Room.Gui.Bench.History;
        // The late answer can't be seen from outside, so each try steps back, looks and steps
        // forward again. It ends when walnut shows behind oak; until then oak has to stay the
        // choice.
        seller.Visitor.Until(() =>
        {
            Assert.Equal(Article.NaturalOakPlanks, Chosen());
            history.Undo();
            var before = Chosen();
            history.Redo();
            return before == Article.WalnutPanel;
        });
        // One step back for each drop leads to the state before both, where the part has no choice
        // at all.
        history.Undo();
        history.Undo();
        Assert.Null(Chosen());
    }

    [Theory]
    [InlineData("sol")]
    [InlineData("sag")]
    public void A_fitting_from_the_rooms_library_goes_into_the_compartment_under_the_pointer(string compartment)
    {
        using var seller = new Seller(demo);
        var (user, wardrobe) = (seller.Room, seller.Place(Article.Wardrobe200));
        // With nothing selected, only the pointer says where the fitting goes.
        user.Touch.DeselectObject();
        // The middle of the compartment's box is turned into a point on the screen, and the
        // pointer is moved there before the drop.
        var seen = Camera.Main!.WorldToScreen(wardrobe.PointToWorld(wardrobe.Child(compartment)!.Need<BoxCollider>().Centre));
        user.Do(InputKind.Move, new(seen.X, seen.Y));
        user.Gui.Placing.Drop(user.Card(Article.TrouserRack));
        seller.Visitor.Until(() => Fittings.Of(wardrobe).Any());
        // The drop alone makes the wardrobe the configurator's target; the test never opens it.
        Assert.Equal(wardrobe, CatalogHandler.instance!.targetObject);
        // The fitting is already found in the wardrobe before its compartment is settled, hence a
        // second wait.
        seller.Visitor.Until(() => Fittings.Of(wardrobe).Single().Need<ObjectProperties>().aksesuarinBulunduguCollider == compartment);
    }

    [Fact]
    public void A_wardrobe_that_comes_fitted_says_that_it_takes_no_fittings()
    {
        using var seller = new Seller(demo);
        // The set consists of several parts, and a part with a child called sol is a body with
        // compartments. The drop aims at such a compartment and is still refused, with the name of
        // the whole set.
        var body = Fittings.Of(seller.Place(Article.DressingSet)).First(part => part.Child("sol") is not null);
        seller.Room.Touch.DeselectObject();
        var seen = Camera.Main!.WorldToScreen(body.PointToWorld(body.Child("sol")!.Need<BoxCollider>().Centre));
        seller.Room.Do(InputKind.Move, new(seen.X, seen.Y));
        seller.Room.Gui.Placing.Drop(seller.Room.Card(Article.TrouserRack));
        seller.Visitor.Until(() => seller.Visitor.Sees("Bu parça “Giyinme ünitesi, donanımlı” içine konmaz."));
    }

    /// <summary>
    /// The path decides which request fails: the product's details in the first two cases, the
    /// fitting's package in the third. Status 503 leads to the advice about the connection, while
    /// 500 and 403 are called a problem of the server.
    /// </summary>
    [Theory]
    [InlineData("ProductWCodeDetailOnly", 500, "Sunucuda bir sorun var.")]
    [InlineData("ProductWCodeDetailOnly", 503, "Bağlantınızı kontrol edip")]
    [InlineData("VN-1056", 403, "Sunucuda bir sorun var.")]
    public void A_fitting_that_did_not_come_says_why(string path, int status, string why)
    {
        using var seller = new Seller(demo);
        seller.Configure(seller.Place(Article.Wardrobe200));
        // Added only after the wardrobe has been placed and opened, so that the fault meets the
        // fitting's requests.
        demo.Server.Faults.Add(new Fault(path, FaultKind.Fails, status));
        seller.Visitor.Click("İç donanım ekle");
        seller.Visitor.Until(() => seller.Visitor.Sees("Pantolon askısı"));
        seller.Visitor.Click("Pantolon askısı");
        seller.Visitor.Until(() => seller.Visitor.Sees($"Parça eklenemedi. {why}"));
    }

    /// <summary>
    /// Follows one wardrobe from 38,900 to 52,250 TRY: doors, colour, depth and a drawer block are
    /// chosen, the block is moved about, and all of it is applied, undone and redone.
    /// </summary>
    [Fact]
    public void A_wardrobe_is_configured_and_its_price_counts_along()
    {
        using var seller = new Seller(demo);
        var visitor = seller.Visitor;
        var wardrobe = seller.Place(Article.Wardrobe200);
        var before = Pose.Of(wardrobe);
        // Marks the design as saved, so that the next two checks can tell opening the
        // configurator, which is no change, from the first choice, which is one.
        seller.Room.Gui.Saving.Unsaved.Taken();
        seller.Configure(wardrobe);
        Assert.False(seller.Room.Gui.Saving.Changed);
        seller.Choose("Kapak modeli", "Aynalı");
        Assert.True(seller.Room.Gui.Saving.Changed);
        // Sage is no colour for mirrors.
        visitor.Until(() => visitor.Sees("Seçin"));
        seller.Choose("Kapak rengi", "Ayna");
        seller.Choose("Derinlik", "65 cm");
        visitor.Click("İç donanım ekle");
        visitor.Until(() => visitor.Sees("Çekmece bloğu"));
        visitor.Click("Çekmece bloğu");
        visitor.Until(() => visitor.Sees("52.250,00 TRY") && ProductPrice.Of(wardrobe).Complete);

        // Behind doors a drawer is narrower. It hangs in the left compartment and goes up and down there.
        var drawers = Fittings.Of(wardrobe).Single();
        // While a fitting is being worked on the doors are hidden so that the inside can be seen.
        // They are shown again once the wardrobe is applied to the room.
        Assert.False(wardrobe.Child("kapak_aynali")!.Shown);
        // The block is 43.6 cm wide here. Standing alone in a room it measures 47.5 cm.
        Assert.Equal(("sol", 43.6f), (drawers.Need<ObjectProperties>().aksesuarinBulunduguCollider, ProductSize.Of(drawers).X));
        var (left, lowest) = (drawers.LocalPosition.X, drawers.LocalPosition.Y);
        // On the body's floor, as the library says.
        Assert.Equal(0.098f, lowest, 4);
        // Of its four compartments two are in the middle; both are stored as that.
        seller.Choose("Bölme", "Orta sağ");
        // Collider and stored value are checked separately: the fitting remembers the exact
        // compartment, while the choice holds only the coarser value. The words on the screen must
        // therefore come from the collider.
        Assert.Equal(
            ("orta_sag", "N", true),
            (
                drawers.Need<ObjectProperties>().aksesuarinBulunduguCollider,
                wardrobe.Need<CatalogSelection>().ChoiceOf(drawers, ProductShape.Compartment)?.SelectionValue,
                visitor.Sees("Orta sağ")
            )
        );
        seller.Choose("Bölme", "Sağ");
        // The left and right compartments mirror each other about the wardrobe's middle, so only
        // the sign of X changes.
        Assert.Equal(-left, drawers.LocalPosition.X, 3);
        seller.Room.Touch.Select(drawers);
        // Raise answers with a text when the height is not possible and with null when it was
        // taken. 2 is too low, 230 too high, and 120 fits.
        Assert.Contains("aşağı", Fittings.Raise(drawers, 2));
        Assert.Contains("yukarı", Fittings.Raise(drawers, 230));
        Assert.Null(Fittings.Raise(drawers, 120));
        // Unlike Raise, Move does not refuse a way that is too long: it stops at the lowest place,
        // the one noted at the beginning.
        Fittings.Move(drawers, -5);
        Assert.Equal(lowest, drawers.LocalPosition.Y, 4);

        // Up to the top of the compartment and down to its floor, on a stage larger than life.
        List<Dimension> lengths = [];
        seller.Configurator.SetAksesuarMeasures(true);
        visitor.Frames(2);
        seller.Room.Touch.Measurements.Measure(lengths);
        var room = wardrobe.Child("sag")!.Need<BoxCollider>().Size.Y;
        // The stage is seven times life size, so lengths are divided by 7. The distances above and
        // below plus the block's own height must give the compartment's height, to within 2 cm.
        Assert.InRange(
            room - ProductSize.Of(drawers).Y / 100 - lengths.Sum(length => Vector3.Distance(length.From, length.To) / 7),
            -0.02f,
            0.02f
        );
        // The text shows real metres with a Turkish comma: a line that is 7 units long on the
        // stage reads 1,00 m.
        Assert.All(lengths, length =>
            Assert.Equal(
                (Vector3.Distance(length.From, length.To) / 7).ToString("0.00", System.Globalization.CultureInfo.GetCultureInfo("tr-TR"))
                    + " m",
                length.Text
            )
        );

        visitor.Click("Odaya uygula");
        Assert.True(wardrobe.Child("kapak_aynali")!.Shown);
        Assert.False(drawers.Need<MeasureLine_WorldCanvas>().Enabled);
        // The back stays at the wall.
        Assert.True(
            Vector3.Distance(before.Position with { Z = before.Position.Z - 0.025f }, wardrobe.LocalPosition) < 1e-4f,
            $"{wardrobe.LocalPosition}"
        );
        Assert.Equal((52250m, wardrobe), (ProductPrice.Of(wardrobe).Amount, seller.Room.Touch.selectedObject));

        // One step covers the whole visit to the configurator: price, place and doors return
        // together.
        seller.Room.Gui.Bench.History.Undo();
        Assert.Equal(
            (38900m, before, true),
            (ProductPrice.Of(wardrobe).Amount, Pose.Of(wardrobe), wardrobe.Child("kapak_cerceveli")!.Shown)
        );
        seller.Room.Gui.Bench.History.Redo();
        Assert.Equal((52250m, true), (ProductPrice.Of(wardrobe).Amount, wardrobe.Child("kapak_aynali")!.Shown));
        // Redo brings back the same drawer object and not a new one, so references to it still
        // hold.
        Assert.Equal(drawers, Fittings.Of(wardrobe).Single());
    }

    [Theory]
    [InlineData(Article.WallCabinet60)]
    [InlineData(Article.LarderCabinet)]
    public void A_product_is_seen_whole_whether_it_stands_or_hangs(string code)
    {
        using var seller = new Seller(demo);
        var product = seller.Place(code);
        seller.Configure(product);
        // Gives the camera time to come to rest; positions on the screen are compared only after
        // that.
        seller.Visitor.Frames(60);
        var (camera, box) = (Camera.Main!, product.Need<BoxCollider>());
        for (var corner = 0; corner < 8; corner++)
        {
            // Each bit of corner picks one side of the box on one axis. Corner 5 is binary 101,
            // which gives +0.5 on X, -0.5 on Y and +0.5 on Z, measured in box sizes from the
            // centre.
            var side = new Vector3((corner & 1) - 0.5f, (corner >> 1 & 1) - 0.5f, (corner >> 2) - 0.5f);
            var seen = camera.WorldToScreen(product.PointToWorld(box.Centre + box.Size * side));
            // Bars lie over the view below and above.
            Assert.InRange(seen.Y, camera.PixelRect.Y + 60, camera.PixelRect.Y + camera.PixelRect.W - 60);
        }
    }

    /// <summary>
    /// Covers both ways to treat parts of a set: a unit of the kitchen is changed alone, whereas
    /// the ten equal shelves of the dressing set are changed together.
    /// </summary>
    [Fact]
    public void Each_unit_of_a_kitchen_has_its_own_fronts_and_equal_shelves_take_one_choice()
    {
        using var seller = new Seller(demo);
        var kitchen = seller.Place(Article.KitchenSet);
        Assert.Equal(256250m, ProductPrice.Of(kitchen).Amount);
        seller.Configure(kitchen);
        seller.Visitor.Click("Çekmeceli alt dolap 80");
        seller.Choose("Kapak rengi", "Ceviz");
        // The wait also ends if walnut lands on the body of another unit. The checks below then
        // tell which unit got it, instead of the test running out of time.
        seller.Visitor.Until(() =>
            Fittings
                .Of(kitchen)
                .Any(unit => Texture(unit, unit.Name.StartsWith("alt_cekmece") ? "cekmece_alt" : "govde") == Article.WalnutPanel)
        );
        seller.Visitor.Click("Odaya uygula");
        var drawers = Fittings.Of(kitchen).Single(unit => unit.Name.StartsWith("alt_cekmece"));
        var others = Fittings
            .Of(kitchen)
            .Where(unit => unit != drawers)
            .SelectMany(unit => unit.Tree())
            .Select(part => part.Get<MaterialChanged>()?.materialURL);
        Assert.DoesNotContain(Article.WalnutPanel, others);
        // The unit cost 14,200 and the kitchen 256,250 before. Whatever the walnut fronts add to
        // the unit must be added to the kitchen once, and nothing else.
        Assert.Equal(ProductPrice.OfPart(drawers).Amount - 14200, ProductPrice.Of(kitchen).Amount - 256250);

        // The one that was open is marked with the others.
        seller.Visitor.Click("Yapılandır");
        seller.Configurator.ShowPart(drawers);
        seller.Visitor.Frames(2);
        seller.Visitor.Click("Odaya uygula");
        // The drawer unit was the part shown when the configurator was left. It must still have an
        // outline on each of its meshes, as it belongs to the selected kitchen.
        Assert.True(drawers.All<MeshRenderer>().All(part => part.Outline != Colour.Clear));
        seller.Room.Gui.Hand.DeleteObject();

        var dressing = seller.Place(Article.DressingSet);
        seller.Configure(dressing);
        // The parts get their product ids from the server one by one, and the test goes on to
        // group them only when all have one.
        seller.Visitor.Until(() => ProductPrice.PartsOf(dressing).All(part => part.Need<ObjectProperties>().ProductId > 0));
        seller.Visitor.Click("Aynı parçalar birlikte");
        seller.Visitor.Frames(2);
        seller.Visitor.Click("Meşe raf");
        seller.Choose("Gövde rengi", "Ceviz");
        var shelves = Fittings.Of(dressing).Where(part => part.Need<ObjectProperties>().kodu == Article.InnerShelf).ToArray();
        // One choice has to reach all ten shelves. Waiting for the first alone would not show
        // that.
        seller.Visitor.Until(() =>
            shelves.All(shelf => shelf.Tree().Any(part => part.Get<MaterialChanged>()?.materialURL == Article.WalnutPanel))
        );
        Assert.Equal(10, shelves.Length);
        // The offer would name the first compartment for all of them.
        Assert.DoesNotContain(dressing.Need<CatalogSelection>().SelectionList.SelectMany(list => list.Selections), choice =>
            choice is { CatalogPropertyId: ProductShape.Compartment, SelectionValue.Length: > 0 }
        );

        // Its fittings stand in the compartments of the body beside them.
        var rack = Fittings.Of(dressing).Single(part => part.Need<ObjectProperties>().kodu == Article.TrouserRack);
        seller.Configurator.ShowPart(rack);
        // The compartments on offer are shown only after the rack's properties have come, so the
        // list can't be opened before.
        seller.Visitor.Until(() => seller.Visitor.Sees("Sağ"));
        seller.Choose("Bölme", "Orta sol");
        Assert.Equal(0.2477f, rack.LocalPosition.X, 3);
    }

    [Fact]
    public void A_fitting_that_stands_alone_has_its_chosen_width_in_the_room_too()
    {
        using var seller = new Seller(demo);
        var drawers = seller.Place(Article.DrawerBlock);
        seller.Configure(drawers);
        seller.Choose("Genişlik", "Menteşe paylı, 43,6 cm");
        seller.Visitor.Click("Odaya uygula");
        // Two records of the width have to agree, the size of the body and the Dimensions in its
        // properties. Both follow the choice, and one undo takes both back from 43.6 to 47.5 cm.
        Assert.Equal((43.6f, 43.6f), (ProductSize.Of(drawers).X, drawers.Need<ObjectProperties>().Dimensions.X));
        seller.Room.Gui.Bench.History.Undo();
        Assert.Equal((47.5f, 47.5f), (ProductSize.Of(drawers).X, drawers.Need<ObjectProperties>().Dimensions.X));
    }

    [Fact]
    public void A_door_changes_its_colours_and_its_hinges_in_its_wall()
    {
        using var seller = new Seller(demo);
        var door = seller.Place(Article.FlushDoor);
        // The opening in the wall is noted along with the door's pose, because hinges on the other
        // side must change neither.
        var (place, opening) = (Pose.Of(door), seller.Room.Room.PlaceOf(door.Need<OnWall>())!.Value.Wall.Openings.Single());
        seller.Configure(door);
        seller.Choose("Kanat rengi", "Beyaz");
        seller.Choose("Kol ve metal parçalar", "Fırçalı Çelik");
        seller.Choose("Menteşe yönü", "Sağda");
        seller.Visitor.Until(() => Texture(door, "kanat") == Article.WhitePanel && Texture(door, "kol") == Article.BrushedSteel);
        seller.Visitor.Press(Key.Escape);
        seller.Visitor.Press(Key.Escape);
        seller.Visitor.Frames(5);
        Assert.False(seller.Configurator.objectConfigurationActive);
        Assert.Equal((place, opening), (Pose.Of(door), seller.Room.Room.PlaceOf(door.Need<OnWall>())!.Value.Wall.Openings.Single()));
        // The hinges change sides by mirroring the leaf, which is a scale of -1 on X. The frame,
        // kasa, was not part of the choices and has no new material.
        Assert.Equal((-1, null), (door.Child("kapi_kanadi")!.LocalScale.X, Texture(door, "kasa")));
    }

    /// <summary>
    /// The list is opened while its answer is held back. It first says that the server is slow and
    /// then has to fill itself, without another click.
    /// </summary>
    [Fact]
    public void Whoever_goes_on_waiting_for_choices_sees_them_when_they_come()
    {
        using var seller = new Seller(demo);
        var visitor = seller.Visitor;
        var wardrobe = seller.Place(Article.Wardrobe200);
        seller.Configure(wardrobe);
        // No request may still be under way when the fault is added. Otherwise an earlier one
        // could be held, and the door colours would not be the ones waited for.
        visitor.Until(() => visitor.Sees("Kapak modeli") && ProductPrice.Of(wardrobe).Complete && Network.UnderWay == 0);
        demo.Server.Faults.Add(new Fault(QVS_URL.GET_CATEGORY_DETAILS, FaultKind.Late));
        // Nobody has asked yet which colours these doors come in.
        seller.Choose("Kapak modeli", "Düz");
        visitor.Click("Kapak rengi");
        visitor.Until(() => visitor.Sees("Sunucu geç yanıt veriyor"));
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Sees("Füme Meşe"), 5);
    }

    /// <summary>
    /// Takes the server away at three points: when the properties are read, when the values of one
    /// are read, and when a texture is fetched. After the first two, trying again is enough to go
    /// on.
    /// </summary>
    [Fact]
    public void Without_the_server_choices_stay_and_the_way_back_is_open()
    {
        using var seller = new Seller(demo);
        var (visitor, faults) = (seller.Visitor, demo.Server.Faults);
        var wardrobe = seller.Place(Article.Wardrobe200);
        // The fault matches the backend's addresses by this part of their path. It is added again
        // later as the same object.
        var away = new Fault("/api/", FaultKind.Fails);
        faults.Add(away);
        seller.Configure(wardrobe);
        visitor.Until(() => visitor.Sees("Özellikler alınamadı"));
        faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Kapak rengi") && ProductPrice.Of(wardrobe).Complete);
        faults.Add(away);
        // Nobody has asked yet which colours these doors come in.
        seller.Choose("Kapak modeli", "Düz");
        visitor.Click("Kapak rengi");
        visitor.Until(() => visitor.Sees("Seçenekler alınamadı"));
        // The door model was changed without an answer from the server. Price and former colour
        // stay in view until the new colours are known.
        Assert.Equal((38900m, true), (ProductPrice.Of(wardrobe).Amount, visitor.Sees("Adaçayı")));
        faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Füme Meşe"));
        // The choice counts although its texture is not to be had now.
        faults.Add(new Fault("/ZAV/", FaultKind.Fails));
        seller.Choose("Gövde rengi", "Ceviz");
        visitor.Until(() => seller.Room.Message.Contains("indirilemedi"));
        visitor.Click("Odaya uygula");
        faults.Clear();
        // 14 is the id of the body colour here. The choice is stored although the texture could
        // not be fetched, and opening the configurator again puts the texture on.
        Assert.Equal(Article.WalnutPanel, CatalogSelection.HolderOf(wardrobe)!.ChoiceOf(wardrobe, 14)!.SelectionValue);
        seller.Configure(wardrobe);
        visitor.Until(() => Texture(wardrobe, "govde") == Article.WalnutPanel);
    }

    /// <summary>
    /// Opens and leaves the configurator fifty times. Neither the stored record, nor the history,
    /// nor the number of components in the world may change by that.
    /// </summary>
    [Fact]
    public void Opening_the_configurator_changes_nothing()
    {
        using var seller = new Seller(demo);
        var cabinet = seller.Place(Article.Wardrobe200);
        // The reference to the scene object is left out, so that only the stored values are
        // compared as text.
        string Record() => RecordJson.WritePlain(new DesignObjectDTO(cabinet, CatalogSelection.HolderOf(cabinet)) { SceneObject = null });
        string? first = null;
        var count = 0;
        for (var i = 0; i < 50; i++)
        {
            seller.Configure(cabinet);
            seller.Visitor.Until(() => seller.Visitor.Sees("Fırçalı Pirinç"));
            seller.Visitor.Press(Key.Escape);
            seller.Visitor.Frames(2);
            // Record and count are both taken after the first visit, not before it: what the first
            // visit creates for good is allowed, growth from visit to visit is not.
            first ??= Record();
            if (i == 0)
                count = seller.Room.World.All<Component>(hiddenToo: true).Count();
        }
        Assert.Equal(first, Record());
        // The one step back is the one that placed it.
        seller.Room.Gui.Bench.History.Undo();
        Assert.False(seller.Room.Gui.Bench.History.CanUndo);
        seller.Room.Gui.Bench.History.Redo();
        seller.Visitor.Until(() => ProductPrice.Of(cabinet) is { Amount: 38900, Complete: true });
        // Saved meanwhile, it stands in the room.
        var saved = SavedRoomTests.Saved(seller.Room).Design.ToJSON();
        seller.Configure(cabinet);
        seller.Visitor.Until(() => seller.Visitor.Sees("Fırçalı Pirinç"));
        Assert.Equal(saved, SavedRoomTests.Saved(seller.Room).Design.ToJSON());
        seller.Visitor.Press(Key.Escape);
        seller.Visitor.Frames(2);
        Assert.Equal(count, seller.Room.World.All<Component>(hiddenToo: true).Count());
    }

    [Fact]
    public void A_texture_dropped_on_a_front_is_the_choice_for_fronts()
    {
        using var seller = new Seller(demo);
        var cabinet = seller.Place(Article.BaseCabinet80);
        var front = cabinet.Child("kapak_sol")!;
        // Finds the texture in the library, waits for its look and applies it to all surfaces that
        // count as alike with the front, not to that front alone.
        void Drop(string code)
        {
            var texture = TextureProperties.Of(seller.Room.Session.VenmoraTextureLibraryTree.findTextureNode(code)!.Node!);
            var request = new SurfaceLookRequest(texture.MaterialAddress!);
            seller.Visitor.Until(() => request.Done);
            seller.Room.Gui.Finishing.ApplySelectedTexture(Surfaces.Alike(front), request.Look!, texture);
        }
        Drop(Article.WalnutPanel);
        // Walnut fronts raise the price from 9,850 to 10,070. The undo takes back amount and
        // texture in one step.
        seller.Visitor.Until(() => ProductPrice.Of(cabinet).Amount == 10070);
        seller.Room.Gui.Bench.History.Undo();
        Assert.Equal((9850m, null), (ProductPrice.Of(cabinet).Amount, Texture(cabinet, "kapak_sol")));
        Drop(Article.TanLeather);
        // Leather is not offered for these fronts. It is still shown on them, but the price stays
        // at 9,850 and a message says so.
        seller.Visitor.Until(() => seller.Room.Message.Contains("fiyata dahil değil"));
        Assert.Equal((9850m, Article.TanLeather), (ProductPrice.Of(cabinet).Amount, Texture(cabinet, "kapak_sol")));

        // What has no properties costs what it does in the texture's price group.
        var sofa = seller.Place(Article.Sofa, 0);
        // Takes the first mesh whose object lies on layers 9 to 16 as the surface to drop the
        // leather on.
        front = sofa.All<MeshRenderer>().First(part => part.Object.Layer is >= 9 and < 17).Object;
        Drop(Article.TanLeather);
        var group = seller.Room.Session.VenmoraTextureLibraryTree.findTextureNode(Article.TanLeather)!.Node!.Category;
        // The leather belongs to price group 5, so the sofa costs its fiyat5. No request is waited
        // for, as that price is already in the product's own record.
        Assert.Equal((5, sofa.Need<ObjectProperties>().fiyat5), (group, ProductPrice.Of(sofa).Amount));
    }

    /// <summary>
    /// Price, appearance, the fitting's place and the offer are compared before and after a save
    /// and a reopening, and a second save must say the same as the first.
    /// </summary>
    [Fact]
    public void A_stored_design_shows_what_was_configured_at_the_same_price()
    {
        using var seller = new Seller(demo);
        var wardrobe = seller.Place(Article.Wardrobe150);
        seller.Configure(wardrobe);
        seller.Choose("Kapak modeli", "Düz");
        seller.Choose("Kapak rengi", "Ceviz");
        seller.Choose("Orta kapağın menteşesi", "Sağda");
        seller.Visitor.Click("İç donanım ekle");
        seller.Visitor.Until(() => seller.Visitor.Sees("Çekmece bloğu"));
        seller.Visitor.Click("Çekmece bloğu, mutfak için");
        seller.Choose("Bölme", "Sağ");
        seller.Choose("Kapak rengi", "Ceviz");
        // All three conditions are needed before anything is noted: a texture or price that
        // arrived after the snapshot would look like a difference made by saving.
        seller.Visitor.Until(() =>
            ProductPrice.Of(wardrobe).Complete
            && Texture(Fittings.Of(wardrobe).Single(), "cekmece_alt") == Article.WalnutPanel
            && Texture(wardrobe, "kapak_sol_duz") == Article.WalnutPanel
        );
        seller.Visitor.Click("Odaya uygula");
        seller.Room.Touch.DeselectObject();
        seller.Visitor.Frames(5);

        var (price, seen, saved) = (ProductPrice.Of(wardrobe), SavedRoomTests.Seen(seller.Room), SavedRoomTests.Saved(seller.Room));
        SavedRoomTests.Reopen(seller.Room, saved.Room, saved.Design);
        SavedRoomTests.AssertSame(seen, SavedRoomTests.Seen(seller.Room));
        // Reopening builds the room anew, so the former variable no longer names the wardrobe in
        // the room.
        wardrobe = seller.Room.Products.Single();
        Assert.Equal(price, ProductPrice.Of(wardrobe));
        var fitting = Fittings.Of(wardrobe).Single().Need<ObjectProperties>();
        // The last pair checks a rule of names: the fitting's object is called ObjectItem followed
        // by its ObjectID.
        Assert.Equal(
            ("sag", 0.138f, fitting.Object.Name),
            (fitting.aksesuarinBulunduguCollider, fitting.aksesuarMinY, $"ObjectItem{fitting.ObjectID}")
        );

        // The next save says the same, and the fitting is sold as before.
        Assert.Equal(SavedRoomTests.Written(saved), SavedRoomTests.Written(SavedRoomTests.Saved(seller.Room, saved.Room, saved.Design)));
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        seller.Visitor.Until(() => offer.Lines.Any());
        // Wardrobe and fitting are separate lines, and the offer's total equals the price that the
        // wardrobe had with its fitting before saving.
        Assert.Equal((2, price.Amount), (offer.Lines.Count(), offer.discountedSalePrice));
    }

    /// <summary>
    /// Wardrobe and drawer block both have a part named govde and a property of the same title, so
    /// a choice could end up on the wrong one when the design is read back.
    /// </summary>
    [Fact]
    public void The_colour_of_a_fitting_is_its_own_after_saving_and_leaves_with_it()
    {
        using var seller = new Seller(demo);
        var wardrobe = seller.Place(Article.Wardrobe200);
        seller.Configure(wardrobe);
        // What it has by itself is noted when its properties have arrived.
        seller.Visitor.Until(() => seller.Visitor.Words.Contains("Gövde rengi"));
        seller.Visitor.Click("İç donanım ekle");
        seller.Visitor.Until(() => seller.Visitor.Sees("Çekmece bloğu"));
        seller.Visitor.Click("Çekmece bloğu");
        // The wardrobe has a colour of this name, too; compartments are for fittings only.
        seller.Visitor.Until(() => seller.Visitor.Words.Contains("Bölme"));
        seller.Choose("Gövde rengi", "Ceviz");
        seller.Visitor.Until(() => Texture(Fittings.Of(wardrobe).Single(), "govde") == Article.WalnutPanel);
        seller.Visitor.Click("Odaya uygula");
        var (room, design) = SavedRoomTests.Saved(seller.Room);
        SavedRoomTests.Reopen(seller.Room, room, design);
        wardrobe = seller.Room.Products.Single();
        var drawers = Fittings.Of(wardrobe).Single();
        // Both have a part of this name.
        Assert.Equal(
            (null, Article.WalnutPanel),
            (wardrobe.Child("govde")!.Get<MaterialChanged>()?.materialURL, Texture(drawers, "govde"))
        );

        // With the fitting its choices must go too. The copy's selection then lists the copy
        // itself and nothing else.
        seller.Room.Gui.Bench.Products.Delete(drawers);
        var twin = ProductTwin.Of(wardrobe);
        Assert.Equal([twin], twin.Need<CatalogSelection>().SelectionList.Select(list => list.selectionObject));
    }

    /// <summary>When the design was opened again, its mirrors had the colour of the doors before them.</summary>
    [Fact]
    public void Who_applies_mirrored_doors_at_once_does_not_keep_a_colour_that_they_do_not_come_in()
    {
        using var seller = new Seller(demo);
        var wardrobe = seller.Place(Article.Wardrobe200);
        seller.Configure(wardrobe);
        seller.Visitor.Until(() => seller.Visitor.Words.Contains("Kapak rengi"));
        // 23 is the id of the door colour. Null and empty both mean that no colour is chosen.
        string? Colour() => CatalogSelection.HolderOf(wardrobe)?.ChoiceOf(wardrobe, 23)?.SelectionValue;
        seller.Visitor.Until(() => !string.IsNullOrEmpty(Colour()) && Network.UnderWay == 0);
        // Holds the answer that tells which colours mirrored doors come in, so the wardrobe is
        // applied while that is still unknown.
        demo.Server.Faults.Add(new Fault("CatalogPropertyDetailByProduct", FaultKind.Late));
        seller.Choose("Kapak modeli", "Aynalı");
        seller.Visitor.Click("Odaya uygula");
        // The former colour is still stored at this moment. It may go only when the answer shows
        // that mirrored doors don't have it, even though the configurator has been left by then.
        Assert.False(string.IsNullOrEmpty(Colour()));
        seller.Visitor.LetAnswersCome();
        seller.Visitor.Until(() => string.IsNullOrEmpty(Colour()));
    }

    [Fact]
    public void A_material_that_arrives_after_a_save_makes_the_design_unsaved()
    {
        using var seller = new Seller(demo);
        var wardrobe = seller.Place(Article.Wardrobe150);
        // Only the walnut texture is held back; the choices themselves are answered, so the
        // wardrobe can be applied before its material is here.
        demo.Server.Faults.Add(new Fault(Article.WalnutPanel, FaultKind.Late));
        seller.Configure(wardrobe);
        seller.Choose("Kapak modeli", "Düz");
        seller.Choose("Kapak rengi", "Ceviz");
        seller.Visitor.Click("Odaya uygula");
        // Marks the design as saved while the material is still missing. Its arrival changes how
        // the wardrobe looks and has to count as a change again.
        seller.Room.Gui.Saving.Unsaved.Taken();
        demo.Server.Faults.Clear();
        seller.Visitor.Until(() => Texture(wardrobe, "kapak_sol_duz") == Article.WalnutPanel);
        seller.Visitor.Frames(2);
        Assert.True(seller.Room.Gui.Saving.Changed);
    }

    [Fact]
    public void A_material_that_arrives_when_its_choice_was_taken_back_is_not_put_on()
    {
        using var seller = new Seller(demo);
        var wardrobe = seller.Place(Article.Wardrobe150);
        // Noted before the choice and possibly null, if the body still has the material it came
        // with.
        var worn = Texture(wardrobe, "govde");
        demo.Server.Faults.Add(new Fault(Article.WalnutPanel, FaultKind.Late));
        seller.Configure(wardrobe);
        seller.Choose("Gövde rengi", "Ceviz");
        seller.Visitor.Click("Odaya uygula");
        // The request must have reached the server before the undo. If it had not been sent yet,
        // its late answer would not be tested.
        seller.Visitor.UntilHeld();
        seller.Room.Gui.Bench.History.Undo();
        seller.Visitor.LetAnswersCome();
        Assert.Equal(worn, Texture(wardrobe, "govde"));
        seller.Room.Gui.Bench.History.Redo();
        // Redo makes the choice valid again, and this time the material has to be put on.
        seller.Visitor.Until(() => Texture(wardrobe, "govde") == Article.WalnutPanel);
    }

    /// <summary>
    /// The handle comes from a package built in the test: it moves along X, at most 2 units, and
    /// drags the cabinet with it.
    /// </summary>
    [Fact]
    public void A_packages_handle_moves_the_product_along_its_direction_as_far_as_its_range()
    {
        using var seller = new Seller(demo);
        var cabinet = seller.Place(Article.BaseCabinet80);
        seller.Configure(cabinet);
        // It reaches out before the product, where the pointer meets it.
        var package = new Glb().Build(
            """
            { "scenes": [{ "nodes": [0] }], "nodes": [{ "name": "Handle", "extras": { "tag": "SceneObject", "layer": 9, "components": [
              { "type": "ObjectMovement", "MovementDirection": [1, 0, 0], "MovementRangeMax": [2, 0, 0], "MovementSpeed": 4 }, { "type": "BoxCollider", "size": [1, 1, 20] }] } }] }
            """
        );
        using var server = new TestServer(_ => TestServer.Reply(200, package));
        var request = PackageLoader.Current.Load(server.Address + "/handle.VN");
        seller.Visitor.Until(() => request.Done);
        var start = cabinet.Position;
        var item = ((SceneObject)request.Main!).Copy();
        // The handle is put exactly where the cabinet is, so a press on the cabinet's point on the
        // screen meets the handle's box, which is 20 units deep.
        item.Position = start;
        seller.Room.World.Add(item);
        var handle = item.Need<ObjectMovement>();
        seller.Visitor.Frames(2);
        var seen = Camera.Main!.WorldToScreen(start);
        Vector2 at = new(seen.X, seen.Y);
        seller.Room.Drag(at, at + new Vector2(25, 0));
        Assert.True(handle.Selected);
        // The short drag of 25 pixels ends within the range, and the cabinet follows it freely.
        // Only a span is checked, as the exact way depends on the view.
        Assert.InRange(cabinet.Position.X - start.X, 0.3f, 1.5f);
        seller.Room.Drag(at, at + new Vector2(300, 0));
        // A drag of 300 pixels would lead much further, but the cabinet stops exactly 2 units from
        // its first place. The range is counted from there and not from the end of the short drag.
        Assert.Equal(start + new Vector3(2, 0, 0), cabinet.Position);
    }

    [Fact]
    public void Single_prices_and_materials_are_asked_for_by_the_backends_ids()
    {
        using var seller = new Seller(demo);
        var cabinet = seller.Place(Article.BaseCabinet80);
        var (record, holder) = (cabinet.Need<ObjectProperties>(), CatalogSelection.HolderOf(cabinet)!);
        // Runs the steps as a routine on the product's record and returns only when they are done,
        // so that the next line sees their result.
        void Do(System.Collections.IEnumerator steps)
        {
            var routine = record.Run(steps);
            seller.Visitor.Until(() => routine.Done);
        }
        holder.CreateSelection(record.ProductId, 23, "Kapak rengi", Article.WalnutPanel, cabinet);
        // A choice created by hand has no price yet. The amount stays at 9,850 and is marked
        // incomplete until ChoicePrices has asked for it.
        Assert.Equal(new ProductPrice(9850, false), ProductPrice.Of(cabinet));
        Do(ChoicePrices.Take(holder.ChoiceOf(cabinet, 23)!, new OfferedChoices().Values(record.ProductId, 23, 0, null)));
        Assert.Equal(new ProductPrice(10070, true), ProductPrice.Of(cabinet));
        // Leather is not among the values for property 14, so nothing is put on and no error is
        // raised. The same call with walnut, which is offered, changes the body.
        Do(ObjectProperties.PostCatogoryForDefaultSelection(record.ProductId, 14, 0, null, Article.TanLeather, cabinet));
        Assert.Null(Texture(cabinet, "govde"));
        Do(ObjectProperties.PostCatogoryForDefaultSelection(record.ProductId, 14, 0, null, Article.WalnutPanel, cabinet));
        Assert.Equal(Article.WalnutPanel, Texture(cabinet, "govde"));
    }
}
