using Engine;
using LocalServer.Http;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

public sealed class SurfaceSearchTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static readonly (string, string) elif = ("elif@venmora.example", "parke-ve-ceviz"),
        mert = ("mert@venmora.example", "mavi-kanepe");

    static void Finds(InShowroom inside, int products)
    {
        inside.Visitor.Frames(1);
        Assert.Equal(products, inside.Showroom.CurrentProductList.Count);
        Assert.Equal(products, inside.World.Find("MaterialContent")?.All<CardGrid>().Sum(cards => cards.Object.Children.Count) ?? 0);
        Assert.Equal(
            products > 0,
            inside.Visitor.Words.Any(words =>
                words.Contains($"{products} ürün bulundu")
                || words.Contains($"{products} products found")
                || words.EndsWith($"المختار: {products}")
            )
        );
    }

    [
        Theory,
        InlineData("TR", "kadife", 5, "Renk tonu", "Açık ahşap"),
        InlineData("EN", "velvet", 4, "Colour tone", "Light wood"),
        InlineData("AR", "مخمل", 5, "درجة اللون", "خشب فاتح")
    ]
    public void Words_and_filters_narrow_what_a_surface_takes(string language, string words, int velvets, string tones, string tone)
    {
        using var inside = new InShowroom(demo, "salon_kiyi", language);
        var (showroom, visitor) = (inside.Showroom, inside.Visitor);
        inside.Touch("kanepe");
        Finds(inside, 16);
        inside.World.Interface.Focus = inside.World.Find("searchIF");
        visitor.Type(words);
        Finds(inside, velvets);
        inside.Touch("zemin");
        Finds(inside, 34);
        FilterByTone();
        inside.Panel.Search.Words = "qqq";
        Finds(inside, 0);
        // Escape takes the words away, and the next one closes the panel.
        visitor.Press(Key.Escape);
        Finds(inside, 7);
        inside.Panel.Search.Reset();
        Finds(inside, 34);
        inside.Panel.Open(ProductManagement.FindCategory(11));
        Assert.True(
            showroom.CurrentProductList.Count is > 0 and < 34
                && showroom.CurrentProductList.All(product => ProductManagement.FindParentCategory(product)!.Id == 11)
        );
        inside.Panel.Open(ProductManagement.FindCategory(1));
        Finds(inside, 34);
        inside.Panel.Open(null);
        FilterByTone();
        visitor.Press(Key.Escape);
        Assert.False(showroom.LeftPanelOpened);

        void FilterByTone()
        {
            inside.World.Interface.Click(inside.World.Find("FilterButton")!);
            visitor.Frames(2);
            visitor.Click(tones);
            visitor.Click(tone);
            visitor.Press(Key.Escape);
            Finds(inside, 7);
        }
    }

    [Fact]
    public void A_series_is_shown_class_by_class_the_largest_first()
    {
        using var inside = new InShowroom(demo, "mutfak_adacayi");
        inside.Touch("on_yuzler");
        Assert.Empty(inside.World.All<MaterialDetailProperties_Scene>());
        var series = inside
            .World.All<ProductCategoryProperties_Scene>()
            .First(one => one.productList.DistinctBy(product => product.Class).Count() > 1);
        inside.Panel.Open(ProductManagement.FindCategory(series.prodCatProperties.Id));
        var classes = inside.World.All<MaterialDetailProperties_Scene>().ToList();
        Assert.Equal(
            inside.Showroom.CurrentProductList.Select(product => product.Class).Distinct(),
            classes.Select(list => list.ProductClass)
        );
        Assert.All(classes, list =>
        {
            Assert.All(list.productList, product => Assert.Equal(list.ProductClass, product.Class));
            Assert.Equal(list.productList.OrderByDescending(product => FaceSize.Of(product)!.Value.Area), list.productList);
        });
        Assert.True(
            inside.Visitor.Sees(classes[0].ProductClass) && inside.Visitor.Sees(FaceSize.Of(classes[0].productList[0])!.Value.Text)
        );
        inside.Panel.Search.Words = "panel";
        Assert.Empty(inside.World.All<MaterialDetailProperties_Scene>());
    }

    [Fact]
    public void A_heart_given_in_the_room_is_among_the_favourites_everywhere()
    {
        using var inside = new InShowroom(demo, "salon_kiyi", user: mert);
        var (showroom, visitor) = (inside.Showroom, inside.Visitor);
        inside.Touch("kanepe");
        var own = ProductManagement.FavoriteProducts().Intersect(showroom.CurrentProductList).Count();
        Assert.True(own > 0);
        var other = showroom.CurrentProductList.First(product => !ProductManagement.IsFavorite(product));
        visitor.Click("Favoriler");
        Finds(inside, own);
        visitor.Click("Favoriler");
        Favourites.Current.Toggle(other);
        visitor.Click("Favoriler");
        Finds(inside, own + 1);
        visitor.Until(() => !Favourites.Current.Busy);
        showroom.ClosePanel();
        showroom.OpenFavoriteList();
        visitor.Frames(2);
        Assert.Equal(
            ProductManagement.FavoriteProducts().OrderBy(product => product.Code),
            showroom.CurrentProductList.OrderBy(product => product.Code)
        );
        Favourites.Current.Toggle(other);
        visitor.Until(() => !Favourites.Current.Busy);
    }

    [Theory, InlineData("mutfak_adacayi"), InlineData("salon_kiyi"), InlineData("yatak_ruya")]
    public void Three_presses_put_a_favourite_floor_on(string room)
    {
        using var inside = new InShowroom(demo, room, user: mert);
        var (ui, visitor) = (inside.World.Interface, inside.Visitor);
        LibraryCard Card() => inside.Panel.Object.All<LibraryCard>().Single(card => card.Code == Article.NaturalOakPlanks);
        ui.Click(inside.World.Find("FavoriteListButton")!);
        visitor.Frames(2);
        Assert.True(
            visitor.Sees("6 ürün")
                && visitor.Sees("Bağlantıyı paylaş")
                && visitor.Sees("Listeyi boşalt")
                && !visitor.Sees("Müşteriye gönder")
        );
        Assert.Null(Card().Chosen);
        ui.Click(Card().Object.All<Button>().Single(button => button.Object.Name == "TryHere").Object);
        visitor.Frames(2);
        Card().Chosen!();
        visitor.Until(() => inside.Surface("zemin").activeProduct?.Code == Article.NaturalOakPlanks);
    }

    [Theory, InlineData("mutfak_adacayi"), InlineData("salon_kiyi"), InlineData("yatak_ruya")]
    public void Who_tries_a_door_has_all_of_it_before_him(string room)
    {
        using var inside = new InShowroom(demo, room);
        var (camera, door) = (Camera.Main!, inside.Surface("kapi"));
        var first = camera.Object.Forward;
        inside.Showroom.OpenFavouritesFor(inside.Surface("zemin"));
        Assert.Equal(first, camera.Object.Forward);
        inside.Showroom.OpenFavouritesFor(door);
        var window = inside.World.WindowSize;
        Assert.All(door.doorParentTransform!.All<BoxCollider>(), part =>
        {
            var seen = camera.WorldToScreen(part.Bounds.Centre);
            Assert.True(seen.Z > 0 && seen.X > 0 && seen.X < window.X && seen.Y > 0 && seen.Y < window.Y, $"{seen}");
            Assert.False(
                inside.World.Space.Cast(new Ray(camera.Object.Position, part.Bounds.Centre - camera.Object.Position), out var hit)
                    && !door.Parts.Any(own => own.Object == hit.Object),
                "Something stands before it."
            );
        });
    }

    [Fact]
    public void What_is_listed_goes_to_a_customer_and_the_form_stays_until_it_has()
    {
        using var inside = new InShowroom(demo, "salon_kiyi", user: elif);
        var visitor = inside.Visitor;
        inside.Touch("kanepe");
        foreach (var product in inside.Showroom.CurrentProductList.Take(2))
            Favourites.Current.Set(product, true);
        visitor.Until(() => !Favourites.Current.Busy);
        visitor.Click("Favoriler");
        inside.World.Interface.Click(inside.World.Find("FavouritesMenu")!);
        visitor.Frames(2);
        Assert.False(visitor.Sees("Listeyi boşalt"));
        visitor.Click("Müşteriye gönder");
        var form = inside.World.All<CustomerForm>().Single();
        visitor.Until(() => form.City.Need<Dropdown>().Options.Count > 0 && form.WorkGroup.Need<Dropdown>().Options.Count > 0);
        (form.FirstName.Text, form.Email.Text) = ("Selin", "selin@aksoy.example");
        (form.City.Need<Dropdown>().Value, form.WorkGroup.Need<Dropdown>().Value) = (33, 1);
        demo.Server.Faults.Add(new Fault("/api/", FaultKind.Fails));
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees(Texts.Of(88)));
        Assert.True(form.Object.Shown && form.FirstName.Text == "Selin" && !visitor.Sees(Texts.Of(89)));
        demo.Server.Faults.Clear();
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees(Texts.Of(89)));
        Assert.False(form.Object.Shown);
    }
}
