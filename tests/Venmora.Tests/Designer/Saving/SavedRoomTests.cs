/*
 * Takes a furnished room through its records and back, and compares what can be seen, priced and
 * written before and after. Saved writes walls and design and sends both through JSON; Reopen
 * gives them to the session and loads the designer scene again. Seen and AssertSame compare the
 * visible parts, Written the text of the records. Several tests change the records between the two
 * steps, to stand for earlier versions, a changed catalogue or another design's walls. After
 * Reopen the products have to be looked up again in user.Products.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>A room becomes records, and these become the same room again.</summary>
public sealed class SavedRoomTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Writes into the records it is given, or into new ones with the ids 5 and 6, and returns
    /// copies read back from their JSON. So a test goes on with what the text holds and not with
    /// values that live only in memory. Note that the records passed in are changed too.
    /// </summary>
    internal static (CustomerRoomDTO Room, RoomDesignDTO Design) Saved(
        Furnisher user,
        CustomerRoomDTO? room = null,
        RoomDesignDTO? design = null
    )
    {
        (room, design) = (room ?? new CustomerRoomDTO { Id = 5 }, design ?? new RoomDesignDTO { Id = 6 });
        // A product that has not found its final place yet would be written with a passing one.
        user.Visitor.Until(() => user.Products.All(item => item.Need<ObjectProperties>().positioned));
        DesignRecords.Write(user.Room, design);
        // The walls of the last save go in as well, so that a room saved again builds on its
        // existing wall records.
        room.CustomerRoomWalls = WallRecords.Write(user.Room, room.Id, room.CustomerRoomWalls);
        return (RecordJson.Read<CustomerRoomDTO>(room.ToJSON())!, RecordJson.Read<RoomDesignDTO>(design.ToJSON())!);
    }

    /// <summary>
    /// The selection comes before the scene, which loads what the session has selected. Loading
    /// counts as finished when IsLoadProject falls; the frames after it let things settle before a
    /// test measures them.
    /// </summary>
    internal static void Reopen(Furnisher user, CustomerRoomDTO room, RoomDesignDTO design)
    {
        user.Session.Select(new ProjectVM(), room, design);
        user.World.OpenScene(SceneNames.Designer);
        user.Visitor.Frames(3);
        user.Visitor.Until(() => !user.Session.IsLoadProject);
        // Physics has its say.
        user.Visitor.Frames(120);
    }

    /// <summary>Products and textures were called like their files before they had article numbers, and prices told no currency.</summary>
    [Fact]
    public void What_was_saved_under_former_codes_opens_the_same()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Sofa, 0, 0.5f);
        user.Place(Article.FlushDoor, 0, 0);
        Dress(user, user.Room.floor!, Article.NaturalOakPlanks, null);
        Dress(user, user.Room.GetWallByIndex(1), $"Designer_{Article.WalnutPanel}", "mat");
        // Prices arrive some time after placing. Taken too early, they would be zero and the
        // comparison at the end would mean nothing.
        user.Visitor.Until(() => user.Products.All(item => ProductPrice.Of(item).Amount > 0));
        var (before, prices) = (Seen(user), user.Products.Select(item => ProductPrice.Of(item).Amount).ToArray());
        var (room, design) = Saved(user);
        // Both records are kept as text from here on, because the former codes are put in by plain
        // replacement.
        var former = (room.ToJSON(), design.ToJSON());
        // Goes from the longest article number to the shortest. Otherwise a short number that is
        // the beginning of a longer one would be replaced inside it: with VN-10 before VN-101, a
        // name followed by a stray 1 would be left.
        foreach (
            var (name, number) in RecordJson
                .Read<Dictionary<string, string>>(
                    File.ReadAllText(Path.Combine(LocalServer.Content.ContentFolder.Find(), "server", "files", "articles.json"))
                )!
                .OrderByDescending(article => article.Value.Length)
        )
            former = (former.Item1.Replace(number, name), former.Item2.Replace(number, name));
        // Renames the field, so that the reader finds no currency, as in a record that never had
        // one.
        former.Item2 = former.Item2.Replace("Currency", "None");
        // Makes sure that no article number is left; with one still there, the test could pass
        // without any former code being understood.
        Assert.DoesNotContain("VN-", former.Item1 + former.Item2);

        Reopen(user, RecordJson.Read<CustomerRoomDTO>(former.Item1)!, RecordJson.Read<RoomDesignDTO>(former.Item2)!);
        AssertSame(before, Seen(user));
        // The records tell no currency any more, so TRY has to come from elsewhere after loading.
        // The amounts are compared only after that.
        user.Visitor.Until(() => user.Products.All(item => item.Need<ObjectProperties>().currencyCode == "TRY"));
        Assert.Equal(prices, user.Products.Select(item => ProductPrice.Of(item).Amount));
        // The door is the only product with OnWall here. That it takes paint shows that the rules
        // know it again, though it was saved under its former name.
        Assert.True(
            SurfaceRules.TakesPaint(user.Products.Single(item => item.Get<OnWall>() is not null).All<MeshRenderer>().First().Object)
        );
    }

    [Fact]
    public void The_picture_of_a_design_can_be_put_on_its_surfaces()
    {
        using var user = new Furnisher(demo);
        var (room, design) = Saved(user);
        design.ImageUrl = Path.Combine(user.Session.LocalProjectPath, "WallImage5.jpg");
        // A single pixel is enough, but it has to be a real JPEG file, since the library loads it
        // as a picture.
        File.WriteAllBytes(design.ImageUrl, Pictures.EncodeJpeg(new Texture(1, 1, [40, 168, 72, 255])));
        Reopen(user, room, design);
        user.Visitor.Until(() => user.Gui.Library.Textures.Picture!.File is not null);

        // The server's is a new one after each save, and would lie here for good.
        var request = QVSConnectionPool.Client.GetPublic(QVS_URL.GET_SHOWCASELIST);
        user.Visitor.Until(() => request.Done);
        design.ImageUrl = request.Result<List<SceneList>>()![0].ImageUrl;
        Reopen(user, room, design);
        user.Visitor.Until(() => user.Gui.Library.Textures.Picture!.File is not null);
        // The one file is the one written above. The server's picture was shown without leaving a
        // second file in the folder.
        Assert.Single(Directory.GetFiles(user.Session.LocalProjectPath, "WallImage*"));
    }

    /// <summary>
    /// Puts a line break before each record that begins with RespondJson, so that a failed
    /// comparison points to the record that differs and not into one endless line.
    /// </summary>
    internal static string Written((CustomerRoomDTO Room, RoomDesignDTO Design) saved) =>
        saved.Room.ToJSON() + "\n" + saved.Design.ToJSON().Replace("{\"RespondJson\"", "\n{\"RespondJson\"");

    /// <summary>
    /// Every part that can be seen: what it is, and where a corner of it is, which moves when it is turned or gets another size.
    /// </summary>
    /// <remarks>The shape of the walls' upper edge depends on the view, its place on where the plan is drawn on the paper.</remarks>
    internal static List<(string Look, Vector3 At)> Seen(Furnisher user) =>
        [
            .. user
                .World.Find("SceneObjects")!
                .All<MeshRenderer>()
                .Where(part => part.Mesh is { Positions.Length: > 0 } && !part.Object.Path.Contains("SelectedCanvas"))
                .Select(part =>
                {
                    // A part without material gives empty texts and the default colour. The suffix
                    // (Instance) is dropped, because a material copied for one object looks the
                    // same as its model. Of a part with WallCut only the height counts: a position
                    // of (2, 1.5, 3) becomes (0, 1.5, 0). The list is sorted by look, so the order
                    // in which the scene was built doesn't matter between different looks.
                    var material = part.SharedMaterials.FirstOrDefault();
                    return (
                        $"{part.Object.Path} {material?.Name.Replace(" (Instance)", "")} {material?.Picture?.Name} {material?.PictureScale:0.##} {ColourText.Write(material?.Colour ?? default)}",
                        part.Get<WallCut>() is null ? part.Object.PointToWorld(part.Mesh!.Bounds.Max) : part.Object.Position * Vector3.UnitY
                    );
                })
                .OrderBy(part => part.Item1, StringComparer.Ordinal),
        ];

    internal static void AssertSame(List<(string Look, Vector3 At)> expected, List<(string Look, Vector3 At)> actual)
    {
        // Comes first because it also compares the number of parts. Zip below stops at the shorter
        // list and would pass over a missing part.
        Assert.Equal(expected.Select(part => part.Look), actual.Select(part => part.Look));
        // Places may differ by less than 0.01 in world units, as a place that was written and read
        // again need not agree to the last digit.
        Assert.All(expected.Zip(actual), pair =>
            Assert.True(Vector3.Distance(pair.First.At, pair.Second.At) < 0.01f, $"{pair.First} is at {pair.Second.At}")
        );
    }

    /// <summary>
    /// The texture is fetched and applied first, so that TakePrices already finds the surface in
    /// its new dress. The finish may be left out for articles that need none.
    /// </summary>
    static void Dress(Furnisher user, SceneObject surface, string code, string? finish = null)
    {
        Surfaces.ApplyTexture(surface, SurfaceTests.Fetch(user, code, finish));
        Surfaces.TakePrices([surface]);
    }

    [Fact]
    public void A_furnished_room_comes_back_as_it_was_and_stays_so()
    {
        using var user = new Furnisher(demo, height: 3.105f);
        var chair = user.Place(Article.Armchair, 0.5f, 0.5f);
        user.Gui.Hand.Turn(45);
        var set = user.Place(Article.DiningSet, -1.5f, 0);
        var window = user.Place(Article.DoubleWindow, 0, 0);
        // The first chair of the set gets turned and tinted, the last one is destroyed. The set
        // must therefore remember both what differs in a member and that one is missing.
        var member = set.Children.First(part =>
            part.Tag == PlacedProducts.Tag && part.Name.StartsWith("sandalye", StringComparison.Ordinal)
        );
        var other = set.Children.Last(part => part.Tag == PlacedProducts.Tag && part.Name.StartsWith("sandalye", StringComparison.Ordinal));
        member.LocalAngles += new Vector3(0, 33, 0);
        other.DestroyNow();
        Dress(user, chair.All<MeshRenderer>().Last(part => part.Object != chair).Object, Article.PetrolVelvet);
        Surfaces.Tint(member.All<MeshRenderer>().First().Object, Colour.Hex(0x336699));
        Dress(user, user.Room.GetWallByIndex(0), $"Designer_{Article.WalnutPanel}", "mat");
        Surfaces.Paint(user.Room.GetWallByIndex(1), Colour.Hex(0x0780FF));
        Surfaces.Turn(user.Room.floor!);
        user.Visitor.Until(() => chair.Need<ObjectProperties>().birimFiyat > 0 && set.Need<ObjectProperties>().birimFiyat > 0);
        // As many frames as Reopen waits, so that both states are seen after the same time to
        // settle.
        user.Visitor.Frames(120);
        // Seen is to be taken with nothing selected, as it is after a reopening.
        user.Touch.DeselectObject();
        user.Visitor.Frames(2);
        Assert.NotNull(window.Get<OnWall>());

        var (first, seen) = (Saved(user), Seen(user));
        var prices = user
            .Products.Select(item =>
                (
                    item.Name,
                    item.Need<ObjectProperties>().birimFiyat,
                    item.Need<ObjectProperties>().fiyat1,
                    item.Need<ObjectProperties>().kodu
                )
            )
            .ToList();
        var last = first;
        // Each visit starts from the records of the one before. An error too small to be seen once
        // would add up over three rounds.
        for (var visit = 0; visit < 3; visit++)
        {
            Reopen(user, last.Room, last.Design);
            AssertSame(seen, Seen(user));
            Assert.Equal(
                prices,
                user.Products.Select(item =>
                    (
                        item.Name,
                        item.Need<ObjectProperties>().birimFiyat,
                        item.Need<ObjectProperties>().fiyat1,
                        item.Need<ObjectProperties>().kodu
                    )
                )
            );
            last = Saved(user, last.Room, last.Design);
            Assert.Equal(Written(first), Written(last));
        }
        // The wall's record holds 310, in whole centimetres, while the room comes back with 3.105.
        // The height of the room can't be read from this number alone.
        Assert.Equal((3.105f, 310), (user.Room.height, last.Room.CustomerRoomWalls![0].Height));
    }

    [Fact]
    public void Of_two_articles_with_one_package_each_stays_itself()
    {
        using var user = new Furnisher(demo);
        foreach (var (code, spare) in ((string, string)[])[(Article.Armchair, "VN-9998"), (Article.RoundMirror, "VN-9999")])
        {
            var known = user.Session.VenmoraObjectLibraryTree.findNode(code)!;
            // Adds a second article beside the known one, with the same package, version and
            // layer. Only ID and name tell them apart, so a search by package would find either.
            user.Session.ObjectCategoryAnalyserJSON(
                new NodeObject
                {
                    ID = spare,
                    Name = $"Yedek {spare}",
                    Type = "item",
                    IncludeToProposal = true,
                    parent = known.Parent!.ID,
                    Layer = known.NodeObject!.Layer,
                    ObjectURL = known.NodeObject.ObjectURL,
                    Version = known.NodeObject.Version,
                }
            );
            user.Place(code, -1, 0);
            user.Place(spare, 1, 0);
        }
        (string?, string, bool)[] Articles() =>
            [
                .. user
                    .Products.Select(item => item.Need<ObjectProperties>())
                    .Select(item => (item.kodu, item.ShownName, item.teklifeDahilEdilecekMi)),
            ];
        var before = Articles();
        // Before anything is saved, the spare articles must already bear their own codes, or the
        // later comparisons would only confirm a mix-up.
        Assert.Equal(
            ["VN-9998", "VN-9999"],
            before.Where(article => article.Item2.StartsWith("Yedek", StringComparison.Ordinal)).Select(article => article.Item1)
        );
        var (room, design) = Saved(user);
        // Earlier versions stored no code for what hangs on a wall, but its object's name, which may be another article's code.
        foreach (var record in design.CustomerRoomProducts!.Where(record => record.ProductCode == record.ClientObjectId))
            record.ObjectText = record.ObjectText!.Replace("\"Code\"", "\"None\"");
        // The spare mirror was placed last. Its record now carries the code of the other mirror,
        // yet it has to come back as VN-9999.
        design.CustomerRoomProducts![^1].ProductCode = design.CustomerRoomProducts[^1].ClientObjectId = Article.RoundMirror;
        Reopen(user, room, design);
        Assert.Equal(before, Articles());

        // The packages have got other names; what was placed is still there under the old ones.
        var packages = user.Products.Select(item => item.Need<ObjectProperties>().urunSayfaURL).ToArray();
        (room, design) = Saved(user, room, design);
        foreach (var (code, _, _) in before)
            user.Session.VenmoraObjectLibraryTree.findNode(code)!.NodeObject!.ObjectURL = $"yeni_{code}";
        Reopen(user, room, design);
        Assert.Equal(before, Articles());
        Assert.Equal(packages, user.Products.Select(item => item.Need<ObjectProperties>().urunSayfaURL));
    }

    [Fact]
    public void What_cannot_be_fetched_stays_in_the_design_until_it_is_deleted()
    {
        using var user = new Furnisher(demo);
        var (chair, set) = (user.Place(Article.Armchair, 2, 1), user.Place(Article.DiningSet, -1, 0));
        Dress(user, chair.All<MeshRenderer>().First(part => part.Object.Name == "minder").Object, Article.PetrolVelvet);
        var first = Saved(user);
        // What has been loaded once would be served from memory, and the faults would never be
        // met.
        PackageLoader.Current.Clear();

        // The set is away, and what the chair wears.
        foreach (var path in (string[])[Article.DiningSet, Article.PetrolVelvet])
            demo.Server.Faults.Add(new Fault(path, FaultKind.Fails));
        Reopen(user, first.Room, first.Design);
        // The set is missing altogether, while the chair stands there without its velvet: a
        // texture that fails must not take its product along.
        Assert.Equal([Article.Armchair], user.Products.Select(item => item.Need<ObjectProperties>().kodu));
        Assert.Contains("yemek takımı", user.Message);
        // The set is in the records but not in the room. Write must not take that for a deletion,
        // or one bad connection would cost the user his furniture.
        var without = Saved(user, first.Room, first.Design);
        Assert.Equal(Written(first), Written(without));
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        user.Visitor.Until(() => offer.Lines.Any());
        Assert.True(user.Visitor.Sees("Yüklenemedi ve teklifte yok: "));
        offer.CloseOfferPanel();

        demo.Server.Faults.Clear();
        Reopen(user, without.Room, without.Design);
        // The instance is asked for again, because the scene has been opened anew since the offer
        // above.
        OfferSystem.instance!.ShowOffer();
        Assert.False(user.Visitor.Sees("teklifte yok"));
        OfferSystem.instance.CloseOfferPanel();
        // Set and velvet are back, though the design was saved once while both were missing.
        Assert.Equal(
            (2, Article.PetrolVelvet),
            (user.Products.Length, user.Products[0].All<MeshRenderer>().First(part => part.Object.Name == "minder").SharedMaterials[0].Name)
        );
        // Deleting by hand is the other case: now the record has to go, and the armchair's is the
        // only one left.
        PlacedProducts.Current!.Delete(user.Products[1]);
        Assert.Equal(
            [Article.Armchair],
            Saved(user, without.Room, without.Design).Design.CustomerRoomProducts!.Select(record => record.ProductCode)
        );
    }

    [Fact]
    public void A_copied_chair_of_a_set_comes_back_even_when_the_first_one_has_gone()
    {
        using var user = new Furnisher(demo);
        var set = user.Place(Article.DiningSet, 0, 0);
        var first = set.Children.First(member => member.Name.StartsWith("sandalye", StringComparison.Ordinal));
        // Name and code are kept as text, since the object itself doesn't outlast the first
        // reopening.
        var (original, code) = (first.Name, first.Need<ObjectProperties>().kodu);
        SceneObject[] Chairs() => [.. user.Products.Single().Children.Where(member => member.Get<ObjectProperties>()?.kodu == code)];
        var count = Chairs().Length;
        // Opens the set, so that a single chair can be selected and copied and not the whole set.
        user.Gui.Hand.LockUnlockSetObjects();
        user.Touch.Select(first);
        // The copy goes outwards: a chair left of the middle gets -1 and one right of it 1, so it
        // doesn't land in the table.
        user.Gui.Copies.Make(new(first.LocalPosition.X < 0 ? -1 : 1, 0, 0), 0.3f, 1);
        user.Gui.Copies.Keep();
        Assert.Equal(count + 1, Chairs().Length);
        Dress(user, Chairs()[^1].All<MeshRenderer>().First().Object, Article.PetrolVelvet);
        // Two rounds. If the set has four chairs, the first round saves five, and the original is
        // deleted at its end; the second saves four, among them a copy whose model has gone.
        for (var left = count + 1; left >= count; left--)
        {
            user.Touch.DeselectObject();
            user.Visitor.Frames(2);
            var (seen, codes) = (Seen(user), user.Products.Single().Need<ObjectProperties>().GroupedObjects.Order().ToArray());
            var (room, design) = Saved(user);
            Reopen(user, room, design);
            Assert.Equal(left, Chairs().Length);
            AssertSame(seen, Seen(user));
            Assert.Equal(codes, user.Products.Single().Need<ObjectProperties>().GroupedObjects.Order());
            // The arguments are evaluated from left to right, so the text of the records is taken
            // before Saved writes into the same records again.
            Assert.Equal(Written((room, design)), Written(Saved(user, room, design)));
            if (user.Products.Single().Child(original) is { } gone)
                user.Gui.Hand.DeleteObject(gone);
        }
    }

    [Fact]
    public void A_wall_cabinet_beside_a_lower_one_has_its_texture_in_true_size()
    {
        using var user = new Furnisher(demo);
        var first = user.Place(Article.WallCabinet80, 0, 0);
        foreach (var part in first.All<MeshRenderer>().Where(part => Venmora.Designer.Measure.KitchenController.SharesLook(part.Object)))
            Dress(user, part.Object, Article.PetrolVelvet);
        user.Touch.Select(first);
        // Zero leaves width and depth as they are, and null as the answer means that nothing spoke
        // against the new height.
        Assert.Null(user.Gui.Steps.Resize(0, ProductSize.Of(first).Y * 0.7f, 0));
        user.Touch.DeselectObject();
        var second = user.Place(Article.WallCabinet80, 1, 0);
        // Nobody has dressed the second cabinet; it has taken the velvet from its neighbour. As
        // the two differ in height, a scale that was merely copied would not fit it.
        Assert.Contains(second.All<MeshRenderer>(), part => part.Get<MaterialChanged>()?.materialURL == Article.PetrolVelvet);
        user.Touch.DeselectObject();
        user.Visitor.Frames(2);
        // Lists only parts whose material was changed, with the scale to two places. The path in
        // the text keeps the two cabinets' parts apart, and sorting makes the lists comparable.
        string[] Scales() =>
            [
                .. user
                    .Products.SelectMany(product => product.All<MeshRenderer>())
                    .Where(part => part.Get<MaterialChanged>() is { Changed: true })
                    .Select(part => $"{part.Object.Path} {part.SharedMaterials[0].PictureScale.Y:0.00}")
                    .Order(),
            ];
        var scales = Scales();
        var (room, design) = Saved(user);
        Reopen(user, room, design);
        Assert.Equal(scales, Scales());
    }

    [Fact]
    public void A_window_that_was_made_wider_has_its_size_and_its_hole_again()
    {
        using var user = new Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0).Get<OnWall>()!;
        user.Visitor.Until(() => window.positioned);
        // ProductSize.Set takes centimetres, and zero leaves a measure alone. The window's size is
        // in metres, so 190 becomes 1.9 below.
        window.KeepLowerEdge(() => ProductSize.Set(window.Object, 190, 0, 0));
        user.Visitor.Frames(5);
        var (size, seen) = (window.size, Seen(user));
        Assert.Equal(1.9f, size.X, 3);
        var (room, design) = Saved(user);
        Reopen(user, room, design);
        var again = user.Products.Single().Get<OnWall>()!;
        // Allows less than a millimetre, far less than AssertSame does for places.
        Assert.True(Vector3.Distance(size, again.size) < 0.001f, $"{again.size}");
        AssertSame(seen, Seen(user));
        Assert.Equal(Written((room, design)), Written(Saved(user, room, design)));
    }

    [Fact]
    public void A_door_that_was_lifted_off_the_floor_stays_up_when_it_is_moved_later()
    {
        using var user = new Furnisher(demo);
        user.Touch.Select(user.Place(Article.FlushDoor, 0, 0));
        // Null means that the height was accepted.
        Assert.Null(user.World.Find<ObjectFunctionalities>("SCRIPTS")!.heightChanged(20));
        var (room, design) = Saved(user);
        Reopen(user, room, design);
        var door = user.Products.Single().Get<OnWall>()!;
        var before = door.Object.Position;
        door.Shift(0.5f, 0);
        // The first value makes sure that the door has really moved. Without it, a door that
        // refused to move would pass with its old 20.
        Assert.Equal((true, 20), (Vector3.Distance(before, door.Object.Position) > 1, door.GetDistenceToDown()));
    }

    [Fact]
    public void Width_and_depth_of_a_window_never_change_places()
    {
        using var user = new Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0);
        user.Visitor.Until(() => window.Need<ObjectProperties>() is { positioned: true, ProductId: > 0 });
        // Reads the size as the record holds it: depth, height and width with strokes between, so
        // a window 140 wide and 13 deep gives 13|130|140.
        string Stored(RoomDesignDTO design) => ProductRecord.StateOf(Assert.Single(design.CustomerRoomProducts!))!.olcu;
        // The offer writes the same size the other way round, width first. Its lines come later
        // than the panel, hence the wait.
        string Offered()
        {
            user.Touch.DeselectObject();
            var offer = OfferSystem.instance!;
            offer.ShowOffer();
            user.Visitor.Until(() => offer.Lines.Any());
            var sizes = offer.Lines.Single().Sizes;
            offer.CloseOfferPanel();
            return sizes;
        }

        // Explain fills the bar with the product's measures; hidden objects are searched too, as
        // the bar need not be showing.
        user.World.Find("InGameUI")!.All<ProductBar>(hiddenToo: true).Single().Explain();
        user.Visitor.Until(() => user.Visitor.Sees("140 cm"));
        Assert.Equal(
            ["140 cm", "130 cm", "13 cm"],
            ((string[])["WidthValue", "HeightValue", "DepthValue"]).Select(name => user.World.Find(name)!.Need<Text>().Content)
        );
        Assert.Equal("140 × 130 × 13", Offered());
        // The offer has asked for the catalogue's sizes.
        var (room, design) = Saved(user);
        Assert.Equal("13|130|140", Stored(design));
        ProductSize.Set(window, 190, 0, 0);
        Assert.Equal("190 × 130 × 13", Offered());

        // As earlier versions wrote it after an offer.
        design.CustomerRoomProducts![0].ObjectText = design.CustomerRoomProducts[0].ObjectText!.Replace("13|130|140", "140|130|13");
        // The design was saved before the window became 190 wide, so it still holds the old text
        // to be replaced. Reading has to notice the changed order, and the next save writes depth
        // first again.
        Reopen(user, room, design);
        Assert.Equal("13|130|140", Stored(Saved(user, room, design).Design));
    }

    [Fact]
    public void A_typed_size_comes_back_to_the_millimetre_whatever_width_was_chosen_before()
    {
        using var user = new Furnisher(demo);
        var kitchen = user.Place(Article.KitchenSet, 0, 1.5f);
        ProductSize.Set(kitchen, 395.1f, 0, 0);
        // It was chosen 43.6 cm wide, and then made wider.
        var basket = user.Place(Article.WovenBasket, 0, -1);
        // Nothing is to arrive between the two saves.
        var number = 0;
        // Notes the basket's number while waiting, and waits for the kitchen's as well. A number
        // that came only after the first save would make the second one differ.
        user.Visitor.Until(() =>
            (number = basket.Need<ObjectProperties>().ProductId) > 0 && kitchen.Need<ObjectProperties>().ProductId > 0
        );
        var choices = basket.Add(new CatalogSelection());
        choices.CreateSelection(number, 39, "Genişlik", "04", basket);
        choices.UpdateSelection(number, 39, "04", 0, basket);
        // Typed after a choice was made. On loading, the stored choice must not bring its own
        // width back over the 120.
        ProductSize.Set(basket, 120, 0, 0);
        var (room, design) = Saved(user);
        Reopen(user, room, design);
        // Sizes are in centimetres, so one decimal place is a millimetre: 395.1 must not become
        // 395.
        Assert.Equal([395.1f, 120], user.Products.Select(item => MathF.Round(ProductSize.Of(item).X, 1)));
        Assert.Equal(Written((room, design)), Written(Saved(user, room, design)));
    }

    [Fact]
    public void Doors_that_were_taken_away_stay_away()
    {
        using var user = new Furnisher(demo);
        var door = user.Place(Article.FlushDoor, 0, 0);
        // Both are set: what is seen in the room and what the product's properties say about it.
        ProductShape.DoorOf(door)!.Shown = door.Need<ObjectProperties>().isDoorOpen = false;
        var (room, design) = Saved(user);
        Reopen(user, room, design);
        Assert.False(ProductShape.DoorOf(user.Products.Single())!.Shown);
    }

    [Fact]
    public void Products_that_a_group_holds_in_the_air_are_saved_too()
    {
        using var user = new Furnisher(demo);
        var chair = user.Place(Article.Armchair, 2, 1);
        user.Visitor.Until(() => chair.Need<ObjectProperties>().positioned);
        // The chair keeps its place in the world but hangs under another object. Whoever collects
        // the products for saving has to look there too.
        chair.SetParent(user.World.Find("GroupedObjects")!, keepWorldPose: true);
        Assert.Equal(Article.Armchair, Assert.Single(Saved(user).Design.CustomerRoomProducts!).ProductCode);
    }

    [Fact]
    public void Products_keep_their_places_when_another_design_has_moved_a_wall()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 2, 1);
        var (room, design) = Saved(user);
        // Moves only what stands at 0, to -1000; the other walls stay. The room grows on one side,
        // and a place counted from its changed middle would shift the chair.
        foreach (var wall in room.CustomerRoomWalls!)
            wall.PositionX -= wall.PositionX == 0 ? 1000 : 0;
        Reopen(user, room, design);
        var corner = user.Room.wallsGO!.PointToWorld(new(6, 0, 4));
        // The corner at (6, 0, 4) has not moved, so the chair is measured against it. From (2, 1)
        // to (3, 2) are about 1.41 metres; five world units make a metre, hence the division.
        // Heights are set to zero, since only the floor plan counts.
        Assert.Equal(
            Vector3.Distance(new(2, 0, 1), new(3, 0, 2)),
            Vector3.Distance(user.Products.Single().Position with { Y = 0 }, corner with { Y = 0 }) / 5,
            2
        );
    }

    [Fact]
    public void A_large_room_whose_corners_lie_between_millimetres_is_the_same_when_it_is_opened()
    {
        // The sides end 0.9 millimetres past 20 metres, so rounding to whole millimetres would
        // move the corners.
        using var user = new Furnisher(demo, [new(0, 0, 0), new(20.0009f, 0, 0), new(20.0009f, 0, 20.0009f), new(0, 0, 20.0009f)]);
        var chair = user.Place(Article.Armchair, 0, 0);
        var box = chair.Need<BoxCollider>();
        user.Visitor.Until(() => chair.Need<ObjectProperties>().positioned);
        // Pushes the chair until its box ends 0.003 world units past the wall's line. A room that
        // came back slightly smaller would make it overlap more and could push it away.
        chair.Position += Vector3.UnitX * (user.Room.wallsGO!.PointToWorld(new(20.0009f, 0, 0)).X - box.Bounds.Max.X + 0.003f);
        var before = chair.Position;
        var (room, design) = Saved(user);
        Reopen(user, room, design);
        Assert.True(Vector3.Distance(before, user.Products.Single().Position) < 0.01f, $"{before}, {user.Products.Single().Position}");
    }

    [Fact]
    public void Cabinets_make_room_for_each_other_when_another_design_has_made_their_wall_shorter()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.DrawerCabinet90, 2.5f, 1.8f);
        for (var i = 2; i < 4; i++)
        {
            // The second and third cabinet are only chosen, not given a place, so the program
            // finds one for them. Each must be there before the next is chosen.
            user.Gui.Placing.Choose(user.Card(Article.DrawerCabinet90));
            user.Visitor.Until(() => user.Products.Length == i);
        }
        var (room, design) = Saved(user);
        // Walls at 0 stay and the others come 200 nearer, for instance from 6000 to 5800. The
        // cabinets' stored places then no longer fit as they are.
        foreach (var wall in room.CustomerRoomWalls!)
            wall.PositionX -= wall.PositionX == 0 ? 0 : 200;
        Reopen(user, room, design);
        // Making room must not mean dropping a cabinet that finds no place at once.
        Assert.Equal(3, user.Products.Length);
        Assert.All(user.Products, item => Assert.True(Standing.IsFree(item, user.Room), $"{item.Position}"));
    }

    [Fact]
    public void Copies_are_saved_with_all_that_was_chosen_for_the_first_one()
    {
        using var user = new Furnisher(demo);
        var tools = user.World.Find<ObjectFunctionalities>("SCRIPTS")!;
        void Copy()
        {
            user.Gui.CopyPanel.Open();
            Assert.Null(user.Gui.Copies.Make(Vector3.UnitX, 0.1f, 1));
            user.Gui.CopyPanel.Close();
        }
        // Its own place is not final yet, and nobody has said what it costs.
        user.Place(Article.Armchair, 1, 0.5f);
        Copy();
        // The copy was made before the price was known, so it must get a complete price of its own
        // and not keep the empty one.
        user.Visitor.Until(() => user.Products.All(item => ProductPrice.Of(item) is { Complete: true, Amount: > 0 }));
        var wardrobe = user.Place(Article.Wardrobe200, -1.5f, 1.9f);
        user.Visitor.Until(() => ProductPrice.Of(wardrobe) is { Complete: true, Amount: > 0 });
        user.Visitor.Click("Yapılandır");
        user.Visitor.Until(() => user.Visitor.Sees("Kapak modeli"));
        user.Visitor.Click("Odaya uygula");
        // Applying the configuration may change the price, so the copy waits until it is complete
        // again.
        user.Visitor.Until(() => ProductPrice.Of(wardrobe).Complete);
        Copy();

        var (room, design) = Saved(user);
        Reopen(user, room, design);
        Assert.Equal(
            [Article.Armchair, Article.Armchair, Article.Wardrobe200, Article.Wardrobe200],
            user.Products.Select(item => item.Need<ObjectProperties>().kodu)
        );
        // Turns the choices into text with property, value and price, so that two products can be
        // compared without sharing any objects.
        string[] Chosen(SceneObject product) =>
            [
                .. CatalogSelection
                    .HolderOf(product)!
                    .ChoicesOf(product)
                    .Select(choice => $"{choice.CatalogPropertyId} {choice.SelectionValue} {choice.price:0.##}"),
            ];
        // Two empty lists would be equal too; this makes sure that the wardrobe still has choices
        // to compare.
        Assert.NotEmpty(Chosen(user.Products[2]));
        Assert.Equal(Chosen(user.Products[2]), Chosen(user.Products[3]));
    }
}
