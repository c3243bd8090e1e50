/*
 * Checks that an answer from the demo server that comes late neither undoes nor doubles what the
 * user has done meanwhile. A typical test puts a late fault on an address with Hold, does
 * something that asks for it, waits with UntilHeld, goes on (undo, copy, configure, open an
 * offer), and then calls LetAnswersCome and looks at prices, choices and materials. The hold has
 * to be in place before the step that sends the request, or the answer may come on time and the
 * test shows nothing. The faults live on the server of the class fixture, which the tests share,
 * while the users are made anew in each test.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>The server answers when the user has gone on already.</summary>
public sealed class LateAnswerTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Numbers of the properties that ChoiceOf and PartsShowing are asked about. A test that
    /// configures by the visible name "Gövde rengi" looks at the result through 14, and one that
    /// uses "Kapak rengi" through 23, so name and number have to go together.
    /// </summary>
    const int BodyColour = 14,
        FrontColour = 23;

    /// <summary>
    /// The value behind the choice "Gri Meşe", and also the name of its texture file:
    /// Hold($"/{GreyOak}.VN") holds back "/VN-2003.VN".
    /// </summary>
    const string GreyOak = "VN-2003";

    /// <summary>
    /// Registers a late answer for a path, which may be a service address or just a piece of a file
    /// name. The fault is returned so that a test can remove this one alone and keep later holds in
    /// force.
    /// </summary>
    Fault Hold(string path, bool once = false)
    {
        var fault = new Fault(path, FaultKind.Late, Once: once);
        demo.Server.Faults.Add(fault);
        return fault;
    }

    /// <summary>
    /// Waits for a complete price above zero and for an idle network before it returns. Without
    /// that, a Hold set next could catch a request left over from the placing instead of the one
    /// the test is about.
    /// </summary>
    static SceneObject PlaceWardrobe(Furnisher user)
    {
        var wardrobe = user.Place(Article.Wardrobe150, 0, 0);
        user.Visitor.Until(() => ProductPrice.Of(wardrobe) is { Complete: true, Amount: > 0 } && Network.UnderWay == 0);
        return wardrobe;
    }

    /// <summary>
    /// Drops the walnut on the surfaces that are like the first part showing the property, as a
    /// user does with a texture from the library. It returns without waiting for choice or price,
    /// so callers wait for Look to equal walnut or for a held request. The library tree has to
    /// contain the walnut, otherwise the lookup fails here.
    /// </summary>
    static void DropWalnut(Furnisher user, SceneObject product, int property) =>
        user.Gui.Finishing.ApplySelectedTexture(
            Surfaces.Alike(ChosenMaterials.PartsShowing(product, property).First()),
            SurfaceTests.Fetch(user, Article.WalnutPanel),
            TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(Article.WalnutPanel)!.Node!)
        );

    /// <summary>What the product is sold with, and what is seen of it.</summary>
    static (string? Chosen, string? Worn) Look(SceneObject product, int property = BodyColour) =>
        (
            CatalogSelection.HolderOf(product)?.ChoiceOf(product, property)?.SelectionValue,
            ChosenMaterials.PartsShowing(product, property).First().Get<MaterialChanged>()?.materialURL
        );

    /// <summary>
    /// Look gives this when order and appearance agree on walnut. A wardrobe that is sold in walnut
    /// but does not show it yet gives (walnut, something else) and is not equal.
    /// </summary>
    static readonly (string?, string?) walnut = (Article.WalnutPanel, Article.WalnutPanel);

    /// <summary>
    /// Configuring works on the selected product, so this changes the selection, and the product is
    /// still selected after the configurator is left.
    /// </summary>
    static void Open(Furnisher user, SceneObject product)
    {
        user.Touch.Select(product);
        user.Visitor.Frames(2);
        user.Visitor.Click("Yapılandır");
    }

    /// <summary>
    /// Chooses a value by the words on the screen and leaves the configurator open; callers click
    /// "Odaya uygula" themselves, because several of them let answers come before or after that
    /// click.
    /// </summary>
    static void Configure(Furnisher user, SceneObject product, string property, string value)
    {
        Open(user, product);
        user.Visitor.Until(() => user.Visitor.Words.Contains(property));
        user.Visitor.Click(property);
        // The panel is searched again at each poll, since the values appear only after the click
        // on the property. The same words can stand there more than once, and the last one found
        // is clicked.
        IEnumerable<Text> Values() => user.World.Find("ValuesPanel")!.All<Text>().Where(text => text.Content == value);
        user.Visitor.Until(() => Values().Any());
        user.Visitor.Ui.Click(Values().Last().Object);
        user.Visitor.Frames(2);
    }

    /// <summary>
    /// The saved case gives the product its number through the answer to the save while its details
    /// are still held, so a number above zero must not be taken as a sign that the price is known.
    /// The dining set adds a second round of requests, for its members.
    /// </summary>
    [Theory]
    [InlineData(Article.Armchair, false)]
    [InlineData(Article.Armchair, true)]
    [InlineData(Article.DiningSet, false)]
    public void What_was_taken_back_before_its_price_came_has_one_when_it_is_back(string code, bool saved)
    {
        using var user = new Furnisher(demo);
        var first = Hold(QVS_URL.PRODUCT_RETRIEVE, once: true);
        // Not waiting for the price is necessary here: its answer is the one being held.
        var product = user.Place(code, 0, 0, priced: false);
        user.Visitor.UntilHeld();
        if (saved)
        {
            // The answer to a save has the product's number already.
            user.Session.BeginProject("Geç", "Geç Kalan", "0532 000 21 61", "gec@kalan.example", "");
            user.Gui.Saving.Save();
            user.Visitor.Until(() => product.Need<ObjectProperties>().ProductId > 0 && !user.Session.IsSaving);
        }
        if (product.Need<ObjectProperties>().GroupedObject)
        {
            // Its members are asked for next.
            Hold(QVS_URL.PRODUCT_RETRIEVE);
            // The hold for the members is added before the one for the set is removed. The other
            // way round, the set's answer could come and its members be asked for before anything
            // held them back.
            demo.Server.Faults.Remove(first);
            user.Visitor.Until(() => product.Need<ObjectProperties>().ProductId > 0);
            user.Visitor.UntilHeld();
        }
        // The answers arrive while the product is out of the room. Redo then has to bring it back
        // with a price, either from the answer that came meanwhile or by asking again.
        user.Gui.Bench.History.Undo();
        user.Visitor.LetAnswersCome();
        user.Gui.Bench.History.Redo();
        user.Visitor.Until(() => ProductPrice.Of(product) is { Complete: true, Amount: > 0 });
    }

    /// <summary>
    /// The set already has its number, but its members' answers are held when it is copied, or when
    /// the configurator is opened for another product. In the end the wardrobe, the set and the
    /// copy, if there is one, must have complete prices.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_set_that_is_copied_or_left_for_the_configurator_before_its_members_have_prices_has_them_in_the_end(bool copied)
    {
        using var user = new Furnisher(demo, [new(0, 0, 0), new(12, 0, 0), new(12, 0, 8), new(0, 0, 8)]);
        var wardrobe = PlaceWardrobe(user);
        var first = Hold(QVS_URL.PRODUCT_RETRIEVE, once: true);
        var set = user.Place(Article.DiningSet, -3, 0, priced: false);
        user.Visitor.UntilHeld();
        Hold(QVS_URL.PRODUCT_RETRIEVE);
        demo.Server.Faults.Remove(first);
        user.Visitor.Until(() => set.Need<ObjectProperties>().ProductId > 0);
        user.Visitor.UntilHeld();
        if (copied)
        {
            // Make gives null when there is nothing to object to, and only then does Keep turn the
            // preview into a lasting copy.
            Assert.Null(user.Gui.Copies.Make(Vector3.UnitZ, 0, 1));
            user.Gui.Copies.Keep();
        }
        else
            Open(user, wardrobe);
        // In the configurator case the answers come while the wardrobe is being configured, so the
        // set learns its prices when the room is not in front. The click back into the room
        // follows only afterwards.
        user.Visitor.LetAnswersCome();
        if (!copied)
            user.Visitor.Click("Odaya uygula");
        user.Visitor.Until(() => user.Products.All(product => ProductPrice.Of(product) is { Complete: true, Amount: > 0 }));
    }

    /// <summary>
    /// The copy is made while the price of the walnut is still held, so it cannot simply take over
    /// a finished price.
    /// </summary>
    [Fact]
    public void A_copy_of_a_wardrobe_whose_new_colour_has_no_price_yet_costs_the_same_in_the_end()
    {
        using var user = new Furnisher(demo);
        var wardrobe = PlaceWardrobe(user);
        Hold(QVS_URL.GET_CATEGORIES);
        DropWalnut(user, wardrobe, BodyColour);
        user.Visitor.UntilHeld();
        user.Touch.Select(wardrobe);
        Assert.Null(user.Gui.Copies.Make(Vector3.UnitX, 0, 1));
        user.Gui.Copies.Keep();
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => user.Products.All(product => Look(product) == walnut));
        // Two products with the same price leave one distinct value; a copy still priced with the
        // old colour would leave two.
        Assert.Single(user.Products.Select(ProductPrice.Of).Distinct());
    }

    /// <summary>
    /// Here the order is known and only the texture file is late. The copy is made when the
    /// wardrobe is sold in walnut but does not wear it, and both have to wear it once the file
    /// comes.
    /// </summary>
    [Fact]
    public void A_copy_of_a_wardrobe_whose_chosen_material_has_not_come_yet_wears_it_too()
    {
        using var user = new Furnisher(demo);
        var wardrobe = PlaceWardrobe(user);
        Hold($"/{Article.WalnutPanel}.VN");
        Configure(user, wardrobe, "Gövde rengi", "Ceviz");
        user.Visitor.Click("Odaya uygula");
        user.Visitor.UntilHeld();
        Assert.Null(user.Gui.Copies.Make(Vector3.UnitX, 0, 1));
        user.Gui.Copies.Keep();
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => user.Products.All(product => Look(product) == walnut));
    }

    /// <summary>
    /// Two steps end up in the history: the dropped walnut and what was configured after it. Grey
    /// oak replaces the walnut on the body, whereas a depth of 65 cm leaves it there. The last
    /// argument decides whether the held answer comes inside the configurator or after the return
    /// to the room.
    /// </summary>
    [Theory]
    [InlineData("Gövde rengi", "Gri Meşe", false)]
    [InlineData("Derinlik", "65 cm", false)]
    [InlineData("Derinlik", "65 cm", true)]
    public void Who_drops_a_texture_and_goes_on_in_the_configurator_pays_for_what_he_sees(string property, string value, bool comesThere)
    {
        using var user = new Furnisher(demo);
        var (wardrobe, history) = (PlaceWardrobe(user), user.Gui.Bench.History);
        var (before, price) = (Look(wardrobe), ProductPrice.Of(wardrobe));
        Hold(QVS_URL.GET_CATEGORIES, once: true);
        DropWalnut(user, wardrobe, BodyColour);
        user.Visitor.UntilHeld();
        Configure(user, wardrobe, property, value);
        if (comesThere)
            user.Visitor.LetAnswersCome();
        user.Visitor.Click("Odaya uygula");
        user.Visitor.LetAnswersCome();
        // Whatever colour wins, the one that is paid for must be the one that is seen. Which of
        // the two it has to be is checked after the remaining answers are in.
        user.Visitor.Until(() => Look(wardrobe) is var (chosen, worn) && chosen == worn);
        user.Visitor.UntilAnswered();
        // For "Derinlik" both sides are true, because the depth does not touch the colour. For
        // "Gövde rengi" both are false, because grey oak has taken the place of the walnut.
        Assert.Equal(property == "Derinlik", Look(wardrobe) == walnut);
        history.Undo();
        // The first step back removes only what was configured. The walnut must be there with its
        // own price, which is above that of the wardrobe as placed, although its answer came after
        // the second step was begun.
        user.Visitor.Until(() => Look(wardrobe) == walnut && ProductPrice.Of(wardrobe).Amount > price.Amount);
        history.Undo();
        user.Visitor.UntilAnswered();
        Assert.Equal((before, price), (Look(wardrobe), ProductPrice.Of(wardrobe)));
    }

    /// <summary>
    /// The wardrobe has grey oak as its settled choice and walnut as one whose answer is held, so
    /// an offer that reads only the settled choice would name the wrong colour.
    /// </summary>
    [Fact]
    public void An_offer_names_the_colour_that_was_put_on_a_moment_ago()
    {
        using var user = new Furnisher(demo);
        var wardrobe = PlaceWardrobe(user);
        Configure(user, wardrobe, "Gövde rengi", "Gri Meşe");
        user.Visitor.Click("Odaya uygula");
        Hold(QVS_URL.GET_CATEGORIES, once: true);
        DropWalnut(user, wardrobe, BodyColour);
        user.Visitor.UntilHeld();
        user.Touch.DeselectObject();
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        user.Visitor.Until(() => offer.Lines.Any());
        // Read before the held answer is let go and compared after it, so the offer must have
        // counted the walnut on its own and not been corrected later.
        var offered = offer.discountedSalePrice;
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => Look(wardrobe) == walnut);
        Assert.Equal(ProductPrice.Of(wardrobe).Amount, offered);
    }

    /// <summary>
    /// The texture is dropped when not even the price of the cabinet is known. The details are let
    /// through first, which gives OwnPrice, and the request for the walnut's price is then held
    /// until the drop has been undone.
    /// </summary>
    [Fact]
    public void A_texture_that_is_taken_back_before_its_unit_has_a_price_costs_nothing()
    {
        using var user = new Furnisher(demo);
        var details = Hold(QVS_URL.PRODUCT_RETRIEVE);
        var cabinet = user.Place(Article.BaseCabinet80, 0, 0, priced: false);
        user.Visitor.UntilHeld();
        DropWalnut(user, cabinet, FrontColour);
        Hold(QVS_URL.GET_CATEGORIES);
        demo.Server.Faults.Remove(details);
        user.Visitor.Until(() => cabinet.Need<ObjectProperties>().OwnPrice > 0);
        user.Visitor.UntilHeld();
        user.Gui.Bench.History.Undo();
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        // After the undo the price must be that of the bare cabinet, with no surcharge from the
        // late answer, and the front must wear no material.
        Assert.Equal((cabinet.Need<ObjectProperties>().OwnPrice, null), (ProductPrice.Of(cabinet).Amount, Look(cabinet, FrontColour).Worn));
    }

    /// <summary>
    /// Two changes meet on one part: a walnut that was configured but has not arrived, and a tint
    /// painted afterwards. The tint is newer and stays; the walnut must still be remembered as what
    /// lies beneath it.
    /// </summary>
    [Fact]
    public void A_chosen_material_that_arrives_late_leaves_what_was_painted_since_and_shows_when_that_is_taken_back()
    {
        using var user = new Furnisher(demo);
        var wardrobe = PlaceWardrobe(user);
        Hold(Article.WalnutPanel);
        Configure(user, wardrobe, "Gövde rengi", "Ceviz");
        user.Visitor.Click("Odaya uygula");
        user.Visitor.UntilHeld();
        var part = ChosenMaterials.PartsShowing(wardrobe, BodyColour).First();
        // The command is made before the tint and recorded after it, so that it can keep the look
        // of the part from before. Made after the tint, it would have nothing older to go back to.
        var step = new AddMaterialCommand(user.Room, [part]);
        Surfaces.Tint(part, Colour.Hex(0x0780FF));
        user.Gui.Bench.History.Record(step);
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        // Null means that the late walnut was not put over the tint.
        Assert.Null(Look(wardrobe).Worn);
        user.Gui.Bench.History.Undo();
        user.Visitor.Until(() => Look(wardrobe) == walnut);
    }

    /// <summary>
    /// The redo asks for the price again, and the undo after it comes while that answer is held.
    /// When the answer arrives, the step it belongs to is no longer in force, so it must not put
    /// the walnut back.
    /// </summary>
    [Fact]
    public void A_chosen_material_that_was_taken_back_again_while_its_price_was_awaited_stays_away()
    {
        using var user = new Furnisher(demo);
        var (wardrobe, history) = (PlaceWardrobe(user), user.Gui.Bench.History);
        var before = Look(wardrobe);
        Configure(user, wardrobe, "Gövde rengi", "Ceviz");
        user.Visitor.Until(() => Look(wardrobe) == walnut);
        user.Visitor.Click("Odaya uygula");
        Hold(QVS_URL.GET_CATEGORY_DETAILS);
        history.Undo();
        history.Redo();
        user.Visitor.UntilHeld();
        user.Visitor.Stay(0.1);
        history.Undo();
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        Assert.Equal(before, Look(wardrobe));
    }

    /// <summary>
    /// The saved design carries its own prices, which are used until the catalogue answers. An undo
    /// restores an earlier choice, and with it could restore such an old price after the current
    /// one is known.
    /// </summary>
    [Fact]
    public void A_step_back_does_not_bring_the_prices_back_with_which_a_design_was_opened()
    {
        using var user = new Furnisher(demo);
        var wardrobe = PlaceWardrobe(user);
        DropWalnut(user, wardrobe, BodyColour);
        user.Visitor.Until(() => Look(wardrobe) == walnut);
        var price = ProductPrice.Of(wardrobe);
        var (room, design) = SavedRoomTests.Saved(user);
        Hold(QVS_URL.GET_CATEGORY_DETAILS);
        SavedRoomTests.Reopen(user, room, design);
        // Reopening builds the room anew, so the earlier object is of no use and the product is
        // fetched again.
        wardrobe = user.Products.Single();
        // Plays the outdated price. If the undo brought it back, the sum at the end would differ
        // from the price noted before saving.
        wardrobe.Need<CatalogSelection>().ChoiceOf(wardrobe, BodyColour)!.price = 1;
        Open(user, wardrobe);
        CatalogHandler.instance!.HideDoor();
        user.Visitor.Click("Odaya uygula");
        user.Visitor.LetAnswersCome();
        user.Gui.Bench.History.Undo();
        user.Visitor.Until(() => ProductPrice.Of(wardrobe) == price);
    }

    /// <summary>Into a design whose walnut is another texture now, which this device has never had and which does not come yet.</summary>
    void OpenWithoutWaiting(Furnisher user, CustomerRoomDTO room, RoomDesignDTO design)
    {
        // Writes the grey oak's code wherever the walnut's stands in the records. The walnut has
        // been fetched by these tests already and would be there at once, while the grey oak has
        // to be loaded and can be held.
        string Exchange(string record) => record.Replace(Article.WalnutPanel, GreyOak);
        Hold($"/{GreyOak}.VN");
        user.Session.Select(
            new ProjectVM(),
            RecordJson.Read<CustomerRoomDTO>(Exchange(room.ToJSON())),
            RecordJson.Read<RoomDesignDTO>(Exchange(design.ToJSON()))
        );
        user.World.OpenScene(SceneNames.Designer);
        user.Visitor.UntilHeld();
        // The comparison asks whether products are present exactly when the design has some. For a
        // design with walls alone it reads false == false and does not wait for a product that
        // will not come.
        user.Visitor.Until(() => user.Session.IsLoadProject && user.Products.Any() == design.CustomerRoomProducts is { Count: > 0 });
        // GoOn is called in each poll until the loading is over, so the user is in the room while
        // the grey oak is still held.
        user.Visitor.Until(() =>
        {
            user.World.All<DesignRebuild>().Single().GoOn();
            return !user.Session.IsLoadProject;
        });
    }

    /// <summary>
    /// The late texture belongs to a surface that the user has covered since, once a wall and once
    /// a part of the wardrobe. It must not replace what is there now.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_does_not_wait_for_the_textures_of_a_design_keeps_what_he_puts_in_their_place(bool onWall)
    {
        using var user = new Furnisher(demo);
        var wardrobe = PlaceWardrobe(user);
        foreach (var part in ChosenMaterials.PartsShowing(wardrobe, BodyColour).Append(user.Room.GetWallByIndex(0)))
            Surfaces.ApplyTexture(part, SurfaceTests.Fetch(user, Article.WalnutPanel));
        Surfaces.Tint(ChosenMaterials.PartsShowing(wardrobe, BodyColour).First(), Colour.Hex(0x336699));
        // Fetched before the design is opened, so that applying it later needs no answer from the
        // server.
        var other = SurfaceTests.Fetch(user, Article.NaturalOakPlanks, null);
        var (room, design) = SavedRoomTests.Saved(user);
        OpenWithoutWaiting(user, room, design);
        var surface = onWall ? user.Room.GetWallByIndex(0) : ChosenMaterials.PartsShowing(user.Products.Single(), BodyColour).First();
        Surfaces.ApplyTexture(surface, other);
        var worn = surface.Need<MeshRenderer>().SharedMaterials[0];
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        // Compares the material object itself and not its name, so a replacement that looks the
        // same would fail too.
        Assert.Same(worn, surface.Need<MeshRenderer>().SharedMaterials[0]);
    }

    /// <summary>
    /// The wallpaper arrives while the configurator is open, yet it must become a step of its own
    /// in the history.
    /// </summary>
    [Fact]
    public void Wallpaper_that_arrives_while_something_is_configured_can_be_taken_back()
    {
        using var user = new Furnisher(demo);
        var (wardrobe, history) = (PlaceWardrobe(user), user.Gui.Bench.History);
        var paper = user.Gui.Library.Textures.Root.getAllItems().First(item => item.Node!.Textures == DokuEnum.Duvar).Node!;
        var place = user.OnScreen(-2.5f, 2, 2);
        // The wall is found through the same point of the screen that is clicked later, so the
        // test watches the wall that gets the paper.
        var wall = Sight.Meet(user.World, Camera.Main!.ScreenRay(place))!.Value.Object;
        Hold($"/{paper.ObjectURL}.VN");
        user.Gui.Finishing.Choose(TextureProperties.Of(paper));
        user.Click(place);
        user.Visitor.UntilHeld();
        Open(user, wardrobe);
        user.Visitor.LetAnswersCome();
        user.Visitor.Click("Odaya uygula");
        user.Visitor.Until(() => wall.Get<MaterialChanged>()?.materialURL == paper.ObjectURL);
        history.Undo();
        // One step back takes off the paper and leaves the wardrobe. Had the paper not been
        // recorded, the undo would have reached the placing of the wardrobe and removed it.
        Assert.Equal((null, wardrobe), (wall.Get<MaterialChanged>()?.materialURL, user.Products.Single()));
    }

    /// <summary>
    /// The walnut is dropped first and arrives last. Where the front colour was configured in
    /// between, grey oak stays; where only the depth was changed, nothing newer stands in the way
    /// and the walnut goes on.
    /// </summary>
    [Theory]
    [InlineData("Kapak rengi", "Gri Meşe", GreyOak)]
    [InlineData("Derinlik", "65 cm", Article.WalnutPanel)]
    public void A_texture_that_arrives_late_leaves_the_colour_that_was_configured_since(string property, string value, string worn)
    {
        using var user = new Furnisher(demo);
        var wardrobe = PlaceWardrobe(user);
        user.Touch.DeselectObject();
        Hold($"/{Article.WalnutPanel}.VN");
        user.Gui.Finishing.Choose(TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(Article.WalnutPanel)!.Node!));
        user.Click(user.OnScreen(wardrobe));
        user.Visitor.UntilHeld();
        Configure(user, wardrobe, property, value);
        // With "Derinlik" this passes at once, because the walnut is held and there is no new
        // front colour to wait for.
        user.Visitor.Until(() => property == "Derinlik" || Look(wardrobe, FrontColour).Worn == worn);
        user.Visitor.Click("Odaya uygula");
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        Assert.Equal((worn, worn), Look(wardrobe, FrontColour));
    }

    /// <summary>
    /// The unit price is set to 1, like one saved long ago, and the copy is made before the
    /// catalogue answers. Both products must end at the price from before the saving, so the copy
    /// may not keep the 1 it was made with.
    /// </summary>
    [Fact]
    public void A_copy_that_is_made_in_a_design_just_opened_costs_what_the_catalogue_says_now()
    {
        using var user = new Furnisher(demo);
        var price = ProductPrice.Of(PlaceWardrobe(user));
        var (room, design) = SavedRoomTests.Saved(user);
        Hold(QVS_URL.PRODUCT_RETRIEVE);
        SavedRoomTests.Reopen(user, room, design);
        user.Touch.Select(user.Products.Single());
        user.Touch.selectedObject!.Need<ObjectProperties>().birimFiyat = 1;
        Assert.Null(user.Gui.Copies.Make(Vector3.UnitX, 0, 1));
        user.Gui.Copies.Keep();
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => user.Products.All(item => ProductPrice.Of(item) == price));
        Assert.Equal(2, user.Products.Count());
    }

    /// <summary>
    /// The set is asked for by the first opening of the offer and answered during the second. Only
    /// the line of the wardrobe may be there, so the answer has to be tied to the opening that
    /// asked for it.
    /// </summary>
    [Fact]
    public void A_set_on_its_way_into_an_offer_that_was_closed_does_not_come_into_the_next_one()
    {
        using var user = new Furnisher(demo);
        PlaceWardrobe(user);
        user.Touch.DeselectObject();
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        user.Visitor.Until(() => offer.Lines.Any());
        Hold(QVS_URL.PRODUCT_RETRIEVE);
        offer.AddObject(user.Card(Article.DiningSet));
        user.Visitor.UntilHeld();
        offer.CloseOfferPanel();
        offer.ShowOffer();
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => offer.Lines.Any());
        user.Visitor.UntilAnswered();
        Assert.Single(offer.Lines);
    }

    /// <summary>
    /// No server answer is held here; the late part is the reading of the projects kept on this
    /// device. The removal comes between the start of the reading and its end, and the result read
    /// earlier must not bring the project back.
    /// </summary>
    [Fact]
    public void A_project_that_is_removed_while_this_devices_projects_are_read_stays_away()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        var session = Repository.Current;
        session.KeepOffer(new ProjectVM { Id = -5, UnsavedOffers = [new()] });
        var reading = session.Run(session.GetLocalProjects());
        // Blocks the test without running the visitor, so reading done in the background can get
        // ahead while its result is not yet taken over.
        Thread.Sleep(200);
        Assert.True(session.RemoveLocalProject(new() { Id = -5 }));
        visitor.Until(() => reading.Done);
        Assert.Null(session.FindLocalProject(-5));
    }

    /// <summary>
    /// The texture was meant for a wall of the old plan. It has to reach wall 0 of the changed
    /// plan, and after an undo wall 0 of the plan that is back.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Wallpaper_that_arrives_after_a_change_of_the_plan_hangs_on_the_new_wall(bool takenBack)
    {
        using var user = new Furnisher(demo);
        Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), SurfaceTests.Fetch(user, Article.WalnutPanel));
        var (room, design) = SavedRoomTests.Saved(user);
        OpenWithoutWaiting(user, room, design);
        var plan = user.Gui.Bench.Plan;
        plan.Apartment.SetCorners([new(0, 0, 0), new(7, 0, 0), new(7, 0, 4), new(0, 0, 4)]);
        plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(2);
        user.Visitor.LetAnswersCome();
        if (takenBack)
            user.Gui.Bench.History.Undo();
        // The wall is looked up in each poll, because a change of the plan or its undo can put
        // another object at index 0.
        user.Visitor.Until(() => user.Room.GetWallByIndex(0).Need<MeshRenderer>().SharedMaterials[0].Name.StartsWith(GreyOak), 5);
    }

    /// <summary>
    /// While the grey oak is held, the wardrobe cannot show it, but copy and save must still know
    /// both its address and the tint that goes with it.
    /// </summary>
    [Fact]
    public void A_wardrobe_whose_texture_is_still_loading_is_copied_and_saved_with_it_and_its_tint()
    {
        using var user = new Furnisher(demo);
        var wardrobe = PlaceWardrobe(user);
        static SceneObject Body(SceneObject product) => ChosenMaterials.PartsShowing(product, BodyColour).First();
        static Material Worn(SceneObject product) => Body(product).Need<MeshRenderer>().SharedMaterials[0];
        Surfaces.ApplyTexture(Body(wardrobe), SurfaceTests.Fetch(user, Article.WalnutPanel));
        Surfaces.Tint(Body(wardrobe), Colour.Hex(0x336699));
        var (room, design) = SavedRoomTests.Saved(user);
        OpenWithoutWaiting(user, room, design);
        user.Touch.Select(user.Products.Single());
        Assert.Null(user.Gui.Copies.Make(Vector3.UnitX, 0, 1));
        user.Gui.Copies.Keep();
        // Saves the design on each call and lists the address of the first texture of each
        // product. The list is complete when the call returns, so the one taken before the answers
        // stays as it was and can be compared with a later one.
        IEnumerable<string?> Stored() =>
            SavedRoomTests
                .Saved(user)
                .Design.CustomerRoomProducts!.ConvertAll(product => product.CustomerRoomProductTextures![0].MaterialAddress);
        var saved = Stored();
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => user.Products.All(product => Worn(product).Name.StartsWith(GreyOak)), 5);
        Assert.All(user.Products, product => Assert.Equal(Colour.Hex(0x336699), Worn(product).Colour));
        Assert.Equal(2, saved.Count());
        Assert.Equal(saved, Stored());
    }

    /// <summary>
    /// The grey oak arrives while its step is undone. It must leave the walnut alone then, and
    /// still be shown once the step is done again.
    /// </summary>
    [Fact]
    public void What_was_configured_over_a_dropped_texture_is_seen_when_it_is_done_again()
    {
        using var user = new Furnisher(demo);
        var (wardrobe, history) = (PlaceWardrobe(user), user.Gui.Bench.History);
        DropWalnut(user, wardrobe, BodyColour);
        user.Visitor.Until(() => Look(wardrobe) == walnut);
        Hold($"/{GreyOak}.VN");
        Configure(user, wardrobe, "Gövde rengi", "Gri Meşe");
        user.Visitor.Click("Odaya uygula");
        user.Visitor.UntilHeld();
        history.Undo();
        user.Visitor.LetAnswersCome();
        Assert.Equal(walnut, Look(wardrobe));
        history.Redo();
        user.Visitor.Until(() => Look(wardrobe) == (GreyOak, GreyOak), 5);
    }

    /// <summary>
    /// The drawers are added once without delay to learn the right width and price, and then again
    /// with one kind of answer held. The late way must lead to the same result, through an undo and
    /// a redo.
    /// </summary>
    [Theory]
    [InlineData(QVS_URL.GET_CATEGORY_DETAILS)]
    [InlineData(QVS_URL.PRODUCT_RETRIEVE)]
    [InlineData(QVS_URL.GET_CATEGORIES)]
    public void A_fitting_that_arrives_late_is_in_the_wardrobe_all_the_same(string path)
    {
        using var user = new Furnisher(demo);
        // Gives the width of the fitting, or null without one, together with the price. A wardrobe
        // that got its drawers twice fails here, since only one fitting is accepted.
        var (wardrobe, history) = (PlaceWardrobe(user), user.Gui.Bench.History);
        (float?, ProductPrice) Fitted() =>
            (Fittings.Of(wardrobe).SingleOrDefault() is { } drawers ? ProductSize.Of(drawers).X : null, ProductPrice.Of(wardrobe));
        void Add(string? held)
        {
            Open(user, wardrobe);
            user.Visitor.Click("İç donanım ekle");
            // Waits for an idle network so that the hold set next catches a request about the
            // drawers and not one for the list.
            user.Visitor.Until(() => user.Visitor.Sees("Çekmece bloğu") && Network.UnderWay == 0);
            if (held is not null)
                Hold(held);
            user.Visitor.Click("Çekmece bloğu");
            // Without a hold the fitting must be in place and its requests answered before going
            // on. With one it is enough that an answer is held, because the fitting itself may be
            // what is late.
            user.Visitor.Until(() => held is null ? Fittings.Of(wardrobe).Any() && Network.UnderWay == 0 : demo.Server.Faults.Held > 0);
            user.Visitor.Click("Odaya uygula");
        }
        var bare = Fitted();
        Add(held: null);
        user.Visitor.UntilAnswered();
        var fitted = Fitted();
        history.Undo();
        Assert.Equal(bare, Fitted());
        Add(path);
        history.Undo();
        history.Redo();
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => Fitted() == fitted, 5);
        history.Undo();
        user.Visitor.UntilAnswered();
        Assert.Equal(bare, Fitted());
    }

    /// <summary>
    /// Loading the texts again must not set the scene up anew; a camera that has moved would be a
    /// sign of that. The frame after the loading gives whatever follows from it time to run.
    /// </summary>
    [Fact]
    public void Texts_that_arrive_late_leave_the_room_where_the_user_is_at_work()
    {
        using var user = new Furnisher(demo);
        var (texts, eye) = (Translation.TranslationInstance!, Camera.Main!.Object.Position);
        texts.Load();
        user.Visitor.Until(() => !texts.Loading);
        user.Visitor.Frames(1);
        Assert.Equal(eye, Camera.Main!.Object.Position);
    }

    /// <summary>Puts drawers into the body and goes back into the room before all is known about them.</summary>
    void AddDrawers(Furnisher user, SceneObject wardrobe)
    {
        OpenFittings(user, wardrobe);
        // Set once the list is open, so the list itself is not delayed. The drawers still come
        // into the wardrobe, and only what is asked for after them is late.
        Hold(QVS_URL.GET_CATEGORIES);
        user.Visitor.Click("Çekmece bloğu");
        user.Visitor.Until(() => Fittings.Of(wardrobe).Any());
        user.Visitor.UntilHeld();
        user.Visitor.Click("Odaya uygula");
    }

    /// <summary>
    /// Ends with the configurator open and the list of fittings on the screen, so callers can click
    /// a fitting at once.
    /// </summary>
    static void OpenFittings(Furnisher user, SceneObject wardrobe)
    {
        Open(user, wardrobe);
        user.Visitor.Click("İç donanım ekle");
        user.Visitor.Until(() => user.Visitor.Sees("Çekmece bloğu"));
    }

    /// <summary>
    /// The answer about the drawers arrives while the user is in the list of fittings again. The
    /// list has to stay open without a message of failure, whether or not the drawers were undone
    /// before.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_is_learned_late_about_a_fitting_leaves_open_what_the_user_has_opened_since(bool takenBack)
    {
        using var user = new Furnisher(demo);
        var (wardrobe, history) = (PlaceWardrobe(user), user.Gui.Bench.History);
        AddDrawers(user, wardrobe);
        if (takenBack)
            history.Undo();
        // Noted after the possible undo, so that it is the state which the empty visit to the
        // configurator must leave untouched.
        var last = history.Place.Last;
        OpenFittings(user, wardrobe);
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        Assert.Equal((true, false), (user.Visitor.Sees("Meşe raf"), user.Visitor.Sees("Özellikler alınamadı")));
        user.Visitor.Click("Odaya uygula");
        // Nothing was done there, so what was taken back can still be done again.
        Assert.Equal((last, takenBack), (history.Place.Last, history.CanRedo));
    }

    /// <summary>
    /// In one case the answer comes while the fitting is undone, in the other while the doors are
    /// hidden by a later step. Either way the drawers must end with the width for a wardrobe with
    /// doors, 43.6, and not with the one that fitted when the answer came.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_is_learned_late_about_a_fitting_holds_after_steps_back_too(bool takenBack)
    {
        using var user = new Furnisher(demo);
        var (wardrobe, history) = (PlaceWardrobe(user), user.Gui.Bench.History);
        AddDrawers(user, wardrobe);
        if (takenBack)
        {
            history.Undo();
            user.Visitor.LetAnswersCome();
            history.Redo();
        }
        else
        {
            Open(user, wardrobe);
            CatalogHandler.instance!.HideDoor();
            user.Visitor.Click("Odaya uygula");
            user.Visitor.LetAnswersCome();
            history.Undo();
        }
        // Behind doors a drawer is narrower.
        user.Visitor.Until(() => ProductSize.Of(Fittings.Of(wardrobe).Single()).X == 43.6f, 5);
    }

    /// <summary>
    /// The user goes on to the colours while the drawers are held. Their arrival may not replace
    /// the list of colours, and on the way back the drawers must be listed.
    /// </summary>
    [Fact]
    public void A_list_that_is_opened_before_a_fitting_arrives_stays_and_the_fitting_is_found_after_it()
    {
        using var user = new Furnisher(demo);
        OpenFittings(user, PlaceWardrobe(user));
        user.Visitor.Until(() => user.Visitor.Sees("Gövde rengi"));
        Hold(QVS_URL.PRODUCT_RETRIEVE);
        user.Visitor.Click("Çekmece bloğu");
        user.Visitor.UntilHeld();
        user.Visitor.Click("Gövde rengi");
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        Assert.True(user.Visitor.Sees("Ceviz"));
        CatalogHandler.instance!.CloseCatalogPropertiesPanel();
        user.Visitor.Ui.Click(user.World.Find("BackToObjectsButton")!);
        Assert.True(user.Visitor.Sees("Çekmece bloğu"));
    }

    /// <summary>
    /// The drawers arrive only after the return to the room, and their further details are held
    /// through both undos and redos. Answer and redo could each put the drawers in, so the count
    /// must be one.
    /// </summary>
    [Fact]
    public void A_fitting_that_is_taken_back_with_its_wardrobe_before_all_is_known_about_it_is_there_once_when_both_are_back()
    {
        using var user = new Furnisher(demo);
        var (wardrobe, history) = (PlaceWardrobe(user), user.Gui.Bench.History);
        OpenFittings(user, wardrobe);
        var first = Hold(QVS_URL.PRODUCT_RETRIEVE);
        user.Visitor.Click("Çekmece bloğu");
        user.Visitor.UntilHeld();
        user.Visitor.Click("Odaya uygula");
        user.Visitor.Frames(2);
        Hold(QVS_URL.GET_CATEGORIES);
        demo.Server.Faults.Remove(first);
        user.Visitor.Until(() => Fittings.Of(wardrobe).Any());
        history.Undo();
        // The first step back takes out the drawers and the second the wardrobe, which is why no
        // product is left.
        history.Undo();
        Assert.Empty(user.Products);
        history.Redo();
        history.Redo();
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        Assert.Single(Fittings.Of(wardrobe));
    }
}
